/*
 * Checks how slots are cut from the times of a booth config, read from JSON with two ranges of one
 * hour and pauses of 5 minutes; the cases differ in the duration alone.
 */
import { TimedPeriod } from '@core/time/period.api';
import { EventType } from './event-type';
import { meetingSlotConfig } from './meeting-slot-config';

describe('meeting slots', () => {
  const time = (hour: number, minute = 0) => new Date(2026, 0, 1, hour, minute);
  const range = (start: Date, end: Date) => TimedPeriod.fromDates(start, end);
  const config = (duration: number) =>
    meetingSlotConfig(EventType.BOOTH)(
      { duration, pad: 5, times: [range(time(9), time(10)).toJson(), range(time(14), time(15)).toJson()] },
      'expo',
    );
  const starts = (slots: readonly TimedPeriod[]) => slots.map(({ start }) => `${start.getHours()}:${start.getMinutes()}`);

  it('lie wholly in the times, with pauses', () => {
    // After 9:00 to 9:25 and 9:30 to 9:55, a third slot would end at 10:25, past 10:00, so
    // counting starts afresh at 14:00.
    expect(starts(config(25).timeSlots())).toEqual(['9:0', '9:30', '14:0', '14:30']);
    expect(config(25).timeSlots().at(-1)!.end).toEqual(time(14, 55));
    // The loop that adds slots runs for a positive duration only.
    expect(starts(config(0).timeSlots())).toEqual([]);
  });
});
