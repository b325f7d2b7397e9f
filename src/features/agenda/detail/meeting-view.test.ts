import { OrgEventId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import { ReferenceDate } from '@core/time/reference-date';
import { HOUR } from '@core/time/time-units';
import { ballotOf } from '@repositories/ballot/ballot';
import type { BallotJson } from '@repositories/ballot/ballot.api';
import type { BallotModel } from '@repositories/ballot/period-ballot.service';
import type { EventJson } from '@repositories/event/event.api';
import { eventsOf } from '../list/events.testing';
import { type MeetingData, meetingView } from './meeting-view';

const now = new Date();
const at = (hours: number) => ({ start: now.getTime() + hours * HOUR, end: now.getTime() + (hours + 0.5) * HOUR });
const invited = { ben: 'YES', anna: 'NONE' };

/** The meeting as Anna sees it. */
function show(json: Partial<EventJson>, { others = {}, ...data }: Partial<MeetingData> & { readonly others?: object } = {}) {
  const [event, ...agenda] = eventsOf({ meeting: { period: at(1), ...json }, ...others });
  return meetingView({
    event: event!,
    accountId: 'anna',
    contacts: new Map(),
    ballot: undefined,
    vendor: undefined,
    organization: undefined,
    location: undefined,
    agenda,
    upcoming: { busy: new StatusArray([], 'COMPLETE') },
    now: new ReferenceDate(now),
    isReschedulingEnabled: true,
    showsWholeDay: false,
    ...data,
  });
}

const spot = { eventType: 'SPOT', orgId: 'expo', creator: 'anna' } as const;
const otherTime = { initiator: 'ben', initialPeriod: at(5) };

it.each<[string, Partial<EventJson>, string, string | undefined]>([
  ['an invitation', { rsvp: invited }, 'PENDING_REPLY', 'Please answer this invitation!'],
  ['an invitation to what is over', { rsvp: invited, eventState: 'PAST' }, 'NONE', undefined],
  ['an invitation that was withdrawn', { rsvp: invited, eventState: 'CANCELED' }, 'CANCELED', undefined],
  ['an accepted invitation', {}, 'ATTENDING', undefined],
  ['a declined one', { rsvp: { ben: 'YES', sam: 'YES', anna: 'NO' } }, 'DECLINED', undefined],
  ['an own meeting', { creator: 'anna', rsvp: { anna: 'NONE', ben: 'NONE' } }, 'ATTENDING', undefined],
  [
    'an own meeting for which the other has proposed another time',
    { ...spot, counterProposal: otherTime, rsvp: invited },
    'PENDING_REPLY',
    ' has proposed a new meeting time, please answer!',
  ],
  ['a meeting of others, which a colleague at the booth may read', { rsvp: { ben: 'YES', sam: 'YES' } }, 'NONE', undefined],
])('The user is asked of %s', (_, json, displayState, request) => {
  expect(show(json)).toMatchObject({ displayState, request });
});

it.each<[string, Partial<EventJson>, object]>([
  ['an invitee', {}, { canEdit: false, canMove: false, canCancel: false, reschedulable: undefined }],
  ['the organiser', { iAmAdmin: true }, { canEdit: true, canMove: true, canCancel: true }],
  [
    'the organiser of a booked time',
    { ...spot, iAmAdmin: true },
    { canEdit: true, canMove: false, canCancel: true, reschedulable: OrgEventId.make('expo', 'meeting') },
  ],
  ['the organiser when it is over', { iAmAdmin: true, eventState: 'PAST' }, { canCancel: false, reschedulable: undefined }],
  ['the organiser when it is cancelled', { iAmAdmin: true, eventState: 'CANCELED' }, { canEdit: false, canMove: false, canCancel: false }],
])('A meeting can be changed by %s', (_, json, expected) => {
  expect(show(json)).toMatchObject(expected);
});

it.each([
  { showsWholeDay: false, expected: ['at2', 'meeting', 'at4'] },
  { showsWholeDay: true, expected: ['at1', 'at2', 'meeting', 'at4', 'at5'] },
])('shows an invitation among what else is on that day (the whole day: $showsWholeDay)', ({ showsWholeDay, expected }) => {
  const midday = new Date(now).setHours(12, 0, 0, 0);
  const hours = (from: number) => ({ start: midday + from * HOUR, end: midday + (from + 1) * HOUR });
  const others = Object.fromEntries([1, 2, 4, 5, 24].map((hour) => [`at${hour}`, { period: hours(hour) }]));
  const { day } = show({ rsvp: invited, period: hours(3) }, { others, showsWholeDay });
  expect(day?.rows.map(({ event }) => event.name)).toEqual(expected);
});

const options = [at(24), at(25), at(48)];
const voting = { period: undefined, eventState: 'VOTING', dueDate: at(2).start, rsvp: { ben: 'YES', sam: 'NONE', anna: 'NONE' } } as const;
const chosen = { period: options[2], eventState: 'SCHEDULED', rsvp: { ben: 'YES', anna: 'YES' } } as const;
const unsure: BallotJson['votes'] = [
  { ben: 'YES', gone: 'YES' },
  { ben: 'MAYBE', sam: 'YES' },
  { ben: 'YES', sam: 'YES' },
];
const please = 'Please answer this poll!';

it.each<[string, Partial<EventJson>, BallotJson['votes'], string, object, string | undefined]>([
  ['favour the first that suits most members', {}, unsure, '1 [2] 2', { canVote: true, canChoose: false }, please],
  ['favour none without a vote', {}, [{}, {}, {}], '0 0 0', { canDecline: true }, please],
  ['ask for nothing once the user has voted', {}, [{ anna: 'NO' }, {}, {}], '0 0 0', { hasVoted: true }, undefined],
  ['show what was chosen', chosen, unsure, '1 1 [1]', { canVote: false, isDecided: true }, undefined],
  [
    'leave the choice to the organiser',
    { iAmAdmin: true, eventState: 'OVERDUE' },
    unsure,
    '1 [2] 2',
    { canVote: false, canChoose: true },
    undefined,
  ],
])('The votes on a time %s', (_, json, votes, totals, expected, request) => {
  const found = { eventId: 'meeting', mtime: 1, ballotType: 'PERIOD', isOpen: true, roaster: options, votes } as const;
  const view = show({ ...voting, ...json }, { ballot: { ...ballotOf(found, 'anna'), isNormal: () => true } as BallotModel });
  expect(view.poll?.options.map(({ total, isWinning }) => (isWinning ? `[${total}]` : total)).join(' ')).toBe(totals);
  expect([view.poll, view.request]).toEqual([expect.objectContaining(expected), request]);
});
