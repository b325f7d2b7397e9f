/*
 * Checks the way from an event's configured times to the table in which an exhibitor plans:
 * cutting them into slots, sorting these into days, finding the row of an instant, filling the
 * rows with meetings and open places, and changing those places. Most cases share the five slots
 * of one day and vary a single input of the table. Times go in with an offset of two hours and
 * come out in UTC, so 10:00 is expected as 08:00.
 */
import { OrgEventId } from '@core/ids/org-ids';
import { PeriodCollection, TimedPeriod, type TimedPeriodJson } from '@core/time/period.api';
import { EventState } from '@repositories/event/event-readers';
import { EventType } from '@repositories/organization/event-type';
import { meetingSlotConfig } from '@repositories/organization/meeting-slot-config';
import { firstDay, rosterDays, rosterTimes, rowAt } from './roster-days';
import { type RosterCell, rosterTable, type RosterTableInput, withPlaces } from './roster-table';

/**
 * The fixed offset makes the tests independent of the time zone of the machine.
 */
const at = (time: string) => new Date(`2026-06-${time}+02:00`);
const hours = (start: string, end: string): TimedPeriodJson => ({ start: at(start).getTime(), end: at(end).getTime() });
/** Slots of 20 minutes, every half hour. */
const config = (...times: readonly TimedPeriodJson[]) =>
  meetingSlotConfig(EventType.BOOTH)({ isEnabled: true, duration: 20, pad: 10, defaultSlots: 1, times }, 'expo');
const clock = (time: Date) => time.toISOString().slice(8, 16);

/**
 * A step is 20 + 10 minutes, which gives five rows: 10:00, 10:30, 11:00, 14:00 and 14:30. The slot
 * at 11:00 still fits, as it ends at 11:20 and needs no pause after it.
 */
const morning = config(hours('18T10:00', '18T11:20'), hours('18T14:00', '18T14:50'));
const { slots } = rosterDays(morning.timeSlots(), 'Europe/Berlin')[0]!;

it('orders the times by the days of the event, each of them once', () => {
  // Unsorted on purpose, and 23:30 is in two periods: it must come out once.
  const around = config(hours('19T01:00', '19T01:20'), hours('18T23:30', '19T00:50'), hours('18T23:30', '18T23:50'));
  const inZone = (zone: string) =>
    rosterDays(around.timeSlots(), zone).map(({ day, slots: times }) => [`${day}`, ...times.map(({ start }) => clock(start))]);
  expect(inZone('Europe/Berlin')).toEqual([
    ['2026-06-18', '18T21:30'],
    ['2026-06-19', '18T22:00', '18T22:30', '18T23:00'],
  ]);
  // The same four instants lie between 17:30 and 19:00 in New York, hence on one day.
  expect(inZone('America/New_York')).toEqual([['2026-06-18', '18T21:30', '18T22:00', '18T22:30', '18T23:00']]);
});

it('begins with the first day that is not over', () => {
  const days = rosterDays(config(hours('17T10:00', '17T10:20'), hours('18T10:00', '18T10:20')).timeSlots(), 'Europe/Berlin');
  const dayAt = (now: string) => firstDay(days, at(now))?.day.day;
  // A slot that ends right now is over: at 10:20 the first day has no later end, so the 18th is
  // chosen. Once all days are over, the first one returns.
  expect(['16T09:00', '17T10:10', '17T10:20', '19T09:00'].map(dayAt)).toEqual([17, 17, 18, 17]);
  expect(firstDay([], at('17T09:00'))).toBeUndefined();
});

// Each row spans 30 minutes: 27 minutes after 10:00 give 27 / 30 = 0.9. An instant in a gap is set
// to the start of the next row, so 12:00 gives 3, and 15:00 is past the last step and gives the
// number of rows.
it.each([
  ['before the first time', '18T09:00', 0],
  ['during a meeting', '18T10:15', 0.5],
  ['in the pause after it', '18T10:27', 0.9],
  ['between the times of the morning and the afternoon', '18T12:00', 3],
  ['after the last time', '18T15:00', 5],
])('finds the row of an instant %s', (_, time, row) => {
  expect(rowAt(slots, morning, at(time))).toBeCloseTo(row);
});

