import type { OrgEventId } from '@core/ids/org-ids';

/** Which attendees of a session are being selected: those on site, or the virtual ones. */
export interface AttendeeChoice {
  readonly orgEventId: OrgEventId;
  readonly isLocal: boolean;
}

export function attendeeChoiceTitle({ isLocal }: AttendeeChoice): string {
  return isLocal
    ? $localize`:@@participant_lib.choose_onsite_participants:Choose On-site participants`
    : $localize`:@@participant_lib.choose_virtual_participants:Choose Virtual participants`;
}
