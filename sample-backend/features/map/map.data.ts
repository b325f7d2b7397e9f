/*
 * Makes the sample map of the event expo: a layer for each plan and one for the surroundings, and
 * the features that lie on them. Places are written in metres, and feature turns them into
 * longitude and latitude, with toPlan for the plans and toSite for the surroundings. room, point,
 * sign and booth all build on it and add what a click does. The layers and the fixed places are
 * made once on loading, while makeMapFeatures works out the booths from the exhibitors it is
 * given.
 */
import type { Feature, Position } from 'geojson';
import type { MapFeatureJson, MapInteractionJson, MapLayerJson, PolygonStyleJson } from '../../../src/repositories/map/map.api';
import { toDegrees } from '../../../src/repositories/map/plan-coordinates';
import type { EntityRecord } from '../../records/entities';
import { type Texts, texts } from '../../world/words';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import type { RoomId } from '../programme/rooms.data';
import { boothArea, grounds, halls, placeBooths, type PlanId, planOf, type Rect, SCALE } from './plan';
import { site, siteStart, toSite } from './site';

/**
 * The name is kept in its languages as nameSource instead of as one finished text.
 */
export type MapLayer = EntityRecord<Omit<MapLayerJson, 'name'>> & { readonly nameSource: Texts };
export type MapFeature = EntityRecord<Omit<MapFeatureJson, 'name' | 'hall'>> & {
  readonly nameSource?: Texts;
  readonly hall?: string;
  readonly hallSource?: Texts;
};

type LayerId = PlanId | 'site';

const layerNames: Readonly<Record<LayerId, Texts>> = {
  ground: texts('Ground floor', 'Erdgeschoss'),
  upper: texts('Upper floor', 'Obergeschoss'),
  hall1: texts('Hall 1', 'Halle 1'),
  hall2: texts('Hall 2', 'Halle 2'),
  site: texts('Getting here', 'Anreise'),
};
/**
 * The position is the order of the floor: 0 for ground, 1 for upper.
 */
const floors = ['ground', 'upper'];

function layer(id: LayerId, fields: Pick<MapLayer, 'layerType' | 'coordinateSystem' | 'url' | 'xInit' | 'yInit'>): MapLayer {
  const { xInit, yInit } = fields;
  // Halls and surroundings are not in the list and get -1, hence no floor. The test has to be for
  // less than 0, because 0 is the ground floor.
  const order = floors.indexOf(id);
  return {
    ...{ id, orgId: 'expo', mapLayerId: id, mtime: 0, nameSource: layerNames[id] },
    floor: order < 0 ? null : { multiFloorId: 'centre', name: String(order), order },
    ...{ ...fields, xBound: xInit, yBound: yInit, rotation: 0 },
  };
}

/**
 * The ranges are in pixels. hall1 with its margin begins at x 3 and is 76 metres wide, so xInit
 * runs from 30 to 790.
 */
function planLayer(id: PlanId): MapLayer {
  const { x, y, width, height } = planOf[id];
  return layer(id, {
    ...{ layerType: 'IMAGE', coordinateSystem: 'PIXELS', url: `/sample/plans/${id}.svg` },
    xInit: { min: x * SCALE, max: (x + width) * SCALE },
    yInit: { min: y * SCALE, max: (y + height) * SCALE },
  });
}

function siteLayer(): MapLayer {
  // Two opposite corners are enough: the south-western one gives both minimums, the north-eastern
  // one both maximums.
  const ranges = ({ x, y, width, height }: Rect) => {
    const [[west = 0, south = 0], [east = 0, north = 0]] = [toSite(x, y), toSite(x + width, y + height)];
    return { x: { min: west, max: east }, y: { min: south, max: north } };
  };
  const [whole, start] = [ranges(site), ranges(siteStart)];
  const made = layer('site', { layerType: 'TILE', coordinateSystem: 'EPSG_3857', xInit: start.x, yInit: start.y });
  // layer has set the bounds to the first view. Here they are widened to the whole site, so that
  // one can move beyond what is shown at first.
  return { ...made, xBound: whole.x, yBound: whole.y };
}

/**
 * The order is that in which the layers are listed: ground, upper, hall1, hall2, site.
 */
export const mapLayers = [...Object.keys(planOf).map((id) => planLayer(id as PlanId)), siteLayer()];

/**
 * Keyed by the id of the feature, by which point looks them up.
 */
