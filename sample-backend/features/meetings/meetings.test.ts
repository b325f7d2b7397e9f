/*
 * Sends requests to the sample backend as several people and checks who may read or change a
 * meeting, what the others learn of it, and how sessions and credits respond. The tests get a
 * backend from the fixtures, open a session per person, and often check an effect from somebody
 * else's side: their calendar, their chat, the messages waiting for them, or the newest mail. The
 * order inside a test matters, because later steps rely on the state and the clock that earlier
 * ones left behind.
 */
import { accountApi } from '../../../src/repositories/account/account.api';
import { creditApi, creditConfigApi } from '../../../src/repositories/credit/credit.api';
import { eventApi, type EventJson } from '../../../src/repositories/event/event.api';
import { EventState } from '../../../src/repositories/event/event-readers';
import { clock, expect, test } from '../../fixtures';
import { as, entry, inHours, withBen } from './meetings.testing';

/**
 * Ids from the sample world. Ben is the organiser of the first, with Anna as a guest who has not
 * answered yet; the second is still being voted on.
 */
const [coffee, dinner] = ['meeting0', 'meeting2'] as const;

test('a meeting is for its members, and changed by who arranged it', async ({ backend }) => {
  const [anna, ben, olga] = [await as(backend, 'anna'), await as(backend, 'ben'), await as(backend, 'olga')];
  expect(await olga.read(coffee)).toBe('FORBIDDEN');
  expect(await anna.read(coffee)).toMatchObject({ name: 'Coffee at the loading dock', eventState: 'SCHEDULED_ONE', iAmAdmin: false });

  const location = { eventId: coffee, place: 'Hall 1', address: '' };
  // The two refusals differ: a member who is no organiser gets NOT_PERMITTED, while somebody
  // outside the meeting gets FORBIDDEN, as on reading it.
  expect(await backend.post(eventApi.location, location, anna.headers)).toMatchObject({ reason: 'NOT_PERMITTED' });
  await backend.post(eventApi.location, location, ben.headers);
  expect(await backend.post(eventApi.rsvp, { eventId: coffee, reply: 'YES' }, olga.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  await backend.post(eventApi.rsvp, { eventId: coffee, reply: 'YES' }, anna.headers);
  // Anna's answer is what turns SCHEDULED_ONE into SCHEDULED, since Ben's YES was already there.
  expect(await anna.read(coffee)).toMatchObject({ place: 'Hall 1', rsvp: { anna: 'YES', ben: 'YES' }, eventState: 'SCHEDULED' });
});

test('a meeting without a description stays readable when its picture changes', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  // The update names no other field, so the name that Anna reads next also shows that omitted
  // fields keep their values.
  expect(await ben.post(eventApi.update, { eventId: coffee, deleteBackgroundImage: true })).toMatchObject({ success: true });
  expect(await anna.read(coffee)).toMatchObject({ name: 'Coffee at the loading dock', backgroundImage: null });
});

test('people who join or leave a meeting find it in their calendar and its chat, or no longer', async ({ backend }) => {
  const [anna, ben, olga] = [await as(backend, 'anna'), await as(backend, 'ben'), await as(backend, 'olga')];
  // Mixes the cases on purpose: two new accounts, Anna who is a member already, and a person known
  // by e-mail address alone.
  const addMembers = [entry('olga'), entry('person7'), entry('anna'), entry(null, 'zoe@sample.test')];
  expect(await anna.changePeople(coffee, { addMembers })).toMatchObject({ reason: 'NOT_PERMITTED' });
  expect(await olga.changePeople(coffee, { addMembers })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await ben.changePeople(coffee, { addMembers: [entry('nina')] })).toMatchObject({ reason: 'NOT_FOUND' });
  // Takes what already waits for Olga, so that the next call tells what the change itself brought
  // her.
  await olga.news();
  await ben.changePeople(coffee, { addMembers });
  expect((await olga.news()).map(({ type }) => type)).toEqual(expect.arrayContaining(['EVENT_MAJOR', 'CHAT_MESSAGE', 'FILOFAX_CHANGE']));
  expect(await olga.read(coffee)).toMatchObject({ rsvp: { person7: 'NONE', anna: 'NONE', ben: 'YES' } });
  // Five people: Anna, Ben, Olga, person7 and the one with only an address. Anna was in the list
  // again but is not counted twice, and her answer is still NONE.
  expect(Object.keys(((await olga.read(coffee)) as EventJson).rsvp ?? {})).toHaveLength(5);
  expect(await olga.calendar()).toContain(coffee);
  const own = `EVENT-${coffee}`;
  // The same chat ends differently for each reader: Olga, who is new, sees her invitation last,
  // while Anna sees that the members have changed.
  expect([await olga.latest(own, 1), await anna.latest(own, 1)]).toEqual([['ben EVENT_INVITATION'], ['ben SYS_CHANGE_MEMBERS']]);
  await ben.changePeople(coffee, { addMembers: [entry('sam')] });
  const { latest } = await as(backend, 'sam');
  // Sam finds one invitation, his own, although others were invited before him. A refusal from
  // latest would be a plain string; wrapping and flattening turns it into a list without
  // invitations, so the length check fails instead of the filter.
  expect([await latest(own, 9)].flat().filter((it) => it.endsWith('EVENT_INVITATION'))).toHaveLength(1);

  await olga.post(eventApi.leave, { eventId: coffee });
  await ben.changePeople(coffee, { removeMembers: ['person7'] });
  expect(await anna.latest(own, 1)).toEqual(['ben SYS_KICK_EVENT']);
  expect(await olga.calendar()).not.toContain(coffee);
  expect(await olga.read(coffee)).toBe('FORBIDDEN');
  await ben.post(eventApi.remove, { eventId: coffee });
  // Once deleted, the meeting is NOT_FOUND even for a member, unlike the FORBIDDEN that Olga got
  // after leaving. With a single id in the list, the negated matcher means that this id is absent.
  expect([await anna.read(coffee), await anna.calendar()]).toEqual(['NOT_FOUND', expect.not.arrayContaining([coffee])]);
});

test('a meeting has an organiser as long as it can change', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const removeAdmins = ['ben'];
  // Ben is the only organiser here, so removing him would leave none. The same request succeeds
  // two steps later, when Anna is one too.
  expect(await ben.changePeople(coffee, { removeAdmins })).toMatchObject({ reason: 'BAD_REQUEST' });
  await ben.changePeople(coffee, { addAdmins: [entry('anna')] });
  expect(await anna.changePeople(coffee, { removeAdmins })).toMatchObject({ event: { admins: ['anna'], iAmAdmin: true } });
  expect(await anna.post(eventApi.leave, { eventId: coffee })).toMatchObject({ message: 'Make somebody else an organizer first.' });
  // The cast picks the kind of period that has an end in milliseconds, as whole days have none.
  // The clock stands exactly at the end, which already counts as over.
  clock.set((((await anna.read(coffee)) as EventJson).period as { readonly end: number }).end);
  expect(await anna.changePeople(coffee, { addMembers: [entry('olga')] })).toMatchObject({ message: 'This meeting is over.' });
});

