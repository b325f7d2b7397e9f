/*
 * Checks the wording of an age at the limits between units, in English and in German.
 */
import { subSeconds } from 'date-fns';
import { ReferenceDate } from './reference-date';
import { timeAgo } from './time-ago';
import { DAY, SECOND } from './time-units';

const days = (count: number) => (count * DAY) / SECOND;

// 364 days hold 12 months of 30 days, but not yet a year of 365. A negative age lies in the
// future.
it.each([
  [-60, 'Just now'],
  [28, 'Just now'],
  [29, '29 seconds ago'],
  [60, '1 minute ago'],
  [119, '1 minute ago'],
  [days(1), '1 day ago'],
  [days(13), '1 week ago'],
  [days(364), '12 months ago'],
  [days(365), '1 year ago'],
])('%i seconds are "%s"', (seconds, text) => {
  const now = new Date('2026-03-10T09:00:00Z');
  expect(timeAgo(subSeconds(now, seconds), new ReferenceDate(now), 'en-US')).toBe(text);
});

it('speaks the language of the user', () => {
  const now = new Date();
  expect(timeAgo(subSeconds(now, 300), new ReferenceDate(now), 'de')).toBe('vor 5 Minuten');
});
