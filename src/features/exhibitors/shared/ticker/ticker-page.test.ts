import { OrgVendorId } from '@core/ids/org-ids';
import { readOrganization } from '@repositories/organization/organization-model';
import type { OrganizationJson } from '@repositories/organization/organization.api';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { VendorRole } from '@repositories/organization/vendor-role';
import type { VendorProjection } from '@repositories/vendor/vendor.service';
import { allCompanies, type TickerCategory, tickerCompanies, type TickerMode, tickerPage } from './ticker-page';

const company = (name: string, fields: Partial<VendorProjection>) =>
  ({ name, orgVendorId: OrgVendorId.make('o', name), isPublished: true, ...fields }) as VendorProjection;
const vendors = [
  company('S', { sponsor: 'silver' }),
  company('Both', { sponsor: 'gold', vendor: 'hall' }),
  ...['A', 'B', 'C', 'D'].map((name) => company(name, { vendor: 'hall' })),
  company('Draft', { vendor: 'hall', isPublished: false }),
  company('Table', { hasVipSpot: true }),
];

function companies(mode: TickerMode, json?: Partial<OrganizationJson>) {
  const event = { isSponsorEnabled: true, isVendorEnabled: true, sponsorOrder: ['gold'], sponsorLabels: { gold: 'Gold' }, ...json };
  return tickerCompanies(readOrganization({ orgId: 'o', mtime: 0, ...event }, 'o') as OrganizationModel, vendors, mode);
}

const written = (categories: readonly TickerCategory[]) =>
  categories.map(({ title, items }) => `${title}: ${items.map(({ name }) => name).join(' ')}`).join(' | ');

it.each<[TickerMode, number, number, string]>([
  ['sponsorsAndExhibitors', 0, 9, 'Gold: Both | Sponsors: S | Exhibitors: A B C D'],
  ['sponsorsAndExhibitors', 0, 3, 'Gold: Both | Exhibitors: A B'],
  ['sponsorsAndExhibitors', 1, 3, 'Sponsors: S | Exhibitors: C D'],
  ['sponsorsAndExhibitors', 1, 5, 'Gold: Both | Sponsors: S | Exhibitors: A B D'],
  ['sponsorsAndExhibitors', 2, 1, 'Exhibitors: A'],
  ['sponsorsAndExhibitors', Number.MAX_SAFE_INTEGER, 3, 'Sponsors: S | Exhibitors: C D'],
  ['sponsors', 7, 2, 'Gold: Both | Sponsors: S'],
  ['exhibitors', 0, 2, 'Exhibitors: Both A'],
])('shows of %s on page %i with %i places', (mode, page, places, expected) => {
  expect(written(tickerPage(companies(mode), page, places))).toBe(expected);
});

it('begins each category with another company, where all are shown', () => {
  expect(written(allCompanies(companies('sponsorsAndExhibitors'), 5))).toBe('Gold: Both | Sponsors: S | Exhibitors: B C D A');
});

it.each([
  [true, VendorRole.SPONSOR],
  [false, VendorRole.EXHIBITOR],
])('opens a company with both roles, where having sponsors is %s, as %s', (isSponsorEnabled, role) => {
  expect(tickerPage(companies('sponsorsAndExhibitors', { isSponsorEnabled }), 0, 1)[0]?.items).toMatchObject([{ name: 'Both', role }]);
});
