import type { VoteJson } from '../../../src/repositories/ballot/ballot.api';
import type { Caller } from '../../server/protocol';
import { saveMeeting } from './meeting-access';
import { tellInChat } from './meeting-chats';
import { fixedAt, isVoting, optionsOf, winnerOf } from './meeting-state';
import type { Meeting } from './meetings.data';

/** What somebody who has voted so says to the meeting. */
export function replyOf(votes: readonly (VoteJson | undefined)[]): VoteJson {
  return (['YES', 'MAYBE', 'NO'] as const).find((it) => votes.includes(it)) ?? 'NONE';
}

export function sameForAll(meeting: Meeting, vote: VoteJson): readonly VoteJson[] {
  return optionsOf(meeting).map(() => vote);
}

/** Keeps the caller's votes, one for each time. Those of the last participant end the poll. */
export function vote(caller: Caller, meeting: Meeting, own: readonly VoteJson[]): Meeting {
  const { account, backend } = caller;
  const { votes = {}, rsvp } = meeting;
  const voted = { ...meeting, votes: { ...votes, [account.id]: own }, rsvp: { ...rsvp, [account.id]: replyOf(own) } };
  if (!votes[account.id]) tellInChat(backend, voted, account.id, 'SYS_BALLOT_VOTE');
  return saveVotes(caller, voted);
}

/** Ends the poll if nobody is left to vote. */
export function saveVotes(caller: Caller, voted: Meeting): Meeting {
  return isVoting(voted) ? saveMeeting(caller, voted, {}) : endPoll(caller, voted);
}

/** Fixes the time that suits most people. If there is none, the creator can still choose one. */
export function endPoll(caller: Pick<Caller, 'backend'>, meeting: Meeting): Meeting {
  const period = winnerOf(meeting);
  const saved = saveMeeting(caller, meeting, period ? fixedAt(meeting, period) : {});
  tellInChat(caller.backend, saved, saved.creator, period ? 'PAIR_EVENT_SCHEDULED' : 'PAIR_EVENT_EXPIRED');
  return saved;
}
