/*
 * Plays enrolment through the API of the sample backend: waiting lists, capacity, overlapping
 * sessions, credit, proposals, invitations and check-in. Each test logs in some users, lets them
 * act, and mostly reads the seats back from the session list, so that effects on other people's
 * seats show as well. The tests build on the sample records: Olga organises the event, Anna and
 * Ben take part in it, and Anna has a seat in the first session from the start. Where a test needs
 * another time or state, it changes the record through backend.control.
 */
import { creditApi, creditConfigApi } from '../../../src/repositories/credit/credit.api';
import { enrollmentApi } from '../../../src/repositories/enrollment/enrollment.api';
import { lectureInviteApi } from '../../../src/repositories/lecture-invite/lecture-invite.api';
import { lectureApi } from '../../../src/repositories/lecture/lecture.api';
import { newLecture } from '../../../src/repositories/lecture/new-lecture';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { roomApi } from '../../../src/repositories/room/room.api';
import { HOUR } from '../../../src/core/time/time-units';
import { Course } from '../../../src/repositories/organization/course';
import { clock, expect, type SampleBackend, test } from '../../fixtures';

const orgId = 'expo';
/**
 * The names tell what the tests need of each session: one is full with a waiting list, one is full
 * without, and the first and second overlap. A change to their sample records can break several
 * tests.
 */
const [invited, waiting, full, first] = ['session4', 'session5', 'session6', 'session7'] as const;
const [second, assigned, proposed] = ['session8', 'session10', 'session12'] as const;

/**
 * Logs a user in and returns what they can do, bound to their headers. By default, enrolling means
 * coming in person and without having confirmed anything, so questions such as WILL_UNSUBSCRIBE
 * come back as answers.
 */
async function as(backend: SampleBackend, name: string) {
  const headers = await backend.as(name);
  const chat = (eventId: string) => `LECTURE-${orgId}-${eventId}`;
  return {
    headers,
    enroll: (eventId: string, confirmed = false, isLocal = true) =>
      backend.post(enrollmentApi.enroll, { add: { chatIdArray: [chat(eventId)], isLocal }, confirmed }, headers),
    leave: (eventId: string) => backend.post(enrollmentApi.enroll, { remove: [chat(eventId)], confirmed: false }, headers),
    /** The states of the user's seats, by session. */
    seats: async () => {
      const list = await backend.post(lectureApi.list, { orgId, limit: 200, cursor: null }, headers);
      // The chat id 'LECTURE-expo-session5' gives the key 'session5'. A seat that was given up
      // stays in the list as NONE, while a session that the user never enrolled in has no key at
      // all; the tests tell these apart. If the list fails, the result is empty.
      return Object.fromEntries((list.success ? list.enrollments : []).map((it) => [it.chatId.split('-')[2], it.state]));
    },
  };
}

test('who finds a session full waits for a seat, or is told that there is none', async ({ backend }) => {
  const [anna, ben, olga] = [await as(backend, 'anna'), await as(backend, 'ben'), await as(backend, 'olga')];
  await anna.enroll(waiting);
  await ben.enroll(waiting);
  // The waiting list is ordered by the time of the last change to the seat. Enrolling again must
  // therefore leave the seat unchanged, or Ben would move ahead of Anna.
  await anna.enroll(waiting); // again, and still the first
  expect(await anna.seats()).toMatchObject({ [waiting]: 'WAITLIST' });
  const removal = { orgId, eventId: waiting, profileId: 'person35Prf' };
  // Ben neither organises the event nor speaks in the session.
  expect(await backend.post(enrollmentApi.remove, removal, ben.headers)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(enrollmentApi.remove, removal, olga.headers)).toMatchObject({ success: true });
  // One seat became free and went to Anna, who has waited longer, so the session is full again
  // when it is Ben's turn.
  expect(await anna.seats()).toMatchObject({ [waiting]: 'ENROLLED' });
  expect(await ben.seats()).toMatchObject({ [waiting]: 'WAITLIST' });
  // Leaving the event must also free the seats held in its sessions, which lets Ben move up.
  await backend.post(orgProfileApi.leave, { orgId }, anna.headers);
  expect(await ben.seats()).toMatchObject({ [waiting]: 'ENROLLED' });
});

