import {
  emptyProductSearchQuery,
  emptyProfileQuery,
  emptyVendorSearchQuery,
  searchApi,
  type VendorLookup,
  type VendorSearchQuery,
} from '../../../src/repositories/search/search.api';
import { expect, test } from '../../fixtures';

const first = { orgId: 'expo', cursor: null };

test('people are found by what they are called, offer and seek, page by page', async ({ backend }) => {
  const ben = await backend.as('ben');
  const search = async (query: object) => {
    const reply = await backend.post(searchApi.profiles, { ...emptyProfileQuery, ...first, ...query }, ben);
    if (!reply.success) throw new Error(reply.reason);
    return reply;
  };
  expect((await search({ text: 'winterm ANNA' })).profiles).toMatchObject([{ profileId: 'annaPrf' }]);
  expect((await search({ text: 'weserbote ladezonen' })).profiles).toEqual([]);
  expect((await search({ text: 'weserbote tourenplanung' })).profiles.length).toBeGreaterThan(2);
  expect((await search({ text: 'cork irland' })).profiles).toContainEqual(expect.objectContaining({ profileId: 'samPrf' }));
  expect((await search({ text: 'cork frankreich' })).profiles).toEqual([]);
  await backend.control('change', { kind: 'person', id: 'expo-samPrf', fields: { writein: { 'own-offer': 'Ferries' } } });
  expect((await search({ text: 'ferries' })).profiles).toContainEqual(expect.objectContaining({ profileId: 'samPrf' }));
  for (const { keywords, seeking } of (await search({ skills: ['kerb'], seeking: ['routing'] })).profiles)
    expect(seeking?.includes('kerb') || keywords?.includes('routing')).toBe(true);

  const speakers = await search({ onlySpeakers: true });
  const page = await search({ onlySpeakers: true, limit: 3 });
  const next = await search({ onlySpeakers: true, limit: 3, cursor: page.cursor });
  expect(page.more).toBe(true);
  expect([...page.profiles, ...next.profiles]).toEqual(speakers.profiles.slice(0, 6));
});

test('the best matches offer what the caller seeks, or seek what the caller offers', async ({ backend }) => {
  await backend.control('change', { kind: 'person', id: 'expo-person30Prf', fields: { isPublished: false } });
  const matchesOf = async (name: string) => {
    const reply = await backend.post(searchApi.matches, { orgId: 'expo' }, await backend.as(name));
    return reply.success ? reply.profiles : reply.reason;
  };
  const [found, own] = [await matchesOf('anna'), { keywords: ['kerb', 'data'], seeking: ['cargo-bikes', 'lockers', 'night'] }];
  if (typeof found === 'string') throw new Error(found);
  expect(found.map(({ score }) => score)).toEqual(found.map(({ score }) => score).sort((a, b) => b - a));
  for (const { profileId, keywords = [], seeking = [] } of found) {
    expect(own.seeking.some((it) => keywords?.includes(it)) || own.keywords.some((it) => seeking?.includes(it))).toBe(true);
    expect(['annaPrf', 'person30Prf']).not.toContain(profileId);
  }
  expect(found.length).toBeGreaterThan(20);
  expect(await matchesOf('nina')).toBe('NOT_FOUND');
});

test('exhibitors are found by what they are, best first', async ({ backend }) => {
  const ben = await backend.as('ben');
  const search = async (query: VendorSearchQuery) => {
    const reply = await backend.post(searchApi.vendors, { ...emptyVendorSearchQuery, ...first, ...query }, ben);
    return reply.success ? reply.results : [];
  };
  const [best, ...others] = await search({ text: 'cargo' });
  expect(best?.name).toMatch('Cargonest');
  expect(others.every(({ score }) => score <= best!.score)).toBe(true);
  expect((await search({ role: 'SPONSOR' })).every((it) => 'sponsor' in it && it.sponsor)).toBe(true);
  expect((await search({ initial: 'Q', countries: ['DE'] })).map(({ name }) => name)).toEqual(['Quayline']);
  const ids = async (query: VendorLookup) => {
    const reply = await backend.post(searchApi.vendorQuery, { ...first, limit: 50, ...query }, ben);
    return reply.success && reply.vendors.map(({ vendorId }) => vendorId);
  };
  expect(await ids({ staff: 'person1Prf' })).toEqual(['exhibitor1']);
  expect(await ids({ main: 'exhibitor1' })).toEqual(['exhibitor21']);
  expect(await ids({ admin: 'vera' })).toEqual([]);
  const light = [{ catalogId: 'innovations', subMarkConfigId: 'load', subMarks: ['up-to-50'] }];
  expect((await search({ subMarks: light })).map(({ vendorId }) => vendorId).sort()).toEqual([
    'exhibitor0',
    'exhibitor27',
    'exhibitor8',
    'exhibitor9',
  ]);
});

test('a search shows nothing that is not published, and nobody to outsiders', async ({ backend }) => {
  const [ben, olga, nina] = await Promise.all(['ben', 'olga', 'nina'].map((name) => backend.as(name)));
  await backend.control('change', { kind: 'person', id: 'expo-samPrf', fields: { isPublished: false } });
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor0', fields: { isPublished: false } });
  const found = async (token?: Record<string, string>) => {
    const people = await backend.post(searchApi.profiles, { ...emptyProfileQuery, ...first, text: 'kilbride' }, token);
    const vendors = await backend.post(
      searchApi.vendors,
      { ...emptyVendorSearchQuery, ...first, text: 'quayline', initial: 'Q', countries: ['DE'] },
      token,
    );
    const products = await backend.post(
      searchApi.products,
      { ...emptyProductSearchQuery, ...first, catalogId: 'innovations', text: 'lane van workshop' },
      token,
    );
    return [
      people.success ? people.profiles.length : people.reason,
      vendors.success ? vendors.results.length : vendors.reason,
      products.success ? products.results.length : products.reason,
    ];
  };
  expect(await found(olga)).toEqual([1, 1, 1]);
  expect(await found(ben)).toEqual([0, 0, 0]);
  expect(await found(nina)).toEqual([0, 'FORBIDDEN', 'FORBIDDEN']);
  expect(await found()).toEqual(['AUTH_MISSING_HEADER', 'FORBIDDEN', 'AUTH_MISSING_HEADER']);
});

test('a search is refused when it lacks a field, or has one of another call', async ({ backend }) => {
  const ben = await backend.as('ben');
  for (const slip of [{ limit: undefined }, { admin: 'ben' }]) {
    const query = Object.assign({ ...emptyVendorSearchQuery, ...first }, slip as object);
    expect(await backend.post(searchApi.vendors, query, ben)).toMatchObject({ reason: 'BAD_REQUEST' });
  }
});
