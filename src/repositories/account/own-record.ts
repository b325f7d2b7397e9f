import { inject } from '@angular/core';
import {
  BehaviorSubject,
  concatMap,
  defer,
  EMPTY,
  filter,
  firstValueFrom,
  ignoreElements,
  map,
  merge,
  type Observable,
  of,
  retry,
  share,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { PersistentCacheService } from '@core/cache/persistent-cache.service';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import type { MessageType } from '@core/messages/message-type.api';
import type { Reply } from '@core/requests/call';
import { orShown, promptly, type PromptReply, settled } from '@core/requests/doubts';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { lookInTime } from '@core/requests/once';
import { NetworkConnectionStatusChangeService, OnlineFacade } from '@core/requests/online.facade';
import { isLockedOut } from '@core/requests/reason-enum';
import { followMutation, type Mutation } from '@core/store/mutation';
import type { ListStatus } from '@core/store/status-array';

export interface OwnRecordState<M> {
  /** PARTIAL: from the device's cache. ERROR: the backend does not respond, or refuses. */
  readonly status: ListStatus;
  readonly model?: M;
  readonly isRefused?: boolean;
}

/** The further field of a response that contains the whole record. */
interface Timed {
  readonly atime?: number | null;
}

type Success<Rep, R extends string> = Extract<Reply<Rep, R>, { readonly success: true }>;

const LONGEST_PAUSE_MS = 60_000;

/**
 * A record that exists once per account, such as the address book. It is read on the first subscription, and again after it has changed
 * and after a reconnection. It is cached on the device.
 */
export class OwnRecord<J extends object, M> {
  private readonly cache = inject(PersistentCacheService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly isOutdated = new BehaviorSubject(true);
  private readonly held = new BehaviorSubject<OwnRecordState<M>>({ status: 'INITIAL' });
  private atime = 0;
  /** As the backend has sent it last. */
  private json?: J;

  private readonly reads = this.isOutdated.pipe(
    switchMap((isOutdated) => (isOutdated ? this.read() : EMPTY)),
    ignoreElements(),
    share({ resetOnRefCountZero: false }),
  );
  private readonly isFailed = this.held.pipe(map(({ status, model, isRefused }) => status === 'ERROR' && !model && !isRefused));
  readonly state: Observable<OwnRecordState<M>> = merge(this.held, this.reads, inject(FailedReadsService).watch(this.isFailed));

  constructor(
    /** Also names it for changes: `http.post(call, changes, this.own.name)`. */
    readonly name: string,
    private readonly ask: () => Observable<Reply<J, string>>,
    private readonly build: (json: J) => M,
    changedBy?: MessageType,
    /** Whether a message of that type is about this record. */
    isAbout: (data: never) => boolean = () => true,
  ) {
    inject(OnlineFacade).connectedAt.subscribe(() => this.isOutdated.next(true));
    if (changedBy) inject(IncomingMessageService).on(changedBy, (data: never) => isAbout(data) && this.isOutdated.next(true));
  }

  /** The record from the backend or the cache; undefined when the backend refuses. Keeps waiting during an outage. */
  async known(): Promise<M | undefined> {
    return (await firstValueFrom(this.state.pipe(filter(({ model, isRefused }) => !!model || !!isRefused)))).model;
  }

  /** Reads the record again, if anybody uses it. */
  reload(): void {
    this.isOutdated.next(true);
  }

  /** Stores the whole record, so that it need not be read. */
  seed(json: J & Timed): void {
    this.put(json);
    this.isOutdated.next(false);
  }

  /** Stores the record that a change has returned. */
  put(json: J & Timed): M {
    const model = this.build(json);
    const atime = json.atime ?? this.atime;
    // Responses can arrive out of order.
    if (atime < this.atime) return model;
    this.atime = atime;
    this.json = json;
    this.held.next({ status: 'COMPLETE', model });
    this.cache.putMulti(this.name, [{ id: this.name, answer: { success: true, model: json }, atime }]);
    return model;
  }

  /** Tracks a change whose response is the whole record. `isDone` as for `settled`. */
  change<R extends string>(send: () => Observable<Reply<J, R>>, isDone: (now: J, before?: J) => boolean): Observable<Mutation<M, R>> {
    return this.follow(this.settled(send, isDone), (reply) => this.put(reply));
  }

  /** The answer to a change. If it is lost, this reads the record again, which is the answer if `isDone` says that it is as asked for. */
  settled<Rep, R extends string>(
    send: () => Observable<Reply<Rep, R>>,
    isDone: (now: J, before?: J) => boolean,
  ): Observable<PromptReply<Reply<Rep | J, R>>> {
    const before = this.json;
    return promptly(send).pipe(
      concatMap((reply): Observable<PromptReply<Reply<Rep | J, R>>> => {
        if (reply.success || !reply.isUncertain) return of(reply);
        return lookInTime(this.ask()).pipe(
          map((now) => {
            if (now?.success && isDone(now, before)) return now;
            // The backend may go on after the connection was cut off, or a message has told of the change already.
            const known = now?.success ? this.json : before;
            const shown = this.held.pipe(
              filter(() => !!this.json && this.json !== known && isDone(this.json, before)),
              map(() => ({ ...this.json!, success: true as const })),
            );
            return orShown<Reply<Rep | J, R>>(reply, shown, this.network.isAnswered);
          }),
        );
      }),
    );
  }

  /** Tracks a change whose response is not the record. */
  follow<Rep, R extends string, T>(answer: Observable<Reply<Rep, R>>, take: (reply: Success<Rep, R>) => T): Observable<Mutation<T, R>> {
    // After a failure, read again: the backend may have made the change although its response was lost.
    return followMutation(settled(answer), take, () => this.isOutdated.next(true));
  }

  private read(): Observable<unknown> {
    const answer = defer(this.ask).pipe(
      tap((reply) => {
        if (reply.success) return this.seed(reply);
        // A disabled account can be enabled again, and the user may be changing this.
        const isKept = !reply.reason || isLockedOut(reply);
        this.held.next({ status: 'ERROR', model: isKept ? this.held.value.model : undefined, isRefused: !!reply.reason });
        if (!reply.reason) throw new Error('no answer');
        this.isOutdated.next(false);
      }),
      retry({ delay: (_, attempt) => timer(Math.min(1_000 * 2 ** attempt, LONGEST_PAUSE_MS)) }),
    );
    return merge(this.showCached(), answer);
  }

  private showCached(): Observable<unknown> {
    if (this.held.value.model) return EMPTY;
    return this.cache.getMulti(this.name, [this.name]).pipe(
      tap(([found]) => {
        const { status, model } = this.held.value;
        if (!model && found?.answer.success)
          this.held.next({ status: status === 'ERROR' ? status : 'PARTIAL', model: this.build(found.answer.model as J) });
      }),
    );
  }
}
