/*
 * Compares a person's answers to an event's questions with the user's own and marks what fits.
 * Keywords are matched crosswise, offers against what is sought, with optional counterpart pairs
 * from the deployment; days and regions match when both have them. `KeywordMatchSplitter` prepares
 * the user's side once, and `ProfileInterestMatcher` runs through the questions with it. Questions
 * that leave nothing to show give `undefined` and drop out of the lists. The getters compute their
 * results anew at each access.
 */
import type { Deployment } from '@core/config/deployment.api';
import type { Day } from '@core/time/day.api';
import type { Country } from '@core/values/country';
import { keptDays } from '@repositories/organization/event-days';
import { KeywordTarget, type OnboardFormField } from '@repositories/organization/onboard-form';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import { type KeywordTag, keywordTags, type WriteInKeyword, writeInKeyword } from './keyword-tag';

/** What a person has answered to a question of the event, compared with the user's own answer. */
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

/**
 * Unlike the other kinds, it can match in two independent ways, by region and by country.
 */
export interface GeoRegionInterest {
  readonly kind: 'GeoRegionInterest';
  readonly title: string;
  readonly regions: readonly { readonly region: string; readonly label: string; readonly isMatch: boolean }[];
  readonly country?: Country;
  readonly isCountryMatch: boolean;
}

type Keywords = Pick<OrgProfileModel, 'keywords' | 'seeking'>;
type KeywordField = Extract<OnboardFormField, { readonly keywords: readonly string[] }>;
type SectionedField = Extract<OnboardFormField, { readonly kind: 'OnboardFormHierarchicalKeyword' }>;
type Counterparts = Pick<Deployment, 'keywordCounterparts'>;

/**
 * Every target other than `SEEKING` reads the keywords that the person offers.
 */
const keywordsOf = (profile: Keywords, target: KeywordTarget) => (target === KeywordTarget.SEEKING ? profile.seeking : profile.keywords);

/** Tells which keywords of others fit the user: what they offer and the user seeks, and the other way round. */
export class KeywordMatchSplitter {
  private readonly sought: ReadonlySet<string>;
  private readonly offered: ReadonlySet<string>;

  /** `deployment` is that of `inject(DEPLOYMENT)`. */
  constructor(
    own: Keywords | undefined,
    organization: Pick<OrganizationModel, 'orgId'> | undefined,
    { keywordCounterparts }: Counterparts,
  ) {
    const pairs = keywordCounterparts[organization?.orgId ?? ''] ?? [];
    // A keyword with counterparts is replaced by them and no longer stands for itself. With the
    // pair `se_rail`, `sk_rail`, a user who seeks `se_rail` fits people offering `sk_rail`, but
    // not those offering `se_rail`. A keyword in several pairs yields the partner from each; one
    // without a pair fits itself.
    const fitting = (keyword: string) => {
      const counterparts = pairs.filter((pair) => pair.includes(keyword)).map(([a, b]) => (a === keyword ? b : a));
      return counterparts.length ? counterparts : [keyword];
    };
    // Without an own profile both sets are empty, and `split` puts all keywords among the others.
    this.sought = new Set(own?.seeking.flatMap(fitting));
    this.offered = new Set(own?.keywords.flatMap(fitting));
  }

  /** The keywords that fit the user, and the others. `target` tells what the keywords are to the person who has them. */
  split(keywords: readonly string[], target: KeywordTarget): readonly [matching: readonly string[], other: readonly string[]] {
    // The sides cross here: what the other person seeks is looked up in what the user offers, and
    // the reverse.
    const wanted = target === KeywordTarget.SEEKING ? this.offered : this.sought;
    return [keywords.filter((it) => wanted.has(it)), keywords.filter((it) => !wanted.has(it))];
  }
}

/** Compares the profile of a person with the user's own one in the same event. */
export class ProfileInterestMatcher {
  private readonly splitter: KeywordMatchSplitter;

  constructor(
    private readonly profile: OrgProfileModel,
    private readonly own: OrgProfileModel,
    private readonly organization: OrganizationModel,
    deployment: Counterparts,
  ) {
    this.splitter = new KeywordMatchSplitter(own, organization, deployment);
  }

  /** The answers to the event's questions, without keywords that are in the `header`. */
  get interests(): readonly Interest[] {
    // A person without a category is checked as the empty string. The `?? []` lets `flatMap` drop
    // questions without a result.
    const { category = '' } = this.profile;
    return this.organization.onboardForm.forms.filter((it) => it.isShownTo(category)).flatMap((field) => this.interest(field) ?? []);
  }

  /** The keywords that the event shows at the head of a profile. */
  get header(): readonly KeywordInterest[] {
    return this.organization.profileHeader.flatMap((field) => ('keywords' in field ? (this.keywordInterest(field) ?? []) : []));
  }

