import { BehaviorSubject, EMPTY, map, type Observable, share, switchMap, timer } from 'rxjs';

/** One timer for many due dates. It fires at the earliest one and then clears them all. */
export class DueDateTimer {
  private readonly dueDates = new Map<string, number>();
  private readonly changes = new BehaviorSubject<void>(undefined);

  readonly timeout: Observable<void> = this.changes.pipe(
    switchMap(() => (this.dueDates.size ? timer(new Date(Math.min(...this.dueDates.values()))) : EMPTY)),
    map(() => this.dueDates.clear()),
    share(),
  );

  /** Replaces the key's earlier due date. */
  scheduleIn(ms: number, key: string): void {
    this.dueDates.set(key, Date.now() + ms);
    this.changes.next();
  }

  cancel(key: string): void {
    if (this.dueDates.delete(key)) this.changes.next();
  }
}