type Meeting = RosterTableInput['meetings'][number];
/**
 * The given fields come last and so replace the defaults, even with undefined.
 */
const meeting = (eventId: string, start: string, fields: Partial<Meeting> = {}): Meeting => ({
  ...{ eventId, orgEventId: OrgEventId.make('expo', eventId), name: eventId, eventType: EventType.BOOTH, creator: 'anna' },
  ...{ admins: ['anna'], rsvp: new Map(), iAmCreator: false, ctime: at('01T09:00'), eventState: EventState.SCHEDULED },
  period: TimedPeriod.fromStartDate(at(start), 20),
  periodCollection: PeriodCollection.fromJson([]),
  ...fields,
});
const cellText = (cell: RosterCell) => (typeof cell === 'string' ? cell : cell.name);
const table = (input: Partial<RosterTableInput>) => {
  const made = rosterTable({
    ...{
      slots,
      config: morning,
      items: [],
      meetings: [],
      contacts: new Map(),
      // One id is not on the staff, for the case of somebody who has left.
      isOnStaff: (id) => id !== 'luca',
      now: at('17T09:00'),
      timeOf: clock,
    },
    ...input,
  });
  return { ...made, cells: made.rows.map(({ cells }) => cells.map(cellText).join(' ')) };
};

it('puts the meetings of a time first, the last booked one before the others', () => {
  const ctime = at('02T09:00');
  const proposed = { period: undefined, periodCollection: PeriodCollection.fromJson([hours('18T14:00', '18T14:20')]) };
  // The last one has no period, only a proposed time in its collection, and still takes a place at
  // 14:00.
  const meetings = [meeting('a', '18T10:00'), meeting('b', '18T10:00', { ctime }), meeting('c', '18T10:00'), meeting('d', '', proposed)];
  const items = [
    { time: at('18T10:00'), numSlots: 2 },
    { time: at('18T14:00'), numSlots: 3 },
  ];
  const { cells, places } = table({ meetings, items });
  // Meetings use up the open places. Three of them exceed the 2 places of 10:00, so none is left
  // OPEN there; at 14:00 one of 3 is taken and two remain.
  expect([places, cells]).toEqual([
    2,
    ['b c a CLOSED', 'CLOSED CLOSED CLOSED CLOSED', 'CLOSED CLOSED CLOSED CLOSED', 'd OPEN OPEN CLOSED', 'CLOSED CLOSED CLOSED CLOSED'],
  ]);
});

// The first number is the usual one, the second shows which rows are open. With 1, 3 and 1 on the
// day itself the usual number is 1, and the 2 of another day does not count.
it.each<[string, object, number, string]>([
  ['the usual number of its times', { '18T10:00': 1, '18T10:30': 3, '18T11:00': 1, '17T10:00': 2 }, 1, 'ooo--'],
  ['that of the other days while it is closed', { '17T10:00': 2, '17T10:30': 2, '19T10:00': 4 }, 2, '-----'],
  ['the smaller one of two', { '18T10:00': 3, '18T10:30': 1 }, 1, 'oo---'],
  ['that of the event at first', {}, 1, '-----'],
])('opens as many places at a time of the day as are usual: %s', (_, plan, usual, open) => {
  const items = Object.entries(plan).map(([time, numSlots]) => ({ time: at(time), numSlots }));
  const { places, rows } = table({ items });
  expect([places, rows.map(({ isOpen }) => (isOpen ? 'o' : '-')).join('')]).toEqual([usual, open]);
});

