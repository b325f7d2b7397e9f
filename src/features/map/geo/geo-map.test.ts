/*
 * Checks the parts of the map that work without a map: what a feature's label, icon and colours
 * are, which zoom the camera takes, and which requests carry the token. The feature tests build
 * reduced model objects and look at the properties that the style's layers would read. The camera
 * and token tests pass plain numbers and addresses.
 */
import { MapFeatureClickActionType } from '@repositories/map/map-interaction';
import type { MapFeatureData } from '../map-data';
import { flyToZoom, minZoom, widen } from './geo-camera';
import { polygonOf, symbolOf } from './geo-features';
import { withToken } from './map-style';

const square = { type: 'Polygon', coordinates: [[[0, 0], [2, 0], [2, 2], [0, 0]]] }; // prettier-ignore
const point = { type: 'Point', coordinates: [1, 1] };
const named = (...names: string[]) => names.map((name) => ({ name }));
const logo = (src: string) => ({ picture: { src } });

function feature(
  action: keyof typeof MapFeatureClickActionType,
  more: object = {},
  geometry: object = square,
  properties: object = {},
): MapFeatureData {
  // Holds just the fields that these tests need; the cast below hides the rest from the compiler,
  // so code that starts to read another field gets undefined here.
  const model = {
    ...{ orgMapFeatureId: { mapFeatureId: 'f' }, name: 'Name', hall: 'Hall 1', center: { x: 1, y: 1 } },
    ...{ polygonStyle: {}, hoverStyle: {}, interaction: { primary: MapFeatureClickActionType[action] }, geoJson: { geometry, properties } },
  };
  // `more` comes last, so that it can replace the empty rooms and vendors.
  return { feature: model, rooms: [], vendors: [], isActive: false, isHover: false, ...more } as unknown as MapFeatureData;
}

describe('labels and icons of features', () => {
  // Two logos count as none, so the three exhibitors become text: the first name, and 3 - 1 = 2
  // more.
  it.each([
    ['the only exhibitor', feature('VENDOR', { vendors: named('A') }), { label: 'A', icon: '' }],
    ['its logo instead', feature('VENDOR', { vendors: named('A'), logos: [logo('a.png')] }), { label: '', icon: 'a.png' }],
    [
      'the first of several exhibitors, and no logo',
      feature('VENDOR', { vendors: named('A', 'B', 'C'), logos: [logo('a.png'), logo('b.png')] }),
      { label: 'A + 2 more', icon: '' },
    ],
    ['the only room', feature('ROOM', { rooms: named('Aspen') }), { label: 'Aspen', icon: '' }],
    ['the place of several rooms', feature('ROOM', { rooms: named('Aspen', 'Birch') }), { label: 'Name', icon: '' }],
    ['the hall', feature('SWITCH_LAYER'), { label: 'Hall 1', icon: '' }],
    ['a point with a stage', feature('ROOM', {}, point), { label: 'Name', icon: 'icon-stage' }],
    ['a point with its own icon', feature('ROOM', {}, point, { 'icon-image': 'tram' }), { label: 'Name', icon: 'tram' }],
  ])('shows %s', (_, data, look) => expect(symbolOf(data)?.properties).toMatchObject(look));

  // The label is empty for these actions, and a polygon gets no icon from its action, so no symbol
  // is made at all.
  it.each(['URL', 'NONE'] as const)('shows nothing on a polygon with the action %s', (action) =>
    expect(symbolOf(feature(action))).toBeUndefined(),
  );
});

it('colours polygons by their action, unless they have colours of their own', () => {
  expect(polygonOf(feature('URL'))?.properties).toMatchObject({ fillColor: '#7e7fba', outlineColor: '#656695' });
  const own = feature('VENDOR');
  Object.assign(own.feature, { polygonStyle: { fillColor: '#123456' } });
  // Own colours replace the defaults one by one: the outline is still that of a VENDOR.
  expect(polygonOf(own)?.properties).toMatchObject({ fillColor: '#123456', outlineColor: '#cccccc' });
  expect(polygonOf(feature('ROOM', {}, point))).toBeUndefined();
});

describe('the camera', () => {
  // With a layer at 15 and a feature at 18, zooms from 15 to 18 are kept. A feature at 22 is
  // capped at 18, and a missing `featureFit` counts as 17.
  it.each([
    ['the whole feature, when the user asked for it', { featureFit: 17.5, current: 12, adjustCamera: true }, 17.5],
    ['no more than is useful of a tiny feature', { featureFit: 22, current: 12, adjustCamera: true }, 18],
    ['a point from near', { current: 12, adjustCamera: true }, 17],
    ['what it shows, if that is neither too near nor too far', { featureFit: 18, current: 16, adjustCamera: false }, undefined],
    ['at least the layer', { featureFit: 18, current: 12, adjustCamera: false }, 15],
    ['at most the feature', { featureFit: 18, current: 20, adjustCamera: false }, 18],
  ])('shows %s', (_, zooms, zoom) => expect(flyToZoom({ layerFit: 15, ...zooms })).toBe(zoom));

  it('shows features from zoom 13 on, or from where all of them fit', () => {
    expect([minZoom(15), minZoom(11), minZoom(undefined)]).toEqual([13, 11, 0]);
  });

  // A fifth of the width of 10 is 2, so 1 on each side; a fifth of the height of 20 is 4, so 2 on
  // each side.
  it('leaves space around what a layer shows at first', () => expect(widen([0, 0, 10, 20], 0.2)).toEqual([-1, -2, 11, 22]));
});

it("gives the token to the style's own server only", () => {
  const style = { url: 'https://maps.test/style.json?v=1', token: 's3cret' };
  expect(withToken('https://maps.test/tiles/1/2/3.pbf?v=1', style)).toBe('https://maps.test/tiles/1/2/3.pbf?v=1&access_token=s3cret');
  // The host merely begins alike. Whole origins are compared, not the beginnings of addresses.
  expect(withToken('https://maps.test.evil/1.png', style)).toBe('https://maps.test.evil/1.png');
  // Without a token the address comes back as it was, still relative.
  expect(withToken('/sample/1.png', { url: '/sample/style.json', token: '' })).toBe('/sample/1.png');
});
