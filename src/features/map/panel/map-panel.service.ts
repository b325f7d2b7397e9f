/*
 * Joins data of several repositories into the one flat view that the map's panel draws, and
 * carries out the presses on its buttons. `view` picks the source by the type of the entity and
 * emits again when a joined source does. `handle` takes the events apart from `CLOSE`, which the
 * owner of the panel has to deal with itself.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import { type Absence, absenceOf } from '@core/store/absence';
import { absenceTexts } from '@features/exhibitors/shared/profile/absence-texts';
import { FormEditVendorLibRouteService } from '@navigation/screens/form-edit-vendor-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import type { MapEntity } from '@navigation/states/map-route';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { RoomService } from '@repositories/room/room.service';
import { hallAndBoothLabel } from '@repositories/vendor/hall-and-booth-label';
import { VendorService } from '@repositories/vendor/vendor.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, map, type Observable } from 'rxjs';
import type { MapPanelAction, MapPanelView } from './map-panel-view';

/** What the map's panel says of an exhibitor or a room, and what its buttons do. */
@Injectable({ providedIn: 'root' })
export class MapPanelService {
  private readonly vendors = inject(VendorService);
  private readonly rooms = inject(RoomService);
  private readonly organizations = inject(OrganizationService);
  private readonly favorites = inject(FavoriteService);
  private readonly vendorRoutes = inject(VendorLibRouteService);
  private readonly forms = inject(FormEditVendorLibRouteService);
  private readonly errors = inject(ErrorNotificationService);

  view(entity: MapEntity): Observable<MapPanelView> {
    return entity.entityType === 'VENDOR' ? this.ofVendor(entity.orgVendorId) : this.ofRoom(entity.orgRoomId);
  }

  /**
   * `void` drops what the calls return, so a caller cannot wait for the outcome. A failed change
   * of a favorite can be told to the user only through `errors.follow`.
   */
  handle(action: MapPanelAction): void {
    switch (action.type) {
      case 'FAVORITE':
        return void this.errors.follow(this.favorites.updateVendor(action.orgVendorId, action.isFavorite));
      case 'EDIT':
        return void this.forms.gotoEdit(action.orgVendorId);
      case 'DETAIL':
        return void this.vendorRoutes.gotoDetailWithGuessedRole(action.orgVendorId);
    }
  }

  /**
   * The first view comes when all three sources have emitted. The exhibitor decides whether there
   * is a profile to show; a missing organization only costs the place and the rights that come
   * with it.
   */
  private ofVendor(orgVendorId: OrgVendorId): Observable<MapPanelView> {
    return combineLatest([
      this.vendors.vendorModel(orgVendorId, true),
      this.organizations.organizationModel(orgVendorId.orgId, true),
      this.favorites.isFavoriteVendor(orgVendorId),
    ]).pipe(
      map(([vendor, organization, isFavorite]): MapPanelView => {
        const entity = { entityType: 'VENDOR', orgVendorId } as const;
        // The empty name also makes the header leave out the buttons for the exhibitor.
        if (!vendor?.isNormal()) return { entity, name: '', absence: vendorAbsence(absenceOf(vendor)), isEditable: false };
        const { name, photo: logo } = vendor;
        const place = organization && hallAndBoothLabel(vendor, organization)?.label;
        // One of the two rights is enough: that for the exhibitor or that for its organization.
        // `!!` makes a missing organization count as false.
        return { entity, name, logo, place, isFavorite, isEditable: vendor.iAmAdmin || !!organization?.iAmAdmin };
      }),
    );
  }

  private ofRoom(orgRoomId: OrgRoomId): Observable<MapPanelView> {
    const entity = { entityType: 'ROOM', orgRoomId } as const;
    return this.rooms.roomModel(orgRoomId, true).pipe(
      map((room) => {
        if (room?.isNormal()) return { entity, name: room.name, isEditable: false };
        // Only a missing room is explained in words. In the other cases `absence` stays undefined,
        // and the view has just an empty name.
        return { entity, name: '', absence: absenceOf(room) === 'MISSING' ? noRoom : undefined, isEditable: false };
      }),
    );
  }
}

const noRoom = $localize`:@@map_lib.panel.no_room:This room does not exist`;

/**
 * The comparison also narrows the type to the two keys for which a heading is read. Other absences
 * give undefined, so the panel claims nothing about them.
 */
const vendorAbsence = (absence: Absence) => (absence === 'MISSING' || absence === 'FORBIDDEN' ? absenceTexts[absence].heading : undefined);
