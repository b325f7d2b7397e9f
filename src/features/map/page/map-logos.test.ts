/*
 * Checks how MapLogos queues, drops and retries pictures. A stubbed Image records each picture
 * that is created, so the order of the recorded sources is the order of loading, and a test ends a
 * load by calling onload or onerror itself. No request goes out and no timer is awaited.
 */
import { BehaviorSubject } from 'rxjs';
import { MapLogos } from './map-logos';

describe('MapLogos', () => {
  let requested: { src?: string; onload?: (() => void) | null; onerror?: (() => void) | null }[];
  const addresses = () => requested.map(({ src }) => src);

  beforeEach(() => {
    requested = [];
    vi.stubGlobal('Image', function (this: object) {
      requested.push(this);
    });
  });

  afterEach(() => vi.unstubAllGlobals());

  it('loads a few logos at a time, and goes on after one that cannot be loaded', () => {
    const connections = new BehaviorSubject(0);
    const logos = new MapLogos(connections);
    logos.changes.subscribe();
    for (const address of ['a', 'b', 'c', 'd', 'e', 'f', 'a']) expect(logos.picture(address)).toBeNull();
    expect(addresses()).toEqual(['a', 'b', 'c', 'd']);

    // Each finished load frees one of four places. The queue is read from its end, so f comes
    // before e.
    requested[0]!.onerror!();
    requested[1]!.onload!();
    expect(addresses()).toEqual(['a', 'b', 'c', 'd', 'f', 'e']);
    expect([logos.picture('a'), logos.picture('b'), logos.picture('c')]).toEqual([false, requested[1], null]);

    requested[2]!.onload!();
    connections.next(1);
    expect([logos.picture('a'), logos.picture('b')]).toEqual([null, requested[1]]);
    expect(addresses()).toEqual(['a', 'b', 'c', 'd', 'f', 'e', 'a']);
  });

  it('lets go of what the map no longer shows, and stops loading it', () => {
    const logos = new MapLogos(new BehaviorSubject(0));
    const show = (...shown: readonly string[]) => {
      const pictures = shown.map((address) => logos.picture(address));
      logos.releaseOthers();
      return pictures;
    };
    show('a', 'b', 'c', 'd', 'e', 'f');
    requested[0]!.onload!();
    // The a, c, d and f are dropped here. Only c, d and f lose their source, because a had
    // finished loading; g and e then take the free places.
    show('b', 'e', 'g');
    expect(addresses()).toEqual(['a', 'b', '', '', '', 'g', 'e']);
    expect(show('a', 'b')).toEqual([null, null]);

    requested[1]!.onload!();
    show();
    expect(addresses().slice(1)).toEqual(['b', '', '', '', '', '', '']);
    expect(show('b')).toEqual([null]);
  });
});
