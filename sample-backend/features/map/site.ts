/*
 * Describes the surroundings of the exhibition centre as a map style that carries its own data.
 * Everything is written in metres from one corner, and toSite turns it into longitude and
 * latitude. area, block and way make the GeoJSON features, source wraps them, and siteStyle stacks
 * them from the land up to the names. Streets are drawn twice, first a little wider as kerbs and
 * then in white, so that an edge is left on both sides.
 */
import type { Position } from 'geojson';
import type { Rect } from './plan';

/** The south-western corner of the exhibition centre on the geographic map. */
const origin = { longitude: 8.7512, latitude: 53.1049 };

/** Metres from that corner, as longitude and latitude. */
export function toSite(x: number, y: number): Position {
  // A degree of longitude gets shorter away from the equator: here it is about 66,800 metres, so
  // the 160 metres of the centre are about 0.0024 degrees. The cosine is taken once, at the
  // corner, which keeps straight lines straight and is accurate enough for a small area.
  return [origin.longitude + x / (111_320 * Math.cos((origin.latitude * Math.PI) / 180)), origin.latitude + y / 111_132];
}

/** The whole geographic map, and what it shows at first, in metres from that corner. */
export const site: Rect = { x: -190, y: -120, width: 540, height: 330 };
/**
 * Has to lie inside site, since that gives the bounds of the layer: x from -34 to 186 is within
 * -190 to 350, y from -70 to 186 within -120 to 210.
 */
export const siteStart: Rect = { x: -34, y: -70, width: 220, height: 256 };

/** Beyond what anybody looks at. */
const FAR = 30_000;

type Line = readonly (readonly [number, number])[];

/**
 * Callers name each corner once; the first is repeated here to close the ring. The outer brackets
 * are there because a polygon is a list of rings, of which this has one.
 */
const area = (color: string, ...line: Line) => ({
  type: 'Feature' as const,
  properties: { color },
  geometry: { type: 'Polygon' as const, coordinates: [[...line, line[0]!].map(([x, y]) => toSite(x, y))] },
});

/**
 * The width is in metres and stays a property, from which the style works out the pixels. At zoom
 * 20 it is multiplied by 10, so a street of 13 becomes 130 pixels wide.
 */
const way = (name: string, width: number, ...line: Line) => ({
  type: 'Feature' as const,
  properties: { name, width },
  geometry: { type: 'LineString' as const, coordinates: line.map(([x, y]) => toSite(x, y)) },
});

/**
 * x and y are the south-western corner, as in a Rect.
 */
const block = (x: number, y: number, width: number, height: number) =>
  area('#e0dbd0', [x, y], [x + width, y], [x + width, y + height], [x, y + height]);

const park = '#cfe3c6';
/**
 * Water comes first and the yard after the parks, as later areas cover earlier ones. The car park
 * and the yard have to fit the places that the map data puts there: the parking point at (-72,
 * 124) and the stands from y 96 to 162.
 */
const areas = [
  area(
    '#a9cfe3',
    [-FAR, -900],
    [-900, -420],
    [700, -380],
    [FAR, 600],
    [FAR, 900],
    [420, -84],
    [180, -100],
    [-60, -90],
    [-400, -118],
    [-FAR, -500],
  ),
  area(park, [-180, 148], [-28, 142], [-30, 236], [-60, 300], [-210, 280]),
  area(park, [190, -88], [420, -76], [420, -52], [190, -68]),
  area('#dcd9d2', [-120, 108], [-24, 106], [-24, 136], [-120, 138]), // the car park
  area('#e9e2d0', [-4, 84], [166, 84], [166, 182], [-4, 182]), // the yard behind the halls
  ...[block(-180, -40, 60, 40), block(-104, -40, 34, 40), block(-60, -40, 38, 36), block(-180, 24, 48, 60), block(-116, 24, 40, 22)],
  ...[block(-116, 54, 88, 32), block(-62, 24, 34, 22), block(190, -36, 56, 30), block(262, -30, 80, 28), block(190, 12, 50, 34)],
  ...[block(262, 14, 34, 34), block(306, 14, 44, 34), block(190, 70, 46, 30), block(190, 116, 46, 74), block(262, 70, 36, 34)],
  ...[block(310, 70, 40, 34), block(262, 126, 88, 30), block(262, 166, 40, 40), block(-4, 206, 60, 44), block(72, 206, 94, 30)],
];
/**
 * Zollstraße is in two parts because the exhibition grounds interrupt it between x -14 and 176.
 */