const pointNames: Readonly<Record<string, Texts>> = {
  entrance: texts('Entrance', 'Eingang'),
  coffee: texts('Coffee', 'Kaffee'),
  'first-aid': texts('First aid', 'Erste Hilfe'),
  tram: texts('Tram 4, Exhibition Centre', 'Linie 4, Messe'),
  parking: texts('Car park', 'Parkplatz'),
};

/** A place in metres of the exhibition centre, as longitude and latitude on a plan. */
function toPlan(x: number, y: number): Position {
  // Plans have no place on earth, but their shapes are stored in degrees as well. The search turns
  // them back into pixels with toPixels before it compares.
  const degrees = toDegrees({ x: x * SCALE, y: y * SCALE });
  return [degrees.x, degrees.y];
}

/** The places are in metres of the exhibition centre. One without a size is a point. */
function feature(id: string, layers: readonly LayerId[], { x, y, width, height }: Rect, more: Partial<MapFeature> = {}): MapFeature {
  // The first layer decides for all of them, so a feature must not be on the site and on a plan at
  // once. Plans can share one, since they all measure from the same corner.
  const toMap = layers[0] === 'site' ? toSite : toPlan;
  const [from, to, [centerX = 0, centerY = 0]] = [toMap(x, y), toMap(x + width, y + height), toMap(x + width / 2, y + height / 2)];
  const [[west = 0, south = 0], [east = 0, north = 0]] = [from, to];
  // South-west, south-east, north-east, north-west, and the first again: a GeoJSON ring has to be
  // closed.
  const corners = [from, [east, south], to, [west, north], from];
  // A width of 0 makes a point, whatever the height. Its corner is then also its centre if the
  // height is 0 too.
  const geometry: Feature['geometry'] = width ? { type: 'Polygon', coordinates: [corners] } : { type: 'Point', coordinates: from };
  // The radius is half the diagonal, in degrees like the centre. more comes last, so it can
  // replace any of these fields.
  return {
    ...{ id, orgId: 'expo', mapFeatureId: id, mtime: 0 },
    layerRefs: layers.map((layerId) => ({ layerId, zoomLimit: 0 })),
    center: { x: centerX, y: centerY },
    radius: Math.hypot(east - west, north - south) / 2,
    geoJson: { type: 'Feature', geometry, properties: {} },
    ...more,
  };
}

const onClick = (action: MapInteractionJson['action']) => ({ interactions: [{ gesture: 'CLICK', action }] });
const roomStyle: PolygonStyleJson = { fillColor: '#5b4a8a', borderColor: '#43366b', borderWidth: 1, isFillLight: false };
const hallStyle: PolygonStyleJson = { fillColor: '#3a6f96', borderColor: '#2c5775', borderWidth: 1, isFillLight: false };

function room(id: string, roomId: RoomId, layerId: LayerId, place: Rect): MapFeature {
  // The room is named twice: rooms is what a query by roomId compares, and the action is what a
  // click opens.
  return feature(id, [layerId], place, { rooms: [roomId], polygonStyle: roomStyle, ...onClick({ type: 'ENTITY', rooms: [roomId] }) });
}

const point = (id: string, layerId: LayerId, x: number, y: number, more: Partial<MapFeature> = {}) =>
  feature(id, [layerId], { x, y, width: 0, height: 0 }, { nameSource: pointNames[id], ...more });

/** A sign that leads to another layer. */
function sign(id: LayerId, layers: readonly LayerId[], place: Rect): MapFeature {
  // The id is that of the layer it leads to, which also gives the sign its name.
  const names = { nameSource: layerNames[id], hallSource: layerNames[id], polygonStyle: hallStyle };
  return feature(id, layers, place, { ...names, ...onClick({ type: 'SWITCH_LAYER', layers: [id] }) });
}

/** Each hall has one along its northern wall, to its own plan. */
const hallSigns = (['hall1', 'hall2'] as const).map((id) => {
  const { x, y, width, height } = halls[id];
  // For hall1 that is x 6 + 35 - 12 = 29 and y 22 + 54 - 5 = 71, so the sign is centred and ends a
  // metre before the wall at 76. The northern booths reach no further than 69.
  return sign(id, ['ground', 'upper'], { x: x + width / 2 - 12, y: y + height - 5, width: 24, height: 4 });
});

