import { StatusArray } from '@core/store/status-array';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { EventState } from '@repositories/event/event-fields';
import { Reply } from '@repositories/event/meeting-fields';
import { EventType } from '@repositories/organization/event-type';
import {
  type BusyTime,
  type BusyTimes,
  haveTimeStatus,
  isConfirmed,
  isReplyAwaited,
  type Meeting,
  ReplyStatus,
  replyStatus,
} from './reply-status';
import { statusBadge } from './status-badge';

const { CANCELED, OVERDUE, PAST, RUNNING, SCHEDULED, SCHEDULED_ONE, VOTING } = EventState;
const { MAYBE, NO, NONE, YES } = Reply;

const at = (hour: number, minutes = 30) => TimedPeriod.fromStartDate(new Date(2026, 5, 18, hour), minutes);
const day = AllDayPeriod.fromStartDate(new Date(2026, 5, 18), 1);
const busyAt = (...periods: Period[]): BusyTimes => ({
  busy: new StatusArray<BusyTime>(
    periods.map((period) => ({ period })),
    'COMPLETE',
  ),
});
const free = busyAt();
const unknown: BusyTimes = { busy: new StatusArray<BusyTime>([], 'PARTIAL') };

interface Case extends Partial<Meeting> {
  /** Of the user, and of the two others. */
  readonly replies?: readonly [anna: Reply, ben: Reply, sam: Reply];
  readonly upcoming?: BusyTimes;
}

function meeting({ replies: [anna, ben, sam] = [NONE, YES, NONE], ...fields }: Case): Meeting {
  return {
    ...{
      eventId: 'meeting',
      eventType: EventType.GENERIC,
      eventState: SCHEDULED,
      creator: 'ben',
      counterProposal: undefined,
      period: at(9),
    },
    rsvp: new Map([
      ['anna', anna],
      ['ben', ben],
      ['sam', sam],
    ]),
    ...fields,
  };
}

const own = { creator: 'anna' };
const poll = { period: undefined, eventState: VOTING };
const proposal = (initiator: string) => ({ counterProposal: { initiator, initialPeriod: at(8) } });

/** What the user reads, and whether the user is asked to answer. */
it.each<[string, Case, keyof typeof ReplyStatus | undefined, string | undefined, boolean]>([
  ['an invitation at a free time', {}, 'HAVE_TIME', 'You seem to have time', true],
  ['one beside another meeting', { upcoming: busyAt(at(10), at(8, 60)) }, 'HAVE_TIME', 'You seem to have time', true],
  ['one during another meeting', { upcoming: busyAt(at(9, 5)) }, 'NO_TIME', "You don't seem to have time", true],
  ['one on a day that is filled', { upcoming: busyAt(day) }, 'MAYBE_HAVE_TIME', 'You probably have time', true],
  ['one on such a day, during a meeting', { upcoming: busyAt(day, at(9)) }, 'NO_TIME', "You don't seem to have time", true],
  ['one while the agenda is loading', { upcoming: unknown }, undefined, undefined, true],
  ['one that the user may accept', { replies: [MAYBE, YES, NONE] }, 'HAVE_TIME', 'You seem to have time', true],
  ['an accepted one', { replies: [YES, YES, NONE], upcoming: busyAt(at(9)) }, 'ACCEPTED', 'Meeting confirmed', false],
  ['an accepted one that runs', { replies: [YES, YES, NONE], eventState: RUNNING }, 'ACCEPTED', 'Meeting confirmed', false],
  ['a declined one', { replies: [NO, YES, NONE] }, 'REJECTED', 'Meeting cancelled', false],
  ['one that is over', { eventState: PAST }, undefined, undefined, false],
  ['an accepted one that was cancelled', { replies: [YES, YES, NONE], eventState: CANCELED }, 'CANCELED', 'Meeting cancelled', false],
  ['an own one that somebody has not answered', own, 'AWAITING_REPLY', 'Waiting for confirmation', false],
  ['an own one that all accept', { ...own, replies: [YES, YES, YES] }, 'AWAITING_REPLY', 'Meeting confirmed', false],
  ['an own one that all decline', { ...own, replies: [YES, NO, NO] }, 'CANCELED', 'Meeting cancelled', false],
  ['an own one that nobody has answered in time', { ...own, eventState: PAST }, undefined, undefined, false],
  ['an own one that another wants to move', { ...own, ...proposal('ben') }, 'HAVE_TIME', 'You seem to have time', true],
  ['one that the user wants to move', proposal('anna'), 'AWAITING_REPLY', 'Waiting for confirmation', false],
  ['an own booking at a booth', { ...own, eventType: EventType.BOOTH }, undefined, undefined, false],
  ['a session', { eventType: EventType.LECTURE }, undefined, undefined, false],
  ['a vote', poll, 'POLL_RUNNING', undefined, true],
  ['an own vote', { ...poll, ...own }, 'AWAITING_REPLY', undefined, false],
  ['a vote that has ended', { ...poll, eventState: OVERDUE }, 'POLL_ENDED', undefined, false],
])('tells the user about %s', (_, { upcoming = free, ...fields }, status, badge, isAsked) => {
  const event = meeting(fields);
  const chat = { members: ['anna', 'ben', 'sam'] };
  expect(replyStatus(event, chat, upcoming, 'anna')).toBe(status && ReplyStatus.getValue(status));
  expect(statusBadge(event, chat, upcoming, 'anna')?.message).toBe(badge);
  expect(isReplyAwaited(event, chat, 'anna')).toBe(isAsked);
});

it('does not hold a meeting against itself', () => {
  const upcoming = { busy: new StatusArray<BusyTime>([{ eventId: 'meeting', period: at(9) }], 'COMPLETE') };
  expect(replyStatus(meeting({}), { members: ['anna', 'ben'] }, upcoming, 'anna')).toBe(ReplyStatus.HAVE_TIME);
});

it.each<[string, Case, boolean]>([
  ['two have accepted', { replies: [NONE, YES, YES] }, true],
  ['one has accepted', {}, false],
  ['its only guest has not answered', { eventState: SCHEDULED_ONE, replies: [YES, YES, YES] }, false],
  ['its time is voted on', { ...poll, replies: [YES, YES, YES] }, false],
  ['it is a session', { eventType: EventType.LECTURE }, true],
  ['it is a booking at a booth', { eventType: EventType.BOOTH }, true],
  ['the exhibitor has not confirmed it', { eventType: EventType.BOOTH, eventState: SCHEDULED_ONE }, false],
])('knows whether a meeting is confirmed when %s', (_, fields, expected) => {
  expect(isConfirmed(meeting(fields), { members: ['anna', 'ben', 'sam'] }, 'anna')).toBe(expected);
});

it.each<[string, Partial<Meeting>, BusyTimes, string]>([
  ['another at the same time', { eventId: 'other', period: at(9, 5) }, free, 'BLOCKER'],
  ['another right after it', { eventId: 'other', period: at(10) }, free, 'NONE'],
  ['an own one at the same time', { eventId: 'other', creator: 'anna' }, free, 'NONE'],
  ['a vote', { eventId: 'other', period: undefined }, free, 'NONE'],
  ['the meeting itself', {}, busyAt(at(9)), 'NO_TIME'],
  ['the meeting itself, while the agenda is loading', {}, unknown, 'NONE'],
])('compares a meeting with %s', (_, fields, upcoming, expected) => {
  expect(haveTimeStatus(meeting(fields), meeting({}), upcoming, 'anna')).toBe(`HaveTimeStatus.${expected}`);
});
