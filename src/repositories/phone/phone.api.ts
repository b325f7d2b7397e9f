import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { EmbeddedVideoJson } from '../media/video';
import type { PhoneType } from './phone-type';

/** How far a call is, as the user sees it: a call that somebody declines has the state DECLINED for them, while it may ring for others. */
export const PhoneState = stringEnum('PhoneState', ['UNKNOWN', 'RINGING', 'IN_CALL', 'HANGUP', 'DECLINED'], 'UNKNOWN');
export type PhoneState = EnumValue<typeof PhoneState>;

export type PhoneTypeJson = PhoneType extends `PhoneType.${infer Name}` ? Name : never;

export interface PhoneJson {
  readonly phoneId: string;
  readonly ctime: number;
  readonly mtime: number;
  readonly phoneState: ReturnType<typeof PhoneState.toJson>;
  readonly phoneType: PhoneTypeJson;
  /** The account that has started the call. */
  readonly creatorId?: string | null;
  readonly chatId: string;
  /** The meeting or session that the call belongs to. */
  readonly eventId?: string | null;
  readonly isEmergency?: boolean;
  readonly url?: string;
  /** Of JITSI calls: the meeting server's host name, the room on it, and the title shown there. */
  readonly server?: string;
  readonly room?: string;
  readonly subject?: string;
}

/** Somebody who is in a call. */
export interface PhoneMemberJson {
  readonly profileId: string;
}

/** The videos that can be shown to everybody in a call at once. */
export interface CinemaJson {
  readonly phoneId: string;
  readonly mtime: number;
  readonly items: readonly CinemaItemJson[];
  /** The video that plays now. */
  readonly video?: EmbeddedVideoJson | null;
}

export interface CinemaItemJson {
  readonly uniqueId: string;
  readonly name: string;
  readonly genre: string;
  readonly video: EmbeddedVideoJson;
}

type OnePhone = { readonly phoneId: string };
type ChangedPhone = { readonly phone: PhoneJson };

export const phoneApi = {
  names: { id: 'phoneId', byId: 'phoneById', one: 'phone' },
  read: call<{ readonly phoneIdList: readonly string[] }, { readonly phoneById: ById<PhoneJson> }>()({
    url: '/api/v1/phone/read',
    log: 'Read phone calls',
    reasonEnum: reasonEnum('ReadPhoneReason'),
    payload: ['phoneById'],
  }),
  /** Answers the call that already runs in the chat, if there is one. */
  create: call<
    {
      readonly chatId: string;
      readonly eventId: string | null;
      /** JITSI, if it is missing. */
      readonly phoneType: PhoneTypeJson | null;
      /** The video room of a person, or nothing but `null`. */
      readonly room: { readonly orgId: string | null; readonly profileId: string | null; readonly videoId: string | null };
    },
    ChangedPhone
  >()({
    url: '/api/v1/phone/create',
    log: 'Create phone call',
    reasonEnum: reasonEnum('CreatePhoneReason', ['EXPIRED']),
    skipRetry: true,
    isRepeatable: true,
    payload: ['phone'],
  }),
  /** `token` admits the user to the meeting server. */
  join: call<OnePhone, ChangedPhone & { readonly token?: string | null }>()({
    url: '/api/v1/phone/join',
    log: 'Join phone call',
    reasonEnum: reasonEnum('JoinPhoneReason', ['EXPIRED']),
    payload: ['phone'],
  }),
  decline: call<OnePhone, ChangedPhone>()({
    url: '/api/v1/phone/decline',
    log: 'Decline phone call',
    reasonEnum: reasonEnum('DeclinePhoneReason'),
    payload: ['phone'],
  }),
  hangup: call<OnePhone, ChangedPhone>()({
    url: '/api/v1/phone/hangup',
    log: 'Hangup phone call',
    reasonEnum: reasonEnum('HangupPhoneReason'),
    payload: ['phone'],
  }),
};

export const phoneTrackApi = {
  /** The user is still in the call. */
  update: call<OnePhone>()({
    url: '/api/v1/phone/track/update',
    log: 'Track phone call heartbeat',
    reasonEnum: reasonEnum('UpdatePhoneMemberReason'),
    isBackground: true,
  }),
  list: call<OnePhone, { readonly members: readonly PhoneMemberJson[] }>()({
    url: '/api/v1/phone/track/list',
    log: 'Phone call member list',
    reasonEnum: reasonEnum('ListPhoneMemberReason'),
    payload: ['members'],
    isBackground: true,
  }),
};

export const cinemaApi = {
  names: { id: 'phoneId', one: 'cinema' },
  read: call<OnePhone, { readonly cinema: CinemaJson }>()({
    url: '/api/v1/phone/cinema/list',
    log: 'List videos of phone call',
    reasonEnum: reasonEnum('ListCinemaReason'),
    payload: ['cinema'],
    isBackground: true,
  }),
  /** Plays one of the call's videos to everybody in it. */
  start: call<OnePhone & { readonly video: { readonly url: string } }, { readonly cinema: CinemaJson }>()({
    url: '/api/v1/phone/cinema/start',
    log: 'Start video in phone call',
    reasonEnum: reasonEnum('StartCinemaReason'),
    payload: ['cinema'],
  }),
  stop: call<OnePhone, { readonly cinema: CinemaJson }>()({
    url: '/api/v1/phone/cinema/stop',
    log: 'Stop video in phone call',
    reasonEnum: reasonEnum('StopCinemaReason'),
    payload: ['cinema'],
  }),
};
