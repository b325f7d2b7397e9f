import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { SelectOption } from '@ui-kit/controls/paged-select/option-source';

/** The categories whose sponsors and exhibitors take part. If both lists are empty, all of them do. */
export interface VendorRoleWhitelist {
  readonly sponsors: readonly string[];
  readonly exhibitors: readonly string[];
}

type List = keyof VendorRoleWhitelist;

/** Exhibitors and sponsors can have categories with the same tag. */
export const roleOptionId = (list: List, tag: string) => `${list} ${tag}`;

type Categories = Pick<OrganizationModel, 'sponsorOrder' | 'sponsorLabels' | 'vendorOrder' | 'vendorLabels'>;

/** The categories that an event has: those of its sponsors, then those of its exhibitors. */
export function vendorRoleOptions(organization: Categories): readonly SelectOption<string>[] {
  const { sponsorOrder, sponsorLabels, vendorOrder, vendorLabels } = organization;
  const optionsOf = (list: List, role: string, tags: readonly string[], labels: ReadonlyMap<string, string>) =>
    tags.flatMap((tag) => {
      const label = labels.get(tag);
      return label ? { id: roleOptionId(list, tag), label: `${role}${label}` } : [];
    });
  return [
    ...optionsOf('sponsors', $localize`:@@org_admin_vendor_select_lib.sponsor:Sponsor:`, sponsorOrder, sponsorLabels),
    ...optionsOf('exhibitors', $localize`:@@org_admin_vendor_select_lib.exhibitor:Exhibitor:`, vendorOrder, vendorLabels),
  ];
}
