/** Undefined if nobody has given any. */
export function averageRating(scores: readonly number[]): { readonly score: number; readonly count: number } | undefined {
  return scores.length ? { score: scores.reduce((a, b) => a + b) / scores.length, count: scores.length } : undefined;
}
