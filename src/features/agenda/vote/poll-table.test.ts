/*
 * The cases check how neighbouring options are grouped under headings, and which vote an option
 * shows when an unsent choice, a sent vote and the user's agenda could each decide it. Ballots are
 * built from periods and one record of votes for each option, so a case sets options, sent votes,
 * choices and the moment independently.
 */
import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period, type TimedPeriod } from '@core/time/period.api';
import { periodOn } from '@core/time/period.testing';
import { ballotOf } from '@repositories/ballot/ballot';
import { Vote } from '@repositories/ballot/ballot.api';
import { type Choices, headings, optionViews, suggestedChoices } from './poll-table';

const hour = (month: number, day: number, at = 10) => periodOn(new Day(2026, month, day), at, 0, 60);

// The two lists are the expected spans by day and by month: one option on day 3 and two on day 4
// give [1, 2] by day and [3] by month. Month 16 of 2026 is month 4 of 2027, which the last case
// uses to get the same date a year later.
it.each([
  ['one month', [hour(4, 3), hour(4, 4), hour(4, 4, 15)], [1, 2], [3]],
  ['two months', [hour(3, 30), hour(4, 1), hour(4, 1, 15)], [1, 2], [1, 2]],
  ['the same day and month of two years', [hour(4, 3), hour(16, 3)], [1, 1], [1, 1]],
])('groups options by day and month: %s', (_, options, days, months) => {
  const spans = (keyOf: (period: Period) => number) => headings(options, keyOf).map(({ span }) => span);
  expect(spans(({ startDay }) => startDay.key)).toEqual(days);
  expect(spans(({ startDay }) => 12 * startDay.year + startDay.month)).toEqual(months);
});

describe('The votes in the form', () => {
  const [first, second, third] = [hour(4, 3), hour(4, 4), AllDayPeriod.fromDays(new Day(2026, 4, 5))];
  // Choices count only for options that have not begun at this moment.
  const before = new Date(2026, 4, 1);
  const ballot = (options: readonly Period[], ...votes: readonly Record<string, 'YES' | 'MAYBE' | 'NO'>[]) =>
    ballotOf({ eventId: 'dinner', mtime: 1, ballotType: 'PERIOD', isOpen: true, roaster: options.map((it) => it.toJson()), votes });
  const votes = (choices: Choices, of: ReturnType<typeof ballot>) =>
    optionViews(of, 'anna', choices, before, () => undefined).map(({ vote }) => vote);

  it('stay when others vote, and follow their options', () => {
    const choices = new Map([[second.key, Vote.MAYBE]]);
    expect(votes(choices, ballot([first, second], { anna: 'YES' }, { anna: 'YES' }))).toEqual([Vote.YES, Vote.MAYBE]);
    expect(votes(choices, ballot([first, second], { anna: 'YES', ben: 'NO' }, { anna: 'YES', ben: 'NO' }))).toEqual([Vote.YES, Vote.MAYBE]);
    // The choice is found by the period's key, not its position, so it stays with the second
    // option when another takes the first place.
    expect(votes(choices, ballot([third, second], {}, {}))).toEqual([Vote.NONE, Vote.MAYBE]);
  });

  it('do not change once their time has begun', () => {
    const choices = new Map([first, second].map((it) => [it.key, Vote.NO]));
    // The moment is exactly the first option's start, which already counts as begun: its sent YES
    // beats the chosen NO, while the later option takes the NO.
    const options = optionViews(ballot([first, second], { anna: 'YES' }, { anna: 'YES' }), 'anna', choices, first.start, () => undefined);
    expect(options.map(({ vote, hasBegun }) => [vote, hasBegun])).toEqual([
      [Vote.YES, true],
      [Vote.NO, false],
    ]);
  });

  it('are filled in as the agenda suggests, where it is known and the user has not answered', () => {
    const [over, answered, clash, maybe, unknown] = [3, 4, 5, 6, 7].map((day) => hour(4, day)) as [TimedPeriod, ...TimedPeriod[]];
    const periods = [over, answered!, clash!, maybe!, unknown!];
    // The first two options are also busy here, so they are missing from the result only because
    // one has begun and the other has an answer.
    const timeStatus = ({ key }: Period) => (key === unknown!.key ? undefined : key === maybe!.key ? 'MAYBE_HAVE_TIME' : 'NO_TIME');
    const options = optionViews(ballot(periods, {}, { anna: 'YES' }, {}, {}, {}), 'anna', new Map(), over.start, timeStatus);
    expect([...suggestedChoices(options)]).toEqual([
      [clash!.key, Vote.NO],
      [maybe!.key, Vote.MAYBE],
    ]);
  });
});
