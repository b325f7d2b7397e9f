import { inject, Injectable } from '@angular/core';
import { OrgMapFeatureId, OrgMapLayerId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { currentResults } from '@core/store/current-results';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { searchBuilder } from '@core/store/incremental-search';
import { area } from '@turf/area';
import { coordAll } from '@turf/meta';
import type { Feature } from 'geojson';
import { distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { canSeeMap } from '../organization/can-see-map';
import { OrganizationService } from '../organization/organization.service';
import { mapInteractions, primaryClickAction } from './map-interaction';
import { mapFeatureApi, type MapFeatureQuery, mapSearchApi, type RangeJson } from './map.api';

const atOrigin: Feature = { type: 'Feature', geometry: { type: 'Point', coordinates: [0, 0] }, properties: {} };
const noLayer = { layerId: 'none', zoomLimit: 0 };

/** The booths, rooms and other shapes on events' maps. */
@Injectable({ providedIn: 'root' })
export class MapFeatureService extends entityService({
  name: 'mapFeature',
  id: OrgMapFeatureId,
  api: mapFeatureApi,
  readRequest: (mapFeatureIdList) => ({ mapFeatureIdList }),
  request: () => (orgId) => ({ orgId }),
  empty: { mapFeatureId: '', mtime: 0, layerRefs: [noLayer], center: { x: 0, y: 0 }, radius: 0, geoJson: atOrigin },
  model: (json, orgMapFeatureId) => {
    const { orgId } = orgMapFeatureId;
    const refs = json.layerRefs.map(({ layerId, zoomLimit }) => ({ orgMapLayerId: OrgMapLayerId.make(orgId, layerId), zoomLimit }));
    const interactions = mapInteractions(json.interactions, orgId);
    const points = coordAll(json.geoJson);
    return {
      orgMapFeatureId,
      name: json.name ?? '',
      hall: json.hall ?? '',
      booth: json.booth ?? '',
      layerRefs: refs,
      /** Where the feature lies; the other layers only show it, too. */
      primaryLayer: refs[0],
      /** The place of its label. */
      center: json.center,
      radius: json.radius,
      area: area(json.geoJson),
      xBound: rangeOf(points.map(([x]) => x ?? 0)),
      yBound: rangeOf(points.map(([, y]) => y ?? 0)),
      geoJson: json.geoJson,
      convex: json.convex,
      polygonStyle: json.polygonStyle ?? {},
      hoverStyle: json.hoverStyle ?? {},
      vendors: OrgVendorId.addCommonOrgId(orgId, json.vendors ?? []),
      rooms: OrgRoomId.addCommonOrgId(orgId, json.rooms ?? []),
      interaction: {
        array: interactions,
        isClickable: interactions.some(({ isClick }) => isClick),
        primary: primaryClickAction(interactions),
      },
    };
  },
  isCached: true,
}) {}

export type MapFeatureModel = ModelOf<MapFeatureService>;

/** Finds the places of an exhibitor or a room on the event's map. */
@Injectable({ providedIn: 'root' })
export class MapFeatureQueryService {
  private readonly http = inject(HttpApiCallService);
  private readonly features = inject(MapFeatureService);
  private readonly organizations = inject(OrganizationService);

  readonly queryBuilder = searchBuilder(
    (orgId: string, query: MapFeatureQuery, cursor) =>
      this.http
        .post(mapSearchApi.query, { ...query, orgId, limit: 50, cursor })
        .pipe(map((reply) => (reply.success ? { ...reply, results: this.features.put(orgId, reply.mapFeatures, reply) } : reply))),
    (found: readonly MapFeatureModel[]) => this.features.current(found),
  );

  /** The places of an exhibitor. There are none for those who cannot see the map: the backend would refuse them. */
  ofVendor({ orgId, vendorId }: OrgVendorId): Observable<readonly MapFeatureModel[]> {
    return this.organizations.organizationModel(orgId, true).pipe(
      map((organization) => !!organization?.isNormal() && canSeeMap(organization)),
      distinctUntilChanged(),
      switchMap((hasMap) =>
        hasMap ? this.queryBuilder(orgId, `vendor-${vendorId}`).start({ vendorId }).pipe(map(currentResults)) : of([]),
      ),
    );
  }
}

function rangeOf(values: readonly number[]): RangeJson {
  return { min: values.reduce((a, b) => Math.min(a, b), Infinity), max: values.reduce((a, b) => Math.max(a, b), -Infinity) };
}
