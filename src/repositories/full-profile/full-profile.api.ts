import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { PersonJson } from '../org-profile/person';
import type { JsonOf } from '../json-fields';
import type { readFullProfile } from './full-profile-model';

/** A person with all that they show in every event, and what they say in the events that the reader is in, too. */
export type FullProfileJson = PersonJson & JsonOf<typeof readFullProfile>;

export const fullProfileApi = {
  names: { id: 'profileId' },
  /** The response itself is the profile. */
  read: call<{ readonly profileId: string }, FullProfileJson>()({
    url: '/api/v1/profile/detail',
    log: 'Read full profile',
    reasonEnum: reasonEnum('ReadFullProfileReason'),
    payload: ['profileId'],
  }),
};
