/*
 * Checks, through a real `RecordForm`, that the field definitions turn edits into the smallest
 * update. Each row gives a title, the values patched into a fresh form and the update expected
 * from it.
 */
import { RecordForm } from '@core/forms/record-form';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { Country } from '@core/values/country';
import type { VendorUpdate } from '@repositories/vendor/vendor.api';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { contactFields, profileFields } from './profile-fields';

const fields = { ...profileFields, ...contactFields };
/**
 * Has a logo but no cover, so that removing a picture can be tried both where there is one and
 * where there is none.
 */
const vendor = {
  ...{ address: 'Pier 4', zipCode: '20457', email: 'hello@quay.test', phone: '', website: '', country: Country.DE },
  ...{ facebook: '', linkedin: '', twitter: '', xing: '', instagram: '', youtube: '' },
  nameSource: TranslatedText.fromJson({ EN_US: 'Quay', DE_DE: 'Kai' }),
  descriptionSource: TranslatedText.makeEmpty(),
  citySource: TranslatedText.fromJson({ EN_US: 'Hamburg' }),
  photo: '/logo.svg',
  backgroundImage: undefined,
} as unknown as VendorSource;

// In the "a text" row the phone is patched with the value it had and is left out, and the address
// loses its last space but keeps its line break. In the last row no deletion may be sent.
it.each<[string, object, object]>([
  ['nothing', {}, {}],
  ['a text', { address: 'Pier 4\nDock B ', phone: '' }, { address: 'Pier 4\nDock B' }],
  ['a text that was cleared', { email: '' }, { email: '' }],
  [
    'a name in one language',
    { name: vendor.nameSource.withText(Locale.DE_DE, 'Kaikante') },
    { name: { EN_US: 'Quay', DE_DE: 'Kaikante' } },
  ],
  ['another country', { country: 'AT' }, { country: 'AT' }],
  ['no country', { country: '' }, { country: null }],
  ['a new logo', { photo: { id: 'temp1', url: 'blob:1' } }, { photo: 'temp1' }],
  ['no logo', { photo: {} }, { deletePhoto: true }],
  ['no cover where there was none', { backgroundImage: {} }, {}],
])('sends only what was changed: %s', (_, edited, changes) => {
  const form = new RecordForm<VendorSource, VendorUpdate, typeof fields>(fields, vendor);
  form.group.patchValue(edited);
  expect(form.changes()).toEqual(changes);
});
