import { DateTimeRange, type DateTimeRangeSet } from '@core/time/date-time-range.api';
import { EventType } from './event-type';
import { meetingSlotConfig } from './meeting-slot-config';

describe('meeting slots', () => {
  const time = (hour: number, minute = 0) => new Date(2026, 0, 1, hour, minute);
  const range = (start: Date, end: Date) => new DateTimeRange(start, end);
  const config = (duration: number) =>
    meetingSlotConfig(EventType.BOOTH)(
      { duration, pad: 5, times: [range(time(9), time(10)).toJson(), range(time(14), time(15)).toJson()] },
      'expo',
    );
  const starts = ({ ranges }: DateTimeRangeSet) => ranges.map(({ start }) => `${start.getHours()}:${start.getMinutes()}`);

  it('lie wholly in the times, with pauses', () => {
    expect(starts(config(25).timeSlots())).toEqual(['9:0', '9:30', '14:0', '14:30']);
    expect(config(25).timeSlots().upperBound).toEqual(time(14, 55));
    expect(starts(config(0).timeSlots())).toEqual([]);
  });

  it('are found for a range that they overlap', () => {
    expect(starts(config(25).sliceTimeSlots(range(time(9, 25), time(14, 10))))).toEqual(['9:30', '14:0']);
  });
});
