/*
 * Checks the brief texts for past times in two languages, and that the cached texts of periods are
 * not mixed up.
 */
import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TimedPeriod } from './period.api';
import { ReferenceDate } from './reference-date';
import { TimeFormatService } from './time-format.service';

// Mar 5 at midnight is six calendar days back and still gives the weekday; one minute earlier it
// is seven, and the date appears.
it.each([
  ['2026-03-11T08:02', '08:02', '8:02 AM'],
  ['2026-03-11T10:31', '10:31', '10:31 AM'], // written by a clock that is ahead
  ['2026-03-10T23:59', 'Di', 'Tue'],
  ['2026-03-05T00:00', 'Do', 'Thu'],
  ['2026-03-04T23:59', '4. März', 'Mar 4'],
  ['2025-12-31T12:00', '31.12.25', '12/31/25'],
])('says briefly when %s was: %s', (time, german, english) => {
  const now = new ReferenceDate(new Date('2026-03-11T10:30'));
  const format = (locale: string) => {
    // The service builds its formats when it is created, so each language needs a new module and a
    // new instance.
    TestBed.resetTestingModule().configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: locale }] });
    // English texts may have a narrow no-break space before "AM"; the table has a plain one.
    return TestBed.inject(TimeFormatService).formatPast(new Date(time), now).replace('\u202f', ' ');
  };
  expect([format('de'), format('en-US')]).toEqual([german, english]);
});

it('gives each period the text of its own times', () => {
  const format = TestBed.configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: 'de' }] }).inject(TimeFormatService);
  const text = (start: string, end: string) =>
    format.formatTimes(TimedPeriod.fromDates(new Date(start), new Date(end))).replace(/\s*–\s*/, '–');
  // The end of the pattern is open, as German may add "Uhr" after the range.
  expect(text('2026-03-11T10:00', '2026-03-11T10:45')).toMatch(/^10:00–10:45/);
  expect(text('2026-03-11T10:45', '2026-03-11T11:00')).toMatch(/^10:45–11:00/);
  // The same minutes on another day have the same cache key, 600 * 1440 + 645, and so share a
  // text.
  expect(text('2026-03-12T10:00', '2026-03-12T10:45')).toMatch(/^10:00–10:45/);
  // Across midnight the two times are formatted one by one, which keeps the dates out.
  expect(text('2026-03-11T10:45', '2026-03-12T10:00')).toBe('10:45–10:00');
});
