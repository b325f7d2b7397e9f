import { addMinutes } from 'date-fns';
import { DateTimeRange, type DateTimeRangeJson, DateTimeRangeSet } from '@core/time/date-time-range.api';
import { FlagSet } from '@core/values/flag-set';
import type { EventType } from './event-type';
import { count, flag, object, text, texts, translated, type ValueOf, withSource } from '../json-fields';

/** The meetings that can be booked with exhibitors: at their booth, or by phone. */
export const meetingSlotConfig = (eventType: EventType) =>
  object(
    {
      isEnabled: flag,
      times: (json?: readonly DateTimeRangeJson[]) => DateTimeRangeSet.fromJson(json),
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
    (config) => {
      const timeSlots = () => new DateTimeRangeSet(config.times.ranges.flatMap((range) => slots(range, config.duration, config.pad)));
      return {
        eventType,
        ticketsWhitelistSet: FlagSet.fromArray(config.ticketsWhitelist),
        sponsorsWhitelistSet: FlagSet.fromArray(config.sponsorsWhitelist),
        exhibitorsWhitelistSet: FlagSet.fromArray(config.exhibitorsWhitelist),
        timeSlots,
        /** The slots that overlap the range; those that only touch it are left out. */
        sliceTimeSlots: (range: DateTimeRange) => new DateTimeRangeSet(timeSlots().ranges.filter((slot) => slot.interiorIntersects(range))),
      };
    },
  );
export type MeetingSlotConfig = ValueOf<ReturnType<typeof meetingSlotConfig>>;

function slots({ start, end }: DateTimeRange, duration: number, pad: number): DateTimeRange[] {
  const result: DateTimeRange[] = [];
  let slot = DateTimeRange.fromDuration(start, duration);
  while (duration > 0 && slot.end <= end) {
    result.push(slot);
    slot = DateTimeRange.fromDuration(addMinutes(slot.end, pad), duration);
  }
  return result;
}
