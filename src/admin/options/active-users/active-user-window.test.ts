/*
 * Pins down which stretch of time the chart asks for before, during and after one event of 31
 * March to 2 April 2026. The expected dates are built in the device's own time, as `shifted`
 * counts by that calendar. During the event, 500 hours are 20 days and 20 hours, so 1 April 12:00
 * leads back to 11 March 16:00.
 */
import { ActiveUserInterval } from '@repositories/active-users/active-users.api';
import { windowEnd, windowStart } from './active-user-window';

const { DAY, HOUR, MINUTE } = ActiveUserInterval;
const [startDate, endDate] = [new Date(2026, 2, 31, 9), new Date(2026, 3, 2, 18)];
const openingDate = new Date(2026, 2, 1);

it.each([
  ['before the event, by days', DAY, new Date(2026, 2, 1, 12), new Date(2025, 11, 31, 12)],
  ['before the event, by minutes', MINUTE, new Date(2026, 2, 1, 12), new Date(2026, 1, 28, 19, 20)],
  ['during the event, by hours', HOUR, new Date(2026, 3, 1, 12), new Date(2026, 2, 11, 16)],
  ['after the event, by days: there is no 31 February', DAY, new Date(2026, 5, 1), new Date(2026, 2, 3, 9)],
  ['after the event, by hours', HOUR, new Date(2026, 5, 1), new Date(2026, 2, 30, 9)],
  ['just as it begins', HOUR, startDate, undefined],
])('users are shown from a start that fits: %s', (_, interval, now, expected) => {
  expect(windowStart({ interval, startDate, endDate, openingDate }, now)).toEqual(expected);
});

// An opening date at time zero counts as not known, so there is no end. Without an `endDate`, a
// moment after the start gives no start either.
it('users are shown until after the event, once it has an opening date', () => {
  expect(windowEnd({ interval: HOUR, startDate, endDate, openingDate })).toEqual(new Date(2026, 3, 4, 18));
  expect(windowEnd({ interval: HOUR, startDate, endDate, openingDate: new Date(0) })).toBeUndefined();
  expect(windowStart({ interval: HOUR, startDate, openingDate }, new Date(2026, 5, 1))).toBeUndefined();
});
