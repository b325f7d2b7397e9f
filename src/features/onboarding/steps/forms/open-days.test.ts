/*
 * Checks which days openDays offers. Each row gives the periods, the timezone, the present moment
 * and the days chosen earlier, followed by the expected days of 2026.
 */
import { Day } from '@core/time/day.api';
import { PeriodCollection, type PeriodJson } from '@core/time/period.api';
import { openDays } from './open-days';

const hours = (start: string, end: string): PeriodJson => ({ start: Date.parse(start), end: Date.parse(end) });
/**
 * Out of order and with two periods on 11 March, so the expected lists also prove that days come
 * sorted and once each.
 */
const mornings = [
  hours('2026-03-12T09:00Z', '2026-03-12T12:00Z'),
  hours('2026-03-10T09:00Z', '2026-03-10T12:00Z'),
  hours('2026-03-11T09:00Z', '2026-03-11T12:00Z'),
  hours('2026-03-11T14:00Z', '2026-03-11T18:00Z'),
];

// Tokyo is nine hours ahead of UTC: 20:00Z on 10 March is already 05:00 on the 11th, and 15:00Z on
// the 11th is midnight, where the 12th begins. The end does not count, so only 03-11 is offered.
it.each<[string, PeriodJson[], string, string, string[], string[]]>([
  ['before the event', mornings, 'Europe/Berlin', '2026-01-01', [], ['03-10', '03-11', '03-12']],
  ['during the event', mornings, 'Europe/Berlin', '2026-03-11T23:30+01:00', [], ['03-11', '03-12']],
  ['for somebody who was there yesterday', mornings, 'Europe/Berlin', '2026-03-12', ['2026-03-10'], ['03-10', '03-12']],
  ['after the event', mornings, 'Europe/Berlin', '2026-04-01', [], ['03-10', '03-11', '03-12']],
  ['far in the east', [hours('2026-03-10T20:00Z', '2026-03-11T15:00Z')], 'Asia/Tokyo', '2026-03-01', [], ['03-11']],
  ['of whole days', [{ startDay: [2026, 'MAR', 10], endDay: [2026, 'MAR', 11] }], 'Asia/Tokyo', '2026-03-01', [], ['03-10', '03-11']],
])('offers the days %s', (_, json, timezone, now, chosen, days) => {
  const offered = openDays({ occurs: PeriodCollection.fromJson(json), timezone }, chosen.map(Day.fromString), new Date(now));
  expect(offered.map(String)).toEqual(days.map((day) => `2026-${day}`));
});
