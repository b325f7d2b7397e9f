/*
 * Runs the product, search, file and exhibitor calls of the sample backend from outside, as named
 * accounts or as a visitor. `read` reduces a reply to the model or the reason of a refusal, and
 * `update` sends changed fields to a product of the expo's catalogue. Refusals are often paired
 * with a success of the same call, so that a backend which refuses everybody, or nobody, fails the
 * test. Within a test the steps build on each other: a product that one call has created, changed
 * or removed is what the next one meets.
 */
import { signedUrlApi } from '../../../src/repositories/file/signed-url.api';
import { organizationApi } from '../../../src/repositories/organization/organization.api';
import { productApi, type ProductFields } from '../../../src/repositories/product/product.api';
import { emptyProductSearchQuery, type ProductSearchQuery, searchApi } from '../../../src/repositories/search/search.api';
import { vendorApi } from '../../../src/repositories/vendor/vendor.api';
import { expect, type SampleBackend, test, visitor } from '../../fixtures';
import { blankExhibitor } from '../exhibitors/exhibitors.testing';

/**
 * The catalogue that most requests here address. It is spread into them, so that a product id is
 * all that remains to be added.
 */
const inCatalog = { orgId: 'expo', catalogId: 'innovations' };
type Headers = Record<string, string>;

/**
 * Gives the model or the reason as one value, so that a single expectation can check either.
 * `call` can be swapped for `readSource`, which takes the same request.
 */
async function read(backend: SampleBackend, productId: string, headers: Headers, call = productApi.read) {
  const reply = await backend.post(call, { ...inCatalog, productIdList: [productId] }, headers);
  // A refusal comes at one of two levels: the whole call fails, and then the reply itself carries
  // the reason, or the call succeeds and only the entry of this product is refused.
  const answer = reply.success ? reply.productById[productId] : reply;
  // If the reply had no entry for the id, `answer` would be undefined, and reading its reason
  // would throw and so fail the test.
  return answer?.success && 'model' in answer ? answer.model : (answer as { readonly reason: string }).reason;
}

const update = (backend: SampleBackend, productId: string, fields: ProductFields, headers: Headers) =>
  backend.post(productApi.update, { ...inCatalog, productId, ...fields }, headers);

test('published products are for everybody in the event, drafts for those who edit them', async ({ backend }) => {
  // `Promise.all` keeps the order of the names, so each variable gets the headers of its own
  // account. The `!` further down is needed because the compiler cannot tell how many entries the
  // mapped array has.
  const [ben, vera, olga, nina] = await Promise.all(['ben', 'vera', 'olga', 'nina'].map((name) => backend.as(name)));
  const ofQuayline = 'product22';
  // The same product has a German name for ben and an English one for the visitor, so a read gives
  // one language, chosen per caller. The description arrives as HTML, with the weight inside a
  // list item.
  expect(await read(backend, 'product0', ben!)).toMatchObject({
    name: 'Lastenrad mit Kühlbox',
    description: expect.stringMatching(/<li>.*120 Kilo/),
  });
  expect(await read(backend, 'product0', visitor)).toMatchObject({ name: 'Cargo bike with a cold box' });
  // Signing in is not enough: nina is refused a product that even the visitor can read.
  expect(await read(backend, 'product0', nina!)).toBe('FORBIDDEN');
  // A hidden product answers FORBIDDEN. That differs from `service0` below, which cannot be found
  // through this catalogue and answers NOT_FOUND.
  for (const id of ['product9', ofQuayline, 'product37']) expect(await read(backend, id, ben!)).toBe('FORBIDDEN');
  expect(await read(backend, ofQuayline, vera!)).toMatchObject({ isPublished: false });
  // The right to see drafts goes by product: vera reads the draft above but not this one, while
  // olga gets this one too.
  expect(await read(backend, 'product9', vera!)).toBe('FORBIDDEN');
  expect(await read(backend, 'product9', olga!)).toMatchObject({ isPublished: false });
  expect(await read(backend, 'service0', ben!)).toBe('NOT_FOUND');

  // The dot in the expected property is a path: the source holds one text per language, here the
  // German one. Vera gets it for a product that ben and the visitor can read only without it.
  expect(await read(backend, 'product0', vera!, productApi.readSource)).toHaveProperty('descriptionSource.DE_DE');
  for (const headers of [ben!, visitor])
    expect(await read(backend, 'product0', headers, productApi.readSource)).not.toHaveProperty('descriptionSource');
});

