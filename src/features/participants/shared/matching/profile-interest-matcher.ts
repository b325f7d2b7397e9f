import type { Deployment } from '@core/config/deployment.api';
import type { Day } from '@core/time/day.api';
import type { Country } from '@core/values/country';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import type { KeywordTag } from './keyword-tag';

/** What a person has answered to a question of the event, beside the user's own answer. */
export type Interest = KeywordInterest | VisitDaysInterest | GeoRegionInterest;

export interface KeywordInterest {
  readonly kind: 'KeywordInterest';
  readonly title: string;
  readonly tags: readonly KeywordTag[];
}

export interface VisitDaysInterest {
  readonly kind: 'VisitDaysInterest';
  readonly title: string;
  readonly days: readonly { readonly day: Day; readonly isMatch: boolean }[];
}

export interface GeoRegionInterest {
  readonly kind: 'GeoRegionInterest';
  readonly title: string;
  readonly regions: readonly { readonly region: string; readonly label: string; readonly isMatch: boolean }[];
  readonly country?: Country;
  readonly isCountryMatch: boolean;
}

/** Compares what a person offers and seeks with the user's own profile. */
export class ProfileInterestMatcher {
  /** The answers to the questions of the event. */
  readonly interests: readonly Interest[] = [];
  /** The keywords that the event shows at the top of a profile. */
  readonly header: readonly KeywordInterest[] = [];
  /** All keywords that fit the user. */
  readonly combinedMatches: readonly KeywordTag[] = [];

  constructor(
    readonly profile: OrgProfileModel,
    readonly own: OrgProfileModel,
    readonly organization: OrganizationModel,
    readonly deployment: Pick<Deployment, 'keywordCounterparts'>,
  ) {}
}
