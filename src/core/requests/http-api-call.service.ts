import { HttpClient, HttpContext, HttpContextToken, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import {
  catchError,
  defer,
  EMPTY,
  filter,
  map,
  merge,
  type Observable,
  of,
  retry,
  shareReplay,
  switchMap,
  take,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { AbsoluteUrlService } from '../config/absolute-url.service';
import { ConfigService } from '../config/config.service';
import { LocaleService } from '../locale/locale.service';
import { log } from '../log/logger';
import { IncomingMessageService } from '../messages/incoming-message.service';
import { AuthPersistenceService } from '../session/auth-persistence.service';
import { WantedPlaceService } from '../session/wanted-place.service';
import { type Call, DEADLINE, LONGEST_RUN, type Reply, type WireReply } from './call';
import { ChangeQueue, restOfWork } from './change-queue';
import { NetworkConnectionStatusChangeService } from './online.facade';
import { inOneAnswer, type PromptReply } from './doubts';
import { connectionFailed, isOutage, isUnreached } from './outage';
import type { ReasonEnum, ReasonOf } from './reason-enum';

/** Tells an interceptor which call a request belongs to. */
export const CALL = new HttpContextToken<Pick<Call<object, object>, 'log' | 'isBackground'> | undefined>(() => undefined);

export const notCertain = $localize`:@@http_service.not_certain:We could not confirm whether this was done. Please check before you try again.`;
const emailNotCertain = $localize`:@@http_service.email_not_certain:We could not confirm whether the email was sent. Please check your mailbox before you try again.`;
const tooLarge = $localize`:@@http_service.too_large:This is too large to be sent. Please choose a smaller file, or a shorter text.`;

type ReplyOf<Rep, N extends string, R extends string> = Reply<Rep, ReasonOf<ReasonEnum<N, R>>>;

/**
 * Every backend call goes through here. The result emits once and never errors: an unreachable or broken backend, or a missed
 * deadline, gives a failure without a reason, with a message for the user. If the backend may have done its work all the same, the
 * failure `isUncertain`. What changes something is given up a minute later than the rest, while the user can go on: see `Doubt`.
 */
@Injectable({ providedIn: 'root' })
export class HttpApiCallService {
  private readonly http = inject(HttpClient);
  private readonly absoluteUrl = inject(AbsoluteUrlService);
  private readonly authPersistence = inject(AuthPersistenceService);
  private readonly config = inject(ConfigService);
  private readonly incomingMessages = inject(IncomingMessageService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly language = inject(LocaleService).acceptLanguage();
  private readonly injector = inject(Injector);
  /** What was done after its deadline, by its `progressId`. */
  private readonly doneLate = new Map<unknown, Observable<{ readonly success: boolean }>>();
  private readonly changes = new ChangeQueue();

  /** Set by `DebugApiErrorService` to intercept every attempt. */
  simulator?: (reasons: ReasonEnum, request: Observable<unknown>) => Observable<unknown>;

  /** `changed` names what the call changes, such as a record by its kind and id. Changes of the same thing reach the backend one after the other. */
  post<Req extends object, Rep extends object, N extends string, R extends string>(
    call: Call<Req, Rep, N, R>,
    request: NoInfer<Req>,
    changed?: string,
  ): Observable<ReplyOf<Rep, N, R>> {
    if (call.isEmailToUser && 'email' in request) this.injector.get(WantedPlaceService).sendTo(`${request.email}`);
    return inOneAnswer(this.answer('POST', call, request, changed));
  }

  /** The query parameters are part of the call's `url`. */
  getJson<Rep extends object, N extends string, R extends string>(call: Call<object, Rep, N, R>): Observable<ReplyOf<Rep, N, R>> {
    return this.answer('GET', call);
  }

  /** A call that comes after the end of the session waits, and is sent again when the user has logged in again. */
  private answer<Req extends object, Rep extends object, N extends string, R extends string>(
    ...request: readonly [method: 'GET' | 'POST', call: Call<Req, Rep, N, R>, body?: Req, changed?: string]
  ): Observable<PromptReply<ReplyOf<Rep, N, R>>> {
    return defer(() => {
      const [, { reasonEnum, skipAuthorization }] = request;
      const jwt = skipAuthorization ? undefined : this.authPersistence.getAuth();
      return this.send(...request).pipe(
        switchMap((reply) => {
          const hasEnded = jwt && !reply.success && reply.reason === reasonEnum.AUTH_INVALID_JWT;
          if (jwt && !reply.success && reply.reason === reasonEnum.AUTH_INSUFFICIENT_SCOPE) this.authPersistence.doubted.next();
          return hasEnded ? this.authPersistence.refuse(jwt).pipe(switchMap(() => this.answer(...request))) : of(reply);
        }),
      );
    });
  }

  private send<Req extends object, Rep extends object, N extends string, R extends string>(
    method: 'GET' | 'POST',
    call: Call<Req, Rep, N, R>,
    body?: Req,
    changed?: string,
  ): Observable<PromptReply<ReplyOf<Rep, N, R>>> {
    return defer(() => {
      const start = performance.now();
      /** Whether the backend may have carried out an attempt, and until when it may go on with one that was cut off. */
      let mayBeDone = false;
      let busyUntil = 0;
      const attempt = defer(() => {
        const [isOffline, start] = [!navigator.onLine, Date.now()];
        const token = call.skipAuthorization ? undefined : this.authPersistence.getAuth()?.encoded;
        const request = this.http.request(method, this.absoluteUrl.uriFor(call.url), {
          body,
          // The browser would send its own language, which may not be that of the page.
          headers: { 'Accept-Language': this.language, ...(token && { Authorization: `Bearer ${token}` }) },
          context: new HttpContext().set(CALL, call),
        });
        return (this.simulator?.(call.reasonEnum, request) ?? request).pipe(
          tap({
            error: ({ status }) => {
              if (isOffline || isRefusal(status) || status === 503) return;
              mayBeDone = true;
              if (isOutage(status)) busyUntil = Math.max(busyUntil, Date.now() + restOfWork(Date.now() - start));
            },
          }),
        );
      });
      /** Whether a second time would be one too many, and nobody but the user may find out. */
      const isOnce = call.skipRetry && !call.isRepeatable && !(body && 'progressId' in body);
      const outage = (isUnsure: boolean) => {
        const message = isUnsure && isOnce ? (call.isEmailToUser ? emailNotCertain : notCertain) : connectionFailed;
        return { success: false as const, message, isOutage: true as const };
      };
      const end: Observable<ReplyOf<Rep, N, R>> = attempt.pipe(
        retry({
          count: 2,
          delay: (failure, attempt) =>
            (isUnreached(failure.status) || failure.status === 504) && !call.skipRetry ? timer(attempt * 1000) : throwError(() => failure),
        }),
        catchError((failure) => (isRefusal(failure.status) && isReply(failure.error) ? of(failure.error) : throwError(() => failure))),
        map((answer) => readReply(call, answer)),
        catchError((failure) => {
          // Also after an answer that cannot be read.
          mayBeDone ||= !(failure instanceof HttpErrorResponse);
          if (!(failure instanceof HttpErrorResponse)) log.error(`${call.log}:`, failure);
          if (failure.status === 413) return of({ success: false as const, message: tooLarge });
          return of(isOutage(failure.status) ? outage(mayBeDone) : { success: false as const, message: this.internalError() });
        }),
        map((reply: ReplyOf<Rep, N, R>) => (reply.success || !mayBeDone ? reply : { ...reply, isUncertain: true as const })),
        tap((reply) => {
          log.debug(`${call.log}:`, reply.success ? 'SUCCESS' : (reply.reason ?? 'failed without a reason'));
          this.incomingMessages.handleAnswer(reply.channel);
        }),
      );
      const within = (time: number, answer: typeof end, late?: typeof end) => {
        const missed = timer(time).pipe(
          tap(() => {
            log.error(`${call.log}: no answer in time`);
            this.network.unanswered(start);
          }),
          map((): PromptReply<ReplyOf<Rep, N, R>> => ({ ...outage(true), isUncertain: true, late })),
        );
        return merge(answer, missed).pipe(take(1));
      };
      // It covers all attempts, and the wait for the phone shell and for earlier changes.
      const { deadline = DEADLINE } = call;
      if (!changed && (!call.skipRetry || call.isRepeatable)) return within(deadline, end);
      const content = `${call.url} ${JSON.stringify(body)}`;
      const whole = within(deadline + LONGEST_RUN, end);
      const answer =
        changed || isOnce
          ? this.changes.run(changed ?? content, content, whole, () => (changed ? busyUntil - Date.now() : 0))
          : whole.pipe(shareReplay(1));
      const reply = within(deadline, answer, answer);
      return body && 'progressId' in body ? this.orDoneLate(body.progressId, reply) : reply;
    });
  }

  /** The backend does this once for all attempts, so the late answer to an earlier one counts as well. */
  private orDoneLate<T extends Reply<object, string>>(progressId: unknown, reply: Observable<PromptReply<T>>): Observable<PromptReply<T>> {
    const earlier = (this.doneLate.get(progressId) ?? EMPTY) as Observable<T>;
    return merge(earlier, reply).pipe(
      take(1),
      tap((end) => {
        if (!end.late) return;
        const done = merge(earlier, end.late).pipe(
          filter(({ success }) => success),
          take(1),
          shareReplay(1),
        );
        done.subscribe();
        this.doneLate.set(progressId, done);
      }),
    );
  }

  private internalError(): string {
    return $localize`:@@http_service.internal_server_error:An internal error occurred; please contact ${this.config.supportEmail}:email:`;
  }
}

/** Also by a server in front of the backend, whose answer is no reply. */
function isRefusal(status: number): boolean {
  return status >= 400 && status < 500;
}

function isReply(answer: { readonly success?: unknown } | null): boolean {
  return typeof answer?.success === 'boolean';
}

function readReply<Rep extends object, N extends string, R extends string>(
  { log: label, reasonEnum, payload, doneReasons }: Call<never, Rep, N, R>,
  answer: WireReply<Rep, string> | null,
): ReplyOf<Rep, N, R> {
  if (!answer || !isReply(answer)) throw new Error('The answer is not a reply.');
  if (answer.success) {
    const missing = payload?.find((key) => (answer[key as keyof Rep] ?? null) === null);
    if (missing) throw new Error(`The answer lacks ${missing}.`);
    return answer;
  }
  if (doneReasons?.some((name) => name === answer.reason)) return { success: true } as ReplyOf<Rep, N, R>;
  const reason = reasonEnum.getValueOrUndefined(answer.reason);
  if (reason) return { ...answer, reason };
  log.warn(`${label}: unknown reason`, answer.reason);
  // A failure without a reason always has a message.
  return { message: $localize`:@@http_service.unknown_reason:An error occurred, please try again later.`, ...answer, reason };
}
