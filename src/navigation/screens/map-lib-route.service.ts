import { inject, Injectable } from '@angular/core';
import type { OrgMapLayerId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { type MapRouteOptions, MapRouteQueryParam } from '../states/map-route';
import { OrgMapLayerRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

export const mapScreens = {
  detail: new Screen(OrgMapLayerRouteState, 'map-lib.detail', '/map/:mapLayerId?map', {
    ...inOrg,
    orgMenuState: OrgMenuState.MAP,
    title: $localize`:@@screens.map:Map`,
    follows: ['mapLayerId', 'map'],
  }),
};

@Injectable({ providedIn: 'root' })
export class MapLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoDetail({ orgId, mapLayerId }: OrgMapLayerId, options: MapRouteOptions = {}): Promise<void> {
    return this.screens.open(mapScreens.detail, orgId, mapLayerId, new MapRouteQueryParam(options));
  }
}
