/*
 * Turns calendar entries into one iCalendar file. Each entry becomes a VEVENT inside a single
 * VCALENDAR, with its HTML description reduced to plain text first. The pieces are joined with
 * nothing between them, so contentLine has to end its own lines.
 */
import { calendarTimes, utcTime } from '../../../src/core/files/calendar-times';
import { contentLine } from '../../../src/core/files/content-line';
import type { PeriodJson } from '../../../src/core/time/period.api';
import { clock } from '../../server/clock';
import type { SentFile } from '../../server/send-file';

export interface CalendarEntry {
  /** Programs replace an entry that they already have by the new one with its id. */
  readonly id: string;
  readonly period: PeriodJson;
  readonly title: string;
  readonly place: string;
  /** HTML. */
  readonly description: string;
  readonly status: 'CONFIRMED' | 'TENTATIVE' | 'CANCELLED';
}

export function calendarFile(entries: readonly CalendarEntry[]): SentFile {
  const events = entries.flatMap(({ id, period, title, place, description, status }) => [
    contentLine('BEGIN', 'VEVENT'),
    contentLine('UID', `${id}@mivora.test`),
    contentLine('DTSTAMP', utcTime(clock.now())),
    ...calendarTimes(period),
    contentLine('SUMMARY', title),
    contentLine('LOCATION', place),
    contentLine('DESCRIPTION', plain(description)),
    contentLine('STATUS', status),
    contentLine('END', 'VEVENT'),
  ]);
  const head = [contentLine('BEGIN', 'VCALENDAR'), contentLine('VERSION', '2.0'), contentLine('PRODID', '-//Mivora//Sample backend//EN')];
  const content = [...head, ...events, contentLine('END', 'VCALENDAR')].join('');
  return { name: 'calendar.ics', type: 'text/calendar; charset=utf-8', content };
}

/**
 * An entity missing here, such as &euro;, stays as written.
 */
const entities: Readonly<Record<string, string>> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'", nbsp: ' ' };

/**
 * The order matters: breaks and paragraph ends become newlines before the tags go, and entities
 * are decoded after that, so an escaped &lt; is not taken for the start of a tag. The lookahead
 * adds no blank line after a paragraph that ends the text.
 */
function plain(html: string): string {
  return html
    .replace(/<br\b[^>]*>/g, '\n')
    .replace(/<\/p>(?=.)/gs, '\n\n')
    .replace(/<[^>]*>/g, '')
    .replace(/&([#\w]+);/g, (whole, name: string) => entities[name] ?? whole)
    .trim();
}
