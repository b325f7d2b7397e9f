/*
 * Checks the map as different people see it: an exhibitor's booth by query and by position, the
 * whole map while it is being prepared, and a booth with an exhibitor who is not published.
 * Settings are changed through backend.control, and the same question is then asked by a visitor
 * or exhibitor's guest and by an organiser.
 */
import { mapLayerApi, mapSearchApi } from '../../../src/repositories/map/map.api';
import { toPixels } from '../../../src/repositories/map/plan-coordinates';
import { vendorApi } from '../../../src/repositories/vendor/vendor.api';
import { expect, test, visitor } from '../../fixtures';

const orgId = 'expo';
const byPage = { orgId, limit: 50, cursor: null };

test('the map shows the booth that the page of its exhibitor names', async ({ backend }) => {
  const ben = await backend.as('ben');
  const exhibitors = await backend.post(vendorApi.read, { orgId, vendorIdList: ['exhibitor0'] }, ben);
  expect(exhibitors).toMatchObject({
    vendorById: { exhibitor0: { model: { mapRef: { mapLayerId: 'hall1', layerName: 'Halle 1', featureName: 'A10', count: 2 } } } },
  });

  const booths = await backend.post(mapSearchApi.query, { ...byPage, vendorId: 'exhibitor1' }, ben);
  // The booth is on two layers but is listed once. The list has to match in length, so a second
  // entry would fail.
  expect(booths).toMatchObject({ mapFeatures: [{ name: 'B11', vendors: ['exhibitor1', 'exhibitor21'] }], more: false });

  // The centre comes in degrees, while a search on a plan expects pixels.
  const center = toPixels((booths.success && booths.mapFeatures[0]?.center) || { x: 0, y: 0 });
  // Two pixels each way, which at 10 pixels to the metre is a square of 20 centimetres inside the
  // booth.
  const around = { x: { min: center.x - 1, max: center.x + 1 }, y: { min: center.y - 1, max: center.y + 1 }, zoom: 3 };
  const search = (mapLayerId: string) => backend.post(mapSearchApi.search, { ...byPage, ...around, mapLayerId }, ben);
  expect(await search('hall1')).toMatchObject({ mapFeatures: [{ mapFeatureId: 'booth-B11' }] });
  // Same spot, other plan: the booth does not refer to hall2, so its position alone must not find
  // it.
  expect(await search('hall2')).toMatchObject({ mapFeatures: [] });
});

test('a map in preparation is for organisers only', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  const list = (reader: Readonly<Record<string, string>>) => backend.post(mapLayerApi.list, { orgId }, reader);
  // An empty object matches any layer, so the hall plans only have to be there, in the third and
  // fourth place.
  expect(await list(visitor)).toMatchObject({
    mapLayers: [{ name: 'Ground floor' }, { name: 'Upper floor' }, {}, {}, { name: 'Getting here' }],
  });
  await backend.control('change', { kind: 'event', id: orgId, fields: { mapConfig: { availability: 'ADMIN' } } });
  expect(await list(anna)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await list(olga)).toMatchObject({ success: true });
});

test('a booth does not tell who will be there before its exhibitor is published', async ({ backend }) => {
  const [anna, olga] = [await backend.as('anna'), await backend.as('olga')];
  const vendorId = 'exhibitor1';
  // Asks for exhibitor21, who shares the booth and stays published, so both readers still find it.
  const booths = (reader: Readonly<Record<string, string>>) =>
    backend.post(mapSearchApi.query, { ...byPage, vendorId: 'exhibitor21' }, reader);
  await backend.control('change', { kind: 'exhibitor', id: vendorId, fields: { isPublished: false } });
  // Searches the whole reply as text, because the id could stand in the vendors as well as in the
  // action of a click.
  expect(JSON.stringify(await booths(olga))).toContain(`"${vendorId}"`);
  expect(JSON.stringify(await booths(anna))).not.toContain(`"${vendorId}"`);
  // Asking for the hidden exhibitor directly must not give the booth away either.
  expect(await backend.post(mapSearchApi.query, { ...byPage, vendorId }, anna)).toMatchObject({ mapFeatures: [] });
});
