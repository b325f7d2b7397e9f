import type { Period } from '@core/time/period.api';
import { type BallotModel, Vote } from '@repositories/ballot/period-ballot.service';
import type { TimeStatus } from '../shared/reply-status';

/** What the user has chosen, by the key of the option's period. */
export type Choices = ReadonlyMap<string, Vote>;

/** A heading above neighbouring options. */
export interface HeadingView {
  readonly start: Date;
  /** The number of options below it. */
  readonly span: number;
}

export interface OptionView {
  readonly period: Period;
  readonly vote: Vote;
  /** Whether the user is free then; undefined while that is not known. */
  readonly timeStatus?: TimeStatus;
}

const suggestedVotes: Readonly<Record<TimeStatus, Vote>> = {
  HAVE_TIME: Vote.YES,
  MAYBE_HAVE_TIME: Vote.MAYBE,
  NO_TIME: Vote.NO,
};

/** One heading for each run of options that `keyOf` gives the same key, such as their month. */
export function headings(options: readonly Period[], keyOf: (period: Period) => number): readonly HeadingView[] {
  const runs: { start: Date; span: number; key: number }[] = [];
  for (const option of options) {
    const [key, last] = [keyOf(option), runs.at(-1)];
    if (last?.key === key) last.span++;
    else runs.push({ start: option.start, span: 1, key });
  }
  return runs;
}

/** The options with the votes that the user has chosen or, where there are none, has sent before. */
export function optionViews(
  ballot: Pick<BallotModel, 'roaster' | 'getVote'>,
  accountId: string,
  choices: Choices,
  timeStatusOf: (option: Period) => TimeStatus | undefined,
): readonly OptionView[] {
  return ballot.roaster.map((period) => ({
    period,
    vote: choices.get(period.key) ?? ballot.getVote(accountId, period),
    timeStatus: timeStatusOf(period),
  }));
}

/** Votes as the user's agenda suggests. An option stays as it is while the agenda is not known. */
export function suggestedChoices(options: readonly OptionView[]): Choices {
  return new Map(options.map(({ period, vote, timeStatus }) => [period.key, timeStatus ? suggestedVotes[timeStatus] : vote]));
}