it('asks for somebody else where those who were to come have left the exhibitor, unless it is over', () => {
  const of = (eventId: string, staff: string, fields = {}) => meeting(eventId, '18T10:00', { admins: ['anna', staff], ...fields });
  const meetings = [of('a', 'vera'), of('b', 'luca'), of('c', 'luca', { eventState: EventState.PAST })];
  const [row] = table({ meetings }).rows;
  const shown = row!.cells.flatMap((cell) => (typeof cell === 'string' ? [] : [[cell.name, !!cell.staff, cell.badge?.request]]));
  // The past meeting keeps its staff and asks for nobody, although it names the same person as the
  // scheduled one that does.
  expect(shown).toEqual([
    ['c', true, undefined],
    ['b', false, '+ assign staff members'],
    ['a', true, undefined],
  ]);
});

it('keeps what was opened and booked before the event has changed its times', () => {
  const meetings = [meeting('a', '18T10:25'), meeting('b', '18T12:10')];
  const items = [{ time: at('18T10:40'), numSlots: 1 }];
  // 10:00 is a slot already and 10:25 falls into its 30 minutes, so neither adds a row. 10:40 and
  // 12:10 do, which makes seven.
  const times = rosterTimes(morning, [at('18T10:00'), at('18T10:40')], [meetings[0]!.period!, meetings[1]!.period!]);
  const { rows, cells } = table({ meetings, items, slots: rosterDays(times, 'Europe/Berlin')[0]!.slots });
  expect(rows.map(({ start }, i) => `${start.slice(3)} ${cells[i]!.split(' ')[0]}`)).toEqual([
    ...['08:00 a', '08:30 CLOSED', '08:40 OPEN', '09:00 CLOSED', '10:10 b', '12:00 CLOSED', '12:30 CLOSED'],
  ]);
  // The meeting sits in the row of 08:00 but shows its own start, since the two differ.
  expect(rows[0]!.cells[0]).toMatchObject({ time: '18T08:25' });
  // Both added rows are former ones, but only that of 08:40 was opened; the row of 10:10 is there
  // for its meeting alone.
  expect(rows.map(({ isFormer, isOpen }) => `${isFormer} ${isOpen}`).slice(1, 5)).toEqual([
    ...['false false', 'true true', 'false false', 'true false'],
  ]);
});

it('fixes the times that have begun', () => {
  const { rows, now } = table({ now: at('18T10:30') });
  // A time that begins at this very moment is past already, and the line of the current time lies
  // at the top of its row. Before the first row and after the last there is no line.
  expect([rows.map(({ isPast }) => isPast), now]).toEqual([[true, true, false, false, false], 1]);
  expect([table({}).now, table({ now: at('18T15:00') }).now]).toEqual([undefined, undefined]);
});

it('names the staff that receives a visitor', () => {
  const contacts = new Map([['anna', { nameOrEmail: 'Anna', photo: 'a.jpg' }]]);
  const [row] = table({ contacts, meetings: [meeting('a', '18T10:00', { admins: ['anna', 'vera'] })] }).rows;
  // The second admin has no contact, and yet the cell must have its staff.
  expect(row?.cells[0]).toMatchObject({ visitor: { name: 'Anna', photo: 'a.jpg' }, staff: { name: '' }, isConfirmed: true });
});

it('changes the places of some times, and keeps those of the other days', () => {
  const items = [
    { time: at('17T10:00'), numSlots: 1 },
    { time: at('18T10:00'), numSlots: 1 },
  ];
  const plan = (places: number, ...times: readonly string[]) =>
    withPlaces(items, times.map(at), places).map(({ time, numSlots }) => `${clock(time)} ${numSlots}`);
  // The times are given in reverse, but the result is in order: the existing item is replaced, the
  // new one added, and that of the 17th left alone.
  expect(plan(3, '18T10:00', '18T09:00')).toEqual(['17T08:00 1', '18T07:00 3', '18T08:00 3']);
  // Zero places remove the item instead of storing a 0.
  expect(plan(0, '18T10:00')).toEqual(['17T08:00 1']);
});
