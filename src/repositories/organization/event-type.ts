import { type EnumValue, stringEnum } from '@core/values/string-enum';

/** The kinds of entries in a calendar. */
export const EventType = stringEnum('EventType', [
  'GENERIC',
  'VIDEOCALL',
  'INTERVIEW',
  'MEET',
  'PHONE_MEET',
  'LECTURE',
  'SPOT',
  'PHONE_SPOT',
  'VIP_SPOT',
  'PHONE_VIP_SPOT',
  'BOOTH',
  'PHONE_BOOTH',
]);
export type EventType = EnumValue<typeof EventType>;

/** Two participants of an event meet: at a meeting point or networking table, or in a video call. */
export const spotEventTypes: readonly EventType[] = [EventType.SPOT, EventType.PHONE_SPOT, EventType.VIP_SPOT, EventType.PHONE_VIP_SPOT];

/** Visitors meet an exhibitor: at its booth, or in a video call. */
export const boothEventTypes: readonly EventType[] = [EventType.BOOTH, EventType.PHONE_BOOTH];

const videocalls: readonly EventType[] = [
  EventType.VIDEOCALL,
  EventType.PHONE_MEET,
  EventType.PHONE_SPOT,
  EventType.PHONE_VIP_SPOT,
  EventType.PHONE_BOOTH,
];

/** Whether the participants meet in a video call. */
export function isVideocall(eventType: EventType): boolean {
  return videocalls.includes(eventType);
}
