import { inject, Injectable } from '@angular/core';
import { OrgMapFeatureId, OrgMapLayerId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';
import { MapLibRouteService } from '@navigation/screens/map-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { VendorRole } from '@repositories/organization/vendor-role';
import { OpenLectureRoomService } from './open-lecture-room.service';

/** Where a session, a meeting or a visit to a booth takes place. */
export type EventLocationClick =
  | { readonly action: 'EXTERNAL_URL'; readonly url: string }
  | { readonly action: 'ROOM_MAP'; readonly orgRoomId: OrgRoomId }
  | { readonly action: 'MAP_FEATURE'; readonly orgMapLayerId: OrgMapLayerId; readonly orgMapFeatureId: OrgMapFeatureId }
  | { readonly action: 'VENDOR_DETAIL'; readonly orgVendorId: OrgVendorId; readonly vendorRole: VendorRole };

export type EventLocationAction = EventLocationClick['action'];

/** Opens the location of an entry in the user's agenda. */
@Injectable({ providedIn: 'root' })
export class EventLocationClickActionService {
  private readonly links = inject(ExternalLinkService);
  private readonly rooms = inject(OpenLectureRoomService);
  private readonly maps = inject(MapLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);

  /** Rejects if the URL is not safe to open. */
  onClick(click: EventLocationClick): Promise<void> {
    switch (click.action) {
      case 'EXTERNAL_URL':
        return this.links.open(click.url);
      case 'ROOM_MAP':
        return this.rooms.open(click.orgRoomId);
      case 'MAP_FEATURE':
        return this.maps.gotoDetail(click.orgMapLayerId, { flyTo: click.orgMapFeatureId });
      case 'VENDOR_DETAIL':
        return this.vendors.gotoDetail(click.orgVendorId, click.vendorRole);
    }
  }
}
