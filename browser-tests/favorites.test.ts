/*
 * Checks without a page, through calls to the backend alone, that favourites belong to the account
 * and not to the browser.
 */
import { favoriteApi, noChanges } from '../src/repositories/favorite/favorite.api';
import { expect, SampleBackend, test } from './fixtures';

/**
 * A failed login does not throw here: the header then reads "Bearer false".
 */
async function tokenOf(backend: SampleBackend, name: string) {
  const reply = await backend.login(name);
  return { authorization: `Bearer ${reply.success && reply.jwt}` };
}

test('a favourite is found again on another browser, and by nobody else', async ({ backend }) => {
  const [here, ben, nina] = await Promise.all(['anna', 'ben', 'nina'].map((name) => tokenOf(backend, name)));
  const read = (headers: Record<string, string>, cursor: string | null = null) =>
    backend.post(favoriteApi.read, { orgId: 'expo', limit: 1, cursor }, headers);

  // `noChanges` fills in the lists that this update leaves alone.
  const change = { ...noChanges, addProducts: [['tools', 'crane'] as const], removeVendors: ['exhibitor0'] };
  expect(await backend.post(favoriteApi.update, { orgId: 'expo', limit: 1, ...change }, here)).toMatchObject({ success: true });

  // A second login stands for the other browser, as it shares nothing with the first but the
  // account.
  const there = await tokenOf(backend, 'anna');
  expect(await read(there)).toMatchObject({ products: [['tools', 'crane']], profiles: ['sam'], vendors: ['exhibitor10'], more: false });
  expect(await read(ben!)).toMatchObject({ products: [], profiles: [], vendors: [] });
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isPublic: false } });
  expect(await read(nina!)).toMatchObject({ reason: 'FORBIDDEN' });
});
