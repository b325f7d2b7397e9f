/*
 * Checks how `TimeAxis` rounds its ends outward to whole steps, which span it takes from lectures
 * and bounds, and how it turns a period into a position and a length. The dates are built in the
 * device's local time, which is also what the rounding reads.
 */
import { TimedPeriod } from '@core/time/period.api';
import { type RoundMode, TimeAxis } from './time-axis';

describe('TimeAxis', () => {
  // Month 6 is July, as months count from 0. Hour 24 rolls over to midnight of the next day, which
  // is what 23:30 rounds up to.
  const at = (hour: number, minute = 0, second = 0) => new Date(2026, 6, 3, hour, minute, second);
  const lecture = (start: Date, end: Date) => ({ localized: TimedPeriod.fromDates(start, end) });

  // Seconds count too: one second past 11:00 moves the end to 12:00, whereas a time exactly on a
  // step stays put.
  it.each<[RoundMode, Date, Date, Date, Date]>([
    ['HOUR', at(9, 15), at(11, 40), at(9), at(12)],
    ['MIN_30', at(9, 15), at(11, 40), at(9), at(12)],
    ['MIN_30', at(9, 45), at(11, 10), at(9, 30), at(11, 30)],
    ['HOUR', at(9), at(11), at(9), at(11)],
    ['HOUR', at(9, 0, 30), at(11, 0, 1), at(9), at(12)],
    ['HOUR', at(9), at(23, 30), at(9), at(24)],
  ])('in steps of %s goes from %s until %s', (mode, start, end, first, last) => {
    expect(TimeAxis.fromLectures([lecture(start, end)], mode)).toMatchObject({ roundedFirst: first, roundedLast: last });
  });

  it('covers all lectures, and the bounds', () => {
    const lectures = [lecture(at(10), at(13)), lecture(at(9), at(12))];
    expect(TimeAxis.fromLectures(lectures, 'HOUR')).toMatchObject({ minDate: at(9), maxDate: at(13) });
    expect(TimeAxis.fromLectures(lectures, 'HOUR', TimedPeriod.fromDates(at(11), at(18)))).toMatchObject({
      minDate: at(9),
      maxDate: at(18),
    });
  });

  it('is empty without lectures', () => {
    const { minDate, maxDate } = TimeAxis.fromLectures([], 'MIN_30');
    expect(minDate).toEqual(maxDate);
  });

  it('places a lecture by its start and its length', () => {
    const axis = TimeAxis.fromLectures([lecture(at(9), at(12))], 'HOUR');
    // The axis begins at 9:00, so 9:15 lies 15 / 60 = 0.25 hours in, and 9:15 to 10:45 lasts 1.5
    // hours.
    expect(axis.period(lecture(at(9, 15), at(10, 45)).localized)).toEqual({ start: 0.25, diameter: 1.5 });
  });
});
