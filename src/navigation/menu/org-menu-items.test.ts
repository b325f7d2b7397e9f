import { LectureCreationMode } from '@repositories/format/format.api';
import type { FormatModel } from '@repositories/format/format.service';
import { OrgFormatId } from '@core/ids/org-ids';
import { readOrganization } from '@repositories/organization/organization-model';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { makeOrgMenuItems, type OrgMenuCircumstances } from './org-menu-items';

const desktop: OrgMenuCircumstances = {
  isPhone: false,
  isHomeShown: false,
  isNowLive: false,
  hasNews: false,
  cannotRegister: false,
  formats: [],
};
const phone = { ...desktop, isPhone: true };
const tab = (orgMenu: string) => ({ orgMenu });
const role = (vendorRole: string) => ({ orgMenu: 'VENDORS', vendorRole });
const map = (availability: 'ADMIN' | 'ENABLED') => ({ availability, initialLayerId: 'ground' });
const format = (id: string, lectureCreationMode: LectureCreationMode) =>
  ({ name: id, lectureCreationMode, getId: () => OrgFormatId.make('o', id) }) as FormatModel;

const small: Partial<OrganizationJson> = { isLecturesEnabled: true, isVendorEnabled: true, isSponsorEnabled: true };
const large: Partial<OrganizationJson> = {
  ...small,
  isMatchesEnabled: true,
  isVipSpotEnabled: true,
  isProposalEnabled: true,
  iAmAdmin: true,
  lectures: { phoneUnconference: { isEnabled: true } },
  mapConfig: map('ENABLED'),
  posts: { isEnabled: true, tab: 'Latest' },
  products: { isEnabled: true, catalogs: [{ catalogId: 'c', name: 'Catalogue' }] },
  pageMenu: { menu: [{ id: 'p', label: 'Travel' }] },
};

/** The labels in their order. */
function labels(json: Partial<OrganizationJson>, circumstances = desktop): string {
  const organization = readOrganization({ orgId: 'o', mtime: 0, ...json }, 'o') as OrganizationModel;
  const shown = makeOrgMenuItems(organization, circumstances).filter(({ isHidden }) => !isHidden);
  return shown.map(({ label }) => label).join(', ');
}

it.each<[string, Partial<OrganizationJson>, OrgMenuCircumstances, string]>([
  ['has none', {}, desktop, ''],
  [
    'has all',
    large,
    {
      ...desktop,
      isNowLive: true,
      formats: [format('Camp', LectureCreationMode.UNCONFERENCE), format('Talk', LectureCreationMode.STANDARD)],
    },
    'Now live, Programme, Camp, Discussions, Map, Participants, Sponsors, Exhibitors, Catalogue, Latest, Networking tables, Proposals, Travel, Administration',
  ],
  [
    'is on a phone',
    large,
    { ...phone, isNowLive: true, isHomeShown: true },
    'Programme, Discussions, Map, Participants, Sponsors, Exhibitors, Catalogue, Latest, Networking tables, Proposals, Travel',
  ],
  [
    'shows its home in place of what is on now',
    small,
    { ...desktop, isNowLive: true, isHomeShown: true },
    'Home, Programme, Sponsors, Exhibitors',
  ],
  ['is a team', { ...small, isTeam: true }, desktop, 'Sponsors, Exhibitors'],
  ['has one list of partners', { ...small, isVendorSponsorCombined: true, vendorTab: 'Companies' }, desktop, 'Programme, Companies'],
  ['has sponsors only', { isSponsorEnabled: true, isVendorSponsorCombined: true }, desktop, 'Sponsors'],
  ['keeps its map to the organisers', { mapConfig: map('ADMIN') }, desktop, ''],
  ['has no map yet', { mapConfig: { availability: 'ENABLED' } }, desktop, ''],
  [
    'has an order',
    { ...small, posts: { isEnabled: true }, menuConfig: { order: [role('EXHIBITOR'), tab('POST'), tab('LECTURES')] } },
    desktop,
    'Exhibitors, News, Programme, Sponsors',
  ],
  ['hides a tab', { ...small, menuConfig: { items: [{ ref: role('SPONSOR'), isHidden: true }] } }, desktop, 'Programme, Exhibitors'],
  [
    'closes a tab to visitors',
    { ...small, menuConfig: { items: [{ ref: tab('LECTURES'), isOrgAnonBlocked: true }] } },
    { ...desktop, cannotRegister: true },
    'Sponsors, Exhibitors',
  ],
])('the tabs of an event that %s', (_, json, circumstances, expected) => {
  expect(labels(json, circumstances)).toBe(expected);
});

it('finds the place of every kind of tab', () => {
  const order = [
    { orgMenu: 'INFO', pageMenuId: 'p' },
    { orgMenu: 'PRODUCT', catalogId: 'c' },
    { orgMenu: 'PRODUCT', catalogId: 'of another event' },
    { orgMenu: 'UNCONFERENCE', formatId: 'Camp' },
    role('NETWORKING_TABLE'),
    tab('SPONSORS'),
  ];
  const formats = [format('Camp', LectureCreationMode.UNCONFERENCE)];
  expect(labels({ ...large, menuConfig: { order } }, { ...desktop, formats })).toMatch(
    /^Travel, Catalogue, Camp, Networking tables, Sponsors, Programme,/,
  );
});
