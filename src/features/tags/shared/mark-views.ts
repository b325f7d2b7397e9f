import type { OrgCatalogId } from '@core/ids/org-ids';
import type { CatalogModel } from '@repositories/catalog/catalog.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { TagLabels } from '@repositories/organization/tag-select/tag-labels';
import type { TagSelection, TagSelectLeaf } from '@repositories/organization/tag-select/tag-select';
import { type TagSelectView, tagSelectViews } from '@ui-kit/tags/select/tag-select-view';

export interface MarksView {
  readonly trees: readonly TagSelectView[];
  /** Chosen marks that are not offered, and those above them. They stay as they are. */
  readonly others: readonly string[];
}

/** The most marks that an exhibitor may choose in a catalogue, where there is a limit. With 0, the catalogue is not offered. */
export type MarkLimits = ReadonlyMap<OrgCatalogId, number>;

/** @param all Also the trees that are not offered. */
export function marksView(trees: readonly TagSelectView[], marks: readonly string[], all: readonly TagSelectLeaf[]): MarksView {
  const others = marks.filter((mark) => !trees.some(({ tagSelect }) => tagSelect.tagSet.contains(mark)));
  const above = others.flatMap((mark) => all.flatMap((tree) => tree.parents(mark)));
  return { trees, others: [...new Set([...above, ...others])] };
}

/** All marks after a choice, with those above them. */
export function allMarks({ others }: MarksView, { long }: TagSelection): readonly string[] {
  return [...new Set([...long, ...others])];
}

/** The marks of all catalogues, in the event's order of these. */
export function vendorMarks(
  organization: Pick<OrganizationModel, 'products'>,
  catalogs: readonly Pick<CatalogModel, 'orgCatalogId' | 'name' | 'markSelect'>[],
  labels: TagLabels,
  marks: readonly string[],
  limits?: MarkLimits,
): MarksView {
  const trees = organization.products.catalogs.flatMap(({ orgCatalogId }) => {
    const catalog = catalogs.find((it) => it.orgCatalogId === orgCatalogId);
    const limit = limits?.get(orgCatalogId) ?? Infinity;
    if (!catalog || !limit) return [];
    return tagSelectViews(catalog.markSelect, labels, marks, { title: catalogs.length > 1 ? catalog.name : '', limit });
  });
  return marksView(
    trees,
    marks,
    catalogs.flatMap(({ markSelect }) => markSelect),
  );
}

/** What an exhibitor should know of the limits of its package. */
export function limitNote(
  { products: { catalogs } }: Pick<OrganizationModel, 'products'>,
  { trees }: MarksView,
  limits: MarkLimits,
): string | undefined {
  if (catalogs.length && catalogs.every(({ orgCatalogId }) => limits.get(orgCatalogId) === 0))
    return $localize`:@@form_edit_vendor_lib.mark_limit.upgrade:Not included in your package. For an upgrade, please contact the event organizer.`;
  if (trees.some(({ selected, limit }) => selected.short.length >= limit))
    return $localize`:@@form_edit_vendor_lib.mark_limit.reached:Your package limit is reached. For more uploads, please contact the event organizer to upgrade.`;
  return undefined;
}
