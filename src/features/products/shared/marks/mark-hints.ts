import { matchingMarks } from '@features/tags/shared/matching-marks';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import type { DirectoryHint } from '@ui-kit/directory/picked-hints.component';

const MAX_HINTS = 20;

export const markHintKinds = { MARK: $localize`:@@participant_lib.hint.category:Category` };

/** The marks that fit what the user types, to narrow a directory by one of them: by the `id` of the hint. */
export function markHints(text: string, labels: TagLabels, chosen?: string): readonly DirectoryHint[] {
  return matchingMarks(text, labels)
    .filter(({ mark }) => mark !== chosen)
    .slice(0, MAX_HINTS)
    .map(({ mark, label }) => ({ id: mark, kind: 'MARK', label }));
}
