import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { GridRequest, GridRest } from '../grid/grid.api';
import type { OrgProfileJson } from './org-profile.api';

/** By which the backend sorts and filters people. */
export type PersonColumn =
  | 'isParticipant'
  | 'isSpeaker'
  | 'isPublished'
  | 'isHighlight'
  | 'isRegistered'
  | 'isFirstRun'
  | 'rating'
  | 'firstName'
  | 'lastName'
  | 'email'
  | 'category'
  | 'ticket'
  | 'isVip'
  | 'jobTitle'
  | 'companyName'
  | 'location'
  | 'website'
  | 'extId'
  | 'vendors'
  | 'locale';

/** For organisers: everybody in an event, with all that they see of a person. */
export const orgProfileGridApi = call<GridRequest, GridRest & { readonly orgProfiles: readonly OrgProfileJson[] }>()({
  url: '/api/v1/org/profile/grid/search',
  log: 'Backend search for org profile grid',
  reasonEnum: reasonEnum('GridOrgProfileReason'),
  isBackground: true,
  payload: ['orgProfiles', 'total'],
});
