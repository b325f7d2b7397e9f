/*
 * Checks `meetingView`, which turns an event and the data around it into what the detail page
 * shows. Most cases are table rows holding only the JSON that differs from a default meeting;
 * `show()` fills in the rest and builds the view as the user `anna` gets it. Poll cases add the
 * `voting` state and a ballot made by `ballotWith()`. Rows matched with `toMatchObject` name just
 * the fields that matter to them, so other fields may change without breaking them.
 */
import { OrgEventId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import { ReferenceDate } from '@core/time/reference-date';
import { HOUR } from '@core/time/time-units';
import { ballotOf } from '@repositories/ballot/ballot';
import type { BallotJson } from '@repositories/ballot/ballot.api';
import type { BallotModel } from '@repositories/ballot/period-ballot.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import type { EventJson } from '@repositories/event/event.api';
import { MeetingReply } from '@repositories/event/read-meeting';
import type { SpotModel } from '@repositories/spot/spot.service';
import { eventsOf } from '../shared/events.testing';
import { type MeetingData, meetingView } from './meeting-view';

/**
 * Read once, so that periods and the reference date given to the view share the same instant and
 * offsets in hours stay exact.
 */
const now = new Date();
/**
 * A half-hour period starting that many hours from now: `at(1)` runs from 60 to 90 minutes ahead,
 * and `at(-0.25)` began 15 minutes ago and ends in 15.
 */
const at = (hours: number) => ({ start: now.getTime() + hours * HOUR, end: now.getTime() + (hours + 0.5) * HOUR });
const invited = { ben: 'YES', anna: 'NONE' };

/** The meeting as Anna sees it. */
function show(json: Partial<EventJson>, data: Partial<MeetingData> = {}) {
  // The row's JSON is spread last, so it can replace the default period, even with undefined as
  // `voting` does. The key `meeting` becomes the event id that the RESCHEDULE case expects.
  const [event] = eventsOf({ meeting: { period: at(1), ...json } });
  // Contacts are empty by default, so names resolve to an empty string. That is why expected
  // requests about a proposal begin with a space.
  return meetingView({
    event: event!,
    accountId: 'anna',
    isLoggedIn: true,
    contacts: new Map(),
    ballot: undefined,
    vendor: undefined,
    organization: undefined,
    spot: undefined,
    location: undefined,
    origin: undefined,
    upcoming: { busy: new StatusArray([], 'COMPLETE') },
    now: new ReferenceDate(now),
    isReschedulingEnabled: true,
    ...data,
  });
}

/**
 * Having an `orgId` marks the time as booked through an event, which turns `canMove` off even for
 * the organiser.
 */
const spot = { eventType: 'SPOT', orgId: 'expo', creator: 'anna' } as const;
const otherTime = { initiator: 'ben', initialPeriod: at(5) };

// The last two columns are the display state and the request. Only a pending reply produces a
// request here; a meeting that is past or cancelled asks for nothing, although Anna's reply is
// still NONE.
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

// `initialPeriod` is the time before the proposal. The view drops it when it equals the current
// period by value: with the meeting at 1 hour, 5 hours is shown and 1 hour is not.
it.each([
  { proposed: 'another time', initialPeriod: at(5), isShown: true },
  { proposed: 'the first time again', initialPeriod: at(1), isShown: false },
])('The time before shows where somebody has proposed $proposed: $isShown', ({ initialPeriod, isShown }) => {
  const view = show({ period: at(1), counterProposal: { initiator: 'ben', initialPeriod }, rsvp: invited });
  expect(!!view.initialPeriod).toBe(isShown);
});

// Editing rights follow `iAmAdmin`, not the creator or the `admins` list, so rows for an organiser
// set it explicitly. Cancelling also needs a meeting that is neither past nor cancelled.
it.each<[string, Partial<EventJson>, object]>([
  ['an invitee', {}, { canEdit: false, canMove: false, canCancel: false, proposal: { type: 'EDIT', mode: 'COUNTER' } }],
  ['one of several invitees', { rsvp: { ...invited, sam: 'NONE' } }, { proposal: undefined }],
  [
    'the organiser',
    { iAmAdmin: true, creator: 'anna' },
    { canEdit: true, canMove: true, canCancel: true, canLeave: false, proposal: undefined },
  ],
  ['its creator, who lets somebody else organise it', { creator: 'anna', admins: ['ben'] }, { canEdit: false, canLeave: true }],
  ['who has booked it with an exhibitor', { eventType: 'PHONE_BOOTH', creator: 'anna', admins: ['ben'] }, { canLeave: false }],
  [
    'the organiser of a booked time',
    { ...spot, iAmAdmin: true },
    { canEdit: true, canMove: false, canCancel: true, proposal: { type: 'RESCHEDULE', orgEventId: OrgEventId.make('expo', 'meeting') } },
  ],
  [
    'the organiser when it is over',
    { iAmAdmin: true, eventState: 'PAST' },
    { canEdit: false, canMove: false, canCancel: false, proposal: undefined },
  ],
  ['the organiser when it is cancelled', { iAmAdmin: true, eventState: 'CANCELED' }, { canEdit: false, canMove: false, canCancel: false }],
])('A meeting can be changed by %s', (_, json, expected) => {
  expect(show(json)).toMatchObject(expected);
});

/**
 * The first option has already begun, so it can no longer be chosen; the other two lie ahead. The
 * votes below refer to these by index.
 */
const options = [at(-0.25), at(25), at(48)];
/**
 * The undefined period is needed to override the default of `show()`, since a meeting under vote
 * has no time yet.
 */
const voting = { period: undefined, eventState: 'VOTING', dueDate: at(2).start, rsvp: { ben: 'YES', sam: 'NONE', anna: 'NONE' } } as const;
/**
 * Sam is no longer a member here, so his votes drop out: with `equal`, the second option falls
 * from 1+1 to 0+1, leaving only Ben's MAYBE.
 */
const chosen = { period: options[2], eventState: 'SCHEDULED', rsvp: { ben: 'YES', anna: 'YES' } } as const;
/**
 * One record for each option, in order. `gone` is not a member and is not counted, so the totals
 * are 1, 1+1 and 2; the last wins because both of its votes are certain.
 */
const equal: BallotJson['votes'] = [
  { ben: 'YES', gone: 'YES' },
  { ben: 'MAYBE', sam: 'YES' },
  { ben: 'YES', sam: 'YES' },
];
/**
 * Without Ben's vote on the last option its total is 1, so the second wins with 1+1 by suiting two
 * people.
 */
const unsure: BallotJson['votes'] = [{ ben: 'YES', gone: 'YES' }, { ben: 'MAYBE', sam: 'YES' }, { sam: 'YES' }];
const organised = { iAmAdmin: true, creator: 'anna' } as const;
const asked = { counterProposal: { initiator: 'ben', initialPeriod: at(5) }, rsvp: invited };
const please = 'Please answer this poll!';

/**
 * `votes` needs one entry for each of the `options`, because they are matched by position.
 */
function ballotWith(votes: BallotJson['votes']): BallotModel {
  const json = { eventId: 'meeting', mtime: 1, ballotType: 'PERIOD', isOpen: true, roaster: options, votes } as const;
  // `meetingView` builds a poll only when `isNormal()` returns true, so the stub must supply it.
  return { ...ballotOf(json), isNormal: () => true } as BallotModel;
}

// Totals read as certain+perhaps, with the winner in brackets; a tie such as 0 1 1 has none. An
// explicit NONE counts as having voted, whereas a missing entry for a coming option makes the view
// ask again. Undefined totals mean that no poll is shown, as when the period set matches no
// option.
it.each<[string, Partial<EventJson>, BallotJson['votes'], string | undefined, object | undefined, string | undefined]>([
  ['favour what suits most members', {}, unsure, '1 [1+1] 1', { canVote: true, canEdit: false }, please],
  ['favour who is certain', {}, equal, '1 1+1 [2]', { canVote: true }, please],
  ['favour none of those that suit equally many', {}, [{}, { ben: 'YES' }, { sam: 'YES' }], '0 1 1', { canVote: true }, please],
  ['favour none without a vote', {}, [{}, {}, {}], '0 0 0', { canDecline: true }, please],
  ['ask for nothing once the user has voted', {}, [{}, { anna: 'NO' }, { anna: 'NONE' }], '0 0 0', { hasVoted: true }, undefined],
  ['ask again for a time that came later', {}, [{ anna: 'NO' }, { anna: 'YES' }, {}], '0 [1] 0', { hasVoted: false }, please],
  ['ask nothing of who has proposed the times', { ...organised }, [{}, {}, {}], '0 0 0', { canDecline: false, canEdit: true }, undefined],
  [
    'are given by a creator who lets somebody else organise',
    { creator: 'anna', admins: ['ben'] },
    [{ anna: 'YES' }, {}, {}],
    '[1] 0 0',
    { canDecline: true },
    please,
  ],
  [
    'ask the organiser after a counter-offer',
    { ...organised, ...asked },
    [{}, {}, {}],
    '0 0 0',
    { canDecline: true, canEdit: true },
    ' has proposed other times, please vote!',
  ],
  ['show what was chosen', chosen, equal, '1 0+1 [2]', { canVote: false, isDecided: true }, undefined],
  ['end at the deadline', { ...organised, eventState: 'OVERDUE' }, unsure, '1 [1+1] 1', { canVote: false, canEdit: false }, undefined],
  ['are of no use any more once another time was set', { ...chosen, period: at(30) }, equal, undefined, undefined, undefined],
])('The votes on a time %s', (_, json, votes, totals, expected, request) => {
  const view = show({ ...voting, ...json }, { ballot: ballotWith(votes) });
  const told = view.poll?.options.map(({ certain, perhaps, isWinning }) => {
    const count = perhaps ? `${certain}+${perhaps}` : `${certain}`;
    return isWinning ? `[${count}]` : count;
  });
  expect(told?.join(' ')).toBe(totals);
  // An undefined `expected` stays undefined here, so the row then demands that there is no poll at
  // all.
  expect([view.poll, view.request]).toEqual([expected && expect.objectContaining(expected), request]);
});

// The expected lists leave out Anna, who is the user, and `gone`, who is no member. People without
// a vote appear under NONE.
it('lists who has voted how on each time, and lets the organiser choose one that has not begun', () => {
  const { poll, participants } = show({ ...voting, iAmAdmin: true }, { ballot: ballotWith(unsure) });
  const told = poll?.options.map(({ canChoose, votes }) => [
    canChoose,
    ...votes.map(({ vote, people }) => `${vote} ${people.map(({ accountId }) => accountId).join()}`),
  ]);
  expect(told).toEqual([
    [false, 'Vote.YES ben', 'Vote.NONE sam'],
    [true, 'Vote.YES sam', 'Vote.MAYBE ben'],
    [true, 'Vote.YES sam', 'Vote.NONE ben'],
  ]);
  // Replies follow the order of `rsvp`: Ben, Sam, Anna. Ben's YES reads as VOTED while the time is
  // open.
  expect(participants.map(({ reply }) => reply)).toEqual(['VOTED', MeetingReply.NONE, MeetingReply.NONE]); // and accepted no time yet
});

// In a chat of two, the deadline becomes editable only with a third member: adding Sam turns false
// into true. Once the vote is overdue, being organiser is not enough.
it.each<[string, Partial<EventJson>, boolean]>([
  ['the organiser of a group', { iAmAdmin: true }, true],
  ['an invitee', {}, false],
  ['two people in their chat', { iAmAdmin: true, origin: 'PAIR-anna-ben', rsvp: { ben: 'YES', anna: 'NONE' } }, false],
  ['two people who have a guest', { iAmAdmin: true, origin: 'PAIR-anna-ben', rsvp: { ben: 'YES', anna: 'NONE', sam: 'NONE' } }, true],
  ['the organiser after the vote', { iAmAdmin: true, eventState: 'OVERDUE' }, false],
])('The deadline of a vote can be changed by %s: %o', (_, json, canChangeDueDate) => {
  expect(show({ ...voting, ...json })).toMatchObject({ canChangeDueDate });
});

// Two routes lead to true: a call that is still to come, or an open vote on a video meeting that
// the user has not declined. The running call, begun 15 minutes ago, fits neither.
it.each<[string, Partial<EventJson>, boolean]>([
  ['later', { eventType: 'VIDEOCALL' }, true],
  ['now', { eventType: 'VIDEOCALL', period: at(-0.25) }, false],
  ['at a time that is voted on', { ...voting, eventType: 'VIDEOCALL' }, true],
  ['without the user', { ...voting, eventType: 'VIDEOCALL', rsvp: { ben: 'YES', anna: 'NO' } }, false],
  ['never, but at a place', {}, false],
])('A call can be tried for a meeting that takes place by video %s: %o', (_, json, canTestCall) => {
  expect(show(json)).toMatchObject({ canTestCall });
});

/**
 * Lacks `iAmAdmin`, so Anna does not act as organiser until `hers` adds it.
 */
const three = { rsvp: { anna: 'YES', ben: 'YES', sam: 'NONE' }, admins: ['anna'], creator: 'anna' } as const;
const hers = { ...three, iAmAdmin: true };
const manage = 'Profile, Make organizer, Remove from the meeting';

// The last column holds the action labels for Anna, Ben and Sam in that order, empty where there
// are none. A sole organiser gets no actions on herself; with a second one she can step down.
it.each<[string, Partial<EventJson>, boolean, readonly string[]]>([
  ['its organiser', hers, true, ['', manage, manage]],
  [
    'one of two organisers',
    { ...hers, admins: ['anna', 'ben'] },
    true,
    ['Profile, Remove as organizer', 'Profile, Remove as organizer', manage],
  ],
  ['somebody in an open meeting', { ...three, permission: 'OPEN' }, true, ['', '', '']],
  ['somebody in another one', three, false, ['', '', '']],
  ['its organiser when it is over', { ...hers, eventState: 'PAST' }, false, ['', '', '']],
  ['its organiser when it is cancelled', { ...hers, eventState: 'CANCELED' }, false, ['', '', '']],
  ['who has booked it', { ...hers, eventType: 'SPOT', orgId: 'expo' }, false, ['', '', '']],
])('The people of a meeting are changed by %s', (_, json, mayInvite, actions) => {
  const people = ['anna', 'ben', 'sam'].map(
    (accountId) => [accountId, { accountId, firstName: accountId, lastName: '', email: '' } as ContactModel] as const,
  );
  const { canInvite, participants } = show(json, { contacts: new Map(people) });
  expect(canInvite).toBe(mayInvite);
  // Comparing the whole array also fixes the number and order of the participants.
  expect(participants.map((it) => it.actions.map(({ label }) => label).join(', '))).toEqual(actions);
});

// With an exhibitor it depends on who created the meeting; otherwise it must come from a chat of
// two and still have exactly two members. Either way the user must be able to cancel it, which
// rules out the invitee.
it.each<[string, Partial<EventJson>, boolean]>([
  ['of two people', { rsvp: { anna: 'YES', ben: 'NONE' }, origin: 'PAIR-anna-ben', iAmAdmin: true }, true],
  ['of two people, for the invitee', { rsvp: { anna: 'YES', ben: 'YES' }, origin: 'PAIR-anna-ben' }, false],
  ['to which others were added', { ...hers, origin: 'PAIR-anna-ben' }, false],
  ['of a group', { ...hers, origin: 'GROUP-crew' }, false],
  ['with an exhibitor', { ...hers, eventType: 'BOOTH', orgId: 'expo' }, true],
  ['with an exhibitor, for its staff', { ...hers, eventType: 'PHONE_BOOTH', orgId: 'expo', creator: 'ben' }, false],
])('To decline cancels a meeting %s: %o', (_, json, cancelsByDeclining) => {
  expect(show(json)).toMatchObject({ cancelsByDeclining });
});

// The invitation is compared with the plain text of the description, where the `<br>` becomes a
// line break, so the first preview counts as a repetition and is hidden.
it.each([
  ['Bring a lamp.\nIt is dark.', undefined],
  ['Will you come?', 'Will you come?'],
])('What came with the invitation shows beside the description: %j', (preview, invitation) => {
  const description = '<p>Bring a lamp.<br>It is dark.</p>';
  expect(show({ description, invitation: { preview } }).invitation).toBe(invitation);
});

// The stubbed `isSpecialExists()` is what tells the view that the booked spot is gone. `canMove`
// stays false in both runs because the event has an `orgId`.
it.each([true, false])('The organiser can change a booked place only once it is gone (%s), and never the time', (isGone) => {
  const view = show({ ...spot, iAmAdmin: true }, { spot: { isSpecialExists: () => isGone } as SpotModel });
  expect(view).toMatchObject({ canMove: false, canChangePlace: isGone });
});
