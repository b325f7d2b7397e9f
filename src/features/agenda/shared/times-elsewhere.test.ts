/*
 * Checks the line that tells what time a meeting has in another place: when it appears, when it
 * includes the day, and how the place is named. The zones and the language are passed in, so the
 * results do not depend on the machine's own settings.
 */
import { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, TimedPeriod } from '@core/time/period.api';
import { timesElsewhere } from './times-elsewhere';

/**
 * The start is given in UTC, so it is the same instant on any machine.
 */
const at = (start: string, minutes = 30) => TimedPeriod.fromStartDate(new Date(start), minutes);

// In the row with Lagos the meeting starts at 1:30 in both places, but Berlin skips from 2:00 to
// 3:00 that night, so it ends there at 3:30 instead of 2:30.
it.each([
  ['the time in Berlin for somebody in New York', at('2026-06-17T10:00Z'), 'America/New_York', 'Europe/Berlin', '12:00 – 12:30 PM'],
  ['the time in New York for somebody in Berlin', at('2026-06-17T10:00Z'), 'Europe/Berlin', 'America/New_York', '6:00 – 6:30 AM'],
  ['the day too, if it is another one', at('2026-06-17T21:00Z'), 'Europe/Berlin', 'Asia/Tokyo', '18 Jun, 6:00 – 6:30 AM'],
  ['the hour that lies between only in these weeks', at('2026-03-28T11:00Z'), 'Europe/Berlin', 'Africa/Johannesburg', '1:00 – 1:30 PM'],
  [
    'both days of what lasts several, be it only here',
    ...([at('2026-06-17T18:00Z', 19 * 60), 'Europe/Berlin', 'Asia/Kolkata', 'Wed, 17 Jun, 11:30 PM – Thu, 18 Jun, 6:30 PM'] as const),
  ],
  [
    'the times of a night in which the clocks stop to agree',
    at('2026-03-29T00:30Z', 60),
    'Africa/Lagos',
    'Europe/Berlin',
    '1:30 – 3:30 AM',
  ],
  ['nothing where the clocks agree', at('2026-06-17T10:00Z'), 'Europe/Berlin', 'Africa/Johannesburg', undefined],
  ['nothing for whole days', AllDayPeriod.fromDays(new Day(2026, 5, 17)), 'Europe/Berlin', 'Asia/Tokyo', undefined],
  ['nothing for a place without a time zone', at('2026-06-17T10:00Z'), 'Europe/Berlin', '', undefined],
])('says %s', (_, period, here, zone, expected) => {
  const text = timesElsewhere(period, { zone, name: 'Ben' }, new Clock(here, 'en-US'));
  // The text contains no-break spaces, which are levelled to plain ones before comparing. An
  // undefined expectation stays undefined.
  expect(text?.replace(/\s/g, ' ')).toBe(expected && `Ben: ${expected}`);
});

it.each([
  ['in the language of the user', 'Europe/Lisbon', 'de-DE', 'Lissabon'],
  ['as it is called today, where the browser still has the former name', 'Asia/Calcutta', 'en-US', 'Kolkata'],
])('names the city %s', (_, zone, language, city) => {
  // No name is given, so the city has to come from the zone.
  const text = timesElsewhere(at('2026-06-17T10:00Z'), { zone }, new Clock('Europe/Berlin', language));
  expect(text?.split(':')[0]).toBe(city);
});
