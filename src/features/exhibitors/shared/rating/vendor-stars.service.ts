import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { CreditConfigService } from '@repositories/credit/credit-config.service';
import { VendorRatingSystem } from '@repositories/organization/organization-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { vendorRatingSystem } from '@repositories/organization/vendor-rating-system';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { maxStars, StarChoices } from '@ui-kit/rating/star-choices';
import { distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';

/** The stars that participants give exhibitors, in events that have chosen this kind of rating. */
@Injectable({ providedIn: 'root' })
export class VendorStarsService {
  private readonly organizations = inject(OrganizationService);
  private readonly credits = inject(CreditConfigService);
  private readonly vendors = inject(VendorService);
  private readonly choices = new StarChoices((id: OrgVendorId, score) => this.vendors.setRating(id, score));

  /** Emits a function that gives the user's stars for an exhibitor of this event, 0 before there are any; undefined where nobody gives stars. */
  given(orgId: string): Observable<((vendor: VendorModel) => number) | undefined> {
    return this.hasStars(orgId).pipe(
      switchMap((hasStars) => (hasStars ? this.choices.unsaved : of(undefined))),
      map(
        (unsaved) => unsaved && (({ orgVendorId, rating }) => unsaved.get(orgVendorId) ?? Math.round((rating.own?.score ?? 0) * maxStars)),
      ),
    );
  }

  give(id: OrgVendorId, stars: number): void {
    void this.choices.choose(id, stars);
  }

  /** Asks for the event's credit settings only where they decide. */
  private hasStars(orgId: string): Observable<boolean> {
    const organization = this.organizations.organizationModel(orgId, true);
    return organization.pipe(
      map((it) => (it?.isNormal() && it.vendorRating.ratingSystem === VendorRatingSystem.STAR ? it : undefined)),
      distinctUntilChanged(),
      switchMap((event) =>
        event
          ? this.credits.creditConfigModel(orgId, true).pipe(map((config) => !!config?.isNormal() && !!vendorRatingSystem(event, config)))
          : of(false),
      ),
      distinctUntilChanged(),
    );
  }
}
