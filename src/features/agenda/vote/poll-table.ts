import type { Period } from '@core/time/period.api';
import { type BallotModel, Vote } from '@repositories/ballot/period-ballot.service';
import { hasBegun } from '@repositories/event/meeting-rules';
import type { TimeStatus } from '../shared/busy-times';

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
  /** It takes no vote any more. */
  readonly hasBegun: boolean;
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
  now: Date,
  timeStatusOf: (option: Period) => TimeStatus | undefined,
): readonly OptionView[] {
  return ballot.roaster.map((period) => {
    const isOver = hasBegun(period, now);
    const vote = (!isOver && choices.get(period.key)) || ballot.getVote(accountId, period);
    return { period, vote, hasBegun: isOver, timeStatus: timeStatusOf(period) };
  });
}

/** Whether the user's agenda can answer for the user, who has not done so. */
export function isSuggestible({ vote, hasBegun, timeStatus }: OptionView): boolean {
  return vote === Vote.NONE && !hasBegun && !!timeStatus;
}

/** Votes as the user's agenda suggests, on what the user has not answered. */
export function suggestedChoices(options: readonly OptionView[]): Choices {
  return new Map(options.filter(isSuggestible).map(({ period, timeStatus }) => [period.key, suggestedVotes[timeStatus!]]));
}