test('the others read what becomes of a meeting, and agree to a new time again', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const eventId = (await anna.arrange())!;
  const reply = () => ben.post(eventApi.rsvp, { eventId, reply: 'YES' });
  expect(await reply()).toMatchObject({ event: { eventState: 'SCHEDULED', rsvp: { anna: 'YES', ben: 'YES' } } });
  // Repeats the same answer. The chat further down must still hold one PAIR_EVENT_RSVP: a second
  // would push the invitation out of the five latest messages.
  await reply();

  const period = inHours(5);
  // All six requests are sent, one after another, before the loop checks the first reply. Ben is a
  // guest here, so none of them may take effect.
  for (const refused of [
    await ben.post(eventApi.movePeriod, { eventId, period }),
    await ben.post(eventApi.update, { eventId, name: { EN_US: 'Mine' } }),
    await ben.post(eventApi.update, { eventId, deleteBackgroundImage: true }),
    await ben.post(eventApi.dueDate, { eventId, dueDate: 0 }),
    await ben.post(eventApi.cancel, { eventId }),
    await ben.post(eventApi.remove, { eventId }),
  ])
    expect(refused).toMatchObject({ reason: 'NOT_PERMITTED' });

  // A new time puts Ben back to NONE, because his YES was for the old one. Anna chose the new time
  // herself and keeps her YES.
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
  // No request of this test asks for the reminder; it follows from the clock, so the check is
  // repeated until the message has arrived.
  await expect.poll(() => ben.latest(withBen, told.length)).toEqual(told);
  await anna.post(eventApi.cancel, { eventId });
  // The second cancellation must stay silent: the last two messages are the reminder and a single
  // PAIR_EVENT_CANCEL.
  await anna.post(eventApi.cancel, { eventId });
  expect(await ben.latest(withBen, 2)).toEqual(['anna PAIR_EVENT_REMINDER', 'anna PAIR_EVENT_CANCEL']);
  expect(await reply()).toMatchObject({ reason: 'BAD_REQUEST', message: 'Dieses Treffen wurde abgesagt.' });
});

