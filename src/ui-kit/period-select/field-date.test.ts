import { Clock } from '@core/time/clock';
import { TimedPeriod } from '@core/time/period.api';
import { dayIn, fieldDate, instantIn, minuteIn } from './field-date';

const clock = new Clock('Asia/Tokyo', 'en-GB');
const instant = new Date('2026-06-17T22:30Z');
const field = fieldDate(instant, clock);

it('shows what another clock shows, and is read by that clock', () => {
  expect([`${dayIn(field)}`, minuteIn(field)]).toEqual(['2026-06-18', 7 * 60 + 30]);
  expect(instantIn(field, field, clock)).toEqual(instant);
  expect(instantIn(field, null, clock)).toBeUndefined();
});

it('is no date to the compiler', () => {
  // @ts-expect-error clocks would shift it again
  clock.time(field);
  // @ts-expect-error it is another instant
  TimedPeriod.fromDates(field, field);
  // @ts-expect-error the same
  expect(field > instant).toBe(true);
  // @ts-expect-error a date shows the time of the device
  dayIn(instant);
});
