/*
 * Runs the events table through inMemory and checks the order of its rows, the labels its filters
 * offer and the texts of its cells. The first test sorts one list by date and by duration, with
 * one event that has no dates and one that takes no time. The second lets three events begin at
 * the same instant and differ only in time zone, so whatever differs in the results comes from the
 * clock used.
 */
import { Clock } from '@core/time/clock';
import { DAY, HOUR } from '@core/time/time-units';
import { agencyEventDates, agencyEventProjection } from '@repositories/agency-event/agency-event-model';
import type { AgencyEventProjection } from '@repositories/agency-event/agency-event.service';
import { of } from 'rxjs';
import type { TablePage } from '../../table/admin-table';
import { inMemory } from '../../table/table-rows';
import { eventsTable } from './events.table';

type Event = AgencyEventProjection;
/**
 * An end before the start makes an event without dates, as start 1 and duration -1 do for
 * 'someday'.
 */
const event = (name: string, start: number, duration: number) =>
  ({
    ...agencyEventProjection({ name }, name),
    occurs: agencyEventDates({ occursBegin: start, occursEnd: start + duration }),
  }) as unknown as Event;

const clock = new Clock('Europe/Berlin', 'en-US');
const table = eventsTable(clock, 'en-US');
const all = [event('long', 9 * DAY, 2 * DAY + HOUR), event('someday', 1, -1), event('moment', 3 * DAY, 0), event('short', 5 * DAY, HOUR)];

// Events without a duration tie, and keep the order of the list in both directions: 'someday'
// before 'moment'. 'long' lasts 49 hours from 01:00 on 10 January in Berlin, so it touches three
// days.
it.each([
  ['date', 'asc', ['moment', 'short', 'long', 'someday'], ['1970-01-04', '1970-01-06', '1970-01-10', '']],
  ['duration', 'asc', ['short', 'long', 'someday', 'moment'], ['1 hour', '3 days', '']],
  ['duration', 'desc', ['someday', 'moment', 'long', 'short'], ['1 hour', '3 days', '']],
] as const)('sorts by %s %s as if events without one came last, and offers the others as filters', (field, dir, names, labels) => {
  let page: TablePage<Event> | undefined;
  inMemory(of(all), table)({ skip: 0, take: 9, sort: [{ field, dir }] }).subscribe((it) => (page = it));
  if (page?.status !== 'READY') throw new Error('no rows');
  expect(page.rows.map(({ name }) => name)).toEqual(names);
  expect(page.labels?.get(field)).toEqual(labels);
});

it('tells days, times and durations by the clock of each event, also where two begin at the same time', () => {
  // In Berlin this is 16:00 on 9 March, so 48 hours touch three days there, but exactly two in
  // Tokyo.
  const start = Date.parse('2027-03-09T15:00Z'); // midnight in Tokyo
  const events = [undefined, 'Europe/Berlin', 'Asia/Tokyo'].map(
    (timezone) => ({ ...event('fair', start, 2 * DAY), timezone }) as unknown as Event,
  );
  let page: TablePage<Event> | undefined;
  inMemory(of(events), table)({ skip: 0, take: 9, sort: [] }).subscribe((it) => (page = it));
  if (page?.status !== 'READY') throw new Error('no rows');
  const textsOf = (id: string) => events.map((it) => table.columns.find((column) => column.id === id)!.text!(it, 0));
  expect(textsOf('date')).toEqual(['Tue, 9 Mar 2027', 'Tue, 9 Mar 2027', 'Wed, 10 Mar 2027']);
  expect(textsOf('duration')).toEqual(['3 days', '3 days', '2 days']);
  expect(page.labels?.get('date')).toEqual(['2027-03-09', '2027-03-10']);
  expect(page.labels?.get('duration')).toEqual(['3 days', '2 days']);

  const { filter } = table.columns.find(({ id }) => id === 'date')!;
  // The agency's clock reads the start here, and still has to find the event's own day.
  const days = events.map((it) => filter?.kind === 'PERIOD' && clock.dayOf(filter.period(it)!.start).toString());
  expect(days, 'the days by which the filter looks').toEqual(['2027-03-09', '2027-03-09', '2027-03-10']);
});
