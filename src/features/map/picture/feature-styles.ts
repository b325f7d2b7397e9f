/*
 * Builds the OpenLayers styles of the map's features from their kind and from the detail that the
 * resolution allows. `featureStyle` returns a function that is called on drawing: it gets the
 * detail from `detailOf`, and `stylesOf` puts the styles together, which are then kept for that
 * detail. Styles already made do not follow later changes of `data`, such as hover or selection;
 * these need a new call of `featureStyle`. Polygon styles and marker icons are shared between
 * features, so they must not be altered in place. Among the styles made here, polygons have a
 * `zIndex` of 0 or 1, texts 2 or 3, and markers 3.
 */
import type { PolygonStyleJson } from '@repositories/map/map.api';
import { getCenter } from 'ol/extent';
import type Geometry from 'ol/geom/Geometry';
import MultiPoint from 'ol/geom/MultiPoint';
import MultiPolygon from 'ol/geom/MultiPolygon';
import Point from 'ol/geom/Point';
import Polygon from 'ol/geom/Polygon';
import CircleStyle from 'ol/style/Circle';
import Fill from 'ol/style/Fill';
import Icon from 'ol/style/Icon';
import Stroke from 'ol/style/Stroke';
import Style, { type StyleFunction } from 'ol/style/Style';
import Text, { type Options as TextOptions } from 'ol/style/Text';
import { isClickable } from '../click-event';
import type { MapFeatureData } from '../map-data';
import { type Detail, detailOf, type FeatureKind, kindOf } from './feature-rules';
import sponsorMarker from './icons/booth-marker.svg';
import floorsIcon from './icons/floors.svg';
import selectedMarker from './icons/selected-marker.svg';
import { BOOTH_LABEL_COLOR, BOOTH_LABEL_SIZE, font, type LogoStyles } from './logo-styles';
import { wrapText } from './wrap-text';

/** The scale of the markers' pictures. */
const MARKER_SCALE = 0.65;

/** These colours lie on the picture of a plan, which is the same in light and dark colours. */
const defaults: Readonly<Record<Exclude<FeatureKind, 'POINT'>, Required<Omit<PolygonStyleJson, 'isFillLight'>>>> = {
  ROOM: { fillColor: '#e6dff2', borderColor: '#9c8cc0', borderWidth: 1 },
  BOOTH: { fillColor: '#ffffff', borderColor: '#aab4b3', borderWidth: 1 },
  HALL: { fillColor: '#1877F2ff', borderColor: 'rgba(20,119,242, 0.3)', borderWidth: 2 },
  INTERACTIVE: { fillColor: '#f3f4f3', borderColor: '#aab4b3', borderWidth: 1 },
  EMPTY: { fillColor: '#e8eae9', borderColor: '#c2c9c8', borderWidth: 1 },
};
const hoverBorder = { borderColor: '#3f4849', borderWidth: 2 };

/**
 * The styles of a feature. They are made once for each detail, when the feature is first drawn with it. A text has a style of its own: beside a
 * picture that does not load, it would not be drawn.
 */
export function featureStyle(data: MapFeatureData, logoStyles: LogoStyles): StyleFunction {
  const kind = kindOf(data);
  const made: { [detail in Detail]?: Style[] } = {};
  return (drawn, resolution) => {
    const geometry = drawn.getGeometry() as Geometry;
    // A sponsor's marker needs 26 px on the shorter side, other logos 14. A booth of 40 by 20 map
    // units at resolution 1 thus shows its logos, but with a sponsor's marker only its shape.
    const detail = detailOf(kind, resolution, geometry.getExtent(), data.logos === 'SPONSOR');
    // The kept styles contain points computed from this geometry, so they rely on it staying the
    // same after the first drawing.
    return (made[detail] ??= stylesOf(kind, data, geometry, detail, logoStyles));
  };
}

