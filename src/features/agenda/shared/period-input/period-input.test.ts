import { AllDayPeriod, type Period, TimedPeriod } from '@core/time/period.api';
import { periodOn } from '@core/time/period.testing';
import { Day } from '@core/time/day.api';
import { addMinutes } from 'date-fns';
import {
  EMPTY_PERIOD_INPUT_MODEL,
  getExactDuration,
  isEmptyPeriodInputModel,
  convertPeriodToPeriodInputModel as toInput,
  convertPeriodInputToPeriodModel as toPeriod,
  withDuration,
  withFullDay,
} from './period-input';

/** On the first day, clocks go from 2:00 to 3:00; on the other one, they go back. */
describe.each([
  ['Europe/Berlin', '2027-03-28', '2027-10-31'],
  ['America/New_York', '2027-03-14', '2027-11-07'],
])('The input for a period in %s', (zone, change, changeBack) => {
  let day: Day;
  /** From 22:00 to 9:00. */
  let night: Period;

  beforeEach(() => {
    vi.stubEnv('TZ', zone);
    day = Day.fromString(change);
    night = TimedPeriod.fromStartDate(new Date(day.year, day.month, day.day - 1, 22), 600);
  });
  afterEach(() => vi.unstubAllEnvs());

  it('shows the clock, and measures the time that passes', () => {
    const input = toInput(night);
    expect(input).toMatchObject({ startTime: { hour: 22, minute: 0 }, endDay: day, endTime: { hour: 9, minute: 0 } });
    expect(getExactDuration(input)).toBe(600);
    expect(toPeriod(input)).toEqual(night);
    expect(withDuration(input, 300).endTime).toEqual({ hour: 4, minute: 0 });
  });

  it('keeps each time of a night in which an hour comes twice', () => {
    const midnight = Day.fromString(changeBack).startDate();
    const periods = Array.from({ length: 9 }, (_, i) => TimedPeriod.fromStartDate(addMinutes(midnight, 30 * i), 30));
    expect(periods.map((it) => toPeriod(toInput(it)))).toEqual(periods);
    expect(periods.map((it) => toPeriod(withFullDay(withFullDay(toInput(it), true), false)))).toEqual(periods);
  });

  it('counts whole days', () => {
    const input = toInput(AllDayPeriod.fromDays(day.previousDay(), day));
    expect(getExactDuration(input)).toBe(2 * 1440);
    expect(toPeriod(withDuration(input, 3 * 1440))).toEqual(AllDayPeriod.fromDays(day.previousDay(), day.nextDay()));
    expect(toPeriod(withDuration(input, 60))).toEqual(AllDayPeriod.fromDays(day.previousDay()));
  });

  it('switches to whole days and back to the same times', () => {
    const days = withFullDay(toInput(night), true);
    expect(toPeriod(days)).toEqual(AllDayPeriod.fromDays(day.previousDay(), day));
    expect(toPeriod(withFullDay(days, false))).toEqual(night);
  });
});

describe('The switch to whole days', () => {
  let day: Day;
  beforeEach(() => (day = new Day(2026, 5, 17)));

  it('counts an evening until midnight as one day, and returns to all of it', () => {
    const days = withFullDay(toInput(periodOn(day, 20, 0, 240)), true);
    expect(toPeriod(days)).toEqual(AllDayPeriod.fromDays(day));
    expect(toPeriod(withFullDay(days, false))).toEqual(periodOn(day, 20, 0, 240));
  });

  it('offers working hours for days that had no times, and leaves an empty input empty', () => {
    expect(toPeriod(withFullDay(toInput(AllDayPeriod.fromDays(day)), false))).toEqual(periodOn(day, 9, 0, 60));
    expect(isEmptyPeriodInputModel(withFullDay(EMPTY_PERIOD_INPUT_MODEL, true))).toBe(true);
  });
});
