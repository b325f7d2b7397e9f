/*
 * Runs sample meetings through meetingStatus and statusBadge as the user anna sees them, and
 * compares the words she reads and whether she still owes an answer. A row of the table names only
 * what differs from a default invitation by ben, and meeting fills in the rest. The planned times
 * go to statusBadge separately, since they affect the wording but not the status. Two further
 * tests call timeStatusOf and isConfirmed directly, for the rules that a badge text alone would
 * not pin down.
 */
import { ChatId } from '@core/ids/chat-id';
import { StatusArray } from '@core/store/status-array';
import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { EventState } from '@repositories/event/event-readers';
import { MeetingReply } from '@repositories/event/read-meeting';
import { isConfirmed, type Meeting, meetingStatus } from '@repositories/event/meeting-status';
import { EventType } from '@repositories/organization/event-type';
import { type BusyTime, type BusyTimes, timeStatusOf } from './busy-times';
import { statusBadge } from './status-badge';

const { CANCELED, OVERDUE, PAST, RUNNING, SCHEDULED, SCHEDULED_ONE, VOTING } = EventState;
const { MAYBE, NO, NONE, YES } = MeetingReply;

/**
 * The month index 5 is June, so at(9) runs from 9:00 to 9:30 on 18 June. Periods that only touch
 * do not collide: at(8, 60) ends at 9:00 and leaves at(9) free, while at(9, 5) shares five minutes
 * with it and takes the time.
 */
const at = (hour: number, minutes = 30) => TimedPeriod.fromStartDate(new Date(2026, 5, 18, hour), minutes);
const day = AllDayPeriod.fromStartDate(new Date(2026, 5, 18), 1);
/**
 * 17 and 18 June. An entry at(9) falls on the second of them, which is enough for the wording
 * about several days.
 */
const days = AllDayPeriod.fromStartDate(new Date(2026, 5, 17), 2);
/**
 * The entries carry no eventId, so none is taken for the meeting under test. COMPLETE matters even
 * without arguments: only then does an empty list mean that the user has time.
 */
const busyAt = (...periods: Period[]): BusyTimes => ({
  busy: new StatusArray<BusyTime>(
    periods.map((period) => ({ period })),
    'COMPLETE',
  ),
});
const free = busyAt();
/**
 * Just as empty as the free agenda, but not fully loaded. The user is still asked to reply, yet no
 * badge may claim that there is time.
 */
const unknown: BusyTimes = { busy: new StatusArray<BusyTime>([], 'PARTIAL') };

interface Case extends Partial<Meeting> {
  /** Of the user, and of the two others. */
  readonly replies?: readonly [anna: MeetingReply, ben: MeetingReply, sam: MeetingReply];
  /**
   * Taken as the free agenda if absent.
   */
  readonly upcoming?: BusyTimes;
}

/**
 * By default ben invites, has accepted himself, and neither anna nor sam has answered. The given
 * fields are spread last and so win over the defaults: an rsvp among them replaces the whole map
 * built from the replies, which is how a row gets a meeting with a single participant.
 */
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
/**
 * The pair chat makes ben the one whose answer counts: his YES confirms the meeting while sam is
 * still silent, but a YES from sam alone leaves it waiting.
 */
const withBen = { ...own, origin: ChatId.fromPairId('anna', 'ben') };
/**
 * The period has to be named although it is undefined, because a spread copies the key and thereby
 * removes the default at(9).
 */
const poll = { period: undefined, eventState: VOTING };
const booth = { eventType: EventType.BOOTH, rsvp: new Map([['anna', YES]]) };
/**
 * Whoever proposed another time last is the one who waits. With ben as initiator anna is asked
 * about her own meeting; with anna as initiator she waits, though ben created it.
 */
const proposal = (initiator: string) => ({ counterProposal: { initiator, initialPeriod: at(8) } });

