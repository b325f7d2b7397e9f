/*
 * Sends a click on a location to the service that can show it: a link, a room, a spot on the
 * event's map, an exhibitor's page or a menu for a free-form place. The action field selects the
 * target and decides which other fields exist. All failures that reach this service end in one
 * handler, which logs them and shows a message that tells a lost connection from a place that
 * cannot be opened.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgMapFeatureId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';
import { log } from '@core/log/logger';
import { MapOpenVendorBoothRouteService } from '@navigation/screens/map-open-vendor-booth-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import type { VendorRole } from '@repositories/organization/vendor-role';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { OpenLectureRoomService, placeFailure } from './open-lecture-room.service';
import { type Place, PlaceMenuService } from './place-menu.service';

/** Where a session, a meeting or a visit to a booth takes place. */
export type EventLocationClick =
  | { readonly action: 'EXTERNAL_URL'; readonly url: string }
  | { readonly action: 'ROOM_MAP'; readonly orgRoomId: OrgRoomId }
  | { readonly action: 'MAP_FEATURE'; readonly orgMapFeatureId: OrgMapFeatureId; readonly orgVendorId?: OrgVendorId }
  | { readonly action: 'VENDOR_DETAIL'; readonly orgVendorId: OrgVendorId; readonly vendorRole: VendorRole }
  | { readonly action: 'PLACE'; readonly place: Place };

/** Opens the location of an entry in the user's agenda. */
@Injectable({ providedIn: 'root' })
export class EventLocationClickActionService {
  private readonly links = inject(ExternalLinkService);
  private readonly rooms = inject(OpenLectureRoomService);
  private readonly booths = inject(MapOpenVendorBoothRouteService);
  private readonly vendors = inject(VendorLibRouteService);
  private readonly places = inject(PlaceMenuService);
  private readonly errors = inject(ErrorNotificationService);

  /** Never rejects: when nothing can be opened, as an address that is not safe, the user is told. */
  async onClick(click: EventLocationClick): Promise<void> {
    try {
      // The await is needed: a promise returned without it would reject outside this try.
      await this.open(click);
    } catch (error) {
      // Logs the kind of click but not its address or ids.
      log.warn('could not open a place:', click.action, error);
      const noPlace = $localize`:@@agenda_lib.detail.location_failed:This place cannot be opened.`;
      // The text is worked out first, as placeFailure may have to find out whether code failed to
      // load. The popup itself is not waited for.
      void this.errors.showErrorPopup(await placeFailure(error, noPlace));
    }
  }

  /**
   * Being async, it also turns an error thrown at once, as by the menu, into a rejection that
   * onClick catches. A new action needs a case here.
   */
  private async open(click: EventLocationClick): Promise<void> {
    switch (click.action) {
      case 'EXTERNAL_URL':
        return this.links.open(click.url);
      case 'ROOM_MAP':
        // This call handles its own failures and shows its own message, so they do not reach
        // onClick and the user is told once.
        return this.rooms.open(click.orgRoomId);
      case 'MAP_FEATURE':
        // Without an exhibitor the second argument is undefined, and only the feature is passed
        // on.
        return this.booths.gotoFeature(
          click.orgMapFeatureId,
          click.orgVendorId && { entityType: 'VENDOR', orgVendorId: click.orgVendorId },
        );
      case 'VENDOR_DETAIL':
        return this.vendors.gotoDetail(click.orgVendorId, click.vendorRole);
      case 'PLACE':
        // Opens a menu and returns at once, so onClick ends before the user has chosen.
        return this.places.open(click.place);
    }
  }
}
