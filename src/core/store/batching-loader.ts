import { DestroyRef, inject } from '@angular/core';
import { finalize, type Observable } from 'rxjs';

/** A first read waits only for those that are asked for together with it; the next ones keep a distance, as while somebody scrolls. */
const GATHER_MS = 20;
const DISTANCE_MS = 300;
const MOST = 100;

/** Gathers the ids that many screens ask for, and reads them together: at most 100 of one group at a time. */
export class BatchingLoader<Id> {
  /** The queued ids, and for each whether its organiser fields (`source`) are wanted. */
  private readonly waiting = new Map<Id, boolean>();
  private timer?: ReturnType<typeof setTimeout>;
  private lastRun = -DISTANCE_MS;
  private readonly app = inject(DestroyRef);

  constructor(
    private readonly groupOf: (id: Id) => unknown,
    private readonly read: (ids: readonly Id[], source: boolean) => Observable<unknown>,
  ) {}

  /** Returns true if the id was not queued yet. */
  enqueue(id: Id, source: boolean): boolean {
    const isNew = !this.waiting.has(id);
    this.waiting.set(id, source || this.waiting.get(id) === true);
    this.start();
    return isNew;
  }

  private start(): void {
    const wait = Math.max(GATHER_MS, this.lastRun + DISTANCE_MS - performance.now());
    if (this.waiting.size) this.timer ??= setTimeout(() => this.run(), wait);
  }

  private run(): void {
    this.timer = undefined;
    const [oldest] = this.waiting;
    if (!oldest || this.app.destroyed) return;
    this.lastRun = performance.now();
    const [first, source] = oldest;
    const batch: Id[] = [];
    for (const [id, isSource] of this.waiting) {
      if (batch.length === MOST) break;
      if (isSource === source && this.groupOf(id) === this.groupOf(first)) batch.push(id);
    }
    for (const id of batch) this.waiting.delete(id);
    this.read(batch, source)
      .pipe(finalize(() => this.start()))
      .subscribe();
  }
}
