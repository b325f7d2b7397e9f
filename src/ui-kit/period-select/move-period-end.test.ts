/*
 * Checks that a new end keeps a period's start or, if it comes before that, moves the start along,
 * over a night that leaves out an hour. Days and hours are counted from the day of that change, in
 * two zones.
 */
import { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, TimedPeriod } from '@core/time/period.api';
import { movePeriodEnd } from './move-period-end';

/** Clocks go from 2:00 to 3:00 on this day. */
describe.each([
  ['Europe/Berlin', new Day(2027, 2, 28)],
  ['America/New_York', new Day(2027, 2, 14)],
])('movePeriodEnd in %s', (zone, change) => {
  // `at` makes dates by the device's clock, which therefore has to agree with `clock`.
  beforeEach(() => vi.stubEnv('TZ', zone));
  afterEach(() => vi.unstubAllEnvs());

  const clock = new Clock(zone, 'en-US');
  const day = (days: number) => Day.makeFutureDay(change, days);
  const at = (days: number, hour: number) => new Date(change.year, change.month, change.day + days, hour);

  it('keeps the start, or else the length', () => {
    const fiveHours = TimedPeriod.fromStartDate(at(0, 9), 300);
    expect(movePeriodEnd(fiveHours, at(0, 10), clock)).toEqual(TimedPeriod.fromDates(at(0, 9), at(0, 10)));
    // From 22:00 to 4:00 are five hours in this night.
    expect(movePeriodEnd(fiveHours, at(0, 4), clock)).toEqual(TimedPeriod.fromDates(at(-1, 22), at(0, 4)));
  });

  it('keeps the opening time of what lasts several days', () => {
    const fair = TimedPeriod.fromDates(at(2, 9), at(4, 18));
    // The end goes back three days, from day 4 to day 1, and so does the start, from day 2 to day
    // -1, still at 9:00 although day 0 has only 23 hours.
    expect(movePeriodEnd(fair, at(1, 18), clock)).toEqual(TimedPeriod.fromDates(at(-1, 9), at(1, 18)));
  });

  it('does the same with whole days', () => {
    const twoDays = AllDayPeriod.fromDays(day(1), day(2));
    expect(movePeriodEnd(twoDays, at(4, 0), clock)).toEqual(AllDayPeriod.fromDays(day(1), day(4)));
    expect(movePeriodEnd(twoDays, at(0, 0), clock)).toEqual(AllDayPeriod.fromDays(day(-1), day(0)));
  });
});
