import type { MeetingSlotConfig } from '../organization/meeting-slot-config';

interface Roles {
  /** Its category as a sponsor. */
  readonly sponsor?: string | null;
  /** Its category as an exhibitor. */
  readonly vendor?: string | null;
}

type Config = Pick<MeetingSlotConfig, 'isEnabled' | 'sponsorsWhitelist' | 'exhibitorsWhitelist'>;

/**
 * Whether an exhibitor may take the meetings to which `config` belongs. The organisers can limit them to some categories; a list without
 * any leaves them open to all who have that role.
 */
export function isBoothMeetingOffered({ sponsor, vendor }: Roles, config: Config): boolean {
  const { isEnabled, sponsorsWhitelist, exhibitorsWhitelist } = config;
  if (!isEnabled) return false;
  if (!sponsorsWhitelist.length && !exhibitorsWhitelist.length) return true;
  const isAdmitted = (category: string | null | undefined, whitelist: readonly string[]) =>
    !!category && (!whitelist.length || whitelist.includes(category));
  return isAdmitted(sponsor, sponsorsWhitelist) || isAdmitted(vendor, exhibitorsWhitelist);
}
