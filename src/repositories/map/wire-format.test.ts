import { OrgMapFeatureId, OrgMapLayerId } from '@core/ids/org-ids';
import { get, orgId, wireFormat } from '../wire-format.testing';
import { MapFeatureQueryService, MapFeatureService } from './map-feature.service';
import { MapLayerService } from './map-layer.service';
import { MapSearchService } from './map-search.service';

const hall = OrgMapLayerId.make(orgId, 'hall');
const area = { x: { min: 0, max: 9 }, y: { min: 0, max: 5 }, zoom: 2 };

wireFormat([
  ['/api/v1/map/layer/read', () => get(MapLayerService).mapLayerModel(hall, true), { orgId, mapLayerIdList: ['hall'] }],
  ['/api/v1/map/layer/list', () => get(MapLayerService).list(orgId, true), { orgId }],
  [
    '/api/v1/map/feature/read',
    () => get(MapFeatureService).mapFeatureModel(OrgMapFeatureId.make(orgId, 'booth'), true),
    { orgId, mapFeatureIdList: ['booth'] },
  ],
  [
    '/api/v1/map/feature/query',
    () => get(MapFeatureQueryService).queryBuilder(orgId, 'vendor-map-features').start({ vendorId: 'quayline' }),
    { orgId, vendorId: 'quayline', limit: 50, cursor: null },
  ],
  [
    '/api/v1/map/feature/search',
    () => get(MapSearchService).search(hall, 'map', area),
    { orgId, mapLayerId: 'hall', ...area, limit: 50, cursor: null },
  ],
]);
