/*
 * Handles the poll on the proposed times of a meeting: reading it, voting, rejecting all times,
 * taking votes back and changing the times. Votes are stored per member as a list that runs
 * parallel to the proposed times, so whatever changes the times has to rearrange the votes too.
 * Voting and rejecting first make sure that the poll is open. Each handler then saves through the
 * meeting helpers and answers with the updated ballot or meeting, except for taking votes back,
 * which answers with an empty object.
 */
import { ChatId } from '../../../src/core/ids/chat-id';
import { Period } from '../../../src/core/time/period.api';
import { debugApi } from '../../../src/debug/console/debug.api';
import { ballotApi, type BallotJson } from '../../../src/repositories/ballot/ballot.api';
import { eventApi } from '../../../src/repositories/event/event.api';
import { latestDueDate } from '../../../src/repositories/event/meeting-rules';
import { readEach } from '../../records/entities';
import { translate } from '../../records/present';
import { clock } from '../../server/clock';
import { type Caller, on } from '../../server/protocol';
import { report } from '../chats/sending';
import { refuseWith } from '../../records/refuse-with';
import { systemTexts as texts } from '../../world/words';
import { answerWith, findMeeting, findPlanned, isAdmin, isHost, isMember, refuseClosed, saveMeeting } from './meeting-access';
import { tellInChat } from './meeting-chats';
import { tellByEmail } from './meeting-mails';
import { fixedAt, hasTimes, isVoting, keyOf, optionsOf } from './meeting-state';
import type { Meeting } from './meetings.data';
import { replyOf, sameForAll, saveVoters, vote } from './polls';
import { checkDueDate, checkTimes } from './proposed-times';

/**
 * Turns the votes around, from one list per member to one map per time. With the times t1 and t2,
 * `{ a: [YES, NO], b: [NO, YES] }` becomes `[{ a: YES, b: NO }, { a: NO, b: YES }]`. Without
 * votes, each time gets an empty map.
 */
function show(meeting: Meeting): BallotJson {
  const { eventId, mtime, votes = {} } = meeting;
  const roaster = optionsOf(meeting);
  const votesOn = (index: number) => Object.fromEntries(Object.entries(votes).map(([id, own]) => [id, own[index]!]));
  return { eventId, mtime, ballotType: 'PERIOD', isOpen: isVoting(meeting), roaster, votes: roaster.map((_, i) => votesOn(i)) };
}

on(ballotApi.read, ['LOGIN'], ({ eventIdList }, caller) => ({
  ballotById: readEach(eventIdList, (id) => show(findMeeting(caller, id, isMember, isHost))),
}));

on(ballotApi.vote, ['LOGIN'], ({ eventId, roasterJson, votes }, caller) => {
  const meeting = findOpen(caller, eventId);
  // The client sends back the times it has shown. Votes count by position, so after a change of
  // the times they would land on the wrong ones. There also has to be exactly one vote per time.
  if (!hasTimes(meeting, roasterJson) || votes.length !== roasterJson.length) {
    return refuseWith(
      caller,
      texts(
        'The proposed times have changed.',
        'Die Terminvorschläge haben sich geändert.',
        'Les horaires proposés ont changé.',
        'Los horarios propuestos han cambiado.',
        'Os horários propostos mudaram.',
      ),
      'BALLOT_CHANGED',
    );
  }
  return { ballot: show(vote(caller, meeting, votes)) };
});

/** The creator reads the message in their chat with the caller, where it says what it is about. */
on(ballotApi.reject, ['LOGIN'], ({ eventId, personalMessage }, caller) => {
  const { account, backend } = caller;
  const meeting = findOpen(caller, eventId);
  // A message of blanks only is not sent, but the rejection still counts.
  const message = personalMessage.trim();
  // The chat belongs to the two people and not to the meeting, so the meeting's name goes in front
  // of the message.
  const text = `${translate(caller)(meeting.nameSource)}: ${message}`;
  if (message) report(backend, `${ChatId.fromPairId(account.id, meeting.creator)}`, account.id, { blurbType: 'TEXT', text });
  return { ballot: show(vote(caller, meeting, sameForAll(meeting, 'NO'))) };
});