test('a catalogue is listed page by page, an exhibitor’s products from all catalogues', async ({ backend }) => {
  const anna = await backend.as('anna');
  // Throws on a refusal, so that the test stops with the reason and the code below can use the
  // page without checking it again.
  const page = async (cursor: string | null) => {
    const reply = await backend.post(productApi.catalogList, { ...inCatalog, limit: 100, cursor }, anna);
    if (!reply.success) throw new Error(reply.reason);
    return reply;
  };
  const first = await page(null);
  const second = await page(first.cursor!);
  // A full first page with more to come and a second one that ends the list: anna sees more than
  // 100 products here, and at most 200.
  expect([first.products.length, first.more, second.more]).toEqual([100, true, false]);
  const ids = [...first.products, ...second.products].map(({ productId }) => productId);
  // A set drops duplicates, so equal sizes mean that no product is on both pages.
  expect(new Set(ids).size).toBe(ids.length);
  // A list leaves a draft out silently, where reading it by its id is refused.
  expect(ids).not.toContain('product9');

  const own = await backend.post(productApi.vendorList, { orgId: 'expo', vendorId: 'exhibitor0', limit: 100, cursor: null }, anna);
  // This request names no catalogue, yet products of two come back. If the call fails, the left
  // side is `false`, which equals no set, so the test fails as well.
  expect(own.success && new Set(own.products.map(({ catalogId }) => catalogId))).toEqual(new Set(['innovations', 'services']));
});

test('an exhibitor’s admin edits its products within its package', async ({ backend }) => {
  const [ben, vera, olga] = await Promise.all(['ben', 'vera', 'olga'].map((name) => backend.as(name)));
  // Exhibitors create products through `vendorCreate`, for an exhibitor they may edit. The general
  // `create` is refused to vera below, even in the same catalogue.
  const create = (vendorId: string, headers: Headers) => backend.post(productApi.vendorCreate, { ...inCatalog, vendorId }, headers);
  expect(await create('exhibitor0', ben!)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await create('exhibitor1', vera!)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(productApi.create, inCatalog, vera)).toMatchObject({ reason: 'FORBIDDEN' });

  const created = await create('exhibitor0', vera!);
  if (!created.success) throw new Error(created.reason);
  const { productId } = created.product;
  // A new product starts as a draft that belongs to the exhibitor it was created for.
  expect(created).toMatchObject({ product: { vendors: ['exhibitor0'], isPublished: false }, vendor: { vendorId: 'exhibitor0' } });
  const change = (fields: ProductFields, headers: Headers) => update(backend, productId, fields, headers);

  expect(await change({ name: { EN_US: 'Bell' }, marks: ['vehicles', 'bikes', 'cargo-bikes'], isPublished: true }, vera!)).toMatchObject({
    product: { name: 'Bell', isPublished: true },
  });
  // The limit is no plain count of marks: three were accepted above, and these two are refused.
  // Olga is not bound by it. Once she has set the marks, vera can send the same ones, so a product
  // beyond its limit stays editable.
  expect(await change({ marks: ['storage', 'lockers'] }, vera!)).toMatchObject({ reason: 'LIMIT' });
  expect(await change({ marks: ['storage', 'lockers'] }, olga!)).toMatchObject({ success: true });
  expect(await change({ marks: ['storage', 'lockers'] }, vera!)).toMatchObject({ success: true });
  // Vera may take her own exhibitor off a product, but neither add another one nor remove it. From
  // `exhibitor0` alone to `exhibitor1` is refused as it adds one. From both to `exhibitor0` is
  // refused as it removes the other, and from both to `exhibitor1` succeeds.
  expect(await change({ vendors: ['exhibitor1'] }, vera!)).toMatchObject({ reason: 'FORBIDDEN' });
  const vendors = (...ids: readonly string[]) => ({ vendors: ids });
  await change(vendors('exhibitor0', 'exhibitor1'), olga!);
  expect(await change(vendors('exhibitor0'), vera!)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await change(vendors('exhibitor1'), vera!)).toMatchObject({ success: true });
  // Gives the product back to vera's exhibitor, without which she could not remove it below.
  await change(vendors('exhibitor0'), olga!);
  expect(await change({ isPublished: false }, ben!)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await update(backend, 'product1', { isPublished: false }, vera!)).toMatchObject({ reason: 'FORBIDDEN' });

  const address = { ...inCatalog, productId };
  expect(await backend.post(productApi.remove, address, ben)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await backend.post(productApi.remove, address, vera)).toMatchObject({ success: true });
  expect(await read(backend, productId, vera!)).toBe('NOT_FOUND');

  const replies = [];
  // One after another, because the expected list has the refusal in last place: three more
  // products fit into the package, the fourth does not.
  for (let i = 0; i < 4; i++) replies.push(await create('exhibitor0', vera!));
  expect(replies.map((it) => (it.success ? 'SUCCESS' : it.reason))).toEqual(['SUCCESS', 'SUCCESS', 'SUCCESS', 'LIMIT']);
});

