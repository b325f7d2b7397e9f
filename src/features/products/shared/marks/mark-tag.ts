import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import type { TagSelectLeaf } from '@repositories/organization/tag-select/tag-select';

/** A mark of a product, as a tag. */
export interface MarkTag {
  readonly mark: string;
  readonly title: string;
  /** The marks above it, from the top of the tree down. */
  readonly lineage: readonly string[];
}

/**
 * The tags of a product's marks, by the labels of the event's marks and the trees of the product's catalogue. A mark above another one is part
 * of that one's lineage, and gets no tag of its own. Marks without a label are left out: the organisers have deleted those.
 */
export function markTags(
  marks: readonly string[],
  labels: Pick<TagLabels, 'label'>,
  trees: readonly Pick<TagSelectLeaf, 'toSelection' | 'parents'>[],
): readonly MarkTag[] {
  const deepest = trees.reduce((left, tree) => tree.toSelection(left).short, marks);
  return deepest.flatMap((mark) => {
    const title = labels.label(mark);
    if (!title) return [];
    return { mark, title, lineage: trees.flatMap((tree) => tree.parents(mark)).flatMap((parent) => labels.label(parent) ?? []) };
  });
}
