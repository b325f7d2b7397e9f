import { inject, Injectable } from '@angular/core';
import { linkedVendorView } from '@features/exhibitors/shared/small-card/vendor-small-card-view';
import type { EventModel } from '@repositories/event/event.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { SpotService } from '@repositories/spot/spot.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, map, type Observable, of } from 'rxjs';
import { bookedPlace, eventLocation, type EventLocationView } from './event-location';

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
    if (orgSpotId) return this.spots.spotModel(orgSpotId, true).pipe(map((spot) => bookedPlace(spot, undefined)));
    return combineLatest([
      this.vendors.vendorModel(orgVendorId!, true),
      this.organizations.organizationModel(orgVendorId!.orgId, true),
    ]).pipe(
      map(([vendor, org]) =>
        bookedPlace(undefined, vendor?.isNormal() ? linkedVendorView(vendor, org?.isNormal() ? org : undefined) : undefined),
      ),
    );
  }
}
