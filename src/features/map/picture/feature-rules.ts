import type { MapEntity } from '@navigation/states/map-route';
import { MapFeatureClickActionType } from '@repositories/map/map-interaction';
import type { MapFeatureData, MapLogo, MapRendererEvent } from '../map-data';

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

/** The pixels that a booth needs to show its logos or its marker, and those to show texts beside them. */
const PICTURE_SIZE = 14;
const LABEL_SIZE = { width: 130, height: 64 };
/** Map units per pixel, up to which halls and points have their names. */
const LABEL_RESOLUTION = 2;

/** How much of a feature shows when a pixel is so many map units. Far away, labels would cover the map. */
export function detailOf(kind: FeatureKind, resolution: number, [left = 0, bottom = 0, right = 0, top = 0]: readonly number[]): Detail {
  if (kind !== 'BOOTH') return resolution <= LABEL_RESOLUTION ? 'LABELS' : 'SHAPE';
  const [width, height] = [(right - left) / resolution, (top - bottom) / resolution];
  if (width >= LABEL_SIZE.width && height >= LABEL_SIZE.height) return 'LABELS';
  return Math.min(width, height) >= PICTURE_SIZE ? 'PICTURES' : 'SHAPE';
}

/** Whether a click on the feature does anything. */
export const isClickable = ({ feature }: Pick<MapFeatureData, 'feature'>): boolean => feature.interaction.isClickable;

/** What a click on a feature means; `logo` is the one that was hit. */
export function clickEvent({ feature }: Pick<MapFeatureData, 'feature'>, logo?: Pick<MapLogo, 'orgVendorId'>): MapRendererEvent {
  const { URL, SWITCH_LAYER } = MapFeatureClickActionType;
  const { primary } = feature.interaction;
  if (primary === URL || primary === SWITCH_LAYER) return { type: 'FEATURE_INTERACT', feature };
  if (logo) return { type: 'FEATURE_INTERACT', feature, entity: { entityType: 'VENDOR', orgVendorId: logo.orgVendorId } };
  const entities: readonly MapEntity[] = [
    ...feature.vendors.map((orgVendorId) => ({ entityType: 'VENDOR' as const, orgVendorId })),
    ...feature.rooms.map((orgRoomId) => ({ entityType: 'ROOM' as const, orgRoomId })),
  ];
  return entities.length > 1 ? { type: 'SELECT_INTERACTION', feature } : { type: 'FEATURE_INTERACT', feature, entity: entities[0] };
}
