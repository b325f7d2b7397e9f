/*
 * Looks at one kind of meeting at a time: the event's settings for it decide, by the exhibitor's
 * sponsor or vendor category.
 */
import type { MeetingSlotConfig } from '@repositories/organization/meeting-slot-config';
import type { VendorModel } from '@repositories/vendor/vendor.service';

/** Whether the event lets this exhibitor take meetings of that kind. */
export function isBoothMeetingOffered(
  { vendor, sponsor }: Pick<VendorModel, 'vendor' | 'sponsor'>,
  { isEnabled, exhibitorsWhitelist, sponsorsWhitelist }: Pick<MeetingSlotConfig, 'isEnabled' | 'exhibitorsWhitelist' | 'sponsorsWhitelist'>,
): boolean {
  if (!isEnabled) return false;
  if (!exhibitorsWhitelist.length && !sponsorsWhitelist.length) return true;
  // An empty list takes whatever category is set: with sponsorsWhitelist ['gold'] alone, a
  // 'silver' sponsor fails there but still passes with a vendor category.
  const isListed = (category: string | undefined, list: readonly string[]) => !!category && (!list.length || list.includes(category));
  return isListed(sponsor, sponsorsWhitelist) || isListed(vendor, exhibitorsWhitelist);
}
