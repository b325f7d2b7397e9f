import { favoriteApi, noChanges } from '../../../src/repositories/favorite/favorite.api';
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
