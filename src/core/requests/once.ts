import { inject } from '@angular/core';
import { concatMap, defer, delayWhen, filter, map, merge, type Observable, of, shareReplay, take, tap, timeout, timer } from 'rxjs';
import { MINUTE, SECOND } from '../time/time-units';
import { type Call, DEADLINE, type Reply } from './call';
import { restOfWork } from './change-queue';
import { promptly, type PromptReply, settled } from './doubts';
import { HttpApiCallService, notCertain } from './http-api-call.service';
import { connectionFailed } from './outage';
import type { ReasonEnum, ReasonOf } from './reason-enum';

/** How long the user waits until it is known whether it was done, in milliseconds. */
const PATIENCE = 8 * SECOND;

/**
 * A record that seems to be up to this much older than an attempt, in milliseconds, can still be its work, as clocks differ. It is too long for
 * what soon happens again, such as an entry with the same ticket.
 */
export const CLOCK_TOLERANCE = MINUTE;

interface Answer {
  readonly success: boolean;
  readonly message?: string;
  readonly isUncertain?: true;
  readonly isOutage?: true;
}
interface Uncertainty {
  readonly success: false;
  readonly reason?: undefined;
  readonly message: string;
  readonly isUncertain: true;
  readonly isOutage: true;
}
const uncertainty: Uncertainty = { success: false, message: notCertain, isUncertain: true, isOutage: true };

/** Finds what an attempt has made: null if there is nothing, undefined if that cannot be read at the moment. */
export type Look<R> = () => Observable<R | null | undefined>;

/** Reads whether something was done whose answer is lost: undefined if that takes too long. */
export function lookInTime<T>(read: Observable<T>): Observable<T | undefined> {
  return read.pipe(timeout({ first: PATIENCE, with: () => of(undefined) }));
}

/** Sends the same again if its answer is soon lost: for what the backend makes only one of, however often it is asked. */
export function sendAgain<R extends object>(send: () => Observable<R>): Observable<R> {
  return defer(() => {
    const deadline = Date.now() + DEADLINE;
    return send().pipe(
      concatMap((answer) => {
        if (!isUnsure(answer) || Date.now() >= deadline) return of(answer);
        return send().pipe(
          filter((next) => !('status' in next) || next.status !== 'LOADING'),
          map(afterLost),
        );
      }),
    );
  });
}

/** A second attempt that does not reach the backend, as the device is offline now, says nothing about the first one. */
function afterLost<R extends object>(answer: R): R {
  const { success, status, reason } = answer as Partial<Readonly<Record<string, unknown>>>;
  return (success === false || status === 'ERROR') && !reason ? { ...answer, isUncertain: true } : answer;
}

function isUnsure(answer: object): boolean {
  return 'isUncertain' in answer && !!answer.isUncertain;
}

/** One whose answer was lost. */
interface Attempt {
  /** Until when another one counts as the same. */
  until: number;
  look: Look<Answer>;
  /** Emits when the backend no longer works on it; undefined after that. */
  end?: Observable<unknown>;
}

/**
 * Does what may not be done twice, and whose answer can get lost: before anything is said, and before it is sent again, it looks whether it
 * has been done. While the backend may still work on it, that there is nothing yet means nothing, so another attempt waits for its end.
 */
export class Once {
  private readonly http = inject(HttpApiCallService);
  /** Those of which nobody knows yet how they have ended. */
  private readonly attempts = new Map<string, Attempt>();

  /** `memory` is for what may be done again later: for how long after an attempt, in milliseconds, another one counts as the same. */
  constructor(private readonly memory = Infinity) {}

  /**
   * `what` is the same for each attempt. `prepare` runs before each request, to tell apart what was there, and returns what finds out whether it was
   * done, as in `MarkConfigService.update`.
   */
  post<Req extends object, Rep extends object, N extends string, R extends string, Found extends Answer>(
    what: string,
    call: Call<Req, Rep, N, R>,
    request: NoInfer<Req>,
    prepare: () => Look<Found>,
  ): Observable<Reply<Rep, ReasonOf<ReasonEnum<N, R>>> | Found | Uncertainty> {
    return this.run<Reply<Rep, ReasonOf<ReasonEnum<N, R>>> | Found>(what, () => promptly(() => this.http.post(call, request)), prepare);
  }

  /** The same for a call whose replies are prompt. */
  run<R extends Answer>(what: string, send: () => Observable<PromptReply<R>>, prepare: () => Look<R>): Observable<R | Uncertainty> {
    return settled(this.attempt(what, send, prepare));
  }

  private attempt<R extends Answer>(
    what: string,
    send: () => Observable<PromptReply<R>>,
    prepare: () => Look<R>,
  ): Observable<PromptReply<R | Uncertainty>> {
    const attempt = () => {
      const [look, start] = [prepare(), Date.now()];
      return send().pipe(
        concatMap((reply): Observable<PromptReply<R | Uncertainty>> => {
          if (!reply.isUncertain) return of(reply);
          this.attempts.set(what, lostAttempt(look, reply, start));
          return this.find<R>(what).pipe(map((found) => found ?? failed(reply)));
        }),
      );
    };
    return defer(() => {
      if ((this.attempts.get(what)?.until ?? 0) < Date.now()) return attempt();
      // After a refusal, what is sent now may be something else.
      return this.find<R>(what).pipe(concatMap((found) => (found?.success || found?.isUncertain ? of(found) : attempt())));
    });
  }

  /** Undefined if it was not done. */
  private find<R extends Answer>(what: string): Observable<PromptReply<R | Uncertainty> | undefined> {
    const attempt = this.attempts.get(what)!;
    attempt.until = Date.now() + this.memory;
    const look = defer(() => attempt.look() as ReturnType<Look<R>>);
    const isThere = look.pipe(filter((found) => found !== null));
    return lookInTime((attempt.end ? merge(attempt.end.pipe(concatMap(() => look)), isThere) : look).pipe(take(1))).pipe(
      map((found) => {
        if (found === undefined) return { ...uncertainty, late: endOf<R>(attempt) };
        this.attempts.delete(what);
        return found ?? undefined;
      }),
    );
  }
}

/** How the attempt has ended, as far as that can be read. */
function endOf<R extends Answer>(attempt: Attempt): Observable<R | Uncertainty> | undefined {
  return attempt.end?.pipe(
    concatMap(() => attempt.look() as ReturnType<Look<R>>),
    map((found) => (found === undefined ? uncertainty : (found ?? ({ success: false, message: connectionFailed, isOutage: true } as R)))),
  );
}

function lostAttempt<R extends Answer>(look: Look<R>, reply: PromptReply<R>, start: number): Attempt {
  const attempt: Attempt = { until: 0, look };
  const end = reply.late ?? of(reply);
  attempt.end = end.pipe(
    tap((late) => !late.isUncertain && (attempt.look = () => of(late))),
    delayWhen((late) => {
      const rest = late.isOutage ? restOfWork(Date.now() - start) : 0;
      return rest ? timer(rest) : of(true);
    }),
    tap(() => (attempt.end = undefined)),
    shareReplay(1),
  );
  attempt.end.subscribe();
  return attempt;
}

/** The reply when it is certain that nothing was done. */
function failed<R extends Answer>(reply: PromptReply<R>): R {
  return { ...reply, isUncertain: undefined, late: undefined, message: reply.isOutage ? connectionFailed : reply.message };
}
