import { TestBed } from '@angular/core/testing';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { LoginService } from '@core/session/login.service';
import { mediaGallery } from '@repositories/media/media-gallery';
import { withoutItem } from '@repositories/media/media-list';
import { vendorFields, vendorProjection, vendorSource } from '@repositories/vendor/vendor-model';
import type { VendorJson } from '@repositories/vendor/vendor.api';
import { VendorForm } from './vendor-form';
import type { VendorContent } from './vendor-form-model';

const orgId = 'expo';
const english = (text: string) => TranslatedText.fromJson(text ? { EN_US: text } : {});

const stored: Partial<VendorJson> = {
  nameSource: { EN_US: 'Norrvik' },
  adminNameSource: { EN_US: 'Norrvik' },
  descriptionSource: { EN_US: 'Seven barges' },
  phone: '+47 5551',
  email: 'hello@norrvik.test',
  country: 'NO',
  vendor: 'premium',
  sponsor: 'gold',
  extId: 'A7',
  photo: '/logo.svg',
  main: ['quayline'],
  staff: ['jonas'],
  staffCanMeet: true,
  marks: ['boats'],
  crafts: [{ vendorRoleId: 'EXHIBITOR', craftConfigId: 'business', crafts: ['maker'] }],
  customData: [
    { customId: 'power', value: '2 kW' },
    { customId: 'insurance', filename: 'proof.pdf' },
  ],
  video: { kind: 'EMBED', url: 'https://film.test', urlSource: { EN_US: 'https://film.test' } },
  gallery: {
    config: { maxCount: 3, imageLimit: 3 },
    items: ['/a.jpg', '/b.jpg'].map((url) => ({ galleryItemType: 'IMAGE', url, analyticsId: url })),
  },
};
const vendor = (changes: Partial<VendorJson> = {}): VendorContent => {
  const json = { ...stored, quota: {}, ...changes };
  return TestBed.runInInjectionContext(() => ({
    ...vendorProjection(json, orgId),
    ...vendorFields(json, orgId),
    ...vendorSource(json, orgId),
  }));
};

