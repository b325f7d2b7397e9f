import { type EnumValue, stringEnum } from '@core/values/string-enum';

/**
 * What a message of a chat is. People write the first kinds; the others report what happened. The compiler names what a new kind needs, but for
 * one thing: if it is more than a sentence, its component is a case in `blurb-list.component.html`.
 */
export const BlurbType = stringEnum(
  'BlurbType',
  [
    /** There is no message. */
    'NONE',
    /** A kind that only a newer version of the app can show. */
    'UNKNOWN',
    'TEXT',
    'LINK',
    'EMAIL',
    'IMAGE',
    'VIDEO',
    'FILE',
    'EVENT_INVITATION',
    'PAIR_EVENT_INVITATION',
    'PAIR_EVENT_REMINDER',
    'PAIR_EVENT_SCHEDULED',
    'PAIR_EVENT_COUNTER_PROPOSAL',
    'PAIR_EVENT_AUTO_BALLOT_CHANGE',
    'PAIR_EVENT_RSVP',
    'PAIR_EVENT_LOCATION',
    'PAIR_EVENT_AUTO_LOCATION',
    'PAIR_EVENT_LOCATION_UNAVAIL',
    'PAIR_EVENT_CANCEL',
    'PAIR_EVENT_AUTO_CANCEL',
    'PAIR_EVENT_EXPIRED',
    'SYS_BALLOT_VOTE',
    'SYS_DUE_DATE',
    'SYS_LOCATION',
    'SYS_PERIOD_MOVE',
    'SYS_CANCEL_EVENT',
    'SYS_EVENT_STARTED',
    'SYS_LECTURE_RATE_SPEAKER',
    'SYS_CHANGE_MEMBERS',
    'SYS_CREATE_EVENT',
    'SYS_CREATE_FIX_EVENT',
    'SYS_CREATE_VIDEO',
    'SYS_CREATE_FIX_VIDEO',
    'SYS_PHONE_ACCEPTED',
    'SYS_PHONE_DECLINED',
    'SYS_PHONE_MISSED',
    /** A video call that the others in the chat can enter while it lasts. */
    'PHONE_ANON',
    'PHONE_USER',
    'SYS_EVENT_RSVP',
    'SYS_KICK_EVENT',
    'SYS_KICK_GROUP',
  ],
  'UNKNOWN',
);
export type BlurbType = EnumValue<typeof BlurbType>;
export type BlurbTypeJson = ReturnType<typeof BlurbType.toJson>;

/** What people can send on to others. */
export const shareable: readonly BlurbType[] = [BlurbType.TEXT, BlurbType.LINK, BlurbType.EMAIL, BlurbType.IMAGE];
/** What people write. */
export const written: readonly BlurbType[] = [...shareable, BlurbType.VIDEO, BlurbType.FILE];
/** They are no news to who has answered. */
export const answeredCalls: readonly BlurbType[] = [BlurbType.SYS_PHONE_ACCEPTED, BlurbType.SYS_PHONE_DECLINED];

/** Kinds that the backend no longer writes, but that old messages still have. */
export const blurbTypeAliases = {
  VIDEO_INVITATION: BlurbType.EVENT_INVITATION,
  VIDEO_SCHEDULED: BlurbType.EVENT_INVITATION,
  VIDEO_REMINDER: BlurbType.EVENT_INVITATION,
  EVENT_SCHEDULED: BlurbType.EVENT_INVITATION,
  EVENT_REMINDER: BlurbType.EVENT_INVITATION,
  PAIR_VIDEO_INVITATION: BlurbType.PAIR_EVENT_INVITATION,
  PAIR_VIDEO_REMINDER: BlurbType.PAIR_EVENT_INVITATION,
  PAIR_VIDEO_SCHEDULED: BlurbType.PAIR_EVENT_INVITATION,
  PAIR_VIDEO_COUNTER_PROPOSAL: BlurbType.PAIR_EVENT_INVITATION,
} as const;

export function blurbTypeOf(json: string): BlurbType {
  const name = json.replace(/^BlurbType\./, '');
  return Object.hasOwn(blurbTypeAliases, name) ? blurbTypeAliases[name as keyof typeof blurbTypeAliases] : BlurbType.fromJson(name);
}

/** Which messages of a chat a list shows: those of one kind, or all. */
export type BlurbFilter = typeof BlurbType.IMAGE | typeof BlurbType.VIDEO | typeof BlurbType.FILE | typeof BlurbType.LINK | undefined;
