/*
 * Describes the admin table of products as data: how a row is identified, how rows are sorted at
 * first and which columns there are. `productsTable` puts the columns together from the fields of
 * a row, and two helpers build the shapes that recur, one for yes-or-no columns and one for dates.
 * Nothing is kept between calls, so a changed `isNewMarked` takes effect with the table of a new
 * call.
 */
import type { Clock } from '@core/time/clock';
import type { AdminTable, TableColumn } from '../table/admin-table';
import type { ProductRow } from './product-rows';

const text = { kind: 'TEXT' } as const;

/**
 * `undefined` means that the answer is not known, which differs from a no. For `isNew`, a row
 * without `details` gives `undefined` and is unknown, while `details.isNew === false` is known and
 * false.
 */
function flagColumn(id: string, title: string, value: (row: ProductRow) => boolean | undefined): TableColumn<ProductRow> {
  return { id, title, value, isKnown: (row) => value(row) !== undefined, width: 100, filter: { kind: 'YES_NO' } };
}

/** `isNewMarked`: organisers say themselves which products are new. */
export function productsTable(isNewMarked: boolean, clock: Clock): AdminTable<ProductRow> {
  const dayColumn = (id: string, title: string, read: (row: ProductRow) => Date | undefined): TableColumn<ProductRow> => {
    // A time of 0 and the `NaN` of an invalid date are both falsy and end up as `undefined`: `new
    // Date(0)` has no value here and an empty text, not a day in 1970.
    const value = (row: ProductRow) => (read(row)?.getTime() ? read(row) : undefined);
    const text = (row: ProductRow) => {
      const day = value(row);
      return day ? clock.date(day) : '';
    };
    // Asks `read`, not `value`: a row whose date is 0 is known and has no day to show, while a row
    // without a date object is not known.
    return { id, title, width: 230, isHidden: true, value, isKnown: (row) => !!read(row), text, filter: { kind: 'DATE' } };
  };
  return {
    key: 'PRODUCT',
    rowId: ({ product }) => String(product.orgProductId),
    // Those that participants do not see yet come first.
    order: [{ field: 'isPublished', dir: 'asc' }],
    columns: [
      {
        ...flagColumn('isPublished', $localize`:@@org_admin.vendors.status.published:Published`, ({ product }) => product.isPublished),
        isHidden: true,
      },
      {
        ...{ id: 'nameSource', title: $localize`:@@org_admin.rooms.name:Name`, width: 300, isPerLocale: true, isTitle: true },
        value: ({ names }) => names,
        isKnown: (it, locale) => it.isNameKnown(locale),
        filter: text,
      },
      {
        ...{ id: 'catalog', title: $localize`:@@org_admin.products.catalog:Catalogue`, width: 200 },
        value: ({ catalog }) => catalog,
        filter: { kind: 'LABEL', label: ({ catalog }) => catalog },
      },
      flagColumn('hasTeaser', $localize`:@@org_admin.products.picture:Picture`, ({ product }) => !product.isDefaultPhoto),
      {
        ...{ id: 'contact', title: $localize`:@@org_admin.products.contacts:Contacts`, width: 260 },
        value: ({ contacts }) => contacts,
        isKnown: ({ contacts }) => !!contacts,
        filter: text,
      },
      {
        ...{ id: 'partners', title: $localize`:@@org_admin.menu.vendors:Exhibitors`, width: 260 },
        value: ({ partners }) => partners,
        isKnown: ({ partners }) => !!partners,
        filter: text,
      },
      ...(isNewMarked ? [flagColumn('isNew', $localize`:@@org_admin.products.new:New`, ({ details }) => details?.isNew)] : []),
      dayColumn('cTime', $localize`:@@org_admin.products.created:Created`, ({ details }) => details?.ctime),
      dayColumn('editMtime', $localize`:@@org_admin.products.edited:Edited`, ({ details }) => details?.editMtime),
    ],
  };
}
