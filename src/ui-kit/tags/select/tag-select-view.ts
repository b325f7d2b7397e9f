import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import type { TagSelection, TagSelectLeaf } from '@repositories/organization/tag-select/tag-select';
import { tagRows } from './tag-rows';

/** A select whose tags are trees, of which the user ticks leaves. */
export interface TagSelectView {
  readonly tagSelect: TagSelectLeaf;
  readonly labels: TagLabels;
  readonly title: string;
  /** The most tags that may be chosen, by their short form. Infinity: any number. */
  readonly limit: number;
  readonly selected: TagSelection;
}

/** A select of which the user chooses one tag, by walking down a tree. */
export interface BranchView {
  readonly tagSelect: TagSelectLeaf;
  readonly labels: TagLabels;
  readonly title: string;
  readonly value?: string;
}

/** A list of tags, of which any number can be ticked. */
export interface MultiSelectView {
  readonly title: string;
  readonly options: readonly { readonly tag: string; readonly label: string }[];
  readonly selected: readonly string[];
}

/** The views of several selects with one title. Each takes those of the chosen tags that it offers. */
export function tagSelectViews(
  tagSelects: readonly TagSelectLeaf[],
  labels: TagLabels,
  chosen: readonly string[],
  { title = '', limit = Infinity } = {},
): readonly TagSelectView[] {
  return tagSelects.map((tagSelect) => {
    const selected = tagSelect.toSelection(chosen.filter((tag) => tagSelect.tagSet.contains(tag)));
    return { tagSelect, labels, title, limit, selected };
  });
}

export function branchView(tagSelect: TagSelectLeaf, labels: TagLabels, value?: string, title = tagSelect.title): BranchView {
  return { tagSelect, labels, title, value };
}

/** What the chosen leaves are called, in alphabetical order. */
export function chosenLabels(views: readonly TagSelectView[]): readonly string[] {
  return views
    .flatMap(({ tagSelect, labels, selected }) =>
      tagRows(tagSelect, labels).filter(({ tag, isExpandable }) => !isExpandable && selected.short.includes(tag)),
    )
    .map(({ label }) => label)
    .sort();
}

/** The tags of all selects after another choice in one of them. */
export function combinedSelection(views: readonly TagSelectView[], changed: TagSelectView, short: readonly string[]): TagSelection {
  const removed = changed.selected.short.filter((tag) => !short.includes(tag)); // also from other selects that offer the same tag
  const selections = views.map((view) =>
    view.tagSelect.toSelection(view === changed ? short : view.selected.short.filter((tag) => !removed.includes(tag))),
  );
  return {
    short: [...new Set(selections.flatMap((selection) => selection.short))],
    long: [...new Set(selections.flatMap((selection) => selection.long))],
  };
}
