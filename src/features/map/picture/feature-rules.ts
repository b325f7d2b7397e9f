import type { MapFeatureData } from '../map-data';

/** What a feature looks like. */
export type FeatureKind = 'POINT' | 'ROOM' | 'BOOTH' | 'HALL' | 'INTERACTIVE' | 'EMPTY';

export function kindOf({ feature }: Pick<MapFeatureData, 'feature'>): FeatureKind {
  if (feature.geoJson.geometry.type === 'Point') return 'POINT';
  if (feature.rooms.length) return 'ROOM';
  if (feature.vendors.length) return 'BOOTH';
  if (feature.interaction.array.some(({ action }) => action.type === 'SWITCH_LAYER')) return 'HALL';
  return feature.interaction.array.length ? 'INTERACTIVE' : 'EMPTY';
}

/** SHAPE: only its outline; PICTURES: with logos and markers; LABELS: with texts, too. */
export type Detail = 'SHAPE' | 'PICTURES' | 'LABELS';

/** The pixels that a booth needs to show its logos, or its marker, which does not shrink; and those to show texts beside them. */
const PICTURE_SIZE = 14;
const MARKER_SIZE = 26;
const LABEL_SIZE = { width: 130, height: 64 };
/** Map units per pixel, up to which halls and points have their names. */
const LABEL_RESOLUTION = 2;

/** How much of a feature shows when a pixel is so many map units. Far away, labels would cover the map. */
export function detailOf(
  kind: FeatureKind,
  resolution: number,
  [left = 0, bottom = 0, right = 0, top = 0]: readonly number[],
  hasMarker = false,
): Detail {
  if (kind !== 'BOOTH') return resolution <= LABEL_RESOLUTION ? 'LABELS' : 'SHAPE';
  const [width, height] = [(right - left) / resolution, (top - bottom) / resolution];
  if (width >= LABEL_SIZE.width && height >= LABEL_SIZE.height) return 'LABELS';
  return Math.min(width, height) >= (hasMarker ? MARKER_SIZE : PICTURE_SIZE) ? 'PICTURES' : 'SHAPE';
}
