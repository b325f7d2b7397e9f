import type { CreditConfigModel } from '../credit/credit-config.service';
import { VendorRatingSystem } from './organization-model';
import type { OrganizationModel } from './organization.service';

/** How participants rate exhibitors, if they do. Events without ratings have the system STAR, too: only the credit settings tell them apart. */
export function vendorRatingSystem(
  { vendorRating: { ratingSystem, limit } }: Pick<OrganizationModel, 'vendorRating'>,
  credits: Pick<CreditConfigModel, 'isVoteVendorEnabled'> | undefined,
): VendorRatingSystem | undefined {
  const isRated = ratingSystem === VendorRatingSystem.SCORE ? limit > 0 : credits?.isVoteVendorEnabled;
  return isRated ? ratingSystem : undefined;
}
