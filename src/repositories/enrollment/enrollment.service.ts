import { inject, Injectable } from '@angular/core';
import { ChatId, ChatType } from '@core/ids/chat-id';
import type { OrgEventId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import type { Reply } from '@core/requests/call';
import { inDoubt, orShown, type PromptReply, settled } from '@core/requests/doubts';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { LoginService } from '@core/session/login.service';
import { followMutation, type Mutation } from '@core/store/mutation';
import { BehaviorSubject, combineLatest, filter, finalize, map, type Observable, shareReplay, Subject } from 'rxjs';
import {
  type EnrollmentAnswer,
  enrollmentApi,
  type EnrollmentConfirmationRequest,
  type EnrollmentJson,
  EnrollmentResolution,
  EnrollmentState,
} from './enrollment.api';

/** How the user takes part in a session. */
export interface EnrollmentModel {
  readonly chatId: ChatId;
  readonly state: EnrollmentState;
  /** On site, if the session is hybrid. */
  readonly isLocal: boolean;
  readonly isJailed: boolean;
  /** In credits. */
  readonly cost: number;
  readonly mtime: number;
}

/** A seat that the user wants to take, or to leave. */
export interface EnrollmentWish {
  readonly chatId: ChatId;
  readonly isAdd: boolean;
  readonly isLocal: boolean;
  /** The user takes part without a seat as well, and need not hear that there is none for them. */
  readonly isOptional?: boolean;
}

/** A seat has changed, whoever has done that. */
export interface EnrollmentUpdate {
  readonly enrollment: EnrollmentModel;
  readonly resolution: EnrollmentResolution;
}

type Enrollments = ReadonlyMap<ChatId, EnrollmentModel>;

/** The user's own seats in sessions, by the sessions' chats. They come with the list of sessions. */
@Injectable({ providedIn: 'root' })
export class EnrollmentService {
  private readonly http = inject(HttpApiCallService);
  private readonly login = inject(LoginService);
  private readonly network = inject(NetworkConnectionStatusChangeService);

  /** The enrollments as the backend last reported them. */
  private readonly known = new BehaviorSubject<Enrollments>(new Map());
  /** Shown instead of `known` while a change is in progress. */
  private readonly changing = new BehaviorSubject<Enrollments>(new Map());
  /** The open confirmation requests, each with the function that confirms it. */
  private readonly requests = new BehaviorSubject<ReadonlyMap<EnrollmentConfirmationRequest, () => void>>(new Map());
  private readonly updates = new Subject<EnrollmentUpdate>();
  private readonly started = new Subject<Observable<Mutation>>();
  /** What the user wants, until it is known how that has ended. */
  private readonly wishes = new Map<ChatId, EnrollmentWish>();

  readonly lastUpdate: Observable<EnrollmentUpdate> = this.updates;
  /** Every change by the user, from its start. After an ERROR, everything is as before. */
  readonly changes: Observable<Observable<Mutation>> = this.started;
  readonly confirmationRequests = this.requests.pipe(map((requests) => [...requests.keys()]));
  readonly enrollmentMap: Observable<Enrollments> = combineLatest([this.known, this.changing]).pipe(
    map(([known, changing]) => new Map([...known, ...changing])),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  constructor() {
    inject(IncomingMessageService).on(MessageType.CHAT_MEMBERSHIP, ({ enrollment }: { readonly enrollment?: EnrollmentJson | null }) => {
      if (enrollment) this.modify(enrollment);
    });
  }

  /** Without an id, those of all events. */
  lectureEnrollmentMap(orgId?: string): Observable<ReadonlyMap<OrgEventId, EnrollmentModel>> {
    return this.enrollmentMap.pipe(
      map((enrollments) => {
        const lectures = [...enrollments.values()].filter(({ chatId }) => chatId.chatType === ChatType.LECTURE);
        return new Map(lectures.map((it) => [it.chatId.orgEventId(), it] as const).filter(([id]) => !orgId || id.orgId === orgId));
      }),
    );
  }

  enroll(chatId: ChatId, isLocal: boolean, isOptional = false) {
    return this.change({ chatId, isAdd: true, isLocal, isOptional }, this.send);
  }

  unenroll(chatId: ChatId) {
    return this.change({ chatId, isAdd: false, isLocal: !!this.known.value.get(chatId)?.isLocal }, this.send);
  }

  private readonly send = ({ chatId, isAdd, isLocal }: EnrollmentWish, confirmed: boolean) => {
    const chatIdArray = [`${chatId}`];
    const change = isAdd ? { add: { chatIdArray, isLocal } } : { remove: chatIdArray };
    return this.http.post(enrollmentApi.enroll, { ...change, confirmed }, seatOf(chatId));
  };

  confirmEnrollmentRequest(request: EnrollmentConfirmationRequest): void {
    const confirm = this.requests.value.get(request);
    this.declineEnrollmentRequest(request);
    confirm?.();
  }

  declineEnrollmentRequest(request: EnrollmentConfirmationRequest): void {
    this.requests.next(without(this.requests.value, request));
  }

  /** Stores the enrollments that came with a list of sessions, and returns those that have changed. */
  listed(enrollments: readonly EnrollmentJson[]): readonly EnrollmentModel[] {
    return this.store(enrollments, ({ chatId, state }) => this.wishes.get(chatId)?.isAdd === hasPlace(state));
  }

  /** Stores a changed enrollment, if it is the user's. */
  modify(json: EnrollmentJson): void {
    if (!json.profileId || json.profileId === this.login.profileId()) this.store([json], () => true);
  }

  private store(enrollments: readonly EnrollmentJson[], isNews: (changed: EnrollmentModel) => boolean): readonly EnrollmentModel[] {
    const known = new Map(this.known.value);
    const changed = enrollments.map(enrollmentModel).filter((enrollment) => {
      const held = known.get(enrollment.chatId);
      // Responses can arrive out of order.
      if (held && held.mtime > enrollment.mtime) return false;
      known.set(enrollment.chatId, enrollment);
      return enrollment.state !== (held?.state ?? EnrollmentState.NONE) || (!!held && enrollment.isLocal !== held.isLocal);
    });
    const news = changed.filter(isNews); // before somebody hears of the change, which can fulfil a wish
    this.known.next(known);
    for (const enrollment of news) this.updates.next({ enrollment, resolution: resolutionOf(enrollment.state) });
    return changed;
  }

  /**
   * Shows the seat as pending or being removed until the backend has responded. If the backend asks for confirmation and the user
   * agrees, `send` is called again with the change in question and `true`. The result is the resolution, or undefined while the user is
   * being asked.
   */
  change<R extends string>(
    wish: EnrollmentWish,
    send: (wish: EnrollmentWish, isConfirmed: boolean) => Observable<Reply<EnrollmentAnswer, R>>,
    isConfirmed = false,
  ): Observable<Mutation<EnrollmentResolution | undefined, R>> {
    const { chatId, isAdd, isLocal, isOptional } = wish;
    const held = this.known.value.get(chatId) ?? enrollmentModel({ chatId: `${chatId}`, mtime: 0 });
    const shown = { ...held, isLocal, state: isAdd ? EnrollmentState.PENDING : EnrollmentState.REMOVING };
    this.changing.next(new Map(this.changing.value).set(chatId, shown));
    this.wishes.set(chatId, wish);
    const end = (isKnown: boolean) => {
      if (this.changing.value.get(chatId) === shown) this.changing.next(without(this.changing.value, chatId));
      if (isKnown && this.wishes.get(chatId) === wish) this.wishes.delete(chatId);
    };
    const isDone = () => {
      const now = this.known.value.get(chatId) ?? held;
      return now.mtime > held.mtime && hasPlace(now.state) === isAdd;
    };
    /** If the answer is lost, a message or the list may have brought the seat, or bring it once there is a connection again. */
    const orBrought = (reply: Reply<EnrollmentAnswer, R>): PromptReply<Reply<EnrollmentAnswer, R>> => {
      if (reply.success || !reply.isUncertain) return reply;
      const done = { success: true, enrollment: [] } as const;
      if (isDone()) return done;
      const shown = this.known.pipe(
        filter(isDone),
        map(() => done),
      );
      return orShown<Reply<EnrollmentAnswer, R>>(reply, shown, this.network.isAnswered);
    };
    // The user then sees the seat as it was, and can try again.
    const doubt = inDoubt().subscribe(() => end(false));
    const change = followMutation(
      settled(send(wish, isConfirmed).pipe(map(orBrought))).pipe(finalize(() => doubt.unsubscribe())),
      ({ enrollment, insufficientCredit = [], confirmationRequests: asked = [] }) => {
        const confirmationRequests = asked.filter(({ requestType }) => !isOptional || requestType !== 'CAPACITY_REACHED');
        enrollment.forEach((it) => this.modify(it));
        end(true);
        const confirm =
          ({ requestType, chatId, isAdd, isLocal }: EnrollmentConfirmationRequest) =>
          () => {
            const isFull = requestType === 'CAPACITY_REACHED';
            void this.change({ chatId: ChatId.parse(chatId), isAdd, isLocal: isLocal && !isFull, isOptional }, send, !isFull);
          };
        this.requests.next(new Map([...this.requests.value, ...confirmationRequests.map((it) => [it, confirm(it)] as const)]));
        if (insufficientCredit.length) {
          const resolution = EnrollmentResolution.INSUFFICIENT_CREDIT;
          if (!isOptional) this.updates.next({ enrollment: held, resolution });
          return resolution;
        }
        return confirmationRequests.length ? undefined : resolutionOf(this.known.value.get(chatId)?.state ?? EnrollmentState.NONE);
      },
      ({ isUncertain }) => end(!isUncertain),
    );
    this.started.next(change);
    return change;
  }
}

/** What a change of the user's seat changes. */
export function seatOf(chatId: ChatId): string {
  return `seat ${chatId}`;
}

function enrollmentModel({ chatId, state, isLocal = false, isJailed = false, cost = 0, mtime }: EnrollmentJson): EnrollmentModel {
  return { chatId: ChatId.parse(chatId), state: EnrollmentState.getValueOr(state, EnrollmentState.NONE), isLocal, isJailed, cost, mtime };
}

/** Or waits for one. */
function hasPlace(state: EnrollmentState): boolean {
  return state !== EnrollmentState.NONE;
}

function resolutionOf(state: EnrollmentState): EnrollmentResolution {
  if (state === EnrollmentState.ENROLLED) return EnrollmentResolution.ENROLLED;
  return state === EnrollmentState.NONE ? EnrollmentResolution.REMOVED : EnrollmentResolution.WAITLIST;
}

function without<K, V>(entries: ReadonlyMap<K, V>, key: K): ReadonlyMap<K, V> {
  return new Map([...entries].filter(([it]) => it !== key));
}