/** What the user reads, and whether the user is asked to answer. */
it.each<[string, Case, string | undefined, boolean]>([
  ['an invitation at a free time', {}, 'You seem to have time', true],
  ['one beside another meeting', { upcoming: busyAt(at(10), at(8, 60)) }, 'You seem to have time', true],
  ['one during another meeting', { upcoming: busyAt(at(9, 5)) }, 'You do not seem to have time', true],
  ['one on a day that is filled', { upcoming: busyAt(day) }, 'You have 1 appointment on this day', true],
  ['one on such a day, during a meeting', { upcoming: busyAt(day, at(9)) }, 'You do not seem to have time', true],
  ['one that fills a day with two meetings', { period: day, upcoming: busyAt(at(9), at(14)) }, 'You have 2 appointments on this day', true],
  ['one that fills two days', { period: days, upcoming: busyAt(at(9)) }, 'You have something planned on these days', true],
  ['one while the agenda is loading', { upcoming: unknown }, undefined, true],
  ['one that the user may accept', { replies: [MAYBE, YES, NONE] }, 'You seem to have time', true],
  ['an accepted one', { replies: [YES, YES, NONE], upcoming: busyAt(at(9)) }, 'Meeting confirmed', false],
  ['an accepted one that runs', { replies: [YES, YES, NONE], eventState: RUNNING }, 'Meeting confirmed', false],
  ['a declined one', { replies: [NO, YES, NONE] }, 'You have declined', false],
  ['one that is over', { eventState: PAST }, 'You did not reply', false],
  ['an accepted one that is over', { eventState: PAST, replies: [YES, YES, NONE] }, 'You attended', false],
  ['a declined one that is over', { eventState: PAST, replies: [NO, YES, NONE] }, 'You did not attend', false],
  ['one that is over, and was left open', { eventState: PAST, replies: [MAYBE, YES, NONE] }, 'You might have attended', false],
  ['an accepted one that was cancelled', { replies: [YES, YES, NONE], eventState: CANCELED }, 'Meeting cancelled', false],
  ['an own one that somebody has not answered', own, 'Waiting for confirmation', false],
  ['an own one from the chat with Ben, who accepts', { ...withBen, replies: [YES, YES, NONE] }, 'Meeting confirmed', false],
  ['an own one from that chat that only Sam accepts', { ...withBen, replies: [YES, NONE, YES] }, 'Waiting for confirmation', false],
  ['an own one that all accept', { ...own, replies: [YES, YES, YES] }, 'Meeting confirmed', false],
  ['an own one that all decline', { ...own, replies: [YES, NO, NO] }, 'Meeting cancelled', false],
  ['an own one that nobody has answered in time', { ...own, eventState: PAST, replies: [YES, NONE, NONE] }, undefined, false],
  ['an own one that is over', { ...own, eventState: PAST, replies: [YES, YES, NONE] }, 'You attended', false],
  ['an own one that another wants to move', { ...own, ...proposal('ben') }, 'You seem to have time', true],
  ['one that the user wants to move', proposal('anna'), 'Waiting for confirmation', false],
  ['an appointment of the user alone', { ...own, rsvp: new Map([['anna', YES]]) }, undefined, false],
  ['an own booking at a booth', { ...own, ...booth, eventState: SCHEDULED_ONE }, 'Waiting for confirmation', false],
  ['one that the exhibitor has confirmed', { ...own, ...booth }, 'Meeting confirmed', false],
  ['one that the user has declined since', { ...own, ...booth, rsvp: new Map([['anna', NO]]) }, 'You have declined', false],
  ['one of others, for the exhibitor', { ...booth, rsvp: new Map([['ben', YES]]) }, 'Meeting confirmed', false],
  ['one that is over, as nobody knows whether it took place', { ...own, ...booth, eventState: PAST }, undefined, false],
  ['a session', { eventType: EventType.LECTURE }, undefined, false],
  ['a vote', poll, undefined, true],
  ['an own vote', { ...poll, ...own }, undefined, false],
  ['a vote that has ended', { ...poll, eventState: OVERDUE }, undefined, false],
])('tells the user about %s', (_, { upcoming = free, ...fields }, badge, isAsked) => {
  const event = meeting(fields);
  const status = meetingStatus(event, 'anna', new Date());
  // An expected undefined is met by a missing badge as well as by one without a message.
  expect(statusBadge(event, upcoming, 'anna', status)?.message).toBe(badge);
  // These three statuses are the ones that leave the next step to the user. An undefined status
  // becomes an empty string, which is not in the list, and so counts as not asked.
  expect(['ASKED', 'MAYBE', 'VOTE'].includes(status ?? '')).toBe(isAsked);
});

it('does not hold a meeting against itself', () => {
  // Same id and same time as the meeting asked about. Without the third argument below, the entry
  // would overlap in full and the answer would be NO_TIME.
  const upcoming = { busy: new StatusArray<BusyTime>([{ eventId: 'meeting', period: at(9) }], 'COMPLETE') };
  expect(timeStatusOf(at(9), upcoming, 'meeting')).toBe('HAVE_TIME');
});

// The default replies hold one YES among three people, which is too few; a second one confirms the
// meeting. Where anna is the only participant, her single YES is enough. Three times YES changes
// nothing while the state is SCHEDULED_ONE or the time is still open, so the state is weighed
// before the replies.
it.each<[string, Case, boolean]>([
  ['two have accepted', { replies: [NONE, YES, YES] }, true],
  ['one has accepted', {}, false],
  ['nobody else takes part', { ...own, rsvp: new Map([['anna', YES]]) }, true],
  ['its only guest has not answered', { eventState: SCHEDULED_ONE, replies: [YES, YES, YES] }, false],
  ['its time is voted on', { ...poll, replies: [YES, YES, YES] }, false],
  ['no time was chosen', { ...poll, eventState: OVERDUE, replies: [YES, YES, YES] }, false],
  ['it is a session of the programme', { eventType: EventType.LECTURE, orgIsPublished: true }, true],
  ['it is a proposed session', { eventType: EventType.LECTURE }, false],
  ['it is a booking at a booth', { eventType: EventType.BOOTH }, true],
  ['the exhibitor has not confirmed it', { eventType: EventType.BOOTH, eventState: SCHEDULED_ONE }, false],
])('knows whether a meeting is confirmed when %s', (_, fields, expected) => {
  expect(isConfirmed(meeting(fields), 'anna')).toBe(expected);
});
