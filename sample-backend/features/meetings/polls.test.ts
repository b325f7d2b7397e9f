/*
 * Follows polls on the time of a meeting from the first proposal to a fixed time or a missed
 * deadline. Most tests start from one shared poll of Anna, Ben and Sam, let people vote through
 * their sessions, and then either move the clock past the deadline or change who takes part and
 * which times are offered. Votes belong to times by their position, so the order of the periods
 * matters throughout. Between two people a poll ends once both have voted; with three it waits for
 * its deadline.
 */
import { Day } from '../../../src/core/time/day.api';
import type { PeriodJson } from '../../../src/core/time/period.api';
import { HOUR, MINUTE } from '../../../src/core/time/time-units';
import { debugApi } from '../../../src/debug/console/debug.api';
import { ballotApi } from '../../../src/repositories/ballot/ballot.api';
import { chatApi } from '../../../src/repositories/chat/chat.api';
import { eventApi } from '../../../src/repositories/event/event.api';
import { clock, expect, type SampleBackend, test } from '../../fixtures';
import { as, entry, inHours, withBen } from './meetings.testing';

/**
 * The arrow function matters: given to map directly, entry would receive the index as its e-mail
 * address.
 */
const participant = ['anna', 'ben', 'sam'].map((id) => entry(id));

/**
 * Anna arranges a poll on times 30, 40 and 50 hours ahead, open for 20 minutes. As its creator she
 * counts as YES at each of them. The periods are returned because the tests compare results with
 * them and the clock may have moved by then.
 */
async function poll(backend: SampleBackend) {
  const [anna, ben, sam] = [await as(backend, 'anna'), await as(backend, 'ben'), await as(backend, 'sam')];
  const periods = [inHours(30), inHours(40), inHours(50)];
  const eventId = (await anna.arrange({ participant, periodCollection: { periods }, dueDate: clock.now() + 20 * MINUTE }))!;
  return { anna, ben, sam, eventId, periods };
}

test('a poll of several people lasts until its deadline, which fixes the time that suits most of them', async ({ backend }) => {
  const { anna, ben, sam, eventId, periods } = await poll(backend);
  expect(await anna.read(eventId)).toMatchObject({ eventState: 'VOTING', periodCollection: { periods } });
  await ben.news();
  // Empty objects match whatever votes the other two times have, but the list must have three
  // entries.
  expect(await sam.vote(eventId, 'NO', 'MAYBE', 'YES')).toMatchObject({
    ballot: { isOpen: true, votes: [{ sam: 'NO', anna: 'YES' }, {}, {}] },
  });
  expect(await ben.news()).toContainEqual({ type: 'BALLOT_MAJOR', data: { eventId } });
  // Now all three have voted and the poll is still open, unlike one between two people.
  expect(await ben.vote(eventId, 'YES', 'YES', 'NO')).toMatchObject({ ballot: { isOpen: true } });

  clock.set(clock.now() + 20 * MINUTE);
  const rsvp = { anna: 'YES', ben: 'YES', sam: 'MAYBE' };
  // The second time wins with YES, YES and MAYBE; the first and the third each have two YES and
  // one NO. The answers become what each person voted for that time, hence Sam's MAYBE.
  await expect.poll(() => anna.read(eventId)).toMatchObject({ eventState: 'SCHEDULED', period: periods[1], rsvp });
  expect(await backend.newestMail()).toMatchObject({ to: 'sam@sample.test', subject: 'The time of a meeting is fixed' });
  expect(await anna.latest(withBen, 4)).toEqual([
    ...['anna PAIR_EVENT_INVITATION', 'sam SYS_BALLOT_VOTE', 'ben SYS_BALLOT_VOTE', 'anna PAIR_EVENT_SCHEDULED'],
  ]);
  expect(await ben.vote(eventId, 'NO', 'NO', 'NO')).toMatchObject({ reason: 'BALLOT_CLOSED', message: 'Diese Abstimmung ist beendet.' });
});

