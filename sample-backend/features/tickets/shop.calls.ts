/*
 * Sells tickets through two calls, which are registered when this module is loaded. createIntent
 * checks the basket and records an unpaid payment, which the payment routes mark as paid. order
 * then finds a paid one for the same categories, issues a ticket for each item, raises the sold
 * counts and sends the mails. Both share categoriesOf and faultOf, so a basket is refused before
 * payment for the same reasons as afterwards.
 */
import { randomInt } from 'node:crypto';
import type { ReplyExtras } from '../../../src/core/requests/call';
import type { AddressBookEntryJson } from '../../../src/repositories/contact/contact.api';
import { ticketShopApi as api } from '../../../src/repositories/ticket-shop/ticket-shop.api';
import { newId, recordIn, recordsIn } from '../../records/entities';
import { list, systemTexts as texts } from '../../world/words';
import { clock } from '../../server/clock';
import { localeOf, translate } from '../../records/present';
import type { Mail } from '../../server/backend';
import { type Caller, on, refuse } from '../../server/protocol';
import { isAddress, normalizedEmail } from '../accounts/accounts';
import { findEvent } from '../../records/event-access';
import type { TicketCategory } from './ticket-categories.data';
import { sendTickets } from './ticket-mail';
import { newTicket } from './tickets.data';
import { mailIn, systemMails } from '../emails/system-mails';

const maxItems = 50;

type Items = readonly { readonly ticketCategoryId: string }[];

/** The category of each item. */
function categoriesOf(caller: Caller, orgId: string, items: Items): readonly TicketCategory[] {
  if (!findEvent(caller, orgId).ticketingConfig?.isEnabled) throw refuse('FORBIDDEN');
  if (!items.length || items.length > maxItems) throw refuse('BAD_REQUEST');
  // Keeps order and length of the items, so tickets[i] belongs to orderItems[i]. Equal ids give
  // the same object, which the counting by === further down relies on.
  return items.map((it) => recordIn(caller.world.ticketCategory, orgId, it.ticketCategoryId));
}

/** Why the tickets cannot be bought. */
function faultOf(caller: Caller, tickets: readonly TicketCategory[]) {
  const say = translate(caller);
  // Names the categories concerned, once each: a single one as ticketCategoryId, several as
  // ticketCategoryIds, and undefined if there are none.
  const extraFor = (isRefused: (category: TicketCategory) => boolean): ReplyExtras['extra'] => {
    const [first, ...others] = new Set(tickets.filter(isRefused).map(({ id }) => id));
    if (!first) return undefined;
    return others.length ? { ticketCategoryIds: [first, ...others] } : { ticketCategoryId: first };
  };
  const now = clock.now();
  // Checked before the stock, so a category that is both closed and sold out counts as not on
  // sale. Start and end themselves are still within the sale.
  const notOnSale = extraFor(({ isPublished, availability: { start, end } }) => !isPublished || now < start || end < now);
  if (notOnSale) {
    const explanation = say(
      texts(
        'These tickets are not on sale.',
        'Diese Tickets sind nicht im Verkauf.',
        'Ces billets ne sont pas en vente.',
        'Estas entradas no están a la venta.',
        'Estes bilhetes não estão à venda.',
      ),
    );
    return { reason: 'NOT_ON_SALE', extra: notOnSale, explanation } as const;
  }
  // Counts the whole basket, not one item: with 88 of 90 sold, two tickets fit (90 > 90 is false),
  // while three do not (91 > 90).
  const isShort = (it: TicketCategory) => it.sold + tickets.filter((other) => other === it).length > it.quantity;
  const soldOut = extraFor(isShort);
  // Can fall below zero without the limit, because paid orders are filled even beyond the
  // quantity.
  const left = [...new Set(tickets.filter(isShort))].map(({ quantity, sold }) => Math.max(0, quantity - sold)).join(', ');
  const explanation = say(
    texts(
      `Still available: ${left}`,
      `Noch verfügbar: ${left}`,
      `Encore disponibles : ${left}`,
      `Aún disponibles: ${left}`,
      `Ainda disponíveis: ${left}`,
    ),
  );
  return soldOut && ({ reason: 'SOLD_OUT', extra: soldOut, explanation } as const);
}

function priceOf(tickets: readonly TicketCategory[]): number {
  return tickets.reduce((sum, { price }) => sum + price, 0);
}

on(api.createIntent, ['NONE'], ({ orgId, publicKey, orderItems }, caller) => {
  const tickets = categoriesOf(caller, orgId, orderItems);
  const fault = faultOf(caller, tickets);
  if (fault) return refuse('FORBIDDEN', fault.extra, fault.explanation);
  const amount = priceOf(tickets);
  // A basket that costs nothing needs no payment, and order takes it without one.
  if (!amount || publicKey !== findEvent(caller, orgId).ticketingConfig?.payment?.publicKey) return refuse('BAD_REQUEST');
  // The bank page cuts the id at "_secret_", so the marker has to stay. The whole string is the
  // key of the record and the secret of the browser.
  const id = `pi_${newId()}_secret_${newId()}`;
  // Sorted here as in order, so that the same basket matches in whatever sequence its items come.
  caller.world.payment.set(id, { id, orgId, tickets: orderItems.map((it) => it.ticketCategoryId).sort(), amount, isPaid: false });
  return { clientSecret: id };
});

