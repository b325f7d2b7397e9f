import type { TextRun } from '@core/values/search-text';

/** A shorter text fits into its line. */
const MIN_LENGTH = 30;
/** How much may be before the first match. */
const MAX_BEFORE = 15;

/** Leaves out words at the beginning of a long text if its first match is far from there, so that a line that is cut at its end shows it. */
export function nearMatch(runs: readonly TextRun[]): readonly TextRun[] {
  const [first, ...rest] = runs;
  const length = runs.reduce((sum, { text }) => sum + text.length, 0);
  if (!first || first.isMatch || !rest.length || length < MIN_LENGTH) return runs;
  let cut = 0;
  while (first.text.length - cut > MAX_BEFORE && first.text.includes(' ', cut)) cut = first.text.indexOf(' ', cut) + 1;
  return cut ? [{ text: `...${first.text.slice(cut)}`, isMatch: false }, ...rest] : runs;
}
