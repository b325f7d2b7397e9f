import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import type { OrgProfileId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { sendAgain } from '@core/requests/once';
import { LoginService } from '@core/session/login.service';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { followMutation } from '@core/store/mutation';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { BehaviorSubject, distinctUntilChanged, map, type Observable } from 'rxjs';
import { PhoneType } from './phone-type';
import { phoneApi, type PhoneJson, PhoneState } from './phone.api';

export { PhoneState, PhoneType };

interface PhoneChange {
  readonly phoneId: string;
}

@Injectable({ providedIn: 'root' })
class PhoneStore extends entityService({
  name: 'phone',
  id: plainId,
  api: phoneApi,
  empty: { phoneId: '', ctime: 0, mtime: 0, phoneState: 'UNKNOWN', phoneType: 'APPRTC', chatId: 'ORGA-none' },
  model: (json, phoneId) => ({
    phoneId,
    ctime: new Date(json.ctime),
    phoneState: PhoneState.fromJson(json.phoneState),
    creatorId: json.creatorId || undefined,
    chatId: ChatId.parse(json.chatId),
    eventId: json.eventId || undefined,
    isEmergency: !!json.isEmergency,
    ...kindOf(json),
  }),
  readRequest: (phoneIdList) => ({ phoneIdList }),
  reloadOn: [MessageType.PHONE_CHANGE, ({ phoneId }: PhoneChange) => [phoneId]],
}) {}

/** A video call of a chat. `phoneType` tells which further fields it has. */
export type PhoneModel = ModelOf<PhoneStore>;

/** The call that the user sees. */
export interface CurrentCall {
  readonly phone: PhoneModel;
  readonly state: PhoneState;
  /** This client rings. */
  readonly isRinging: boolean;
  /** The call may go on, but without the user. */
  readonly isClosed?: boolean;
}

/** Somebody's own video room. */
export interface PersonalRoom {
  readonly orgProfileId: OrgProfileId;
  readonly videoRoomId: string;
}

export interface PhoneCreation {
  readonly chatId: ChatId;
  readonly eventId?: string;
  readonly phoneType?: PhoneType;
  readonly personalRoom?: PersonalRoom;
}

type Part = 'CREATED' | 'JOINED' | 'LEFT';

/** The calls that the user knows of, and which of them is the current one. */
@Injectable({ providedIn: 'root' })
export class PhoneService {
  private readonly http = inject(HttpApiCallService);
  private readonly phones = inject(PhoneStore);
  private readonly login = inject(LoginService);
  private readonly time = inject(CurrentTimeFacade);

  private readonly shown = new BehaviorSubject<CurrentCall | undefined>(undefined);
  /** What this client has done with a call. The user may take part in others on another device. */
  private readonly parts = new Map<string, Part>();
  /** Those that are followed, as they are now. */
  private readonly watched = new Map<string, PhoneModel | undefined>();

  /** When somebody answered the calls that have rung here. */
  private readonly answeredAt = new Map<string, Date>();

  /** At most one call at a time. When its end is reported, it stays with the state HANGUP or DECLINED. */
  readonly current: Observable<CurrentCall | undefined> = this.shown.pipe(distinctUntilChanged());

  /** The call in which the user is, or waits for an answer. */
  readonly entered: Observable<PhoneModel | undefined> = this.current.pipe(
    map((call) => (call && !call.isRinging && isBusyWith(call) ? call.phone : undefined)),
    distinctUntilChanged(),
  );

  constructor() {
    inject(IncomingMessageService).on(MessageType.PHONE_CHANGE, ({ phoneId }: PhoneChange) => this.watch(phoneId));
  }

  phone(phoneId: string, load: boolean): Observable<PhoneModel | undefined> {
    return this.phones.phoneModel(phoneId, load);
  }

  /** Since when people talk. */
  beginOf({ phoneId, ctime }: PhoneModel): Date {
    return this.answeredAt.get(phoneId) ?? ctime;
  }

  /** Returns the new call, or the one that already runs in the chat. */
  create({ chatId, eventId, phoneType, personalRoom }: PhoneCreation) {
    const { orgId = null, profileId = null } = personalRoom?.orgProfileId ?? {};
    const creation = {
      chatId: `${chatId}`,
      eventId: eventId ?? null,
      phoneType: PhoneType.toOptionalJson(phoneType) ?? null,
      room: { orgId, profileId, videoId: personalRoom?.videoRoomId ?? null },
    };
    const answer = sendAgain(() => this.http.post(phoneApi.create, creation)); // which then finds the call that runs already
    return followMutation(answer, (reply) => {
      this.parts.set(reply.phone.phoneId, 'CREATED');
      return this.show(this.take(reply));
    });
  }

  /** `token` is for the meeting server. A call that cannot be joined is no longer shown, and stops ringing. */
  join(phoneId: string) {
    const before = this.parts.get(phoneId);
    this.parts.set(phoneId, 'JOINED');
    const call = this.shown.value;
    if (call?.phone.phoneId === phoneId) this.shown.next({ ...call, isRinging: false });
    return followMutation(
      sendAgain(() => this.http.post(phoneApi.join, { phoneId })),
      (reply) => {
        const phone = this.take(reply);
        // The user may have hung up before the answer came.
        if (this.parts.get(phoneId) === 'JOINED') this.show(phone);
        return { phone, token: reply.token || undefined };
      },
      () => {
        if (before !== 'JOINED') this.leave(phoneId);
      },
    );
  }

  decline(phoneId: string) {
    this.leave(phoneId);
    return followMutation(this.http.post(phoneApi.decline, { phoneId }), (reply) => this.take(reply));
  }

  hangup(phoneId: string) {
    this.leave(phoneId);
    return followMutation(this.http.post(phoneApi.hangup, { phoneId }), (reply) => this.take(reply));
  }

  private take(reply: { readonly phone: PhoneJson; readonly atime?: number }): PhoneModel {
    return this.phones.put('', [reply.phone], reply)[0]!;
  }

  private show(phone: PhoneModel): PhoneModel {
    this.shown.next({ phone, state: phone.phoneState, isRinging: false });
    this.watch(phone.phoneId);
    return phone;
  }

  private leave(phoneId: string): void {
    this.parts.set(phoneId, 'LEFT');
    if (this.shown.value?.phone.phoneId === phoneId) this.shown.next(undefined);
    this.ringNext();
  }

  /** Follows a call from now on, also over reconnections. */
  private watch(phoneId: string): void {
    if (this.watched.has(phoneId)) return;
    this.watched.set(phoneId, undefined);
    this.phone(phoneId, true).subscribe((phone) => {
      if (!phone) return;
      const hasRung = this.watched.get(phoneId)?.phoneState === PhoneState.RINGING;
      if (hasRung && phone.phoneState === PhoneState.IN_CALL) this.answeredAt.set(phoneId, this.time.now);
      this.watched.set(phoneId, phone);
      this.shown.next(this.callAfter(phone));
      if (isGone(phone) && this.parts.has(phoneId)) this.leave(phoneId);
      else this.ringNext();
    });
  }

  /** Somebody who has called during another call may still wait. */
  private ringNext(): void {
    for (const phone of this.watched.values()) {
      const { value: current } = this.shown;
      if (current && isBusyWith(current)) return;
      if (phone?.phoneState === PhoneState.RINGING && !this.parts.has(phone.phoneId)) this.shown.next(this.callAfter(phone));
    }
  }

  /** Which call is the current one after one of them has changed. */
  private callAfter(phone: PhoneModel): CurrentCall | undefined {
    const current = this.shown.value;
    const { phoneId, phoneState: state } = phone;
    const part = this.parts.get(phoneId);
    const isSame = current?.phone.phoneId === phoneId;
    if (part === 'LEFT') return current;
    if (isGone(phone)) {
      if (!isSame) return current;
      return part ? { ...current, state: PhoneState.HANGUP, isRinging: false, isClosed: phone.isSpecialPermission() } : undefined;
    }
    if (!phone.isNormal() || state === PhoneState.UNKNOWN) return current;
    if (isOver(state)) return isSame ? { phone, state, isRinging: false } : current;
    // Only an emergency displaces a call, and only as long as it comes in.
    if (current && !isSame && isBusyWith(current) && (part || !phone.isEmergency)) return current;
    if (part) return { phone, state, isRinging: false };
    // Others talk without the user, or the user talks or calls on another device.
    if (state === PhoneState.IN_CALL || phone.creatorId === this.login.accountId()) return isSame ? undefined : current;
    return { phone, state, isRinging: !isSame || current.isRinging || current.state !== state };
  }
}

/** Nobody knows when the user has left a call outside of the app. */
function isBusyWith({ phone, state, isRinging }: CurrentCall): boolean {
  return isRinging || (phone.phoneType === PhoneType.JITSI && !isOver(state));
}

/** For the user: somebody declines a call that may go on ringing for others. */
export function isOver(state: PhoneState): boolean {
  return state === PhoneState.HANGUP || state === PhoneState.DECLINED;
}

/** The call does not exist any more, or the user may no longer see it. */
function isGone(phone: PhoneModel): boolean {
  return phone.isSpecialExists() || phone.isSpecialPermission();
}

function kindOf({ phoneType: json, url = '', server = '', room = '', subject = '' }: PhoneJson) {
  const phoneType = PhoneType.getValueOrUndefined(json);
  switch (phoneType) {
    case PhoneType.JITSI:
      return { phoneType, server, url, room, subject };
    case PhoneType.APPRTC:
      return { phoneType };
    case undefined:
      throw new Error(`unknown phone type: ${json}`);
    default:
      return { phoneType, url };
  }
}
