/*
 * Checks `makeProfileAdminView` as a plain function, with simple objects in place of the models.
 * The first test pins the full view of a person in a hybrid event; the table then varies one input
 * per row and compares just the fields that the row names.
 */
import { Course } from '@repositories/organization/course';
import { FlagSet } from '@core/values/flag-set';
import { makeProfileAdminView, type ProfileAdminInput } from './profile-admin-view';

/**
 * `isLocal` is a method on the stored profile, whereas the changes carry it as a plain value.
 */
const stored = {
  ...{ accountId: 'ann', isMyself: false, isPhony: false, isVip: false, isParticipant: true, isLocal: () => true },
  ...{ tickets: ['visitor'], categories: ['town'] },
};
/**
 * `business` is on offer without a label, so the expected option falls back to its key.
 */
const fair = {
  ...{ course: Course.HYBRID, isVendorEnabled: true, isSponsorEnabled: false },
  ...{ tickets: FlagSet.fromArray(['visitor', 'business']), ticketLabels: new Map([['visitor', 'Visitor']]) },
  ...{ categories: FlagSet.fromArray(['town']), categoryLabels: new Map([['town', 'Town']]), categoryShortLabels: new Map() },
};
const contact = { email: 'ann@sample.test', isNormal: () => true };

/**
 * Lays the given fields over the defaults. `profile` and `organization` are merged field by field,
 * while other inputs replace their default whole. An explicit `contact: undefined` therefore wins
 * over the default contact.
 */
function view({ profile = {}, organization = {}, ...input }: { profile?: object; organization?: object; [field: string]: unknown } = {}) {
  const all = { changes: {}, contact, isPlatformAdmin: true, ...input };
  return makeProfileAdminView({
    ...all,
    profile: { ...stored, ...profile },
    organization: { ...fair, ...organization },
  } as unknown as ProfileAdminInput);
}

it('shows what is stored of a person, and what the event offers', () => {
  expect(view()).toEqual({
    emailAddress: 'ann@sample.test',
    ...{ isVip: false, isParticipant: true, isMyself: false, isLocal: true },
    links: ['SPEAKER', 'EDIT_VENDOR', 'EDIT_VENDOR_WYSIWYG'],
    tickets: {
      selected: ['visitor'],
      options: [
        { key: 'visitor', label: 'Visitor' },
        { key: 'business', label: 'business' },
      ],
    },
    categories: { selected: ['town'], options: [{ key: 'town', label: 'Town' }] },
  });
});

// `toMatchObject` ignores fields that a row leaves out, but an expected `undefined` is still
// checked: `isLocal: undefined` fails if the view holds a boolean.
it.each([
  ['changes without an answer', { changes: { isVip: true, isLocal: false, categories: [] } }, { isVip: true, isLocal: false }],
  ['no switch for attendance unless people choose', { organization: { course: Course.ONLINE } }, { isLocal: undefined }],
  ['no links to exhibitors where there are none', { organization: { isVendorEnabled: false } }, { links: ['SPEAKER'] }],
  ['no links to exhibitors for those who only organise', { isPlatformAdmin: false }, { links: ['SPEAKER'] }],
  ['no links to exhibitors of people without an account', { profile: { accountId: undefined, isPhony: true } }, { links: ['SPEAKER'] }],
  ['no address while it is loading', { contact: undefined }, { emailAddress: undefined }],
])('shows %s', (_, input, shown) => expect(view(input)).toMatchObject(shown));
