import { inject, Injectable } from '@angular/core';
import { OrganizationService } from '@repositories/organization/organization.service';

/** How the participants of an event rate its exhibitors, and when they are asked for their contact details. */
@Injectable({ providedIn: 'root' })
export class VendorRatingConfigEditService {
  private readonly organizations = inject(OrganizationService);

  star(orgId: string, isCharged: boolean) {
    const ofScore = { limit: 0, unit: '', exhibitors: null, sponsors: [] };
    return this.organizations.update(orgId, { vendorRating: { ratingSystem: 'STAR', isCharged, ...ofScore } });
  }

  score(
    orgId: string,
    config: {
      /** The most units that one participant can give one exhibitor. */
      readonly limit: number;
      readonly unit: string;
      readonly isCharged: boolean;
      /** The categories that can be rated. */
      readonly exhibitors: readonly string[];
      readonly sponsors: readonly string[];
    },
  ) {
    return this.organizations.update(orgId, { vendorRating: { ratingSystem: 'SCORE', ...config } });
  }

  leadList(orgId: string, leadList: { readonly isEnabled: boolean; readonly gallery: boolean; readonly portfolio: boolean }) {
    return this.organizations.update(orgId, { vendorRating: { leadList } });
  }
}
