import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { Feature } from 'geojson';

export interface RangeJson {
  readonly min: number;
  readonly max: number;
}

/** One plane of an event's map: the picture of a hall's plan, or a geographic map. */
export interface MapLayerJson {
  readonly mapLayerId: string;
  readonly mtime: number;
  readonly name?: string;
  /** Layers with the same `multiFloorId` are the floors of one building. */
  readonly floor?: { readonly multiFloorId: string; readonly name: string; readonly order: number } | null;
  readonly extId?: string | null;
  readonly style?: object;
  readonly layerType: 'TILE' | 'IMAGE';
  readonly coordinateSystem: 'PIXELS' | 'EPSG_3857';
  readonly url?: string;
  /** 0: no limit. */
  readonly zoomBound?: Partial<RangeJson>;
  /** What the map shows when it opens. */
  readonly xInit: RangeJson;
  readonly yInit: RangeJson;
  /** The size of the whole layer. */
  readonly xBound: RangeJson;
  readonly yBound: RangeJson;
  readonly initialViewPadding?: number;
  /** In radians. */
  readonly rotation: number;
}

export interface PolygonStyleJson {
  readonly fillColor?: string;
  readonly borderColor?: string;
  readonly borderWidth?: number;
  /** If false, labels on it are white. */
  readonly isFillLight?: boolean;
}

export interface MapInteractionJson {
  readonly gesture: string;
  readonly action:
    | { readonly type: 'URL'; readonly url: string }
    | { readonly type: 'ENTITY'; readonly vendors?: readonly string[]; readonly rooms?: readonly string[] }
    | { readonly type: 'SWITCH_LAYER'; readonly layers: readonly string[] };
}

/** A shape on one or more layers, such as a booth, a room or an entrance. */
export interface MapFeatureJson {
  readonly mapFeatureId: string;
  readonly mtime: number;
  readonly name?: string;
  readonly hall?: string;
  readonly booth?: string;
  /** It lies on the first of these. */
  readonly layerRefs: readonly { readonly layerId: string; readonly zoomLimit: number }[];
  readonly center: { readonly x: number; readonly y: number };
  /** 0: a point. */
  readonly radius: number;
  /** In degrees of longitude and latitude, also on the picture of a plan. */
  readonly geoJson: Feature;
  readonly convex?: unknown;
  readonly polygonStyle?: PolygonStyleJson;
  readonly hoverStyle?: PolygonStyleJson;
  readonly vendors?: readonly string[];
  readonly rooms?: readonly string[];
  readonly interactions?: readonly MapInteractionJson[];
}

type InOrg = { readonly orgId: string };
type FeaturePage = { readonly mapFeatures: readonly MapFeatureJson[]; readonly more: boolean; readonly cursor?: string | null };

export const mapLayerApi = {
  names: { id: 'mapLayerId', byId: 'mapLayerById', many: 'mapLayers' },
  read: call<InOrg & { readonly mapLayerIdList: readonly string[] }, { readonly mapLayerById: ById<MapLayerJson> }>()({
    url: '/api/v1/map/layer/read',
    log: 'Read map layers',
    reasonEnum: reasonEnum('ReadMapLayerReason'),
    payload: ['mapLayerById'],
  }),
  list: call<InOrg, { readonly mapLayers: readonly MapLayerJson[] }>()({
    url: '/api/v1/map/layer/list',
    log: 'List all map layers',
    reasonEnum: reasonEnum('ListMapLayerReason'),
    payload: ['mapLayers'],
  }),
} as const;

export const mapFeatureApi = {
  names: { id: 'mapFeatureId', byId: 'mapFeatureById' },
  read: call<InOrg & { readonly mapFeatureIdList: readonly string[] }, { readonly mapFeatureById: ById<MapFeatureJson> }>()({
    url: '/api/v1/map/feature/read',
    log: 'Read map features',
    reasonEnum: reasonEnum('ReadMapFeatureReason'),
    payload: ['mapFeatureById'],
  }),
} as const;

/** The part of a layer that is on the screen. */
export interface MapArea {
  readonly x: RangeJson;
  readonly y: RangeJson;
  readonly zoom: number;
}

/** What is on the map at the place of an exhibitor or a room. */
export type MapFeatureQuery = { readonly vendorId: string } | { readonly roomId: string };

type PageRequest = InOrg & { readonly limit: number; readonly cursor: string | null };

export const mapSearchApi = {
  search: call<PageRequest & MapArea & { readonly mapLayerId: string }, FeaturePage>()({
    url: '/api/v1/map/feature/search',
    log: 'Search map',
    reasonEnum: reasonEnum('SearchMapFeatureReason'),
    payload: ['mapFeatures'],
  }),
  query: call<PageRequest & { readonly vendorId?: string; readonly roomId?: string }, FeaturePage>()({
    url: '/api/v1/map/feature/query',
    log: 'Query map features',
    reasonEnum: reasonEnum('QueryMapFeatureReason'),
    payload: ['mapFeatures'],
  }),
};
