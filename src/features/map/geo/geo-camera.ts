import type { RangeJson } from '@repositories/map/map.api';
import type { MapViewport } from '../map-data';

/** West, south, east, north. */
export type Box = [number, number, number, number];

/** A single place is shown from so near. */
const POINT_ZOOM = 17;
export const MAX_FLY_ZOOM = 18;
/** Features of large sites show from here on, too. */
const FEATURES_ZOOM = 13;

export function boxOf(x: RangeJson, y: RangeJson): Box {
  return [x.min, y.min, x.max, y.max];
}

/** Adds a fraction of the box, half of it on each side. */
export function widen([west, south, east, north]: Box, by: number): Box {
  const [x, y] = [((east - west) * by) / 2, ((north - south) * by) / 2];
  return [west - x, south - y, east + x, north + y];
}

export interface Coordinates {
  readonly longitude: number;
  readonly latitude: number;
}

export function contains([west, south, east, north]: Box, { longitude, latitude }: Coordinates): boolean {
  return longitude >= west && longitude <= east && latitude >= south && latitude <= north;
}

/** The smallest box with both in it. */
export function withPlace([west, south, east, north]: Box, { longitude, latitude }: Coordinates): Box {
  return [Math.min(west, longitude), Math.min(south, latitude), Math.max(east, longitude), Math.max(north, latitude)];
}

/** From which zoom on features show; below, the organiser's logo marks their place. `layerFit` shows the whole layer. */
export function minZoom(layerFit = 0): number {
  return Math.min(FEATURES_ZOOM, layerFit);
}

export interface FlyZooms {
  /** What shows the whole layer. */
  readonly layerFit: number;
  /** What shows the whole feature; undefined for a point. */
  readonly featureFit?: number;
  readonly current: number;
  /** The user has asked for the feature. */
  readonly adjustCamera: boolean;
}

/** Undefined keeps the zoom. */
export function flyToZoom({ layerFit, featureFit = POINT_ZOOM, current, adjustCamera }: FlyZooms): number | undefined {
  const least = Math.min(layerFit, featureFit);
  const most = Math.min(Math.max(layerFit, featureFit), MAX_FLY_ZOOM);
  if (adjustCamera) return most;
  if (current < least) return least;
  return current > most ? most : undefined;
}

export function viewportOf([west, south, east, north]: Box, zoom: number): MapViewport {
  return { x: { min: west, max: east }, y: { min: south, max: north }, zoom };
}
