import { inject, Injectable } from '@angular/core';
import type { EventModel } from '@repositories/event/event.service';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { SpotService } from '@repositories/spot/spot.service';
import { hallAndBoothLabel } from '@repositories/vendor/hall-and-booth-label';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, map, type Observable, of } from 'rxjs';
import { eventLocation, type EventLocationView } from './event-location';

/** Reads where a meeting takes place if that was booked in an event. */
@Injectable({ providedIn: 'root' })
export class EventLocationService {
  private readonly organizations = inject(OrganizationService);
  private readonly spots = inject(SpotService);
  private readonly vendors = inject(VendorService);

  location(event: EventModel): Observable<EventLocationView | undefined> {
    const { orgSpotId, orgVendorId } = event;
    const location = eventLocation(event);
    if (location || !(orgSpotId ?? orgVendorId)) return of(location);
    if (orgSpotId) {
      return this.spots.spotModel(orgSpotId, true).pipe(map((spot) => (spot?.name ? { isVideocall: false, text: spot.name } : undefined)));
    }
    return combineLatest([
      this.vendors.vendorModel(orgVendorId!, true),
      this.organizations.organizationModel(orgVendorId!.orgId, true),
    ]).pipe(map(([vendor, org]) => (vendor?.isNormal() && org?.isNormal() ? boothOf(vendor, org) : undefined)));
  }
}

function boothOf(vendor: VendorModel, organization: OrganizationModel): EventLocationView | undefined {
  const booth = hallAndBoothLabel(vendor, organization);
  if (!booth) return undefined;
  const { orgVendorId, primaryRole: vendorRole } = vendor;
  const orgMapFeatureId = booth.mapRef?.orgMapFeatureId;
  const click = orgMapFeatureId
    ? ({ action: 'MAP_FEATURE', orgMapFeatureId, orgVendorId } as const)
    : ({ action: 'VENDOR_DETAIL', orgVendorId, vendorRole } as const);
  return { isVideocall: false, text: booth.label, click };
}
