import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { EventType } from '../organization/event-type';
import { date, fileAddress, flag, html, oneOf, text, texts } from '../json-fields';

export const EventState = stringEnum('EventState', [
  'VOTING',
  'VOTING_TWO',
  'SCHEDULED',
  'SCHEDULED_ONE',
  'JOINABLE',
  'OVERDUE',
  'RUNNING',
  'PAST',
  'CANCELED',
]);
export type EventState = EnumValue<typeof EventState>;

/** What a meeting, a booth slot and a lecture have in common. */
export const eventReaders = {
  name: text,
  description: html,
  /** Absent when the default picture is to be shown. */
  photo: fileAddress,
  backgroundImage: fileAddress,
  eventState: oneOf(EventState, EventState.OVERDUE),
  ctime: date,
  place: text,
  address: text,
  /** Account ids. */
  creator: text,
  admins: texts,
  /** Profile ids. */
  speakers: texts,
  iAmCreator: flag,
  iAmSpeaker: flag,
  iAmAdmin: flag,
  /** The programme lists the session. */
  orgIsPublished: flag,
  /** Attendees cannot have meetings at the same time. */
  isMeetBlocker: (json = true) => json,
};

/** The type of an event in JSON. An event of an organisation is a lecture, even when the backend sends the generic type. */
export function eventTypeOf({ eventType, orgId }: { readonly eventType: string; readonly orgId?: string | null }): EventType {
  const type = EventType.fromJson(eventType);
  return type === EventType.GENERIC && orgId ? EventType.LECTURE : type;
}

/** False also for a kind that this version does not know. */
export function isLecture({ eventType = '', orgId }: { readonly eventType?: string; readonly orgId?: string | null }): boolean {
  return !!EventType.fromJsonOr(eventType, undefined) && eventTypeOf({ eventType, orgId }) === EventType.LECTURE;
}
