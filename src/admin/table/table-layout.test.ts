/*
 * Checks how a stored column layout is reconciled with the defaults of a table: what still fits is
 * kept and completed, and anything else gives way to the defaults as a whole, with a warning.
 */
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import { fittingLayout, type StoredLayout, type TableLayout } from './table-layout';

const layout = (columns: Readonly<Record<string, number>>, hidden = ''): TableLayout => ({
  columnOrder: Object.keys(columns),
  columnVisibility: Object.fromEntries(Object.keys(columns).map((id) => [id, id !== hidden])),
  columnSizing: { ...columns },
});
const locales = [Locale.EN_US, Locale.DE_DE];
const defaults = layout({ a: 100, b: 200, c: 300 }, 'c');

describe('the stored columns of a table', () => {
  it.each([
    { name: 'are those of the user', stored: layout({ c: 310, a: 100, b: 90 }, 'a'), fitting: layout({ c: 310, a: 100, b: 90 }, 'a') },
    {
      name: 'have a new column at its usual place, also beside one that only another table has',
      stored: layout({ other: 50, c: 310, a: 110 }, 'other'),
      fitting: layout({ other: 50, c: 310, b: 200, a: 110 }, 'other'),
    },
  ])('$name', ({ stored, fitting }) => {
    // In the second case b is second in the defaults, and a is second in the stored order once
    // other is left out, so b goes right before a.
    expect(fittingLayout({ locales, ...stored }, locales, defaults)).toEqual(fitting);
  });

  it.each([
    { name: 'the event has got another first language', stored: { ...layout({ a: 1 }), locales: [...locales].reverse() } },
    { name: 'they cannot be read', stored: { locales, columnOrder: 'a' } },
  ])('are dropped if $name', ({ stored }) => {
    const warn = vi.spyOn(log, 'warn').mockReturnValue();
    // The text 'a' alone would pass, since a Set takes its letters; Object.entries throws on the
    // missing visibility, and the catch returns the defaults.
    expect(fittingLayout(stored as unknown as StoredLayout, locales, defaults)).toBe(defaults);
    expect(warn).toHaveBeenCalled();
  });
});