const ways = [
  way('Uferstraße', 13, [-FAR, -66], [-60, -58], [180, -56], [420, -40], [FAR, 1300]),
  way('Speicherallee', 9, [-14, -58], [-14, 96], [-20, 420], [-60, FAR]),
  way('Kranweg', 9, [176, -56], [176, 96], [180, FAR]),
  way('Zollstraße', 9, [-FAR, 90], [-190, 97], [-14, 97]),
  way('Zollstraße', 9, [176, 110], [420, 116], [FAR, 1600]),
  way('Packhof', 6, [-190, 12], [-14, 12]),
  way('Lotsengang', 6, [176, 58], [360, 58]),
  way('', 6, [250, -42], [250, 210]),
  way('', 8, [-14, 194], [180, 194]),
];
/**
 * Only a point to hang the name on. The water itself is the first of the areas, and the point lies
 * within it.
 */
const river = { type: 'Feature', properties: { name: 'Hafenfluss' }, geometry: { type: 'Point', coordinates: toSite(80, -112) } };

/**
 * Takes features one by one, so that a single one such as the river becomes a collection too.
 */
const source = <F>(...features: readonly F[]) => ({ type: 'geojson', data: { type: 'FeatureCollection', features } });

/** At zoom 17, a pixel is about 0.7 metres here. */
const metres = (factor: number) => [
  ...['interpolate', ['exponential', 2], ['zoom']],
  ...[12, ['*', ['get', 'width'], factor / 24], 20, ['*', ['get', 'width'], factor * 10]],
];

/**
 * The text is the name property of each feature, so whatever source is given here has to set one.
 * Labels appear from zoom 15 on, and the pale halo keeps them readable across edges and colours.
 */
const names = (id: string, from: string, placement: string, size: number, color: string) => ({
  ...{ id, type: 'symbol', source: from, minzoom: 15 },
  layout: {
    ...{ 'symbol-placement': placement, 'symbol-spacing': 400, 'text-field': ['get', 'name'] },
    ...{ 'text-font': ['Figtree Variable', 'sans-serif'], 'text-size': size, 'text-letter-spacing': 0.03 },
  },
  paint: { 'text-color': color, 'text-halo-color': 'rgba(255, 255, 255, 0.8)', 'text-halo-width': 1 },
});

/** The style of the geographic map: water, parks, houses and streets around the exhibition centre. It needs nothing from elsewhere. */
export const siteStyle = {
  version: 8,
  name: 'Sample grounds',
  sources: { areas: source(...areas), ways: source(...ways), river: source(river) },
  layers: [
    { id: 'land', type: 'background', paint: { 'background-color': '#f3f0ea' } },
    { id: 'areas', type: 'fill', source: 'areas', paint: { 'fill-color': ['get', 'color'] } },
    ...[
      { id: 'kerbs', color: '#d8d3c7', factor: 1.15 },
      { id: 'ways', color: '#ffffff', factor: 1 },
    ].map(({ id, color, factor }) => ({
      ...{ id, type: 'line', source: 'ways', layout: { 'line-cap': 'round', 'line-join': 'round' } },
      paint: { 'line-color': color, 'line-width': metres(factor) },
    })),
    names('way-names', 'ways', 'line', 11, '#7d776a'),
    names('river-name', 'river', 'point', 14, '#4d7f99'),
  ],
};
