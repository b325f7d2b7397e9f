/*
 * Checks the creating and rescheduling of meetings from outside: people sign in to a sample
 * backend, post requests, and read what has reached their calendar, chats, news and mail. Helpers
 * fill in an ordinary lunch, of which a test changes what matters to it. Arranging yields the id
 * of the meeting, or the reason of a refusal as text, so both can be compared directly. Requests
 * of one person need different progress ids to create different meetings. Mail is checked by the
 * newest one, so that check has to follow the request that sends it.
 */
import { authApi } from '../../../src/core/session/auth.api';
import { accountApi } from '../../../src/repositories/account/account.api';
import { blockApi } from '../../../src/repositories/block/block.api';
import { Day } from '../../../src/core/time/day.api';
import { HOUR, MINUTE } from '../../../src/core/time/time-units';
import { contactApi } from '../../../src/repositories/contact/contact.api';
import { eventApi } from '../../../src/repositories/event/event.api';
import { clock, expect, test } from '../../fixtures';
import { as, entry, inHours, lunch, withBen } from './meetings.testing';

test('an invitation reaches the others at once, in the chat and in their calendar', async ({ backend }) => {
  // Anna arranges the meeting. Ben shares the chat it comes from, and Sam does not, so the two are
  // reached in different chats.
  const [anna, ben, sam] = [await as(backend, 'anna'), await as(backend, 'ben'), await as(backend, 'sam')];
  const participant = ['anna', 'ben', 'sam'].map((id) => entry(id));
  const eventId = (await anna.arrange({ participant, note: '1 < 2\nSee you!' }))!;

  const heard = (await ben.news()).map(({ type }) => type);
  // Ben must not be told twice, once in the chat with Anna and once in that of the meeting.
  expect(heard.filter((it) => it === 'CHAT_MESSAGE')).toHaveLength(1);
  expect(heard).toEqual(expect.arrayContaining(['EVENT_MAJOR', 'FILOFAX_CHANGE']));
  expect(await ben.calendar()).toContain(eventId);
  // The note is kept in two forms: the description is HTML, with "<" escaped and the line break as
  // a tag, while the preview in the invitation stays plain text.
  expect(await ben.read(eventId)).toMatchObject({
    ...{
      name: 'Lunch',
      description: '1 &lt; 2<br>See you!',
      invitation: { preview: '1 < 2\nSee you!' },
      origin: withBen,
      eventState: 'SCHEDULED',
      iAmAdmin: false,
    },
    rsvp: { anna: 'YES', ben: 'NONE', sam: 'NONE' },
  });

  // Sam is not in the chat of the two, and reads the invitation in that of the meeting. Everybody reads it once.
  expect(await ben.latest(withBen, 1)).toEqual(['anna PAIR_EVENT_INVITATION']);
  // The chat of a meeting is addressed by its event id.
  const own = `EVENT-${eventId}`;
  expect([await anna.latest(own, 9), await ben.latest(own, 9), await sam.latest(own, 9)]).toEqual([[], [], ['anna EVENT_INVITATION']]);
});

test('a request that comes again creates no second meeting', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const before = await anna.calendar();
  // Anna's two requests share a progress id, so the second returns the first meeting in spite of
  // its other name. Ben sends the same id, and gets a meeting of his own.
  const ids = [await anna.arrange(), await anna.arrange({ name: 'Lunch!' }), await ben.arrange()];
  expect(new Set(ids).size).toBe(2); // the progress ids of others are none of ours
  // Two more, as Anna's own meeting and Ben's invitation both appear in her calendar.
  expect((await anna.calendar()).length).toBe(before.length + 2);
  // The first entry was there before. Had Anna's repeat been announced again, her invitation would
  // stand here twice.
  expect(await ben.latest(withBen, 3)).toEqual([expect.any(String), 'anna PAIR_EVENT_INVITATION', 'ben PAIR_EVENT_INVITATION']);
});

test('somebody without an account is invited by e-mail, and finds the meeting after registering', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  // Rosa has no account id, only an address. It is written with a capital letter here, and is
  // expected in small letters on the mail.
  const eventId = (await anna.arrange({ participant: [entry('ben'), { ...entry(null, 'Rosa@sample.test'), firstName: 'Rosa' }] }))!;
  const mail = await backend.newestMail();
  expect(mail).toMatchObject({ to: 'rosa@sample.test', subject: 'You are invited: Lunch' });
  const meeting = await ben.read(eventId);
  // Reading gives a text when it is refused, hence the check for an object. Rosa's id was made by
  // the backend, so she is found as the one who is neither Anna nor Ben.
  const rosa = typeof meeting === 'object' ? Object.keys(meeting.rsvp ?? {}).find((id) => !['anna', 'ben'].includes(id))! : '';
  // Ben sees the name that Anna entered, but not the address.
  expect(await ben.post(contactApi.read, { accountIdList: [rosa] })).toMatchObject({
    contactById: { [rosa]: { model: { firstName: 'Rosa', email: '' } } },
  });

  // The last part of the link in the mail is what registering expects.
  const hyperlink = mail.link!.split('/').at(-1)!;
  const login = await backend.post(authApi.registerHyperlink, { hyperlink, locale: 'EN_US', timezone: 'Europe/Berlin' });
  const headers = { authorization: `Bearer ${login.success ? login.jwt : ''}` };
  // The reply stands under the id from the invitation, so registering has taken over that id and
  // made no second Rosa.
  expect(await backend.post(eventApi.rsvp, { eventId, reply: 'YES' }, headers)).toMatchObject({ event: { rsvp: { [rosa]: 'YES' } } });
});