test('who waits gets the seats that organisers add, to the session or to its room', async ({ backend }) => {
  const [anna, ben, olga] = [await as(backend, 'anna'), await as(backend, 'ben'), await as(backend, 'olga')];
  await anna.enroll(waiting);
  await ben.enroll(waiting);
  const waitlist = async ({ headers }: typeof anna) => {
    const list = await backend.post(enrollmentApi.list, { orgId, eventId: waiting, cursor: null, limit: 100 }, headers);
    return list.success && list.enrollment.waitlist?.map(({ profileId }) => profileId);
  };
  // Only hosts get to see who waits. Ben gets an empty list although he is on it himself.
  expect([await waitlist(olga), await waitlist(ben)]).toEqual([['annaPrf', 'benPrf'], []]);

  // With 25 seats there is room for exactly one more: 24 are taken, Anna gets the last, and Ben
  // finds 25 of 25.
  await backend.post(lectureApi.update, { orgId, eventId: waiting, capacity: 25 }, olga.headers);
  expect([await anna.seats(), await ben.seats()]).toMatchObject([{ [waiting]: 'ENROLLED' }, { [waiting]: 'WAITLIST' }]);
  // Anna's is the newest mail, since Ben has been given no seat and so gets none.
  expect(await backend.newestMail()).toMatchObject({ to: 'anna@sample.test', subject: 'You have a seat' });

  // The room gets its 25 chairs before the session loses its own limit. From then on the chairs of
  // the room count, so the limit stays at 25 and Ben goes on waiting until the room has 26.
  await backend.post(roomApi.update, { orgId, roomId: 'room1', capacity: 25 }, olga.headers);
  await backend.post(lectureApi.update, { orgId, eventId: waiting, capacity: null }, olga.headers);
  expect(await ben.seats()).toMatchObject({ [waiting]: 'WAITLIST' });
  await backend.post(roomApi.update, { orgId, roomId: 'room1', capacity: 26 }, olga.headers);
  expect(await ben.seats()).toMatchObject({ [waiting]: 'ENROLLED' });
});

test('who watches a full session from elsewhere finds no seat in it either', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  // Without a waiting list, a full session answers with a question and saves nothing, which is why
  // the next line expects no key at all, rather than NONE.
  expect(await anna.enroll(full)).toMatchObject({ enrollment: [], confirmationRequests: [{ requestType: 'CAPACITY_REACHED' }] });
  expect(await anna.seats()).not.toHaveProperty(full);
  // In a hybrid session, remote attendees take no chair, so a full hall does not stop them.
  expect(await anna.enroll(full, false, false)).toMatchObject({ enrollment: [{ state: 'ENROLLED', isLocal: false }] });
  // Changing from remote to local needs a chair like any new seat. The answer holds no seat, and
  // the remote one is left as it was.
  expect(await anna.enroll(full)).toMatchObject({ enrollment: [], confirmationRequests: [{ requestType: 'CAPACITY_REACHED' }] });
  await anna.leave(full);
  expect(await anna.seats()).toMatchObject({ [full]: 'NONE' });
});

test('the chairs of a hall do not count for a session that is only online', async ({ backend }) => {
  const [anna, olga] = [await as(backend, 'anna'), await backend.as('olga')];
  await backend.post(roomApi.update, { orgId, roomId: 'room1', capacity: 1 }, olga);
  for (const [course, enrollment] of [
    ['ON_PREMISE', []],
    ['ONLINE', [{ state: 'ENROLLED' }]],
  ] as const) {
    // The session's own capacity is cleared so that the single chair of the room decides. On
    // premise it does, even for somebody who enrols as remote, because only hybrid sessions tell
    // the two apart. Online, the room is ignored and there is no limit.
    await backend.post(lectureApi.update, { orgId, eventId: full, roomId: 'room1', capacity: null, course }, olga);
    expect(await anna.enroll(full, false, false)).toMatchObject({ enrollment });
  }
});