test('people who vote at noon can still choose today as a whole', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  // Whole days, each starting and ending on the same date. Today has begun but is not over, and
  // checkTimes looks at the end of a period, so it is accepted.
  const [today, tomorrow] = [17, 18].map((date) => new Day(2026, 5, date).toJson()).map((day) => ({ startDay: day, endDay: day }));
  const eventId = (await anna.arrange({ periodCollection: { periods: [today!, tomorrow!] } }))!;
  // Anna's votes came with her proposal, so Ben's end the poll at once and today wins with two
  // YES.
  await ben.vote(eventId, 'YES', 'NO');
  expect(await anna.read(eventId)).toMatchObject({ period: today });
});

test('a poll ends when the last one who has not voted leaves', async ({ backend }) => {
  const { anna, ben, sam, eventId, periods } = await poll(backend);
  await ben.vote(eventId, 'NO', 'YES', 'NO');
  // Without Sam, two people remain who have both voted, so the poll ends before its deadline, at
  // the second time, the one to which both said YES.
  await sam.post(eventApi.leave, { eventId });
  expect(await anna.read(eventId)).toMatchObject({ eventState: 'SCHEDULED', period: periods[1] });
});

test('a poll ends at its deadline, with a time only if it suits somebody', async ({ backend }) => {
  const { anna, ben, sam, eventId, periods } = await poll(backend);
  // Needs a progressId of its own, as the first poll used the default '1'. Its deadline is the
  // default of one hour until the request below brings it down to 10 minutes.
  const other = (await anna.arrange({ progressId: '2', participant, periodCollection: { periods } }))!;
  // Copying a reason or undefined over the default leaves eventState empty, so a refused read
  // shows up as '' instead of throwing.
  const stateOf = async (id: string) => Object.assign({ eventState: '' }, await anna.read(id)).eventState;
  await anna.post(eventApi.dueDate, { eventId: other, dueDate: clock.now() + 10 * MINUTE });
  await sam.vote(eventId, 'NO', 'NO', 'MAYBE');
  await ben.vote(eventId, 'NO', 'NO', 'NONE'); // the last one counts as "No"
  await ben.post(ballotApi.reject, { eventId: other, ballotType: 'PERIOD', rejectionReason: '', personalMessage: 'I am at sea.' });
  const told = await anna.post(chatApi.blurbs, { chatId: withBen, cursor: null, blurbType: null, limit: 2 });
  // Ben's own words come after the name of the meeting. They are the older of the two latest
  // messages; the newer one is not looked at.
  expect(told).toMatchObject({ chat: { blurbs: [{ preview: 'Lunch: I am at sea.' }, {}] } });
  clock.set(clock.now() + 25 * MINUTE);
  // 25 minutes pass both deadlines, 20 and 10. The first poll has Sam's MAYBE for its third time.
  // In the other, nobody but Anna is for any time, and her own votes are not enough to fix one.
  await expect.poll(() => Promise.all([eventId, other].map(stateOf))).toEqual(['SCHEDULED', 'OVERDUE']);
  expect(await anna.read(eventId)).toMatchObject({ period: periods[2], rsvp: { anna: 'YES', ben: 'NO', sam: 'MAYBE' } });

  // Its creator can still choose one.
  const select = ({ post }: typeof anna, option: number) => post(eventApi.selectPeriod, { eventId: other, period: periods[option]! });
  expect(await select(ben, 0)).toMatchObject({ reason: 'NOT_PERMITTED' });
  // The end of the first time is reached exactly, which already counts as passed, while the second
  // still lies ahead.
  clock.set(periods[0]!.end);
  expect(await select(anna, 0)).toMatchObject({ message: 'This time has already passed.' });
  expect(await select(anna, 1)).toMatchObject({ event: { eventState: 'SCHEDULED', period: periods[1] } });
});

