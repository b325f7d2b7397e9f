import type { OrganizationModel } from './organization.service';

/** What an event calls a category of participants. Some have only a short name. */
export function categoryLabel(
  organization: Pick<OrganizationModel, 'categoryLabels' | 'categoryShortLabels'> | undefined,
  category = '',
): string | undefined {
  return organization?.categoryLabels.get(category) || organization?.categoryShortLabels.get(category);
}
