import type { FlagSet } from '@core/values/flag-set';
import { searchText, searchWords } from '@core/values/search-text';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import { depthFirst, type TagSelectLeaf } from '@repositories/organization/tag-select/tag-select';

/** From this number of tags on, a tree has a search field. */
export const LONG_TREE = 20;

/** A tag of a tree, as a row of a list. */
export interface TagRow {
  readonly tag: string;
  readonly label: string;
  /** The tags above it, from the top of the tree down. */
  readonly parents: readonly string[];
  readonly isExpandable: boolean;
}

/** All tags of the trees, each followed by those below it. */
export function tagRows(tagSelect: TagSelectLeaf, labels: TagLabels): readonly TagRow[] {
  return depthFirst(tagSelect.nodes).map(({ tag, nodes, parents }) => ({
    tag,
    label: labels.label(tag, '<missing>'),
    parents,
    isExpandable: nodes.length > 0,
  }));
}

export interface VisibleRow extends TagRow {
  /** Its place among the visible rows with the same parent, from 1, and their number. */
  readonly position: number;
  readonly siblings: { readonly count: number };
}

/** The rows that show while these tags are expanded. */
export function visibleRows(rows: readonly TagRow[], expanded: FlagSet): readonly VisibleRow[] {
  const groups = new Map<string | undefined, { count: number }>();
  return rows
    .filter(({ parents }) => expanded.containsEvery(parents))
    .map((row) => {
      const parent = row.parents.at(-1);
      const siblings = groups.get(parent) ?? { count: 0 };
      groups.set(parent, siblings);
      return { ...row, position: ++siblings.count, siblings };
    });
}

/** Finds rows by the words of their labels. */
export class TagSearch {
  private readonly texts: readonly string[];

  constructor(private readonly rows: readonly TagRow[]) {
    this.texts = rows.map(({ label }) => searchText(label));
  }

  /** The rows with all words, those above them, which are to be expanded, and those below them. */
  find(query: string): { readonly rows: readonly TagRow[]; readonly expanded: Iterable<string> } {
    const words = searchWords(query);
    const found = this.rows.filter((_, index) => words.every((word) => this.texts[index]!.includes(word)));
    const matches = new Set(found.map(({ tag }) => tag));
    const expanded = new Set(found.flatMap(({ parents }) => parents));
    const rows = this.rows.filter(({ tag, parents }) => matches.has(tag) || expanded.has(tag) || parents.some((it) => matches.has(it)));
    return { rows, expanded };
  }
}