  /** Everything among the `interests` that fits the user. */
  get combinedMatches(): readonly KeywordTag[] {
    const matches = this.interests.flatMap((it) => (it.kind === 'KeywordInterest' ? it.tags.filter(({ isMatch }) => isMatch) : []));
    // A repeated keyword keeps its first position in the `Map` but takes the last tag, so a label
    // with a section name from a later hierarchy replaces the plain one.
    return [...new Map(matches.map((it) => [it.keyword, it])).values()];
  }

  private interest(field: OnboardFormField): Interest | undefined {
    switch (field.kind) {
      case 'OnboardFormHierarchicalKeyword':
        // The empty list means that nothing is hidden: a hierarchy stays complete even if the
        // header shows some of its keywords.
        return this.inSections(field, this.keywordInterest(field, [], writeInKeyword(this.profile, field)));
      case 'OnboardFormSingleKeyword':
      case 'OnboardFormMultiKeyword':
      case 'OnboardFormCheckbox':
        return this.keywordInterest(field, this.inHeader(field.target), writeInKeyword(this.profile, field));
      case 'OnboardFormVisitDays':
        return this.visitDays(field.title);
      case 'OnboardFormGeoRegion':
        return this.geoRegions(field.title);
      default:
        return undefined;
    }
  }

  /**
   * Only header fields with the same target count. A keyword that the header shows as sought is
   * still listed below as offered.
   */
  private inHeader(target: KeywordTarget): readonly string[] {
    return this.organization.profileHeader.flatMap((it) => ('keywords' in it && it.target === target ? it.keywords : []));
  }

  private keywordInterest(
    { title, target, keywords }: KeywordField,
    hidden: readonly string[] = [],
    writeIn?: WriteInKeyword,
  ): KeywordInterest | undefined {
    // Keeps the order of the profile, and drops keywords that this question does not contain.
    const chosen = keywordsOf(this.profile, target).filter((it) => keywords.includes(it) && !hidden.includes(it));
    const tags = keywordTags(...this.splitter.split(chosen, target), writeIn, this.organization);
    // A written-in answer alone is enough to keep the interest, as it becomes a tag too.
    return tags.length ? { kind: 'KeywordInterest', title, tags } : undefined;
  }

  /** The keywords of a section bear its name. A section that was chosen as a whole comes before them. */
  private inSections({ firstLevel }: SectionedField, interest: KeywordInterest | undefined): KeywordInterest | undefined {
    if (!interest) return undefined;
    const ranked = interest.tags.map((tag) => {
      const section = firstLevel(tag.keyword);
      // Stays falsy for a tag that is itself the section, for one without a section and for a
      // section without a label; these keep their plain label.
      const title = section !== tag.keyword && this.organization.keywordLabels.get(section ?? '');
      const label = title ? `${title}: ${tag.label}` : tag.label;
      // Sections chosen as a whole get 0, titled keywords 1 and keywords without a section 2.
      // Adding 3 to those that do not fit puts every match first: a match without a section has
      // rank 2, a whole section that does not match has 3.
      const place = !section ? 2 : title ? 1 : 0;
      return { tag: { ...tag, label }, rank: (tag.isMatch ? 0 : 3) + place, sortKey: section ? label : '' };
    });
    // Within a rank, labels decide. Tags without a section share an empty sort key, so the stable
    // sort leaves them in their earlier order.
    ranked.sort((a, b) => a.rank - b.rank || a.sortKey.localeCompare(b.sortKey));
    return { ...interest, tags: ranked.map(({ tag }) => tag) };
  }

  private visitDays(title: string): VisitDaysInterest | undefined {
    const visitDays = keptDays(this.profile.visitDays, this.organization);
    // Days are compared by `key`, because a `Set` of day objects would compare identities.
    const own = new Set(this.own.visitDays.map((it) => it.key));
    // Without days of the user there is nothing to compare, so the person's days are not shown at
    // all.
    if (!visitDays.length || !own.size) return undefined;
    return { kind: 'VisitDaysInterest', title, days: visitDays.map((day) => ({ day, isMatch: own.has(day.key) })) };
  }

  private geoRegions(title: string): GeoRegionInterest | undefined {
    const { regions, country } = this.profile.geo;
    // Regions for which the event has no label are left out, even if both people have them.
    const labelled = regions.flatMap((region) => {
      const label = this.organization.geoLabels.get(region);
      return label ? [{ region, label, isMatch: this.own.geo.regions.includes(region) }] : [];
    });
    // A country alone is enough for a result.
    if (!labelled.length && !country) return undefined;
    // The check for a country comes first because two missing countries would otherwise be equal
    // and count as a match.
    return { kind: 'GeoRegionInterest', title, regions: labelled, country, isCountryMatch: !!country && country === this.own.geo.country };
  }
}
