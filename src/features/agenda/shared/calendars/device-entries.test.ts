import { Day } from '@core/time/day.api';
import { AllDayPeriod, TimedPeriod } from '@core/time/period.api';
import { mergeEntries, ownCalendar } from './agenda-entry';
import { deviceCalendars, deviceEntries } from './device-entries';

const calendars = [
  { id: '7', name: 'Work' },
  { id: '8', name: 'Week Numbers' },
  { id: '9', name: 'Work' },
];
const local = (day: number, hour: number, minute = 0) => new Date(2021, 4, day, hour, minute);
const days = (from: number, to = from) => AllDayPeriod.fromDays(new Day(2021, 4, from), new Day(2021, 4, to));

it.each([
  ['2021-05-06 14:30:00', '2021-05-06 15:00:00', TimedPeriod.fromDates(local(6, 14, 30), local(6, 15))],
  ['2021-05-06 02:30:00 p.m.', '2021-05-06 03:00:00 PM', TimedPeriod.fromDates(local(6, 14, 30), local(6, 15))],
  ['2021-05-06 12:00:00 AM', '2021-05-06 12:30:00 PM', TimedPeriod.fromDates(local(6, 0), local(6, 12, 30))],
  ['2021-05-06T12:30:00Z', '2021-05-06T13:00:00Z', TimedPeriod.fromDates(local(6, 14, 30), local(6, 15))],
  ['2021-05-06 00:00:00', '2021-05-08 00:00:00', days(6, 7)],
  ['2021-05-06 00:00:00', '2021-05-06 23:59:59', days(6)],
])('reads entries of iOS: %s to %s', (startDate, endDate, period) => {
  const entry = { id: 'a', calendar: 'Contacts', title: 'Lunch', message: 'Soup', location: 'Canteen', startDate, endDate };
  expect(deviceEntries([entry], [], 'ios')).toEqual([
    {
      ...{ id: 'a', title: 'Lunch', description: 'Soup', location: 'Canteen' },
      calendar: { calendarId: 'device:Contacts', name: 'Contacts' },
      period,
    },
  ]);
});

it('reads entries of Android', () => {
  const times = { dtstart: Date.UTC(2021, 4, 6), dtend: Date.UTC(2021, 4, 7) };
  const entries = [
    { id: 'day', calendar_id: '7', title: 'Fair', eventLocation: 'Hall 1', ...times, allDay: true },
    { id: 'times', calendar_id: '1', ...times },
    { id: 'week', calendar_id: '8', ...times, allDay: true },
  ];
  expect(deviceEntries(entries, calendars, 'android')).toEqual([
    {
      ...{ id: 'day', title: 'Fair', description: '', location: 'Hall 1' },
      calendar: { calendarId: 'device:7', name: 'Work' },
      period: days(6),
    },
    {
      ...{ id: 'times', title: '', description: '', location: '' },
      calendar: { calendarId: 'device:1', name: 'unnamed' },
      period: TimedPeriod.fromDates(local(6, 2), local(7, 2)),
    },
  ]);
});

it('offers the calendars that entries can belong to', () => {
  const idsOn = (platform: 'android' | 'ios') => deviceCalendars(calendars, platform).map(({ calendarId }) => calendarId);
  expect(idsOn('android')).toEqual(['device:7', 'device:9']);
  expect(idsOn('ios')).toEqual(['device:Work', 'device:Week Numbers']);
});

it('keeps one entry for each appointment, and the own one if there is one', () => {
  const entry = (id: string, title: string, hour: number, calendar = { calendarId: 'device:7', name: 'Work' }) => {
    return { id, title, calendar, description: '', location: '', period: TimedPeriod.fromStartDate(local(6, hour), 30) };
  };
  const own = [entry('own', 'Coffee', 9, ownCalendar), entry('own twin', 'Coffee', 9, ownCalendar)];
  const others = [
    entry('copy', 'coffee ', 9),
    entry('later', 'Coffee', 10),
    entry('dentist', 'Dentist', 9),
    entry('copy of it', 'Dentist', 9),
  ];
  expect(mergeEntries(own, others).map(({ id }) => id)).toEqual(['own', 'own twin', 'later', 'dentist']);
});
