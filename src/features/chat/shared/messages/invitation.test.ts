import { log } from '@core/log/logger';
import { StatusArray } from '@core/store/status-array';
import { AllDayPeriod, TimedPeriod } from '@core/time/period.api';
import { BlurbType } from '@repositories/chat/blurb-type';
import { EventState } from '@repositories/event/event-fields';
import { Reply } from '@repositories/event/meeting-fields';
import { EventType } from '@repositories/organization/event-type';
import { AgendaEntry, Meeting, statusBadge } from './invitation-badge';
import { invitationText } from './invitation-text';

const period = (hour: number, minutes = 30) => TimedPeriod.fromStartDate(new Date(2026, 2, 12, hour), minutes);
const busy: AgendaEntry = { eventId: 'other', period: period(9, 45) };
const free: AgendaEntry = { eventId: 'later', period: period(10) };
const allDay: AgendaEntry = { eventId: 'trip', period: AllDayPeriod.fromStartDate(new Date(2026, 2, 12), 1) };

interface Case {
  readonly creator?: string;
  readonly replies?: Readonly<Record<string, Reply>>;
  readonly agenda?: StatusArray<AgendaEntry>;
  readonly state?: EventState;
  readonly type?: EventType;
}
const done = (...entries: AgendaEntry[]) => new StatusArray(entries, 'COMPLETE');
const yes = { anna: Reply.YES };
const no = { anna: Reply.NO };

it.each<[string, Case, string | undefined]>([
  ['a meeting of the user that somebody has not answered', { creator: 'anna', replies: { ben: Reply.YES } }, 'Waiting for confirmation'],
  ['a meeting of the user that all accept', { creator: 'anna', replies: { ben: Reply.YES, sam: Reply.YES } }, 'Meeting confirmed'],
  ['a meeting of the user that all decline', { creator: 'anna', replies: { ben: Reply.NO, sam: Reply.NO } }, 'Meeting cancelled'],
  ['a meeting of the user that nobody has answered in time', { creator: 'anna', state: EventState.PAST }, undefined],
  ['a booth slot of the user', { creator: 'anna', type: EventType.BOOTH }, undefined],
  ['a session', { type: EventType.LECTURE, replies: yes }, undefined],
  ['an accepted invitation', { replies: yes, agenda: done(busy) }, 'Meeting confirmed'],
  ['a declined invitation', { replies: no, agenda: done() }, 'Meeting cancelled'],
  ['a cancelled meeting', { replies: yes, state: EventState.CANCELED }, 'Meeting cancelled'],
  ['a past meeting without an answer', { state: EventState.PAST, agenda: done() }, undefined],
  ['a time at which the user has something else', { agenda: done(busy) }, "You don't seem to have time"],
  ['a day on which the user has something else', { agenda: done(allDay) }, 'You probably have time'],
  ['a time that is free', { agenda: done(free, { eventId: 'meeting', period: period(9) }) }, 'You seem to have time'],
  ['an agenda that is still loading', { agenda: new StatusArray([free], 'PARTIAL') }, undefined],
])('%s', (_, { creator = 'ben', replies = {}, agenda = StatusArray.makeInitial(), state = EventState.SCHEDULED, type }, message) => {
  const meeting: Meeting = {
    eventId: 'meeting',
    eventType: type ?? EventType.GENERIC,
    eventState: state,
    creator,
    rsvp: new Map(Object.entries(replies)),
    period: period(9),
  };
  expect(statusBadge(meeting, 'anna', ['anna', 'ben', 'sam'], agenda)?.message).toBe(message);
});

const { EVENT_INVITATION: group, PAIR_EVENT_INVITATION: pair } = BlurbType;
it.each([
  [EventType.GENERIC, true, group, 'A&amp;B started a <em>meeting</em> poll.'],
  [EventType.GENERIC, false, pair, 'A&amp;B sent an <em>invitation</em>.'],
  [EventType.VIDEOCALL, false, group, 'A&amp;B created a <em>video call</em>.'],
  [EventType.VIDEOCALL, true, pair, 'A&amp;B started a <em>video call</em> request.'],
  [EventType.SPOT, true, pair, 'A&amp;B started a <em>meeting</em> request.'],
  [EventType.PHONE_BOOTH, false, pair, 'A&amp;B booked a video call <em>invitation</em>'],
  [EventType.VIP_SPOT, false, pair, 'A&amp;B has applied for <em>Expo &lt;1&gt;</em>.'],
  [EventType.INTERVIEW, false, pair, 'A&amp;B sent an <em>invitation</em>.'],
])('names an invitation: %s, poll %s, %s', (eventType, isPoll, blurbType, html) => {
  vi.spyOn(log, 'warn').mockReturnValue();
  expect(invitationText({ blurbId: 'b', blurbType, eventType, isPoll }, 'A&B', 'Expo <1>')).toBe(html);
});
