/*
 * Checks the detail views of people inside and outside of an event. Most tests call detail, which
 * builds a profile, an organization and a situation, lets a test replace single parts, and then
 * runs makeParticipantDetail; the last one passes its own full profile to makeIndependentDetail.
 * Both use the same formats, whose link function is the app's own linkAddress, so the link tests
 * cover the address rules too.
 */
import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { linkAddress } from '@core/links/safe-address';
import type { Day } from '@core/time/day.api';
import { Country } from '@core/values/country';
import { FormattedText } from '@core/values/formatted-text';
import { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import { CustomFieldCollection } from '@repositories/organization/custom-field/custom-field';
import { onboardForm } from '@repositories/organization/onboard-form';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import { makeIndependentDetail, makeParticipantDetail, type ParticipantDetailInput } from './participant-detail-view';

const isNormal = () => true;
const formats = { day: (day: Day) => `day ${day.day}`, country: (country: Country) => Country.toJson(country), link: linkAddress };
const text = (text: string) => FormattedText.fromJson(text, text);
/**
 * Items must count as shown by isShown, otherwise mediaView would leave them out and the last test
 * would find no media.
 */
const item = (kind: string, title: string) => ({ kind, title, state: 'KEEP' });
/**
 * The picture and the recording share one gallery, which mediaView has to split. isMyself is
 * absent, which counts as false, so the person can be blocked and the events are listed.
 */
const full = {
  isNormal,
  profileId: 'amara',
  fullName: 'Amara Lindqvist',
  website: 'https://kerbside.example/',
  location: '',
  gallery: { items: [item('IMAGE', 'Me'), item('AUDIO', 'Hello')] },
  portfolio: { items: [item('DOCUMENT', 'Slides')] },
  orgOverviewById: new Map([['expo', { organization: { orgId: 'expo', name: 'Sample Expo', logo: 'expo.svg' } }]]),
};

/**
 * profile replaces fields of the person, event feeds the organization, and whatever else is given
 * goes straight into the input.
 */
function detail({
  profile = {},
  event = {},
  isLoggedIn = true,
  ...input
}: { readonly profile?: object; readonly event?: Partial<OrganizationJson> } & Partial<Omit<ParticipantDetailInput, 'profile'>>) {
  // The main category also occurs in the list, so it has to be named once and first; no label
  // exists for the category 'removed', so it must vanish. The profile override is spread last, so
  // that even an explicit undefined wins.
  const amara = {
    isNormal,
    orgProfileId: OrgProfileId.make('expo', 'amara'),
    fullName: 'Amara Lindqvist',
    jobTitle: 'Founder',
    companyName: '',
    categories: ['town', 'press', 'removed'],
    category: 'press',
    keywords: [],
    seeking: [],
    markdown: text('I measure kerbs.'),
    bioMarkdown: text('Born in a van.'),
    location: '',
    customData: CustomDataCollection.fromJson(),
    ...{ website: '', facebook: '', instagram: '', linkedin: '', xing: '', twitter: '' },
    isLocal: isNormal,
    ...profile,
  };
  const organization = {
    categoryLabels: new Map([['town', 'Town']]),
    categoryShortLabels: new Map([['press', 'Press']]),
    mapConfig: {},
    pageConfig: { portfolio: { isEnabled: event.pageConfig?.portfolio?.isEnabled } },
    customFields: CustomFieldCollection.fromJson(event.customFields ?? []),
    onboardForm: onboardForm(event.onboardForm ?? [], 'expo'),
    networking: { periods: [] },
    phones: { networking: { periods: [] } },
  };
  // The cast hides fields that the fixture lacks, so a maker that starts to read a new one fails
  // when the test runs, not when it compiles. As own is not given, no interests are matched.
  const situation = { organization, now: new Date(), locale: 'en', deployment: {}, vendors: [], media: {}, isLoggedIn, ...input };
  return makeParticipantDetail({ profile: amara, ...situation } as unknown as ParticipantDetailInput, formats);
}

it('shows who somebody is', () => {
  const vendor = {
    orgVendorId: OrgVendorId.make('expo', 'kerbside'),
    primaryRole: 'EXHIBITOR',
    name: 'Kerbside',
    hall: 'Hall 1',
    booth: 'B2',
  };
  const person = detail({ vendors: [vendor as never] });
  expect(person).toMatchObject({
    profileId: 'amara',
    lines: ['Founder'],
    categories: ['Press', 'Town'],
    canBeBlocked: true,
    vendors: [{ name: 'Kerbside', hallAndBooth: 'Hall 1, B2' }],
  });
  expect(person.text.isEmpty()).toBe(false);
});

it('shows the biography of speakers only', () => {
  expect([true, false].map((isSpeaker) => detail({ profile: { isSpeaker } }).biography.isEmpty())).toEqual([false, true]);
});

it('lets nobody block themselves, or without an account', () => {
  expect([detail({ profile: { isMyself: true } }), detail({ isLoggedIn: false })].map((it) => it.canBeBlocked)).toEqual([false, false]);
});

it.each([
  [{ isOwn: true }, 'amara@kerbside.example'],
  [{ isOwn: false }, undefined],
  [{ isOwn: true, isNormal: () => false }, undefined],
])('shows the e-mail address of a contact: %j', (contact, email) =>
  expect(detail({ contact: { isNormal, email: 'amara@kerbside.example', ...contact } as never }).email).toBe(email),
);

it('links to safe addresses only', () => {
  const links = {
    facebook: 'amara',
    linkedin: 'javascript:alert(1)',
    twitter: 'http://www.twitter.com/amara',
    website: 'javascript:alert(1)',
  };
  const { website, socialLinks } = detail({ profile: links });
  expect(website).toBeUndefined();
  // This would also hold for an empty list; the next two checks make sure that links are there.
  expect(socialLinks.every(({ link }) => link.startsWith('https://'))).toBe(true);
  expect(socialLinks.find(({ name }) => name === 'Facebook')?.link).toBe('https://www.facebook.com/amara');
  // Twitter is the last network asked for. The http address becomes https and keeps the old name,
  // while an x.com address is called X.
  expect(socialLinks.at(-1)).toEqual({ name: 'Twitter', icon: 'kiv-twitter', link: 'https://www.twitter.com/amara' });
  expect(detail({ profile: { twitter: 'https://x.com/amara' } }).socialLinks).toMatchObject([{ name: 'X' }]);
});

it('names the question that the text answers', () => {
  // Without when the question is for everybody.
  const text = (title: string, when?: readonly string[]) => ({ kind: 'OnboardFormText' as const, title, when });
  // Asks once as press and once without a category, which questionOf turns into an empty string.
  // The first matching question wins, so the order of the arguments matters.
  const questions = (...onboardForm: readonly ReturnType<typeof text>[]) =>
    ['press', undefined].map((category) => detail({ event: { onboardForm }, profile: { category } }).question);
  expect(questions(text('For towns?', ['town']), text('For the press?', ['press']), text('For all?'))).toEqual([
    'For the press?',
    'For all?',
  ]);
  expect(questions(text('For towns?', ['town']))).toEqual(new Array(2).fill('Why am I at this event?'));
});

it('links to what the event has asked for, in its order', () => {
  const field = (customId: string, type: 'ProfileLinkField' | 'SpeakerStringField' = 'ProfileLinkField') => {
    return { type, customId, label: `My ${customId}`, default: '', required: false, multiline: false, maxlen: 200 };
  };
  // The values below are in another order, and the result has to follow the fields. diet is no
  // link field, films has an address that is refused, and songs is empty, which leaves talks and
  // books.
  const customFields = [field('talks'), field('diet', 'SpeakerStringField'), field('films'), field('songs'), field('books')];
  const values = {
    books: 'https://books.example/',
    diet: 'https://diet.example/',
    films: 'javascript:alert(1)',
    talks: 'talks.example',
    songs: '',
  };
  const customData = CustomDataCollection.fromJson(Object.entries(values).map(([customId, value]) => ({ customId, value })));
  expect(detail({ event: { customFields }, profile: { customData } }).ownLinks.map(({ name }) => name)).toEqual(['My talks', 'My books']);
});

it('shows documents only where the event has them', () => {
  // An empty portfolio is still an object and counts as present, so two media remain with
  // documents enabled, and only the audio without.
  const media = { portfolio: { items: [] }, audio: { profileId: 'amara', audio: [] } } as never;
  const shown = (isEnabled: boolean) =>
    Object.values(detail({ media, event: { pageConfig: { portfolio: { isEnabled } } } }).media).filter(Boolean);
  expect([true, false].map((it) => shown(it).length)).toEqual([2, 1]);
});

it('shows the recordings and documents of a person outside of events, and the events where one can meet them', () => {
  const media = {
    gallery: { items: [{ title: 'Me' }] },
    audio: { profileId: 'amara', audio: [{ title: 'Hello' }] },
    portfolio: { items: [{ title: 'Slides' }] },
  };
  const outside = makeIndependentDetail(full as never, { contact: undefined, isLoggedIn: true, locale: 'en' }, formats);
  expect(outside).toMatchObject({ media, website: { name: 'kerbside.example' }, canBeBlocked: true });
  expect(outside.orgProfileId).toBeUndefined();
  expect(outside.commonEvents).toEqual([{ orgProfileId: OrgProfileId.make('expo', 'amara'), name: 'Sample Expo', logo: 'expo.svg' }]);
});
