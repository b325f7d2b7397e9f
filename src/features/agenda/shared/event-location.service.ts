import { inject, Injectable } from '@angular/core';
import { absenceOf } from '@core/store/absence';
import type { EventModel } from '@repositories/event/event.service';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { type RoomModel, RoomService } from '@repositories/room/room.service';
import { SpotService } from '@repositories/spot/spot.service';
import { hallAndBoothLabel } from '@repositories/vendor/hall-and-booth-label';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { combineLatest, map, type Observable, of } from 'rxjs';
import { eventLocation, type EventLocationView } from './event-location';

const spotRemoved = $localize`:@@agenda.spot_removed:Meeting spot removed`;

/** Reads where a meeting takes place if that was booked in an event. */
@Injectable({ providedIn: 'root' })
export class EventLocationService {
  private readonly organizations = inject(OrganizationService);
  private readonly rooms = inject(RoomService);
  private readonly spots = inject(SpotService);
  private readonly vendors = inject(VendorService);

  location(event: EventModel): Observable<EventLocationView | undefined> {
    const { orgRoomId, orgSpotId, orgVendorId } = event;
    const location = eventLocation(event);
    if (orgRoomId && !location?.isVideocall) {
      return this.rooms.roomModel(orgRoomId, true).pipe(map((room) => (room?.name ? roomLocation(room) : location)));
    }
    if (orgSpotId && !location?.isVideocall) {
      return this.spots.spotModel(orgSpotId, true).pipe(
        map((spot) => {
          if (spot?.isNormal()) return { isVideocall: false, text: spot.name };
          // Once it is gone, people can agree on another place.
          return location ?? (spot && absenceOf(spot) === 'MISSING' ? { isVideocall: false, text: spotRemoved } : undefined);
        }),
      );
    }
    if (location || !orgVendorId) return of(location);
    return combineLatest([this.vendors.vendorModel(orgVendorId, true), this.organizations.organizationModel(orgVendorId.orgId, true)]).pipe(
      map(([vendor, org]) => (vendor?.isNormal() && org?.isNormal() ? boothOf(vendor, org) : undefined)),
    );
  }
}

function roomLocation(room: RoomModel): EventLocationView {
  const click = room.canBeFound ? ({ action: 'ROOM_MAP', orgRoomId: room.getId() } as const) : undefined;
  return { isVideocall: false, text: room.name, click };
}

function boothOf(vendor: VendorModel, organization: OrganizationModel): EventLocationView | undefined {
  const { orgVendorId, primaryRole: vendorRole, hall, booth: name, mapRef } = vendor;
  // Until an exhibitor with several booths has chosen one, they meet at the first.
  const booth = hallAndBoothLabel({ hall, booth: name, mapRef: mapRef && { ...mapRef, count: 1 } }, organization);
  if (!booth) return undefined;
  const orgMapFeatureId = booth.mapRef?.orgMapFeatureId;
  const click = orgMapFeatureId
    ? ({ action: 'MAP_FEATURE', orgMapFeatureId, orgVendorId } as const)
    : ({ action: 'VENDOR_DETAIL', orgVendorId, vendorRole } as const);
  return { isVideocall: false, text: booth.label, click };
}
