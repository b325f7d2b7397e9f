/*
 * Builds one collection from four fields of different kinds and shares it among the tests, none of
 * which changes it. The first group covers which fields a form shows, their defaults and their
 * options; the second covers when two sets of answers are equal.
 */
import { log } from '@core/log/logger';
import { Course } from '../course';
import { CustomDataCollection } from './custom-data';
import { CustomFieldCollection, type CustomSelectField } from './custom-field';
import type { CustomFieldJson } from './custom-field.api';

const json: readonly CustomFieldJson[] = [
  { type: 'TechCheckboxField', customId: 'power', label: 'Power', default: true },
  {
    type: 'BookingSelectField',
    customId: 'lunch',
    label: 'Lunch',
    default: '',
    keys: ['meat', 'plants'],
    options: ['With meat', 'Without'],
    filter: { category: ['guest', 'press'], course: ['ON_PREMISE'] },
  },
  { type: 'BookingIntegerField', customId: 'seats', label: 'Seats', default: null, required: true, range: [1, 4] },
  { type: 'VendorFileField', customId: 'plan', label: 'Plan of the stand', mimeTypes: ['PDF', 'CAD'] },
];
const fields = CustomFieldCollection.fromJson(json);
const ids = (shown: readonly { readonly customId: string }[]) => shown.map((field) => field.customId);

describe('CustomFieldCollection', () => {
  // Of the booking fields only lunch has a filter: guest or press, and on site. Press on site
  // passes both parts, and press online fails on the course. A category that is given as undefined
  // fails too, whereas without any conditions nothing is filtered out.
  it.each([
    [{ category: 'press', course: Course.ON_PREMISE }, ['lunch', 'seats']],
    [{ category: 'press', course: Course.ONLINE }, ['seats']],
    [{ category: undefined, course: Course.ON_PREMISE }, ['seats']],
    [undefined, ['lunch', 'seats']],
  ])('shows the fields that are asked of %j, and has the defaults of all', (conditions, shown) => {
    const answered = CustomDataCollection.fromJson([{ customId: 'seats', value: 2 }]);
    const view = fields.view('booking', answered, conditions);
    expect(ids(view.fields)).toEqual(shown);
    // Lunch has its default '' even in the rows that don't show it, and the answer 2 for seats
    // isn't replaced by the default null.
    expect(view.data.equals(answered.with({ customId: 'lunch', value: '' }))).toBe(true);
  });

  it('has no default for a file', () => {
    const view = fields.view('vendorFile', CustomDataCollection.fromJson());
    // The field itself is still shown; only its answer is missing.
    expect([ids(view.fields), view.data.toJson()]).toEqual([['plan'], []]);
  });

  it('leaves out types of field that are not known yet', () => {
    // The unknown type is logged as an error, which the mock keeps out of the test output.
    vi.spyOn(log, 'error').mockReturnValue();
    const unknown = { type: 'BookingDateField', customId: 'arrival', label: 'Arrival' } as unknown as CustomFieldJson;
    // The unknown field stands first, so this also shows that the ones after it are kept, in their
    // order.
    expect(ids(CustomFieldCollection.fromJson([unknown, ...json]).fields)).toEqual(ids(json));
  });

  it('finds the label of an option', () => {
    const lunch = fields.byId.get('lunch') as CustomSelectField;
    // Keys and labels are paired by position: 'plants' is the second key and 'Without' the second
    // label. 'fish' is no key of this field.
    expect([lunch.getOption('plants'), lunch.getOption('fish')]).toEqual(['Without', undefined]);
  });
});

describe('CustomDataCollection', () => {
  const data = CustomDataCollection.fromJson([
    { customId: 'seats', value: 2 },
    { customId: 'plan', filename: 'plan.pdf' },
  ]);

  it('compares answers, in any order', () => {
    const reversed = CustomDataCollection.fromJson([...data.toJson()].reverse());
    expect(data.equals(reversed)).toBe(true);
    expect(data.equals(data.with({ customId: 'seats', value: null }))).toBe(false);
    // Only tempFileId differs: a new upload under the same file name counts as a change.
    expect(data.equals(data.with({ customId: 'plan', filename: 'plan.pdf', tempFileId: 'new' }))).toBe(false);
    expect(data.equals(data.without(fields.byId.get('plan')!))).toBe(false);
  });
});