test('an invitation by e-mail says when and where, as far as that is settled', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  // Formatted times can contain special spaces, for example before "AM". All white space becomes a
  // plain space, so that the texts below can be typed normally.
  const text = async () => (await backend.newestMail()).text.replace(/\s/g, ' ');
  const period = { start: Date.parse('2026-06-18T11:00+02:00'), end: Date.parse('2026-06-18T11:30+02:00') };
  // No name and no message are sent with it. The place in the expected text is that of the spot.
  const table = { orgId: 'expo', profileId: 'samPrf', eventType: 'EventType.SPOT', spotId: 'spot4', vipVendorId: null } as const;
  await ben.post(eventApi.createSpot, { ...table, period, progressId: '1', message: '' });
  expect(await text()).toBe('Ben Adeyami wants to meet you: Thu, 18 Jun, 11:00 – 11:30 AM (GMT+2), Rope loft, for quiet talks.');
  const atGate = { place: 'Gate 7', participant: [entry('sam')] };
  await anna.arrange({ ...atGate, periodCollection: { periods: [period] } });
  expect(await text()).toBe('Anna Wintermoor wants to meet you: Thu, 18 Jun, 11:00 – 11:30 AM (GMT+2), Gate 7.');
  // The clocks in Berlin go back in this night. From 2:30 at GMT+2 to 3:30 at GMT+1 two hours
  // pass, though the clock shows one, so the mail has to name both offsets.
  const night = { start: Date.parse('2026-10-25T02:30+02:00'), end: Date.parse('2026-10-25T03:30+01:00') };
  await anna.arrange({ ...atGate, progressId: '3', periodCollection: { periods: [night] } });
  expect(await text()).toBe('Anna Wintermoor wants to meet you: Sun, 25 Oct, 2:30 AM GMT+2 – 3:30 AM (GMT+2 – GMT+1), Gate 7.');
  // This is the second 2:30 of the same night, an hour after the first. Start and end share GMT+1,
  // so it is named once. The place ends in a full stop, and the sentence must not add another.
  const later = { start: Date.parse('2026-10-25T02:30+01:00'), end: Date.parse('2026-10-25T02:45+01:00') };
  await anna.arrange({ ...atGate, place: 'Quay Rd.', progressId: '4', periodCollection: { periods: [later] } });
  expect(await text()).toBe('Anna Wintermoor wants to meet you: Sun, 25 Oct, 2:30 – 2:45 AM GMT+1, Quay Rd.');
  // With two times nothing is settled yet, so the mail asks for a vote and names neither a time
  // nor the place.
  await anna.arrange({ ...atGate, progressId: '2', periodCollection: { periods: [inHours(1), inHours(2)] } });
  expect(await text()).toBe('Anna Wintermoor wants to meet you. Please vote on the time.');
});

test('who wants no e-mails is invited in the app alone', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  await ben.post(accountApi.update, { wantEmail: 'WantEmail.NONE' });
  // Ben stands after Sam in the list, so a mail sent to him in that order would be the newest, and
  // the next check would fail.
  const eventId = await anna.arrange({ participant: [entry('sam'), entry('ben')] });
  expect(await backend.newestMail()).toMatchObject({ to: 'sam@sample.test' });
  // Without the mail he still gets the meeting itself.
  expect(await ben.calendar()).toContain(eventId);
});

