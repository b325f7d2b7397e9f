import { Clock } from '@core/time/clock';
import type { Period, PeriodJson } from '@core/time/period.api';
import { testTimeZone } from '@core/time/test-start.testing';
import { Vote } from '@repositories/ballot/ballot.api';
import type { EventJson } from '@repositories/event/event.api';
import { format } from 'date-fns';
import { type CalendarRow, calendarRows, openingRow } from './calendar-rows';
import { eventsOf } from '../shared/events.testing';

const now = new Date('2026-06-17T11:10+02:00');
const at = (text: string) => Date.parse(`2026-${text}+02:00`);
const from = (start: string, end: string): Partial<EventJson> => ({ period: { start: at(start), end: at(end) } });
const june = (first: number, last = first): PeriodJson => ({ startDay: [2026, 'JUN', first], endDay: [2026, 'JUN', last] });
const poll = (dueDate: string, ...starts: readonly string[]): Partial<EventJson> => ({
  eventState: 'VOTING',
  dueDate: at(dueDate),
  periodCollection: { periods: starts.map((start) => ({ start: at(start), end: at(start) + 1_800_000 })) },
});

function words(row: CalendarRow): string {
  if (row.kind === 'DAY') return `${row.day}${row.isToday ? ' today' : ''}${row.isTomorrow ? ' tomorrow' : ''}`;
  const { start, end, dayOf, vote, isOver, isRunning, event } = row;
  const time = (date?: Date) => (date ? format(date, 'HH:mm') : '');
  return [
    `${time(start)}-${time(end)} ${event.name}`,
    dayOf && `${dayOf.number}/${dayOf.count}`,
    vote === Vote.YES && 'kept free',
    vote === Vote.MAYBE && 'perhaps free',
    isOver && 'over',
    isRunning && 'running',
  ]
    .filter(Boolean)
    .join(', ');
}

const clock = new Clock(testTimeZone, 'en-GB');
const shown = (events: Parameters<typeof eventsOf>[0], date = now, by = clock) => calendarRows(eventsOf(events), date, by).map(words);

afterEach(() => vi.stubEnv('TZ', testTimeZone));

it.each<[string, Parameters<typeof eventsOf>[0], readonly string[]]>([
  [
    'days and their events in the order of time, whole days first',
    {
      tea: from('06-18T15:00', '06-18T16:00'),
      lunch: from('06-17T12:00', '06-17T13:00'),
      run: from('06-17T07:00', '06-17T08:00'),
      walk: from('06-17T11:00', '06-17T12:00'),
      fair: { period: june(17) },
    },
    [
      '2026-06-17 today',
      '- fair, running',
      '07:00-08:00 run, over',
      '11:00-12:00 walk, running',
      '12:00-13:00 lunch',
      '2026-06-18 tomorrow',
      '15:00-16:00 tea',
    ],
  ],
  [
    'an event on each of its days',
    { trip: from('06-16T18:00', '06-18T09:00') },
    ['2026-06-16', '18:00- trip, 1/3, over', '2026-06-17 today', '- trip, 2/3, running', '2026-06-18 tomorrow', '-09:00 trip, 3/3'],
  ],
  [
    'an evening once, although it ends at night',
    { party: from('06-18T20:00', '06-19T01:00') },
    ['2026-06-18 tomorrow', '20:00-01:00 party'],
  ],
  [
    'what goes on into the next afternoon on both days, and what fills a day without times',
    { hack: from('06-18T20:00', '06-19T15:00'), fair: from('06-19T00:00', '06-20T00:00') },
    ['2026-06-18 tomorrow', '20:00- hack, 1/2', '2026-06-19', '- fair', '-15:00 hack, 2/2'],
  ],
  [
    'a very long event only on its first day, today and its last day',
    { season: { period: { startDay: [2026, 'MAY', 1], endDay: [2026, 'SEP', 30] } } },
    ['2026-05-01', '- season, 1/153, over', '2026-06-17 today', '- season, 48/153, running', '2026-09-30', '- season, 153/153'],
  ],
  [
    'a vote where it ends, and once that is past at the first proposed time',
    { dinner: poll('06-18T12:00', '06-25T19:00'), lost: poll('06-16T12:00', '06-21T19:00', '06-20T19:00') },
    ['2026-06-18 tomorrow', '- dinner', '2026-06-20', '- lost'],
  ],
])('The calendar shows %s', (_, events, rows) => expect(shown(events)).toEqual(rows));

