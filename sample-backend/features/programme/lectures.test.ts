/*
 * Checks from outside who sees which sessions, who may create or change them, how sheets are
 * imported and who is told by e-mail about a change. `programme` lists the sessions as a given
 * account sees them, and many tests write as olga and then look through the eyes of somebody else.
 * `backend.control` changes records directly, for states that a test needs but does not want to
 * reach through calls. Later steps in a test rely on what earlier ones have stored.
 */
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { formatApi } from '../../../src/repositories/format/format.api';
import { lectureApi, type LectureJson } from '../../../src/repositories/lecture/lecture.api';
import { newLecture } from '../../../src/repositories/lecture/new-lecture';
import { Course } from '../../../src/repositories/organization/course';
import { newSpeaker } from '../../../src/repositories/org-profile/new-speaker';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { phoneProvider } from '../../../src/repositories/phone/phone-provider';
import { PhoneType } from '../../../src/repositories/phone/phone-type';
import { roomApi } from '../../../src/repositories/room/room.api';
import { expect, type SampleBackend, test } from '../../fixtures';
import { only } from '../../records/present';
import type { Mail } from '../../server/backend';

const orgId = 'expo';
/**
 * Sessions that not everybody gets, by what is special about them. `seenBy` answers in the order
 * of these keys, so the expected lists below follow it too.
 */
const special = { invited: 'session4', notForVisitors: 'session9', assigned: 'session10', draft: 'session11', proposed: 'session12' };

/**
 * One page of 200 stands for the whole programme. A refused account gets an empty list, just like
 * one for which there is nothing.
 */
async function programme(backend: SampleBackend, name: string) {
  const reply = await backend.post(lectureApi.list, { orgId, limit: 200, cursor: null }, await backend.as(name));
  return reply.success ? reply.lectures : [];
}

test('everybody gets the sessions that are for them', async ({ backend }) => {
  const seenBy = async (name: string) => {
    const ids = (await programme(backend, name)).map(({ eventId }) => eventId);
    return Object.entries(special).flatMap(([kind, id]) => (ids.includes(id) ? kind : []));
  };
  // The tickets have to be set before the lists are read: with the visitor ticket alone anna
  // misses `notForVisitors`, while ben gets it through his second one.
  await backend.control('change', { kind: 'person', id: 'expo-annaPrf', fields: { tickets: ['visitor'] } });
  await backend.control('change', { kind: 'person', id: 'expo-benPrf', fields: { tickets: ['visitor', 'business'] } });
  expect(await seenBy('anna')).toEqual(['invited', 'proposed']);
  expect(await seenBy('ben')).toEqual(['notForVisitors', 'assigned', 'proposed']);
  expect(await seenBy('olga')).toEqual(Object.keys(special));
  expect(await seenBy('nina')).toEqual([]);

  // One reply holds three outcomes, so a session that is refused or missing does not spoil the
  // others.
  const read = { eventIdList: [special.draft, 'session0', 'nowhere'], source: false };
  expect(await backend.post(lectureApi.read, read, await backend.as('anna'))).toMatchObject({
    eventById: { [special.draft]: { reason: 'FORBIDDEN' }, session0: { success: true }, nowhere: { reason: 'NOT_FOUND' } },
  });
});

