/*
 * Tests the category form through `RecordForm`, without rendering a dialog, and the shop labels
 * through `shopStatus`. The form tests follow a draft or a stored category, patch the controls as
 * a user would, and compare what would be sent. The four dates at the top, in ascending order,
 * serve both parts.
 */
import { RecordForm } from '@core/forms/record-form';
import { TranslatedText } from '@core/locale/translated-text.api';
import { PeriodCollection, TimedPeriod } from '@core/time/period.api';
import { FlagSet } from '@core/values/flag-set';
import { shopStatus } from './categories.table';
import { categoryFields, newDraft } from './category-form';

/**
 * In order: the frozen present, the start of the event, its end, and a moment one day after that
 * end. The cast restores the tuple that `map` widens to an array.
 */
const [today, start, end, later] = ['2026-03-01T12:00Z', '2026-03-10T08:00Z', '2026-03-12T17:00Z', '2026-03-13T17:00Z'].map(
  (it) => new Date(it),
) as [Date, Date, Date, Date];
const event = {
  occurs: new PeriodCollection([TimedPeriod.fromDates(start, end)]),
  categories: FlagSet.fromArray(['press']),
  categoryLabels: new Map([['press', 'Press']]),
  categoryShortLabels: new Map<string, string>(),
};

describe('the form of a ticket category', () => {
  // Freezes the clock at `today`, so code that reads the time itself agrees with the date passed
  // to `newDraft`.
  beforeEach(() => vi.useFakeTimers({ now: today }));
  afterEach(() => vi.useRealTimers());

  it('creates a category that is on sale until the event ends', () => {
    const form = new RecordForm(categoryFields(event, 'help@example.test'));
    form.follow(newDraft(event, today));
    form.group.patchValue({ name: TranslatedText.fromJson({ EN_US: 'Day pass' }), category: 'press' });
    expect(form.group.valid).toBe(false); // nobody has said yet how many there are
    form.group.patchValue({ quantity: 50 });
    // The sale ends with the event because the event is still to come at `today`. Dates go out as
    // milliseconds, and the price as the number 0 although its control holds text.
    expect(form.all()).toEqual({
      name: { EN_US: 'Day pass' },
      description: {},
      availability: { start: today.getTime(), end: end.getTime() },
      price: 0,
      quantity: 50,
      category: 'press',
      isVip: false,
      isPublished: false,
    });
  });

  it('sends only what has changed, a period as a whole, and whole numbers', () => {
    const form = new RecordForm(categoryFields(event, 'help@example.test'));
    const nameSource = TranslatedText.fromJson({ EN_US: 'Day pass' });
    form.follow({
      ...newDraft(event, today),
      nameSource,
      availability: TimedPeriod.fromDates(start, end),
      category: 'press',
      price: 12.5,
      quantitySource: { total: 9 },
    });
    // Following a record must not count as editing, also where `read` converts the value, as it
    // does with the price of 12.5.
    expect([form.group.dirty, form.changes()]).toEqual([false, {}]);
    form.group.patchValue({ availability: TimedPeriod.fromDates(start, later), category: null });
    // Only the end has moved, yet the start is sent with it. The cleared category goes out as an
    // explicit null and is not left out.
    expect(form.changes()).toEqual({ availability: { start: start.getTime(), end: later.getTime() }, category: null });
    expect(form.group.valid).toBe(true);
    // A negative number, a fraction and an empty field must each make the form invalid; the patch
    // before this loop left it valid.
    for (const quantity of [-1, 1.5, null]) {
      form.group.patchValue({ quantity });
      expect(form.group.valid).toBe(false);
    }
  });
});

// Each row overrides part of a category that is on sale, so the label can only come from that
// override.
it.each([
  ['Published', {}],
  ['Unpublished', { isPublished: false }],
  ['Not on sale yet', { availability: TimedPeriod.fromDates(later, later) }],
  ['Sale has ended', { availability: TimedPeriod.fromDates(today, start) }],
  ['Sold out', { quantitySource: { total: 5, sold: 5, remaining: 0 } }],
])('says of a ticket category: %s', (label, fields) => {
  const onSale = {
    isPublished: true,
    availability: TimedPeriod.fromDates(today, later),
    quantitySource: { total: 5, sold: 1, remaining: 4 },
  };
  // Judged at `end`: the default period from `today` to `later` is open, the one up to `start` is
  // over, and the one at `later` has not begun.
  expect(shopStatus({ ...onSale, ...fields }, end).label).toBe(label);
});
