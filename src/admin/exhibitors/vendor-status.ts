/*
 * Folds two independent flags of an exhibitor into one of four statuses, each with its label and
 * tone.
 */
import type { VendorSource } from '@repositories/vendor/vendor.service';

/** Whether participants see an exhibitor, and whether an edit of its page waits for the organisers' approval. */
export const vendorStatuses = {
  UNPUBLISHED: { label: $localize`:@@org_admin.vendors.status.unpublished:Unpublished`, tone: undefined },
  UNPUBLISHED_EDITED: { label: $localize`:@@org_admin.vendors.status.unpublished_edited:Unpublished (edited)`, tone: 'warning' },
  PUBLISHED_EDITED: { label: $localize`:@@org_admin.vendors.status.published_edited:Published (edited)`, tone: 'warning' },
  PUBLISHED: { label: $localize`:@@org_admin.vendors.status.published:Published`, tone: 'success' },
} as const;
/**
 * Derived from the object's keys, so a new status needs no second list.
 */
export type VendorStatus = keyof typeof vendorStatuses;

/**
 * A pending approval is checked first, because it splits both the published and the unpublished
 * state: published with a pending edit gives `PUBLISHED_EDITED`.
 */
export function vendorStatus({ isPublished, needsApproval }: Pick<VendorSource, 'isPublished' | 'needsApproval'>): VendorStatus {
  if (needsApproval) return isPublished ? 'PUBLISHED_EDITED' : 'UNPUBLISHED_EDITED';
  return isPublished ? 'PUBLISHED' : 'UNPUBLISHED';
}
