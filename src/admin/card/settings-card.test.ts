/*
 * Checks the validators and the trimming of the field functions. A row puts one field into a form
 * with a value, and states what is sent.
 */
import { RecordForm } from '@core/forms/record-form';
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { type CardFields, emailField, numberField, textField, translatedField } from './settings-card';

interface Held {
  readonly value: unknown;
}

const english = (text: string) => TranslatedText.makeSingle(Locale.EN_US, text);
/**
 * `never` lets the same declaration serve fields of any value type.
 */
const declared = { label: 'Value', read: ({ value }: Held) => value as never, send: (value: unknown) => ({ value }) };

it.each<[string, CardFields<Held, Held>[string], value: unknown, sent?: unknown]>([
  ['a required name of blanks', translatedField({ ...declared, required: true }), english('  ')],
  ['a required text of blanks', textField({ ...declared, required: true }), '  '],
  ['a name', translatedField({ ...declared, required: true }), english(' Quay '), { EN_US: 'Quay' }],
  ['a text', textField({ ...declared, required: true }), ' Quay ', 'Quay'],
  ['no e-mail address', emailField(declared), 'quay@'],
  ['half a seat', numberField<number, Held, Held>(declared), 2.5],
  ['no number', numberField<null, Held, Held>(declared), null, null],
  ['a price that is only shown', numberField<number, Held, Held>({ ...declared, isReadOnly: true, required: true }), 59.5, 59.5],
])('a form takes what is right, and sends it without blanks around it: %s', (_, field, value, sent) => {
  const form = new RecordForm<Held, Held>({ value: field }, { value });
  // An invalid form yields undefined, which matches the absent entry.
  expect(form.group.valid ? form.all().value : undefined).toEqual(sent);
});
