/*
 * Buys tickets from the sample backend through its calls and checks what buyers, holders and
 * organisers get to see. basket() builds a request, pay() makes an intent and settles it as a
 * browser would, and order() places the order without an account. Paid baskets have to go through
 * pay() before order(), while those of free categories are ordered directly. Several tests then
 * follow the link from the newest mail to see what a ticket lets its holder do.
 */
import type { APIRequestContext } from '@playwright/test';
import { authApi } from '../../../src/core/session/auth.api';
import { DAY } from '../../../src/core/time/time-units';
import { orgProfileApi } from '../../../src/repositories/org-profile/org-profile.api';
import { ticketAccessApi } from '../../../src/repositories/ticket/ticket-access.api';
import { ticketApi } from '../../../src/repositories/ticket/ticket.api';
import { ticketCategoryApi } from '../../../src/repositories/ticket-category/ticket-category.api';
import { ticketShopApi } from '../../../src/repositories/ticket-shop/ticket-shop.api';
import { clock, expect, type SampleBackend, test } from '../../fixtures';
import type { Mail } from '../../server/backend';

const orgId = 'expo';
/**
 * The shared last name is what the organiser searches for further down; the first name also makes
 * the address.
 */
const person = (name: string) => ({
  accountId: null,
  firstName: name,
  lastName: 'Buyer',
  email: `${name}@sample.test`,
  source: 'MIVORA' as const,
});

/** A basket with a ticket of each category, for Kim, then Lou, … */
function basket(...ticketCategoryIds: readonly string[]) {
  // Three names, so a basket holds three tickets at most. The buyer is Kim too, and thus the
  // holder of the first ticket.
  const names = ['kim', 'lou', 'mo'];
  return {
    orgId,
    purchaser: person('kim'),
    orderItems: ticketCategoryIds.map((ticketCategoryId, i) => ({ ticketCategoryId, participant: person(names[i]!) })),
    isAcceptTnC: true,
  };
}
type Basket = ReturnType<typeof basket>;

const order = (backend: SampleBackend, request: Basket) => backend.post(ticketShopApi.order, request);

/** Pays as the payment service's script does. */
async function pay(backend: SampleBackend, request: APIRequestContext, { orderItems }: Basket): Promise<number> {
  // Sends the same items as the order will, since the order finds its payment by their categories.
  const intent = await backend.post(ticketShopApi.createIntent, { orgId, publicKey: 'pk_sample_expo', orderItems });
  // After a refused intent the path ends in "false"; no such payment exists, so the check of the
  // second request fails the test.
  const url = `/sample/payment/intents/${intent.success && intent.clientSecret}`;
  const { amount } = await (await request.get(url)).json();
  expect((await request.post(`${url}/pay`)).ok()).toBe(true);
  return amount;
}

/**
 * Asks without an account, so it sees the level that the public gets instead of numbers.
 */
async function levelOf(backend: SampleBackend, id: string) {
  const reply = await backend.post(ticketCategoryApi.list, { orgId, source: false });
  return reply.success && reply.ticketCategories.find((it) => it.ticketCategoryId === id)?.quantity.quantityLevel;
}

test('sells tickets for what they cost, once for each payment', async ({ backend, request }) => {
  const two = basket('oneDay', 'threeDays');
  // Nothing has been paid yet, and the basket is not free.
  expect(await order(backend, two)).toMatchObject({ reason: 'NOT_PAID' });
  expect(await pay(backend, request, two)).toBe(208.5);
  const first = await order(backend, two);
  expect(first).toMatchObject({ purchaseOrder: { purchaseOrderId: expect.stringMatching(/^[A-Z]{4}(-[A-Z]{4}){3}$/) } });
  // The same request again is a repetition, whose first answer was lost. Another one has to be paid.
  expect(await order(backend, two)).toMatchObject({ purchaseOrder: first.success && first.purchaseOrder });
  // Another purchaser makes it another order, and the one payment for these categories is used up.
  expect(await order(backend, { ...two, purchaser: person('mo') })).toMatchObject({ reason: 'NOT_PAID' });

  const outbox: readonly Mail[] = await (await request.get('/sample/outbox')).json();
  const toKim = {
    to: 'kim@sample.test',
    subject: expect.stringMatching(/^Your order [A-Z-]{19}$/),
    text: expect.stringContaining('€208.50'),
  };
  // A list has to match in length as well, so this also proves that the repeated request has sent
  // no second confirmation.
  expect(outbox.filter(({ subject }) => subject.startsWith('Your order'))).toMatchObject([toKim]);

  const asOlga = await backend.as('olga');
  // Two tickets for two items: the repetition has issued none either. Both carry the order number
  // as invoice number.
  const sold = await backend.post(ticketApi.search, { orgId, text: 'buyer', isLocal: true, limit: 20, cursor: null }, asOlga);
  const invoiceNumber = first.success && first.purchaseOrder.purchaseOrderId;
  expect(sold).toMatchObject({
    orgTickets: [
      { email: 'kim@sample.test', invoiceNumber },
      { email: 'lou@sample.test', invoiceNumber },
    ],
  });
});