test('votes are for the times that the voter has seen, from those who are invited', async ({ backend }) => {
  const { ben, eventId, periods } = await poll(backend);
  const vera = await as(backend, 'vera');
  const votes = ['YES', 'YES', 'YES'] as const;
  // Reverses a copy, because reverse works in place and the right order is needed for Vera below.
  // With three equal votes, the order of the times is all that is wrong.
  const request = { eventId, ballotType: 'PERIOD', roasterJson: [...periods].reverse(), votes } as const;
  expect(await ben.post(ballotApi.vote, request)).toMatchObject({ reason: 'BALLOT_CHANGED' });
  // Vera sends the times in the right order, so the refusal can only be about her not being
  // invited.
  expect(await vera.post(ballotApi.vote, { ...request, roasterJson: periods })).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await vera.ballot(eventId)).toBeUndefined();
});

test('votes are taken back by who has given them, or by an administrator of the platform', async ({ backend }) => {
  const { anna, ben, sam, eventId } = await poll(backend);
  const votes = async () => (await anna.ballot(eventId))?.votes[0];
  // Runs once with Ben himself and once with Paula, the administrator. Ben votes anew in each
  // round, which also shows that he may do so after his votes were taken back.
  for (const caller of [ben, await as(backend, 'paula')]) {
    await ben.vote(eventId, 'YES', 'NO', 'NO');
    expect(await sam.post(debugApi.unvote, { eventId, accountId: 'ben' })).toMatchObject({ reason: 'FORBIDDEN' });
    expect(await votes()).toEqual({ anna: 'YES', ben: 'YES' });
    expect(await caller.post(debugApi.unvote, { eventId, accountId: 'ben' })).toMatchObject({ success: true });
    // Ben's entry is gone rather than set to NONE; his answer to the meeting, however, reads NONE
    // again.
    expect(await votes()).toEqual({ anna: 'YES' });
    expect(await anna.read(eventId)).toMatchObject({ eventState: 'VOTING', rsvp: { ben: 'NONE' } });
  }
});

test('a guest answers an invitation with other times, on which its creator votes', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const eventId = (await anna.arrange())!;
  const [first, second, dueDate] = [inHours(5), inHours(6), inHours(2).start];
  const propose = (...periods: readonly PeriodJson[]) =>
    ben.post(eventApi.proposeTimes, { eventId, dueDate, periodCollection: { periods } });
  await anna.news();
  await propose(first, second);
  // Proposing the same times again changes nothing: initialPeriod is still there, and the chat
  // below holds a single counter-proposal. The roles are now swapped, with Ben at YES and Anna yet
  // to answer.
  expect(await propose(first, second)).toMatchObject({
    event: {
      ...{ eventState: 'VOTING_TWO', dueDate, rsvp: { anna: 'NONE', ben: 'YES' }, periodCollection: { periods: [first, second] } },
      counterProposal: { initiator: 'ben', initialPeriod: {} },
    },
  });
  expect((await anna.news()).map(({ type }) => type)).toEqual(expect.arrayContaining(['EVENT_MAJOR', 'BALLOT_MAJOR', 'CHAT_MESSAGE']));
  expect(await ben.latest(withBen, 2)).toEqual(['anna PAIR_EVENT_INVITATION', 'ben PAIR_EVENT_COUNTER_PROPOSAL']);
  // Ben counts as YES at both times, so Anna's votes complete the poll. The first time has her NO,
  // and the second wins with her MAYBE.
  await anna.vote(eventId, 'NO', 'MAYBE');
  const agreed = await anna.read(eventId);
  expect(agreed).toMatchObject({ eventState: 'SCHEDULED', period: second, rsvp: { anna: 'MAYBE', ben: 'YES' } });
  expect(agreed).not.toHaveProperty('counterProposal');

  // A single time needs no vote and is fixed at once. The time agreed on before becomes
  // initialPeriod.
  expect(await propose(first)).toMatchObject({
    event: { eventState: 'SCHEDULED_ONE', period: first, counterProposal: { initiator: 'ben', initialPeriod: second } },
  });
  expect(await anna.ballot(eventId)).toMatchObject({ isOpen: false, roaster: [] });
});

