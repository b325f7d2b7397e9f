import { searchText, searchWords } from '@core/values/search-text';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';

const MAX_MARKS = 50;

export interface MatchingMark {
  readonly mark: string;
  readonly label: string;
}

type ComparedMark = MatchingMark & { readonly compared: string };

/** An event can have thousands of marks, which are searched while the user types. */
const comparedMarks = new WeakMap<TagLabels, readonly ComparedMark[]>();

/** The marks whose names have all words of the text. */
export function matchingMarks(text: string, labels: TagLabels): readonly MatchingMark[] {
  const words = searchWords(text);
  if (!words.length) return [];
  const marks = comparedMarks.get(labels) ?? [...labels.entries()].map(([mark, label]) => ({ mark, label, compared: searchText(label) }));
  comparedMarks.set(labels, marks);
  return marks.filter(({ compared }) => words.every((word) => compared.includes(word))).slice(0, MAX_MARKS);
}
