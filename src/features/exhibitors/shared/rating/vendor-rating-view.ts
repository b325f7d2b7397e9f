import type { OrgVendorId } from '@core/ids/org-ids';
import type { CreditModel } from '@repositories/credit/credit.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorModel } from '@repositories/vendor/vendor.service';

/** All amounts are in units of the event, such as coins. */
export interface VendorRatingView {
  readonly orgVendorId: OrgVendorId;
  readonly orgHeader: { readonly name: string; readonly logo?: string };
  readonly vendor: { readonly name: string; readonly logo?: string };
  readonly unit: string;
  /** What the exhibitor has of the user now. */
  readonly rating: number;
  /** The most that the user can give it. */
  readonly maxRating: number;
  readonly credits: {
    /** Undefined where the event grants no credit. */
    readonly initial?: number;
    /** What this exhibitor can get, including what it has. */
    readonly remaining?: number;
    /** What the other exhibitors have. */
    readonly spent?: number;
    readonly limit: number;
  };
}

type Rated = Pick<VendorModel, 'rating'>;

/** Undefined while the user has given nothing. */
export function spentUnits({ rating }: Rated, { vendorRating }: Pick<OrganizationModel, 'vendorRating'>): number | undefined {
  return rating.own && Math.round(rating.own.score * vendorRating.limit);
}

export function makeVendorRatingView(
  vendor: Rated & Pick<VendorModel, 'orgVendorId' | 'name' | 'photo'>,
  organization: Pick<OrganizationModel, 'name' | 'logo' | 'vendorRating'>,
  credit?: Pick<CreditModel, 'voteVendor'>,
): VendorRatingView {
  const { limit, unit } = organization.vendorRating;
  const rating = spentUnits(vendor, organization) ?? 0;
  const { initial, remaining: left } = credit?.voteVendor ?? {};
  const remaining = left === undefined ? undefined : left + rating;
  return {
    orgVendorId: vendor.orgVendorId,
    orgHeader: { name: organization.name, logo: organization.logo },
    vendor: { name: vendor.name, logo: vendor.photo },
    unit,
    rating,
    maxRating: remaining === undefined ? limit : Math.min(limit, remaining),
    credits: { initial, remaining, spent: initial === undefined || remaining === undefined ? undefined : initial - remaining, limit },
  };
}
