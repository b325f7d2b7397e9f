import { concatMap, defer, map, type Observable, of, timeout } from 'rxjs';
import { SECOND } from '../time/time-units';
import { notCertain } from './http-api-call.service';
import { connectionFailed } from './outage';

/** How long the user waits for a look, in milliseconds. */
const PATIENCE = 8 * SECOND;

interface Uncertainty {
  readonly success: false;
  readonly reason?: undefined;
  readonly message: string;
  readonly isUncertain: true;
}
type Answer = { readonly success: boolean; readonly message?: string; readonly isUncertain?: true; readonly isOutage?: true };

/** Finds what an attempt has made: null if there is nothing, undefined if that cannot be read at the moment. */
export type Look<R> = () => Observable<R | null | undefined>;

/** Sends the same again if its answer is lost: for what the backend makes only one of, however often it is asked. */
export function sendAgain<R extends object>(send: () => Observable<R>): Observable<R> {
  return send().pipe(concatMap((answer) => (isLost(answer) ? send().pipe(map((next) => afterLost(next))) : of(answer))));
}

/** A second attempt that does not reach the backend, as the device is offline now, says nothing about the first one. */
function afterLost<R extends object>(answer: R): R {
  const { success, status, reason } = answer as Partial<Readonly<Record<string, unknown>>>;
  return (success === false || status === 'ERROR') && !reason ? { ...answer, isUncertain: true } : answer;
}

function isLost(answer: object): boolean {
  return 'isUncertain' in answer && !!answer.isUncertain;
}

/**
 * Does what may not be done twice, and whose answer can get lost: before anything is said, and before it is sent again, it looks whether it
 * has been done.
 */
export class Once {
  /** The looks of the attempts of which nobody knows yet how they have ended, and until when they count. */
  private readonly looks = new Map<string, { readonly look: Look<Answer>; readonly until: number }>();

  /** `memory` is for what may be done again later: for how long after an attempt, in milliseconds, another one counts as the same. */
  constructor(private readonly memory = Infinity) {}

  /** `what` is the same for each attempt. `prepare` runs before the first one, to tell apart what was there. */
  run<R extends Answer>(what: string, send: () => Observable<R>, prepare: () => Look<R>): Observable<R | Uncertainty> {
    const attempt = (look: Look<R>) =>
      send().pipe(
        concatMap((reply): Observable<R | Uncertainty> => {
          this.looks.delete(what);
          if (!reply.isUncertain) return of(reply);
          this.keep(what, look);
          return this.find(what, look).pipe(map((found) => found ?? failed(reply)));
        }),
      );
    return defer(() => {
      const { look, until = 0 } = this.looks.get(what) ?? {};
      if (!look || until < Date.now()) return attempt(prepare());
      const earlier = look as Look<R>;
      this.keep(what, earlier);
      return this.find(what, earlier).pipe(concatMap((found) => (found ? of(found) : attempt(earlier))));
    });
  }

  private keep(what: string, look: Look<Answer>): void {
    this.looks.set(what, { look, until: Date.now() + this.memory });
  }

  /** Undefined if it was not done. */
  private find<R extends Answer>(what: string, look: Look<R>): Observable<R | Uncertainty | undefined> {
    return look().pipe(
      timeout({ first: PATIENCE, with: () => of(undefined) }),
      map((found) => {
        if (found) this.looks.delete(what);
        return found === undefined ? { success: false, message: notCertain, isUncertain: true } : (found ?? undefined);
      }),
    );
  }
}

/** The reply when it is certain that nothing was done. */
function failed<R extends Answer>(reply: R): R {
  return { ...reply, isUncertain: undefined, message: reply.isOutage ? connectionFailed : reply.message };
}