describe('VendorForm', () => {
  let form: VendorForm;
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [{ provide: LoginService, useValue: {} }] });
    form = TestBed.runInInjectionContext(() => new VendorForm(orgId));
  });
  const open = (changes?: Partial<VendorJson>) => {
    form.show(vendor(changes));
    return form.group.controls;
  };

  it('sends what was changed, and nothing else', () => {
    const { official, participation, classification, customData, internal, media, basic } = open();
    expect(form.changes('official')).toEqual({});
    official.controls.contact.patchValue({ phone: '', country: '' });
    participation.patchValue({ sponsor: null, main: new Set() });
    classification.patchValue({ subjects: new Set(['harbours']) });
    customData.patchValue({ files: form.value.customData.files.with({ customId: 'insurance', filename: 'new.pdf', tempFileId: 't' }) });
    media.patchValue({ video: english('') });
    basic.patchValue({ photo: {}, backgroundImage: { id: 'upload', url: '/new' } });
    internal.patchValue({ extId: ' ' });
    expect(form.changes('official')).toEqual({
      phone: '',
      country: null,
      sponsor: null,
      main: [],
      businessAreas: ['harbours'],
      customData: [
        { customId: 'power', value: '2 kW' },
        { customId: 'insurance', filename: 'new.pdf', tempFileId: 't' },
      ],
      video: null,
      deletePhoto: true,
      backgroundImage: 'upload',
      extId: null,
    });
  });

  it('keeps what was typed in each version, and saves the one that is asked for with the other fields', () => {
    const edit = { mtime: 1, phone: '', email: 'barges@norrvik.test', descriptionSource: { EN_US: 'Nine barges' } };
    const { official, submitted, participation } = open({ form: edit, needsApproval: true });
    expect(form.value.submitted).toMatchObject({ contact: { phone: '+47 5551', email: 'barges@norrvik.test', country: 'NO' } });
    official.controls.contact.patchValue({ phone: '+47 5552' });
    form.choose('submitted');
    submitted.patchValue({ description: english('Ten barges') });
    participation.patchValue({ booth: 'D13' });
    form.choose('official');
    form.show(vendor({ form: edit, needsApproval: true, hall: 'Hall 2' }));
    expect(form.changes('official')).toEqual({ phone: '+47 5552', booth: 'D13' });
    expect(form.changes('submitted')).toEqual({ email: 'barges@norrvik.test', description: { EN_US: 'Ten barges' }, booth: 'D13' });
  });

  it('knows what a save has left out, and does not send the rest again', () => {
    const edit = { mtime: 1, email: 'barges@norrvik.test' };
    const { official, submitted, participation } = open({ form: edit, needsApproval: true });
    official.controls.contact.patchValue({ phone: '+47 5552' });
    official.markAsDirty();
    form.choose('submitted');
    expect([form.group.dirty, form.hasMoreThan('submitted'), form.hasMoreThan('official')]).toEqual([true, true, false]);
    submitted.controls.contact.patchValue({ website: 'https://norrvik.test' });
    participation.patchValue({ booth: 'D13' });
    form.settle('submitted');
    form.show(vendor({ form: { mtime: 1 }, email: edit.email, website: 'https://norrvik.test', booth: 'D13' }));
    expect(form.changes('official')).toEqual({ phone: '+47 5552' });
  });

  it('can be saved while only the version that is not shown has an error', () => {
    const { official } = open();
    official.controls.contact.patchValue({ email: 'hello' });
    expect(form.group.invalid).toBe(true);
    form.choose('submitted');
    expect(form.group.invalid).toBe(false);
  });

  it.each<[string, Partial<VendorJson>, { readonly hasPublicName?: boolean; readonly adminName?: string; readonly name?: string }, object]>(
    [
      ['one name for all', {}, { adminName: 'Norrvik AS' }, { adminName: { EN_US: 'Norrvik AS' }, name: { EN_US: 'Norrvik AS' } }],
      ['another one for participants', {}, { hasPublicName: true, name: 'The barges' }, { name: { EN_US: 'The barges' } }],
      ['none for participants', { nameSource: { EN_US: 'Barges' } }, { name: ' ' }, { name: { EN_US: 'Norrvik' } }],
      ['only that for participants is stored', { adminNameSource: {} }, {}, {}],
    ],
  )('has two names: %s', (_, changes, { hasPublicName, adminName, name }, sent) => {
    const { basic, official } = open(changes);
    if (hasPublicName !== undefined) basic.patchValue({ hasPublicName });
    if (adminName) basic.patchValue({ adminName: english(adminName) });
    if (name) official.patchValue({ name: english(name) });
    expect(form.changes('official')).toEqual(sent);
  });

  it('takes out a photo although somebody else changes the exhibitor meanwhile', () => {
    const { media } = open();
    const { gallery, portfolio } = form.value.media.lists;
    media.patchValue({ lists: { gallery: withoutItem(gallery, gallery.items[0]!), portfolio } });
    form.show(vendor({ isPublished: true }));
    expect(form.changes('official')).toEqual({
      gallery: [expect.objectContaining({ action: 'REMOVE_IMAGE', url: '/a.jpg' }), expect.objectContaining({ action: 'KEEP_IMAGE' })],
    });
  });

  it('publishes a new exhibitor at once, with the defaults of its event', () => {
    const { config } = mediaGallery({ config: { maxCount: 3, imageLimit: 3 }, items: [] }, orgId);
    const createVendorForm = { galleryConfig: config, portfolioConfig: vendor().portfolio.config } as never;
    form.start({ orgId, primaryLocale: Locale.DE_DE, createVendorForm });
    expect(form.group.invalid).toBe(true);
    const { basic, media, people } = form.group.controls;
    basic.patchValue({ adminName: english('Kranfeld') });
    expect(form.group.invalid).toBe(false);
    expect(form.value.media.lists.gallery.config.maxCount).toBe(3);
    media.patchValue({ video: english('https://film.test') });
    people.patchValue({ staffCanChat: false });
    expect(form.creation()).toMatchObject({
      adminName: { EN_US: 'Kranfeld' },
      name: {},
      isPublished: true,
      locale: 'DE_DE',
      staffCanChat: false,
      staffCanMeet: true,
      extId: undefined,
      video: 'https://film.test',
    });
  });
});
