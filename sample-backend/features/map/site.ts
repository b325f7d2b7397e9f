import type { Position } from 'geojson';
import type { Rect } from './plan';

/** The south-western corner of the exhibition centre on the geographic map. */
const origin = { longitude: 8.7512, latitude: 53.1049 };

/** Metres from that corner, as longitude and latitude. */
export function toSite(x: number, y: number): Position {
  return [origin.longitude + x / (111_320 * Math.cos((origin.latitude * Math.PI) / 180)), origin.latitude + y / 111_132];
}

/** What the geographic map shows, in metres from that corner. */
export const site: Rect = { x: -220, y: -170, width: 600, height: 420 };

const polygon = (color: string, ...points: readonly (readonly [number, number])[]) => ({
  type: 'Feature' as const,
  properties: { color },
  geometry: { type: 'Polygon' as const, coordinates: [[...points, points[0]!].map(([x, y]) => toSite(x, y))] },
});

const street = (width: number, ...points: readonly (readonly [number, number])[]) => ({
  type: 'Feature' as const,
  properties: { width },
  geometry: { type: 'LineString' as const, coordinates: points.map(([x, y]) => toSite(x, y)) },
});

const block = (x: number, y: number, width: number, height: number) =>
  polygon('#e2dfd8', [x, y], [x + width, y], [x + width, y + height], [x, y + height]);

const areas = [
  polygon('#a9cfe3', [-3000, -3000], [3000, -3000], [3000, -95], [420, -88], [180, -104], [-60, -92], [-400, -120], [-3000, -110]),
  polygon('#d3e4cb', [-190, 110], [-30, 104], [-24, 236], [-60, 300], [-210, 280]),
  polygon('#d3e4cb', [182, -72], [330, -62], [330, -20], [182, -24]),
  ...[block(-180, -40, 60, 44), block(-104, -40, 70, 36), block(-180, 24, 48, 60), block(-116, 24, 84, 50)],
  ...[block(196, 8, 74, 40), block(286, 8, 60, 40), block(196, 70, 46, 84), block(260, 70, 90, 50), block(260, 138, 90, 60)],
];
const streets = [
  street(14, [-3000, -66], [-60, -58], [180, -56], [420, -40], [3000, 60]),
  street(9, [-14, -58], [-14, 96], [-20, 420], [-60, 3000]),
  street(9, [176, -56], [176, 96], [180, 3000]),
  street(9, [-3000, 96], [-14, 96], [176, 96], [3000, 130]),
  street(6, [-190, 12], [-14, 12]),
  street(6, [176, 58], [360, 58]),
  street(6, [250, 58], [250, 210]),
];

const collection = <F>(features: readonly F[]) => ({ type: 'geojson', data: { type: 'FeatureCollection', features } });

/** The style of the geographic map: water, parks, houses and streets around the exhibition centre. It needs nothing from elsewhere. */
export const siteStyle = {
  version: 8,
  name: 'Sample grounds',
  sources: { areas: collection(areas), streets: collection(streets) },
  layers: [
    { id: 'land', type: 'background', paint: { 'background-color': '#f3f0ea' } },
    { id: 'areas', type: 'fill', source: 'areas', paint: { 'fill-color': ['get', 'color'] } },
    ...(['#d8d3c7', '#ffffff'] as const).map((color, i) => ({
      id: `streets-${i}`,
      type: 'line',
      source: 'streets',
      layout: { 'line-cap': 'round', 'line-join': 'round' },
      // At zoom 17, a pixel is about 0.7 metres here.
      paint: {
        'line-color': color,
        'line-width': [
          'interpolate',
          ['exponential', 2],
          ['zoom'],
          12,
          ['/', ['get', 'width'], 24],
          20,
          ['*', ['get', 'width'], i ? 10 : 11.5],
        ],
      },
    })),
  ],
};
