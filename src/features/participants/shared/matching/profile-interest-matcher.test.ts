/*
 * Checks which answers of one person are shown to another and which of them count as a match. A
 * table of cases feeds a single question with two profiles into the matcher, and a last test
 * combines a profile header with several questions. Results are turned into short strings in which
 * an exclamation mark stands for a match, so order, labels and matches are compared at once.
 */
import { TestBed } from '@angular/core/testing';
import { defaultDeployment } from '@core/config/deployment.api';
import { provideStoreWith } from '@core/store/entity-store.testing';
import type { DayJson } from '@core/time/day.api';
import type { OnboardFormJson } from '@repositories/organization/onboard-form';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { OrgProfileJson } from '@repositories/org-profile/org-profile.api';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { type Interest, ProfileInterestMatcher } from './profile-interest-matcher';

/**
 * Keywords outside this map have no label, and the tests rely on that: `planes` yields no tag even
 * though both people have it.
 */
const keywordLabels = {
  ...{ bikes: 'Bikes', trams: 'Trams', ports: 'Ports', sk_rail: 'Rail', se_rail: 'Looks for rail' },
  ...{ wheels: 'On wheels', rails: 'On rails' },
};
const days = [4, 5].map((day): DayJson => [2026, 'MAY', day]);

describe('what fits the user', () => {
  beforeEach(() => void TestBed.configureTestingModule({ providers: provideStoreWith(() => ({ success: false })) }));

  // `put` takes a list and returns the models for it, so the single entry is picked out. Fields in
  // `json` come last and override the defaults.
  const profile = (profileId: string, json: Partial<OrgProfileJson>) =>
    TestBed.inject(OrgProfileService).put('expo', [{ profileId, mtime: 1, tickets: [], ...json }], {})[0] as OrgProfileModel;

  // The first argument is the person being looked at, the second the user. `event` is spread last
  // and can replace any default of the organization. The counterpart pair links `se_rail` with
  // `sk_rail`, so seeking the one fits offering the other.
  function matcher(other: Partial<OrgProfileJson>, own: Partial<OrgProfileJson>, event: Partial<OrganizationJson>) {
    const occurs = [{ startDay: days[0]!, endDay: days[1]! }];
    const json = { orgId: 'expo', mtime: 1, occurs, keywordLabels, geoLabels: { north: 'North Sea' }, ...event };
    const [organization] = TestBed.inject(OrganizationService).put('', [json], {});
    const deployment = { ...defaultDeployment, keywordCounterparts: { expo: [['se_rail', 'sk_rail'] as const] } };
    return new ProfileInterestMatcher(profile('ben', other), profile('anna', own), organization!, deployment);
  }
  // Gives one string per interest: `Trams! Bikes` means that trams fit the user and bikes do not.
  // For regions the country comes first.
  const text = (interest: Interest) => {
    const entry = (label: unknown, isMatch: boolean) => (isMatch ? `${label}!` : `${label}`);
    switch (interest.kind) {
      case 'KeywordInterest':
        return interest.tags.map((it) => entry(it.label, it.isMatch)).join(' ');
      case 'VisitDaysInterest':
        return interest.days.map((it) => entry(it.day.day, it.isMatch)).join(' ');
      case 'GeoRegionInterest':
        return [entry(interest.country, interest.isCountryMatch), ...interest.regions.map((it) => entry(it.label, it.isMatch))].join(' ');
    }
  };

  const keywords = Object.keys(keywordLabels);
  const offers: OnboardFormJson = { kind: 'OnboardFormMultiKeyword', keywords, target: 'SKILLS', writein: 'other' };
  const seeks: OnboardFormJson = { kind: 'OnboardFormSingleKeyword', keywords, target: 'SEEKING' };
  const tree: OnboardFormJson = { kind: 'OnboardFormHierarchicalKeyword', keywords, target: 'SKILLS' };
  // `wheels` and `rails` are keywords as well as section titles, so a person can choose a whole
  // section as well as single keywords in it.
  const sections: OnboardFormJson = {
    ...tree,
    keywords: [...keywords, 'wheels', 'rails'],
    sections: [
      { title: 'wheels', keywords: ['bikes'] },
      { title: 'rails', keywords: ['trams', 'sk_rail'] },
    ],
    writein: 'other',
  };
  const visitDays: OnboardFormJson = { kind: 'OnboardFormVisitDays' };
  const regions: OnboardFormJson = { kind: 'OnboardFormGeoRegion' };
  // Puts one sought and one offered keyword at the head, so that hiding can be checked separately
  // for each target.
  const header: Partial<OrganizationJson> = {
    profileHeader: [
      { ...seeks, keywords: ['bikes'] },
      { ...offers, keywords: ['trams'] },
    ],
  };

  // Columns are the name, the question, the other person's answers, the user's answers and the
  // expected strings. In the section case the matches `rails` (rank 0) and `trams` (1) lead, then
  // `wheels` (3), the two keywords with rank 4 by label, and the written-in `Canoes` (5).
  it.each<[string, OnboardFormJson, Partial<OrgProfileJson>, Partial<OrgProfileJson>, readonly string[]]>([
    ['what they offer and the user seeks', offers, { keywords: ['bikes', 'trams'] }, { seeking: ['trams'] }, ['Trams! Bikes']],
    ['not what both offer', offers, { keywords: ['bikes'] }, { keywords: ['bikes'] }, ['Bikes']],
    ['what they seek and the user offers', seeks, { seeking: ['bikes'] }, { keywords: ['bikes'] }, ['Bikes!']],
    ['the counterpart of a keyword', offers, { keywords: ['sk_rail', 'se_rail'] }, { seeking: ['se_rail'] }, ['Rail! Looks for rail']],
    [
      'the section of a keyword',
      sections,
      { keywords: ['trams', 'bikes', 'wheels', 'sk_rail', 'rails'], writein: { other: 'Canoes' } },
      { seeking: ['trams', 'rails'] },
      ['On rails! On rails: Trams! On wheels On rails: Rail On wheels: Bikes Canoes'],
    ],
    ['own words beside the keywords', offers, { writein: { other: 'Canoes', hidden: 'No' } }, {}, ['Canoes']],
    ['no keyword that the event no longer has', offers, { keywords: ['planes'] }, { seeking: ['planes'] }, []],
    ['no question for other categories', { ...offers, when: ['press'] }, { keywords: ['bikes'], category: 'town' }, {}, []],
    ['common days', visitDays, { visitDays: days }, { visitDays: days.slice(1) }, ['4 5!']],
    ['no days if the event has lost one', visitDays, { visitDays: [...days, [2026, 'MAY', 6]] }, { visitDays: days }, []],
    ['no days if the user has none', visitDays, { visitDays: days }, {}, []],
    [
      'regions and the country',
      regions,
      { geo: { regions: ['north', 'moon'], country: 'DE' } },
      { geo: { regions: ['north'], country: 'DE' } },
      ['Country.DE! North Sea!'],
    ],
    ['no regions if there are none', regions, {}, {}, []],
  ])('%s', (_, form, other, own, expected) => {
    // Each case asks one question, so the list holds one string, or none when the question yields
    // no interest.
    expect(matcher(other, own, { onboardForm: [form] }).interests.map(text)).toEqual(expected);
  });

  it('keywords at the head of a profile are not repeated below, except in a hierarchy', () => {
    const found = matcher(
      { keywords: ['trams', 'ports'], seeking: ['bikes'], writein: { other: 'Canoes' } },
      { keywords: ['bikes'], seeking: ['trams', 'ports'] },
      {
        ...header,
        onboardForm: [offers, seeks, tree],
      },
    );
    // `trams` is hidden from the `offers` question, which leaves ports and the written-in text.
    // The `seeks` question loses `bikes`, its only answer, and disappears. The hierarchy still
    // shows `trams`.
    expect([found.header.map(text), found.interests.map(text)]).toEqual([
      ['Bikes!', 'Trams!'],
      ['Ports! Canoes', 'Trams! Ports!'],
    ]);
    // `ports` matches in two questions but is listed once, at the place where it was first found.
    expect(found.combinedMatches.map(({ label }) => label)).toEqual(['Ports', 'Trams']);
  });
});