test('a search finds words in all texts and marks, those in the name first', async ({ backend }) => {
  const ben = await backend.as('ben');
  // Later spreads win, so a test names only the criteria it is about, and the empty query supplies
  // the others.
  const search = async (query: ProductSearchQuery) => {
    const reply = await backend.post(searchApi.products, { ...emptyProductSearchQuery, ...inCatalog, cursor: null, ...query }, ben);
    if (!reply.success) throw new Error(reply.reason);
    return reply.results;
  };
  const idsOf = async (query: ProductSearchQuery) => (await search(query)).map(({ productId }) => productId);

  const found = await search({ text: 'lastenrad' });
  expect(found[0]).toMatchObject({ productId: 'product0' });
  // `map` makes a new array each time, so sorting the second one leaves the first in the order of
  // the reply. Products with equal scores may come in any order.
  expect(found.map(({ score }) => score)).toEqual(found.map(({ score }) => score).sort((a, b) => b - a));
  // By its mark, by its subtitle, by its description.
  expect(found.map(({ productId }) => productId)).toContain('product34');
  expect(await idsOf({ text: 'vögel' })).toEqual(['product1']);
  expect(await idsOf({ text: 'leise ladebordwand vögel' })).toEqual(['product1']);
  // No hit is a success with an empty list, since `search` would have thrown on a refusal.
  expect(await idsOf({ text: 'winterroutenkarte' })).toEqual([]);

  // The German word for the mark loses none of the mark's products, so the labels of marks are
  // searched too. The order has to be the same as well.
  expect(await idsOf({ marks: ['barges'] })).toEqual(await idsOf({ marks: ['barges'], text: 'lastkähne' }));
  // The comparison includes the order, which is not that of the ids.
  expect(await idsOf({ initial: 'Ü' })).toEqual(['product74', 'product82', 'product73']);
});

test('visitors see a product’s pictures, and register for its documents', async ({ backend }) => {
  // Asks for the signed address of a file, not for its content, so access is decided here.
  const load = (fileId: string, headers: Headers) => backend.post(signedUrlApi.orgFile, { orgId: 'expo', fileId }, headers);
  expect(await load('lockerStudy', await backend.as('ben'))).toMatchObject({ success: true });
  expect(await load('lockerStudy', visitor)).toMatchObject({ reason: 'FORBIDDEN' });
  expect(await load('nightShiftVideo', visitor)).toMatchObject({ success: true });
});

test('organisers can create products as soon as they have switched them on', async ({ backend }) => {
  const olga = await backend.as('olga');
  // A refusal and an event without catalogues both give an empty list.
  const update = async (products: { readonly isEnabled: boolean }) => {
    const reply = await backend.post(organizationApi.update, { orgId: 'forum', products }, olga);
    return reply.success ? (reply.org.products?.catalogs ?? []) : [];
  };
  expect(await update({ isEnabled: false })).toEqual([]);
  // Switching products on for the first time gives the event a catalogue, whose id the following
  // steps need.
  const [catalog] = await update({ isEnabled: true });
  const catalogId = catalog!.catalogId!;
  expect(await backend.post(productApi.create, { orgId: 'forum', catalogId }, olga)).toMatchObject({
    product: { gallery: { config: { imageLimit: 6 } }, portfolio: { config: { documentLimit: 3 } } },
  });
  // Off and on again brings back the same catalogue and no second one: an expected array also
  // fixes the number of entries.
  await update({ isEnabled: false });
  expect(await update({ isEnabled: true })).toMatchObject([{ catalogId }]);
});

test('exhibitors may show products in any event that has switched them on, also those that were there before', async ({ backend }) => {
  const [olga, vera] = [await backend.as('olga'), await backend.as('vera')];
  const orgId = 'forum';
  const add = async () => {
    const reply = await backend.post(vendorApi.create, { ...blankExhibitor, orgId, name: { EN_US: 'New' }, admins: ['vera'] }, olga);
    return reply.success ? reply.vendor.vendorId : reply.reason;
  };
  // Has to run before products are switched on, since this exhibitor stands for those that were
  // there already.
  const before = await add();
  const updated = await backend.post(organizationApi.update, { orgId, products: { isEnabled: true } }, olga);
  const catalogId = (updated.success && updated.org.products?.catalogs?.[0]?.catalogId) || '';
  const editAuthor = { accountId: 'vera', isOrganiser: false };
  // The second exhibitor is created only here, after the switch, so the loop covers both cases
  // with the same checks.
  for (const vendorId of [before, await add()]) {
    expect(await backend.post(productApi.vendorCreate, { orgId, catalogId, vendorId }, vera)).toMatchObject({ success: true });
    expect(await backend.post(vendorApi.update, { orgId, vendorId, editAuthor, phone: '1' }, vera)).toMatchObject({ success: true });
  }
});
