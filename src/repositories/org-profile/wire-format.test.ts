/*
 * Pairs two service calls with the URL and the request body expected of each; the body of join
 * carries orgId twice, at the top and inside auth.
 */
import { get, orgId, wireFormat } from '../wire-format.testing';
import { OrgProfileGridService } from './org-profile-grid.service';
import { OrgProfileService } from './org-profile.service';

wireFormat([
  ['/api/v1/org/join', () => get(OrgProfileService).join(orgId, { orgId }, { visit: [] }), { orgId, auth: { orgId }, visit: [] }],
  [
    '/api/v1/org/profile/grid/search',
    () => get(OrgProfileGridService).grid(orgId, { skip: 0, take: 50, sort: [] }),
    { orgId, state: { skip: 0, take: 50, sort: [] } },
  ],
]);
