import type { Clock } from '@core/time/clock';
import type { AdminTable, TableColumn } from '../table/admin-table';
import type { ProductRow } from './product-rows';

const text = { kind: 'TEXT' } as const;

function flagColumn(id: string, title: string, value: (row: ProductRow) => boolean): TableColumn<ProductRow> {
  return { id, title, value, width: 100, filter: { kind: 'YES_NO' } };
}

/** `isNewMarked`: organisers say themselves which products are new. */
export function productsTable(isNewMarked: boolean, clock: Clock): AdminTable<ProductRow> {
  const dayColumn = (id: string, title: string, read: (row: ProductRow) => Date): TableColumn<ProductRow> => {
    return { id, title, width: 200, isHidden: true, value: read, text: (row) => (read(row).getTime() ? clock.date(read(row)) : '') };
  };
  return {
    key: 'PRODUCT',
    rowId: ({ product }) => String(product.orgProductId),
    columns: [
      {
        ...flagColumn('isPublished', $localize`:@@org_admin.ticket_category.published:Published`, ({ product }) => product.isPublished),
        isHidden: true,
      },
      {
        ...{ id: 'nameSource', title: $localize`:@@org_admin.rooms.name:Name`, width: 300, isPerLocale: true, isTitle: true },
        value: ({ product }, locale) => product.nameSource.getText(locale),
        filter: text,
      },
      {
        ...{ id: 'catalog', title: $localize`:@@org_admin.products.catalog:Catalogue`, width: 200 },
        value: ({ catalog }) => catalog,
        filter: { kind: 'LABEL', label: ({ catalog }) => catalog },
      },
      flagColumn('hasTeaser', $localize`:@@org_admin.products.picture:Picture`, ({ product }) => !product.isDefaultPhoto),
      {
        ...{ id: 'contact', title: $localize`:@@org_admin.products.contacts:Contacts`, width: 300 },
        value: ({ contacts }) => contacts,
        filter: text,
      },
      {
        ...{ id: 'partners', title: $localize`:@@org_admin.menu.vendors:Exhibitors`, width: 300 },
        value: ({ partners }) => partners,
        filter: text,
      },
      ...(isNewMarked ? [flagColumn('isNew', $localize`:@@org_admin.products.new:New`, ({ product }) => product.isNew)] : []),
      dayColumn('cTime', $localize`:@@org_admin.products.created:Created`, ({ product }) => product.ctime),
      dayColumn('editMtime', $localize`:@@org_admin.products.edited:Edited`, ({ product }) => product.editMtime),
    ],
  };
}
