/*
 * Tests the product store through its public methods against a server made of plain functions.
 * Each test puts its answers into `replies` by URL, and a call without an entry there fails.
 * Answers arrive synchronously in several tests, which therefore check a list right after the call
 * that changes it. The last block needs no store and checks the rule for new products alone.
 */
import { TestBed } from '@angular/core/testing';
import { OrgCatalogId, OrgProductId, OrgVendorId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { filter, firstValueFrom, lastValueFrom } from 'rxjs';
import { vendorApi } from '../vendor/vendor.api';
import { VendorService } from '../vendor/vendor.service';
import { productApi, type ProductJson } from './product.api';
import { isNewProduct, type ProductModel, ProductService } from './product.service';

describe('ProductService', () => {
  const tools = OrgCatalogId.make('expo', 'tools');
  const quayline = OrgVendorId.make('expo', 'quayline');
  const idOf = (productId: string) => OrgProductId.make('expo', 'tools', productId);
  // The smallest record that also yields a model, since it has a `description`. Fields given by a
  // test replace these.
  const json = (productId: string, fields: Partial<ProductJson> = {}): ProductJson => ({
    ...{ productId, catalogId: 'tools', mtime: 1, name: productId, description: '' },
    ...fields,
  });
  // Looked up at each call, so a test can set or replace answers after the service has been made.
  let replies: Record<string, (request: { readonly cursor?: string | null; readonly productIdList?: readonly string[] }) => object>;
  let products: ProductService;

  beforeEach(() => {
    replies = {};
    const answer = ({ url }: { readonly url: string }, request: object) => replies[url]?.(request) ?? { success: false };
    TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
    products = TestBed.inject(ProductService);
  });

  // The expected pair says whether there is a model and whether there is a source. A
  // `descriptionSource` without `description` gives neither, a `description` of `null` still gives
  // the model, and both keys together give both.
  it.each([
    ['lists', { description: undefined, descriptionSource: {}, subtitle: 'Sharp' }, [false, false]],
    ['readers', { description: null, subtitle: 'Sharp' }, [true, false]],
    ['editors', { description: '', descriptionSource: {} }, [true, true]],
  ])('takes what %s get for no more than it is', async (_, fields, expected) => {
    // The round trip through JSON drops keys that are undefined. Without it the first row would
    // still have the key `description`, and the service looks for the key, not the value.
    const record = JSON.parse(JSON.stringify({ ...json('saw'), ...fields }));
    products.put('expo', [record], {});
    const [projection, model, source] = await Promise.all([
      firstValueFrom(products.productProjection(idOf('saw'), false)),
      firstValueFrom(products.productModel(idOf('saw'), false)),
      firstValueFrom(products.productSource(idOf('saw'), false)),
    ]);
    expect(projection).toMatchObject({ orgProductId: idOf('saw'), name: 'saw', isDefaultPhoto: true });
    expect([!!model, !!source]).toEqual(expected);
  });

  it('reads the products of each catalogue by themselves', async () => {
    vi.useFakeTimers();
    // Refuses each product by itself within a reply that succeeds as a whole.
    const read = vi.fn(({ productIdList = [] }) => ({
      success: true,
      productById: Object.fromEntries(productIdList.map((id: string) => [id, { success: false, reason: 'FORBIDDEN' }])),
    }));
    replies[productApi.read.url] = read;
    // The id `saw` occurs in two catalogues, and the two ids of `tools` are not next to each
    // other. Two requests are expected all the same, one for each catalogue.
    const ids = [idOf('saw'), OrgProductId.make('expo', 'toys', 'saw'), idOf('axe')];
    const found: (readonly (ProductModel | undefined)[])[] = [];
    const reading = products.productModelArray(ids, true).subscribe((it) => found.push(it));
    // The requests wait for timers, so these have to run before the calls are checked.
    await vi.runAllTimersAsync();
    reading.unsubscribe();
    vi.useRealTimers();
    expect(read.mock.calls.map(([request]) => request)).toEqual([
      { orgId: 'expo', catalogId: 'tools', productIdList: ['saw', 'axe'] },
      { orgId: 'expo', catalogId: 'toys', productIdList: ['saw'] },
    ]);
    // A refused product comes as a model that says so, not as undefined, and the array keeps one
    // place for each id asked for.
    expect(found.at(-1)?.map((it) => it?.isSpecialPermission())).toEqual([true, true, true]);
  });

  it('lists a catalogue with what was created and without what was removed since', async () => {
    // The first page promises more, which makes the status PARTIAL; the page read with its cursor
    // ends the list.
    replies[productApi.catalogList.url] = ({ cursor }) =>
      cursor
        ? { success: true, products: [json('Öl')], more: false, cursor: '2' }
        : { success: true, products: [json('saw'), json('axe', { vendors: ['quayline'] })], more: true, cursor: '1' };
    replies[productApi.create.url] = () => ({ success: true, product: json('nail') });
    // Carries no exhibitor, so the name checked at the end of the test can come only from the
    // answer to `vendorApi.read`.
    replies[productApi.vendorCreate.url] = () => ({
      success: true,
      product: json('pin', { vendors: ['quayline'] }),
    });
    const vendor = { vendorId: 'quayline', mtime: 1, name: 'Quayline', quota: {} };
    replies[vendorApi.read.url] = () => ({ success: true, vendorById: { quayline: { success: true, model: vendor } } });
    replies[productApi.remove.url] = () => ({ success: true });
    let list: readonly string[] = [];
    const reading = products.listCatalog(tools, true).subscribe(({ array, status }) => (list = [status, ...array.map((it) => it.name)]));
    // Sorted by name, although the server sent `saw` first.
    expect(list).toEqual(['PARTIAL', 'axe', 'saw']);
    products.listCatalogMore(tools);
    // `Öl` belongs between the two; by bare character codes it would come after `saw`.
    expect(list).toEqual(['COMPLETE', 'axe', 'Öl', 'saw']);

    // A product of another catalogue must stay out of the list of `tools`, but counts for the
    // exhibitor below.
    products.put('expo', [json('ball', { catalogId: 'toys', vendors: ['quayline'] })], {});
    // Nobody subscribes to the results of these three calls, yet they must take effect.
    products.adminCreate(tools);
    products.vendorCreate(tools, quayline);
    products.remove(idOf('saw'));
    expect(list).toEqual(['COMPLETE', 'axe', 'nail', 'Öl', 'pin']);
    reading.unsubscribe();

    // With `false` no page is read, so the status stays INITIAL. The array nevertheless has the
    // exhibitor's products that the store already holds, from both catalogues.
    const ofVendor = await firstValueFrom(products.listVendor(quayline, false));
    expect([ofVendor.status, ...ofVendor.array.map(({ name }) => name)]).toEqual(['INITIAL', 'axe', 'ball', 'pin']);
    // Asked for without reading, so it is the reload after `vendorCreate` that has to bring the
    // exhibitor.
    const exhibitor = TestBed.inject(VendorService).vendorModel(quayline, false);
    expect(await firstValueFrom(exhibitor.pipe(filter((it) => !!it)))).toMatchObject({ name: 'Quayline' });
  });

  // An organiser's draft is sought in the list of the catalogue, an exhibitor's in the list of its
  // own products. Only the list named in the row has an answer, so a search in the other one would
  // fail.
  it.each([
    ['organiser', productApi.create.url, productApi.catalogList.url, () => products.adminCreate(tools)],
    ['exhibitor', productApi.vendorCreate.url, productApi.vendorList.url, () => products.vendorCreate(tools, quayline)],
  ])('goes on with the draft that an %s has created although the answer was lost', async (_, createUrl, listUrl, create) => {
    // Both listed products have a fresh `mtime`, so time alone does not tell them apart. What
    // marks the draft is its empty name.
    const draft = json('draft', { name: '', mtime: Date.now() });
    replies[createUrl] = () => ({ success: false, isUncertain: true });
    replies[listUrl] = () => ({ success: true, products: [json('saw', { mtime: Date.now() }), draft], more: false });
    replies[productApi.readSource.url] = () => ({ success: true, productById: { draft: { success: true, model: draft } } });
    expect(await lastValueFrom<unknown>(create())).toMatchObject({ status: 'SUCCESS', model: { orgProductId: idOf('draft') } });
  });

  // Four calls make two requests. The first call finds INITIAL and asks with `null`, the second
  // finds PARTIAL and asks with `1`, which fails, and the other two send nothing.
  it('reads the next page for whoever asks, from the first one on, until one fails', () => {
    const asked: (string | null | undefined)[] = [];
    replies[productApi.catalogList.url] = ({ cursor }) => {
      asked.push(cursor);
      return cursor ? { success: false } : { success: true, products: [json('saw')], more: true, cursor: '1' };
    };
    for (let i = 0; i < 4; i++) products.listCatalogMore(tools);
    expect(asked).toEqual([null, '1']);
  });

  // Both changes concern the same product, and only the first is refused. Each stream must report
  // the end of its own request, not the latest state of the product.
  it('tells each change how it ended itself', () => {
    replies[productApi.update.url] = (request) =>
      'isNew' in request ? { success: false, reason: 'FORBIDDEN' } : { success: true, product: json('saw', { name: 'Saw' }) };
    const ends: string[] = [];
    products.update(idOf('saw'), { isNew: true }).subscribe(({ status }) => ends.push(`badge ${status}`));
    products.update(idOf('saw'), { isPublished: true }).subscribe(({ status }) => ends.push(`publish ${status}`));
    expect(ends.filter((it) => !it.endsWith('LOADING'))).toEqual(['badge ERROR', 'publish SUCCESS']);
  });

  const now = new Date('2026-06-17T12:00:00Z');
  // Dates without a time are midnight UTC, so at noon on the 17th the 11th is 6.5 days ago and
  // within 7, while the 10th is 7.5 days ago and is not. MANUAL goes by the mark alone, a number
  // by the date alone, and a setting that is neither makes nothing new.
  it.each([
    ['MANUAL', true, '2020-01-01', true],
    ['MANUAL', false, '2026-06-17', false],
    ['7', false, '2026-06-11', true],
    ['7', true, '2026-06-10', false],
    ['UNKNOWN', true, '2026-06-17', false],
  ])('with the setting %s, a product that is marked %s and from %s is new: %s', (newCutoff, isNew, ctime, expected) => {
    const organization = { products: { newCutoff } } as Parameters<typeof isNewProduct>[1];
    expect(isNewProduct({ isNew, ctime: new Date(ctime) }, organization, now)).toBe(expected);
  });
});
