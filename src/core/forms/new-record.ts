import { concatMap, defer, type Observable, of, takeLast } from 'rxjs';
import { makeProgressId } from '../ids/progress-id';
import type { Mutation } from '../store/entity-store';
import { differing, isSame } from './merge';

interface Calls<C, M> {
  /** `progressId` tells the attempts at one record from those at another. */
  readonly create: (fields: C, progressId: string) => Observable<Mutation<M>>;
  /** Saves what differs from the first attempt. Undefined for what cannot be changed: the record then makes room for another one. */
  readonly change?: (record: M, changes: Partial<C>, fields: C) => Observable<Mutation<M>> | undefined;
  readonly remove?: (record: M) => Observable<Mutation<unknown>>;
}

/**
 * The one record that a form creates, however many attempts that takes. After a lost answer, the next attempt sends the same again, by which it
 * finds what the first has made, and then saves what the user has changed since. A form that is opened anew has another one.
 *
 *     private readonly room = new NewRecord({
 *       create: (fields: RoomFields, progressId) => this.rooms.create({ orgId, ...fields }, progressId),
 *       change: (room, changes) => this.rooms.update(room.getId(), changes),
 *     });
 */
export class NewRecord<C extends object, M> {
  private progressId = makeProgressId();
  /** The versions that were sent, and of which nobody knows how they have ended. The first one is sent again. */
  private unanswered: readonly C[] = [];
  private made?: { readonly record: M; readonly fields: Partial<C> };

  constructor(private readonly calls: Calls<C, M>) {}

  save(fields: C): Observable<Mutation<M>> {
    return defer(() => (this.made ? this.correct(this.made, fields) : this.create(fields)));
  }

  private create(fields: C, sent = this.unanswered[0] ?? fields): Observable<Mutation<M>> {
    const earlier = this.unanswered;
    const isNew = !earlier.includes(sent);
    const isOutdated = !!Object.keys(differing(sent, fields)).length;
    return this.calls.create(sent, this.progressId).pipe(
      takeLast(1),
      concatMap((end) => {
        if (end.status === 'LOADING') return of(end);
        const tried = isNew ? [...earlier, sent] : earlier;
        this.unanswered = [];
        if (end.status === 'SUCCESS') return this.correct((this.made = { record: end.model, fields: agreed(tried) }), fields);
        if (end.isUncertain || (earlier.length && end.isOutage)) {
          this.unanswered = tried;
          // The backend may break at the very text that the user has corrected since.
          return isOutdated && !end.isOutage ? this.create(fields, fields) : of({ ...end, isUncertain: true as const });
        }
        // This version has made nothing.
        if (isNew) this.unanswered = earlier;
        return isOutdated ? this.create(fields) : of(end);
      }),
    );
  }

  private correct({ record, fields: held }: NonNullable<typeof this.made>, fields: C): Observable<Mutation<M>> {
    const changes = differing(held as C, fields);
    const names = Object.keys(changes);
    if (!names.length) return of({ status: 'SUCCESS', model: record });
    // Without an answer, nobody knows what it has of these.
    this.made = { record, fields: Object.fromEntries(Object.entries(held).filter(([name]) => !names.includes(name))) as Partial<C> };
    const change = this.calls.change?.(record, changes, fields);
    if (!change) return this.replace(record, fields);
    return change.pipe(
      takeLast(1),
      concatMap((end) => {
        if (end.status === 'SUCCESS') this.made = { record: end.model ?? record, fields };
        return of(end);
      }),
    );
  }

  private replace(record: M, fields: C): Observable<Mutation<M>> {
    return this.calls.remove!(record).pipe(
      takeLast(1),
      concatMap((end) => {
        if (end.status !== 'SUCCESS') return of(end);
        this.made = undefined;
        this.progressId = makeProgressId();
        return this.create(fields);
      }),
    );
  }
}

/** What the record has, whichever of these versions it was made from. */
function agreed<C extends object>([first, ...others]: readonly C[]): Partial<C> {
  const isSure = ([name, value]: [string, unknown]) => others.every((it) => isSame(Reflect.get(it, name), value));
  return Object.fromEntries(Object.entries(first!).filter(isSure)) as Partial<C>;
}
