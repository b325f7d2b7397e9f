/*
 * Checks each format, also with lengths that are negative or have more units than it shows.
 */
import { formatTimespan, TimespanFormat } from './timespan';
import { DAY, HOUR, MINUTE, SECOND } from './time-units';

const { MM_SS, HH_MM_SS, DD_HH_MM_SS, DAYS_HOURS_MINUTES } = TimespanFormat;

// `MM_SS` drops the full hour and does not count it as 60 minutes. In words, units that are zero
// are left out.
it.each([
  [HOUR + 2 * MINUTE + 5 * SECOND, MM_SS, '02:05'],
  [HOUR + 2 * MINUTE + 5 * SECOND, HH_MM_SS, '01:02:05'],
  [DAY + HOUR + MINUTE + SECOND, DD_HH_MM_SS, '01:01:01:01'],
  [-SECOND, MM_SS, '00:00'],
  [2 * DAY + 5 * MINUTE, DAYS_HOURS_MINUTES, '2 days 5 minutes'],
  [HOUR, DAYS_HOURS_MINUTES, '1 hour'],
])('%i ms as %s: "%s"', (duration, format, text) => {
  expect(formatTimespan(duration, format, 'en-US')).toBe(text);
});
