/*
 * Declares the calls that read people outside of any event, by profile id or by account id. Both
 * deliver their records in `profileById`, as `PersonJson` without event fields. `ProfileService`
 * takes the whole object as its `api`.
 */
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { PersonJson } from './person';

export const profileApi = {
  names: { id: 'profileId', byId: 'profileById' },
  read: call<{ readonly profileIdList: readonly string[] }, { readonly profileById: ById<PersonJson> }>()({
    url: '/api/v1/profile/read',
    log: 'Read profiles',
    reasonEnum: reasonEnum('ReadProfileReason'),
    payload: ['profileById'],
  }),
  /** The same by account id. */
  readByAccount: call<{ readonly accountIdList: readonly string[] }, { readonly profileById: ById<PersonJson> }>()({
    url: '/api/v1/profile/read-by-account',
    log: 'Read profiles by account',
    reasonEnum: reasonEnum('ReadProfileByAccountReason'),
    payload: ['profileById'],
  }),
};
