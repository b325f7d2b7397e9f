/*
 * Checks the suggested voting deadline at fixed times, then against a poll's limits through a
 * whole day. The two tables pin exact results, while the last test only asks that each result lies
 * between `earliestMoment` and `latestDueDate`. `suggest` takes `now` as an argument, so no clock
 * has to be faked.
 */
import { TestBed } from '@angular/core/testing';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { addMinutes } from 'date-fns';
import { DueDateSuggestionService } from './due-date-suggestion.service';
import { canVoteOn, earliestMoment, latestDueDate } from './meeting-rules';

const at = (day: number, hour: number, minute = 0, second = 0) => new Date(2024, 4, day, hour, minute, second);
const days = (first: number, last = first) => AllDayPeriod.fromDays(new Day(2024, 4, first), new Day(2024, 4, last));
const suggest = (periods: readonly Period[], now: Date) =>
  TestBed.inject(DueDateSuggestionService).suggest(new PeriodCollection(periods), now);

// Only the first period counts for the 40 %. From 9:01 to 15:00 it is 359 minutes, which leads to
// 11:24 and, rounded down, 11:20. From 18:31 to 6:40 it leads to 23:22 and so to midnight, which
// stays because 7:00 would be after the start.
it.each([
  ['soon', at(1, 9), at(1, 9, 12), at(1, 9, 5)],
  ['today', at(1, 9), at(1, 15), at(1, 11, 20)],
  ['in three days', at(1, 9), at(4, 9), at(2, 14)],
  ['tomorrow, which would have people answer at night', at(1, 18), at(2, 14), at(2, 7)],
  ['tomorrow, before people get up', at(1, 18, 30), at(2, 6, 40), at(2, 0)],
])('suggests until when to answer what begins %s', (_, now, start, due) => {
  expect(suggest([TimedPeriod.fromStartDate(start, 60), TimedPeriod.fromStartDate(at(9, 9), 60)], now)).toEqual(due);
});

// At 22:30, two more hours would lead to 0:35 on the next day, so `latestDueDate` cuts the
// suggestion to 23:55.
it.each([
  ['leaves two hours when it can be any time today', at(1, 9, 3), days(1), at(1, 11, 5)],
  ['leaves two hours when it can be today or later', at(1, 9, 3), days(1, 3), at(1, 11, 5)],
  ['ends this evening when it can be any time today', at(1, 22, 30), days(1), at(1, 23, 55)],
])('%s', (_, now, option, due) => {
  expect(suggest([option], now)).toEqual(due);
});

it('never suggests what a poll cannot have, around any hour of a day', () => {
  const minutes = Array.from({ length: 1440 }, (_, minute) => minute);
  for (const minute of minutes.filter((it) => [0, 1, 29, 47, 58, 59].includes(it % 60) || it >= 1410)) {
    // The 20 seconds keep `now` off the full minute on which the timed options start, so a wait of
    // 10 really leaves 9 minutes and 40 seconds.
    const now = addMinutes(at(1, 0, 0, 20), minute);
    const near = [10, 11, 12, 20, 90, 720, 1441].map((wait) => [TimedPeriod.fromStartDate(addMinutes(at(1, 0), minute + wait), 30)]);
    for (const options of [...near, [days(1)], [days(1, 3)], [days(1), days(2)], [days(2)]]) {
      if (!canVoteOn(options, now)) continue;
      const due = suggest(options, now);
      if (due < earliestMoment(now) || due > latestDueDate(options, now)!) expect.fail(`${due} for ${options[0]!.start} at ${now}`);
    }
  }
});
