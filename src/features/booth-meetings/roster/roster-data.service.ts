/*
 * Joins four sources into the one object from which an exhibitor's meeting times are planned, or
 * gives the reason why it cannot be had. A subscriber of the stream gets a new result whenever one
 * of the sources changes, so a reload needs no new subscription.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { type Absence, absenceOf } from '@core/store/absence';
import { VendorBoothRosterService, type VendorBoothRosterSource } from '@repositories/booth-roster/vendor-booth-roster.service';
import { type MapFeatureModel, MapFeatureQueryService } from '@repositories/map/map-feature.service';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, map, type Observable } from 'rxjs';

export interface RosterData {
  readonly organization: OrganizationModel;
  readonly vendor: VendorModel;
  readonly roster: VendorBoothRosterSource;
  /** The exhibitor's places on the event's map. */
  readonly places: readonly MapFeatureModel[];
}

/** Reads what an exhibitor has settled for its meetings, and what that depends on. */
@Injectable({ providedIn: 'root' })
export class RosterDataService {
  private readonly rosters = inject(VendorBoothRosterService);
  private readonly organizations = inject(OrganizationService);
  private readonly vendors = inject(VendorService);
  private readonly mapFeatures = inject(MapFeatureQueryService);

  of(orgVendorId: OrgVendorId): Observable<RosterData | Absence> {
    // Nothing is emitted before each of the four sources has emitted once; one that stays silent
    // holds back the whole result.
    return combineLatest({
      organization: this.organizations.organizationModel(orgVendorId.orgId, true),
      vendor: this.vendors.vendorModel(orgVendorId, true),
      roster: this.rosters.rosterSource(orgVendorId, true),
      places: this.mapFeatures.ofVendor(orgVendorId),
    }).pipe(
      map(({ organization, vendor, roster, places }) => {
        // The first model that is missing or not normal decides the absence: organisation, then
        // exhibitor, then roster. Places are not checked, so an exhibitor without any still gets
        // its data.
        if (!organization?.isNormal()) return absenceOf(organization);
        if (!vendor?.isNormal()) return absenceOf(vendor);
        return roster?.isNormal() ? { organization, vendor, roster, places } : absenceOf(roster);
      }),
    );
  }

  /** For a retry by the user. */
  reload(orgVendorId: OrgVendorId): void {
    this.organizations.reload([orgVendorId.orgId]);
    this.vendors.reload([orgVendorId]);
    this.rosters.reload(orgVendorId);
  }
}
