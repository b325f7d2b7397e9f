import type { PolygonStyleJson } from '@repositories/map/map.api';
import type { Coordinate } from 'ol/coordinate';
import { getCenter } from 'ol/extent';
import type { FeatureLike } from 'ol/Feature';
import type Geometry from 'ol/geom/Geometry';
import MultiPoint from 'ol/geom/MultiPoint';
import MultiPolygon from 'ol/geom/MultiPolygon';
import Point from 'ol/geom/Point';
import Polygon, { fromExtent } from 'ol/geom/Polygon';
import type { State } from 'ol/render';
import CircleStyle from 'ol/style/Circle';
import Fill from 'ol/style/Fill';
import Icon from 'ol/style/Icon';
import Stroke from 'ol/style/Stroke';
import Style, { type StyleFunction } from 'ol/style/Style';
import Text, { type Options as TextOptions } from 'ol/style/Text';
import type { MapFeatureData } from '../map-data';
import { FeatureKind, isClickable, kindOf } from './feature-rules';
import floorsIcon from './icons/floors.svg';
import selectedMarker from './icons/selected-marker.svg';
import sponsorMarker from './icons/sponsor-marker.svg';
import { logoGrid } from './logo-grid';
import { wrapText } from './wrap-text';

/** Map units per pixel, up to which labels are drawn: farther away, they would cover the map. */
const HALL_LABEL_RESOLUTION = 2;
const BOOTH_LABEL_RESOLUTION = 0.8;
const BOOTH_LABEL_SIZE = 12;
const BOOTH_LABEL_COLOR = '#F97B17';
/** The scale of the markers' pictures. */
const MARKER_SCALE = 0.65;
/** Logos in smaller boxes, in pixels, would not be recognised. */
const MIN_LOGO_SIZE = 6;

/** These colours lie on the picture of a plan, which is the same in light and dark colours. */
const defaults: Readonly<Record<Exclude<FeatureKind, 'POINT'>, Required<Omit<PolygonStyleJson, 'isFillLight'>>>> = {
  ROOM: { fillColor: '#e6dff2', borderColor: '#9c8cc0', borderWidth: 1 },
  BOOTH: { fillColor: '#ffffff', borderColor: '#aab4b3', borderWidth: 1 },
  HALL: { fillColor: '#1877F2ff', borderColor: 'rgba(20,119,242, 0.3)', borderWidth: 2 },
  INTERACTIVE: { fillColor: '#dfeaea', borderColor: '#7d9b9b', borderWidth: 1 },
  EMPTY: { fillColor: '#e8eae9', borderColor: '#c2c9c8', borderWidth: 1 },
};
const hoverBorder = { borderColor: '#3f4849', borderWidth: 2 };

/** The styles of a feature. They are made once, when the feature is first drawn with labels or without. */
export function featureStyle(data: MapFeatureData): StyleFunction {
  const kind = kindOf(data);
  const maxResolution = { HALL: HALL_LABEL_RESOLUTION, POINT: HALL_LABEL_RESOLUTION, BOOTH: BOOTH_LABEL_RESOLUTION }[kind as string];
  const made: Style[][] = [];
  return (drawn, resolution) => {
    const isNear = resolution <= (maxResolution ?? Infinity);
    return (made[Number(isNear)] ??= stylesOf(kind, data, drawn.getGeometry() as Geometry, isNear));
  };
}

function stylesOf(kind: FeatureKind, data: MapFeatureData, geometry: Geometry, isNear: boolean): Style[] {
  const { feature } = data;
  switch (kind) {
    case 'POINT':
      return [pointStyle(), ...(isNear ? [new Style({ text: label(feature.name, 13, { offsetY: 14, fill: fill('#333333') }) })] : [])];
    case 'ROOM': {
      const text = [data.rooms[0]?.name, feature.booth].filter((line) => line).join('\n');
      const color = feature.polygonStyle.isFillLight === false ? '#ffffff' : '#333333';
      return [polygonStyle(kind, data), new Style({ text: label(text, 14, { fill: fill(color) }), zIndex: 2 })];
    }
    case 'BOOTH':
      return boothStyles(data, geometry, isNear);
    case 'HALL':
      return [polygonStyle(kind, data), ...(isNear ? hallLabels(data, geometry) : [])];
    case 'INTERACTIVE':
    case 'EMPTY':
      return [polygonStyle(kind, data)];
  }
}

function boothStyles(data: MapFeatureData, geometry: Geometry, isNear: boolean): Style[] {
  const { logos, isActive } = data;
  const center = new Point(getCenter(geometry.getExtent()));
  const styles = [polygonStyle('BOOTH', data)];
  if (logos === 'SPONSOR') styles.push(...sponsorStyles(data, center, isNear));
  else if (logos) styles.push(isNear ? logosAndBooth : logosOnly);
  if (isActive) {
    const image = marker(selectedMarker, [20, 50]);
    styles.push(new Style({ geometry: center, image, zIndex: 3 }), activeOutline());
  }
  return styles;
}

function sponsorStyles({ feature, vendors }: MapFeatureData, geometry: Point, isNear: boolean): Style[] {
  const image = marker(sponsorMarker, [15, 26]);
  if (!isNear) return [new Style({ geometry, image, zIndex: 3 })];
  const [width, height] = [30 * MARKER_SCALE, 40 * MARKER_SCALE];
  const color = fill(BOOTH_LABEL_COLOR);
  const booth = label(feature.booth, BOOTH_LABEL_SIZE, { offsetY: height / 2 + 5, fill: color });
  const name = wrapText(vendors[0]?.name ?? '', 16);
  const beside = { textAlign: 'left', offsetX: width / 2, offsetY: -height / 2, fill: color } as const;
  return [new Style({ geometry, image, text: booth, zIndex: 3 }), new Style({ geometry, text: label(name, 14, beside), zIndex: 3 })];
}

