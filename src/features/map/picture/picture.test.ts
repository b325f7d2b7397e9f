/*
 * Checks the rules by which features are classified, labelled and clicked, and the arithmetic that
 * places logos and breaks names. No map is rendered: the tests call the functions directly, with
 * small features that hold just the fields in question.
 */
import { OrgMapLayerId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import type { MapFeatureModel } from '@repositories/map/map-feature.service';
import { type MapInteraction, primaryClickAction } from '@repositories/map/map-interaction';
import Feature from 'ol/Feature';
import { fromExtent } from 'ol/geom/Polygon';
import Icon from 'ol/style/Icon';
import type Style from 'ol/style/Style';
import { clickEvent } from '../click-event';
import type { MapFeatureData } from '../map-data';
import { detailOf, kindOf } from './feature-rules';
import { featureStyle } from './feature-styles';
import { logoGrid, nearestBox } from './logo-grid';
import type { LogoStyles } from './logo-styles';
import { wrapText } from './wrap-text';

const vendors = OrgVendorId.addCommonOrgId('expo', ['a', 'b']);
const rooms = OrgRoomId.addCommonOrgId('expo', ['stage']);
/**
 * One target layer here and two below: the hall with two is expected to show the text "2 floors".
 */
const toPlan: MapInteraction = { isClick: true, action: { type: 'SWITCH_LAYER', layers: [OrgMapLayerId.make('expo', 'hall')] } };
const toFloors: MapInteraction = {
  isClick: true,
  action: { type: 'SWITCH_LAYER', layers: OrgMapLayerId.addCommonOrgId('expo', ['ground', 'upper']) },
};
const toPage: MapInteraction = { isClick: true, action: { type: 'URL', url: 'https://example.test' } };
/**
 * Names the same vendors and rooms as the feature itself, so that the click and the content agree
 * unless a test passes other interactions.
 */
const toEntity = (content: Partial<MapFeatureModel>): MapInteraction => ({
  isClick: true,
  action: { type: 'ENTITY', vendors: content.vendors ?? [], rooms: content.rooms ?? [] },
});

/**
 * The cast hides that most of the model is absent, so code under test that reads a further field
 * gets undefined. The given fields are spread last and replace the defaults. An empty array makes
 * a feature that cannot be clicked.
 */
function feature(fields: Partial<MapFeatureModel>, type = 'Polygon', array: readonly MapInteraction[] = [toEntity(fields)]) {
  const interaction = { array, isClickable: !!array.length, primary: primaryClickAction(array) };
  return {
    feature: {
      vendors: [],
      rooms: [],
      polygonStyle: {},
      hoverStyle: {},
      geoJson: { geometry: { type } },
      interaction,
      ...fields,
    } as unknown as MapFeatureModel,
  };
}

test('a feature is drawn by what is in it, before what a click does', () => {
  // Rooms win over vendors when a feature has both.
  expect(kindOf(feature({ vendors, rooms }))).toBe('ROOM');
  expect(kindOf(feature({ vendors }, 'Polygon', [toPlan]))).toBe('BOOTH');
  // The link comes first in the list, yet the switch of layers decides.
  expect(kindOf(feature({}, 'Polygon', [toPage, toPlan]))).toBe('HALL');
  expect(kindOf(feature({}, 'Polygon', [toPage]))).toBe('INTERACTIVE');
  expect(kindOf(feature({}, 'Polygon', []))).toBe('EMPTY');
  // The type of the geometry outranks the vendors, which would otherwise make this a booth.
  expect(kindOf(feature({ vendors }, 'Point'))).toBe('POINT');
});

test('a click opens the exhibitor whose logo was hit, and else asks if there are several', () => {
  const shared = feature({ vendors });
  const [a, b] = vendors.map((orgVendorId) => ({ entityType: 'VENDOR', orgVendorId }));
  // The second vendor is passed on purpose: code that simply took the first would fail here.
  expect(clickEvent(shared, { orgVendorId: vendors[1]! })).toMatchObject({ type: 'FEATURE_INTERACT', entity: b });
  expect(clickEvent(shared)).toMatchObject({ type: 'SELECT_INTERACTION' });
  expect(clickEvent(feature({ vendors: vendors.slice(0, 1) }))).toMatchObject({ type: 'FEATURE_INTERACT', entity: a });
  expect(clickEvent(feature({ rooms }))).toMatchObject({ entity: { entityType: 'ROOM', orgRoomId: rooms[0] } });
  // With a link as its action, the event names no entity, although the feature has two vendors.
  expect(clickEvent(feature({ vendors }, 'Polygon', [toPage]))).not.toHaveProperty('entity');
});

test.each([
  [
    'the stand of a sponsor',
    { ...feature({ vendors, booth: 'B11' }), logos: 'SPONSOR', vendors: [{ name: 'Hushwheel' }] },
    ['B11', 'Hushwheel'],
  ],
  ['a hall', feature({ hall: 'Hall 1' }, 'Polygon', [toFloors]), ['Hall 1', '2 floors']],
])('%s keeps its texts if its picture does not load', (_, data, texts) => {
  // At resolution 1 this square covers 200 by 200 pixels, enough for both the picture and the
  // texts.
  const drawn = new Feature(fromExtent([0, 0, 200, 200]));
  // The empty object will do for LogoStyles, because neither case draws a list of logos.
  const styles = featureStyle(data as unknown as MapFeatureData, {} as LogoStyles)(drawn, 1) as Style[];
  expect(styles.some((it) => it.getImage() instanceof Icon)).toBe(true);
  // Counts only texts in styles that have no image of their own, since those do not depend on the
  // icon.
  expect(styles.filter((it) => !it.getImage()).flatMap((it) => it.getText()?.getText() ?? [])).toEqual(texts);
});

test('labels and logos appear when there is room for them', () => {
  const booth = [0, 0, 140, 70];
  // Resolution is metres per pixel, so the booth shrinks as it grows: 140 by 70 pixels at 1, 70 by
  // 35 at 2, and 28 by 14 at 5, the last step here with pictures.
  expect([0.5, 1, 2, 5, 6].map((resolution) => detailOf('BOOTH', resolution, booth))).toEqual([
    'LABELS',
    'LABELS',
    'PICTURES',
    'PICTURES',
    'SHAPE',
  ]);
  // The limit itself still counts: 70 by 35 pixels get labels, and slightly less does not.
  expect([2, 2.01].map((resolution) => detailOf('HALL', resolution, booth))).toEqual(['LABELS', 'SHAPE']);
});

describe('the logos of a booth', () => {
  const logo = { width: 200, height: 100 };

  test('keep their proportions, in the middle of their cells', () => {
    // The logo may take 80 by 40 of the cell, which it fills exactly at a scale of 0.4. Half of
    // what remains, 10 and 5, goes before it.
    expect(logoGrid([logo], { width: 100, height: 50 })).toEqual([{ x: 10, y: 5, width: 80, height: 40 }]);
    // A picture that reports no size is treated as a square, here 40 by 40, and starts at (100 -
    // 40) / 2 = 30.
    expect(logoGrid([{ width: 0, height: 0 }], { width: 100, height: 50 })).toEqual([{ x: 30, y: 5, width: 40, height: 40 }]);
  });

  test.each([
    ['a square', 90, ['45 15', '45 45', '45 75']],
    ['a wide booth', 96, ['16 45', '48 45', '80 45']],
  ])('are below each other in a square, and side by side in a wide booth: %s', (_, width, centers) => {
    // At 90 by 90 the cells are 90 by 30, with centres at heights 15, 45 and 75. At a width of 96
    // they are 32 by 90, with centres at 16, 48 and 80 across.
    const boxes = logoGrid([logo, logo, logo], { width, height: 90 });
    expect(boxes.map((box) => `${Math.round(box.x + box.width / 2)} ${Math.round(box.y + box.height / 2)}`)).toEqual(centers);
  });

  test('are hit by the nearest click, the first one of two', () => {
    const boxes = [0, 20].map((x) => ({ x, y: 0, width: 10, height: 10 }));
    expect(nearestBox(boxes, 25, 5)).toEqual({ index: 1, distance: 0 });
    // The point lies 5 from both boxes, so the lower index wins.
    expect(nearestBox(boxes, 15, 5)).toEqual({ index: 0, distance: 5 });
    // The gaps across and down are added, not measured diagonally: 2 + 3 = 5 to the second box,
    // against 8 + 3 = 11 to the first.
    expect(nearestBox(boxes, 18, 13)).toEqual({ index: 1, distance: 5 });
  });
});

test.each([
  ['Night shift table', 'Night shift\ntable'],
  ['Amberhaul Capital', 'Amberhaul\nCapital'],
  ['Sechzehn Zeichen', 'Sechzehn Zeichen'],
  ['Donaudampfschifffahrt AG', 'Donaudampfschiff\nfahrt AG'],
  ['', ''],
])('a name is broken between its words: %s', (name, lines) => {
  // A line holds up to 16 characters, spaces included. "Sechzehn Zeichen" has exactly 16 and stays
  // whole, while "Night shift table" has 17 and breaks. A longer word is cut after its 16th
  // letter, and its rest shares a line with the next word.
  expect(wrapText(name, 16)).toBe(lines);
});
