import { Injectable } from '@angular/core';
import { OrgMapLayerId } from '@core/ids/org-ids';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { fileAddress } from '../json-fields';
import { canSeeMap } from '../organization/can-see-map';
import { readOnSwitch } from '../organization/read-on-switch';
import { mapLayerApi } from './map.api';

export const MapLayerType = stringEnum('MapLayerType', ['TILE', 'IMAGE']);
export type MapLayerType = EnumValue<typeof MapLayerType>;

/** PIXELS: the layer is a plan; EPSG_3857: it lies on the geographic map. */
export const MapCoordinateSystem = stringEnum('MapCoordinateSystem', ['PIXELS', 'EPSG_3857']);
export type MapCoordinateSystem = EnumValue<typeof MapCoordinateSystem>;

const nowhere = { min: 0, max: 0 };

/** The planes of events' maps. */
@Injectable({ providedIn: 'root' })
export class MapLayerService extends entityService({
  name: 'mapLayer',
  id: OrgMapLayerId,
  api: mapLayerApi,
  readRequest: (mapLayerIdList) => ({ mapLayerIdList }),
  request: () => (orgId) => ({ orgId }),
  empty: {
    mapLayerId: '',
    mtime: 0,
    layerType: 'IMAGE',
    coordinateSystem: 'PIXELS',
    xInit: nowhere,
    yInit: nowhere,
    xBound: nowhere,
    yBound: nowhere,
    initialViewPadding: 0,
    rotation: 0,
  },
  model: (json, orgMapLayerId) => ({
    orgMapLayerId,
    name: json.name ?? '',
    floor: json.floor ? { ...json.floor, orgMapLayerId } : undefined,
    extId: json.extId || undefined,
    style: json.style ?? {},
    layerType: MapLayerType.fromJson(json.layerType),
    coordinateSystem: MapCoordinateSystem.fromJson(json.coordinateSystem),
    url: fileAddress(json.url) ?? '',
    zoomBound: { min: json.zoomBound?.min || undefined, max: json.zoomBound?.max || undefined },
    xInit: json.xInit,
    yInit: json.yInit,
    xBound: json.xBound,
    yBound: json.yBound,
    /** A fraction of what shows at first. */
    initialViewPadding: json.initialViewPadding ?? 0.2,
    rotation: json.rotation,
  }),
  isCached: true,
}) {
  constructor() {
    super();
    readOnSwitch(this, canSeeMap);
  }
}

export type MapLayerModel = ModelOf<MapLayerService>;
