/*
 * Checks which booked meetings `displaced` reports when the rules of a spot change. Each case
 * gives the meetings, the rules before and after as differences from `open`, and the ids expected
 * to lose their place. They cover two reasons: too few parallel places, and time that is held by
 * others.
 */
import { TimedPeriod } from '@core/time/period.api';
import { EventType } from '@repositories/organization/event-type';
import { displaced, type SpotRules } from './displaced';

/** In minutes. */
const from = (start: number, end: number) => TimedPeriod.fromJson({ start: start * 60_000, end: end * 60_000 });
/**
 * A meeting with vendors is at a networking table, one without is between participants. Its id is
 * also the profile of one of its people, so owners and `staff` can refer to it.
 */
const meeting = (id: string, start: number, end: number, vendors: readonly string[] = []) => ({
  ...{ id, time: from(start, end), profiles: [id, 'guest'], vendors },
  eventType: vendors.length ? EventType.VIP_SPOT : EventType.SPOT,
});
/**
 * Held by nobody in particular unless `holder` says so.
 */
const owner = (start: number, end: number, holder: Partial<SpotRules['owners'][number]>) => ({
  ...{ time: from(start, end), vendors: [], profiles: [], isVip: false },
  ...holder,
});
/**
 * Makes `vera` someone who works for `quayline`, though she is not among the profiles of an owner.
 */
const staff: Readonly<Record<string, readonly string[]>> = { quayline: ['vera'] };

/**
 * `long` overlaps both others, but these merely touch at 30 minutes. Three meetings thus never
 * need more than two places at once.
 */
const [long, first, second] = [meeting('long', 0, 60), meeting('first', 0, 30), meeting('second', 30, 60)];
/**
 * With this capacity, two meetings that overlap are too many if they had two places before, as the
 * second case shows.
 */
const open: SpotRules = { capacity: null, owners: [] };
const table = owner(0, 60, { vendors: ['quayline'], isVip: true });

// Meetings that already overlapped under the old rules are not reported when an unrelated owner is
// added at 90 minutes. An owner from 20 to 30 hits `first` but not `second`, which starts as that
// time ends. Working for a vendor keeps `vera` her place at an ordinary spot, yet not where a
// networking table comes.
it.each([
  ['while three follow each other in pairs, of three places', [long, first, second], { capacity: 3 }, { capacity: 2 }, []],
  ['if one of two places goes', [long, first, meeting('later', 60, 90)], { capacity: 2 }, {}, ['long', 'first']],
  ['if they shared the only place before', [long, first], {}, { owners: [owner(90, 120, {})] }, []],
  ['in the time that others get', [first, second], {}, { owners: [owner(20, 30, { vendors: ['halvoro'] })] }, ['first']],
  [
    'of whoever gets the time, or works there',
    [first, meeting('vera', 30, 60)],
    {},
    { owners: [owner(0, 60, { vendors: ['quayline'], profiles: ['first'] })] },
    [],
  ],
  ['of participants where a networking table comes', [meeting('vera', 0, 30)], {}, { owners: [table] }, ['vera']],
  [
    'at a networking table that stays',
    [meeting('talk', 0, 30, ['quayline'])],
    { owners: [table] },
    { owners: [table, owner(60, 90, {})] },
    [],
  ],
  ['at a networking table that goes', [meeting('talk', 0, 30, ['quayline'])], { owners: [table] }, {}, ['talk']],
] as const)('meetings lose their place: %s', (_, meetings, before, after, expected) => {
  // Ids without an entry in `staff` belong to no vendor.
  const lost = displaced(meetings, { ...open, ...before }, { ...open, ...after }, (id) => staff[id] ?? []);
  expect(lost.map(({ id }) => id)).toEqual(expected);
});
