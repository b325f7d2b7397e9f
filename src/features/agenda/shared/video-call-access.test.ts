import { Period } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { EventState } from '@repositories/event/event-readers';
import { MeetingReply } from '@repositories/event/read-meeting';
import { EventType } from '@repositories/organization/event-type';
import { meetingCallState, type MeetingCallState } from './video-call-access';

type Meeting = Parameters<typeof meetingCallState>[0];

const call: Meeting = {
  eventType: EventType.VIDEOCALL,
  eventState: EventState.SCHEDULED,
  period: Period.fromJson({ start: 0, end: 30 * MINUTE }),
  rsvp: new Map([['anna', MeetingReply.NONE]]),
};

it.each<[string, Partial<Meeting>, number, MeetingCallState | undefined]>([
  ['11 minutes before', {}, -11, 'SOON'],
  ['10 minutes before', {}, -10, 'OPEN'],
  ['when it takes 10 minutes longer', {}, 40, 'OPEN'],
  ['after that', {}, 41, undefined],
  ['of a meeting that is no video call', { eventType: EventType.GENERIC }, 0, undefined],
  ['of a meeting without a time', { period: undefined }, 0, undefined],
  ['of a cancelled meeting', { eventState: EventState.CANCELED }, 0, undefined],
  ['for who has declined', { rsvp: new Map([['anna', MeetingReply.NO]]) }, 0, undefined],
])('the call %s', (_, fields, minutes, state) => {
  expect(meetingCallState({ ...call, ...fields }, new ReferenceDate(new Date(minutes * MINUTE)), 'anna')).toBe(state);
});
