import { Day, type TimeOfDay } from '@core/time/day.api';
import { minuteAt } from '@core/time/home-zone';
import { AllDayPeriod, type Period, PeriodType, TimedPeriod } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import { addMinutes } from 'date-fns';

/** A time on the device's clock. */
interface EnteredTime extends TimeOfDay {
  /** The clock shows it for the second time in a night. */
  readonly isSecond?: boolean;
}

/**
 * What the user has entered as the time of a meeting, in the device's time zone. Whole days keep the times that were entered before, for
 * when the user switches back.
 */
export interface PeriodInputModel {
  readonly startDay: Day;
  readonly startTime: EnteredTime;
  /** The last day. A time that ends at midnight ends at the start of the next day. */
  readonly endDay: Day;
  readonly endTime: EnteredTime;
  /** `FULL_DAY` and `MULTI_DAY` both mean whole days, of any number. */
  readonly periodType: PeriodType;
}

const noDay = new Day(1970, 0, 1);
const usualTimes = { startTime: { hour: 9, minute: 0 }, endTime: { hour: 10, minute: 0 } };

export const EMPTY_PERIOD_INPUT_MODEL: PeriodInputModel = { startDay: noDay, endDay: noDay, ...usualTimes, periodType: PeriodType.TIME };

export function isEmptyPeriodInputModel({ startDay }: PeriodInputModel): boolean {
  return startDay.equals(noDay);
}

export function isFullDayInput({ periodType }: PeriodInputModel): boolean {
  return periodType === PeriodType.FULL_DAY || periodType === PeriodType.MULTI_DAY;
}

/** For the switch between whole days and times. */
export function withFullDay(value: PeriodInputModel, isFullDay: boolean): PeriodInputModel {
  if (isFullDay === isFullDayInput(value)) return value;
  if (isEmptyPeriodInputModel(value)) return { ...value, periodType: isFullDay ? PeriodType.MULTI_DAY : PeriodType.TIME };
  if (isFullDay) return { ...value, endDay: convertPeriodInputToPeriodModel(value).endDay, periodType: PeriodType.MULTI_DAY };

  const start = instantOf(value.startDay, value.startTime);
  const end = instantOf(value.endDay, value.endTime);
  // What ends before it starts went on until midnight, or into the night.
  const later = instantOf(value.endDay.nextDay(), value.endTime);
  return convertPeriodToPeriodInputModel(TimedPeriod.fromDates(start, end > start ? end : later));
}

export function convertPeriodInputToPeriodModel(value: PeriodInputModel): Period {
  const { startDay, startTime, endDay, endTime } = value;
  if (isFullDayInput(value)) return AllDayPeriod.fromDays(startDay, endDay);
  return TimedPeriod.fromDates(instantOf(startDay, startTime), instantOf(endDay, endTime));
}

export function convertPeriodToPeriodInputModel(period: Period): PeriodInputModel {
  const { start, end, startDay, endDay } = period;
  if (!period.isTimed) return { startDay, endDay, ...usualTimes, periodType: PeriodType.MULTI_DAY };
  return {
    startDay,
    startTime: timeOfDay(start),
    endDay: Day.fromDate(end),
    endTime: timeOfDay(end),
    periodType: PeriodType.TIME,
  };
}

/** In minutes; a whole day counts 1,440. */
export function getExactDuration(value: PeriodInputModel): number {
  return convertPeriodInputToPeriodModel(value).duration;
}

/** Keeps the start. Whole days are never shorter than one. */
export function withDuration(value: PeriodInputModel, minutes: number): PeriodInputModel {
  if (isFullDayInput(value)) return { ...value, endDay: Day.makeFutureDay(value.startDay, Math.max(0, Math.round(minutes / 1440) - 1)) };
  const end = addMinutes(instantOf(value.startDay, value.startTime), minutes);
  return { ...value, endDay: Day.fromDate(end), endTime: timeOfDay(end) };
}

export function instantOf(day: Day, { hour, minute, isSecond }: EnteredTime): Date {
  const time = hour * 60 + minute;
  const first = day.instantAt(time);
  return isSecond ? day.instantAt(time, undefined, first) : first;
}

export function timeOfDay(instant: Date): EnteredTime {
  const minute = minuteAt(instant);
  const time = { hour: Math.floor(minute / 60), minute: minute % 60 };
  const isSecond = instant.getTime() - instantOf(Day.fromDate(instant), time).getTime() >= MINUTE;
  return isSecond ? { ...time, isSecond } : time;
}
