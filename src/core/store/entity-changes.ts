import { inject } from '@angular/core';
import { concatMap, distinctUntilChanged, exhaustMap, filter, map, merge, type Observable, of, skip } from 'rxjs';
import { DEADLINE, LONGEST_RUN } from '../requests/call';
import { orShown, type PromptReply, settled } from '../requests/doubts';
import { CLOCK_TOLERANCE, lookInTime, Once } from '../requests/once';
import { NetworkConnectionStatusChangeService, OnlineFacade } from '../requests/online.facade';
import { CurrentTimeFacade } from '../time/current-time.facade';
import { type Declaration, idOf, type Trace } from './declaration';
import type { Answer } from './entity-builder';
import type { AnyCall, AnyReply, EntityCalls, ReadAnswers } from './entity-calls';
import type { EntityState } from './entity-state';
import { isCarriedOut, isMadeBy } from './lost-change';

/** Sends changes and creations. If an answer is lost, it finds out from the records whether the backend has done it. */
export class EntityChanges<Id> {
  private readonly time = inject(CurrentTimeFacade);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly reconnections = inject(OnlineFacade).connectedAt.pipe(skip(1));
  private readonly once = new Once();
  /** The changes whose last answer was lost. */
  private readonly unanswered = new Set<string>();

  constructor(
    private readonly declaration: Declaration,
    private readonly calls: EntityCalls<Id>,
    private readonly state: Pick<EntityState<Id>, 'table' | 'tables'>,
    private readonly read: (ids: readonly Id[], asksSource: boolean) => Observable<ReadAnswers>,
  ) {}

  /**
   * Sends a change of a record. If its answer is lost, this reads whether the change was made: if it may not arrive twice, and `after` tells for
   * certain, also before another attempt.
   */
  send(call: AnyCall, id: Id, changes: object, after?: object | 'GONE'): Observable<AnyReply> {
    const what = `${call.url} ${id}`;
    const [before, since] = [this.heldTime(id), this.lastChange(id)];
    // After an outage, the record can have changes that others have made since.
    const until = this.time.now.getTime() + (call.deadline ?? DEADLINE) + LONGEST_RUN;
    const send = () => this.calls.change(call, id, changes);
    const look = (): Observable<AnyReply | null | undefined> =>
      this.find(id).pipe(
        map((found) => {
          if (!found) return undefined;
          if (after === 'GONE') return found.success ? null : { success: true };
          if (!found.success) return null;
          const record = found.model as object;
          const mtime = Reflect.get(record, 'mtime');
          return isCarriedOut(record, after ?? changes, mtime > since && mtime < until) ? this.asReply(found) : null;
        }),
      );
    if (call.skipRetry && after) return this.once.run(`${what} ${JSON.stringify(changes)}`, send, () => look);
    const replies = send().pipe(
      concatMap((reply) => {
        const wasUnanswered = this.unanswered.delete(what);
        const isUncertain = !reply.success && !!reply.isUncertain;
        if (isUncertain) this.unanswered.add(what);
        // A refusal may then mean that it is done: nobody can leave twice, or vote after the last vote.
        return isUncertain || (wasUnanswered && !reply.success)
          ? lookInTime(look()).pipe(map((found) => found ?? this.failed(reply, id, look, before, found === null)))
          : of(reply);
      }),
    );
    return settled(replies);
  }

  /**
   * Where the connection was cut off, the backend may go on. A version of the record that nobody has looked at then tells, or the first look after
   * an outage. If the record `wasRead` and is as `before`, and the backend has answered, nothing was done.
   */
  private failed(
    reply: PromptReply<AnyReply>,
    id: Id,
    look: () => Observable<AnyReply | null | undefined>,
    before: number,
    wasRead: boolean,
  ): PromptReply<AnyReply> {
    if (reply.success || !reply.isUncertain) return reply;
    const known = wasRead ? this.heldTime(id) : before;
    if (wasRead && known === before && !reply.isOutage) return { ...reply, isUncertain: undefined };
    const versions = this.state.tables.pipe(
      map(() => this.heldTime(id)),
      distinctUntilChanged(),
      filter((time) => time !== known),
    );
    // Each read of a record without a time of change brings another version, also that of a look.
    const looks = merge(versions.pipe(exhaustMap(look)), this.reconnections.pipe(concatMap(look)));
    const isDone = looks.pipe(filter((found) => !!found));
    return orShown<AnyReply>(reply, isDone, this.network.isAnswered);
  }

  /** Sends a creation. If its answer is lost, this looks for the new record, also before a second attempt. */
  create(orgId: string, call: AnyCall, request: object, trace: Trace = {}): Observable<AnyReply> {
    const { created, list: ownList } = this.declaration.api;
    const { names = request, list = created ?? ownList, further = this.calls.withinOf(request), progressId } = trace;
    const send = () => this.calls.create(call, request);
    if (!list || 'progressId' in request) return settled(send());
    return this.once.run(`${call.url} ${progressId ?? JSON.stringify(request)}`, send, () => {
      const held = new Set(this.state.table.items.keys());
      const start = this.time.now.getTime() - CLOCK_TOLERANCE;
      const isNew = (json: object) => Reflect.get(json, 'mtime') >= start && !held.has(this.idOf(orgId, json)) && isMadeBy(json, names);
      return () =>
        this.calls.wholeList(orgId, list as AnyCall, further).pipe(
          concatMap((records) => {
            const made = records?.find(isNew);
            if (!made) return of(records && null);
            return this.find(this.idOf(orgId, made)).pipe(map((found) => (found?.success ? this.asReply(found) : undefined)));
          }),
        );
    });
  }

  /** When the record was last changed, as far as is known: others may have changed it before, without the store's knowledge. */
  private lastChange(id: Id): number {
    const held = this.heldTime(id);
    return held > -Infinity ? Math.max(held, this.time.now.getTime() - CLOCK_TOLERANCE) : Infinity;
  }

  private heldTime(id: Id): number {
    const { projection, model, source } = this.state.table.items.get(id) ?? {};
    return Math.max(...[projection, model, source].flatMap((it) => (it?.isNormal() ? it.mtime.getTime() : [])));
  }

  /** Reads a record again, with all that the user may see of it. */
  private find(id: Id): Observable<Found | undefined> {
    return this.read([id], true).pipe(
      concatMap((read) => {
        const [answer] = read.answers;
        return answer?.success === false && answer.reason === 'FORBIDDEN' ? this.read([id], false) : of(read);
      }),
      map(({ answers: [answer], meta }) => answer && { ...answer, atime: meta.atime }),
    );
  }

  /** What the backend would have answered. */
  private asReply({ model, atime }: Extract<Found, { readonly success: true }>): AnyReply {
    return { success: true, [this.declaration.api.names.one ?? '']: model, atime };
  }

  private idOf(orgId: string, json: object): Id {
    return idOf(orgId, json, this.declaration) as Id;
  }
}

/** The time is the server's. */
type Found = Answer & { readonly atime: number };
