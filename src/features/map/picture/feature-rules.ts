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

/** Whether a click on the feature does anything. */
export function isClickable({ feature }: Pick<MapFeatureData, 'feature'>): boolean {
  return feature.interaction.isClickable || !!feature.vendors.length || !!feature.rooms.length;
}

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