test('a seat in a second session at the same time costs the first, after a question', async ({ backend }) => {
  const anna = await as(backend, 'anna');
  // Without confirmation nothing changes: the answer names the session that would be lost, and the
  // seat in it is kept.
  expect(await anna.enroll(second)).toMatchObject({ confirmationRequests: [{ requestType: 'WILL_UNSUBSCRIBE', events: [first] }] });
  expect(await anna.seats()).toMatchObject({ [first]: 'ENROLLED' });
  await anna.enroll(second, true);
  expect(await anna.seats()).toMatchObject({ [first]: 'NONE', [second]: 'ENROLLED' });
  // A session that lasts a day or longer never counts as overlapping, so this seat survives the
  // change back to the first session below.
  await anna.enroll('session34'); // on all days
  await anna.enroll(first, true);
  expect(await anna.seats()).toMatchObject({ [first]: 'ENROLLED', [second]: 'NONE', session34: 'ENROLLED' });
});

test('a seat in a session that runs costs none in one that has ended since it began', async ({ backend }) => {
  const ben = await as(backend, 'ben');
  // Times in hours from now; negative ones lie in the past.
  const hours = (start: number, end: number) => ({ start: clock.now() + start * HOUR, end: clock.now() + end * HOUR });
  await ben.enroll(first, true);
  await backend.control('change', { kind: 'session', id: first, fields: { period: hours(-2, -1) } });
  // The sessions share the hour from two hours ago to one hour ago. As the earlier of their ends
  // has passed, there is nothing left to choose between, and Ben gets the second seat without a
  // question and keeps the first.
  await backend.control('change', { kind: 'session', id: second, fields: { period: hours(-3, 0.1) } });
  expect(await ben.enroll(second)).toMatchObject({ enrollment: [{ state: 'ENROLLED' }] });
  expect(await ben.seats()).toMatchObject({ [first]: 'ENROLLED', [second]: 'ENROLLED' });
});

test('a session that is over can still be put into the calendar, a cancelled one cannot', async ({ backend }) => {
  const ben = await as(backend, 'ben');
  // From two hours ago to one hour ago.
  const period = { start: clock.now() - 7_200_000, end: clock.now() - 3_600_000 };
  await backend.control('change', { kind: 'session', id: second, fields: { period } });
  expect(await ben.enroll(second, true)).toMatchObject({ enrollment: [{ state: 'ENROLLED' }] });
  // Ben gives up his seat first, so that the last attempt is a new enrolment, which only the
  // cancellation can refuse.
  await ben.leave(second);
  await backend.control('change', { kind: 'session', id: second, fields: { eventState: 'CANCELED' } });
  expect(await ben.enroll(second, true)).toMatchObject({ reason: 'FORBIDDEN' });
});

test('seats cost credit, where the event has that', async ({ backend }) => {
  const [anna, olga] = [await as(backend, 'anna'), await as(backend, 'olga')];
  // Everybody gets 2 credits and a seat costs 1. Anna's seats have used up hers, so the proposal
  // is out of reach (1 is more than 0) until she leaves the first session and has 1 again.
  const enrollment = { initial: { amount: 2 }, price: { amount: 1 } };
  await backend.post(creditConfigApi.update, { orgId, enrollment }, olga.headers);
  expect(await anna.enroll(proposed)).toMatchObject({ enrollment: [], insufficientCredit: [`LECTURE-${orgId}-${proposed}`] });
  await anna.leave(first);
  expect(await anna.enroll(proposed)).toMatchObject({ enrollment: [{ state: 'ENROLLED' }] });

  // A seat with a price in another event: as no credit is set up there, it can be taken freely. It
  // must not reduce what Olga has in this event either, so her 2 credits remain.
  const session = { name: { EN_US: 'Kerbs' }, period: { start: clock.now(), end: clock.now() + 60_000 }, price: { amount: 1 } };
  const creation = newLecture({ orgId: 'forum', course: Course.HYBRID }, '1', session);
  const created = await backend.post(lectureApi.create, creation, olga.headers);
  const add = { chatIdArray: [`LECTURE-forum-${created.success && created.lecture.eventId}`], isLocal: true };
  expect(await backend.post(enrollmentApi.enroll, { add, confirmed: true }, olga.headers)).toMatchObject({
    enrollment: [{ state: 'ENROLLED' }],
  });
  expect(await backend.post(creditApi.read, { orgId }, olga.headers)).toMatchObject({ credit: { enrollment: { remaining: 2 } } });
});