function stylesOf(kind: FeatureKind, data: MapFeatureData, geometry: Geometry, detail: Detail, logoStyles: LogoStyles): Style[] {
  const { feature } = data;
  const isNear = detail === 'LABELS';
  switch (kind) {
    case 'POINT':
      return [
        pointStyle(isNear ? 5 : 3),
        ...(isNear ? [new Style({ text: label(feature.name, 13, { offsetY: 14, fill: fill('#333333') }) })] : []),
      ];
    case 'ROOM': {
      // The marker of a selected room needs the place of its name, which the panel also shows.
      const text = isNear || !data.isActive ? [data.rooms[0]?.name, feature.booth].filter((line) => line).join('\n') : '';
      // Only an explicit false gives white text. A field that is not set counts as a light fill.
      const color = feature.polygonStyle.isFillLight === false ? '#ffffff' : '#333333';
      const offsetY = data.isActive ? 14 : 0;
      // `overflow: false` leaves the name out where it is wider than the room. When the room is
      // selected, the name moves 14 px down to make way for the marker at the centre.
      return [
        polygonStyle(kind, data),
        new Style({ text: label(text, 14, { fill: fill(color), overflow: false, offsetY }), zIndex: 2 }),
        ...(data.isActive ? selectedStyles(centerOf(geometry)) : []),
      ];
    }
    case 'BOOTH':
      return boothStyles(data, geometry, detail, logoStyles);
    case 'HALL':
      return [polygonStyle(kind, data), ...(isNear ? hallLabels(data, geometry) : [])];
    case 'INTERACTIVE':
    case 'EMPTY':
      return [polygonStyle(kind, data)];
  }
}

function boothStyles(data: MapFeatureData, geometry: Geometry, detail: Detail, logoStyles: LogoStyles): Style[] {
  const { logos, isActive } = data;
  const center = centerOf(geometry);
  const styles = [polygonStyle('BOOTH', data)];
  const isNear = detail === 'LABELS';
  if (detail !== 'SHAPE' && logos) {
    if (logos === 'SPONSOR') styles.push(...sponsorStyles(data, center, isNear));
    else styles.push(isNear ? logoStyles.withBooth : logoStyles.alone);
  }
  if (isActive) styles.push(...selectedStyles(topOf(geometry), '#fff')); // above the logo that the user has looked for
  return styles;
}

/**
 * The first style puts the marker at the given point. The second has no geometry of its own, so it
 * outlines the whole feature. With a `color` it also paints over the polygon's fill, as for
 * booths; a room passes none and keeps its fill.
 */
function selectedStyles(geometry: Point, color?: string): Style[] {
  return [
    new Style({ geometry, image: markers.selected, zIndex: 3 }),
    new Style({ stroke: new Stroke({ color: '#1877F2', width: 2 }), fill: color ? fill(color) : undefined, zIndex: 2 }),
  ];
}

function sponsorStyles({ feature, vendors }: MapFeatureData, geometry: Point, isNear: boolean): Style[] {
  const image = markers.sponsor;
  if (!isNear) return [new Style({ geometry, image, zIndex: 3 })];
  // The size of the marker as drawn: 19.5 by 26 px. The booth's label therefore sits 18 px below
  // the point, and the name starts 9.75 px to its right and 13 px above it.
  const [width, height] = [30 * MARKER_SCALE, 40 * MARKER_SCALE];
  const color = fill(BOOTH_LABEL_COLOR);
  const booth = label(feature.booth, BOOTH_LABEL_SIZE, { offsetY: height / 2 + 5, fill: color });
  const name = wrapText(vendors[0]?.name ?? '', 16);
  const beside = { textAlign: 'left', offsetX: width / 2, offsetY: -height / 2, fill: color } as const;
  return [
    new Style({ geometry, image, zIndex: 3 }),
    new Style({ geometry, text: booth, zIndex: 3 }),
    new Style({ geometry, text: label(name, BOOTH_LABEL_SIZE, beside), zIndex: 3 }),
  ];
}

