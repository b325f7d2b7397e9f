import { TestBed } from '@angular/core/testing';
import type { ValuesOf } from '@core/forms/record-form';
import { OrgCatalogId, OrgProductId, OrgVendorId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { LoginService } from '@core/session/login.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { withItem } from '@repositories/media/media-list';
import { OrganizationService } from '@repositories/organization/organization.service';
import { productApi, type ProductJson } from '@repositories/product/product.api';
import { vendorApi } from '@repositories/vendor/vendor.api';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { lastValueFrom, type Observable, of, Subject } from 'rxjs';
import type { ProductFormMode } from './form-edit-product-lib-route.service';
import type { productFields } from './product-fields';
import { type ProductFormView, ProductFormViewModel } from './product-form.view-model';

const { EN_US, DE_DE, FR_FR } = Locale;
const address = { orgId: 'expo', catalogId: 'goods', productId: 'crate' };
const stored: ProductJson = {
  ...address,
  ...{ mtime: 1, isPublished: true, photo: '/crate.svg', marks: ['boxes', 'storage'], vendors: ['quay'], staff: ['vera'] },
  ...{ description: '', nameSource: { EN_US: 'Crate', DE_DE: 'Kiste' }, descriptionSource: { EN_US: '*Strong*' } },
  gallery: { config: { maxCount: 2, imageLimit: 2 }, items: [{ galleryItemType: 'IMAGE', url: '/a.jpg' }] },
};
const exhibitors = {
  quay: { vendorId: 'quay', mtime: 1, quota: {}, marks: ['boxes'], staff: ['vera', 'paul'], iAmAdmin: true },
  dock: { vendorId: 'dock', mtime: 1, quota: {}, marks: ['bikes'], staff: ['ingrid'] },
};
const vendor = (vendorId: string) => OrgVendorId.make('expo', vendorId);
const edit: ProductFormMode = { type: 'EDIT', orgProductId: OrgProductId.make('expo', 'goods', 'crate') };
const create: ProductFormMode = { type: 'ADMIN_CREATE', orgCatalogId: OrgCatalogId.make('expo', 'goods') };

type Values = ValuesOf<typeof productFields>;

/** `product` is what the backend has now; `refused` are the calls that it refuses. */
async function open(mode: ProductFormMode, { iAmAdmin = true, refused = [] as readonly object[], creation = {} } = {}) {
  const backend = { product: stored };
  const sent: [call: object, request: object][] = [];
  const answer = (call: object, request: object) => {
    if (call === productApi.readSource) return { success: true, productById: { crate: { success: true, model: backend.product } } };
    if (call === vendorApi.read)
      return {
        success: true,
        vendorById: Object.fromEntries(Object.entries(exhibitors).map(([id, model]) => [id, { success: true, model }])),
      };
    sent.push([call, request]);
    return refused.includes(call) ? { success: false, message: 'Not now', ...creation } : { success: true, product: stored };
  };
  const showErrorPopup = vi.spyOn(ErrorNotificationService.prototype, 'showErrorPopup').mockResolvedValue();
  TestBed.configureTestingModule({
    providers: [
      provideStoreWith(answer),
      ProductFormViewModel,
      { provide: LoginService, useValue: {} },
      {
        provide: OrganizationService,
        useValue: { organizationModel: () => of({ iAmAdmin, locales: [EN_US, DE_DE], products: { newCutoff: 'MANUAL' } }) },
      },
    ],
  });
  const viewModel = TestBed.inject(ProductFormViewModel);
  const failed = vi.fn();
  let view: ProductFormView | null | undefined;
  viewModel.failed.subscribe(failed);
  viewModel.view.subscribe((it) => (view = it));
  viewModel.params.set(mode);
  await vi.advanceTimersByTimeAsync(1_000);
  const ended = async <T>(change: Observable<T>) => {
    const end = lastValueFrom(change, { defaultValue: undefined });
    await vi.advanceTimersByTimeAsync(1_000);
    return end;
  };
  const { form } = viewModel;
  const save = (changes: Partial<Values>) => {
    form.group.patchValue(changes);
    return ended(viewModel.save());
  };
  return { backend, viewModel, form, view: () => view!, failed, save, sent, showErrorPopup };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it.each<[string, (values: Values) => Partial<Values>, object | undefined]>([
  ['nothing', () => ({}), undefined],
  ['one language', ({ name }) => ({ name: name.withText(DE_DE, 'Kasten ') }), { name: { EN_US: 'Crate', DE_DE: 'Kasten' } }],
  ['a new picture', () => ({ photo: { url: '/temp.jpg', id: 'temp' } }), { photo: 'temp' }],
  ['no picture', () => ({ photo: {} }), { photo: null }],
  ['exhibitors', () => ({ vendors: new Set([vendor('dock')]) }), { vendors: ['dock'] }],
  ['people', () => ({ staff: new Set() }), { staff: [] }],
  ['marks', ({ classification }) => ({ classification: { ...classification, marks: ['boxes'] } }), { marks: ['boxes'] }],
  ['the same marks in another order', ({ classification: it }) => ({ classification: { ...it, marks: ['storage', 'boxes'] } }), undefined],
  [
    'the gallery',
    ({ media }) => ({ media: { ...media, gallery: withItem(media.gallery, { kind: 'IMAGE', state: 'KEEP', url: '/b.jpg' }) } }),
    {
      gallery: [
        { action: 'KEEP_IMAGE', url: '/a.jpg', fileId: null },
        { action: 'KEEP_IMAGE', url: '/b.jpg', fileId: null },
      ],
    },
  ],
  ['publication', () => ({ isPublished: false }), { isPublished: false }],
])('sends only what was changed: %s', async (_what, change, fields) => {
  const { form, save, sent } = await open(edit);
  await save(change(form.values));
  expect(sent).toEqual(fields ? [[productApi.update, { ...address, ...fields }]] : []);
});

it('keeps what others change meanwhile, and shows it in the form', async () => {
  const { backend, form, save, sent } = await open(edit);
  form.group.patchValue({ name: form.values.name.withText(FR_FR, 'Caisse') });
  backend.product = { ...stored, mtime: 2, nameSource: { EN_US: 'Big crate', DE_DE: 'Kiste' }, subtitleSource: { EN_US: 'Stackable' } };
  TestBed.inject(IncomingMessageService).handleReply([{ type: 'PRODUCT_CHANGE', data: { productId: 'crate' } }]);
  await vi.advanceTimersByTimeAsync(1_000);
  expect(form.values.subtitle.toJson()).toEqual({ EN_US: 'Stackable' });
  await save({});
  expect(sent[0]![1]).toEqual({ ...address, name: { EN_US: 'Big crate', DE_DE: 'Kiste', FR_FR: 'Caisse' } });
});

it('offers the staff of the chosen exhibitors, and to an exhibitor only its own marks', async () => {
  const { form, view } = await open(edit, { iAmAdmin: false });
  expect([view().staffFrom, view().allowedMarks]).toEqual([['vera', 'paul'], ['boxes']]);
  form.group.patchValue({ vendors: new Set([vendor('quay'), vendor('dock')]) });
  await vi.advanceTimersByTimeAsync(1_000);
  expect([view().staffFrom, view().allowedMarks]).toEqual([['vera', 'paul', 'ingrid'], ['boxes']]);
});

it('offers all marks to organisers', async () => {
  const { view } = await open(edit);
  expect(view().allowedMarks).toBeUndefined();
});

it.each([
  ['removes a new product that was not saved', create, [], [productApi.create, productApi.remove], 0],
  ['says that it could not be removed', create, [productApi.remove], [productApi.create, productApi.remove], 1],
  ['keeps a product that was there before', edit, [], [], 0],
])('%s', async (_what, mode, refused, calls, popups) => {
  const { viewModel, sent, showErrorPopup } = await open(mode, { refused });
  viewModel.handle({ type: 'DISCARD' });
  await vi.advanceTimersByTimeAsync(1_000);
  expect(sent.map(([call]) => call)).toEqual(calls);
  expect(showErrorPopup).toHaveBeenCalledTimes(popups);
});

it('leaves a product that comes late to the form that was opened since', async () => {
  const late = new Subject<object>();
  const { viewModel, sent } = await open(create, { refused: [productApi.create], creation: { isUncertain: true, late } });
  viewModel.handle({ type: 'DISCARD' });
  const next = TestBed.runInInjectionContext(() => new ProductFormViewModel());
  next.view.subscribe();
  next.params.set(create);
  late.next({ success: true, product: stored });
  await vi.advanceTimersByTimeAsync(1_000);
  expect(next.form.values.name.toJson()).toEqual(stored.nameSource);
  expect(sent).not.toContainEqual([productApi.remove, expect.anything()]);
});

it('ends when the product cannot be created', async () => {
  const { failed, showErrorPopup } = await open(create, { refused: [productApi.create] });
  expect(showErrorPopup).toHaveBeenCalledExactlyOnceWith('Not now');
  expect(failed).toHaveBeenCalledOnce();
});