test('a proposal takes place when enough people want to come', async ({ backend }) => {
  const [anna, olga, sam] = [await as(backend, 'anna'), await as(backend, 'olga'), await as(backend, 'sam')];
  const isPublished = async () => {
    const reply = await backend.post(lectureApi.read, { eventIdList: [proposed], source: false }, anna.headers);
    const lecture = reply.success && reply.eventById[proposed];
    return lecture && lecture.success && lecture.model.orgIsPublished;
  };
  // The enrolment just made counts as well: after Anna and Olga the proposal still lacks people,
  // and Sam's seat reaches the limit.
  await anna.enroll(proposed);
  await olga.enroll(proposed);
  expect(await isPublished()).toBe(false);
  await sam.enroll(proposed);
  expect(await isPublished()).toBe(true);
});

test('nobody takes a seat that organisers give, or answers an invitation of others', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  // Where organisers assign the seats, people can neither take one nor give one up by themselves.
  expect(await anna.enroll(assigned)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await ben.leave(assigned)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await ben.enroll(invited)).toMatchObject({ reason: 'FORBIDDEN' });
  const answer = { orgId, eventId: invited, reply: 'YES', isLocal: true, isConfirmed: false } as const;
  // Ben has no invitation to this session, so there is nothing for him to answer. Anna's YES gives
  // her the seat without a separate enrolment.
  expect(await backend.post(lectureInviteApi.answer, answer, ben.headers)).toMatchObject({ reason: 'NOT_FOUND' });
  expect(await backend.post(lectureInviteApi.answer, answer, anna.headers)).toMatchObject({ lectureInvite: { reply: 'YES' } });
  expect(await anna.seats()).toMatchObject({ [invited]: 'ENROLLED' });
});

test('organisers check people in at the door, by profile or ticket', async ({ backend }) => {
  const [anna, olga] = [await as(backend, 'anna'), await as(backend, 'olga')];
  // Olga is at the door unless another user is passed as the last argument.
  const checkIn = (who: { readonly profileId: string } | { readonly code: string }, force = false, { headers } = olga) =>
    backend.post(enrollmentApi.checkIn, { orgId, eventId: second, force, ...who }, headers);
  // Force overrides a missing seat, not missing rights.
  expect(await checkIn({ profileId: 'annaPrf' }, true, anna)).toMatchObject({ reason: 'FORBIDDEN' });
  // The profile comes along even though Anna is not let in, so that the organiser can see whose
  // ticket it is. Forcing the same ticket then gives her a seat and counts her first check-in.
  expect(await checkIn({ code: 'T1001' })).toMatchObject({ resolution: 'NOT_ENROLLED', profile: { profileId: 'annaPrf' } });
  expect(await checkIn({ code: 'T1001' }, true)).toMatchObject({ resolution: 'CHECKED_IN', enrollment: { checkInCount: 1 } });
  expect(await checkIn({ code: 'T9999' })).toMatchObject({ reason: 'NOT_FOUND' });
  const session = { orgId, eventId: second };
  // A capacity of null means that the session has no limit.
  expect(await backend.post(enrollmentApi.checkInCount, session, olga.headers)).toMatchObject({ checkIns: 1, capacity: null });
});

test('speakers change no attendees, but may turn them away where the session says so', async ({ backend }) => {
  const sam = await backend.as('sam');
  const anna = { orgId: 'expo', eventId: 'session0', profileId: 'annaPrf' };
  const refused = { reason: 'FORBIDDEN' };
  expect(await backend.post(enrollmentApi.add, { ...anna, isLocal: true }, sam)).toMatchObject(refused);
  expect(await backend.post(enrollmentApi.checkIn, { ...anna, force: true }, sam)).toMatchObject(refused);
  // Sam speaks in this session, which is enough to see its check-ins but not to remove somebody,
  // until the session is set to SPEAKER_KICK.
  expect(await backend.post(enrollmentApi.remove, anna, sam)).toMatchObject(refused);
  await backend.control('change', { kind: 'session', id: 'session0', fields: { enrollment: 'SPEAKER_KICK' } });
  expect(await backend.post(enrollmentApi.remove, anna, sam)).toMatchObject({ success: true });
  // That setting helps only the speakers of the session; Ben is still refused.
  expect(await backend.post(enrollmentApi.remove, anna, await backend.as('ben'))).toMatchObject(refused);
});