test('nobody invites strangers, or those who have blocked them, which shows as no answer', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  // These four are refused before anything is saved. Otherwise the later request with the usual
  // progress id would be answered with one of their meetings.
  expect(await anna.arrange({ participant: [entry('nina')] })).toBe('NOT_FOUND');
  // Anna is not in the chat of Ben and Vera, so she cannot name it as the origin.
  expect(await anna.arrange({ originChatId: 'PAIR-ben-vera' })).toBe('FORBIDDEN');
  expect(await anna.arrange({ name: ' ' })).toBe('BAD_REQUEST');
  expect(await anna.arrange({ periodCollection: { periods: [inHours(-2)] } })).toBe('BAD_REQUEST');
  await ben.post(blockApi.update, { blockAccounts: ['anna'], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] });
  const period = { start: Date.parse('2026-06-18T11:00+02:00'), end: Date.parse('2026-06-18T11:30+02:00') };
  const spot = { orgId: 'expo', profileId: 'benPrf', eventType: 'EventType.SPOT', period, spotId: null, vipVendorId: null } as const;
  // A booking at the event takes a different path from an arranged lunch, and has to treat the
  // block in the same way. Its own progress id keeps the two apart.
  const booked = await anna.post(eventApi.createSpot, { ...spot, progressId: '2', message: '' });
  // If the booking failed, the empty id would be missing from Anna's calendar and the test would
  // fail there.
  for (const eventId of [await anna.arrange(), booked.success ? booked.eventId : '']) {
    // Anna has the meeting in her calendar. Ben neither has it nor may read it.
    expect([await anna.calendar(), await ben.calendar(), await ben.read(eventId)]).toEqual([
      expect.arrayContaining([eventId]),
      expect.not.arrayContaining([eventId]),
      'FORBIDDEN',
    ]);
    // Ben appears as somebody who has not replied, so Anna cannot tell the block from silence.
    expect(await anna.read(eventId)).toMatchObject({ eventState: 'SCHEDULED_ONE', rsvp: { anna: 'YES', ben: 'NONE' } });
  }
  // Nor does he hear of it in a chat.
  expect((await ben.news()).map(({ type }) => type)).not.toContain('CHAT_MESSAGE');
});

test('what a blocked person writes in a meeting that both had before reaches the others alone', async ({ backend }) => {
  const [anna, ben, sam] = [await as(backend, 'anna'), await as(backend, 'ben'), await as(backend, 'sam')];
  const participant = ['anna', 'ben', 'sam'].map((id) => entry(id));
  // Without an original chat the invitation goes to the meeting's own chat. Ben creates it before
  // the block, so Anna is a full member.
  const eventId = (await ben.arrange({ participant, originChatId: null, note: 'See you!', place: 'Gate 7' }))!;
  const block = { blockAccounts: ['ben'], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] };
  await anna.post(blockApi.update, block);
  // Takes what has arrived so far, so that the check below sees just what comes after the block.
  await anna.news();
  const why = 'Why did you block me?';
  // The same sentence goes into every text that Ben can change here, so one search can find it
  // wherever it leaks.
  await ben.post(eventApi.update, { eventId, name: { EN_US: why }, description: { EN_US: why } });
  await ben.post(eventApi.location, { eventId, place: why, address: why });
  expect(await sam.read(eventId)).toMatchObject({ name: why, description: why, place: why });
  // Anna keeps the texts from before the block, while Sam reads the new ones.
  expect(await anna.read(eventId)).toMatchObject({ name: 'Lunch', description: 'See you!', place: 'Gate 7' });
  // The news is searched as one string, so that no field can be forgotten.
  expect(JSON.stringify(await anna.news())).not.toContain(why);

  const period = { start: Date.parse('2026-06-18T11:00+02:00'), end: Date.parse('2026-06-18T11:30+02:00') };
  // Now the other way round: Sam blocks Anna, who then proposes a time with a message in a meeting
  // of the two. She reads her own words as its description, and Sam must find them neither in the
  // meeting nor in his news.
  await sam.post(blockApi.update, { ...block, blockAccounts: ['anna'] });
  expect(await anna.post(eventApi.counterProposal, { eventId: 'meeting11', period, spotId: null, message: why })).toMatchObject({
    event: { description: why },
  });
  expect(JSON.stringify([await sam.read('meeting11'), await sam.news()])).not.toContain(why);
});

test('in an open meeting everybody invites others, and changes nothing else', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const eventId = (await anna.arrange({ permission: 'OPEN' }))!;
  const addMembers = [entry('olga')];
  // Ben may add Olga, but not make himself an admin. Asking for both in one request is refused.
  expect(await ben.changePeople(eventId, { addMembers, addAdmins: [entry('ben')] })).toMatchObject({ reason: 'NOT_PERMITTED' });
  expect(await ben.changePeople(eventId, { addMembers })).toMatchObject({
    event: { permission: 'OPEN', rsvp: { anna: 'YES', ben: 'NONE', olga: 'NONE' } },
  });
});

