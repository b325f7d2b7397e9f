/*
 * Checks the step and the zone of the marks: 61 hours are over eight steps of six hours, so days
 * are taken, from Berlin's midnight at 22:00 UTC.
 */
import { timeTicks } from './time-ticks';

it.each([
  ['hours', '2026-05-12T07:40Z', '2026-05-12T10:10Z', ['2026-05-12T08:00Z', '2026-05-12T09:00Z', '2026-05-12T10:00Z']],
  [
    'days, which begin at midnight in Berlin',
    '2026-05-11T10:00Z',
    '2026-05-13T23:00Z',
    ['2026-05-11T22:00Z', '2026-05-12T22:00Z', '2026-05-13T22:00Z'],
  ],
])('an axis is marked by whole %s', (_, from, to, expected) => {
  const ticks = timeTicks(Date.parse(from), Date.parse(to), 'Europe/Berlin');
  expect(ticks.map((it) => new Date(it))).toEqual(expected.map((it) => new Date(it)));
});
