import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import type { OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { plainId } from '@core/store/declaration';
import { entityService, ModelOf } from '@core/store/entity-service';
import { followMutation } from '@core/store/mutation';
import { BehaviorSubject, Observable } from 'rxjs';
import { PhoneType } from './phone-type';
import { phoneApi, PhoneJson, PhoneState } from './phone.api';

export { PhoneState, PhoneType };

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
}) {}

/** A video call of a chat. `phoneType` tells which further fields it has. */
export type PhoneModel = ModelOf<PhoneStore>;

/** The call that the user sees. */
export interface CurrentCall {
  readonly phone: PhoneModel;
  readonly state: PhoneState;
  /** This client rings. */
  readonly isRinging: boolean;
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

/** The calls that the user knows of, and which of them is the current one. */
@Injectable({ providedIn: 'root' })
export class PhoneService {
  private readonly http = inject(HttpApiCallService);
  private readonly phones = inject(PhoneStore);
  private readonly shown = new BehaviorSubject<CurrentCall | undefined>(undefined);

  /** At most one call at a time. After its end it stays, with the state HANGUP or DECLINED. */
  readonly current: Observable<CurrentCall | undefined> = this.shown.asObservable();

  phone(phoneId: string, load: boolean): Observable<PhoneModel | undefined> {
    return this.phones.phoneModel(phoneId, load);
  }

  phoneArray(phoneIds: readonly string[], load: boolean): Observable<readonly (PhoneModel | undefined)[]> {
    return this.phones.phoneModelArray(phoneIds, load);
  }

  /** Returns the new call, or the one that already runs in the chat. */
  create({ chatId, eventId = undefined, phoneType, personalRoom }: PhoneCreation) {
    const { orgId = null, profileId = null } = personalRoom?.orgProfileId ?? {};
    const answer = this.http.post(phoneApi.create, {
      chatId: `${chatId}`,
      eventId: eventId ?? null,
      phoneType: PhoneType.toOptionalJson(phoneType) ?? null,
      room: { orgId, profileId, videoId: personalRoom?.videoRoomId ?? null },
    });
    return followMutation(answer, ({ phone }) => this.take(phone));
  }

  /** `token` is for the meeting server. */
  join(phoneId: string) {
    return followMutation(this.http.post(phoneApi.join, { phoneId }), ({ phone, token }) => ({
      phone: this.take(phone),
      token: token || undefined,
    }));
  }

  decline(phoneId: string) {
    return followMutation(this.http.post(phoneApi.decline, { phoneId }), ({ phone }) => this.take(phone));
  }

  hangup(phoneId: string) {
    return followMutation(this.http.post(phoneApi.hangup, { phoneId }), ({ phone }) => this.take(phone));
  }

  /** The call stays, but makes no sound any more. */
  stopRinging(phoneId: string): void {
    const call = this.shown.value;
    if (call?.phone.phoneId === phoneId && call.isRinging) this.shown.next({ ...call, isRinging: false });
  }

  private take(json: PhoneJson): PhoneModel {
    return this.phones.put('', [json], {})[0]!;
  }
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
