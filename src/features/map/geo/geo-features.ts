import { MapFeatureClickActionType } from '@repositories/map/map-interaction';
import type { PolygonStyleJson } from '@repositories/map/map.api';
import type { Feature, Point } from 'geojson';
import type { MapFeatureData, MapLogo } from '../map-data';

/** The icons of points, by what a click on them does. */
export type SymbolIcon = 'icon-info' | 'icon-stage' | 'icon-entrance';

/** What a polygon's feature tells the style's layers. */
export interface PolygonLook {
  readonly mapFeatureId: string;
  readonly fillColor: string;
  readonly outlineColor: string;
  readonly hoverColor: string;
}

/** The same for the label or the icon of a feature. */
export interface SymbolLook {
  readonly mapFeatureId: string;
  readonly label: string;
  readonly labelColor: string;
  /** Around the label, so that it can be read on anything. */
  readonly haloColor: string;
  /** The name of one of the map's images, or empty. */
  readonly icon: string;
  /** LABEL: no icon. The label of the others is below their icon, which is larger for a LOGO. */
  readonly kind: 'LABEL' | 'LOGO' | 'SYMBOL';
}

const INK = '#1b2426';
const WHITE = '#ffffff';
const plain = { fillColor: '#7e7fba', borderColor: '#656695' };

const colors: Readonly<Record<MapFeatureClickActionType, Required<Pick<PolygonStyleJson, 'fillColor' | 'borderColor'>>>> = {
  [MapFeatureClickActionType.NONE]: plain,
  [MapFeatureClickActionType.URL]: plain,
  [MapFeatureClickActionType.SWITCH_LAYER]: plain,
  [MapFeatureClickActionType.ROOM]: { fillColor: '#bd6fdc', borderColor: '#9759b0' },
  [MapFeatureClickActionType.VENDOR]: { fillColor: WHITE, borderColor: '#cccccc' },
};

const icons: Readonly<Record<MapFeatureClickActionType, SymbolIcon>> = {
  [MapFeatureClickActionType.NONE]: 'icon-info',
  [MapFeatureClickActionType.URL]: 'icon-info',
  [MapFeatureClickActionType.VENDOR]: 'icon-info',
  [MapFeatureClickActionType.ROOM]: 'icon-stage',
  [MapFeatureClickActionType.SWITCH_LAYER]: 'icon-entrance',
};

const isPoint = ({ feature }: MapFeatureData) => feature.geoJson.geometry.type === 'Point';

/** Undefined for a point. */
export function polygonOf(data: MapFeatureData): Feature | undefined {
  if (isPoint(data)) return undefined;
  const { geoJson, orgMapFeatureId, polygonStyle, hoverStyle, interaction } = data.feature;
  const { fillColor, borderColor } = { ...colors[interaction.primary], ...polygonStyle };
  const look: PolygonLook = {
    mapFeatureId: orgMapFeatureId.mapFeatureId,
    fillColor,
    outlineColor: borderColor,
    hoverColor: hoverStyle.fillColor ?? fillColor,
  };
  return { type: 'Feature', geometry: geoJson.geometry, properties: look };
}

/** Undefined if the feature has neither a label nor an icon. */
export function symbolOf(data: MapFeatureData): Feature<Point> | undefined {
  const { center, orgMapFeatureId } = data.feature;
  const look = isPoint(data) ? pointLook(data) : labelLook(data);
  if (!look.label && !look.icon) return undefined;
  return {
    type: 'Feature',
    geometry: { type: 'Point', coordinates: [center.x, center.y] },
    properties: { mapFeatureId: orgMapFeatureId.mapFeatureId, ...look } satisfies SymbolLook,
  };
}

type Look = Omit<SymbolLook, 'mapFeatureId'>;

function pointLook({ feature }: MapFeatureData): Look {
  const own: unknown = feature.geoJson.properties?.['icon-image'];
  const icon = typeof own === 'string' ? own : icons[feature.interaction.primary];
  return { kind: 'SYMBOL', icon, label: feature.name, labelColor: INK, haloColor: WHITE };
}

function labelLook(data: MapFeatureData): Look {
  const { interaction, polygonStyle } = data.feature;
  const { fillColor } = { ...colors[interaction.primary], ...polygonStyle };
  const color = { labelColor: polygonStyle.isFillLight === false ? WHITE : INK, haloColor: fillColor };
  const logo = onlyLogo(data);
  if (logo) return { kind: 'LOGO', icon: logo.picture.src, label: labelOf(data), labelColor: INK, haloColor: WHITE };
  return { kind: 'LABEL', icon: '', label: labelOf(data), ...color };
}

/** Several logos would not be legible on the way to the event. */
export function onlyLogo({ feature, logos }: MapFeatureData): MapLogo | undefined {
  const isBooth = feature.interaction.primary === MapFeatureClickActionType.VENDOR && feature.geoJson.geometry.type !== 'Point';
  return isBooth && Array.isArray(logos) && logos.length === 1 ? logos[0] : undefined;
}

function labelOf(data: MapFeatureData): string {
  const { feature, rooms, vendors } = data;
  switch (feature.interaction.primary) {
    case MapFeatureClickActionType.SWITCH_LAYER:
      return feature.hall;
    case MapFeatureClickActionType.ROOM:
      return rooms.length === 1 ? rooms[0]!.name : feature.name;
    case MapFeatureClickActionType.VENDOR: {
      const [first, ...others] = vendors.map(({ name }) => name);
      if (!first || (!others.length && onlyLogo(data))) return '';
      return others.length ? $localize`:@@map_render_gl_lib.vendor_plus_more:${first}:name: + ${others.length}:count: more` : first;
    }
    case MapFeatureClickActionType.NONE:
    case MapFeatureClickActionType.URL:
      return '';
  }
}
