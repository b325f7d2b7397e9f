/*
 * Checks when a new session begins and how long it lasts, depending on the last one created, the
 * programme and the days of the event.
 */
import { PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { firstPeriod } from './first-period';

/**
 * Times are hours in UTC on one and the same day; months count from 0.
 */
const at = (start: number, minutes: number) => TimedPeriod.fromStartDate(new Date(Date.UTC(2026, 5, 17, start)), minutes);
/**
 * The 20 seconds show that the present time is rounded down to the minute.
 */
const now = new Date(Date.UTC(2026, 2, 1, 7, 30, 20));
/**
 * The event lasts eight hours. Its two sessions differ in length, so 10:30 with 45 minutes shows
 * that the start comes from the first one and the duration from the last.
 */
const [event, programme] = [[at(9, 480)], [{ period: at(10, 30) }, { period: at(12, 45) }]];
const past = { period: TimedPeriod.fromStartDate(new Date(Date.UTC(2025, 11, 5, 18)), 30) };

it.each([
  ['the one that was created last', event, programme, at(14, 20), new Date(Date.UTC(2026, 5, 17, 14, 20)), 20],
  ['the first one of the programme', event, programme, undefined, new Date(Date.UTC(2026, 5, 17, 10, 30)), 45],
  ['nothing, on the first day of the event', event, [], undefined, event[0]!.start, 60],
  ['nothing, without any day', [], [], undefined, new Date(Date.UTC(2026, 2, 1, 7, 30)), 60],
  ['those to come, where there have been some for years', [], [past, ...programme], undefined, new Date(Date.UTC(2026, 5, 17, 12, 45)), 45],
  ['the last one, where none is to come', [], [past], undefined, new Date(Date.UTC(2026, 2, 1, 7, 30)), 30],
  ['the first one on a day of the event', event, [past, ...programme], undefined, new Date(Date.UTC(2026, 5, 17, 10, 30)), 45],
  ['the first one of an event that has begun', [past.period], [past], undefined, past.period.end, 30],
])('begins a session after %s', (_, days, sessions, last, start, minutes) => {
  const expected = TimedPeriod.fromStartDate(start, minutes);
  expect(firstPeriod({ occurs: new PeriodCollection(days), timezone: 'Europe/Berlin' }, sessions, last, now).key).toBe(expected.key);
});
