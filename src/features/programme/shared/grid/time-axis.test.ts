import { TimedPeriod } from '@core/time/period.api';
import { TimeAxis } from './time-axis';

describe('TimeAxis', () => {
  const at = (hour: number, minute = 0, second = 0) => new Date(2026, 6, 3, hour, minute, second);
  const lecture = (start: Date, end: Date) => ({ localized: TimedPeriod.fromDates(start, end) });

  it.each([
    [60, at(9, 15), at(11, 40), at(9), at(12)],
    [30, at(9, 15), at(11, 40), at(9), at(12)],
    [30, at(9, 45), at(11, 10), at(9, 30), at(11, 30)],
    [60, at(9), at(11), at(9), at(11)],
    [60, at(9, 0, 30), at(11, 0, 1), at(9), at(12)],
    [60, at(9), at(23, 30), at(9), at(24)],
  ])('in steps of %s minutes goes from %s until %s', (minutes, start, end, first, last) => {
    expect(TimeAxis.fromLectures([lecture(start, end)], minutes)).toMatchObject({ roundedFirst: first, roundedLast: last });
  });

  it('covers all lectures, and the bounds', () => {
    const lectures = [lecture(at(10), at(13)), lecture(at(9), at(12))];
    expect(TimeAxis.fromLectures(lectures, 60)).toMatchObject({ minDate: at(9), maxDate: at(13) });
    expect(TimeAxis.fromLectures(lectures, 60, TimedPeriod.fromDates(at(11), at(18)))).toMatchObject({
      minDate: at(9),
      maxDate: at(18),
    });
  });

  it('is empty without lectures', () => {
    const { minDate, maxDate } = TimeAxis.fromLectures([], 30);
    expect(minDate).toEqual(maxDate);
  });

  it('places a lecture by its start and its length', () => {
    const axis = TimeAxis.fromLectures([lecture(at(9), at(12))], 60);
    expect(axis.placeOf(lecture(at(9, 15), at(10, 45)).localized)).toEqual({ position: 0.25, length: 1.5 });
  });
});
