/*
 * Derives the shop label of a ticket category from its publication, sale period and remaining
 * quantity, and describes the table that lists the categories. The label depends on the `now` that
 * is passed in, so the caller decides how fresh it is.
 */
import { formatPrice } from '@repositories/ticket-category/price';
import type { TicketCategorySource } from '@repositories/ticket-category/ticket-category.service';
import type { AdminTable } from '../../table/admin-table';

/** What buyers find in the shop. */
export function shopStatus(
  { isPublished, availability, quantitySource }: Pick<TicketCategorySource, 'isPublished' | 'availability' | 'quantitySource'>,
  now: Date,
) {
  // The first rule that fits wins, so the order matters. An unpublished category whose sale is
  // over reads “Unpublished”, and one with nothing remaining reads “Sold out” even before its sale
  // starts.
  if (!isPublished) return { label: $localize`:@@org_admin.ticket_category.unpublished:Unpublished` } as const;
  // Both comparisons with `now` are strict, so a category counts as on sale at the exact moments
  // of its start and its end.
  if (availability.end < now) return { label: $localize`:@@org_admin.ticket_category.ended:Sale has ended`, tone: 'warning' } as const;
  if (quantitySource.remaining <= 0) return { label: $localize`:@@checkout_lib.sold_out:Sold out`, tone: 'tint' } as const;
  if (now < availability.start) return { label: $localize`:@@org_admin.ticket_category.to_come:Not on sale yet`, tone: 'tint' } as const;
  return { label: $localize`:@@org_admin.ticket_category.published:Published`, tone: 'success' } as const;
}

export const categoriesTable: AdminTable<TicketCategorySource> = {
  key: 'TICKET_CATEGORY',
  rowId: ({ orgTicketCategoryId }) => orgTicketCategoryId.ticketCategoryId,
  orderOf: ({ order }) => order,
  columns: [
    {
      id: 'categoryName',
      title: $localize`:@@org_admin.ticket_category.name:Name`,
      width: 280,
      isTitle: true,
      isPerLocale: true,
      value: ({ nameSource }) => nameSource,
    },
    {
      id: 'price',
      title: $localize`:@@org_admin.ticket_category.price:Price`,
      width: 110,
      align: 'end',
      // The value stays the plain number, and only `text` is formatted.
      value: ({ price }) => price,
      text: ({ price }) => formatPrice(price),
    },
    {
      id: 'quantityTotal',
      title: $localize`:@@org_admin.ticket_category.quantity:Quantity`,
      width: 110,
      align: 'end',
      value: ({ quantitySource }) => quantitySource.total,
    },
    {
      id: 'quantitySold',
      title: $localize`:@@org_admin.ticket_category.sold:Sold`,
      width: 110,
      align: 'end',
      value: ({ quantitySource }) => quantitySource.sold,
    },
    {
      id: 'isPublished',
      title: $localize`:@@org_admin.ticket_category.in_the_shop:In the shop`,
      width: 160,
      value: ({ isPublished }) => isPublished,
    },
  ],
};
