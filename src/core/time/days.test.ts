/*
 * Checks which days a period covers in a time zone, how long a day lasts there, and how days are
 * named in English and German. The day service is created directly, as it injects nothing, while
 * the format service comes from Angular's injector, which gives it the locale.
 */
import { LOCALE_ID } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DayFormatService } from './day-format.service';
import { Day } from './day.api';
import { DayService } from './day.service';
import { AllDayPeriod, Period, TimedPeriod } from './period.api';
import { HOUR } from './time-units';

const march = (day: number) => new Day(2024, 2, day);
const timed = (start: string, end: string) => TimedPeriod.fromDates(new Date(start), new Date(end));

describe('DayService', () => {
  const days = new DayService();

  // The numbers are the first and last day in March. Berlin is one hour ahead, so 23:00 in UTC is
  // midnight there: as an end it still belongs to the 5th, but a period without length begins and
  // ends on the 6th.
  it.each<[string, Period, string, number[]]>([
    ['an evening until midnight', timed('2024-03-05T21:00Z', '2024-03-05T23:00Z'), 'Europe/Berlin', [5, 5]],
    ['a minute longer', timed('2024-03-05T21:00Z', '2024-03-05T23:01Z'), 'Europe/Berlin', [5, 6]],
    ['the same time in another zone', timed('2024-03-05T21:00Z', '2024-03-05T23:00Z'), 'Asia/Tokyo', [6, 6]],
    ['an instant at midnight', timed('2024-03-05T23:00Z', '2024-03-05T23:00Z'), 'Europe/Berlin', [6, 6]],
    ['whole days', AllDayPeriod.fromDays(march(5), march(7)), 'Pacific/Auckland', [5, 7]],
  ])('finds the days of %s', (_, period, zone, expected) => {
    expect(days.dayRangePeriod(period, zone)).toEqual(expected.map(march));
  });

  it.each([
    [30, 24],
    [31, 23],
  ])('ends with the next midnight, also when the clocks change: March %i', (day, hours) => {
    const { start, end } = days.dateTimeRange(march(day), 'Europe/Berlin');
    // Both days begin at 23:00 in UTC on the day before, because the clocks change only after
    // midnight on the 31st.
    expect(start.toISOString()).toBe(`2024-03-${day - 1}T23:00:00.000Z`);
    expect((end.getTime() - start.getTime()) / HOUR).toBe(hours);
  });
});

it.each([
  ['de', ['5. März', 'Dienstag, 5. März 2024']],
  ['en-US', ['Mar 5', 'Tuesday, 5 Mar 2024']],
])('DayFormatService names days in the language of the user: %s', (locale, names) => {
  // The locale has to be provided before the first `inject`, after which the testing module can no
  // longer be configured.
  TestBed.configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: locale }] });
  const format = TestBed.inject(DayFormatService);
  expect([format.formatDayShort(march(5)), format.formatDayWithWeekday(march(5))]).toEqual(names);
});

it.each([
  ['en-US', ['Today', 'Yesterday', 'Tuesday, 5 March', 'Sunday, 5 March 2023']],
  ['de', ['Heute', 'Gestern', 'Dienstag, 5. März', 'Sonntag, 5. März 2023']],
])('DayFormatService names past days as people do: %s', (locale, names) => {
  TestBed.configureTestingModule({ providers: [{ provide: LOCALE_ID, useValue: locale }] });
  const format = TestBed.inject(DayFormatService);
  const days = [march(10), march(9), march(5), new Day(2023, 2, 5)];
  // The 10th is passed as the day to compare with, so the expected names do not depend on when the
  // test runs.
  expect(days.map((day) => format.formatPastDay(day, march(10)))).toEqual(names);
});
