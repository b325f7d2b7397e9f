/*
 * Pins down the exact wording in which a clock writes times, days, periods and zones, per time
 * zone and language. Nearly all cases are tables of fixed instants with the expected text, so that
 * a change of wording shows up as a changed row. Many instants lie around the change to or from
 * summer time, where a day has 23 or 25 hours and an hour is left out or comes twice. The last
 * tests cover when a zone is named at all, which depends on the offset of the device's clock at
 * the same moment.
 */
import { Clock } from './clock';
import { Day } from './day.api';
import { AllDayPeriod, type Period, TimedPeriod } from './period.api';

/** With plain blanks in place of the narrow ones that times are written with. */
const plain = (text: string) => text.replace(/\s/g, ' ');
/**
 * Months count from zero, so 2 is March.
 */
const march = (day: number) => new Day(2026, 2, day);
/**
 * The strings end in Z, so the instants do not depend on the zone of the machine that runs the
 * tests.
 */
const timed = (start: string, end: string) => TimedPeriod.fromDates(new Date(start), new Date(end));

/** In Tokyo, it is the next day already. */
const evening = new Date('2026-03-10T22:45Z');

// Tokyo is nine hours ahead of UTC: 22:45 on 10 March becomes 7:45 on 11 March, so a writer that
// forgets the zone gets both day and time wrong. A plain hour and minute are no instant and stay
// as they are.
it.each<[string, string, (clock: Clock) => string]>([
  ['7:45 AM', '07:45', (it) => it.time(evening)],
  ['7:45:00 AM', '07:45:00', (it) => it.exactTime(evening)],
  ['2:05 PM', '14:05', (it) => it.time({ hour: 14, minute: 5 })],
  ['Wednesday, 11 Mar 2026', 'Mittwoch, 11. März 2026', (it) => it.day(evening)],
  ['Wed, 11 Mar 2026', 'Mi., 11. März 2026', (it) => it.dayInTable(evening)],
  ['Wed, 11 Mar', 'Mi., 11. März', (it) => it.dayInList(evening)],
  ['11 Mar', '11. März', (it) => it.shortDay(evening)],
  ['11 March 2026', '11. März 2026', (it) => it.longDate(evening)],
  ['11 Mar 2026, 7:45 AM', '11. März 2026, 07:45', (it) => it.dateAndTime(evening)],
  ['Mar 2026', 'März 2026', (it) => it.part('monthAndYear', evening)],
])('writes %s, in German %s', (english, german, write) => {
  expect(['en-US', 'de'].map((language) => plain(write(new Clock('Asia/Tokyo', language))))).toEqual([english, german]);
});

it('writes out the month in Spanish where words stand beside it', () => {
  const clock = new Clock('Asia/Tokyo', 'es');
  expect([clock.day(evening), clock.dayInTable(evening)]).toEqual(['miércoles, 11 de marzo de 2026', 'mié, 11 mar 2026']);
});

it('writes days with two digits in Portuguese, where the month is a number', () => {
  const clock = new Clock('Europe/Lisbon', 'pt-PT');
  expect([clock.dayInTable(march(1)), clock.shortDay(march(1))]).toEqual(['domingo, 01/03/2026', '01/03']);
});

it('writes no American dates, in whatever letters the language is named', () => {
  expect(['en-US', 'EN-US', 'en'].map((language) => new Clock('', language).date(march(11)))).toEqual(Array(3).fill('11 Mar 2026'));
});

// A day is a calendar date, not an instant. Taken as midnight UTC, 11 March would still be the
// 10th in New York, four hours behind.
it('writes a day alike in every time zone', () => {
  expect(['Pacific/Auckland', 'America/New_York'].map((zone) => new Clock(zone, 'en-US').day(march(11)))).toEqual(
    Array(2).fill('Wednesday, 11 Mar 2026'),
  );
});

