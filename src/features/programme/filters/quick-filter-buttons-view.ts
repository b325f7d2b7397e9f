import { FlagSet } from '@core/values/flag-set';
import type { OrganizationModel } from '@repositories/organization/organization.service';

export interface QuickFilterButtonsView {
  readonly buttons: readonly { readonly label: string; readonly tags: readonly string[]; readonly isSelected: boolean }[];
}

/** A button is on while exactly its tags are chosen. Undefined for an event without buttons. */
export function quickFilterButtonsView(org: OrganizationModel, filterTags: readonly string[]): QuickFilterButtonsView | undefined {
  const chosen = FlagSet.fromArray(filterTags);
  const buttons = org.filterConfig.lecture.quick.buttons.flatMap(({ label, tags }) =>
    label ? [{ label, tags, isSelected: FlagSet.fromArray(tags).equals(chosen) }] : [],
  );
  return buttons.length ? { buttons } : undefined;
}
