import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import { fittingLayout, isSameLayout, type StoredLayout, type TableLayout } from './table-layout';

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
      name: 'leave out a column that is gone',
      stored: layout({ gone: 50, b: 90, a: 100, c: 300 }),
      fitting: layout({ b: 90, a: 100, c: 300 }),
    },
    { name: 'have a new column at its usual place', stored: layout({ c: 310, a: 110 }), fitting: layout({ c: 310, b: 200, a: 110 }) },
  ])('$name', ({ stored, fitting }) => {
    expect(isSameLayout(fittingLayout({ locales, ...stored }, locales, defaults), fitting)).toBe(true);
  });

  it.each([
    { name: 'the event has got another first language', stored: { ...layout({ a: 1 }), locales: [...locales].reverse() } },
    { name: 'they cannot be read', stored: { locales, columnOrder: 'a' } },
  ])('are dropped if $name', ({ stored }) => {
    const warn = vi.spyOn(log, 'warn').mockReturnValue();
    expect(fittingLayout(stored as unknown as StoredLayout, locales, defaults)).toBe(defaults);
    expect(warn).toHaveBeenCalled();
  });
});
