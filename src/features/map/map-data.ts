import type { DevicePosition } from '@core/geo-location/geo-location.service';
import type { OrgMapFeatureId, OrgVendorId } from '@core/ids/org-ids';
import type { MapEntity } from '@navigation/states/map-route';
import type { MapFeatureModel } from '@repositories/map/map-feature.service';
import type { MapLayerModel } from '@repositories/map/map-layer.service';
import type { RangeJson } from '@repositories/map/map.api';
import type { MapPoint } from '@repositories/map/plan-coordinates';
import type { RoomModel } from '@repositories/room/room.service';
import type { VendorProjection } from '@repositories/vendor/vendor.service';

/**
 * What a renderer draws. It is given as a whole after every change; what has not changed is the same object as before, so that a
 * renderer touches only what is new. That of `picture/` draws plans, that of `geo/` geographic maps; each loads when a layer needs it.
 */
export interface MapData {
  readonly layer: MapLayerModel;
  readonly features: readonly MapFeatureData[];
  /** Where the camera moves. Each request is a new object, also for the same feature. */
  readonly flyTo?: MapFlyTo;
  /** The user asks for the whole map: the camera returns to what the layer shows at first. Each request is a new object. */
  readonly overview?: object;
  /** Where the user is, while that is tracked, and how the camera follows. */
  readonly position?: DevicePosition;
  readonly tracking?: MapTrackingMode;
  /** Marks the place of the event when a geographic map is zoomed out. */
  readonly orgLogo?: { readonly logo?: string; readonly name: string; readonly center: MapPoint };
}

export interface MapFeatureData {
  readonly feature: MapFeatureModel;
  /** As far as they are loaded. */
  readonly rooms: readonly RoomModel[];
  readonly vendors: readonly VendorProjection[];
  /** The loaded logos of the exhibitors at a booth; SPONSOR for the marker of a sponsor without one. Undefined shows neither. */
  readonly logos?: readonly MapLogo[] | 'SPONSOR';
  /** It is selected. */
  readonly isActive: boolean;
  /** The pointer is over it. */
  readonly isHover: boolean;
}

export interface MapLogo {
  readonly orgVendorId: OrgVendorId;
  readonly picture: HTMLImageElement;
}

export interface MapFlyTo {
  readonly feature: MapFeatureModel;
  /** The user has asked for the feature: it is centred. Otherwise only the zoom changes, and only if it has to. */
  readonly adjustCamera: boolean;
}

/** What the camera of a geographic map does about the user's position. */
export type MapTrackingMode =
  /** It shows what the layer shows at first, and the position is hidden. */
  | 'STD_FRAME'
  /** It follows the user. */
  | 'CENTERED'
  /** It turns with the user. */
  | 'COMPASS'
  /** It shows the user and what is selected. */
  | 'ROUTE'
  /** The user has moved it away, from the user or from the route. It stays there until the user wants to be followed again. */
  | 'DISPLACED'
  | 'ROUTE_DISPLACED';

/** The pixels along each edge of the map that panels cover. What the camera moves to stays clear of them. */
export interface MapPadding {
  readonly top?: number;
  readonly right?: number;
  readonly bottom?: number;
  readonly left?: number;
}

/** The visible part of a layer, in the layer's own coordinates. */
export interface MapViewport {
  readonly x: RangeJson;
  readonly y: RangeJson;
  readonly zoom: number;
}

export type MapRendererEvent =
  | { readonly type: 'VIEWPORT_CHANGE'; readonly visible: MapViewport }
  /** The user has moved a geographic map. */
  | { readonly type: 'DISPLACED' }
  /** The map would follow a user who is not on the layer: it is time to show the way. */
  | { readonly type: 'FAR_AWAY' }
  | { readonly type: 'FEATURE_HOVER'; readonly orgMapFeatureId?: OrgMapFeatureId }
  /** A click on a feature, or on the one exhibitor or room of it that was hit. */
  | { readonly type: 'FEATURE_INTERACT'; readonly feature: MapFeatureModel; readonly entity?: MapEntity }
  /** A click on a feature with several exhibitors or rooms: the user has to choose. */
  | { readonly type: 'SELECT_INTERACTION'; readonly feature: MapFeatureModel }
  /** A click beside all features. */
  | { readonly type: 'BACKDROP_CLICK' }
  | { readonly type: 'ORG_LOGO_MARKER_CLICK' }
  /** The map cannot be drawn, as on a device without WebGL; the user is told `text`. */
  | { readonly type: 'FAILED'; readonly text: string };