test('what becomes of a meeting comes to the others by e-mail, unless they want none', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const eventId = (await anna.arrange({ eventType: 'EventType.VIDEOCALL' }))!;
  const answer = (reply: 'YES' | 'NO') => ben.post(eventApi.rsvp, { eventId, reply });
  // Ben gets his mail in German, and the invitation names the kind of meeting.
  expect((await backend.newestMail()).text).toContain('Videoanruf');
  await answer('YES');
  await anna.post(eventApi.movePeriod, { eventId, period: inHours(5) });
  // The pattern fixes the wording and asks for something like 9:30 after it, without tying the
  // test to a certain hour.
  expect(await backend.newestMail()).toMatchObject({
    to: 'ben@sample.test',
    text: expect.stringMatching(/^„Lunch“ ist jetzt so geplant: .*\d:\d\d/),
  });
  await answer('NO');
  expect(await backend.newestMail()).toMatchObject({ to: 'anna@sample.test', subject: 'A meeting was cancelled' });
  await answer('YES');
  await ben.post(accountApi.update, { wantEmail: 'WantEmail.NONE' });
  await anna.post(eventApi.cancel, { eventId });
  // The newest mail is still one to Anna. Had the cancellation been mailed to Ben, his would be
  // the newest.
  expect(await backend.newestMail()).toMatchObject({ to: 'anna@sample.test' });
});

test('Anna has a meeting in every state', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  const meetings = await Promise.all((await anna.calendar()).map((id) => anna.read(id)));
  // A read that was refused gives a string and so puts false into the set, which makes the
  // comparison fail. Comparing sets demands that no state is missing and that none is unexpected,
  // however many meetings share one.
  const states = new Set(meetings.map((it) => typeof it === 'object' && it.eventState));
  expect(states).toEqual(new Set(EventState.values.flatMap((it) => (it === EventState.JOINABLE ? [] : EventState.toJson(it)))));
});

test('a vote ends with one of the proposed times', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  // Reading gives the event, a reason or undefined; the cast leaves the event alone, so that its
  // fields can be taken apart.
  const { eventState, periodCollection } = (await anna.read(dinner)) as Exclude<Awaited<ReturnType<typeof anna.read>>, string | undefined>;
  const [first] = periodCollection?.periods ?? [];
  const select = (period: typeof first) => backend.post(eventApi.selectPeriod, { eventId: dinner, period: period! }, anna.headers);
  expect(eventState).toBe('VOTING');
  // A period from 0 to 1 is none of the proposed times.
  expect(await select({ start: 0, end: 1 })).toMatchObject({ reason: 'BAD_REQUEST' });
  await select(first);
  expect(await anna.read(dinner)).toMatchObject({ period: first, eventState: 'SCHEDULED' });
});

test('a session is in the calendar like a meeting, and cancelled or deleted by organisers only', async ({ backend }) => {
  const [anna, olga] = [await as(backend, 'anna'), await as(backend, 'olga')];
  expect(await anna.read('session9')).toBe('FORBIDDEN');
  expect(await anna.read('session7')).toMatchObject({ eventType: 'EventType.GENERIC', orgId: 'expo', eventState: 'SCHEDULED' });
  // For a session the refusal is FORBIDDEN even though Anna can read it, whereas a guest of a
  // meeting gets NOT_PERMITTED.
  expect(await backend.post(eventApi.cancel, { eventId: 'session7' }, anna.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  await backend.post(eventApi.cancel, { eventId: 'session7' }, olga.headers);
  expect(await backend.newestMail()).toMatchObject({ to: expect.stringContaining('anna'), text: '“Parcels by tram” does not take place.' });
  // A cancelled session stays readable; deleting it below is what makes it NOT_FOUND.
  expect(await anna.read('session7')).toMatchObject({ eventState: 'CANCELED' });
  expect(await backend.post(eventApi.remove, { eventId: 'session7' }, anna.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  await backend.post(eventApi.remove, { eventId: 'session7' }, olga.headers);
  expect(await anna.read('session7')).toBe('NOT_FOUND');
});

test('organisers set how many credits participants have, by ticket if they like', async ({ backend }) => {
  const [anna, ben, olga, nina] = await Promise.all(['anna', 'ben', 'olga', 'nina'].map((name) => as(backend, name)));
  const config = { orgId: 'expo', enrollment: { initial: { amount: 5, byTicket: { business: 9 } }, price: { amount: 2 } } };
  // Asks as Anna unless another session is given. The elements of the mapped array may be
  // undefined to the compiler, hence the exclamation marks.
  const credit = ({ headers } = anna!) => backend.post(creditApi.read, { orgId: 'expo' }, headers);
  expect(await credit()).toMatchObject({ credit: { enrollment: {} } });
  expect(await backend.post(creditConfigApi.update, config, ben!.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(creditConfigApi.update, config, olga!.headers)).toMatchObject({ config: { enrollment: config.enrollment } });
  // Anna gets the general amount of 5, not the 9 of a business ticket. One remaining means that 4
  // are spent, which fits two enrolments at a price of 2.
  expect(await credit()).toMatchObject({ credit: { enrollment: { initial: 5, remaining: 1 } } });
  expect(await credit(nina)).toMatchObject({ reason: 'FORBIDDEN' });
});
