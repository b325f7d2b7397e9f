import { TimedPeriod } from '@core/time/period.api';
import { ReferenceDate } from '@core/time/reference-date';
import { startTimes } from './start-times';

it('offers each start that is still to come once, the earliest first', () => {
  const at = (hour: number) => new Date(2026, 5, 1, hour);
  const ranges = [15, 11, 12, 13, 13].map((hour) => TimedPeriod.fromStartDate(at(hour), 45));
  expect(startTimes(ranges, new ReferenceDate(at(12)))).toEqual([at(13), at(15)]);
});
