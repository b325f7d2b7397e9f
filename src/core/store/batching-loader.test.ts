/*
 * Checks on a fake clock when `BatchingLoader` reads and which ids it joins, in a burst and after
 * a pause.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import { BatchingLoader } from './batching-loader';

describe('BatchingLoader', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('reads soon what is asked for first, and at a distance what follows', async () => {
    const reads: string[] = [];
    const read = (ids: readonly string[]) => {
      reads.push(ids.join());
      return EMPTY;
    };
    const loader = TestBed.runInInjectionContext(() => new BatchingLoader<string>(() => undefined, read));
    for (const id of ['a', 'b', 'c', 'd']) {
      loader.enqueue(id, false);
      await vi.advanceTimersByTimeAsync(15);
    }
    expect(reads).toEqual(['a,b']);
    // The first read ran at 20 ms, so "c", queued at 30 ms, waits until 320 ms. This step takes
    // the clock from 60 to 310, the next one to 360.
    await vi.advanceTimersByTimeAsync(250);
    expect(reads).toEqual(['a,b']);
    await vi.advanceTimersByTimeAsync(50);
    expect(reads).toEqual(['a,b', 'c,d']);

    await vi.advanceTimersByTimeAsync(1000);
    loader.enqueue('e', false);
    await vi.advanceTimersByTimeAsync(25);
    expect(reads).toHaveLength(3);
  });
});
