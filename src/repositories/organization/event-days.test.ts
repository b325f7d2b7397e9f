/*
 * Checks which day counts as today for an event, whether the event is under way, and whether a
 * meeting lies on a day that the event lacks. Times are written as day and hour in June 2026 with
 * the offset +02:00, which is summer time in Berlin, the event's time zone.
 */
import { Period, PeriodCollection } from '@core/time/period.api';
import { eventToday, isLeftBehind, isUnderWay } from './event-days';
import { EventType } from './event-type';

const hours = (start: string, end: string) => ({ start: Date.parse(`2026-06-${start}+02:00`), end: Date.parse(`2026-06-${end}+02:00`) });
/**
 * Closed at midnight, so at 00:20 the new day has begun. At 22:30 it still counts as under way,
 * although it closed at 18:00.
 */
const fair = [hours('20T09:00', '20T18:00'), hours('21T09:00', '21T18:00')];
/**
 * Open at midnight, so the early hours belong to the 20th: 05:30 still gives 20, and 06:30 gives
 * 21.
 */
const night = [hours('20T18:00', '21T05:00')];
/**
 * Open across two midnights: 00:20 on the 21st belongs to the 20th, which is neither its first day
 * nor its last.
 */
const weekend = [hours('19T18:00', '21T12:00')];

it.each([
  ['before it opens', fair, '20T08:00', 20, false],
  ['while it is open', fair, '20T10:00', 20, true],
  ['in the evening', fair, '20T22:30', 20, true],
  ['at night', fair, '21T00:20', 21, false],
  ['after midnight of a night event', night, '21T00:20', 20, true],
  ['when that has just closed', night, '21T05:30', 20, true],
  ['in the second night of one', weekend, '21T00:20', 20, true],
  ['in the morning after it', night, '21T06:30', 21, false],
])('knows the day of an event, and whether that is under way: %s', (_, occurs, time, day, isOpen) => {
  const event = { occurs: PeriodCollection.fromJson(occurs), timezone: 'Europe/Berlin' };
  const now = new Date(`2026-06-${time}+02:00`);
  expect([eventToday(event, now).day, isUnderWay(event, now)]).toEqual([day, isOpen]);
});

// The fair has only the 20th and the 21st, so the 22nd is a day it lacks. That doesn't matter to a
// video call, which nobody attends on site.
it.each([
  ['at a booth on a day of the event', EventType.BOOTH, '20T10:00', false],
  ['at a booth on another day', EventType.BOOTH, '22T10:00', true],
  ['at a networking table on another day', EventType.VIP_SPOT, '22T10:00', true],
  ['in a video call on another day', EventType.PHONE_BOOTH, '22T10:00', false],
])('knows which meetings were left behind as the event moved: %s', (_, type, time, isLost) => {
  const event = { occurs: PeriodCollection.fromJson(fair), timezone: 'Europe/Berlin' };
  // Each meeting lasts half an hour: '22T10:00' ends at '22T10:30'.
  expect(isLeftBehind(type, Period.fromJson(hours(time, time.replace(':00', ':30'))), event)).toBe(isLost);
});