function hallLabels({ feature }: MapFeatureData, geometry: Geometry): Style[] {
  const floors = feature.interaction.array.flatMap(({ action }) => (action.type === 'SWITCH_LAYER' ? [action.layers.length] : []))[0] ?? 0;
  const white = fill('#ffffff');
  if (floors < 2) return [new Style({ text: label(feature.hall, 14, { fill: white }), zIndex: 2 })];
  const text = $localize`:@@map_lib.hall.floors:${floors}:count: floors`;
  return [
    new Style({ text: label(feature.hall, 14, { offsetX: 18, offsetY: -20, fill: white }), zIndex: 2 }),
    new Style({
      geometry: interior(geometry),
      image: new Icon({ src: floorsIcon, anchor: [0.5, 0.1], declutterMode: 'none' }),
      text: label(text, 12, { offsetX: 30, offsetY: 8, fill: white }),
      zIndex: 2,
    }),
  ];
}

function interior(geometry: Geometry): Geometry {
  if (geometry instanceof Polygon) return geometry.getInteriorPoint();
  if (geometry instanceof MultiPolygon) return new MultiPoint(geometry.getInteriorPoints().getCoordinates());
  return new Point(getCenter(geometry.getExtent()));
}

const polygons = new Map<string, Style>();

/** Features that look the same share a style. */
function polygonStyle(kind: Exclude<FeatureKind, 'POINT'>, data: MapFeatureData): Style {
  const { polygonStyle, hoverStyle } = data.feature;
  const isHover = data.isHover && kind !== 'EMPTY';
  const hover = kind === 'HALL' ? { fillColor: '#1877F2C0' } : hoverBorder;
  const look = { ...defaults[kind], ...defined(polygonStyle), ...(isHover && { ...hover, ...defined(hoverStyle) }) };
  const zIndex = Number(isClickable(data));
  const key = [look.fillColor, look.borderColor, look.borderWidth, zIndex].join();
  const style =
    polygons.get(key) ??
    new Style({ fill: fill(look.fillColor), stroke: new Stroke({ color: look.borderColor, width: look.borderWidth }), zIndex });
  polygons.set(key, style);
  return style;
}

function defined<T extends object>(fields: T): Partial<T> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined && value !== null)) as Partial<T>;
}

const fill = (color: string) => new Fill({ color });
const activeOutline = () => new Style({ stroke: new Stroke({ color: '#1877F2', width: 2 }), fill: fill('#fff'), zIndex: 2 });
const pointStyle = () =>
  new Style({
    image: new CircleStyle({ radius: 5, fill: fill('#3f4849'), stroke: new Stroke({ color: '#ffffff', width: 2 }), declutterMode: 'none' }),
    zIndex: 2,
  });

function marker(src: string, anchor: [number, number]): Icon {
  return new Icon({ src, anchor, anchorXUnits: 'pixels', anchorYUnits: 'pixels', scale: MARKER_SCALE, declutterMode: 'obstacle' });
}

const font = (size: number) => `600 ${size}px 'Figtree Variable', system-ui, sans-serif`;
const label = (text: string, size: number, options: TextOptions) => new Text({ text, font: font(size), overflow: true, ...options });

const logosOnly = logoStyle(false);
const logosAndBooth = logoStyle(true);

/** Draws the logos of a booth, and its number below them. All booths share it, as it finds the logos in the feature. */
function logoStyle(showsBooth: boolean): Style {
  return new Style({
    geometry: (drawn) => drawn.get('box') as Polygon,
    renderer: (corners, state) => drawLogos(corners as Coordinate[][], state, showsBooth),
    zIndex: 2,
  });
}

/** What `featureStyle` and the hit test read from a drawn feature. */
export function drawnProperties(data: MapFeatureData, geometry: Geometry): { readonly [key: string]: unknown } {
  return { data, box: fromExtent(geometry.getExtent()) };
}

export const dataOf = (drawn: FeatureLike) => drawn.get('data') as MapFeatureData;

function drawLogos([corners = []]: Coordinate[][], { context, feature, pixelRatio }: State, showsBooth: boolean): void {
  const { feature: booth, logos } = dataOf(feature);
  if (!logos || logos === 'SPONSOR') return;
  const { left, top, width, height } = frameOf(corners);
  if (Math.min(width, height) < MIN_LOGO_SIZE * pixelRatio) return;
  logoGrid(
    logos.map(({ picture }) => picture),
    { width, height },
  ).forEach((box, i) => {
    context.drawImage(logos[i]!.picture, left + box.x, top + box.y, box.width, box.height);
  });
  if (!showsBooth || !booth.booth) return;
  context.font = font(BOOTH_LABEL_SIZE * pixelRatio);
  context.fillStyle = BOOTH_LABEL_COLOR;
  context.textAlign = 'center';
  context.textBaseline = 'alphabetic';
  context.fillText(booth.booth, left + width / 2, top + height - 10 * pixelRatio);
}

/** The upright box around corners on the screen. */
export function frameOf(corners: readonly Coordinate[]) {
  const [xs, ys] = [corners.map(([x = 0]) => x), corners.map(([, y = 0]) => y)];
  const [left, top] = [Math.min(...xs), Math.min(...ys)];
  return { left, top, width: Math.max(...xs) - left, height: Math.max(...ys) - top };
}