it.each<[string, Partial<EventJson>, boolean, readonly string[]]>([
  ['those who have voted', {}, true, ['2026-06-17 today', '18:00-18:30 dinner, kept free', '20:00-20:30 dinner, perhaps free']],
  [
    'its organiser, with the deadline',
    { iAmAdmin: true },
    true,
    ['2026-06-17 today', '18:00-18:30 dinner, kept free', '20:00-20:30 dinner, perhaps free', '2026-06-19', '- dinner'],
  ],
  [
    'those who have to vote on another time, with the deadline',
    {},
    false,
    ['2026-06-17 today', '18:00-18:30 dinner, kept free', '20:00-20:30 dinner, perhaps free', '2026-06-19', '- dinner'],
  ],
  ['nobody once the vote has ended', { eventState: 'OVERDUE' }, true, ['2026-06-19', '- dinner']],
])('The calendar shows the times that are kept free for a vote to %s', (_, json, hasVotedOnAll, rows) => {
  const starts = ['06-16T18:00', '06-17T18:00', '06-17T20:00'];
  const [event] = eventsOf({ dinner: { ...poll('06-19T12:00', ...starts), ...json } });
  const listAcceptableFor = (id: string) => (id === 'anna' ? [...event!.periodCollection.periods] : []);
  const getVote = (_: string, { start }: Period) => (start.getHours() < 20 ? Vote.YES : Vote.MAYBE);
  const ballots = new Map([['dinner', { getVote, hasVotedOnAll: () => hasVotedOnAll, listAcceptableFor }]]);
  const shown = calendarRows([event!], now, clock, { accountId: 'anna', ballots });
  expect(shown.map(words)).toEqual(rows);
  expect(new Set(shown.map(({ id }) => id)).size).toBe(rows.length);
});

it("The calendar has the days of the device's time zone, also when the clocks change", () => {
  vi.stubEnv('TZ', 'America/New_York');
  // In New York, the clocks change in the night before March 8.
  const events = {
    late: { period: { start: Date.parse('2026-03-08T04:30Z'), end: Date.parse('2026-03-08T05:30Z') } },
    early: { period: { start: Date.parse('2026-03-08T12:00Z'), end: Date.parse('2026-03-08T13:00Z') } },
    fair: { period: { startDay: [2026, 'MAR', 7], endDay: [2026, 'MAR', 9] } as PeriodJson },
  };
  expect(shown(events, new Date('2026-03-07T17:00Z'), clock.in('America/New_York'))).toEqual([
    '2026-03-07 today',
    '- fair, 1/3, running',
    '23:30-00:30 late',
    '2026-03-08 tomorrow',
    '- fair, 2/3',
    '08:00-09:00 early',
    '2026-03-09',
    '- fair, 3/3',
  ]);
});

it.each([
  ['today', { run: from('06-16T07:00', '06-16T08:00'), tea: from('06-17T08:00', '06-17T09:00') }, '2026-06-17 today'],
  ['the next day with an event', { run: from('06-16T07:00', '06-16T08:00'), tea: from('06-20T08:00', '06-20T09:00') }, '2026-06-20'],
  ['the day of what has run on since yesterday', { night: from('06-16T20:00', '06-17T05:00') }, '2026-06-16', '06-17T03:00'],
  [
    'what has run on since yesterday, after the rest of that day',
    { run: from('06-16T07:00', '06-16T08:00'), night: from('06-16T20:00', '06-17T05:00') },
    '20:00-05:00 night, running',
    '06-17T03:00',
  ],
])('The calendar opens at %s', (_, events, row, time = '06-17T11:10') => {
  const now = new Date(at(time));
  const opening = openingRow(calendarRows(eventsOf(events), now, clock), now);
  expect(opening && words(opening)).toBe(row);
});