test('the buyer finds the ticket with a proof of the address, and not with the answer to the order', async ({ backend }) => {
  // These tickets are free, so the order goes through without a payment.
  const ordered = await order(backend, basket('students'));
  const find = (authLink?: string) => backend.post(ticketAccessApi.findNoAuth, { text: 'kim@sample.test', orgId, authLink });
  // The link in the answer names the address without proving it, so it yields a count and no
  // tickets.
  expect(await find(ordered.success ? ordered.hyperlink : '')).toMatchObject({ resultType: 'TICKET_COUNT', nTickets: 1 });
  const { to, link = '' } = await backend.newestMail();
  expect(to).toBe('kim@sample.test');
  // Cuts off everything up to the action, which leaves the bare link token. This one came by mail,
  // so whoever has it can read mail to the address.
  expect(await find(link.replace(/^.*#\/action\//, ''))).toMatchObject({ resultType: 'TICKET_LIST', tickets: { length: 1 } });
});

test('who gets a ticket need not say again what the buyer has said', async ({ backend }) => {
  const ordered = basket('students');
  const lou = { ...person('lou'), customData: { jobTitle: 'Welder', companyName: 'Quayline' } };
  // Kim buys and Lou holds, so the details under test come from the holder's entry, not from the
  // buyer's.
  await order(backend, { ...ordered, orderItems: [{ ticketCategoryId: 'students', participant: lou }] });
  // The confirmation to Kim is sent before the mail with the ticket, so the newest mail is Lou's.
  const hyperlink = (await backend.newestMail()).link!.split('/action/')[1]!;
  const registered = await backend.post(authApi.registerHyperlink, { hyperlink, locale: 'EN_US', timezone: 'Europe/Berlin' });
  const asLou = { authorization: `Bearer ${registered.success && registered.jwt}` };
  // No link is passed in auth, so the ticket has to be found by the address of the account.
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth: {} }, asLou)).toMatchObject({
    profile: { firstName: 'lou', lastName: 'Buyer', jobTitle: 'Welder', companyName: 'Quayline' },
  });
});

test('of two tickets that one address has, the chosen one says who joins', async ({ backend }) => {
  const ordered = basket('students', 'students');
  // Overrides address and custom data of the second holder, whose first name stays Lou. Both
  // tickets then belong to one address and differ in name and job title.
  const asKim = { email: 'kim@sample.test', customData: { jobTitle: 'Director' } };
  const [own, other] = ordered.orderItems;
  await order(backend, { ...ordered, orderItems: [own!, { ...other!, participant: { ...other!.participant, ...asKim } }] });
  const authLink = (await backend.newestMail()).link!.split('/action/')[1]!;
  const found = await backend.post(ticketAccessApi.findNoAuth, { text: asKim.email, orgId, authLink });
  // Only a list of tickets has this field; a mere count would leave the list empty, and the next
  // line would fail.
  const tickets = found.success && 'tickets' in found ? found.tickets : [];
  const { provider, ticketId } = tickets.find(({ firstName }) => firstName === 'lou')!;
  // Joins event, provider and ticket number with hyphens, as in expo-<provider>-T1041.
  const orgAccess = { accessType: 'TICKET' as const, orgTicketId: `${orgId}-${provider}-${ticketId}` };
  const chosen = await backend.post(ticketAccessApi.createHyperlinkNoAuth, { orgId, orgAccess, authLink });
  const hyperlink = chosen.success ? chosen.hyperlink : '';
  const registered = await backend.post(authApi.registerHyperlink, { hyperlink, locale: 'EN_US', timezone: 'Europe/Berlin' });
  const headers = { authorization: `Bearer ${registered.success && registered.jwt}` };
  // Without the chosen ticket, the account's address alone would fit Kim's ticket just as well.
  // The job title is on Lou's only.
  const lou = { profile: { firstName: 'lou', jobTitle: 'Director' } };
  expect(await backend.post(orgProfileApi.prefill, { orgId, auth: { hyperlink } }, headers)).toMatchObject(lou);
  // Joining has to choose the same ticket as the prefilled form did.
  expect(await backend.post(orgProfileApi.join, { orgId, auth: { hyperlink } }, headers)).toMatchObject(lou);
});

test('refuses what is not on sale, and names it, before anybody pays', async ({ backend }) => {
  const soldOut = { extra: { ticketCategoryId: 'nightTour' } };
  // One category is sold out and the other is not, so the refusal must name the first alone.
  const items = basket('nightTour', 'threeDays');
  expect(await order(backend, items)).toMatchObject({ reason: 'SOLD_OUT', ...soldOut });
  // The same basket is refused with the same extra before payment, but there the reason is
  // FORBIDDEN.
  const intent = { orgId, publicKey: 'pk_sample_expo', orderItems: items.orderItems };
  expect(await backend.post(ticketShopApi.createIntent, intent)).toMatchObject({ reason: 'FORBIDDEN', ...soldOut });
  // Before anybody is named.
  const seven = Array.from({ length: 7 }, () => ({ ticketCategoryId: 'oneDay', participant: null }));
  // Six are left. One ticket would pass, but the seven of the basket are counted together.
  expect(await backend.post(ticketShopApi.createIntent, { ...intent, orderItems: seven })).toMatchObject({
    extra: { ticketCategoryId: 'oneDay' },
    message: 'Still available: 6',
  });
  // Two categories are concerned, hence the list instead of the single id.
  expect(await order(backend, basket('earlyBird', 'group'))).toMatchObject({
    reason: 'NOT_ON_SALE',
    extra: { ticketCategoryIds: ['earlyBird', 'group'] },
  });
  // The ticket itself is on sale and costs something, so the foreign key is what gets refused.
  const foreign = { ...intent, orderItems: basket('threeDays').orderItems, publicKey: 'pk_other' };
  expect(await backend.post(ticketShopApi.createIntent, foreign)).toMatchObject({ reason: 'BAD_REQUEST' });
});

