import { BehaviorSubject } from 'rxjs';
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
    isFailed.next(true);
    await wait(1_500);
    isFailed.next(false);
    await wait(10_000);
    expect(seen).toEqual([true, false]);
  });

  it('leaves it to a screen that says it itself', async () => {
    service.watch(new BehaviorSubject(true)).subscribe();
    const note = service.told.subscribe();
    await wait(10_000);
    expect(seen).toEqual([false]);
    note.unsubscribe();
    await wait(2_000);
    expect(seen).toEqual([false, true]);
  });
});
