import { TZDate } from '@date-fns/tz';
import type { World } from '../world';
import { timeOfNumber } from './sheet-cells';

/** "2026-07-04 10:45", in the event's time zone. */
export function sheetTime(instant: number, { event }: World, orgId: string): string {
  const timeZone = event.get(orgId)?.timezone ?? undefined;
  return new Date(instant).toLocaleString('sv', { timeZone, dateStyle: 'short', timeStyle: 'short' });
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

/** Reads "2027-04-03 09:00", "03.04.2027 09:00", "4/3/2027 9:00 AM" and "46480.375". NaN if that is no time, or can be on two days. */
export function readSheetTime(text: string, monthFirst: boolean | undefined, world: World, orgId: string): number {
  const [, first = '', separator, second = '', third = '', hours, minutes, half] = written.exec(timeOfNumber(text) ?? text) ?? [];
  if (separator === '/' && monthFirst === undefined && Number(first) !== Number(second)) return NaN;
  const date =
    separator === '-' ? [first, second, third] : separator === '/' && monthFirst ? [third, first, second] : [third, second, first];
  const [year = NaN, month = NaN, day = NaN] = date.map(Number);
  const hour = half ? (Number(hours) % 12) + (half.toLowerCase() === 'p' ? 12 : 0) : Number(hours);
  const instant = new TZDate(year, month - 1, day, hour, Number(minutes), world.event.get(orgId)?.timezone ?? 'UTC').getTime();
  // The calendar would go on from 31 April to 1 May.
  const [, mm, dd, hh] = [year, month, day, hour].map((it) => `${it}`.padStart(2, '0'));
  return sheetTime(instant, world, orgId) === `${year}-${mm}-${dd} ${hh}:${minutes}` ? instant : NaN;
}
