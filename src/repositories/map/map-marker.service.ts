import { Injectable } from '@angular/core';
import { OrgMapMarkerId } from '@core/ids/org-ids';
import { entityService, ModelOf } from '@core/store/entity-service';
import { mapMarkerApi } from './map.api';

/** The icons on events' maps. */
@Injectable({ providedIn: 'root' })
export class MapMarkerService extends entityService({
  name: 'mapMarker',
  id: OrgMapMarkerId,
  api: mapMarkerApi,
  readRequest: (mapMarkerIdList) => ({ mapMarkerIdList }),
  request: () => (orgId) => ({ orgId }),
  empty: { mapMarkerId: '', mtime: 0 },
  model: (json, orgMapMarkerId) => ({ orgMapMarkerId, name: json.name ?? '', icon: json.icon ?? '', color: json.color ?? '' }),
}) {}

export type MapMarkerModel = ModelOf<MapMarkerService>;
