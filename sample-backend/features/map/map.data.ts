import type { Feature } from 'geojson';
import type { MapFeatureJson, MapInteractionJson, MapLayerJson, MapMarkerJson } from '../../../src/repositories/map/map.api';
import type { EntityRecord } from '../../records/entities';
import { Texts, texts } from '../../world/words';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import type { RoomId } from '../programme/rooms.data';
import { halls, LayerId, planOf, Rect } from './plan';

export type MapLayer = EntityRecord<Omit<MapLayerJson, 'name'>> & { readonly nameSource: Texts };
export type MapMarker = EntityRecord<Omit<MapMarkerJson, 'name'>> & { readonly nameSource: Texts };
export type MapFeature = EntityRecord<Omit<MapFeatureJson, 'name'>> & { readonly nameSource?: Texts };

const layerNames: Readonly<Record<LayerId, Texts>> = {
  ground: texts('Ground floor', 'Erdgeschoss'),
  upper: texts('Upper floor', 'Obergeschoss'),
  hall1: texts('Hall 1', 'Halle 1'),
  hall2: texts('Hall 2', 'Halle 2'),
};
const floors = ['ground', 'upper'];

export const mapLayers = Object.entries(planOf).map(([id, { x, y, width, height }]): MapLayer => {
  const [across, up] = [
    { min: x, max: x + width },
    { min: y, max: y + height },
  ];
  const nameSource = layerNames[id as LayerId];
  const order = floors.indexOf(id);
  return {
    ...{ id, orgId: 'expo', mapLayerId: id, mtime: 0, nameSource },
    floor: order < 0 ? null : { multiFloorId: 'grounds', name: String(order), order },
    layerType: 'IMAGE',
    coordinateSystem: 'PIXELS',
    url: `/sample/plans/${id}.svg`,
    ...{ xInit: across, yInit: up, xBound: across, yBound: up, rotation: 0 },
  };
});

export const mapMarkers = [
  { id: 'entrance', icon: 'door_open', color: '#0b6e75', nameSource: texts('Entrance', 'Eingang') },
  { id: 'coffee', icon: 'local_cafe', color: '#8a5a2b', nameSource: texts('Coffee', 'Kaffee') },
  { id: 'first-aid', icon: 'medical_services', color: '#2e8b57', nameSource: texts('First aid', 'Erste Hilfe') },
].map((marker): MapMarker => ({ ...marker, orgId: 'expo', mapMarkerId: marker.id, mtime: 0 }));

function feature(id: string, layers: readonly LayerId[], { x, y, width, height }: Rect, more: Partial<MapFeature> = {}): MapFeature {
  const corners = [
    [x, y],
    [x + width, y],
    [x + width, y + height],
    [x, y + height],
    [x, y],
  ];
  const geometry: Feature['geometry'] = width ? { type: 'Polygon', coordinates: [corners] } : { type: 'Point', coordinates: [x, y] };
  return {
    ...{ id, orgId: 'expo', mapFeatureId: id, mtime: 0 },
    layerRefs: layers.map((layerId) => ({ layerId, zoomLimit: 0 })),
    center: { x: x + width / 2, y: y + height / 2 },
    radius: Math.hypot(width, height) / 2,
    geoJson: { type: 'Feature', geometry, properties: {} },
    ...more,
  };
}

const onClick = (action: MapInteractionJson['action']) => ({ interactions: [{ gesture: 'CLICK', action }] });

function room(id: string, roomId: RoomId, layerId: LayerId, place: Rect): MapFeature {
  return feature(id, [layerId], place, { rooms: [roomId], ...onClick({ type: 'ENTITY', rooms: [roomId] }) });
}

const point = (id: string, x: number, y: number) => feature(id, ['ground'], { x, y, width: 0, height: 0 }, { marker: [id] });

const places: readonly MapFeature[] = [
  ...(['hall1', 'hall2'] as const).map((id) =>
    feature(id, ['ground'], halls[id], { nameSource: layerNames[id], ...onClick({ type: 'SWITCH_LAYER', layers: [id] }) }),
  ),
  room('stage', 'room0', 'ground', { x: 96, y: 6, width: 40, height: 10 }),
  room('forum', 'room2', 'upper', { x: 8, y: 6, width: 34, height: 10 }),
  room('aspen', 'room1', 'upper', { x: 46, y: 6, width: 24, height: 10 }),
  room('birch', 'room5', 'upper', { x: 74, y: 6, width: 16, height: 10 }),
  room('garden', 'room4', 'upper', { x: 94, y: 6, width: 58, height: 10 }),
  point('entrance', 80, 4),
  point('coffee', 30, 11),
  point('first-aid', 60, 11),
];

/** The rows of booths, by their letter: the halls that they are in, and their distance from the south wall. */
const rows = { A: ['hall1', 34], B: ['hall1', 10], C: ['hall2', 34], D: ['hall2', 10] } as const;

/** A booth is on the plan of its hall and on that of the grounds. Exhibitors can share one. */
export function makeMapFeatures(exhibitors: readonly Exhibitor[]): readonly MapFeature[] {
  const booths = Object.entries(rows).flatMap(([letter, [hall, distance]]) => {
    const numbers = [...new Set(exhibitors.flatMap(({ booth }) => (booth?.startsWith(letter) ? booth : [])))].sort();
    const { x, y, width } = halls[hall];
    const step = (width - 4) / numbers.length;
    return numbers.map((booth, i) => {
      const vendors = exhibitors.filter((it) => it.booth === booth).map(({ vendorId }) => vendorId);
      const place = { x: x + 2 + i * step, y: y + distance, width: step * 0.9, height: 10 };
      return feature(`booth-${booth}`, [hall, 'ground'], place, {
        ...{ nameSource: texts(booth, booth), hall: hall.slice(-1), booth, vendors },
        ...onClick({ type: 'ENTITY', vendors }),
      });
    });
  });
  const testDrives = feature(
    'test-drives',
    ['ground'],
    { x: 77, y: 34, width: 6, height: 30 },
    {
      ...{ nameSource: texts('Test drives between the halls', 'Probefahrten zwischen den Hallen'), vendors: ['exhibitor0'] },
      ...onClick({ type: 'ENTITY', vendors: ['exhibitor0'] }),
    },
  );
  return [...places, ...booths, testDrives];
}
