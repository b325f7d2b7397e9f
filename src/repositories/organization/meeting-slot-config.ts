import { addMinutes } from 'date-fns';
import { type Period, TimedPeriod } from '@core/time/period.api';
import type { EventType } from './event-type';
import { count, flag, list, object, text, texts, translated, type ValueOf, withSource } from '../json-fields';

export interface SlotRules {
  readonly times: readonly Period[];
  readonly duration: number;
  readonly pad: number;
}

/** The meetings that can be booked with exhibitors: at their booth, or by phone. */
export const meetingSlotConfig = (eventType: EventType) =>
  object(
    {
      isEnabled: flag,
      times: list(TimedPeriod.fromJson),
      /** The length of a slot, in minutes. */
      duration: (json = 5) => json,
      /** The break between two slots, in minutes. */
      pad: count,
      /** How many slots an exhibitor gets to begin with. */
      defaultSlots: count,
      /** The exhibitor need not confirm. */
      autoConfirm: (json = true) => json,
      isConfigLocked: flag,
      /** A question to the person who books. */
      ...translated({ question: text }),
      isAnswerRequired: withSource(flag, (json = true) => json),
      /** The categories of tickets whose holders may book. Without any, everybody may. */
      ticketsWhitelist: texts,
      /** The categories of those that take meetings; see `isBoothMeetingOffered`. */
      sponsorsWhitelist: texts,
      exhibitorsWhitelist: texts,
    },
    (config) => ({ eventType, timeSlots: () => timeSlots(config) }),
  );
export type MeetingSlotConfig = ValueOf<ReturnType<typeof meetingSlotConfig>>;

/** When such meetings can begin and end. */
export function timeSlots({ times, duration, pad }: SlotRules): readonly TimedPeriod[] {
  return times.flatMap((time) => slots(time, duration, pad));
}

function slots({ start, end }: Period, duration: number, pad: number): readonly TimedPeriod[] {
  const result: TimedPeriod[] = [];
  let slot = TimedPeriod.fromStartDate(start, duration);
  while (duration > 0 && slot.end <= end) {
    result.push(slot);
    slot = TimedPeriod.fromStartDate(addMinutes(slot.end, pad), duration);
  }
  return result;
}
