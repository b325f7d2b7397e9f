/*
 * Checks that favourites and their notes belong to the account and not to a browser session, and
 * that nobody else reads them. Both tests end by making the event private, which shuts out an
 * account that could use it before. The expected ids partly come from the sample data.
 */
import { favoriteApi, noChanges } from '../../../src/repositories/favorite/favorite.api';
import { favoriteNoteApi } from '../../../src/repositories/favorite/favorite-note.api';
import { expect, test } from '../../fixtures';

test('a favourite is found again on another browser, and by nobody else', async ({ backend }) => {
  const [here, ben, nina] = await Promise.all(['anna', 'ben', 'nina'].map((name) => backend.as(name)));
  const read = (headers: Record<string, string>, cursor: string | null = null) =>
    backend.post(favoriteApi.read, { orgId: 'expo', limit: 10, cursor }, headers);

  const change = { ...noChanges, addProducts: [['tools', 'crane'] as const], removeVendors: ['exhibitor0'] };
  // The limit of 1 shortens only this answer. The whole change is stored, as the longer read below
  // shows.
  expect(await backend.post(favoriteApi.update, { orgId: 'expo', limit: 1, ...change }, here)).toMatchObject({ success: true });

  // A second login of the same account plays the other browser.
  const there = await backend.as('anna');
  expect(await read(there)).toMatchObject({
    products: [['tools', 'crane']],
    profiles: ['samPrf', 'person2Prf', 'person11Prf'],
    vendors: ['exhibitor10'],
    more: false,
  });
  expect(await read(ben!)).toMatchObject({ products: [], profiles: [], vendors: [] });
  // Even the account's own favourites are then out of reach, since their storage id is only built
  // after the event lookup.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isPublic: false } });
  expect(await read(nina!)).toMatchObject({ reason: 'FORBIDDEN' });
});

test('a note is for its author alone, and outlives the star', async ({ backend }) => {
  const [sam, nina] = await Promise.all(['sam', 'nina'].map((name) => backend.as(name)));
  const quayline = { favoriteType: 'VENDOR', favoriteId: 'exhibitor0' } as const;
  const write = (fields: object, headers = sam) => backend.post(favoriteNoteApi.update, { orgId: 'expo', ...quayline, ...fields }, headers);
  const mark = (change: object) => backend.post(favoriteApi.update, { orgId: 'expo', limit: 1, ...noChanges, ...change }, sam);
  const read = (headers = sam) => backend.post(favoriteNoteApi.read, { favoriteTypes: ['VENDOR'], favoriteIds: ['exhibitor0'] }, headers);
  const answer = (fields: object) => ({ favoriteByKey: { 'VENDOR:exhibitor0': { success: true, model: { ...quayline, ...fields } } } });

  await mark({ addVendors: ['exhibitor0'] });
  await write({ note: 'Too wide?' });
  // This write leaves out the text, so the earlier one must survive the merge.
  expect(await write({ isVisited: true })).toMatchObject({ favorite: { isVisited: true, note: 'Too wide?' } });
  await mark({ removeVendors: ['exhibitor0'] });
  expect(await read()).toMatchObject(answer({ isVisited: true, note: 'Too wide?' }));
  // The refusal sits in the entry of that key, while the call as a whole is answered.
  expect(await read(nina)).toMatchObject({ favoriteByKey: { 'VENDOR:exhibitor0': { reason: 'NOT_FOUND' } } });
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isPublic: false } });
  // Writing names an event and is refused with it. Reading a note names none.
  expect(await write({ note: 'Hello' }, nina)).toMatchObject({ reason: 'FORBIDDEN' });
});
