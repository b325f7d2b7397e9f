import type { JoinOrgAuthJson } from '@repositories/organization/organization.api';

/** Asks what an event wants to know of its participants, and then joins it; without an event, asks for the account's own data. */
export const ONBOARDING_STATE = 'ngx-onboard-lib';

/** What the URL of that state holds. The link or the code lets the user into the event. */
export interface OnboardingParams extends Pick<JoinOrgAuthJson, 'hyperlink' | 'conferenceCode'> {
  readonly orgId?: string;
  /** The token of a link to open at the end, instead of the event's first screen. */
  readonly next?: string;
  /**
   * For a user who is not new: "PHONE_APP" to read of the phone app, "PROFILE" to change what has been answered, "TICKET" to take part with
   * the link's ticket as well.
   */
  readonly only?: 'PHONE_APP' | 'PROFILE' | 'TICKET';
}
