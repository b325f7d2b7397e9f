import { inject, Injectable, Injector } from '@angular/core';
import type { OrgRoomId } from '@core/ids/org-ids';
import { whyCodeIsMissing } from '@core/lazy-load/missing-code';
import { ExternalLinkService } from '@core/links/external-link.service';
import { log } from '@core/log/logger';
import { OutageError } from '@core/requests/outage';
import { RoomService } from '@repositories/room/room.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { filter, firstValueFrom } from 'rxjs';

/** Shows where a room is: on the map that it links to, or else on the event's own map, or else on that of the device. */
@Injectable({ providedIn: 'root' })
export class OpenLectureRoomService {
  private readonly rooms = inject(RoomService);
  private readonly injector = inject(Injector);
  private readonly links = inject(ExternalLinkService);
  private readonly errors = inject(ErrorNotificationService);

  /** Never rejects: when nothing can be opened, the user is told. */
  async open(orgRoomId: OrgRoomId, mapUrl?: string): Promise<void> {
    try {
      await (mapUrl ? this.links.open(mapUrl) : this.openRoom(orgRoomId));
    } catch (error) {
      log.warn('could not open room', orgRoomId, error);
      const noMap = $localize`:@@program_lib.room.open_failed:This room cannot be shown on a map.`;
      void this.errors.showErrorPopup(await placeFailure(error, noMap));
    }
  }

  private async openRoom(orgRoomId: OrgRoomId): Promise<void> {
    const read = () => firstValueFrom(this.rooms.roomModel(orgRoomId, true).pipe(filter((room) => !!room)));
    // Whoever sees a room mostly has it already, and its link opens only during the press.
    const room = this.rooms.now(orgRoomId) ?? (await read());
    if (room.isSpecialNetwork()) throw new OutageError();
    const { name, mapUrl, isOnMap, mapRef, geoPt } = room;
    if (mapUrl) return this.links.open(mapUrl);
    if (!isOnMap) {
      if (!geoPt) throw new Error('no known method to open room');
      const { PlaceMenuService } = await import('./place-menu.service');
      return this.injector.get(PlaceMenuService).open({ text: name, geoPt });
    }
    const { MapOpenVendorBoothRouteService } = await import('@navigation/screens/map-open-vendor-booth-route.service');
    return this.injector.get(MapOpenVendorBoothRouteService).gotoRoom(orgRoomId, mapRef?.orgMapFeatureId);
  }
}

/** Why a place does not open: the connection was lost, or what is said `otherwise`. */
export async function placeFailure(error: unknown, otherwise: string): Promise<string> {
  if (!(error instanceof OutageError) && !(await whyCodeIsMissing(error))) return otherwise;
  return $localize`:@@program_lib.room.unread:This place could not be loaded. Please try again.`;
}
