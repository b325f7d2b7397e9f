import { inject, Injectable } from '@angular/core';
import type { OrgMapLayerId } from '@core/ids/org-ids';
import type { MapRoute } from '@navigation/states/map-route';
import { type MapFeatureModel, MapFeatureService } from '@repositories/map/map-feature.service';
import { type MapLayerModel, MapLayerService } from '@repositories/map/map-layer.service';
import { filter, map, type Observable, of, switchMap, take, takeWhile } from 'rxjs';
import type { MapFlyTo } from '../map-data';

/** What a URL of the map shows. */
export interface MapPlace {
  readonly orgMapLayerId: OrgMapLayerId;
  readonly flyTo?: MapFlyTo;
}

/**
 * Finds the layer and the camera's goal for a URL. Links to a booth or a room name the event's main map. If the feature is not on it, the
 * map shows the floor of the same building that has the feature, or else the layer where the feature lies.
 */
@Injectable({ providedIn: 'root' })
export class MapPlaceService {
  private readonly features = inject(MapFeatureService);
  private readonly layers = inject(MapLayerService);

  /** Emits when the place is known. If the feature could not be read, shows the layer without it, and emits again once it is there. */
  place(route: MapRoute): Observable<MapPlace> {
    const { orgMapLayerId } = route;
    const goal = route.primaryFeature();
    if (!goal) return of({ orgMapLayerId });
    return this.features.mapFeatureModel(goal, true).pipe(
      filter((feature) => !!feature),
      takeWhile((feature) => feature.isSpecialNetwork(), true),
      switchMap((feature) => {
        if (!feature.isNormal()) return of({ orgMapLayerId });
        const adjustCamera = !!route.options.flyTo;
        const shown = adjustCamera ? this.layerWith(feature, orgMapLayerId) : of(orgMapLayerId);
        return shown.pipe(
          map((layerId) => ({ orgMapLayerId: layerId, flyTo: isOn(feature, layerId) ? { feature, adjustCamera } : undefined })),
        );
      }),
    );
  }

  private layerWith(feature: MapFeatureModel, wanted: OrgMapLayerId): Observable<OrgMapLayerId> {
    const [first, ...others] = feature.layerRefs.map(({ orgMapLayerId }) => orgMapLayerId);
    if (!first || isOn(feature, wanted)) return of(wanted);
    if (!others.length) return of(first);
    return this.layers.mapLayerModelArray([wanted, first, ...others], true).pipe(
      filter((layers): layers is readonly MapLayerModel[] => layers.every((it) => it)),
      take(1),
      map(([main, ...layers]) => {
        const building = main?.floor?.multiFloorId;
        return layers.find(({ floor }) => floor && floor.multiFloorId === building)?.orgMapLayerId ?? first;
      }),
    );
  }
}

function isOn({ layerRefs }: MapFeatureModel, layerId: OrgMapLayerId): boolean {
  return layerRefs.some(({ orgMapLayerId }) => orgMapLayerId === layerId);
}
