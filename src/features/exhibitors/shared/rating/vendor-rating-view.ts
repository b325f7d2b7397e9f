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

/**
 * The amounts that can be given, counted from nothing. The backend keeps whole percent of the limit, so above 100 units not every amount is
 * one of them.
 */
export class RatingSteps {
  private readonly count: number;

  constructor(private readonly limit: number) {
    this.count = Math.min(limit, 100);
  }

  unitsOf(step: number): number {
    return this.count && Math.round((step / this.count) * this.limit);
  }

  /** The nearest one that does not exceed `most`. */
  nearest(units: number, most: number): number {
    const step = Math.round((Math.min(units, most) / (this.limit || 1)) * this.count);
    return this.unitsOf(step) > most ? step - 1 : step;
  }
}

export function makeVendorRatingView(
  vendor: Rated & Pick<VendorModel, 'orgVendorId' | 'name' | 'photo'>,
  organization: Pick<OrganizationModel, 'name' | 'logo' | 'vendorRating'>,
  credit?: Pick<CreditModel, 'voteVendor'>,
): VendorRatingView {
  const { limit, unit } = organization.vendorRating;
  const rating = spentUnits(vendor, organization) ?? 0;
  const { initial, remaining: left } = credit?.voteVendor ?? {};
  // Once the organisers change what can be given, users may have given more than that.
  const remaining = left === undefined ? undefined : Math.max(0, left) + rating;
  return {
    orgVendorId: vendor.orgVendorId,
    orgHeader: { name: organization.name, logo: organization.logo },
    vendor: { name: vendor.name, logo: vendor.photo },
    unit,
    rating,
    maxRating: remaining === undefined ? limit : Math.min(limit, remaining),
    credits: { initial, remaining, spent: initial === undefined || left === undefined ? undefined : initial - left - rating, limit },
  };
}
