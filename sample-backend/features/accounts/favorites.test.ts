import { favoriteApi, noChanges } from '../../../src/repositories/favorite/favorite.api';
import { favoriteRecordApi } from '../../../src/repositories/favorite/favorite-record.api';
import { expect, test } from '../../fixtures';

test('a favourite is found again on another browser, and by nobody else', async ({ backend }) => {
  const [here, ben, nina] = await Promise.all(['anna', 'ben', 'nina'].map((name) => backend.as(name)));
  const read = (headers: Record<string, string>, cursor: string | null = null) =>
    backend.post(favoriteApi.read, { orgId: 'expo', limit: 10, cursor }, headers);

  const change = { ...noChanges, addProducts: [['tools', 'crane'] as const], removeVendors: ['exhibitor0'] };
  expect(await backend.post(favoriteApi.update, { orgId: 'expo', limit: 1, ...change }, here)).toMatchObject({ success: true });

  const there = await backend.as('anna');
  expect(await read(there)).toMatchObject({
    products: [['tools', 'crane']],
    profiles: ['sam', 'person2', 'person11'],
    vendors: ['exhibitor10'],
    more: false,
  });
  expect(await read(ben!)).toMatchObject({ products: [], profiles: [], vendors: [] });
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isPublic: false } });
  expect(await read(nina!)).toMatchObject({ reason: 'FORBIDDEN' });
});

test('a single record keeps its note, and is among the marks of the event', async ({ backend }) => {
  const ben = await backend.as('ben');
  const crane = { orgId: 'expo', favoriteType: 'PRODUCT', favoriteId: 'tools:crane' } as const;
  const first = { orgId: 'expo', limit: 9, cursor: null };
  await backend.post(favoriteRecordApi.change, { ...crane, isFavorite: true }, ben);
  await backend.post(favoriteRecordApi.change, { ...crane, note: 'Ask for the price' }, ben);

  const model = { isFavorite: true, note: 'Ask for the price' };
  const read = { favoriteTypes: ['PRODUCT', 'PROFILE'], favoriteIds: ['tools:crane', 'sam'] } as const;
  expect(await backend.post(favoriteRecordApi.read, read, ben)).toMatchObject({
    favoriteById: { 'PRODUCT:tools:crane': { model }, 'PROFILE:sam': { reason: 'NOT_FOUND' } },
  });
  expect(await backend.post(favoriteRecordApi.list, first, ben)).toMatchObject({ favorites: [model] });
  expect(await backend.post(favoriteApi.read, first, ben)).toMatchObject({ products: [['tools', 'crane']] });
});