// An end on the next day goes without its date up to 6:00 AM (21:00Z), but 6:05 gets one. So does
// 1:30 AM after a start at 1:00 AM the day before, as more than 24 hours lie between. AM or PM is
// written once if both ends share it, and midnight to midnight counts as all day.
it.each<[string, string, Period]>([
  ['7:00 – 7:45 PM', 'Wed, 11 Mar, 7:00 – 7:45 PM', timed('2026-03-11T10:00Z', '2026-03-11T10:45Z')],
  ['7:45 – 8:00 PM', 'Wed, 11 Mar, 7:45 – 8:00 PM', timed('2026-03-11T10:45Z', '2026-03-11T11:00Z')],
  ['11:00 PM – 1:00 AM', 'Wed, 11 Mar, 11:00 PM – 1:00 AM', timed('2026-03-11T14:00Z', '2026-03-11T16:00Z')],
  ['11:00 PM – 6:00 AM', 'Wed, 11 Mar, 11:00 PM – 6:00 AM', timed('2026-03-11T14:00Z', '2026-03-11T21:00Z')],
  ['11:00 PM – Thu, 12 Mar, 6:05 AM', 'Wed, 11 Mar, 11:00 PM – Thu, 12 Mar, 6:05 AM', timed('2026-03-11T14:00Z', '2026-03-11T21:05Z')],
  ['1:00 AM – Thu, 12 Mar, 1:30 AM', 'Wed, 11 Mar, 1:00 AM – Thu, 12 Mar, 1:30 AM', timed('2026-03-10T16:00Z', '2026-03-11T16:30Z')],
  ['11:00 PM – Sat, 14 Mar, 1:00 AM', 'Wed, 11 Mar, 11:00 PM – Sat, 14 Mar, 1:00 AM', timed('2026-03-11T14:00Z', '2026-03-13T16:00Z')],
  ['11:00 PM – Fri, 13 Mar, 12:00 AM', 'Wed, 11 Mar, 11:00 PM – Fri, 13 Mar, 12:00 AM', timed('2026-03-11T14:00Z', '2026-03-12T15:00Z')],
  ['All day', 'Wed, 11 Mar', timed('2026-03-10T15:00Z', '2026-03-11T15:00Z')],
  ['All day', 'Wed, 11 Mar', AllDayPeriod.fromDays(march(11))],
  ['', 'Wed 11 – Fri 13 Mar', AllDayPeriod.fromDays(march(11), march(13))],
])('writes the times %s and the period %s', (times, text, period) => {
  const clock = new Clock('Asia/Tokyo', 'en-US');
  expect([times && plain(clock.times(period)), plain(clock.period(period))]).toEqual([times, text]);
});

// A whole day is told by its local midnights, not by its length: in Berlin, 29 March has 23 hours
// and 25 October has 25. Exactly 24 hours from midnight on 25 October end at 11:00 PM, so the
// times are written out. In Santiago, the clocks go from midnight straight to 1:00 AM on 6
// September, which is why the period ends at that time.
it.each([
  ['that the clocks make shorter', '2026-03-28T23:00Z', '2026-03-29T22:00Z', 'Sun, 29 Mar'],
  ['that the clocks make longer', '2026-10-24T22:00Z', '2026-10-25T23:00Z', 'Sun, 25 Oct'],
  ['that they make a day too long', '2026-10-24T22:00Z', '2026-10-25T22:00Z', 'Sun, 25 Oct, 12:00 AM – 11:00 PM'],
  // Half an hour less than a day passes, but the clocks say half an hour more.
  ['that ends later than it begins', '2026-03-28T02:30Z', '2026-03-29T02:00Z', 'Sat, 28 Mar, 3:30 AM – Sun, 29 Mar, 4:00 AM'],
  ['whose hour from 2:30 ends at 2:30', '2026-10-25T00:30Z', '2026-10-25T01:30Z', 'Sun, 25 Oct, 2:30 AM GMT+2 – 2:30 AM GMT+1'],
  [
    'until a midnight that the clocks leave out',
    '2026-09-05T02:00Z',
    '2026-09-06T04:00Z',
    'Fri, 4 Sept, 10:00 PM – Sun, 6 Sept, 1:00 AM',
    'America/Santiago',
  ],
])('writes a day %s', (_, start, end, text, zone = 'Europe/Berlin') => {
  expect(plain(new Clock(zone, 'en-US').period(timed(start, end)))).toBe(text);
});

