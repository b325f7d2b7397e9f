import { inject, Injectable } from '@angular/core';
import { ChatId, ChatType } from '@core/ids/chat-id';
import type { OrgEventId } from '@core/ids/org-ids';
import { namesScreen } from '@core/leaving/left-screen';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { followMutation, type Mutation } from '@core/store/mutation';
import { BehaviorSubject, combineLatest, map, type Observable, shareReplay, Subject } from 'rxjs';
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

/** The result of a change. After an ERROR, everything is as before. */
export type EnrollmentUpdate =
  | { readonly status: 'SUCCESS'; readonly enrollment: EnrollmentModel; readonly resolution: EnrollmentResolution }
  | {
      readonly status: 'ERROR';
      readonly chatId: ChatId;
      readonly reason?: string;
      readonly message?: string;
      /** Completes the error text for a user who has left the screen. */
      readonly named: (error: string) => string;
    };

type Enrollments = ReadonlyMap<ChatId, EnrollmentModel>;

/** The user's own seats in sessions, by the sessions' chats. They come with the list of sessions. */
@Injectable({ providedIn: 'root' })
export class EnrollmentService {
  private readonly http = inject(HttpApiCallService);
  private readonly login = inject(LoginService);

  /** The enrollments as the backend last reported them. */
  private readonly known = new BehaviorSubject<Enrollments>(new Map());
  /** Shown instead of `known` while a change is in progress. */
  private readonly changing = new BehaviorSubject<Enrollments>(new Map());
  /** The open confirmation requests, each with the function that confirms it. */
  private readonly requests = new BehaviorSubject<ReadonlyMap<EnrollmentConfirmationRequest, () => void>>(new Map());
  private readonly updates = new Subject<EnrollmentUpdate>();

  readonly lastUpdate: Observable<EnrollmentUpdate> = this.updates;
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
    const known = new Map(this.known.value);
    const changed = enrollments.map(enrollmentModel).filter((enrollment) => {
      const held = known.get(enrollment.chatId);
      // Responses can arrive out of order.
      if (held && held.mtime > enrollment.mtime) return false;
      known.set(enrollment.chatId, enrollment);
      return enrollment.state !== (held?.state ?? EnrollmentState.NONE) || (!!held && enrollment.isLocal !== held.isLocal);
    });
    this.known.next(known);
    return changed;
  }

  /** Stores a changed enrollment, if it is the user's. */
  modify(json: EnrollmentJson): void {
    if (json.profileId && json.profileId !== this.login.profileId()) return;
    for (const enrollment of this.listed([json]))
      this.updates.next({ status: 'SUCCESS', enrollment, resolution: resolutionOf(enrollment.state) });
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
    const named = namesScreen();
    const held = this.known.value.get(chatId) ?? enrollmentModel({ chatId: `${chatId}`, mtime: 0 });
    const shown = { ...held, isLocal, state: isAdd ? EnrollmentState.PENDING : EnrollmentState.REMOVING };
    this.changing.next(new Map(this.changing.value).set(chatId, shown));
    const end = () => {
      if (this.changing.value.get(chatId) === shown) this.changing.next(without(this.changing.value, chatId));
    };
    // If the answer is lost, a message may have brought the seat.
    const isDone = () => {
      const now = this.known.value.get(chatId) ?? held;
      return now.mtime > held.mtime && (now.state === EnrollmentState.NONE) !== isAdd;
    };
    return followMutation(
      send(wish, isConfirmed).pipe(
        map((reply) => (!reply.success && reply.isUncertain && isDone() ? { success: true as const, enrollment: [] } : reply)),
      ),
      ({ enrollment, insufficientCredit = [], confirmationRequests: asked = [] }) => {
        const confirmationRequests = asked.filter(({ requestType }) => !isOptional || requestType !== 'CAPACITY_REACHED');
        enrollment.forEach((it) => this.modify(it));
        end();
        const confirm =
          ({ requestType, chatId, isAdd, isLocal }: EnrollmentConfirmationRequest) =>
          () => {
            const isFull = requestType === 'CAPACITY_REACHED';
            void this.change({ chatId: ChatId.parse(chatId), isAdd, isLocal: isLocal && !isFull, isOptional }, send, !isFull);
          };
        this.requests.next(new Map([...this.requests.value, ...confirmationRequests.map((it) => [it, confirm(it)] as const)]));
        if (insufficientCredit.length) {
          const resolution = EnrollmentResolution.INSUFFICIENT_CREDIT;
          if (!isOptional) this.updates.next({ status: 'SUCCESS', enrollment: held, resolution });
          return resolution;
        }
        return confirmationRequests.length ? undefined : resolutionOf(this.known.value.get(chatId)?.state ?? EnrollmentState.NONE);
      },
      ({ reason, message }) => {
        end();
        this.updates.next({ status: 'ERROR', chatId, reason, message, named });
      },
    );
  }
}

/** What a change of the user's seat changes. */
export function seatOf(chatId: ChatId): string {
  return `seat ${chatId}`;
}

function enrollmentModel({ chatId, state, isLocal = false, isJailed = false, cost = 0, mtime }: EnrollmentJson): EnrollmentModel {
  return { chatId: ChatId.parse(chatId), state: EnrollmentState.getValueOr(state, EnrollmentState.NONE), isLocal, isJailed, cost, mtime };
}

function resolutionOf(state: EnrollmentState): EnrollmentResolution {
  if (state === EnrollmentState.ENROLLED) return EnrollmentResolution.ENROLLED;
  return state === EnrollmentState.NONE ? EnrollmentResolution.REMOVED : EnrollmentResolution.WAITLIST;
}

function without<K, V>(entries: ReadonlyMap<K, V>, key: K): ReadonlyMap<K, V> {
  return new Map([...entries].filter(([it]) => it !== key));
}
