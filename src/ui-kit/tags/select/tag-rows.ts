import { FlagSet } from '@core/values/flag-set';
import { searchText, searchWords } from '@core/values/search-text';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import type { TagNode, TagSelectLeaf } from '@repositories/organization/tag-select/tag-select';

/** From this number of tags on, a tree has a search field. */
export const LONG_TREE = 20;

/** A tag of a tree, as a row of a list. */
export interface TagRow {
  readonly tag: string;
  readonly label: string;
  /** The tags above it, from the top of the tree down. */
  readonly parents: readonly string[];
  /** Its place among the tags with the same parent, from 1, and their number. */
  readonly position: number;
  readonly siblings: number;
  readonly isExpandable: boolean;
}

/** All tags of the trees, each followed by those below it. */
export function tagRows(tagSelect: TagSelectLeaf, labels: TagLabels): readonly TagRow[] {
  const rowsOf = (nodes: readonly TagNode[]): readonly TagRow[] =>
    nodes.flatMap(({ tag, nodes: below, parents }, index) => [
      { tag, label: labels.label(tag, '<missing>'), parents, position: index + 1, siblings: nodes.length, isExpandable: below.length > 0 },
      ...rowsOf(below),
    ]);
  return rowsOf(tagSelect.nodes);
}

/** The rows that show while these tags are expanded. */
export function visibleRows(rows: readonly TagRow[], expanded: FlagSet): readonly TagRow[] {
  return rows.filter(({ parents }) => expanded.containsEvery(parents));
}

/** Finds rows by the words of their labels. */
export class TagSearch {
  private readonly texts: readonly string[];

  constructor(private readonly rows: readonly TagRow[]) {
    this.texts = rows.map(({ label }) => searchText(label));
  }

  /**
   * The rows with all words, and those above them, which are to be expanded. Where a row has been found but none below it, all below it come
   * too, so that it can be expanded.
   */
  find(query: string): { readonly rows: readonly TagRow[]; readonly expanded: FlagSet } {
    const words = searchWords(query);
    const found = this.rows.filter((_, index) => words.every((word) => this.texts[index]!.includes(word)));
    const expanded = FlagSet.fromArray(found.flatMap(({ parents }) => parents));
    const closed = new Set(found.flatMap(({ tag }) => (expanded.contains(tag) ? [] : tag)));
    const rows = this.rows.filter(({ tag, parents }) => closed.has(tag) || expanded.contains(tag) || parents.some((it) => closed.has(it)));
    return { rows, expanded };
  }
}
