import type { MapEntity } from '@navigation/states/map-route';
import { MapFeatureClickActionType } from '@repositories/map/map-interaction';
import type { MapFeatureData, MapLogo, MapRendererEvent } from './map-data';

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