function hallLabels({ feature }: MapFeatureData, geometry: Geometry): Style[] {
  // The first interaction that switches layers counts. With three layers the hall gets its name,
  // an icon and a text with the number 3; with one layer only the name, in the middle.
  const floors = feature.interaction.array.flatMap(({ action }) => (action.type === 'SWITCH_LAYER' ? [action.layers.length] : []))[0] ?? 0;
  const white = fill('#ffffff');
  if (floors < 2) return [new Style({ text: label(feature.hall, 14, { fill: white }), zIndex: 2 })];
  const inside = interior(geometry);
  const text = $localize`:@@map_lib.hall.floors:${floors}:count: floors`;
  return [
    new Style({ text: label(feature.hall, 14, { offsetX: 18, offsetY: -20, fill: white }), zIndex: 2 }),
    new Style({ geometry: inside, image: new Icon({ src: floorsIcon, anchor: [0.5, 0.1], declutterMode: 'none' }), zIndex: 2 }),
    new Style({ geometry: inside, text: label(text, 12, { offsetX: 30, offsetY: 8, fill: white }), zIndex: 2 }),
  ];
}

/**
 * The centre of the extent can lie outside a hall with an L shape, but an interior point cannot. A
 * hall of several polygons gets one point in each, so the icon and the text repeat there.
 */
function interior(geometry: Geometry): Geometry {
  if (geometry instanceof Polygon) return geometry.getInteriorPoint();
  if (geometry instanceof MultiPolygon) return new MultiPoint(geometry.getInteriorPoints().getCoordinates());
  return centerOf(geometry);
}

const polygons = new Map<string, Style>();

/** Features that look the same share a style. */
function polygonStyle(kind: Exclude<FeatureKind, 'POINT'>, data: MapFeatureData): Style {
  const { polygonStyle, hoverStyle } = data.feature;
  const isHover = data.isHover && kind !== 'EMPTY';
  const hover = kind === 'HALL' ? { fillColor: '#1877F2C0' } : hoverBorder;
  // Later parts win: the defaults, the feature's own style, the general hover look, then the
  // feature's own hover style. A booth without a style has a border of 1 px in #aab4b3, and under
  // the pointer one of 2 px in #3f4849.
  const look = { ...defaults[kind], ...defined(polygonStyle), ...(isHover && { ...hover, ...defined(hoverStyle) }) };
  // Clickable features lie above the others where they overlap.
  const zIndex = Number(isClickable(data));
  // The key has to contain every value that goes into the style. If one were left out, features
  // that differ in it would get the look of whichever was drawn first.
  const key = [look.fillColor, look.borderColor, look.borderWidth, zIndex].join();
  const style =
    polygons.get(key) ??
    new Style({ fill: fill(look.fillColor), stroke: new Stroke({ color: look.borderColor, width: look.borderWidth }), zIndex });
  polygons.set(key, style);
  return style;
}

/**
 * Without this, a field that is null or undefined would overwrite the default when spread. Zero is
 * kept, so a border width of 0 still counts.
 */
function defined<T extends object>(fields: T): Partial<T> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined && value !== null)) as Partial<T>;
}

const fill = (color: string) => new Fill({ color });
const centerOf = (geometry: Geometry) => new Point(getCenter(geometry.getExtent()));
/**
 * An extent is left, bottom, right, top, and map coordinates grow upwards. [0, 0, 10, 4] gives the
 * point [5, 4], the middle of the upper edge.
 */
const topOf = (geometry: Geometry) => {
  const [left = 0, , right = 0, top = 0] = geometry.getExtent();
  return new Point([(left + right) / 2, top]);
};
const pointStyle = (radius: number) =>
  new Style({
    image: new CircleStyle({ radius, fill: fill('#3f4849'), stroke: new Stroke({ color: '#ffffff', width: 2 }), declutterMode: 'none' }),
    zIndex: 2,
  });

/**
 * The anchor is in pixels of the unscaled picture: [20, 50] ends up 13 px from the left and 32.5
 * px from the top of the drawn one. `declutterMode: 'none'` keeps a marker from being hidden in
 * favour of other labels.
 */
const marker = (src: string, anchor: [number, number]) =>
  new Icon({ src, anchor, anchorXUnits: 'pixels', anchorYUnits: 'pixels', scale: MARKER_SCALE, declutterMode: 'none' });
/** All features share them. */
const markers = { selected: marker(selectedMarker, [20, 50]), sponsor: marker(sponsorMarker, [15, 26]) };

/**
 * `options` come last, so a caller can override the defaults, as the room's label does with
 * `overflow`.
 */
const label = (text: string, size: number, options: TextOptions) => new Text({ text, font: font(size), overflow: true, ...options });
