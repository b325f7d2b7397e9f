import type { OrgCraftId, OrgSubMarkId } from '@core/ids/org-ids';
import type { ConfigSelection } from '@repositories/organization/tag-select/config-selection';
import type { CraftSelection } from '@repositories/organization/tag-select/craft-selection';
import type { SubMarkSelection } from '@repositories/organization/tag-select/sub-mark-selection';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import type { TagSelectMulti } from '@repositories/organization/tag-select/tag-select';
import type { MultiSelectView } from '@ui-kit/tags/select/tag-select-view';

/** A button for each property, with the tags to choose for it. */
export interface TagButtonsView<Id, Selection> {
  readonly buttons: readonly (MultiSelectView & { readonly id: Id })[];
  readonly selection: Selection;
}
export type SubMarkButtonsView = TagButtonsView<OrgSubMarkId, SubMarkSelection>;
export type CraftButtonsView = TagButtonsView<OrgCraftId, CraftSelection>;

export interface TagConfig<Id> {
  readonly select: TagSelectMulti;
  readonly labels: TagLabels;
  getId(): Id;
}

/** The buttons for these sub-marks or crafts, in their order. Those without tags are left out. */
export function tagButtonsView<Id, J>(
  configs: readonly (TagConfig<Id> | undefined)[],
  selection: ConfigSelection<Id, J>,
): TagButtonsView<Id, ConfigSelection<Id, J>> {
  const buttons = configs.flatMap((config) => {
    if (!config?.select.tags.length) return [];
    const { select, labels } = config;
    const options = select.tags.map((tag) => ({ tag, label: labels.label(tag, tag) }));
    return { id: config.getId(), title: select.title, options, selected: selection.get(config.getId()) };
  });
  return { buttons, selection };
}