const places: readonly MapFeature[] = [
  ...hallSigns,
  // Outside the entrance.
  sign('site', ['ground'], { x: 107, y: 0.2, width: 24, height: 3.4 }),
  room('stage', 'room0', 'ground', { x: 60, y: 6, width: 40, height: 10 }),
  room('garden', 'room4', 'ground', { x: 8, y: 6, width: 24, height: 10 }),
  room('forum', 'room2', 'upper', { x: 8, y: 6, width: 40, height: 10 }),
  room('aspen', 'room1', 'upper', { x: 54, y: 6, width: 26, height: 10 }),
  room('birch', 'room5', 'upper', { x: 86, y: 6, width: 20, height: 10 }),
  point('entrance', 'ground', 119, 9),
  point('coffee', 'ground', 42, 14),
  point('first-aid', 'ground', 50, 8),
  // The way there. The exhibition centre leads back to its plans.
  feature('centre', ['site'], grounds, {
    ...{ nameSource: texts('Exhibition centre', 'Messe'), hallSource: texts('Exhibition centre', 'Messe'), polygonStyle: hallStyle },
    ...onClick({ type: 'SWITCH_LAYER', layers: ['ground', 'upper'] }),
  }),
  room('yard', 'room6', 'site', { x: 98, y: 96, width: 56, height: 66 }),
  point('tram', 'site', 70, -46),
  point('parking', 'site', -72, 124, onClick({ type: 'URL', url: '/sample/directions' })),
];

/** Exhibitors can share a booth. */
function booth(name: string, vendors: readonly string[], layers: readonly LayerId[], place: Rect, hall?: string): MapFeature {
  // The prefix keeps the ids of booths apart from those of the other places.
  return feature(`booth-${name}`, layers, place, {
    ...{ nameSource: texts(name, name), hall, booth: name, vendors },
    ...onClick({ type: 'ENTITY', vendors }),
  });
}

/** Stands in the open, behind the halls. The first is for three. */
const outside = [['exhibitor2', 'exhibitor3', 'exhibitor5'], ['exhibitor6'], ['exhibitor8'], ['exhibitor9']];

/** The rows of booths, by their letter: the hall that they are in, and the half of it. */
const rows = { A: ['hall1', 'NORTH'], B: ['hall1', 'SOUTH'], C: ['hall2', 'NORTH'], D: ['hall2', 'SOUTH'] } as const;

/** A booth is on the plan of its hall and on that of the ground floor. */
export function makeMapFeatures(exhibitors: readonly Exhibitor[]): readonly MapFeature[] {
  const byBooth = new Map<string, string[]>();
  // Exhibitors without a booth are left out; those with the same one are gathered under it, in
  // their given order.
  for (const { booth, vendorId } of exhibitors) if (booth) byBooth.set(booth, [...(byBooth.get(booth) ?? []), vendorId]);
  const booths = Object.entries(rows).flatMap(([letter, [hall, half]]) => {
    // Sorted as text, which follows the numbers as long as they have equally many digits.
    const numbers = [...byBooth.keys()].filter((booth) => booth.startsWith(letter)).sort();
    // One or two exhibitors give a share of 1, three give 1.5, and four or more give 2, so a
    // crowded booth is at most twice as wide as a small one.
    const shares = numbers.map((booth) => Math.min(Math.max(1, byBooth.get(booth)!.length / 2), 2));
    const spots = placeBooths(boothArea(hall, half), shares);
    // placeBooths returns one place for each share in the same order, so the index joins name and
    // place. The last character of hall1 gives the hall as 1.
    return numbers.map((name, i) => booth(name, byBooth.get(name)!, [hall, 'ground'], spots[i]!, hall.slice(-1)));
  });
  const stands = outside.map((vendors, i) => {
    // Two columns 44 metres apart and rows 40 apart, going south: (6, 136), (50, 136), (6, 96),
    // (50, 96). The second column ends at x 84, before the yard's room at 98.
    const place = { x: 6 + (i % 2) * 44, y: 136 - Math.floor(i / 2) * 40, width: 34, height: 26 };
    return booth(`Y${i + 1}`, vendors, ['site'], place);
  });
  // Lies in the gap between the halls, which runs from x 76 to 84, with a metre free on either
  // side.
  const testDrives = feature(
    'test-drives',
    ['ground'],
    { x: 77, y: 34, width: 6, height: 30 },
    {
      ...{ nameSource: texts('Test drives between the halls', 'Probefahrten zwischen den Hallen'), vendors: ['exhibitor0'] },
      ...onClick({ type: 'ENTITY', vendors: ['exhibitor0'] }),
    },
  );
  return [...places, ...booths, testDrives, ...stands];
}
