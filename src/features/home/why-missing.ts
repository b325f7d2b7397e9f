import type { OrganizationModel } from '@repositories/organization/organization.service';

/** The error text for an event that could not be read. */
export function whyMissing(organization: OrganizationModel): string {
  if (organization.isSpecialExists()) return $localize`:@@event.missing:This event does not exist.`;
  if (organization.isSpecialPermission()) return $localize`:@@event.no_access:You have no access to this event.`;
  return $localize`:@@event.unreachable:The event cannot be loaded at the moment. We keep trying.`;
}