test('its organiser changes the times of a vote, which keeps the votes on those that stay', async ({ backend }) => {
  const { anna, ben, eventId, periods } = await poll(backend);
  const [first, second, third] = periods as [PeriodJson, PeriodJson, PeriodJson];
  const soon = clock.now() + 17 * MINUTE;
  // The shared poll would run for 20 minutes. An option that begins in 17 brings that down to 12
  // once it is the last one.
  const dueDate = soon - 5 * MINUTE;
  const early = { start: soon, end: soon + HOUR };
  const update = (times: readonly PeriodJson[], { post } = anna) =>
    post(eventApi.updatePoll, { eventId, periodCollection: { periods: times } });
  expect(await update([first, third], ben)).toMatchObject({ reason: 'FORBIDDEN' });
  await ben.vote(eventId, 'YES', 'NO', 'NO');
  await ben.news();

  await update([early, second, third]);
  expect((await ben.news()).map(({ type }) => type)).toEqual(expect.arrayContaining(['EVENT_MAJOR', 'BALLOT_MAJOR', 'CHAT_MESSAGE']));
  const { votes } = (await ben.ballot(eventId))!;
  // Ben has no vote on the new first time but keeps his NO on the other two. Since replyOf finds a
  // time he has not voted on, his answer is NONE and not NO.
  expect(votes).toEqual([{ anna: 'YES' }, { anna: 'YES', ben: 'NO' }, { anna: 'YES', ben: 'NO' }]);
  expect(await anna.read(eventId)).toMatchObject({ eventState: 'VOTING', rsvp: { anna: 'YES', ben: 'NONE' } });

  // No vote lasts beyond its last time.
  const other = { start: soon - 5 * MINUTE, end: soon };
  expect(await update([other, early])).toMatchObject({ event: { dueDate } });
  await update([early]);
  // Repeats the previous update on a meeting that is already fixed. The chat below shows two
  // changes of the poll and one PAIR_EVENT_SCHEDULED, so the repetition adds no message.
  expect(await update([early])).toMatchObject({ event: { eventState: 'SCHEDULED', period: early, rsvp: { anna: 'YES', ben: 'NONE' } } });
  expect(await ben.latest(withBen, 4)).toEqual([
    ...['ben SYS_BALLOT_VOTE', 'anna PAIR_EVENT_AUTO_BALLOT_CHANGE', 'anna PAIR_EVENT_AUTO_BALLOT_CHANGE', 'anna PAIR_EVENT_SCHEDULED'],
  ]);
});

test('a vote that is over takes no other times', async ({ backend }) => {
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const eventId = (await anna.arrange({ periodCollection: { periods: [inHours(5), inHours(6)] } }))!;
  const periodCollection = { periods: [inHours(7), inHours(8)] };
  // The default deadline was one hour after the start, so the vote has been over for an hour. The
  // new times were worked out before and still lie ahead.
  clock.set(inHours(2).start);
  const closed = { reason: 'CLOSED', message: 'The ballot is closed, you cannot vote on it any more.' };
  expect(await anna.post(eventApi.updatePoll, { eventId, periodCollection })).toMatchObject(closed);
  expect(await ben.post(eventApi.proposeTimes, { eventId, periodCollection, dueDate: inHours(1).start })).toMatchObject({
    reason: 'CLOSED',
  });
  // Counted from the moved clock, this is 7 hours after the start of the test, later than the last
  // option at 6. The next request means 3 hours, before both options, and opens the vote again.
  expect(await anna.post(eventApi.dueDate, { eventId, dueDate: inHours(5).start })).toMatchObject({ reason: 'BAD_REQUEST' });
  expect(await anna.post(eventApi.dueDate, { eventId, dueDate: inHours(1).start })).toMatchObject({ event: { eventState: 'VOTING_TWO' } });
});
