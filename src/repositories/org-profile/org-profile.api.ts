import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { JoinOrgAuthJson } from '../organization/organization.api';

export const orgProfileApi = {
  /** Makes the user a participant of the event; what is left out has its default. */
  join: call<{ readonly orgId: string; readonly auth: JoinOrgAuthJson }>()({
    url: '/api/v1/org/join',
    log: 'Join organization',
    reasonEnum: reasonEnum('JoinOrganizationReason'),
  }),
};
