/*
 * Checks what ballotOf makes of a small ballot with two options: counting votes, finding an option
 * by its time, and the votes of each person.
 */
import { TimedPeriod } from '@core/time/period.api';
import { type BallotJson, Vote } from './ballot.api';
import { ballotOf } from './ballot';

describe('a ballot', () => {
  const noon = Date.parse('2026-06-17T12:00+02:00');
  // Two options of one hour each, the second starting when the first ends: 12:00 to 13:00 and
  // 13:00 to 14:00.
  const [first, second] = [0, 1].map((hours) => ({ start: noon + hours * 3_600_000, end: noon + (hours + 1) * 3_600_000 }));
  const json: BallotJson = {
    ...{ eventId: 'dinner', mtime: 1, ballotType: 'PERIOD', isOpen: true, roaster: [first!, second!] },
    votes: [
      { anna: 'YES', ben: 'NO', sam: 'YES' },
      { anna: 'MAYBE', ben: 'NO', vera: 'NONE' },
    ],
  };
  const ballot = ballotOf(json);
  const [one, two] = ballot.roaster;

  it('counts the votes of everybody, or of some', () => {
    // vera has no entry for this option, so she does not count as NONE either.
    expect(ballot.count(one!)).toEqual({ [Vote.YES]: 2, [Vote.NO]: 1, [Vote.MAYBE]: 0, [Vote.NONE]: 0 });
    expect(ballot.count(one!, ['ben', 'vera'])).toMatchObject({ [Vote.YES]: 0, [Vote.NO]: 1 });
  });

  it('knows an option by its time', () => {
    // A new period with equal start and end finds the second option; one that only shares the
    // start of the first throws.
    expect(ballot.getVote('anna', TimedPeriod.fromDates(new Date(second!.start), new Date(second!.end)))).toBe(Vote.MAYBE);
    expect(() => ballot.getVote('anna', TimedPeriod.fromStartDate(new Date(noon), 5))).toThrow();
  });

  it.each([
    ['anna', [Vote.YES, Vote.MAYBE], true, [one, two]],
    ['ben', [Vote.NO, Vote.NO], true, []],
    ['sam', [Vote.YES, Vote.NONE], true, [one]],
    ['vera', [Vote.NONE, Vote.NO], true, []], // an entry without a choice is a vote
    ['olga', [Vote.NONE, Vote.NONE], false, []],
  ])('has the votes of %s', (id, votes, hasVoted, acceptable) => {
    // The NONE that vera gave for the second option reads as NO, while her missing entry for the
    // first stays NONE. One entry is enough for hasVoted.
    expect([ballot.getVoteList(id), ballot.hasVoted(id), ballot.listAcceptableFor(id)]).toEqual([...[votes, hasVoted, acceptable]]);
  });
});
