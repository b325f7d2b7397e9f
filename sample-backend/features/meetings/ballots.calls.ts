import { Period, PeriodJson } from '../../../src/core/time/period.api';
import { ballotApi, BallotJson } from '../../../src/repositories/ballot/ballot.api';
import { readEach } from '../../records/entities';
import { Caller, on } from '../../server/protocol';
import { findMeeting, findPlanned, isHost, isMember, refuseWith } from './meeting-access';
import { isVoting, optionsOf } from './meeting-state';
import type { Meeting } from './meetings.data';
import { sameForAll, vote } from './polls';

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
  const options = optionsOf(meeting);
  if (keysOf(roasterJson) !== keysOf(options) || votes.length !== options.length) {
    return refuseWith(caller, 'The proposed times have changed.', 'Die Terminvorschläge haben sich geändert.', 'BALLOT_CHANGED');
  }
  return { ballot: show(vote(caller, meeting, votes)) };
});

on(ballotApi.reject, ['LOGIN'], ({ eventId }, caller) => {
  const meeting = findOpen(caller, eventId);
  return { ballot: show(vote(caller, meeting, sameForAll(meeting, 'NO'))) };
});

function findOpen(caller: Caller, eventId: string): Meeting {
  const meeting = findPlanned(caller, eventId, isMember);
  if (!isVoting(meeting)) throw refuseWith(caller, 'This poll has ended.', 'Diese Abstimmung ist beendet.', 'BALLOT_CLOSED');
  return meeting;
}

function keysOf(periods: readonly PeriodJson[]): string {
  return periods.map((it) => Period.fromJson(it).key).join();
}
