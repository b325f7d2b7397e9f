import { type Period, TimedPeriod } from '@core/time/period.api';
import { Day } from '@core/time/day.api';
import { MINUTE } from '@core/time/time-units';
import type { MeetingSlotConfig } from '@repositories/organization/meeting-slot-config';

/** A day on which the event lets exhibitors meet visitors. */
export interface RosterDay {
  readonly day: Day;
  /** In their order. Each has another start. */
  readonly slots: readonly TimedPeriod[];
}

/**
 * The event's slots, and what was opened or booked before organisers have changed them: a time that is still open, and the first meeting that
 * falls into none.
 */
export function rosterTimes(
  config: Pick<MeetingSlotConfig, 'timeSlots' | 'duration' | 'pad'>,
  opened: readonly Date[],
  booked: readonly Period[],
): readonly TimedPeriod[] {
  const times = [...config.timeSlots()];
  for (const time of opened)
    if (!times.some(({ start }) => start.getTime() === time.getTime())) times.push(TimedPeriod.fromStartDate(time, config.duration));
  for (const { start, end } of booked)
    if (!times.some((slot) => fallsInto(slot, config, start))) times.push(TimedPeriod.fromDates(start, end));
  return times;
}

/** A slot belongs to the day on which it starts, in the event's time zone. */
export function rosterDays(times: readonly TimedPeriod[], zone: string): readonly RosterDay[] {
  const slots = new Map(times.map((slot) => [slot.start.getTime(), slot]));
  const days = new Map<number, { day: Day; slots: TimedPeriod[] }>();
  for (const [, slot] of [...slots].sort(([a], [b]) => a - b)) {
    const day = Day.fromDate(slot.start, zone);
    const held = days.get(day.key);
    if (held) held.slots.push(slot);
    else days.set(day.key, { day, slots: [slot] });
  }
  return [...days.values()];
}

/** The day to begin with: the first one that is not over, else the first one. */
export function firstDay(days: readonly RosterDay[], now: Date): RosterDay | undefined {
  return days.find(({ slots }) => slots.some(({ end }) => end > now)) ?? days[0];
}

/** Where an instant lies in the rows of a day: 1.5 is the middle of the second row, pause included. */
export function rowAt(slots: readonly TimedPeriod[], config: Pick<MeetingSlotConfig, 'duration' | 'pad'>, instant: Date): number {
  const step = stepOf(config);
  const index = slots.findIndex(({ start }) => instant.getTime() < start.getTime() + step);
  const slot = slots[index];
  return slot ? index + Math.max(0, instant.getTime() - slot.start.getTime()) / step : slots.length;
}

/** Whether something that starts then belongs to a slot, or to the pause after it. */
export function fallsInto(slot: TimedPeriod, config: Pick<MeetingSlotConfig, 'duration' | 'pad'>, start: Date): boolean {
  const passed = start.getTime() - slot.start.getTime();
  return passed === 0 || (passed > 0 && passed < stepOf(config));
}

/** From the start of one slot to that of the next. */
function stepOf({ duration, pad }: Pick<MeetingSlotConfig, 'duration' | 'pad'>): number {
  return (duration + pad) * MINUTE;
}
