/*
 * Writes instants as the minutes on an event's clock and reads such texts back into instants.
 */
import { TZDate } from '@date-fns/tz';
import type { World } from '../../world';

/** "2026-07-04 10:45", in the event's time zone. */
export function sheetTime(instant: number, { event }: World, orgId: string): string {
  const timeZone = event.get(orgId)?.timezone ?? undefined;
  return new Date(instant).toLocaleString('sv', { timeZone, dateStyle: 'short', timeStyle: 'short' });
}

/** NaN for a text that `sheetTime` does not write. */
export function readSheetTime(text: string, { event }: World, orgId: string): number {
  const [, ...parts] = /^(\d{4})-(\d\d)-(\d\d)[ T](\d\d):(\d\d)(?::00)?$/.exec(text) ?? [];
  const [year = NaN, month = NaN, day, hour, minute] = parts.map(Number);
  // Months count from 0 here, so "07" becomes 6. Without a match `year` and `month` stay NaN,
  // which makes the whole time NaN.
  return new TZDate(year, month - 1, day!, hour!, minute!, event.get(orgId)?.timezone ?? 'UTC').getTime();
}
