import { inject, Injectable, Injector } from '@angular/core';
import type { OrgMapFeatureId, OrgMapLayerId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { OutageError } from '@core/requests/outage';
import type { MapFeatureQuery } from '@repositories/map/map.api';
import type { VendorRole } from '@repositories/organization/vendor-role';
import { filter, firstValueFrom } from 'rxjs';
import type { MapEntity } from '../states/map-route';
import { MapLibRouteService } from './map-lib-route.service';
import { ScreenService } from './screen.service';
import { VendorLibRouteService } from './vendor-lib-route.service';

/**
 * Shows where an exhibitor or a room is: on the event's main map, which itself changes to the floor of the feature. The methods reject if
 * that cannot be shown, with an `OutageError` if it only could not be read.
 */
@Injectable({ providedIn: 'root' })
export class MapOpenVendorBoothRouteService {
  private readonly screens = inject(ScreenService);
  private readonly maps = inject(MapLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly injector = inject(Injector);

  /** The layer counts only if the event has no main map. */
  gotoBooth(orgMapLayerId: OrgMapLayerId, orgMapFeatureId: OrgMapFeatureId, orgVendorId: OrgVendorId): Promise<void> {
    return this.gotoFeature(orgMapFeatureId, { entityType: 'VENDOR', orgVendorId }, orgMapLayerId);
  }

  /** Opens the exhibitor's first booth, or its page if it has none. */
  async gotoVendor(orgVendorId: OrgVendorId, role?: VendorRole): Promise<void> {
    const [booth] = await this.features(orgVendorId.orgId, { vendorId: orgVendorId.vendorId });
    if (!booth) return this.vendors.gotoDetail(orgVendorId, role);
    return this.gotoFeature(booth.orgMapFeatureId, { entityType: 'VENDOR', orgVendorId }, booth.primaryLayer?.orgMapLayerId);
  }

  /** A feature of the room alone is preferred to one that it shares. Without a connection, it is the one that is `known`. */
  async gotoRoom(orgRoomId: OrgRoomId, known?: OrgMapFeatureId): Promise<void> {
    const place = (!this.network.isAnswered.value && known) || (await this.placeOf(orgRoomId, known));
    return this.gotoFeature(place, { entityType: 'ROOM', orgRoomId });
  }

  async gotoFeature(orgMapFeatureId: OrgMapFeatureId, active?: MapEntity, otherwise?: OrgMapLayerId): Promise<void> {
    const organization = await this.screens.organization(orgMapFeatureId.orgId);
    if (organization.isSpecialNetwork()) throw new OutageError();
    const { initialLayerId = otherwise } = organization.mapConfig;
    if (!initialLayerId) throw new Error('no initial map layer configured');
    return this.maps.gotoDetail(initialLayerId, { active, features: [orgMapFeatureId], flyTo: orgMapFeatureId });
  }

  private async placeOf({ orgId, roomId }: OrgRoomId, known?: OrgMapFeatureId): Promise<OrgMapFeatureId> {
    try {
      const [place] = [...(await this.features(orgId, { roomId }))].sort((a, b) => a.rooms.length - b.rooms.length);
      if (!place) throw new Error('found no map feature linked to room');
      return place.orgMapFeatureId;
    } catch (error) {
      if (known && error instanceof OutageError) return known;
      throw error;
    }
  }

  private async features(orgId: string, query: MapFeatureQuery) {
    const { MapFeatureQueryService } = await import('@repositories/map/map-feature.service');
    const search = this.injector.get(MapFeatureQueryService).queryBuilder(orgId, JSON.stringify(query)).start(query);
    const { status, array } = await firstValueFrom(search.pipe(filter((it) => it.status !== 'INITIAL')));
    if (status === 'ERROR') throw new OutageError();
    return array;
  }
}
