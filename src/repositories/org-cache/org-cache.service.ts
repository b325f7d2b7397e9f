/*
 * Turns the summary record of an event into a model through the store's generic entity service,
 * with country names resolved to `Country` values. An ORG_CACHE_CHANGE message carries the `orgId`
 * of the record to reload.
 */
import { Injectable } from '@angular/core';
import { MessageType } from '@core/messages/message-type.api';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { Country } from '@core/values/country';
import { orgCacheApi } from './org-cache.api';

/**
 * A name without a `Country` becomes an empty array, which `flatMap` drops: ['DE', 'ATLANTIS',
 * 'NL'] gives two countries in the same order, and no undefined gets into the model.
 */
const countries = (names: readonly string[]) => names.flatMap((name) => Country.getValueOrUndefined(name) ?? []);

/** A summary of what an event contains, available without loading the contents. */
@Injectable({ providedIn: 'root' })
export class OrgCacheService extends entityService({
  name: 'orgCache',
  id: plainId,
  api: orgCacheApi,
  empty: {
    orgId: '',
    mtime: 0,
    hasLectures: false,
    hasSpeakers: false,
    hasSponsors: false,
    hasExhibitors: false,
    exhibitorCountries: [],
    sponsorCountries: [],
  },
  model: (json) => ({
    hasLectures: json.hasLectures,
    hasSpeakers: json.hasSpeakers,
    hasSponsors: json.hasSponsors,
    hasExhibitors: json.hasExhibitors,
    exhibitorCountries: countries(json.exhibitorCountries),
    sponsorCountries: countries(json.sponsorCountries),
  }),
  isCached: true,
  reloadOn: [MessageType.ORG_CACHE_CHANGE, ({ orgId }: { orgId: string }) => [orgId]],
}) {}

export type OrgCacheModel = ModelOf<OrgCacheService>;