test('organisers plan the sessions, and only they get the plans', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  const period = { start: 1, end: 2 };
  const fields = { name: { EN_US: 'Kerbs', DE_DE: 'Bordsteine' }, period, roomId: 'room1' };
  const creation = newLecture({ orgId, course: Course.HYBRID }, '1', fields);
  expect(await backend.post(lectureApi.create, creation, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  const created = await backend.post(lectureApi.create, creation, olga);
  const { eventId } = (created as { readonly lecture: LectureJson }).lecture;
  // The same progress id again gives the session that exists, not a second one.
  expect(await backend.post(lectureApi.create, creation, olga)).toMatchObject({ lecture: { eventId } });
  // Leaves out one field at a time. Most of these requests carry the progress id that is known
  // already, so an incomplete request is refused rather than answered with the existing session.
  // The second argument of `expect` names the field in the failure message.
  for (const field of Object.keys(creation))
    expect(await backend.post(lectureApi.create, { ...creation, [field]: undefined }, olga), field).toMatchObject({
      reason: 'BAD_REQUEST',
    });
  // The creation needs a new progress id here. With '1' it would get the session from above,
  // before its name and period are looked at.
  for (const wrong of [{ name: { EN_US: ' ' } }, { period: { start: 2, end: 2 } }]) {
    expect(await backend.post(lectureApi.create, { ...creation, progressId: '2', ...wrong }, olga)).toMatchObject({
      reason: 'BAD_REQUEST',
    });
    expect(await backend.post(lectureApi.update, { orgId, eventId, ...wrong }, olga)).toMatchObject({ reason: 'BAD_REQUEST' });
  }
  const parts = [{ name: { EN_US: 'One', DE_DE: 'Eins' }, description: { EN_US: 'a < b' }, descriptionIsMarkdown: true }];
  // Puts a plan for organisers into the record directly, so that the end of the test can check
  // that ben does not get it.
  await backend.control('change', {
    kind: 'session',
    id: eventId,
    fields: { partCollection: { adminDeck: { fileId: 'a', name: 'Plan' } } },
  });
  const changes = { orgId, eventId, isPublished: true, isPublic: true, isBlocker: true, partCollection: { parts } };
  // `orgIsPublic` is the name in replies. A request has to say `isPublic`, even if it sends both.
  const byReadName = { ...changes, orgIsPublic: true };
  expect(await backend.post(lectureApi.update, byReadName, olga)).toMatchObject({ reason: 'BAD_REQUEST' });
  expect(await backend.post(lectureApi.update, changes, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  // Neither the name, the room nor the settings of the call were sent, so they have to be those of
  // the creation.
  expect(await backend.post(lectureApi.update, changes, olga)).toMatchObject({
    lecture: {
      nameSource: creation.name,
      orgRoomId: 'room1',
      orgIsPublic: true,
      orgIsBlocker: true,
      phoneProvider: creation.phoneProvider,
      partCollection: { parts: [{ nameSource: parts[0]!.name }] },
    },
  });

  // Ben reads German, and gets one text where olga gets the source in all languages. The period
  // ends two milliseconds after the epoch, hence PAST. The `<` of the Markdown text is escaped in
  // the HTML.
  const seen = (await programme(backend, 'ben')).find((it) => it.eventId === eventId);
  expect(seen).toMatchObject({
    name: 'Bordsteine',
    eventState: 'PAST',
    partCollection: { parts: [{ name: 'Eins', description: 'a < b', descriptionHtml: '<p>a &lt; b</p>' }] },
  });
  // The settings of the call and the organisers' plan are in the record, but not in what a
  // participant receives.
  expect(seen).not.toHaveProperty('phoneProvider');
  expect(seen).not.toHaveProperty('partCollection.adminDeck');
});

test('the settings of calls come whole, with their kind', async ({ backend }) => {
  const olga = await backend.as('olga');
  const update = (fields: object) => backend.post(lectureApi.update, { orgId, eventId: 'session1', ...fields }, olga);
  const call = phoneProvider(PhoneType.URL, orgId, 'https://calls.test');
  const zoom = phoneProvider(PhoneType.ZOOM_MEETING, orgId, '', 'stageZoom');
  // In this order: a new kind without settings, settings that do not fit the kind the session has,
  // settings of another kind than the one sent, settings without their address, and settings for
  // another event.
  for (const wrong of [
    { phoneType: 'URL' },
    { phoneProvider: call },
    { phoneType: 'URL', phoneProvider: zoom },
    { phoneType: 'URL', phoneProvider: { ...call, url: undefined } },
    { phoneType: 'URL', phoneProvider: { ...call, orgId: 'summit' } },
  ])
    expect(await update(wrong)).toMatchObject({ reason: 'BAD_REQUEST' });
  expect(await update({ phoneType: 'URL', phoneProvider: call })).toMatchObject({ lecture: { phoneProvider: call } });
  const changed = await update({ phoneType: 'ZOOM_MEETING', phoneProvider: zoom });
  expect(changed.success && changed.lecture).toMatchObject({ phoneType: 'ZOOM_MEETING' });
  // `toEqual` instead of `toMatchObject`, because a `url` left over from the call before has to be
  // noticed.
  expect(changed.success && changed.lecture.phoneProvider).toEqual(zoom);
});

test('participants propose sessions of a format that is open to them, at the times that it offers', async ({ backend }) => {
  const anna = await backend.as('anna');
  const formats = await backend.post(formatApi.list, { orgId, limit: 20, cursor: null }, anna);
  const meetUp = formats.success && formats.formats.find(({ formatId }) => formatId === 'meet-up');
  // The last time that the format offers. The fallback satisfies the compiler: a start of 0 lies
  // in the past, so the proposal would be refused and the test would fail.
  const period = (meetUp && meetUp.lectureCreateConfig?.timeRanges?.at(-1)) || { start: 0, end: 0 };
  const proposal = { orgId, name: { EN_US: 'Trams' }, description: {}, period, autoPublishLimit: 7 };
  // The format is checked before the period, so the reason is FORBIDDEN whatever times it offers.
  expect(await backend.post(lectureApi.createScheduled, { ...proposal, formatId: 'keynote' }, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  // Carries two fields that a participant has no say in. They must have no effect: the reply is a
  // new session, with anna as its speaker and creator.
  const forged = { ...proposal, formatId: 'meet-up', eventId: 'session0', isInviteRequired: true };
  expect(await backend.post(lectureApi.createScheduled, forged, anna)).toMatchObject({
    lecture: { orgFormat: 'meet-up', speakers: ['annaPrf'], iAmCreator: true, orgIsPublished: false },
  });
  // One millisecond earlier is no start that the format offers, and a blank text is no name.
  const refused = [{ period: { ...period, start: period.start - 1 } }, { name: { EN_US: ' ' } }];
  for (const changes of refused)
    expect(await backend.post(lectureApi.createScheduled, { ...forged, ...changes }, anna)).toMatchObject({ reason: 'BAD_REQUEST' });
  // Anna finds her proposal in the programme although it is not published, next to a session that
  // was there before.
  const titles = (await programme(backend, 'anna')).map(({ name }) => name);
  expect(titles).toEqual(expect.arrayContaining(['Cold chains, warm cities', 'Trams']));
});

test('participants open discussions, which the creator belongs to, if the event allows it', async ({ backend }) => {
  const anna = await backend.as('anna');
  // The parameter hides the constant of the same name, so that another event can be tried as well.
  const create = (orgId: string, title = 'Trams') => backend.post(lectureApi.createImmediate, { orgId, title }, anna);
  expect([await create('summit'), await create(orgId, ' ')]).toMatchObject([{ reason: 'FORBIDDEN' }, { reason: 'BAD_REQUEST' }]);
  const reply = await create(orgId);
  // The period begins at the moment of the call, so the discussion is running right away.
  expect(reply).toMatchObject({ lecture: { name: 'Trams', phone: 'EVERYONE', eventState: 'RUNNING' } });
  // The chat of a session has an id made of its event and its own id. Should the creation have
  // failed, this would contain `false`, and no such chat is expected to exist.
  const chatId = `LECTURE-expo-${reply.success && reply.lecture.eventId}`;
  const members = async (name: string) => {
    const answer = await backend.post(chatApi.blurbs, { chatId, cursor: null, blurbType: null, limit: 1 }, await backend.as(name));
    return answer.success && answer.chat.members;
  };
  // Ben only reads the chat, which does not make him a member. Anna is one without having written
  // anything.
  expect(await members('ben')).toEqual(['anna']);

  // Without her, nobody would be called when others come.
  await backend.post(orgProfileApi.leave, { orgId }, anna);
  // The hour of the discussion is not over, yet it counts as PAST once its only speaker has left
  // the event.
  expect((await programme(backend, 'ben')).find(({ name }) => name === 'Trams')).toMatchObject({ speakers: [], eventState: 'PAST' });
});

test('a file is imported as a whole, or refused with the row that is wrong', async ({ backend }) => {
  const olga = await backend.as('olga');
  // Packs the lines into a data URL, as the call expects a file. Base64 keeps the quotes, commas
  // and line breaks intact.
  const add = (...lines: string[]) => {
    const data = `data:text/csv;base64,${Buffer.from(lines.join('\r\n')).toString('base64')}`;
    return backend.post(lectureApi.addCsv, { orgId, data }, olga);
  };
  const labels = 'Title,Start,End,Room,Speakers';
  // A difficult row that is still right: a comma and doubled quotes inside a quoted cell, two
  // spaces within a name, and both a semicolon and a comma between speakers.
  const good = '"Trams, and ""bikes""",2026-07-04 10:45,2026-07-04 11:30,Forum B,"Sam  Kilbride; Anna Wintermoor, Ben Adeyami"';
  // Each wrong line, with the reason and the beginning of the message it has to give.
  const wrong = {
    'Buses,2026-07-04 10:45,2026-07-04 11:30,Cellar,': ['INVALID_ROOM', 'There is no “Cellar” for “Room”'],
    'Buses,2026-07-04 10:45,2026-07-04 11:30,,Nobody': ['INVALID_SPEAKER', 'There is no “Nobody” for “Speakers”'],
    'Buses,2026-07-04 10:45,2026-07-04 10:45,,': ['INVALID_DATETIME', 'The end has to be after the start.'],
    ',2026-07-04 10:45,2026-07-04 11:30,,': ['INVALID_VALUE', '“Title” is missing.'],
  };
  // Rows are counted with the header as the first. The empty status of `session7` in row 2 passes,
  // so the message is about row 3.
  const states = ['ID,Status', 'session7,', 'session0,Cancelled'];
  expect(await add(...states)).toMatchObject({ message: expect.stringContaining('Row 3: A sheet cancels no session') });
  // The good line goes along each time, in row 2. It must not be stored either, which shows
  // further down, where exactly one session is called Trams.
  for (const [line, [reason, fault]] of Object.entries(wrong))
    expect(await add(labels, good, line)).toMatchObject({ reason, message: expect.stringContaining(`Row 3: ${fault}`) });
  // A header without any known column, binary data and an empty file are refused as a whole,
  // without a row.
  for (const file of [['Subject', 'Trams'], ['\x89PNG'], []]) expect(await add(...file)).toMatchObject({ reason: 'INVALID_CSV' });
  expect(await add(labels, good)).toMatchObject({ success: true });
  // The time in the sheet is that of the event, two hours ahead of UTC in July: 10:45 becomes
  // 8:45. `Date.UTC` counts months from 0, so 6 is July.
  expect((await programme(backend, 'olga')).filter(({ name }) => name?.startsWith('Trams'))).toMatchObject([
    {
      name: 'Trams, and "bikes"',
      period: { start: Date.UTC(2026, 6, 4, 8, 45) },
      orgRoomId: 'room2',
      speakers: ['samPrf', 'annaPrf', 'benPrf'],
    },
  ]);

  // A new session begins as its format says, and else as in the form.
  const format = { lectureCreateConfig: { course: 'ON_PREMISE', tags: ['hands-on'] } };
  // Gives the format a course and a tag of its own. The sheet has columns for neither, so both can
  // only come from there.
  await backend.control('change', { kind: 'format', id: 'workshop', fields: format });
  expect(await add('Title,Start,End,Format', 'Kerbs by night,2026-07-04 10:45,2026-07-04 11:30,Workshop')).toMatchObject({ success: true });
  expect((await programme(backend, 'olga')).find(({ name }) => name === 'Kerbs by night')).toMatchObject({
    course: 'ON_PREMISE',
    orgTags: ['hands-on'],
  });

  // Without a column for ids, title and start lead to the session that exists, which changes
  // instead of being created again.
  expect(await add('Title,Start,Type', 'Kerbs by night,2026-07-04 10:45,Online')).toMatchObject({ success: true });
  expect((await programme(backend, 'olga')).find(({ name }) => name === 'Kerbs by night')).toMatchObject({ course: 'ONLINE' });
  // Here the title alone is enough to find it. The empty cell for the type leaves the course
  // ONLINE, and any mark such as `x` publishes the session.
  expect(await add('Title,Type,Published', 'Kerbs by night,,x')).toMatchObject({ success: true });
  const published = (await programme(backend, 'olga')).find(({ name }) => name === 'Kerbs by night');
  expect(published).toMatchObject({ course: 'ONLINE', orgIsPublished: true });

  // What the sheet has no column for stays, also a name in a language that the event no longer has.
  await backend.control('change', { kind: 'session', id: 'session0', fields: { nameSource: { FR_FR: 'Quais', EN_US: 'Kerbs' } } });
  // The column names one language, so only that text is replaced.
  expect(await add('ID,Title EN_US', 'session0,Bays')).toMatchObject({ success: true });
  const reply = await backend.post(lectureApi.read, { eventIdList: ['session0'], source: true }, olga);
  expect(reply).toMatchObject({ eventById: { session0: { model: { nameSource: { FR_FR: 'Quais', EN_US: 'Bays' } } } } });
});

test('a session that is imported has all that the form gives a new one', async ({ backend }) => {
  const olga = await backend.as('olga');
  // The same times as in the sheet, written with their offset, so that the periods of both
  // sessions agree.
  const period = { start: Date.parse('2026-07-04T10:45+02:00'), end: Date.parse('2026-07-04T11:30+02:00') };
  const fields = { name: { EN_US: 'Trams' }, period, tags: ['beginners'] };
  await backend.post(lectureApi.create, newLecture({ orgId: 'summit', course: Course.HYBRID }, '1', fields), olga);
  const sheet = 'Title,Start,End\nBuses,2026-07-04 10:45,2026-07-04 11:30';
  const data = `data:text/csv;base64,${Buffer.from(sheet).toString('base64')}`;
  expect(await backend.post(lectureApi.addCsv, { orgId: 'summit', data }, olga)).toMatchObject({ success: true });

  const reply = await backend.post(lectureApi.list, { orgId: 'summit', limit: 200, cursor: null }, olga);
  // The list only supplies the ids. The comparison needs the source, which is read separately.
  const ids = reply.success ? reply.lectures.filter(({ name }) => name === 'Trams' || name === 'Buses').map(({ eventId }) => eventId) : [];
  const sources = await backend.post(lectureApi.read, { eventIdList: ids, source: true }, olga);
  const [created, imported] = ids.map((id) => {
    const answer = sources.success ? sources.eventById[id] : undefined;
    if (!answer?.success) throw new Error(answer?.reason);
    // Leaves out what has to differ between two sessions: ids, times of writing and names.
    // Everything else is compared, so a new default that reaches only one of the two ways is
    // noticed.
    return only(answer.model, (field) => !['id', 'eventId', 'ctime', 'mtime', 'name', 'nameSource'].includes(field));
  });
  expect(created).toMatchObject({ isMeetBlocker: true, orgIsPublic: true, orgTags: ['beginners'] });
  // Which of the two comes first in the list does not matter, because they have to be equal.
  expect(imported).toEqual(created);
});

test('whoever has a seat in a session reads by e-mail that it takes place elsewhere, or otherwise, in the time of the event', async ({
  backend,
}) => {
  const period = { start: Date.parse('2026-06-18T15:00+02:00'), end: Date.parse('2026-06-18T16:00+02:00') };
  const olga = await backend.as('olga');
  // The changes add up in one session, so the order counts: ONLINE in the second row still has the
  // room of the first. In the rows that tell nobody, the newest e-mail is still the previous one,
  // so they repeat its place.
  for (const [change, place] of [
    [{ period }, 'Room Aspen'],
    [{ course: 'ONLINE' }, 'online'],
    [{ course: 'ON_PREMISE' }, 'Room Aspen, on site'],
    [{ roomId: null }, 'room not settled yet'],
    [{ course: 'ONLINE', roomId: 'room3' }, 'Online Stage, online'],
    [{ roomId: 'room7' }, 'World Stream, online'],
    [{ roomId: null }, 'World Stream, online'], // tells nobody
    [{ course: 'HYBRID', roomId: 'room7' }, 'World Stream, on site and online'],
    [{ course: 'ON_PREMISE' }, 'World Stream, on site'],
    [{ course: 'HYBRID' }, 'World Stream, on site'], // tells nobody
  ] as const) {
    await backend.post(lectureApi.update, { orgId, eventId: 'session7', ...change }, olga);
    const { to, text } = await backend.newestMail();
    // Formatted times can contain narrow or non-breaking spaces, which are turned into plain ones
    // before the comparison.
    expect([to, text.replace(/\s/g, ' ')]).toEqual([
      expect.stringContaining('anna'),
      `“Parcels by tram” now takes place on Thu, 18 Jun, 3:00 – 4:00 PM (GMT+2), ${place}.`,
    ]);
  }
});

test('who stands in for a speaker reads it by e-mail, and so does the one who no longer has to come', async ({ backend }) => {
  const olga = await backend.as('olga');
  // The second row takes away the speaker whom the first has put in, so they cannot change places.
  for (const [speakers, to, text] of [
    [['samPrf'], 'sam', /^You now contribute to “Parcels by tram”: Thu, 18 Jun, .*, Room Aspen\.$/],
    [[], 'sam', /^You no longer contribute to “Parcels by tram”\.$/],
  ] as const) {
    await backend.post(lectureApi.update, { orgId, eventId: 'session7', speakers }, olga);
    // Only the newest e-mail is looked at, so the message to sam has to be the last one that the
    // update sends.
    expect(await backend.newestMail()).toMatchObject({ to: expect.stringContaining(to), text: expect.stringMatching(text) });
  }
});

test('speakers without an account and the exhibitor that has booked a session read that it has moved', async ({ backend, request }) => {
  const olga = await backend.as('olga');
  // A speaker who has a profile and an e-mail address, but does not sign in anywhere in this test.
  const reply = await backend.post(orgProfileApi.create, newSpeaker(orgId, { firstName: 'Tom', email: 'tom@sample.test' }), olga);
  const speakers = reply.success ? [reply.profile.profileId] : [];
  // A separate update before the move, so that the new speaker belongs to the session when its
  // room changes.
  await backend.post(lectureApi.update, { orgId, eventId: 'session28', speakers }, olga);
  await backend.post(lectureApi.update, { orgId, eventId: 'session28', roomId: 'room1' }, olga);
  // The move tells several people, so the whole outbox is read instead of the newest e-mail.
  const outbox: readonly Mail[] = await (await request.get('/sample/outbox')).json();
  const readers = outbox.filter(({ subject }) => subject === 'A session has moved').map(({ to }) => to);
  // Others may have been told as well, these two have to be among them.
  expect(readers).toEqual(expect.arrayContaining(['tom@sample.test', 'vera@sample.test']));
});

test('the sessions of a deleted room take place without one', async ({ backend }) => {
  const rooms = async () => (await programme(backend, 'olga')).map(({ orgRoomId }) => orgRoomId);
  const before = await rooms();
  expect(before).toContain('room1');
  expect(await backend.post(roomApi.remove, { orgId, roomId: 'room1' }, await backend.as('olga'))).toMatchObject({ success: true });
  // Sessions in other rooms stay as they were, and none disappears: the lists are compared entry
  // by entry.
  expect(await rooms()).toEqual(before.map((id) => (id === 'room1' ? null : id)));
  expect((await backend.newestMail()).text).toContain('room not settled yet');
  // The deleted room cannot be chosen again, and the reply names the field that is wrong.
  const late = await backend.post(lectureApi.update, { orgId, eventId: 'session7', roomId: 'room1' }, await backend.as('olga'));
  expect(late).toMatchObject({ reason: 'BAD_REQUEST', extra: { field: 'request.roomId' } });
});
