import { Clock } from '../../src/core/time/clock';
import { Day } from '../../src/core/time/day.api';
import type { World } from '../world';
import { timeOfNumber } from './sheet-cells';

function zoneOf({ event }: World, orgId: string): string {
  return event.get(orgId)?.timezone || 'UTC';
}

/** "2026-07-04 10:45", in the event's time zone. */
export function sheetTime(instant: number, world: World, orgId: string): string {
  const timeZone = zoneOf(world, orgId);
  return new Date(instant).toLocaleString('sv', { timeZone, dateStyle: 'short', timeStyle: 'short' });
}

/** Whether it is in the second of two equal hours, which a sheet does not tell apart. */
export function isSecondHour(instant: number, world: World, orgId: string): boolean {
  return new Clock(zoneOf(world, orgId), 'en').isSecond(new Date(instant));
}

const written = /^(\d+)([-./])(\d+)\2(\d+),?[ T]+(\d+):(\d\d)(?::00)?(?: ?([ap])m)?$/i;

/** Whether the file of the cells writes "4/13/2027", or "13/4/2027". Undefined if it does not tell. */
export function isMonthFirst(cells: Iterable<string>): boolean | undefined {
  for (const cell of cells) {
    const [, first, separator, second] = written.exec(cell) ?? [];
    if (separator === '/' && Number(second) > 12) return true;
    if (separator === '/' && Number(first) > 12) return false;
  }
  return undefined;
}

/**
 * Reads "2027-04-03 09:00", "03.04.2027 09:00", "4/3/2027 9:00 AM" and "46480.375". UNCLEAR if that is no time, or can be on two days, and SKIPPED if
 * it is in the hour that a night leaves out. Of an hour that comes twice, the first is meant, or the first after `after`.
 */
export function readSheetTime(
  text: string,
  monthFirst: boolean | undefined,
  world: World,
  orgId: string,
  after?: number,
): number | 'UNCLEAR' | 'SKIPPED' {
  const [, first = '', separator, second = '', third = '', hours, minutes, half] = written.exec(timeOfNumber(text) ?? text) ?? [];
  if (separator === '/' && monthFirst === undefined && Number(first) !== Number(second)) return 'UNCLEAR';
  const parts =
    separator === '-' ? [first, second, third] : separator === '/' && monthFirst ? [third, first, second] : [third, second, first];
  const [year = NaN, month = NaN, day = NaN] = parts.map(Number);
  const hour = half ? (Number(hours) % 12) + (half.toLowerCase() === 'p' ? 12 : 0) : Number(hours);
  const date = new Day(year, month - 1, day);
  const minute = 60 * hour + Number(minutes);
  // The calendar would go on from 31 April to 1 May.
  const isOnClock = date.year === year && date.month === month - 1 && date.day === day && hour < 24 && Number(minutes) < 60;
  if (!isOnClock) return 'UNCLEAR';
  const clock = new Clock(zoneOf(world, orgId), 'en');
  const instant = clock.instantAt(date, minute, after === undefined ? undefined : new Date(after));
  return clock.minute(instant) === minute ? instant.getTime() : 'SKIPPED';
}
