/*
 * Checks the suggested period against a table of models, existing periods and expected results,
 * all by a Paris clock, and then the case of a first session whose time has passed.
 */
import { Clock } from '@core/time/clock';
import { type Period, TimedPeriod } from '@core/time/period.api';
import { type SuggestedTimeModel, suggestPeriod } from './suggest-period';

/**
 * The offsets in the strings fix the instants, so the time zone of the device does not matter.
 */
const period = (start: string, end: string) => TimedPeriod.fromDates(new Date(start), new Date(end));
const paris = new Clock('Europe/Paris', 'en-US');
const nineToFive = period('2024-05-10T09:00+02:00', '2024-05-10T17:00+02:00');

// Across the change in March, 09:00 to 09:00 is only 23 hours, and in October 25. Adding 24 hours
// would fail both rows.
it.each<[SuggestedTimeModel, readonly Period[], Period]>([
  ['EVENT', [], period('2024-05-10T09:00+02:00', '2024-05-10T18:00+02:00')],
  ['MEETING_SPOT', [], period('2024-05-10T09:00+02:00', '2024-05-10T18:00+02:00')],
  ['LECTURE_FORMAT', [], period('2024-05-10T09:00+02:00', '2024-05-10T10:00+02:00')],
  ['MEETING_SPOT', [nineToFive], period('2024-05-11T09:00+02:00', '2024-05-11T17:00+02:00')],
  ['LECTURE_FORMAT', [nineToFive], period('2024-05-10T10:00+02:00', '2024-05-10T18:00+02:00')],
  // The latest one counts, wherever it stands.
  [
    'EVENT',
    [nineToFive, period('2024-05-08T10:00+02:00', '2024-05-08T12:00+02:00')],
    period('2024-05-11T09:00+02:00', '2024-05-11T17:00+02:00'),
  ],
  // The clocks change in the night.
  ['EVENT', [period('2024-03-30T09:00+01:00', '2024-03-30T17:00+01:00')], period('2024-03-31T09:00+02:00', '2024-03-31T17:00+02:00')],
  ['EVENT', [period('2024-10-26T09:00+02:00', '2024-10-27T01:00+02:00')], period('2024-10-27T09:00+01:00', '2024-10-28T01:00+01:00')],
])('suggests what follows: %s, %j', (model, periods, expected) => {
  // On the 10th in Paris, and still on the 9th at the device, if that is in America.
  const midnight = new Date('2024-05-10T00:00+02:00');
  expect(suggestPeriod(periods, midnight, model, paris, midnight)).toEqual(expected);
});

it('suggests no time for sessions that has begun', () => {
  const [midnight, noon] = [new Date('2024-05-10T00:00+02:00'), new Date('2024-05-10T12:00+02:00')];
  // At noon, 09:00 on the 10th is no longer ahead, so the whole hour moves to the 11th.
  const first = suggestPeriod([], midnight, 'LECTURE_FORMAT', paris, noon);
  expect(first).toEqual(period('2024-05-11T09:00+02:00', '2024-05-11T10:00+02:00'));
});
