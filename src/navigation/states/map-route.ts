import { OrgMapFeatureId, type OrgMapLayerId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';

/** What the map shows in its side panel. */
export type MapEntity =
  { readonly entityType: 'VENDOR'; readonly orgVendorId: OrgVendorId } | { readonly entityType: 'ROOM'; readonly orgRoomId: OrgRoomId };

export interface MapRouteOptions {
  readonly active?: MapEntity;
  /** The highlighted features. */
  readonly features?: readonly OrgMapFeatureId[];
  /** The feature that the camera moves to. */
  readonly flyTo?: OrgMapFeatureId;
}

/** The map part of a URL, as "active-room!<id>_features!<id>!<id>_flyTo!<id>!<counter>". */
export class MapRouteQueryParam {
  private static count = 0;
  readonly active: MapEntity | undefined;
  readonly features: readonly OrgMapFeatureId[];
  readonly flyTo: OrgMapFeatureId | undefined;
  /** Makes the URL unique, so that moving the camera to the same feature again triggers a navigation. */
  readonly uniqueId = MapRouteQueryParam.count++;

  constructor({ active, features = [], flyTo }: MapRouteOptions) {
    this.active = active;
    this.features = features;
    this.flyTo = flyTo;
  }

  static makeEmpty(): MapRouteQueryParam {
    return new MapRouteQueryParam({});
  }

  static fromQueryParam(text: string | undefined, orgId: string): MapRouteQueryParam {
    const tokens = (text ?? '').split('_').filter((token) => token);
    // After a reload, the count goes on from the URL. Otherwise the next flight could have the same one.
    const flights = tokens.flatMap((token) => /^flyTo!.*!(\d+)$/.exec(token)?.[1] ?? []).map(Number);
    MapRouteQueryParam.count = Math.max(MapRouteQueryParam.count, ...flights.map((it) => it + 1));
    return new MapRouteQueryParam(Object.assign({}, ...tokens.map((token) => readToken(token, orgId))));
  }

  toQueryParam(orgId: string): string {
    const { active, features, flyTo, uniqueId } = this;
    const tokens: string[][] = [];
    if (active?.entityType === 'VENDOR') tokens.push(['active-vendor', ...OrgVendorId.removeCommonOrgId(orgId, [active.orgVendorId])]);
    if (active?.entityType === 'ROOM') tokens.push(['active-room', ...OrgRoomId.removeCommonOrgId(orgId, [active.orgRoomId])]);
    if (features.length) tokens.push(['features', ...OrgMapFeatureId.removeCommonOrgId(orgId, features)]);
    if (flyTo) tokens.push(['flyTo', ...OrgMapFeatureId.removeCommonOrgId(orgId, [flyTo]), `${uniqueId}`]);
    return tokens.map((token) => token.join('!')).join('_');
  }
}

/** A layer of an organisation's venue map, and what is shown on it. */
export class MapRoute {
  constructor(
    readonly orgMapLayerId: OrgMapLayerId,
    readonly options: MapRouteQueryParam,
  ) {}

  /** The feature to bring into view. */
  primaryFeature(): OrgMapFeatureId | undefined {
    return this.options.flyTo ?? this.options.features[0];
  }
}

function readToken(token: string, orgId: string): MapRouteOptions {
  const [keyword, ...ids] = token.split('!');
  const [id = ''] = ids;
  switch (keyword) {
    case 'active-vendor':
      return { active: { entityType: 'VENDOR', orgVendorId: OrgVendorId.make(orgId, id) } };
    case 'active-room':
      return { active: { entityType: 'ROOM', orgRoomId: OrgRoomId.make(orgId, id) } };
    case 'features':
      return { features: OrgMapFeatureId.addCommonOrgId(orgId, ids) };
    case 'flyTo':
      return { flyTo: OrgMapFeatureId.make(orgId, id) };
    default:
      throw new Error(`token unknown: ${keyword}`);
  }
}

/** Equal ids are the same object, unlike the entities. */
export function entityId(entity: MapEntity | undefined): OrgVendorId | OrgRoomId | undefined {
  return entity?.entityType === 'ROOM' ? entity.orgRoomId : entity?.orgVendorId;
}
