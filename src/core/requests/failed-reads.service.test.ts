/*
 * Feeds a FailedReadsService by hand on fake timers and records in `seen` what `isUntold` emits.
 * Each test starts with a new service and an empty list, and moves time with `wait`. Since
 * `isUntold` is debounced, the lists hold what lasted long enough to be shown, not each change of
 * the counters behind it.
 */
import { BehaviorSubject, of } from 'rxjs';
import type { Reply } from './call';
import { FailedReadsService } from './failed-reads.service';

describe('FailedReadsService', () => {
  const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);
  let service: FailedReadsService;
  let seen: boolean[];

  beforeEach(() => {
    vi.useFakeTimers();
    service = new FailedReadsService();
    seen = [];
    service.isUntold.subscribe((it) => seen.push(it));
  });
  afterEach(() => vi.useRealTimers());

  it('speaks of what stays failed while somebody waits for it, until the last of it is there', async () => {
    const [a, b] = [new BehaviorSubject(true), new BehaviorSubject(true)];
    service.watch(a).subscribe();
    const waiting = service.watch(b).subscribe();
    await wait(1_000);
    expect(seen).toEqual([]);
    await wait(1_000);
    // One failure is left: the count drops from 2 to 1, so `isUntold` stays true.
    a.next(false);
    await wait(10_000);
    expect(seen).toEqual([true]);
    waiting.unsubscribe();
    await wait(1_000);
    expect(seen).toEqual([true, false]);
  });

  it('does not flicker when one who waits replaces another, or when the first retry succeeds', async () => {
    const isFailed = new BehaviorSubject(true);
    const before = service.watch(isFailed).subscribe();
    await wait(2_000);
    before.unsubscribe();
    service.watch(isFailed).subscribe();
    await wait(10_000);
    expect(seen).toEqual([true]);
    isFailed.next(false);
    await wait(1_000);
    // 1.5 s of failure stay below the 2 s of patience, so the pending true is dropped, and the
    // false that replaces it equals the last value.
    isFailed.next(true);
    await wait(1_500);
    isFailed.next(false);
    await wait(10_000);
    expect(seen).toEqual([true, false]);
  });

  it('sends a read again until it is answered, and speaks of it meanwhile', async () => {
    const answers: Reply<object, string>[] = [{ success: false }, { success: false }, { success: false, reason: 'FORBIDDEN' }];
    const received: unknown[] = [];
    service.untilAnswered(() => of(answers.shift()!)).subscribe({ next: (it) => received.push(it), complete: () => received.push('done') });
    // The attempts run at 0 s, 2 s and 6 s, so one answer is still left after 5 s.
    await wait(5_000);
    expect([seen, received, answers.length]).toEqual([[true], [], 1]);
    await wait(5_000);
    expect([seen, received]).toEqual([
      [true, false],
      [{ success: false, reason: 'FORBIDDEN' }, 'done'],
    ]);
  });

  it('leaves it to a screen that says it itself', async () => {
    service.watch(new BehaviorSubject(true)).subscribe();
    const note = service.told.subscribe();
    await wait(10_000);
    // The note outweighs the failure, so false comes out after 300 ms as the first value.
    expect(seen).toEqual([false]);
    note.unsubscribe();
    await wait(2_000);
    expect(seen).toEqual([false, true]);
  });
});
