import { OrgMapLayerId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { MapInteractionJson } from './map.api';

const MapGesture = stringEnum('MapGesture', ['CLICK', 'HOVER']);

/** What a click on a feature does above all; its look depends on it. */
export const MapFeatureClickActionType = stringEnum('MapFeatureClickActionType', ['NONE', 'URL', 'VENDOR', 'ROOM', 'SWITCH_LAYER']);
export type MapFeatureClickActionType = EnumValue<typeof MapFeatureClickActionType>;

export type MapAction =
  | { readonly type: 'URL'; readonly url: string }
  | { readonly type: 'ENTITY'; readonly vendors: readonly OrgVendorId[]; readonly rooms: readonly OrgRoomId[] }
  | { readonly type: 'SWITCH_LAYER'; readonly layers: readonly OrgMapLayerId[] };

export interface MapInteraction {
  readonly isClick: boolean;
  readonly action: MapAction;
}

/** The first of these that a feature has decides what a click does. */
const ranks: Readonly<Record<MapAction['type'], number>> = { URL: 0, ENTITY: 1, SWITCH_LAYER: 2 };

/** Leaves out interactions that this version does not know. */
export function mapInteractions(json: readonly MapInteractionJson[] = [], orgId: string): readonly MapInteraction[] {
  return json.flatMap(({ gesture, action }) => {
    const read = mapAction(action, orgId);
    return read ? { isClick: MapGesture.fromJsonOr(gesture, undefined) === MapGesture.CLICK, action: read } : [];
  });
}

function mapAction(json: MapInteractionJson['action'], orgId: string): MapAction | undefined {
  switch (json.type) {
    case 'URL':
      return json;
    case 'ENTITY':
      return {
        type: 'ENTITY',
        vendors: OrgVendorId.addCommonOrgId(orgId, json.vendors ?? []),
        rooms: OrgRoomId.addCommonOrgId(orgId, json.rooms ?? []),
      };
    case 'SWITCH_LAYER':
      return { type: 'SWITCH_LAYER', layers: OrgMapLayerId.addCommonOrgId(orgId, json.layers) };
    default:
      return undefined;
  }
}

export function primaryClickAction(interactions: readonly MapInteraction[]): MapFeatureClickActionType {
  const [action] = interactions.flatMap((it) => (it.isClick ? it.action : [])).sort((a, b) => ranks[a.type] - ranks[b.type]);
  if (!action) return MapFeatureClickActionType.NONE;
  if (action.type !== 'ENTITY') return MapFeatureClickActionType[action.type];
  if (action.vendors.length) return MapFeatureClickActionType.VENDOR;
  if (action.rooms.length) return MapFeatureClickActionType.ROOM;
  log.error('click action not handled', action.type);
  return MapFeatureClickActionType.NONE;
}
