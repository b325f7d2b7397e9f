import { Clock } from '@core/time/clock';
import { TimedPeriod } from '@core/time/period.api';
import { dayIn, fieldDate, instantIn, textIn } from './field-date';

const tokyo = new Clock('Asia/Tokyo', 'en-GB');

it.each([
  ['Asia/Tokyo', '2026-06-17T22:30Z', '2026-06-18T07:30'],
  ['Europe/Berlin', '2027-03-14T01:30Z', '2027-03-14T02:30'], // New York has no such time on that day
  ['Europe/Berlin', '2027-10-31T01:30Z', '2027-10-31T02:30'], // for the second time
])('shows in New York what a clock in %s shows at %s, and is read by that clock', (zone, time, text) => {
  vi.stubEnv('TZ', 'America/New_York');
  const [clock, instant] = [new Clock(zone, 'en-GB'), new Date(time)];
  const field = fieldDate(instant, clock);
  expect(textIn(field, 'datetime-local')).toBe(text);
  expect(instantIn(field, field, clock)).toEqual(instant);
  expect(instantIn(field, null, clock)).toBeUndefined();
  vi.unstubAllEnvs();
});

it('is no date to the compiler', () => {
  const instant = new Date('2026-06-17T22:30Z');
  const field = fieldDate(instant, tokyo);
  // @ts-expect-error clocks would shift it again
  tokyo.time(field);
  // @ts-expect-error it is another instant
  TimedPeriod.fromDates(field, field);
  // @ts-expect-error the same
  expect(field > instant).toBe(true);
  // @ts-expect-error a date shows the time of the device
  dayIn(instant);
});