test('nobody arranges a call or a vote that cannot take place', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  const call = { eventType: 'EventType.VIDEOCALL' } as const;
  const { start } = inHours(1);
  const lasting = (hours: number) => ({ start, end: start + hours * HOUR });
  const day = new Day(2026, 5, 20).toJson();
  // The later time stands first on purpose. The last one begins in 30 hours, so a vote that ends
  // in 29 is fine and one that ends in 31 is not. Going by the order of the list would compare
  // with 20 and refuse both.
  const vote = { periodCollection: { periods: [inHours(30), inHours(20)] } };
  // Six hours is the longest call that passes, and a whole day is too long as well. Alone, Anna
  // can keep a fixed time, but no call and no vote. The changes themselves serve as the progress
  // id, so that no row is answered with the meeting of an earlier one.
  for (const [changes, answer] of [
    [{ ...call, periodCollection: { periods: [lasting(6)] } }, { success: true }],
    [{ ...call, periodCollection: { periods: [lasting(7)] } }, { message: 'Video call cannot be longer than 6 hours.' }],
    [
      { ...call, periodCollection: { periods: [{ startDay: day, endDay: day }] } },
      { message: 'Video call cannot be longer than 6 hours.' },
    ],
    [{ participant: [entry('anna')] }, { success: true }],
    [{ ...call, participant: [entry('anna')] }, { message: 'You must select at least two participants' }],
    [{ ...vote, participant: [entry('anna')] }, { message: 'You must select at least two participants' }],
    [{ ...vote, dueDate: inHours(29).start }, { success: true }],
    [{ ...vote, dueDate: inHours(31).start }, { message: 'The vote has to end before the last time begins.' }],
    [{ ...vote, dueDate: clock.now() - MINUTE }, { message: 'There is no time left to vote. Choose a later one.' }],
  ] as const)
    expect(await anna.post(eventApi.createGeneric, lunch({ ...changes, progressId: JSON.stringify(changes) }))).toMatchObject(answer);
  // The limit also holds when a meeting is moved, not just when it is created.
  expect(await anna.post(eventApi.movePeriod, { eventId: 'meeting14', period: lasting(7) })).toMatchObject({ reason: 'BAD_REQUEST' });
});

test('a whole day lasts as long as it does where its creator is', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  await backend.control('change', { kind: 'account', id: 'anna', fields: { timezone: 'America/New_York' } });
  // Months count from 0, so this is 17 June.
  const day = new Day(2026, 5, 17).toJson();
  // Sets the clock, arranges the day and reads its state. The time is the progress id, so that the
  // second call creates its own meeting. After a refusal there is no meeting to read, and the
  // reason is returned instead.
  const stateAt = async (time: string) => {
    clock.set(Date.parse(time));
    const eventId = await anna.arrange({ progressId: time, periodCollection: { periods: [{ startDay: day, endDay: day }] } });
    const meeting = await anna.read(`${eventId}`);
    return typeof meeting === 'object' ? meeting.eventState : eventId;
  };
  // Half past eleven in New York is 5:30 on the 18th in Berlin. The day still runs, so Anna's time
  // zone counts. An hour later it is over there too, and can no longer be chosen.
  expect(await stateAt('2026-06-17T23:30-04:00')).toBe('RUNNING');
  expect(await stateAt('2026-06-18T00:30-04:00')).toContain('BAD_REQUEST');
});

test('the other one answers a proposed time, which ends the proposal', async ({ backend }) => {
  const [anna, sam, ben] = [await as(backend, 'anna'), await as(backend, 'sam'), await as(backend, 'ben')];
  const eventId = 'meeting11';
  const period = { start: Date.parse('2026-06-18T11:00+02:00'), end: Date.parse('2026-06-18T11:30+02:00') };
  // Takes the post function of whoever proposes, by default Anna's.
  const propose = ({ post } = anna) => post(eventApi.counterProposal, { eventId, period, spotId: null, message: '' });
  // Ben does not belong to this meeting of Anna and Sam.
  expect(await propose(ben)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await anna.post(eventApi.counterProposal, { eventId: 'meeting4', period, spotId: null, message: '' })).toMatchObject({
    reason: 'BAD_REQUEST', // it is not booked at the event
  });
  // The meeting moves from 10:30 to 11:00. Anna has agreed by proposing, Sam is asked again, and
  // the old time is kept for comparison.
  expect(await propose()).toMatchObject({
    event: {
      ...{ period, rsvp: { anna: 'YES', sam: 'NONE' }, eventState: 'SCHEDULED_ONE' },
      counterProposal: { initiator: 'anna', initialPeriod: { start: Date.parse('2026-06-18T10:30+02:00') } },
    },
  });
  expect(await sam.latest('PAIR-anna-sam', 1)).toEqual(['anna PAIR_EVENT_COUNTER_PROPOSAL']);
  await sam.post(eventApi.rsvp, { eventId, reply: 'YES' });
  const agreed = await anna.read(eventId);
  expect(agreed).toMatchObject({ period, eventState: 'SCHEDULED' });
  // Once Sam agrees, the new period is simply the period of the meeting, and no trace of the
  // proposal is shown.
  expect(agreed).not.toHaveProperty('counterProposal');
});
