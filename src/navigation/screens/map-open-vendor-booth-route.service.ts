import { inject, Injectable, Injector } from '@angular/core';
import { OrgMapFeatureId, OrgMapLayerId, OrgVendorId } from '@core/ids/org-ids';
import type { VendorRole } from '@repositories/organization/vendor-role';
import { filter, firstValueFrom } from 'rxjs';
import { MapLibRouteService } from './map-lib-route.service';
import { ScreenService } from './screen.service';
import { VendorLibRouteService } from './vendor-lib-route.service';

/** Shows exhibitors on the event's map, with the camera at their booth. */
@Injectable({ providedIn: 'root' })
export class MapOpenVendorBoothRouteService {
  private readonly screens = inject(ScreenService);
  private readonly maps = inject(MapLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);
  private readonly injector = inject(Injector);

  /** Opens the event's main map; the map itself changes to the floor of the booth. The layer counts only if there is no main map. */
  async gotoBooth(orgMapLayerId: OrgMapLayerId, orgMapFeatureId: OrgMapFeatureId, orgVendorId: OrgVendorId): Promise<void> {
    const { initialLayerId } = (await this.screens.organization(orgVendorId.orgId)).mapConfig;
    const active = { entityType: 'VENDOR', orgVendorId } as const;
    return this.maps.gotoDetail(initialLayerId ?? orgMapLayerId, { active, features: [orgMapFeatureId], flyTo: orgMapFeatureId });
  }

  /** Opens the exhibitor's first booth, or its page if it has none. Rejects if the booths cannot be read. */
  async gotoVendor(orgVendorId: OrgVendorId, role?: VendorRole): Promise<void> {
    const { orgId, vendorId } = orgVendorId;
    const { MapFeatureQueryService } = await import('@repositories/map/map-feature.service');
    const booths = this.injector.get(MapFeatureQueryService).queryBuilder(orgId, `booths of ${vendorId}`).start({ vendorId });
    const { status, array } = await firstValueFrom(booths.pipe(filter((it) => it.status !== 'INITIAL')));
    if (status === 'ERROR') throw new Error('not complete');
    const [first] = array;
    if (!first?.primaryLayer) return this.vendors.gotoDetail(orgVendorId, role);
    return this.gotoBooth(first.primaryLayer.orgMapLayerId, first.orgMapFeatureId, orgVendorId);
  }
}
