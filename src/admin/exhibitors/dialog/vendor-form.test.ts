/*
 * Tests the form of an exhibitor from the stored JSON to the JSON that a save sends. A test feeds
 * an exhibitor in by open or follow, patches a form group in place of typing, and compares the
 * resulting changes or creation with what is expected. The variables versions, form and event are
 * set anew before each test. form is the official version, whereas versions.group belongs to the
 * version that shows, so the two differ while an edit waits for approval.
 */
import { TestBed } from '@angular/core/testing';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { LoginService } from '@core/session/login.service';
import { mediaGallery } from '@repositories/media/media-gallery';
import { withoutItem } from '@repositories/media/media-list';
import { readOrganizationSource } from '@repositories/organization/organization-model';
import { readVendor, vendorProjection, vendorSource } from '@repositories/vendor/vendor-model';
import type { VendorJson, VendorUpdate } from '@repositories/vendor/vendor.api';
import { of } from 'rxjs';
import { FormVersions } from '../../card/form-versions';
import { newVendor, type VendorContent, vendorCreation, vendorFields, type VendorRecord, withVendorProposal } from './vendor-fields';

const orgId = 'expo';
/**
 * An empty text gives no language at all, not an English entry without text.
 */
const english = (text: string) => TranslatedText.fromJson(text ? { EN_US: text } : {});

/**
 * Both names are the same, so that a separate name for participants starts switched off. The
 * custom data has one answer and one file, to cover both halves of the list.
 */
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
/**
 * The changes replace whole top-level fields of the stored JSON and are not merged into them: an
 * empty adminNameSource removes the name in every language. The readers run in an injection
 * context.
 */
const vendor = (changes: Partial<VendorJson> = {}): VendorContent => {
  const json = { ...stored, quota: {}, ...changes };
  return TestBed.runInInjectionContext(() => ({
    ...vendorProjection(json, orgId),
    ...readVendor(json, orgId),
    ...vendorSource(json, orgId),
  }));
};

