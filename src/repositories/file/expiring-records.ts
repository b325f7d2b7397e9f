import { inject } from '@angular/core';
import type { Reply } from '@core/requests/call';
import { OnlineFacade } from '@core/requests/online.facade';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { MINUTE } from '@core/time/time-units';
import {
  BehaviorSubject,
  defer,
  distinctUntilChanged,
  exhaustMap,
  finalize,
  ignoreElements,
  map,
  merge,
  type Observable,
  share,
  takeWhile,
  tap,
} from 'rxjs';

/** Records are looked at every minute, so each is replaced at least a minute before it expires. */
const SPARE = 2 * MINUTE;

interface Held<T> {
  readonly value: T;
  /** By the device's clock, in milliseconds. */
  readonly end: number;
}

type Answer<T> = Reply<{ readonly value: T }, string>;

/** Records that the backend makes on demand, and that are of no use after a while. Needs an injection context. */
export class ExpiringRecords<Id, J extends object, T extends { readonly expires: Date }> {
  private readonly time = inject(CurrentTimeFacade);
  private readonly online = inject(OnlineFacade);
  private readonly held = new BehaviorSubject<ReadonlyMap<Id, Held<T>>>(new Map());
  private readonly running = new Map<Id, Observable<Answer<T>>>();

  constructor(
    private readonly post: (id: Id) => Observable<Reply<J, string>>,
    private readonly build: (json: J) => T,
  ) {}

  /**
   * Undefined until there is a record that can be used. With `load`, it is asked for, and replaced shortly before it expires, for as long
   * as there is a subscriber. After a refusal, only the next subscriber asks again.
   */
  watch(id: Id, load: boolean): Observable<T | undefined> {
    const records = this.held.pipe(
      map((all) => all.get(id)),
      distinctUntilChanged(),
      map((it) => (it && it.end > Date.now() ? it.value : undefined)),
      distinctUntilChanged(),
    );
    if (!load) return records;
    // Every minute, and after a reconnection.
    const checks = merge(this.time.referenceDate, this.online.connectedAt).pipe(
      exhaustMap(() => (this.isUsable(id) ? [] : this.request(id))),
      takeWhile((reply) => reply.success || !reply.reason),
      ignoreElements(),
    );
    return merge(records, checks);
  }

  /** Asks for a new record, which those who watch do not get: a player would start anew. */
  ask(id: Id): Observable<Answer<T>> {
    return this.post(id).pipe(map((reply) => (reply.success ? { success: true, value: this.build(reply), atime: reply.atime } : reply)));
  }

  /** All who watch a record share one request. */
  private request(id: Id): Observable<Answer<T>> {
    const running =
      this.running.get(id) ??
      defer(() => this.ask(id)).pipe(
        tap((reply) => reply.success && this.keep(id, reply.value, reply.atime)),
        finalize(() => this.running.delete(id)),
        share(),
      );
    this.running.set(id, running);
    return running;
  }

  private isUsable(id: Id): boolean {
    const held = this.held.value.get(id);
    return !!held && held.end > Date.now() + SPARE;
  }

  /** `atime` is the server's time of the reply. It is more exact than the time that the app has learnt at its start, if it has at all. */
  private keep(id: Id, value: T, atime = this.time.now.getTime()): void {
    const end = Date.now() + value.expires.getTime() - atime;
    this.held.next(new Map(this.held.value).set(id, { value, end }));
  }
}