// In Berlin, the hour from 2:00 AM runs from 00:00Z at GMT+2, and again from 01:00Z at GMT+1. Only
// a time within it needs an offset, and one offset at the end serves both times if they share it.
// From 2:30 AM GMT+2 to 3:15 AM they do not, so the offset stands at the start.
it.each([
  ['before the hour that comes twice', '1:00 – 1:45 AM', '2026-10-24T23:00Z', '2026-10-24T23:45Z'],
  ['the first time', '2:00 – 2:30 AM GMT+2', '2026-10-25T00:00Z', '2026-10-25T00:30Z'],
  ['the second time', '2:00 – 2:30 AM GMT+1', '2026-10-25T01:00Z', '2026-10-25T01:30Z'],
  ['from the first to the second', '2:00 AM GMT+2 – 2:30 AM GMT+1', '2026-10-25T00:00Z', '2026-10-25T01:30Z'],
  ['out of the second', '2:30 – 3:15 AM GMT+1', '2026-10-25T01:30Z', '2026-10-25T02:15Z'],
  ['out of the first', '2:30 AM GMT+2 – 3:15 AM', '2026-10-25T00:30Z', '2026-10-25T02:15Z'],
  ['from the evening', '11:00 PM – 2:30 AM GMT+1', '2026-10-24T21:00Z', '2026-10-25T01:30Z'],
  ['after it', '3:00 – 3:30 AM', '2026-10-25T02:00Z', '2026-10-25T02:30Z'],
  ['in German', '02:00 GMT+2–02:30 GMT+1', '2026-10-25T00:00Z', '2026-10-25T01:30Z', 'de'],
])('tells the two runs of an hour apart: %s', (_, times, start, end, language = 'en-US') => {
  expect(plain(new Clock('Europe/Berlin', language).times(timed(start, end)))).toBe(times);
});

// The first two times carry their offset already, so no zone follows in brackets. 3:30 AM comes
// only once and gets the brackets.
it('names the zone of a time that comes twice only once, also for a device elsewhere', () => {
  const berlin = new Clock('Asia/Kolkata', 'en-US').in('Europe/Berlin');
  expect(['00:30', '01:30', '02:30'].map((time) => plain(berlin.dateTimeAndZone(new Date(`2026-10-25T${time}Z`))))).toEqual([
    '25 Oct 2026, 2:30 AM GMT+2',
    '25 Oct 2026, 2:30 AM GMT+1',
    '25 Oct 2026, 3:30 AM (GMT+1)',
  ]);
});

it.each([
  ['en-US', '10:30 PM – 1:00 AM'],
  ['de', '22:30–01:00 Uhr'],
  ['es', '22:30–1:00'],
])('writes times that end on the next day like others: %s', (language, text) => {
  expect(plain(new Clock('Europe/Berlin', language).times(timed('2026-03-11T21:30Z', '2026-03-12T00:00Z')))).toBe(text);
});

// Now is 10:30 on 11 March. Weekdays reach back to the start of 5 March, and the minute before
// gets a date although it is less than seven days ago: calendar days count, not hours.
it.each([
  ['2026-03-11T08:02', '08:02', '8:02 AM'],
  ['2026-03-11T10:31', '10:31', '10:31 AM'], // written by a clock that is ahead
  ['2026-03-10T23:59', 'Di', 'Tue'],
  ['2026-03-05T00:00', 'Do', 'Thu'],
  ['2026-03-04T23:59', '4. März', '4 Mar'],
  ['2025-12-31T12:00', '31. Dez. 2025', '31 Dec 2025'],
])('says briefly when %s was: %s', (time, german, english) => {
  // The second argument stands for now, which keeps the result independent of the day on which the
  // test runs.
  const past = (language: string) =>
    new Clock('Europe/Berlin', language).past(new Date(`${time}+01:00`), new Date('2026-03-11T10:30+01:00'));
  expect([past('de'), plain(past('en-US'))]).toEqual([german, english]);
});

