import { creditApi, creditConfigApi } from '../../../src/repositories/credit/credit.api';
import { eventApi } from '../../../src/repositories/event/event.api';
import { EventState } from '../../../src/repositories/event/event-fields';
import { clock, expect, test } from '../../fixtures';
import { as, inHours, withBen } from './meetings.testing';

const [coffee, dinner] = ['meeting0', 'meeting2'] as const;

test('a meeting is for its members, and changed by who arranged it', async ({ backend }) => {
  const [anna, ben, olga] = [await as(backend, 'anna'), await as(backend, 'ben'), await as(backend, 'olga')];
  expect(await olga.read(coffee)).toBe('FORBIDDEN');
  expect(await anna.read(coffee)).toMatchObject({ name: 'Coffee at the loading dock', eventState: 'SCHEDULED_ONE', iAmAdmin: false });

  const location = { eventId: coffee, place: 'Hall 1', address: '' };
  expect(await backend.post(eventApi.location, location, anna.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  await backend.post(eventApi.location, location, ben.headers);
  expect(await backend.post(eventApi.rsvp, { eventId: coffee, reply: 'YES' }, olga.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  await backend.post(eventApi.rsvp, { eventId: coffee, reply: 'YES' }, anna.headers);
  expect(await anna.read(coffee)).toMatchObject({ place: 'Hall 1', rsvp: { anna: 'YES', ben: 'YES' }, eventState: 'SCHEDULED' });
});

test('a meeting without a description stays readable when its picture changes', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  expect(await ben.post(eventApi.update, { eventId: coffee, deleteBackgroundImage: true })).toMatchObject({ success: true });
  expect(await anna.read(coffee)).toMatchObject({ name: 'Coffee at the loading dock', backgroundImage: null });
});

test('people who join or leave a meeting find it in their calendar, or no longer', async ({ backend }) => {
  const [anna, ben, olga] = [await as(backend, 'anna'), await as(backend, 'ben'), await as(backend, 'olga')];
  const invite = { eventId: coffee, addMembers: ['olga', 'person7'] };
  expect(await backend.post(eventApi.membership, invite, anna.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(eventApi.membership, { eventId: coffee, addMembers: ['nina'] }, ben.headers)).toMatchObject({
    reason: 'NOT_FOUND',
  });
  await backend.post(eventApi.membership, invite, ben.headers);
  expect(await olga.read(coffee)).toMatchObject({ rsvp: { person7: 'NONE' } });
  expect(await olga.calendar()).toContain(coffee);
  await backend.post(eventApi.leave, { eventId: coffee }, olga.headers);
  expect(await olga.calendar()).not.toContain(coffee);
  expect(await olga.read(coffee)).toBe('FORBIDDEN');
  await backend.post(eventApi.remove, { eventId: coffee }, ben.headers);
  expect([await anna.read(coffee), await anna.calendar()]).toEqual(['NOT_FOUND', expect.not.arrayContaining([coffee])]);
});

test('the others read what becomes of a meeting, and agree to a new time again', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const eventId = (await anna.arrange())!;
  const reply = () => ben.post(eventApi.rsvp, { eventId, reply: 'YES' });
  expect(await reply()).toMatchObject({ event: { eventState: 'SCHEDULED', rsvp: { anna: 'YES', ben: 'YES' } } });
  await reply();

  const period = inHours(5);
  for (const refused of [
    await ben.post(eventApi.movePeriod, { eventId, period }),
    await ben.post(eventApi.update, { eventId, name: { EN_US: 'Mine' } }),
    await ben.post(eventApi.update, { eventId, deleteBackgroundImage: true }),
    await ben.post(eventApi.dueDate, { eventId, dueDate: 0 }),
    await ben.post(eventApi.cancel, { eventId }),
    await ben.post(eventApi.remove, { eventId }),
  ])
    expect(refused).toMatchObject({ reason: 'FORBIDDEN' });

  expect(await anna.post(eventApi.movePeriod, { eventId, period })).toMatchObject({
    event: { period, rsvp: { anna: 'YES', ben: 'NONE' } },
  });
  await anna.post(eventApi.location, { eventId, place: 'Canteen', address: '' });
  clock.set(period.start);
  const told = [
    'anna PAIR_EVENT_INVITATION',
    'ben PAIR_EVENT_RSVP',
    'anna SYS_PERIOD_MOVE',
    'anna PAIR_EVENT_LOCATION',
    'anna PAIR_EVENT_REMINDER',
  ];
  await expect.poll(() => ben.latest(withBen, told.length)).toEqual(told);
  await anna.post(eventApi.cancel, { eventId });
  await anna.post(eventApi.cancel, { eventId });
  expect(await ben.latest(withBen, 2)).toEqual(['anna PAIR_EVENT_REMINDER', 'anna PAIR_EVENT_CANCEL']);
  expect(await reply()).toMatchObject({ reason: 'BAD_REQUEST', message: 'Dieses Treffen wurde abgesagt.' });
});

test('Anna has a meeting in every state', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  const meetings = await Promise.all((await anna.calendar()).map((id) => anna.read(id)));
  const states = new Set(meetings.map((it) => typeof it === 'object' && it.eventState));
  expect(states).toEqual(new Set(EventState.values.flatMap((it) => (it === EventState.JOINABLE ? [] : EventState.toJson(it)))));
});

test('a vote ends with one of the proposed times', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  const { eventState, periodCollection } = (await anna.read(dinner)) as Exclude<Awaited<ReturnType<typeof anna.read>>, string | undefined>;
  const [first] = periodCollection?.periods ?? [];
  const select = (period: typeof first) => backend.post(eventApi.selectPeriod, { eventId: dinner, period: period! }, anna.headers);
  expect(eventState).toBe('VOTING');
  expect(await select({ start: 0, end: 1 })).toMatchObject({ reason: 'BAD_REQUEST' });
  await select(first);
  expect(await anna.read(dinner)).toMatchObject({ period: first, eventState: 'SCHEDULED' });
});

test('a session is in the calendar like a meeting, and cancelled or deleted by organisers only', async ({ backend }) => {
  const [anna, olga] = [await as(backend, 'anna'), await as(backend, 'olga')];
  expect(await anna.read('session9')).toBe('FORBIDDEN');
  expect(await anna.read('session7')).toMatchObject({ eventType: 'EventType.GENERIC', orgId: 'expo', eventState: 'SCHEDULED' });
  expect(await backend.post(eventApi.cancel, { eventId: 'session7' }, anna.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  await backend.post(eventApi.cancel, { eventId: 'session7' }, olga.headers);
  expect(await anna.read('session7')).toMatchObject({ eventState: 'CANCELED' });
  expect(await backend.post(eventApi.remove, { eventId: 'session7' }, anna.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  await backend.post(eventApi.remove, { eventId: 'session7' }, olga.headers);
  expect(await anna.read('session7')).toBe('NOT_FOUND');
});

test('organisers set how many credits participants have, by ticket if they like', async ({ backend }) => {
  const [anna, ben, olga, nina] = await Promise.all(['anna', 'ben', 'olga', 'nina'].map((name) => as(backend, name)));
  const config = { orgId: 'expo', enrollment: { initial: { amount: 5, byTicket: { business: 9 } }, price: { amount: 2 } } };
  const credit = ({ headers } = anna!) => backend.post(creditApi.read, { orgId: 'expo' }, headers);
  expect(await credit()).toMatchObject({ credit: { enrollment: {} } });
  expect(await backend.post(creditConfigApi.update, config, ben!.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(creditConfigApi.update, config, olga!.headers)).toMatchObject({ config: { enrollment: config.enrollment } });
  expect(await credit()).toMatchObject({ credit: { enrollment: { initial: 5, remaining: 1 } } });
  expect(await credit(nina)).toMatchObject({ reason: 'FORBIDDEN' });
});