on(api.order, ['NONE'], ({ orgId, purchaser, orderItems, isAcceptTnC }, caller) => {
  const { world, backend, claims } = caller;
  const tickets = categoriesOf(caller, orgId, orderItems);
  // Asked here and not in createIntent, where the holders may still be unnamed. From here on the
  // addresses can be taken as present.
  if ([purchaser, ...orderItems.map((it) => it.participant)].some((it) => !isComplete(it))) return refuse('BAD_REQUEST');
  const hasTerms = Object.keys(world.orgText.get(orgId)?.termsAndConditionsSource ?? {}).length > 0;
  if (hasTerms && !isAcceptTnC) return refuse('TERMS_NOT_ACCEPTED');

  // Includes purchaser and holders, so a repetition is recognised only if everything about the
  // order is the same.
  const items = JSON.stringify([purchaser, orderItems]);
  const key = `${orderItems.map((it) => it.ticketCategoryId).sort()}`;
  // An order does not name its payment.
  const payments = recordsIn(world.payment, orgId).filter((it) => it.isPaid && `${it.tickets}` === key);
  // A payment not yet used goes before the search for a repetition: who pays again for the same
  // basket gets new tickets, not the old answer.
  const payment = payments.find((it) => !it.ordered);
  // The answer to the first order was lost.
  const repeated = !payment && payments.find((it) => it.ordered?.items === items)?.ordered;
  if (repeated) return { purchaseOrder: repeated.purchaseOrder, hyperlink: repeated.hyperlink };
  // Who has paid gets the tickets, even if others have bought the last ones meanwhile.
  const fault = !payment && faultOf(caller, tickets);
  if (fault) return refuse(fault.reason, fault.extra, fault.explanation);
  // What is left without a payment has to be free.
  if (!payment && priceOf(tickets)) return refuse('NOT_PAID');

  const purchaseOrderId = orderNumber();
  // Nothing is awaited since the check of the stock, so no other order can come in between.
  orderItems.forEach(({ participant }, i) => issue(caller, tickets[i]!, participant, purchaseOrderId));
  backend.outbox.push(orderMail(caller, orgId, purchaser.email!, purchaseOrderId, tickets));
  // One mail for each address, even if it has several tickets. sendTickets gets just address and
  // event, so the tickets must be issued before.
  const emails = new Set(orderItems.map((it) => normalizedEmail(it.participant.email!)));
  for (const email of emails) sendTickets(caller, email, orgId);
  const [ctime, mtime] = [clock.now(), clock.now()];
  const purchaseOrder = { orgId, purchaseOrderId, ctime, mtime, accountId: claims?.accountId ?? '' };
  // The buyer has not proved to own the address, so the link does not prove it either.
  const hyperlink = backend.links.make({ actionType: 'TICKET_SEARCH', email: normalizedEmail(purchaser.email!), orgId });
  // Uses up the payment, and keeps the answer for a repeated request.
  if (payment) world.payment.set(payment.id, { ...payment, ordered: { items, purchaseOrder, hyperlink } });
  return { purchaseOrder, hyperlink };
});

/** The buyer's proof of purchase. The tickets go to their holders. */
function orderMail(caller: Caller, orgId: string, to: string, purchaseOrderId: string, tickets: readonly TicketCategory[]): Mail {
  const say = translate(caller, orgId);
  const lines = [...new Set(tickets)].map((it) => `${tickets.filter((other) => other === it).length} × ${say(it.nameSource)}`);
  const order = `${say(findEvent(caller, orgId).nameSource)}: ${lines.join(', ')}`;
  return { to: normalizedEmail(to), ...mailIn(localeOf(caller), systemMails.order(purchaseOrderId, order, priceOf(tickets))) };
}

function isComplete({ firstName, lastName, email }: AddressBookEntryJson): boolean {
  return !!firstName.trim() && !!lastName.trim() && isAddress(email ?? '');
}

function issue(
  { world }: Caller,
  { id, orgId, ticket, category }: TicketCategory,
  holder: AddressBookEntryJson,
  invoiceNumber: string,
): void {
  const { firstName, lastName, email, customData } = holder;
  const { companyName, jobTitle } = (customData ?? {}) as { readonly companyName?: string; readonly jobTitle?: string };
  // Numbers go on from the count of tickets: with 40 there, the next is T1041. A category without
  // a ticket of its own gives an empty list.
  const issued = newTicket({
    ...{ orgId, ticketId: `T${1001 + world.ticket.size}`, tickets: ticket ? [ticket] : [], category, invoiceNumber, mtime: clock.now() },
    ...{ firstName, lastName, email: normalizedEmail(email!), companyName, jobTitle },
  });
  world.ticket.set(issued.id, issued);
  // Read anew, since the category passed in dates from before the order: two tickets of one
  // category must count 88, 89, 90, not 89 twice.
  const sold = world.ticketCategory.get(id)!;
  world.ticketCategory.set(id, { ...sold, sold: sold.sold + 1 });
}

/** As in "ABCD-EFGH-JKLM-NPQR". */
function orderNumber(): string {
  const letters = 'ABCDEFGHJKLMNPQRSTUVWXYZ';
  return list(4, () => list(4, () => letters[randomInt(letters.length)]).join('')).join('-');
}
