/*
 * Tests how an event becomes a row of the meetings table, and how configured times become day
 * filters. One shared context holds the lookups, with a person who has left and an account whose
 * profile is absent; each test varies only the event's fields. The cases keep three answers apart:
 * empty, no longer there, and not known.
 */
import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { Clock } from '@core/time/clock';
import { PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { EventState } from '@repositories/event/event-readers';
import type { EventModel } from '@repositories/event/event.service';
import { partnerMeeting } from './partner-meetings';
import { dayChoices } from './partner-meetings.table';

const quayline = OrgVendorId.make('expo', 'quayline');
/**
 * Gives an entry for the map of people, with the name doubling as the id. `own` is spread last and
 * replaces the defaults.
 */
const person = (fullName: string, own = {}) =>
  [OrgProfileId.make('expo', fullName), { fullName, tickets: [], category: undefined, isSpecialNetwork: () => false, ...own }] as const;
/**
 * A record that exists but has an empty name stands for someone who has left. "lost", by contrast,
 * has an account but no record at all.
 */
const gone = person('gone', { fullName: '' });
const context: Parameters<typeof partnerMeeting>[0] = {
  event: {
    orgId: 'expo',
    ticketLabels: new Map([['day', 'Day pass']]),
    categoryLabels: new Map([['press', 'Press']]),
    categoryShortLabels: new Map(),
  },
  vendors: new Map([[quayline, { name: 'Quayline', isSpecialNetwork: () => false }]]),
  people: new Map([person('A', { tickets: ['day', 'vip'], category: 'press' }), person('B'), person('C'), gone]),
  creators: new Map([
    ['account of A', 'A'],
    ['account of lost', 'lost'],
  ]),
  places: new Map(),
};
const rowOf = partnerMeeting(context);
const period = TimedPeriod.fromDates(new Date(0), new Date(1));
/**
 * Only the fields that a row reads are filled in, hence the cast. The empty creator matches no
 * account.
 */
const event = (fields: Partial<EventModel>) =>
  ({ eventId: '1', memberProfiles: [], periodCollection: new PeriodCollection([]), creator: '', ...fields }) as unknown as EventModel;

it('a meeting shows its members in their order, and what its creator has', () => {
  // C comes before B here but after it in the map, so the expected order can only come from the
  // meeting. "gone" is left out, as others remain. The ticket "vip" has no label and shows its id.
  const members = { memberProfiles: ['A', 'gone', 'C', 'B'], orgVendorId: quayline, creator: 'account of A' };
  expect(rowOf(event({ ...members, periodCollection: new PeriodCollection([period]) }))).toMatchObject({
    vendor: 'Quayline',
    participants: ['A', 'C', 'B'],
    isAssigned: true,
    tickets: ['Day pass', 'vip'],
    category: 'Press',
    period,
  });
  // With no exhibitor and no known account, the values are empty, not undefined. One member alone
  // does not make the meeting assigned.
  expect(rowOf(event({ memberProfiles: ['A'] }))).toMatchObject({
    vendor: '',
    isAssigned: false,
    tickets: [],
    category: '',
    period: undefined,
  });
});

it('a meeting says that its people, and its exhibitor, are no longer there', () => {
  const nobody = { name: '', isSpecialNetwork: () => false };
  // The same exhibitor, now with an empty name, so that both sides of the meeting have left.
  const rowOf = partnerMeeting({ ...context, vendors: new Map([[quayline, nobody]]) });
  const left = 'No longer in the event';
  expect(rowOf(event({ memberProfiles: ['gone'], orgVendorId: quayline }))).toMatchObject({ vendor: left, participants: [left] });
});

it('a meeting claims nothing of records that could not be read', () => {
  // One member without a record is enough to leave all participants undefined, although A could be
  // named.
  const lost = event({ memberProfiles: ['A', 'lost'], orgVendorId: OrgVendorId.make('expo', 'lost'), creator: 'account of lost' });
  expect(rowOf(lost)).toMatchObject({ vendor: undefined, participants: undefined, category: undefined, tickets: undefined });
});

it.each([
  [EventState.SCHEDULED_ONE, 'UNCONFIRMED'],
  [EventState.VOTING_TWO, 'UNCONFIRMED'],
  [EventState.SCHEDULED, 'CONFIRMED'],
  [EventState.RUNNING, 'CONFIRMED'],
  [EventState.CANCELED, 'CANCELED'],
  [EventState.PAST, 'PAST'],
])('%s counts as %s', (eventState, status) => {
  expect(rowOf(event({ eventState })).status).toBe(status);
});

it('the days of the meetings go from midnight to midnight by the clock of the event', () => {
  // The zone is fixed, so the result does not depend on where the test runs.
  const clock = new Clock('Europe/Berlin', 'en-US');
  const at = (start: string) => TimedPeriod.fromStartDate(new Date(start), 60);
  // The clocks change in the night to Sunday.
  const times = [at('2026-03-30T09:00+02:00'), at('2026-03-29T14:00+02:00'), at('2026-03-29T00:30+01:00')];
  const now = new Date('2026-03-29T12:00Z');
  // Choices need not have a condition by their type, so it is checked before the call.
  const choices = dayChoices(times, clock, () => now).map((it) => [it.label, 'condition' in it && it.condition()]);
  const start = (operator: 'gt' | 'lt', value: number) => ({ field: 'periodStart', operator, value });
  const between = (from: string, to: string) => ({
    logic: 'and',
    filters: [start('gt', Date.parse(from) - 1), start('lt', Date.parse(to))],
  });
  // Three times on two days give two choices, in order of date though the 30th was listed first.
  // The 29th lasts 23 hours, from 23:00 to 22:00 UTC, so adding 24 hours to its start would miss
  // its end.
  expect(choices).toEqual([
    ['Upcoming', start('gt', now.getTime() - 1)],
    ['Past', start('lt', now.getTime() + 1)],
    ['Sun, 29 Mar 2026', between('2026-03-29T00:00+01:00', '2026-03-30T00:00+02:00')],
    ['Mon, 30 Mar 2026', between('2026-03-30T00:00+02:00', '2026-03-31T00:00+02:00')],
  ]);
  // Without configured times, "Upcoming" and "Past" remain.
  expect(dayChoices([], clock, () => now)).toHaveLength(2);
});
