import { concatMap, defer, type Observable, of, takeLast, tap } from 'rxjs';
import { makeProgressId } from '../ids/progress-id';
import { setUnanswered, typedFieldsHere } from '../leaving/typed-text';
import type { Mutation } from '../store/mutation';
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
 * finds what the first has made, and then saves what the user has changed since. Whoever leaves the form instead reads that the record may be
 * there. A form that is opened anew has another one.
 *
 *     private readonly room = new NewRecord({
 *       create: (fields: RoomFields, progressId) => this.rooms.create({ orgId, ...fields }, progressId),
 *       change: (room, changes) => this.rooms.update(room.getId(), changes),
 *     });
 */
export class NewRecord<C extends object, M> {
  private progressId = makeProgressId();
  /** What was sent without an answer: the first version, which is sent again, and what all versions have in common. */
  private unanswered?: { readonly first: C; readonly common: Partial<C> };
  private made?: { readonly record: M; readonly fields: Partial<C> };
  /** There may be a record of which the user has not heard. */
  private isUntold = false;

  constructor(private readonly calls: Calls<C, M>) {}

  save(fields: C): Observable<Mutation<M>> {
    return defer(() => {
      const typed = typedFieldsHere();
      setUnanswered(typed, true);
      return (this.made ? this.correct(this.made, fields) : this.create(fields)).pipe(
        tap((end) => {
          const isOpen = !!this.unanswered || !!this.made;
          this.isUntold = end.status === 'ERROR' && (!!end.isUncertain || (this.isUntold && isOpen));
          setUnanswered(typed, this.isUntold);
        }),
      );
    });
  }

  private create(fields: C, sent = this.unanswered?.first ?? fields): Observable<Mutation<M>> {
    const earlier = this.unanswered;
    const first = earlier?.first ?? sent;
    const common = earlier ? agreed(earlier.common, sent) : sent;
    const isOutdated = !!Object.keys(differing(sent, fields)).length;
    return this.calls.create(sent, this.progressId).pipe(
      takeLast(1),
      concatMap((end) => {
        if (end.status === 'LOADING') return of(end);
        this.unanswered = undefined;
        if (end.status === 'SUCCESS') return this.correct((this.made = { record: end.model, fields: common }), fields);
        if (end.isUncertain || (earlier && end.isOutage)) {
          this.unanswered = { first, common };
          // The backend may break at the very text that the user has corrected since.
          if (isOutdated && !end.isOutage) return this.create(fields, fields);
          return of({ ...end, isUncertain: true as const });
        }
        // This version has made nothing.
        if (sent !== first) this.unanswered = earlier;
        return isOutdated ? this.create(fields) : of(end);
      }),
    );
  }

  private correct({ record, fields: held }: NonNullable<typeof this.made>, fields: C): Observable<Mutation<M>> {
    const changes = differing(held as C, fields);
    if (!Object.keys(changes).length) return of({ status: 'SUCCESS', model: record });
    // Without an answer, nobody knows what it has of these.
    this.made = { record, fields: agreed(held, fields) };
    const change = this.calls.change?.(record, changes, fields);
    if (!change) return this.replace(record, fields);
    return change.pipe(
      takeLast(1),
      tap((end) => end.status === 'SUCCESS' && (this.made = { record: end.model ?? record, fields })),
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

/** What two versions have in common. */
function agreed<C extends object>(one: Partial<C>, other: C): Partial<C> {
  return Object.fromEntries(Object.entries(one).filter(([name, value]) => isSame(Reflect.get(other, name), value))) as Partial<C>;
}
