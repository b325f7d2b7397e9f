import type { MessageType } from '../messages/message-type.api';
import { MINUTE, SECOND } from '../time/time-units';
import type { CommonReason, ReasonEnum } from './reason-enum';

/** How long a call may take, with all its attempts, before it has failed like a lost connection. */
export const DEADLINE = 15 * SECOND;
/** How long a change may then go on, so that its answer is still heard. */
export const LONGEST_RUN = MINUTE;
/** For calls that upload, import or export a file. */
export const FILE_DEADLINE = 3 * MINUTE;

/**
 * One call of the backend: its URL, its request and response types, and why it can fail.
 * Declared once in an `*.api.ts` file, and used by the client and the sample backend alike. So only a `wire-format.test.ts` beside it, with
 * literal paths and keys, notices a mistake in it.
 */
export interface Call<Req extends object, Rep extends object, N extends string = string, R extends string = string> {
  readonly url: `/${string}`;
  /** A short label for the log. */
  readonly log: string;
  readonly reasonEnum: ReasonEnum<N, R>;
  /** The keys that carry the reply's content. An answer that says `success` and lacks one of them is a failure. */
  readonly payload?: readonly string[];
  /** Sent without the session token. */
  readonly skipAuthorization?: boolean;
  /**
   * Never sent a second time by itself, because it creates, sends or pays something. When its answer is lost, the reply `isUncertain`. While the
   * backend may still answer, a second press waits for that answer. Otherwise, before the user is told, and before another attempt, somebody
   * finds out whether it was done:
   *
   * - for a record, its service, if it is made by `create` or `createBy`, and changed by `update` or `updateBy`, as in `PeriodBallotService.reject`
   * - for the form of a new record, where the user may correct something before the next attempt, a `NewRecord`
   * - for anything else that can be read, a `Once`, as in `PurchaseService.decide`
   * - for a request with a `progressId`, the backend: it does those with the same one only once
   * - for what the backend makes only one of anyway, nobody: `sendAgain`
   * - for what cannot be read, the user: `unsure` of a `UserAction` says where to look
   *
   * `browser-tests/forms/lost-answers.test.ts` loses the answers: add a row. `scripts/calls-sent-once.test.ts` fails for a call without one,
   * unless its `exceptions` name another test, or say why nothing can go wrong.
   */
  readonly skipRetry?: boolean;
  /** For a call with `skipRetry`: the user may send it again at any time, because it only costs time. */
  readonly isRepeatable?: boolean;
  /** For a call with `skipRetry`: the user's mailbox tells whether it was done. */
  readonly isEmailToUser?: boolean;
  /** The refusals which say that it is done already, such as NOT_FOUND for a deletion. They are successes. */
  readonly doneReasons?: readonly (R | CommonReason)[];
  /** Its failure opens no popup, because no user waits for it, or because the screen shows it beside what failed. */
  readonly isBackground?: boolean;
  /** In milliseconds, for a call that needs longer than `DEADLINE`. */
  readonly deadline?: number;
  /** Only carries the request and reply types; never set at run time. */
  readonly types?: (request: Req) => Rep;
}

/** The keys of a reply that are neither optional nor nullable. */
type SureKey<Rep> = { [K in keyof Rep]-?: undefined extends Rep[K] ? never : null extends Rep[K] ? never : K }[keyof Rep] & string;

/** A reply that has such keys must name at least one of them. */
type Payload<Rep> = [SureKey<Rep>] extends [never]
  ? { readonly payload?: readonly (keyof Rep)[] }
  : { readonly payload: readonly [SureKey<Rep>, ...SureKey<Rep>[]] };

/** `call<Request, { room: RoomJson }>()({ url: '/api/v1/…', log: 'Create room', reasonEnum: CreateOrgRoomReason, payload: ['room'] })` */
export function call<Req extends object, Rep extends object = object>() {
  return <N extends string, R extends string>(declaration: Call<Req, Rep, N, R> & Payload<Rep>): Call<Req, Rep, N, R> => declaration;
}

/** What the backend may send along with any answer. */
export interface ReplyExtras {
  readonly reasonEnum?: string;
  readonly message?: string;
  /** The message in full, with a line for each fault, where there can be several. */
  readonly messageFormatted?: string;
  /** Details of a failure, such as the conflicting record: `{ vendorId: 'exhibitor7' }`. */
  readonly extra?: Readonly<Record<string, string | readonly string[]>>;
  /** Push messages for this client that are delivered with the response. */
  readonly channel?: readonly ChannelMessageJson[] | null;
  /** The server's time of the answer, in milliseconds. */
  readonly atime?: number;
}

export interface ChannelMessageJson {
  /** With or without the prefix "MessageType.". */
  readonly type: MessageType | ReturnType<typeof MessageType.toJson>;
  readonly data: unknown;
}

/** A response as the caller gets it. A failure without a reason means that the backend was unreachable or had an internal error. */
export type Reply<Rep, Reason extends string> = ReplyExtras & ((Rep & { readonly success: true }) | Failure<Reason>);

interface Failure<Reason extends string> {
  readonly success: false;
  readonly reason?: Reason;
  /** The backend may have done it, because an answer was lost. */
  readonly isUncertain?: true;
  /** The backend was unreachable. */
  readonly isOutage?: true;
}

/** A response in wire format, with reasons as bare names. */
export type WireReply<Rep, R extends string> = ReplyExtras &
  ((Rep & { readonly success: true }) | { readonly success: false; readonly reason: R });

/** The response to a read of many records, with a separate result for each id. */
export type ById<Json> = Readonly<
  Record<string, { readonly success: true; readonly model: Json } | { readonly success: false; readonly reason: string }>
>;
