/*
 * Makes the spreadsheets of an event's registrations and purchases. Both exports work alike: they
 * filter the records of the event, describe the columns as a map from heading to a function that
 * takes the cell from a record, and hand rows and columns to `spreadsheet`. The fixed headings are
 * English, while the names of states follow the caller's locale.
 */
import type { PurchaseExportOptions } from '../../../src/repositories/purchase/purchase.api';
import type { Cell, Columns } from '../../records/columns';
import { recordsIn } from '../../records/entities';
import { localeOf, present } from '../../records/present';
import type { Caller } from '../../server/protocol';
import { checkOrganiser, findEvent, mainText } from '../../records/event-access';
import type { Export, Make } from '../exports/exports';
import { sheetTime } from '../../records/sheet-time';
import { stateName } from '../../records/sheet-titles';
import { spreadsheet } from '../exports/spreadsheet';
import { emailOf, type Purchase } from './purchases.data';
import { bookingQuestions, type Registration } from './registrations.data';

/** All registrations, with the answers to the organisers' own questions. */
export const registrationSheet: Make = (caller, { orgId, format, isSelected }) => {
  // A registration holds only the keys of its category and ticket. Their labels belong to the
  // event, so they are fetched once for all rows.
  const { categoryLabelsSource, ticketLabelsSource } = findEvent(caller, orgId);
  const [locale, textOf] = [localeOf(caller), mainText(caller, orgId)];
  // Each question becomes a column headed by its label, and a missing answer gives undefined. The
  // labels must differ from the fixed headings and from one another, since a later entry in the
  // map replaces an earlier one of the same name.
  const answers = bookingQuestions.map(({ customId, label }) => [
    label,
    ({ customData }: Registration): Cell => customData?.find((it) => it.customId === customId)?.value,
  ]);
  const columns = {
    'First name': ({ firstName }) => firstName,
    'Last name': ({ lastName }) => lastName,
    'E-mail': ({ email }) => email,
    Registered: ({ completeTime }) => sheetTime(completeTime, caller.world, orgId),
    State: ({ inviteState }) => stateName(inviteState, locale),
    // A key without a label, or with an empty one, is shown as it is, so the value is not lost
    // from the sheet. Tickets are treated in the same way.
    Category: ({ category }) => textOf(categoryLabelsSource?.[category ?? '']) || category,
    Ticket: ({ ticket }) => textOf(ticketLabelsSource?.[ticket ?? '']) || ticket,
    Attendance: ({ course }) => stateName(course, locale),
    Paid: ({ isPaid }) => isPaid,
    ...Object.fromEntries(answers),
  } satisfies Columns<Registration>;
  const chosen = recordsIn(caller.world.booking, orgId).filter(({ id }) => isSelected(id));
  return spreadsheet(caller, 'bookings', chosen, columns, format);
};

/** The purchases of one kind, or all. */
export const purchaseSheet: Export<PurchaseExportOptions> = (caller, orgId, { purchaseType }, format) => {
  checkOrganiser(caller, orgId);
  const chosen = recordsIn(caller.world.purchase, orgId).filter(({ purchase }) => !purchaseType || purchase.purchaseType === purchaseType);
  // A request without a state counts as 'REQUESTED', the same default by which the purchase calls
  // tell whether it is still undecided.
  const stateOf = ({ purchase }: Purchase) =>
    purchase.purchaseType === 'CREATE_VENDOR' ? stateName(purchase.zygote.state ?? 'REQUESTED', localeOf(caller)) : '';
  const sessionOf = ({ purchase }: Purchase) =>
    nameOf(caller, purchase.purchaseType === 'VENDOR_SESSION' && caller.world.session.get(purchase.eventId ?? ''));
  // The fifth column depends on the kind asked for, not on the single row. 'CREATE_VENDOR' gets a
  // State. Everything else gets a Session, and so does the sheet of all kinds, where the cell is
  // empty for purchases of no session.
  const columns = {
    'Booking order ID': ({ purchase }) => purchase.purchaseOrderId,
    'Invoice number': ({ invoice }) => invoice?.invoiceNumber.label,
    'Booking date': ({ purchase }) => sheetTime(purchase.ctime, caller.world, orgId),
    Company: (it) => companyOf(caller, it),
    ...(purchaseType === 'CREATE_VENDOR' ? { State: stateOf } : { Session: sessionOf }),
    'E-mail': ({ purchase }) => emailOf(caller.world, purchase),
  } satisfies Columns<Purchase>;
  return spreadsheet(caller, 'purchase', chosen, columns, format);
};

/**
 * A company that has applied need not be an exhibitor yet, so its name comes from the request
 * itself. The purchase of a session holds just a `vendorId`, by which the exhibitor is looked up.
 * For other kinds the cell is empty.
 */
function companyOf(caller: Caller, { purchase }: Purchase): Cell {
  if (purchase.purchaseType === 'CREATE_VENDOR') return mainText(caller, purchase.orgId)(purchase.zygote.name);
  return purchase.purchaseType === 'VENDOR_SESSION' ? nameOf(caller, caller.world.exhibitor.get(purchase.vendorId)) : '';
}

/**
 * Accepts undefined and false, so that a failed lookup or condition can be passed in without a
 * check.
 */
function nameOf(caller: Caller, record: { readonly name?: string | null } | undefined | false): Cell {
  return record ? present(record, caller, false).name : '';
}
