import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { linkAddress } from '@core/links/safe-address';
import { Day } from '@core/time/day.api';
import { Country } from '@core/values/country';
import { FormattedText } from '@core/values/formatted-text';
import { makeIndependentDetail, makeParticipantDetail, type ParticipantDetailInput } from './participant-detail-view';

const isNormal = () => true;
const formats = { day: (day: Day) => `day ${day.day}`, country: (country: Country) => Country.toJson(country), link: linkAddress };
const text = (text: string) => FormattedText.fromJson(text, text);
const item = (kind: string, title: string) => ({ kind, title, state: 'KEEP' });
const full = {
  isNormal,
  profileId: 'amara',
  fullName: 'Amara Lindqvist',
  website: 'https://kerbside.example/',
  location: '',
  gallery: { items: [item('IMAGE', 'Me'), item('AUDIO', 'Hello')] },
  portfolio: { items: [item('DOCUMENT', 'Slides')] },
};

function detail({
  profile = {},
  isLoggedIn = true,
  ...input
}: { readonly profile?: object } & Partial<Omit<ParticipantDetailInput, 'profile'>>) {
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
    ...{ website: '', facebook: '', instagram: '', linkedin: '', xing: '', twitter: '' },
    isLocal: isNormal,
    ...profile,
  };
  const organization = {
    categoryLabels: new Map([['town', 'Town']]),
    categoryShortLabels: new Map([['press', 'Press']]),
    mapConfig: {},
    networking: { periods: [] },
    phones: { networking: { periods: [] } },
  };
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
  expect(socialLinks.every(({ link }) => link.startsWith('https://'))).toBe(true);
  expect(socialLinks.find(({ name }) => name === 'Facebook')?.link).toBe('https://www.facebook.com/amara');
  expect(socialLinks.at(-1)).toEqual({ name: 'Twitter', icon: 'kiv-twitter', link: 'https://www.twitter.com/amara' });
  expect(detail({ profile: { twitter: 'https://x.com/amara' } }).socialLinks).toMatchObject([{ name: 'X' }]);
});

it('shows the recordings and documents of a person outside of events', () => {
  const media = { audio: { profileId: 'amara', audio: [{ title: 'Hello' }] }, portfolio: { items: [{ title: 'Slides' }] } };
  const outside = makeIndependentDetail(full as never, { contact: undefined, isLoggedIn: true, locale: 'en' }, formats);
  expect(outside).toMatchObject({ media, website: { name: 'kerbside.example' }, canBeBlocked: true });
  expect(outside.orgProfileId).toBeUndefined();
});
