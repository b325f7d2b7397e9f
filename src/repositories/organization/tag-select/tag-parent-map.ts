import { log } from '@core/log/logger';
import { FlagSet } from '@core/values/flag-set';
import { depthFirst, TagSelect, TagSelectType } from './tag-select';

/** Sorts the tags of several trees, and finds the top of the tree that a tag is in. */
export class TagParentMap {
  readonly tagSet: FlagSet;
  private readonly roots = new Map<string, string>();
  private readonly order = new Map<string, number>();

  constructor(readonly tagSelect: readonly TagSelect[]) {
    this.tagSet = FlagSet.fromArray(tagSelect.flatMap((select) => select.tags));
    const trees = tagSelect.filter((select) => select.selectType === TagSelectType.LEAF);
    if (trees.length < tagSelect.length) {
      log.error('tags are not sorted: not all selects are trees');
      return;
    }
    depthFirst(trees.flatMap((select) => select.nodes)).forEach(({ tag, parents: [root] }, index) => {
      if (root) this.roots.set(tag, root);
      this.order.set(tag, index + 1);
    });
  }

  /** The top-level ancestor; a top-level tag has none. */
  getParent(tag: string): string | undefined {
    return this.roots.get(tag);
  }

  /** Unknown tags come first. */
  cmp(a: string, b: string): number {
    return (this.order.get(a) ?? 0) - (this.order.get(b) ?? 0);
  }
}
