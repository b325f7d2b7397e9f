/*
 * Compares two ways to write the dates of the same event: eventDates gives one span from the first
 * day to the last, while openDates shows the gaps between.
 */
import { Day } from '@core/time/day.api';
import { AllDayPeriod, PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { eventDates, openDates } from './event-dates';

/**
 * Months count from 0, and a single argument gives a single day.
 */
const january = (first: number, last = first) => AllDayPeriod.fromDays(new Day(2027, 0, first), new Day(2027, 0, last));
/**
 * In Berlin this is 18:00 to 21:00 on 3 January, so it directly follows january(1, 2).
 */
const evening = TimedPeriod.fromDates(new Date('2027-01-03T17:00Z'), new Date('2027-01-03T20:00Z'));

it.each([
  ['days with a gap', [january(10), january(1), january(2)], '1–10 Jan 2027', '1–2 Jan 2027, 10 Jan 2027'],
  ['days in a row, entered in different ways', [january(1, 2), evening], '1–3 Jan 2027', '1–3 Jan 2027'],
  ['no days', [], undefined, undefined],
])('writes when an event takes place, and when it is open: %s', (_, periods, span, open) => {
  const event = { occurs: new PeriodCollection(periods), timezone: 'Europe/Berlin' };
  expect([eventDates(event, 'en-GB'), openDates(event, 'en-GB')]).toEqual([span, open]);
});
