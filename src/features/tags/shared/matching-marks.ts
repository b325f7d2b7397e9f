import { searchText, searchWords } from '@core/values/search-text';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';

const MAX_MARKS = 50;

export interface MatchingMark {
  readonly mark: string;
  readonly label: string;
}

/** The marks whose names have all words of the text. */
export function matchingMarks(text: string, labels: TagLabels): readonly MatchingMark[] {
  const words = searchWords(text);
  if (!words.length) return [];
  const found: MatchingMark[] = [];
  for (const [mark, label] of labels.entries()) {
    const compared = searchText(label);
    if (words.every((word) => compared.includes(word))) found.push({ mark, label });
    if (found.length === MAX_MARKS) break;
  }
  return found;
}
