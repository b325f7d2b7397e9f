import { TestBed } from '@angular/core/testing';
import { LogoService } from './logo.service';

describe('LogoService', () => {
  afterEach(() => vi.unstubAllGlobals());

  it('loads a few logos at a time, and goes on after one that cannot be loaded', () => {
    const requested: { src?: string; onload?(): void; onerror?(): void }[] = [];
    vi.stubGlobal('Image', function (this: object) {
      requested.push(this);
    });
    const logos = TestBed.inject(LogoService);
    for (const address of ['a', 'b', 'c', 'd', 'e', 'f', 'a']) expect(logos.picture(address)).toBeNull();
    expect(requested.map(({ src }) => src)).toEqual(['a', 'b', 'c', 'd']);

    requested[0]!.onerror!();
    requested[1]!.onload!();
    expect(requested.map(({ src }) => src)).toEqual(['a', 'b', 'c', 'd', 'f', 'e']);
    expect([logos.picture('a'), logos.picture('b'), logos.picture('c')]).toEqual([false, requested[1], null]);

    requested[2]!.onload!();
    logos.changes.subscribe().unsubscribe(); // as a map does that is opened again
    expect([logos.picture('a'), logos.picture('b')]).toEqual([null, requested[1]]);
    expect(requested.map(({ src }) => src)).toEqual(['a', 'b', 'c', 'd', 'f', 'e', 'a']);
  });
});
