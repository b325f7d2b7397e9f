/*
 * Checks how a booked meeting becomes a row of the reservations table and how the table then
 * filters, sorts and labels such rows in memory. `rowOf` is built once from fixed lookup maps, and
 * `event` fills in a plain spot meeting around the fields a case cares about. The cases cover the
 * states a lookup can be in: found, removed, not there yet and not readable.
 */
import { OrgAccountId, OrgSpotId } from '@core/ids/org-ids';
import { Clock } from '@core/time/clock';
import { TimedPeriod } from '@core/time/period.api';
import { DAY } from '@core/time/time-units';
import { EventType } from '@repositories/organization/event-type';
import type { SpotEvent } from '@repositories/spot/spot.service';
import { firstValueFrom, of, skip } from 'rxjs';
import { inMemory } from '../../table/table-rows';
import { reservation } from './reservations';
import { reservationsTable } from './reservations.table';

/**
 * `loading` is left out of the map of spots below, so it acts as a spot whose data has not
 * arrived.
 */
const [pier, gone, loading, failed] = ['pier', 'gone', 'loading', 'failed'].map((id) => OrgSpotId.make('expo', id));
/**
 * `gone` and `failed` are both not normal; `isSpecialNetwork` alone separates a removed spot,
 * which gets a text, from an unread one, which stays undefined.
 */
const known = { isNormal: () => true, isSpecialNetwork: () => false };
const unread = { isNormal: () => false, isSpecialNetwork: () => true };
const people = ['Sam', 'Anna', 'Mei', ''].map(
  (fullName) => [OrgAccountId.make('expo', fullName || 'nameless'), { ...known, fullName }] as const,
);
const rowOf = reservation(
  {
    clock: new Clock('Asia/Tokyo', 'en-US'),
    spots: new Map([
      [pier!, { ...known, name: 'Pier' }],
      [gone!, { ...known, name: '', isNormal: () => false }],
      [failed!, { ...unread, name: '' }],
    ]),
    people: new Map([...people, [OrgAccountId.make('expo', 'unread'), { ...unread, fullName: '' }]]),
  },
  'expo',
);
const event = (fields: Partial<SpotEvent>) =>
  ({ eventType: EventType.SPOT, time: TimedPeriod.fromJson({ start: 0, end: 1 }), accounts: [], ...fields }) as unknown as SpotEvent;

it.each([
  [EventType.SPOT, pier, 'Pier'],
  [EventType.SPOT, loading, undefined],
  [EventType.SPOT, failed, undefined],
  [EventType.SPOT, gone, 'Meeting spot removed'],
  [EventType.SPOT, undefined, 'No meeting spot'],
  [EventType.PHONE_SPOT, pier, 'Video call'],
  [EventType.VIP_SPOT, pier, 'Pier'],
  [EventType.PHONE_VIP_SPOT, undefined, 'Video call VIP table'],
])('%s at %s is shown at “%s”', (eventType, orgSpotId, place) => {
  expect(rowOf(event({ eventType, orgSpotId }), 0).place).toBe(place);
});

it('the people are sorted by name, without those who have none, as soon as all are known', () => {
  expect(rowOf(event({ accounts: ['Sam', 'nameless', 'Mei', 'Anna'] }), 0).people).toBe('Anna, Mei, Sam');
  expect(rowOf(event({ accounts: ['Sam', 'unread'] }), 0).people).toBeUndefined();
});

it('a day is offered once, in the order of the calendar, and keeps all of its meetings', async () => {
  // In Tokyo, nine hours ahead of UTC, these start on 4 January at 10:00 and on 31 December at
  // 0:30, 14:30 and 9:00. The second is still 30 December in UTC, so a day taken from UTC would
  // fail here.
  const starts = ['2027-01-04T01:00Z', '2026-12-30T15:30Z', '2026-12-31T05:30Z', '2026-12-31T00:00Z'].map((it) => Date.parse(it));
  const rows = starts.map((start, i) => rowOf(event({ time: TimedPeriod.fromJson({ start, end: start + 1_800_000 }) }), i));
  const table = reservationsTable(false);
  const midnight = Date.parse('2026-12-31T00:00+09:00');
  const filters = [
    { field: 'day', operator: 'gte', value: midnight },
    { field: 'day', operator: 'lt', value: midnight + DAY },
  ] as const;
  const state = { skip: 0, take: 50, sort: [{ field: 'day', dir: 'asc' }], filter: { logic: 'and', filters } } as const;
  // The first page emitted is passed over; the next one has to be ready.
  const page = await firstValueFrom(inMemory(of(rows), table)(state).pipe(skip(1)));
  if (page.status !== 'READY') throw new Error(page.status);
  // Row 0 is on another day and drops out. The rest share the day they are sorted by and still
  // come in order of time: 0:30, 9:00, 14:30.
  expect(page.rows.map(table.rowId)).toEqual(['1', '3', '2']);
  expect(page.labels!.get('day')).toEqual(['2026-12-31', '2027-01-04']);
  // The labels cover the filtered row too, and go by time of day: its 10:00 AM stands before 2:30
  // PM although its date is later.
  expect(page.labels!.get('start')).toEqual(['12:30 AM', '9:00 AM', '10:00 AM', '2:30 PM']);
});