describe('the form of an exhibitor', () => {
  let versions: FormVersions<VendorRecord, VendorUpdate, typeof vendorFields>;
  let form: typeof versions.official;
  let event: VendorRecord['event'];
  beforeEach(() => {
    // An empty object is enough as long as nothing under test uses the session.
    TestBed.configureTestingModule({ providers: [{ provide: LoginService, useValue: {} }] });
    versions = new FormVersions<VendorRecord, VendorUpdate, typeof vendorFields>(vendorFields);
    form = versions.official;
    // The ids match those in the custom data of the stored exhibitor.
    const customFields = [
      { type: 'VendorStringField', customId: 'power', label: 'Power', default: '', required: false, multiline: false, maxlen: 99 },
      { type: 'VendorFileField', customId: 'insurance', label: 'Insurance', mimeTypes: [] },
    ];
    const json = { orgId, mtime: 1, nameSource: {}, customFields, videos: { isVendorEnabled: true } };
    event = { ...TestBed.runInInjectionContext(() => readOrganizationSource(json as never, orgId)), orgId } as never;
  });
  // Only an exhibitor that needs approval comes with a second record, in which the proposal is
  // laid over the official content. Otherwise undefined is passed, and the official version shows.
  const follow = (from: VendorContent) => {
    const record = { event, vendor: from, perks: [], tables: [], hasTags: true, languages: [] };
    versions.follow(
      record,
      from.needsApproval ? { record: { ...record, vendor: withVendorProposal(from) }, time: new Date(0) } : undefined,
    );
  };
  // A second call in the same test plays the part of a new stored state that arrives while the
  // form is being edited.
  const open = (changes?: Partial<VendorJson>) => {
    follow(vendor(changes));
    return versions.group;
  };

  it('sends what was changed, and nothing else', () => {
    const group = open();
    expect(form.changes()).toEqual({});
    group.patchValue({ phone: '', country: '', sponsor: null, main: new Set() });
    // The answer for power is expected in the result too, because answers and files are sent as
    // one list even if only a file was replaced.
    group.patchValue({ files: form.values.files.with({ customId: 'insurance', filename: 'new.pdf', tempFileId: 't' }) });
    // Each of these clears or replaces in its own way: the empty video and the blank ext id become
    // null, the photo without address becomes deletePhoto, and the upload is sent by its id.
    group.patchValue({ video: english(''), photo: {}, backgroundImage: { id: 'upload', url: '/new' }, extId: ' ' });
    expect(form.changes()).toEqual({
      phone: '',
      country: null,
      sponsor: null,
      main: [],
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

  it('keeps what was typed in each version, and saves the one that shows with the other fields', () => {
    const edit = { mtime: 1, phone: '', email: 'barges@norrvik.test', descriptionSource: { EN_US: 'Nine barges' } };
    const group = open({ form: edit, needsApproval: true });
    form.group.patchValue({ phone: '+47 5552' });
    // The phone was left empty in the edit, so the stored 5551 shows here, not the 5552 just typed
    // in the official version.
    expect(versions.form().values).toMatchObject({ phone: '+47 5551', email: 'barges@norrvik.test', country: 'NO' });
    group.patchValue({ description: english('Ten barges'), booth: 'D13' });
    // The hall is changed by somebody else. It must neither undo what was typed nor turn up among
    // the changes.
    open({ form: edit, needsApproval: true, hall: 'Hall 2' });
    const changes = { email: 'barges@norrvik.test', description: { EN_US: 'Ten barges' }, booth: 'D13' };
    // The email counts as a change although nobody typed it here, since it differs from the
    // official one. The booth belongs to both versions and is therefore expected again below, next
    // to the official phone.
    expect(versions.form().changes(form)).toEqual(changes);
    versions.show(false);
    expect(form.changes()).toEqual({ phone: '+47 5552', booth: 'D13' });
  });

  it('knows what a save has left out, and does not send the rest again', () => {
    const edit = { mtime: 1, email: 'barges@norrvik.test' };
    const group = open({ form: edit, needsApproval: true });
    form.group.patchValue({ phone: '+47 5552' });
    expect([versions.isDirty, form.group.dirty, group.dirty]).toEqual([true, true, false]);
    group.patchValue({ website: 'https://norrvik.test', booth: 'D13' });
    versions.save(() => of(undefined)).subscribe();
    // The stored exhibitor now contains what was saved, and no approval is pending, so the
    // official version shows. Only its phone is left, because the save sent the other version.
    open({ form: { mtime: 1 }, email: edit.email, website: 'https://norrvik.test', booth: 'D13' });
    expect(versions.form().changes()).toEqual({ phone: '+47 5552' });
  });

  it('can be saved while only the version that is not shown has an error', () => {
    open({ form: { mtime: 1 }, needsApproval: true });
    form.group.patchValue({ email: 'hello' });
    expect(versions.group.invalid).toBe(false);
    versions.show(false);
    expect(versions.group.invalid).toBe(true);
  });

  // Each row has a title, the changes to the stored exhibitor, what is typed, and what must be
  // sent. In the third row, Barges differs from Norrvik, so the separate name starts switched on;
  // blanking it makes the name fall back to Norrvik.
  it.each<[string, Partial<VendorJson>, { readonly hasPublicName?: boolean; readonly adminName?: string; readonly name?: string }, object]>(
    [
      ['one name for all', {}, { adminName: 'Norrvik AS' }, { adminName: { EN_US: 'Norrvik AS' }, name: { EN_US: 'Norrvik AS' } }],
      ['another one for participants', {}, { hasPublicName: true, name: 'The barges' }, { name: { EN_US: 'The barges' } }],
      ['none for participants', { nameSource: { EN_US: 'Barges' } }, { name: ' ' }, { name: { EN_US: 'Norrvik' } }],
      ['only that for participants is stored', { adminNameSource: {} }, {}, {}],
    ],
  )('has two names: %s', (_, changes, { hasPublicName, adminName, name }, sent) => {
    const group = open(changes);
    if (hasPublicName !== undefined) group.patchValue({ hasPublicName });
    if (adminName) group.patchValue({ adminName: english(adminName) });
    // A single space is truthy, so the blank name of the third row does reach the form.
    if (name) group.patchValue({ name: english(name) });
    expect(form.changes()).toEqual(sent);
  });

  it('takes out a photo although somebody else changes the exhibitor meanwhile', () => {
    const group = open();
    const { gallery, portfolio } = form.values.media;
    group.patchValue({ media: { gallery: withoutItem(gallery, gallery.items[0]!), portfolio } });
    open({ isPublished: true });
    // The list names the kept image as well as the removed one. The portfolio was handed back
    // unchanged and is not sent.
    expect(form.changes()).toEqual({
      gallery: [expect.objectContaining({ action: 'REMOVE_IMAGE', url: '/a.jpg' }), expect.objectContaining({ action: 'KEEP_IMAGE' })],
    });
  });

  it('creates an exhibitor as a whole, with the defaults of its event', () => {
    const { config } = mediaGallery({ config: { maxCount: 3, imageLimit: 3 }, items: [] }, orgId);
    const createVendorForm = { galleryConfig: config, portfolioConfig: vendor().portfolio.config };
    // The locale and the limits of the gallery differ from a plain blank, which shows that they
    // are taken from the event.
    follow(TestBed.runInInjectionContext(() => newVendor({ orgId, primaryLocale: Locale.DE_DE, createVendorForm } as never)));
    const { group } = form;
    expect(group.invalid).toBe(true);
    group.patchValue({ adminName: english('Kranfeld') });
    expect(group.invalid).toBe(false);
    expect(form.values.media.gallery.config.maxCount).toBe(3);
    group.patchValue({ video: english('https://film.test/barges'), staffCanChat: false });
    const creation = vendorCreation({ ...form.all(), isPublished: true });
    // Empty fields are expected too, since a creation has no stored exhibitor to fall back on. The
    // name is empty because no separate one was entered.
    expect(creation).toMatchObject({
      ...{ description: {}, address: '', zipCode: '', city: {}, country: null, email: '', phone: '', website: '', twitter: '' },
      ...{ vendor: null, perks: [], vipQuestion: {}, gallery: [], portfolio: [] },
      adminName: { EN_US: 'Kranfeld' },
      name: {},
      isPublished: true,
      locale: 'DE_DE',
      staffCanChat: false,
      staffCanMeet: true,
      video: 'https://film.test/barges',
    });
    // toMatchObject ignores additional keys, so the absence of extId needs its own check.
    expect(Object.keys(creation)).not.toContain('extId');
  });
});
