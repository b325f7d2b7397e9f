/*
 * Checks that `Date` keeps to one zone's clock after `keepLocalTimes`, both when fields are read
 * and when dates are made from them.
 */
import { keepLocalTimes } from './local-times';

/**
 * Kept because `keepLocalTimes` overwrites methods of the shared prototype and replaces the global
 * `Date`; both are put back after each case.
 */
const methods = Object.getOwnPropertyDescriptors(Date.prototype);
const NativeDate = Date;

afterEach(() => {
  Object.defineProperties(NativeDate.prototype, methods);
  globalThis.Date = NativeDate;
});

// Functions, so that the dates are made only once the zone is set.
it.each<[string, () => Date, string]>([
  ['a time in winter', () => new Date(2026, 0, 15, 17, 30), '2026-01-15T22:30Z'],
  ['a time in summer', () => new Date(2026, 6, 15, 17, 30), '2026-07-15T21:30Z'],
  ['the first hours after the clocks change', () => new Date(2026, 2, 8, 3, 30), '2026-03-08T07:30Z'],
  ['the next midnight', () => new Date(new Date('2026-03-08T03:00Z').setHours(24, 0, 0, 0)), '2026-03-08T05:00Z'],
  ['the 32nd of a month', () => new Date(2026, 9, 32), '2026-11-01T04:00Z'],
  ['an instant', () => new Date(Date.parse('2026-06-17T09:10Z')), '2026-06-17T09:10Z'],
])('keeps to the clock of New York in Berlin: %s', (_, make, instant) => {
  keepLocalTimes('America/New_York');
  const date = make();
  expect(date.toISOString()).toBe(new NativeDate(instant).toISOString());
  const fields = [date.getFullYear(), date.getMonth(), date.getDate(), date.getHours(), date.getMinutes()] as const;
  expect(new Date(...fields).getTime()).toBe(date.getTime());
  // Minutes are positive west of UTC: 300 in New York's winter.
  expect(date.getTimezoneOffset()).toBe((NativeDate.UTC(...fields) - date.getTime()) / -60_000);
});
