/*
 * Declares the record that sums up an event's contents as flags and country names, and the one
 * call that reads it by `orgId`. The record arrives under `orgCache`, the key that `names.one` and
 * `payload` repeat.
 */
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/** What an event contains. */
export interface OrgCacheJson {
  readonly orgId: string;
  readonly mtime: number;
  readonly hasLectures: boolean;
  readonly hasSpeakers: boolean;
  readonly hasSponsors: boolean;
  readonly hasExhibitors: boolean;
  readonly exhibitorCountries: readonly string[];
  readonly sponsorCountries: readonly string[];
}

export const orgCacheApi = {
  names: { id: 'orgId', one: 'orgCache' },
  read: call<{ readonly orgId: string }, { readonly orgCache: OrgCacheJson }>()({
    url: '/api/v1/org/cache/read',
    log: 'Read org cache',
    reasonEnum: reasonEnum('ReadOrgCacheReason'),
    payload: ['orgCache'],
  }),
};
