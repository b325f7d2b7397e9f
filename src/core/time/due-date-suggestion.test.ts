/*
 * Checks the suggested deadline for polls that begin within minutes, hours or days, or have begun
 * already. Each case passes its own `now`, so the real time plays no part.
 */
import { TestBed } from '@angular/core/testing';
import { Day } from './day.api';
import { DueDateSuggestionService } from './due-date-suggestion.service';
import { AllDayPeriod, PeriodCollection, TimedPeriod } from './period.api';

const at = (day: number, hour: number, minute = 0, second = 0) => new Date(2024, 4, day, hour, minute, second);

// For 15:00, 40 % of the 359 minutes from 9:01 are 143.6, which leads to 11:24 and is rounded down
// to 11:20.
it.each([
  ['soon', at(1, 9), at(1, 9, 5), at(1, 9, 2)],
  ['today', at(1, 9), at(1, 15), at(1, 11, 20)],
  ['in three days', at(1, 9), at(4, 9), at(2, 14)],
  ['tomorrow, which would have people answer at night', at(1, 18), at(2, 14), at(2, 7)],
  ['tomorrow, before people get up', at(1, 18, 30), at(2, 6, 40), at(2, 0)],
  ['begun already', at(1, 9, 0, 30), at(1, 8, 59, 30), at(1, 8, 59)],
])('suggests until when to answer what begins %s', (_, now, start, due) => {
  // The later period must not matter: only the first one counts.
  const poll = new PeriodCollection([TimedPeriod.fromStartDate(start, 60), TimedPeriod.fromStartDate(at(9, 9), 60)]);
  expect(TestBed.inject(DueDateSuggestionService).suggest(poll, now)).toEqual(due);
});

it('leaves two hours when it can be any time today', () => {
  const poll = new PeriodCollection([AllDayPeriod.fromDays(new Day(2024, 4, 1))]);
  expect(TestBed.inject(DueDateSuggestionService).suggest(poll, at(1, 9, 3))).toEqual(at(1, 11, 5));
});
