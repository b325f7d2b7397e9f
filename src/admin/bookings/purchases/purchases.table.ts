/*
 * Describes the columns of the two booking tables, for partners and for sessions. Columns that
 * both need are written against the plain purchase row, so either table can take them in. The
 * clock of the event decides how dates are written and how wide their column is. A column's value
 * can differ from the text it shows, and isKnown separates a value that is still missing from one
 * that is empty.
 */
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { Clock } from '@core/time/clock';
import { VendorState } from '@repositories/vendor/vendor-zygote';
import type { PartnerBooking } from '@repositories/purchase/purchase.service';
import { type AdminTable, type TableColumn, timeWidth } from '../../table/admin-table';
import type { ReviewState } from '../../card/dialog-form.component';
import type { PurchaseRow, SessionBookingRow } from './purchase-rows';

/**
 * The partner table takes its texts for display and filter from here, and the page takes label and
 * tone for its tags, so the two agree. The Record type demands an entry for every state.
 */
export const vendorStates: Readonly<Record<VendorState, ReviewState>> = {
  [VendorState.REQUESTED]: { label: $localize`:@@org_admin.bookings.to_decide:To decide`, tone: 'warning' },
  [VendorState.ACCEPTED]: { label: $localize`:@@org_admin.bookings.accepted:Accepted`, tone: 'success' },
  [VendorState.REJECTED]: { label: $localize`:@@org_admin.bookings.rejected:Rejected`, tone: 'error' },
};

/**
 * The const assertion keeps the kind as the literal 'TEXT'; as a plain string it would not fit a
 * union of filter kinds.
 */
const text = { kind: 'TEXT' } as const;

const orderColumn: TableColumn<PurchaseRow> = {
  id: 'purchaseOrderId',
  title: $localize`:@@org_admin.bookings.order_id:Booking order ID`,
  width: 130,
  value: ({ purchase }) => purchase.reference.purchaseOrderId,
  filter: text,
};
const invoiceColumn: TableColumn<PurchaseRow> = {
  id: 'invoiceNumber',
  title: $localize`:@@org_admin.bookings.invoice:Invoice number`,
  width: 120,
  // Undefined for a purchase that has no invoice.
  value: ({ purchase }) => purchase.invoice?.invoiceNumber.label,
  filter: text,
};

/**
 * The title is a parameter because the two tables name the same date differently.
 */
function dateColumn(title: string, clock: Clock): TableColumn<PurchaseRow> {
  return {
    id: 'orderDate',
    title,
    width: timeWidth(clock),
    // The value stays a Date, so the column can be compared by the moment itself, and the text
    // below is just for reading.
    value: ({ purchase }) => purchase.ctime,
    text: ({ purchase }) => clock.dateTimeAndZone(purchase.ctime),
    filter: { kind: 'DATE' },
  };
}

function emailColumn(title: string, width: number): TableColumn<PurchaseRow> {
  // An empty address counts as known, because the buyer was found and has none. Testing for
  // truthiness here would make such a buyer look as if still loading.
  return { id: 'email', title, width, value: ({ email }) => email, isKnown: ({ email }) => email !== undefined, filter: text };
}

/** `nameOf` gives a text in the user's language. */
export function partnerBookingsTable(clock: Clock, nameOf: (text: TranslatedText) => string) {
  // Serves as the cell's text and as the filter's label, so a filter offers the same words that
  // the rows show.
  const stateOf = ({ purchase }: PurchaseRow<PartnerBooking>) => vendorStates[purchase.zygote.state].label;
  return {
    key: 'PARTNER_BOOKING',
    // Those that wait for the organisers come first.
    order: [
      { field: 'state', dir: 'asc' },
      { field: 'orderDate', dir: 'desc' },
    ],
    rowId: ({ purchase }) => String(purchase.reference),
    columns: [
      orderColumn,
      invoiceColumn,
      {
        id: 'partnerName',
        title: $localize`:@@org_admin.bookings.partner:Partner name`,
        width: 240,
        isTitle: true,
        // The name is resolved when the value is read, not when the table is built, so it follows
        // what nameOf returns at that time.
        value: ({ purchase }) => nameOf(purchase.zygote.name),
        filter: text,
      },
      {
        id: 'state',
        title: $localize`:@@org_admin.bookings.state:State`,
        width: 120,
        // The position in VendorState.values, so sorting does not depend on the translated labels.
        // The ascending order above puts waiting bookings first as long as REQUESTED leads that
        // list; a change to its sequence changes this table too.
        value: ({ purchase }) => VendorState.values.indexOf(purchase.zygote.state),
        text: stateOf,
        filter: { kind: 'LABEL', label: stateOf },
      },
      dateColumn($localize`:@@org_admin.bookings.date:Booking date`, clock),
      emailColumn($localize`:@@org_admin.bookings.contact:Contact`, 205),
    ],
  } satisfies AdminTable<PurchaseRow<PartnerBooking>>;
}

/**
 * Sets no order of its own; sessionBookingRows delivers the oldest first. The invoice column is
 * spread into a new object, so that hiding it here does not hide it in the partner table, which
 * uses the same constant.
 */
export function sessionBookingsTable(clock: Clock) {
  return {
    key: 'SESSION_BOOKING',
    rowId: ({ purchase }) => String(purchase.reference),
    columns: [
      {
        id: 'session',
        title: $localize`:@@org_admin.bookings.session:Session`,
        width: 260,
        isTitle: true,
        value: ({ session }) => session,
        // A purchase without a session has an empty string here and therefore counts as known.
        // Only undefined marks a name that is still missing.
        isKnown: ({ session }) => session !== undefined,
        filter: text,
      },
      orderColumn,
      { ...invoiceColumn, isHidden: clock.isAway }, // the names of time zones take its space
      dateColumn($localize`:@@org_admin.bookings.order_date:Order date`, clock),
      {
        id: 'company',
        title: $localize`:@@company:Company`,
        width: 115,
        value: ({ company }) => company,
        // Every purchase names a vendor, so undefined can only mean that the company's name has
        // not been found so far.
        isKnown: ({ company }) => company !== undefined,
        filter: text,
      },
      emailColumn($localize`:@@org_admin.bookings.order_email:Order email`, 175),
    ],
  } satisfies AdminTable<SessionBookingRow>;
}
