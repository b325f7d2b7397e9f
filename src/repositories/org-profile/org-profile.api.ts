import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { JoinOrgAuthJson } from '../organization/organization.api';

export interface OrgProfileJson {
  readonly profileId: string;
  readonly mtime: number;
  /** Absent for people without an account of their own. */
  readonly accountId?: string | null;
  readonly firstName?: string;
  readonly lastName?: string;
  readonly jobTitle?: string;
  readonly jobTitleSource?: TranslatedTextJson;
  readonly companyName?: string;
  readonly companyNameSource?: TranslatedTextJson;
  /** The kinds of tickets, and the category of the participant; the event has their names. */
  readonly tickets?: readonly string[];
  readonly category?: string | null;
}

export const orgProfileApi = {
  names: { id: 'profileId', byId: 'profileById' },
  read: call<{ readonly orgId: string; readonly profileIdList: readonly string[] }, { readonly profileById: ById<OrgProfileJson> }>()({
    url: '/api/v1/org/profile',
    log: 'Read org profiles',
    reasonEnum: reasonEnum('ReadOrgProfileReason'),
  }),
  /** Makes the user a participant of the event; what is left out has its default. */
  join: call<{ readonly orgId: string; readonly auth: JoinOrgAuthJson }, { readonly profile: OrgProfileJson }>()({
    url: '/api/v1/org/join',
    log: 'Join organization',
    reasonEnum: reasonEnum('JoinOrganizationReason', ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID']),
  }),
};
