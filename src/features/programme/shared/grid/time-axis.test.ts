/*
 * Checks how the axis rounds its ends to whole steps, spans several periods, copes with none and
 * places a period. The times are made with a clock that is five and a half hours ahead of UTC, so
 * rounding to the hours of UTC would fail.
 */
import { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { addSeconds } from 'date-fns';
import { TimeAxis } from './time-axis';

describe('TimeAxis', () => {
  /** The device is elsewhere, and its hours begin at other times. */
  const clock = new Clock('Asia/Kolkata', 'en-GB');
  // Counts from the start of the day, so `at(24)` is the midnight that ends it.
  const at = (hour: number, minute = 0, second = 0) => addSeconds(clock.instantAt(new Day(2026, 6, 3), hour * 60 + minute), second);
  const period = (start: Date, end: Date) => TimedPeriod.fromDates(start, end);

  // With steps of 60, 9:15 goes back to 9:00 and 11:40 on to 12:00. An end on a step stays, but
  // one second more, as in 11:00:01, adds a whole step.
  it.each([
    [60, at(9, 15), at(11, 40), at(9), at(12)],
    [30, at(9, 15), at(11, 40), at(9), at(12)],
    [30, at(9, 45), at(11, 10), at(9, 30), at(11, 30)],
    [60, at(9), at(11), at(9), at(11)],
    [60, at(9, 0, 30), at(11, 0, 1), at(9), at(12)],
    [60, at(9), at(23, 30), at(9), at(24)],
  ])('in steps of %s minutes goes from %s until %s', (minutes, start, end, first, last) => {
    expect(TimeAxis.over([period(start, end)], minutes, clock)).toMatchObject({ roundedFirst: first, roundedLast: last });
  });

  it('covers all periods', () => {
    // Neither period has both ends of the axis: the second starts first, and the first ends last.
    const periods = [period(at(10), at(13)), period(at(9), at(12))];
    expect(TimeAxis.over(periods, 60, clock)).toMatchObject({ minDate: at(9), maxDate: at(13) });
  });

  it('is empty without periods', () => {
    const { roundedFirst, roundedLast } = TimeAxis.over([], 60, clock);
    expect(roundedFirst).toEqual(roundedLast);
  });

  it('places a period by its start and its length', () => {
    const axis = TimeAxis.over([period(at(9), at(12))], 60, clock);
    // From 9:00 in steps of an hour, 15 minutes are 0.25 and 90 minutes are 1.5.
    expect(axis.placeOf(period(at(9, 15), at(10, 45)))).toEqual({ position: 0.25, length: 1.5 });
  });
});
