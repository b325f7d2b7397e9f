import { matchingMarks } from '@features/tags/shared/matching-marks';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import type { DirectoryHint } from '@ui-kit/directory/picked-hints.component';
import type { BranchView } from '@ui-kit/tags/select/tag-select-view';

const MAX_HINTS = 20;

export const markHintKinds = { MARK: $localize`:@@participant_lib.hint.category:Category` };

/**
 * The marks that fit what the user types, to narrow a directory by one of them: by the `id` of the hint. Several branches of the trees can have
 * marks of the same name.
 */
export function markHints(
  text: string,
  labels: TagLabels,
  trees: readonly Pick<BranchView, 'tagSelect'>[],
  chosen?: string,
): readonly DirectoryHint[] {
  const found = matchingMarks(text, labels)
    .filter(({ mark }) => mark !== chosen)
    .slice(0, MAX_HINTS);
  return found.map(({ mark, label }) => {
    const isAlone = found.every((it) => it.mark === mark || it.label !== label);
    const parent = isAlone ? undefined : trees.flatMap(({ tagSelect }) => tagSelect.parents(mark)).at(-1);
    return { id: mark, kind: 'MARK', label, above: parent && labels.label(parent) };
  });
}
