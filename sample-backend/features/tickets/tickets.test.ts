import { Day } from '../../../src/core/time/day.api';
import { DAY } from '../../../src/core/time/time-units';
import { ticketApi } from '../../../src/repositories/ticket/ticket.api';
import { clock, expect, test } from '../../fixtures';

const orgId = 'expo';
const firstPage = { skip: 0, take: 50, sort: [] };

test('pages, sorts and filters the 120 tickets of an event, for organisers only', async ({ backend }) => {
  const [asOlga, asAnna] = [await backend.as('olga'), await backend.as('anna')];
  const grid = (state: object) => backend.post(ticketApi.grid, { orgId, state: { ...firstPage, ...state } }, asOlga);
  const sizes = async (skip: number) => {
    const reply = await grid({ skip });
    return reply.success && [reply.orgTickets.length, reply.total, reply.more];
  };
  expect([await sizes(0), await sizes(100)]).toEqual([
    [50, 120, true],
    [20, 120, false],
  ]);
  const byName = await grid({ take: 2, sort: [{ field: 'lastName', dir: 'desc' }] });
  expect(byName).toMatchObject({ orgTickets: [{ lastName: 'Zieselmaier' }, { lastName: 'Zandstra' }] });
  const isCheckedIn = { field: 'isCheckedIn', operator: 'eq', value: true };
  const fromElmsund = { field: 'companyName', operator: 'contains', value: 'elmsund' };
  const found = await grid({ filter: { logic: 'and', filters: [isCheckedIn, fromElmsund] } });
  expect(found.success && found.orgTickets.length).toBeGreaterThan(0);
  expect(found.success && found.orgTickets.every((it) => it.checkIns?.length && /Elmsund/.test(it.companyName ?? ''))).toBe(true);

  const calls = [
    backend.post(ticketApi.grid, { orgId, state: firstPage }, asAnna),
    backend.post(ticketApi.list, { orgId, limit: 50, cursor: null }, asAnna),
    backend.post(ticketApi.search, { orgId, text: '', isLocal: null, limit: 20, cursor: null }, asAnna),
    backend.post(ticketApi.checkIn, { orgId, code: 'T1002' }, asAnna),
    backend.post(ticketApi.checkIn, { orgTicketId: 'expo-MIVORA-T1002' }, asAnna),
  ];
  for (const reply of await Promise.all(calls)) expect(reply).toMatchObject({ reason: 'FORBIDDEN' });
});

test('finds the tickets of people on site by name, address and number', async ({ backend }) => {
  const asOlga = await backend.as('olga');
  const search = async (text: string, isLocal: boolean | null = true) => {
    const reply = await backend.post(ticketApi.search, { orgId, text, isLocal, limit: 20, cursor: null }, asOlga);
    return reply.success ? reply.orgTickets.map((it) => it.ticketId) : reply.reason;
  };
  expect(await search('nina caru')).toEqual(['T1002']);
  expect(await search('paul@')).toEqual(['T1006']);
  expect(await search('t1007')).toEqual(['T1007']);
  await backend.control('change', { kind: 'ticket', id: 'expo-MIVORA-T1002', fields: { course: 'ONLINE' } });
  expect(await search('nina')).toEqual([]);
  expect(await search('nina', null)).toEqual(['T1002']);
});

test('lets a ticket in, and tells its first entry of each day to all organisers', async ({ backend }) => {
  const [asOlga, asAgnes] = [await backend.as('olga'), await backend.as('agnes')];
  const period = () => {
    const day = Day.fromDate(new Date(clock.now()), 'Europe/Berlin').toJson();
    return { startDay: day, endDay: day };
  };
  const count = async () => {
    const reply = await backend.post(ticketApi.checkInCount, { orgId, period: period() }, asAgnes);
    return reply.success ? { checkIns: reply.checkIns, notices: reply.channel?.map((it) => it.data) } : reply;
  };
  const checkIn = (code: string) => backend.post(ticketApi.checkIn, { orgId, code }, asOlga);
  const before = await count();
  const checkIns = 'checkIns' in before ? before.checkIns : NaN;

  expect(await checkIn('t1002')).toMatchObject({ dailyCount: 1, ticket: { ticketId: 'T1002', isUsed: true } });
  expect(await count()).toEqual({
    checkIns: checkIns + 1,
    notices: [expect.objectContaining({ orgTicketId: 'expo-MIVORA-T1002', dailyCount: 1 })],
  });
  const again = await backend.post(ticketApi.checkIn, { orgTicketId: 'expo-MIVORA-T1002' }, asOlga);
  expect(again).toMatchObject({ dailyCount: 2 });
  expect(await count()).toMatchObject({ checkIns: checkIns + 1 });
  clock.set(clock.now() + DAY);
  expect(await checkIn('T1002')).toMatchObject({
    dailyCount: 1,
    ticket: { checkIns: [expect.any(Number), expect.any(Number), expect.any(Number)] },
  });
  expect(await count()).toMatchObject({ checkIns: 1 });
  expect(await checkIn('T1001')).toMatchObject({ profile: { profileId: 'annaPrf' } });
});

test('takes who comes back after midnight for the same guest of a night event', async ({ backend }) => {
  const asOlga = await backend.as('olga');
  const at = (time: string) => Date.parse(`2026-06-${time}+02:00`);
  await backend.control('change', { kind: 'event', id: orgId, fields: { occurs: [{ start: at('20T18:00'), end: at('21T05:00') }] } });
  const counts: (number | undefined)[] = [];
  for (const time of ['20T23:45', '21T00:20', '21T05:30', '21T06:30']) {
    clock.set(at(time));
    const reply = await backend.post(ticketApi.checkIn, { orgId, code: 'T1002' }, asOlga);
    counts.push(reply.success ? reply.dailyCount : undefined);
  }
  expect(counts).toEqual([1, 2, 3, 1]);
  const saturday = new Day(2026, 5, 20).toJson();
  const period = { startDay: saturday, endDay: saturday };
  expect(await backend.post(ticketApi.checkInCount, { orgId, period }, asOlga)).toMatchObject({ checkIns: 1 });
});

test('says why a code opens no door', async ({ backend }) => {
  const asOlga = await backend.as('olga');
  const reasonFor = async (code: string) => {
    const reply = await backend.post(ticketApi.checkIn, { orgId, code }, asOlga);
    return reply.success || reply.reason;
  };
  expect(await reasonFor('T1100')).toBe('CODE_EXPIRED');
  expect(await reasonFor('T1008')).toBe('NOT_FOUND'); // it is for the summit
  expect(await reasonFor('T9999')).toBe('NOT_FOUND');
});
