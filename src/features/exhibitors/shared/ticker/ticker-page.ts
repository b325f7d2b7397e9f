import type { OrgVendorId } from '@core/ids/org-ids';
import { orgMenuLabels } from '@navigation/menu/org-menu-items';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { VendorRole } from '@repositories/organization/vendor-role';
import type { VendorProjection } from '@repositories/vendor/vendor.service';

export type TickerMode = 'exhibitors' | 'sponsorsAndExhibitors' | 'sponsors';

export interface TickerItem {
  readonly orgVendorId: OrgVendorId;
  readonly name: string;
  readonly photo?: string;
  /** The role in which the company is shown and opened. */
  readonly role: VendorRole;
}

export interface TickerCategory {
  readonly title: string;
  readonly items: readonly TickerItem[];
}

type TitledItem = TickerItem & { readonly title: string };

/** All companies that a ticker rotates through, each once, in the organisers' order of categories. */
export interface TickerCompanies {
  readonly sponsors: readonly TitledItem[];
  readonly exhibitors: readonly TitledItem[];
}

export function tickerCompanies(org: OrganizationModel, vendors: readonly VendorProjection[], mode: TickerMode): TickerCompanies {
  const published = vendors.filter(({ isPublished }) => isPublished);
  const hasSponsors = org.isSponsorEnabled && mode !== 'exhibitors';
  const hasExhibitors = org.isVendorEnabled && mode !== 'sponsors';
  const withoutSponsors = published.filter(({ sponsor }) => !(hasSponsors && sponsor));
  return {
    sponsors: hasSponsors ? inRole('sponsor', org, published) : [],
    exhibitors: hasExhibitors ? inRole('vendor', org, withoutSponsors) : [],
  };
}

/** Every page has sponsors and exhibitors, which rotate separately, so that many exhibitors do not crowd out few sponsors. */
export function tickerPage({ sponsors, exhibitors }: TickerCompanies, page: number, places: number): readonly TickerCategory[] {
  const forSponsors = Math.min(sponsors.length, Math.max(Math.floor(places / 2), places - exhibitors.length));
  return byCategory(
    forSponsors
      ? [...turn(sponsors, page, forSponsors), ...turn(exhibitors, page, places - forSponsors)]
      : turn([...sponsors, ...exhibitors], page, places),
  );
}

/** All companies. In each category another one comes first, depending on the page. */
export function allCompanies({ sponsors, exhibitors }: TickerCompanies, page: number): readonly TickerCategory[] {
  return byCategory([...sponsors, ...exhibitors]).map(({ title, items }) => {
    const start = page % items.length;
    return { title, items: [...items.slice(start), ...items.slice(0, start)] };
  });
}

function byCategory(items: readonly TitledItem[]): readonly TickerCategory[] {
  return [...new Set(items.map(({ title }) => title))].map((title) => ({ title, items: items.filter((item) => item.title === title) }));
}

function inRole(field: 'sponsor' | 'vendor', org: OrganizationModel, vendors: readonly VendorProjection[]): readonly TitledItem[] {
  const [role, order, labels, tab] =
    field === 'sponsor'
      ? [VendorRole.SPONSOR, org.sponsorOrder, org.sponsorLabels, orgMenuLabels.sponsor(org)]
      : [VendorRole.EXHIBITOR, org.vendorOrder, org.vendorLabels, orgMenuLabels.exhibitor(org)];
  const categories = new Set([...order, ...vendors.flatMap((vendor) => vendor[field] || [])]);
  return [...categories].flatMap((category) =>
    vendors
      .filter((vendor) => vendor[field] === category)
      .map(({ orgVendorId, name, photo }) => ({ orgVendorId, name, photo, role, title: labels.get(category) || tab })),
  );
}

/** The items of one page. The last page is filled up from the start of the list. */
function turn<T>(all: readonly T[], page: number, places: number): readonly T[] {
  const { length } = all;
  const start = ((page % length) * places) % length;
  return all.filter((_, index) => (index - start + length) % length < places);
}
