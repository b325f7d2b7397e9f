/*
 * Checks the days offered to organisers when an event has no sessions yet. They then come from the
 * period of the event alone, and the day shown first is the earliest one that is not before today.
 */
import { StatusArray } from '@core/store/status-array';
import { Day } from '@core/time/day.api';
import { PeriodCollection, TimedPeriod } from '@core/time/period.api';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { daysToPlan, dayToShow } from './table-days-view';

it('lets organisers plan each day of an event without sessions, from its first one on', () => {
  const today = new Day(2026, 5, 17);
  const start = new Date('2026-09-21T09:00+02:00');
  // 2 * 1440 minutes are two days, from 09:00 on the 21st to 09:00 on the 23rd, so the period
  // touches three days.
  const org = { occurs: new PeriodCollection([TimedPeriod.fromStartDate(start, 2 * 1440)]), timezone: 'Europe/Berlin' };
  const days = daysToPlan({ org, program: new StatusArray([], 'COMPLETE'), today } as unknown as ProgramData);
  expect(days.map(({ day }) => day)).toEqual([21, 22, 23]);
  expect(dayToShow(undefined, days, today)).toEqual(new Day(2026, 8, 21));
});