test('speaks the language of a page without an account', async ({ backend }) => {
  // A regional variant as the first choice: de-AT has to lead to the German texts, not on to
  // English.
  const german = { 'accept-language': 'de-AT,en;q=0.5' };
  expect(await backend.post(ticketCategoryApi.list, { orgId, source: false }, german)).toMatchObject({
    ticketCategories: expect.arrayContaining([expect.objectContaining({ name: 'Nachttour durch die Depots' })]),
  });
  const refused = await backend.post(ticketShopApi.order, basket('nightTour'), german);
  // The explanation of a refusal is translated as well, not just the names of the categories.
  expect(refused).toMatchObject({ message: 'Noch verfügbar: 0' });
});

test('asks for consent, and for the names of the holders', async ({ backend }) => {
  const free = basket('students');
  expect(await order(backend, { ...free, isAcceptTnC: false })).toMatchObject({ reason: 'TERMS_NOT_ACCEPTED' });
  // A name of blanks counts as missing, because names are trimmed before the check.
  const nameless = { ...person('kim'), firstName: ' ' };
  const orderItems = [{ ticketCategoryId: 'students', participant: nameless }];
  expect(await order(backend, { ...free, orderItems })).toMatchObject({ reason: 'BAD_REQUEST' });
  // An empty basket costs nothing, yet must not pass as a free order.
  expect(await order(backend, { ...free, orderItems: [] })).toMatchObject({ reason: 'BAD_REQUEST' });
});

test('the stock goes down with each order, and only organisers see and change its numbers', async ({ backend }) => {
  const asOlga = await backend.as('olga');
  // With 88 sold, a quantity of 90 leaves two, which is just what the order below takes.
  const change = { orgId, ticketCategoryId: 'students', quantity: 90 };
  // The same change without an account fails, which shows that it is the organiser's login that
  // permits it.
  expect(await backend.post(ticketCategoryApi.update, change)).toMatchObject({ success: false });
  const changed = await backend.post(ticketCategoryApi.update, change, asOlga);
  expect(changed).toMatchObject({ ticketCategory: { quantitySource: { total: 90, sold: 88, remaining: 2 } } });
  expect(await levelOf(backend, 'students')).toBe('FEW');
  await order(backend, basket('students', 'students'));
  expect(await levelOf(backend, 'students')).toBe('SOLD_OUT');

  const read = { orgId, ticketCategoryIdList: ['students', 'group'], source: false };
  // The public gets the category without its numbers. The group category does exist, as ordering
  // it is refused as not on sale, but reading it says NOT_FOUND.
  expect(await backend.post(ticketCategoryApi.read, read)).toMatchObject({
    ticketCategoryById: {
      students: { model: expect.not.objectContaining({ quantitySource: expect.anything() }) },
      group: { reason: 'NOT_FOUND' },
    },
  });
  // Asking for the source fields without being an organiser is refused openly.
  expect(await backend.post(ticketCategoryApi.read, { ...read, source: true })).toMatchObject({
    ticketCategoryById: { students: { reason: 'FORBIDDEN' } },
  });
});

test('a ticket of a category that organisers have added opens nothing that the event keeps for certain tickets', async ({ backend }) => {
  const asOlga = await backend.as('olga');
  const now = clock.now();
  // Free, so that it can be ordered without paying, and without a category that would link it to
  // anything of the event.
  const free = { price: 0, quantity: 2, category: null, isVip: false, isPublished: true };
  // A day to either side of now, so the category is on sale during the test.
  const availability = { start: now - DAY, end: now + DAY };
  const fields = { orgId, name: { EN_US: 'Day guest' }, description: {}, availability, ...free };
  const added = await backend.post(ticketCategoryApi.create, fields, asOlga);
  expect(await order(backend, basket(added.success ? added.ticketCategory.ticketCategoryId : ''))).toMatchObject({ success: true });
  const sold = await backend.post(ticketApi.search, { orgId, text: 'kim', isLocal: true, limit: 20, cursor: null }, asOlga);
  // The empty list must match exactly: the ticket is issued to its holder, but carries none of the
  // tickets that the event asks for elsewhere.
  expect(sold).toMatchObject({ orgTickets: [{ email: 'kim@sample.test', tickets: [] }] });
});
