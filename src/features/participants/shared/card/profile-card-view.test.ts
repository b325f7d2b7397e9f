/*
 * Checks what the card view says about a person, from plain data and without rendering. `card`
 * builds a complete participant from defaults and lets each test replace a few fields, so a test
 * names only what it is about. The last cases use `plainCard`, for people outside of events.
 */
import { OrgProfileId } from '@core/ids/org-ids';
import { Country } from '@core/values/country';
import { Course, isOnSite } from '@repositories/organization/course';
import { participantCard, type ParticipantCardInput, plainCard } from './profile-card-view';

const orgProfileId = OrgProfileId.make('expo', 'amara');
const networking = { periods: [] };

/**
 * Changes are laid over the defaults field by field, not deeply: a nested object such as `phones`
 * would be replaced as a whole.
 */
function card(changes: { readonly profile?: object; readonly organization?: object; readonly isFavorite?: boolean }) {
  const profile = {
    orgProfileId,
    fullName: 'Amara Lindqvist',
    jobTitle: 'Founder',
    companyName: '',
    category: 'town',
    location: 'Porto',
    country: Country.PT,
    score: 82,
    isRegistered: true,
    // Uses the real rule, so the course of the organization decides unless a test overrides it.
    isLocal: (course: Course) => isOnSite(course, true),
    ...changes.profile,
  };
  const organization = {
    course: Course.HYBRID,
    isMatchesEnabled: true,
    categoryLabels: new Map(),
    categoryShortLabels: new Map([['town', 'Town']]),
    networking,
    phones: { networking },
    ...changes.organization,
  };
  const { isFavorite } = changes;
  return participantCard({
    profile,
    organization,
    isFavorite,
    anon: false,
    now: new Date(),
    locale: 'en',
  } as unknown as ParticipantCardInput);
}

describe('The card of a person', () => {
  it('says who it is, where they live and how they attend', () => {
    // The empty company name leaves no line, and the category `town` appears by its short label.
    expect(card({})).toMatchObject({
      cardId: orgProfileId,
      lines: ['Founder', 'Town'],
      place: 'Porto, Portugal',
      attendance: { label: 'On-site participant' },
    });
    // Where everybody is on site, the label would tell nothing apart.
    expect(card({ organization: { course: Course.ON_PREMISE } }).attendance).toBeUndefined();
    expect(card({ profile: { isLocal: () => false } }).attendance?.label).toBe('Virtual participant');
  });

  // A score of 0 has to give no match at all, rather than a match of 0.
  it.each([
    ['a person who fits the user', {}, 82],
    ['a person who does not', { profile: { score: 0 } }, undefined],
    ['the user', { profile: { isMyself: true } }, undefined],
    ['an event without matches', { organization: { isMatchesEnabled: false } }, undefined],
  ])('shows the match of %s', (_, changes, score) => expect(card(changes).match?.score).toBe(score));

  // False still shows a star, though an inactive one; only undefined leaves it out.
  it('has a star only if it is known whether the person is a favourite', () => {
    expect([undefined, false, true].map((isFavorite) => card({ isFavorite }).favorite?.isActive)).toEqual([undefined, false, true]);
  });

  it.each([
    [{ isReachableChat: true }, 1],
    [{ isReachableChat: false }, 0],
    [{ isReachableChat: true, isMyself: true }, 0],
  ])('outside of events lets the user write to who can be reached: %j', (profile, count) =>
    expect(plainCard({ jobTitle: '', companyName: '', location: '', ...profile } as never, 'en').buttons).toHaveLength(count),
  );
});
