import type { VoteJson } from '../../../src/repositories/ballot/ballot.api';
import type { Caller } from '../../server/protocol';
import { saveMeeting } from './meeting-access';
import { tellInChat } from './meeting-chats';
import { tellByEmail } from './meeting-mails';
import { fixedAt, isVoting, optionsOf, winnerOf } from './meeting-state';
import type { Meeting } from './meetings.data';

/** What somebody who has voted so says to the meeting. Nobody has declined a time that came later. */
export function replyOf(votes: readonly (VoteJson | undefined)[]): VoteJson {
  const reply = (['YES', 'MAYBE', 'NO'] as const).find((it) => votes.includes(it)) ?? 'NONE';
  return reply === 'NO' && votes.includes(undefined) ? 'NONE' : reply;
}

export function sameForAll(meeting: Meeting, vote: VoteJson): readonly VoteJson[] {
  return optionsOf(meeting).map(() => vote);
}

/** Keeps the caller's votes, one for each time. Between two people, that ends the poll. */
export function vote(caller: Caller, meeting: Meeting, own: readonly VoteJson[]): Meeting {
  const { account, backend } = caller;
  const { votes = {}, rsvp } = meeting;
  const voted = { votes: { ...votes, [account.id]: own }, rsvp: { ...rsvp, [account.id]: replyOf(own) } };
  if (!votes[account.id]) tellInChat(backend, { ...meeting, ...voted }, account.id, 'SYS_BALLOT_VOTE');
  return saveVoters(caller, meeting, voted);
}

/** Saves a change after which two people may both have voted, which ends their poll. */
export function saveVoters(caller: Caller, meeting: Meeting, fields: Partial<Meeting>): Meeting {
  const changed = { ...meeting, ...fields };
  return isVoting(meeting) && !isVoting(changed) ? endPoll(caller, changed) : saveMeeting(caller, changed, {});
}

/** Fixes the time that suits most people. If there is none, the creator can still choose one. */
export function endPoll(caller: Pick<Caller, 'backend'>, meeting: Meeting): Meeting {
  const period = winnerOf(meeting);
  const saved = saveMeeting(caller, meeting, period ? fixedAt(meeting, period) : {});
  tellInChat(caller.backend, saved, saved.creator, period ? 'PAIR_EVENT_SCHEDULED' : 'PAIR_EVENT_EXPIRED');
  if (period) tellByEmail(caller.backend, saved, 'meetingSettled');
  return saved;
}