/** For developers, who take back their own votes, and for the platform's administrators. */
on(debugApi.unvote, ['LOGIN'], ({ eventId, accountId }, caller) => {
  const { id, isPlatformAdmin } = caller.account;
  // The account has to be among the meeting's members even for an administrator. Otherwise the
  // save below would add a stranger to the replies.
  const meeting = findMeeting(caller, eventId, (_, { rsvp }) => accountId in rsvp && (accountId === id || !!isPlatformAdmin));
  const votes = Object.fromEntries(Object.entries(meeting.votes ?? {}).filter(([voter]) => voter !== accountId));
  // Votes and reply change together: the member's entry leaves the votes, while the member stays
  // in the meeting with the reply NONE.
  saveMeeting(caller, meeting, { votes, rsvp: { ...meeting.rsvp, [accountId]: 'NONE' } });
  return {};
});

/** The votes on the times that stay are kept. Whoever adds one has time then. */
on(eventApi.updatePoll, ['LOGIN'], ({ eventId, periodCollection }, caller) => {
  const { account, backend } = caller;
  const meeting = findPlanned(caller, eventId, isAdmin);
  const { periods } = periodCollection;
  const former = optionsOf(meeting);
  // Comes before the check for an open poll, so sending the same times again is answered normally
  // even when voting has ended.
  if (hasTimes(meeting, periods)) return answerWith(caller, meeting);
  if (!isVoting(meeting)) return refuseClosed(caller);
  checkTimes(caller, meeting.eventType, periods, periods.length > 1 ? former : []);

  // For each new time, its position among the former ones, or -1 if it was added. From t1, t2 to
  // t2, t3 this gives `[1, -1]`.
  const places = periods.map((it) => former.map(keyOf).indexOf(keyOf(it)));
  // With the places `[1, -1]`, a caller who voted `[NO, YES]` now has `[YES, YES]`. Another member
  // with `[YES, NO]` has `[NO, undefined]`, so their vote on the added time is open.
  const votesOf = (id: string) => places.map((place) => (place < 0 && id === account.id ? ('YES' as const) : meeting.votes?.[id]?.[place]));
  const voters = Object.keys(meeting.rsvp);
  // Members without a vote on any of the new times get no entry at all, rather than a list of
  // gaps.
  const votes = Object.fromEntries(voters.flatMap((id) => (votesOf(id).some(Boolean) ? [[id, votesOf(id)]] : [])));
  // Worked out anew for every member, since dropping a time can change what the remaining votes
  // amount to.
  const rsvp = Object.fromEntries(voters.map((id) => [id, replyOf(votesOf(id))]));
  const changed = { ...meeting, periodCollection, votes, rsvp };
  // A single time leaves nothing to vote on, so the meeting is fixed at it and the poll ends
  // without a due date being checked.
  if (periods.length === 1) {
    const saved = saveMeeting(caller, changed, fixedAt(changed, periods[0]!, account.id));
    tellInChat(backend, saved, account.id, 'PAIR_EVENT_SCHEDULED');
    tellByEmail(backend, saved, 'meetingSettled', account.id);
    return answerWith(caller, saved);
  }
  const latest = latestDueDate(
    periods.map((it) => Period.fromJson(it)),
    new Date(clock.now()),
  )!;
  // The due date can only move forward to an earlier moment, never back. Without one, Infinity
  // makes the latest possible date win.
  const dueDate = Math.min(meeting.dueDate ?? Infinity, latest.getTime());
  // Its result is not used, so it can only refuse by throwing. It stands before the messages so
  // that nobody is told of a change that is then refused.
  checkDueDate(caller, periods, dueDate);
  tellInChat(backend, changed, account.id, 'PAIR_EVENT_AUTO_BALLOT_CHANGE');
  tellByEmail(backend, changed, 'meetingMoved', account.id);
  return answerWith(caller, saveVoters(caller, meeting, { ...changed, dueDate }));
});

const pollEnded = texts(
  'This poll has ended.',
  'Diese Abstimmung ist beendet.',
  'Ce vote est terminé.',
  'Esta votación ha terminado.',
  'Esta votação terminou.',
);

/**
 * Checks membership before the state of the poll, so only members learn that it has ended. It
 * throws the refusal, as its callers rely on getting a meeting that can be voted on.
 */
function findOpen(caller: Caller, eventId: string): Meeting {
  const meeting = findPlanned(caller, eventId, isMember);
  if (!isVoting(meeting)) throw refuseWith(caller, pollEnded, 'BALLOT_CLOSED');
  return meeting;
}
