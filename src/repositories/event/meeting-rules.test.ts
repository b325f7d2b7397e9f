/*
 * Holds the clock at 11:10:20 and checks the edges at which a time is too late to meet, and a vote
 * on several times can no longer take place.
 */
import { Day } from '@core/time/day.api';
import { AllDayPeriod } from '@core/time/period.api';
import { periodOn } from '@core/time/period.testing';
import { canVoteOn, isMissed, latestDueDate } from './meeting-rules';

/**
 * The 20 seconds matter: the moment is rounded down to 11:10 before the lead of five minutes is
 * added, so 11:15 can still be met and 11:14 cannot.
 */
const now = new Date(2026, 5, 17, 11, 10, 20);
const today = new Day(2026, 5, 17);
const at = (hour: number, minute = 0, days = 0) => periodOn(Day.makeFutureDay(today, days), hour, minute, 45);
const wholeDay = (days: number) => AllDayPeriod.fromDays(Day.makeFutureDay(today, days));

it.each([
  ['a time in five minutes', at(11, 15), false],
  ['a time in four minutes', at(11, 14), true],
  ['today as a whole', wholeDay(0), false],
  ['yesterday', wholeDay(-1), true],
])('%s can be met at, or is missed', (_, period, expected) => {
  expect(isMissed(period, now)).toBe(expected);
});

// The last start less five minutes may equal 11:15, as with 11:20, but 11:19 gives 11:14. The
// options themselves need one minute more, so a first time of 11:15 fails although the vote could
// run until 13:55.
it.each([
  ['tomorrow and today', [at(9, 0, 1), at(14)], new Date(2026, 5, 18, 8, 55), true],
  ['in a moment', [at(11, 16), at(11, 20)], new Date(2026, 5, 17, 11, 15), true],
  ['so soon that nobody could vote', [at(11, 16), at(11, 19)], new Date(2026, 5, 17, 11, 14), false],
  ['before anybody has read it', [at(11, 15), at(14)], new Date(2026, 5, 17, 13, 55), false],
  ['today and tomorrow as a whole', [wholeDay(0), wholeDay(1)], new Date(2026, 5, 17, 23, 55), true],
])('a vote on times %s', (_, options, latest, isPossible) => {
  expect([latestDueDate(options, now), canVoteOn(options, now)]).toEqual([latest, isPossible]);
});