it.each([
  ['en-US', ['Today', 'Yesterday', 'Thursday, 5 March', 'Wednesday, 5 March 2025']],
  ['de', ['Heute', 'Gestern', 'Donnerstag, 5. März', 'Mittwoch, 5. März 2025']],
])('names past days as people do: %s', (language, names) => {
  const days = [march(10), march(9), march(5), new Day(2025, 2, 5)];
  expect(days.map((day) => new Clock('', language).pastDay(day, march(10)))).toEqual(names);
});

// Berlin and London change their clocks at the same instant and stay an hour apart, so the zone is
// named on both days, each time with that day's offset. Madrid has the same offset as Berlin,
// which leaves nothing to name.
it('names its zone as on the day that is shown, where another clock differs', () => {
  const [berlin, madrid, london] = ['Europe/Berlin', 'Europe/Madrid', 'Europe/London'].map((zone) => new Clock(zone, 'en-US'));
  expect(['2026-03-28T12:00Z', '2026-03-29T12:00Z'].map((day) => berlin!.zoneUnlike(london!, new Date(day)))).toEqual(['GMT+1', 'GMT+2']);
  expect(berlin!.zoneUnlike(madrid!, evening)).toBeUndefined();
  expect([march(28), march(30)].map((day) => berlin!.zoneUnlike(london!, day))).toEqual(['GMT+1', 'GMT+2']);
});

it.each([
  ['Asia/Kolkata', 'GMT+1, at the end GMT+2'],
  ['Africa/Lagos', 'GMT+1, at the end GMT+2'], // as in Berlin, at the start
  ['Africa/Cairo', 'GMT+1, at the end GMT+2'], // as in Berlin, at the end
  ['Europe/Paris', undefined],
])('names for a device in %s both offsets of what lasts over the change of the clocks', (device, zone) => {
  const [here, berlin] = [device, 'Europe/Berlin'].map((it) => new Clock(it, 'en-US'));
  // The clocks change at 01:00Z, so the first period runs from 1:30 AM GMT+1 to 3:30 AM GMT+2, and
  // the second lies wholly in GMT+2. A device that agrees at one end alone still needs both
  // offsets; Paris agrees at both.
  const [night, after] = [timed('2026-03-29T00:30Z', '2026-03-29T01:30Z'), timed('2026-03-29T01:30Z', '2026-03-29T02:30Z')];
  expect(berlin!.zoneUnlike(here!, night)).toBe(zone);
  expect(here!.in('Europe/Berlin').named('', night).trim()).toBe(zone ? `(${zone})` : '');
  expect(berlin!.zone(after)).toBe('GMT+2');
});

// When Berlin goes back, the hour from 2:00 AM runs twice, and 3:00 AM is the first time that
// comes only once at the new offset. In Santiago, the repeated hour is the last of 4 April, so
// 11:00 PM is named instead.
it.each([
  ['forward', march(29), '(GMT+1, from 3:00 AM GMT+2)'],
  ['back', new Day(2026, 9, 25), '(GMT+2, from 3:00 AM GMT+1)'],
  ['back at midnight', new Day(2026, 3, 4), '(GMT-3, from 11:00 PM GMT-4)', 'America/Santiago'],
])(
  'names both offsets of the day on which the clocks go %s, also where one of them is that of the device',
  (_, day, zone, there = 'Europe/Berlin') => {
    // Lagos keeps GMT+1 and Cairo has GMT+2 in March, so each shares one of Berlin's offsets on 29
    // March, which must not shorten the heading.
    for (const device of ['Africa/Lagos', 'Africa/Cairo', 'Asia/Kolkata'])
      expect(plain(new Clock(device, 'en-US').in(there).heading(day))).toContain(zone);
  },
);
