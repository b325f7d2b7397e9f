import { TestBed } from '@angular/core/testing';
import { LazyLoadService } from '@core/lazy-load/lazy-load.service';
import { log } from '@core/log/logger';
import type { Call } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { storageRefused } from '@core/storage/storage.service';
import { TimedPeriod } from '@core/time/period.api';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { QuantityLevel } from '@repositories/ticket-category/ticket-category.api';
import { TicketCategoryService } from '@repositories/ticket-category/ticket-category.service';
import { ticketShopApi } from '@repositories/ticket-shop/ticket-shop.api';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { BehaviorSubject, defer, of } from 'rxjs';
import { PaymentDialogService } from '../payment/payment-dialog.component';
import { type Checkout, nobody } from './checkout';
import { CheckoutService } from './checkout.service';

const secret = 'pi_1_secret_2';
const kim = { firstName: 'Kim', lastName: 'Buyer', email: 'kim@sample.test', jobTitle: 'Planner', companyName: 'Quay' };
const lee = { ...kim, firstName: 'Lee', email: 'lee@sample.test' };
const purchaseOrder = { orgId: 'expo', purchaseOrderId: 'ABCD' };
const aborted = { status: 'ERROR', message: 'Payment aborted' };

const [hour, now] = [3_600_000, Date.now()];
const onSale = {
  isPublished: true,
  quantityLevel: QuantityLevel.MANY,
  availability: TimedPeriod.fromDates(new Date(now - hour), new Date(now + hour)),
};
const category = (ticketCategoryId: string, price: number, fields = {}) => ({
  orgTicketCategoryId: { ticketCategoryId },
  price,
  ...onSale,
  ...fields,
});
const all = [
  category('free', 0),
  category('day', 60),
  category('gone', 60, { quantityLevel: QuantityLevel.SOLD_OUT }),
  category('late', 60, { availability: TimedPeriod.fromDates(new Date(0), new Date(1)) }),
];

const [order, createIntent, countTickets, openDialog, retrievePaymentIntent] = [vi.fn(), vi.fn(), vi.fn(), vi.fn(), vi.fn()];
/** The categories as the backend has them now, and the answers to questions. */
const [latest, ask, showErrorPopup] = [vi.fn(), vi.fn(), vi.fn()];
const categories = new BehaviorSubject<{ readonly status: string; readonly array: readonly object[] }>({ status: 'INITIAL', array: [] });
let checkouts: CheckoutService;
let checkout: Checkout;

/** Opens the shop, as after a page load. */
function load(): void {
  TestBed.resetTestingModule();
  const post = ({ url }: Call<object, object>, request: object) =>
    defer(() => of((url === ticketShopApi.order.url ? order : createIntent)(request)));
  const org = { ticketingConfig: { payment: { publicKey: 'pk' } } };
  const terms = { termsAndConditions: 'https://expo.test/terms', isSpecialNetwork: () => false };
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpApiCallService, useValue: { post } },
      { provide: LazyLoadService, useValue: { stripe: async () => () => ({ retrievePaymentIntent }) } },
      { provide: OrganizationService, useValue: { organizationModel: () => of(org) } },
      { provide: OrgTextService, useValue: { orgTextModel: () => of(terms) } },
      { provide: PaymentDialogService, useValue: { open: openDialog } },
      { provide: TicketAccessService, useValue: { find: () => defer(() => of(countTickets())) } },
      {
        provide: TicketCategoryService,
        useValue: {
          list: () => categories,
          reloadList: () => undefined,
          latest: () => defer(() => of(latest())),
          put: (_: string, array: readonly object[]) => categories.next({ status: 'COMPLETE', array }),
        },
      },
      { provide: GenericDialogService, useValue: { open: ask } },
      { provide: ErrorNotificationService, useValue: { showErrorPopup } },
    ],
  });
  checkouts = TestBed.inject(CheckoutService);
  checkouts.checkout('expo').subscribe((it) => (checkout = it));
}

function fill(...ids: readonly string[]): void {
  for (const id of ids) checkouts.add('expo', id, 1);
  checkout.items.forEach((_, i) => checkouts.updateHolder('expo', i, kim));
  checkouts.updatePurchaser('expo', { ...kim, website: '' });
  checkouts.acceptTerms('expo', true);
}

const categoriesInBasket = () => checkout.items.map((it) => it.ticketCategoryId);

const ended = () => vi.waitFor(() => expect(checkout.order.status).toMatch(/SUCCESS|ERROR/));

async function buy(): Promise<void> {
  checkouts.order('expo');
  await ended();
}

/** The buyer presses "Pay now" in the dialog, which then closes with this result. */
const pays = (isPaid: boolean) => async (request: { readonly confirming: () => void }) => {
  request.confirming();
  return isPaid;
};

beforeEach(() => {
  vi.resetAllMocks();
  categories.next({ status: 'COMPLETE', array: all });
  sessionStorage.clear(); // the test before may have stored its basket once more
  latest.mockReturnValue(all);
  order.mockReturnValue({ success: true, purchaseOrder, hyperlink: 'link' });
  createIntent.mockReturnValue({ success: true, clientSecret: secret });
  countTickets.mockReturnValue({ success: true, nTickets: 0 });
  load();
});

it.each([
  [['free', 'free'], 0],
  [['free', 'day'], 1],
])('asks for payment unless all tickets are free: %s', async (ids, payments) => {
  openDialog.mockImplementation(pays(true));
  fill(...ids);
  checkouts.order('expo');
  checkouts.order('expo'); // a second press
  await ended();
  expect(checkout.order).toMatchObject({ status: 'SUCCESS', purchaseOrder });
  expect(openDialog).toHaveBeenCalledTimes(payments);
  const participant = { firstName: 'Kim', email: 'kim@sample.test', customData: { companyName: 'Quay', jobTitle: 'Planner' } };
  const orderItems = ids.map((ticketCategoryId) => ({ ticketCategoryId, participant }));
  expect(order).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ isAcceptTnC: true }));
  expect(order.mock.lastCall![0]).toMatchObject({ orgId: 'expo', orderItems });
  if (payments) expect(createIntent.mock.lastCall![0]).toMatchObject({ orgId: 'expo', orderItems });
});

it.each([
  ['dearer', 75, 'ORDER', { status: 'SUCCESS' }, 1],
  ['dearer, which the buyer does not want', 75, undefined, { status: 'INITIAL' }, 0],
  ['free by now', 0, 'ORDER', { status: 'SUCCESS' }, 0],
])('asks before the payment of tickets that are %s', async (_, price, answer, end, payments) => {
  openDialog.mockImplementation(pays(true));
  ask.mockReturnValue(of(answer));
  latest.mockReturnValue([category('day', price)]);
  fill('day', 'day');
  checkouts.order('expo');
  await vi.waitFor(() => expect(checkout.order).toMatchObject(end));
  const label = price ? `Order and pay €${2 * price}.00` : 'Order for free';
  expect(ask).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ submitButton: { label, action: 'ORDER' } }));
  expect(openDialog).toHaveBeenCalledTimes(payments);
});

it('asks for no payment while the prices cannot be read', async () => {
  latest.mockReturnValue(undefined);
  fill('day');
  await buy();
  expect([checkout.order.status, openDialog.mock.calls]).toEqual(['ERROR', []]);
});

it.each([
  ['takes no money while the browser stores nothing', 'day', () => true, { status: 'ERROR', message: storageRefused() }, 0],
  ['takes it while only other tabs would not find the order', 'day', (it: Storage) => it === localStorage, { status: 'SUCCESS' }, 1],
  ['still orders free tickets while the browser stores nothing', 'free', () => true, { status: 'SUCCESS' }, 0],
])('%s', async (_, id, isRefused, end, payments) => {
  vi.spyOn(log, 'warn').mockReturnValue();
  const { setItem } = Storage.prototype;
  const storing = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, text) {
    if (isRefused(this)) throw new DOMException('refused', 'SecurityError');
    setItem.call(this, key, text);
  });
  openDialog.mockImplementation(pays(true));
  fill(id);
  await buy();
  storing.mockRestore();
  expect(checkout.order).toMatchObject(end);
  expect([createIntent, openDialog].map((it) => it.mock.calls.length)).toEqual([payments, payments]);
});

it('says why tickets cannot be paid until the basket changes, without a dialog', async () => {
  vi.spyOn(log, 'error').mockReturnValue();
  createIntent.mockReturnValueOnce({ success: false, reason: 'X.FORBIDDEN', message: 'Not enough', extra: { ticketCategoryId: 'day' } });
  fill('day', 'day');
  await buy();
  expect(checkout).toMatchObject({ isLocked: false, order: { status: 'ERROR', message: 'Not enough', ticketCategoryIds: ['day'] } });
  expect(openDialog).not.toHaveBeenCalled();
  checkouts.remove('expo', 'day');
  expect(checkout).toMatchObject({ items: [{ holder: kim }], order: { status: 'INITIAL' } });
});

it('orders nothing without the holders, the consent or the payment', async () => {
  checkouts.add('expo', 'day', 1);
  expect(() => checkouts.order('expo')).toThrow();
  fill();
  checkouts.acceptTerms('expo', false);
  await buy();
  expect([checkout.order.status, openDialog.mock.calls]).toEqual(['ERROR', []]);
  checkouts.acceptTerms('expo', true);
  openDialog.mockResolvedValue(false);
  await buy();
  expect(checkout.order).toMatchObject(aborted);
  expect(order).not.toHaveBeenCalled();
  checkouts.leave('expo');
  expect(checkout).toMatchObject({ items: [{ holder: kim }], order: { status: 'INITIAL' } });
});

it('does not charge again when an order is refused after the payment', async () => {
  openDialog.mockImplementation(pays(true));
  retrievePaymentIntent.mockResolvedValue({ paymentIntent: { status: 'succeeded' } });
  const refusal = { success: false, reason: 'TicketShopOrderReason.SOLD_OUT', message: 'Too late', extra: { ticketCategoryId: 'day' } };
  order.mockReturnValueOnce(refusal);
  fill('day');
  await buy();
  expect(checkout.order).toMatchObject({ status: 'ERROR', message: 'Too late', ticketCategoryIds: ['day'], isPaid: true });
  checkouts.add('expo', 'free', 1); // would no longer be what is paid
  expect(checkout.items).toHaveLength(1);

  load();
  await buy();
  expect(checkout.order.status).toBe('SUCCESS');
  expect([openDialog.mock.calls, order.mock.calls]).toMatchObject([{ length: 1 }, { length: 2 }]);
  checkouts.buyMore('expo');
  expect(checkout).toMatchObject({ items: [], purchaser: kim, order: { status: 'INITIAL' } });
});

it.each([
  ['orders paid tickets again', 'day', [], 2, { status: 'SUCCESS' }, 2],
  ['finds free ones that have arrived', 'free', [1], 1, { status: 'SUCCESS' }, 1],
  ['orders free ones again only on demand', 'free', [0, 0], 1, { status: 'ERROR' }, 2],
  ['says where to look if they cannot be counted', 'free', [NaN, 1, 1], 1, { message: expect.stringContaining('come by email') }, 1],
])('after a lost answer, %s', async (_, id, counts, orders, end, ordersLater) => {
  openDialog.mockImplementation(pays(true));
  order.mockReturnValueOnce({ success: false, isUncertain: true });
  fill(id);
  countTickets.mockReturnValueOnce({ success: true, nTickets: 0 });
  for (const nTickets of counts) countTickets.mockReturnValueOnce({ success: true, nTickets });
  await buy();
  expect(order).toHaveBeenCalledTimes(orders);
  expect(checkout.order).toMatchObject(end);
  await buy();
  expect(checkout.order.status).toBe('SUCCESS');
  expect(order).toHaveBeenCalledTimes(ordersLater);
});

it('says that free tickets have arrived, also if the buyer has corrected the order since', async () => {
  order.mockReturnValueOnce({ success: false, isUncertain: true });
  fill('free');
  for (const nTickets of [0, NaN, 1, 1]) countTickets.mockReturnValueOnce({ success: true, nTickets });
  await buy();
  checkouts.updatePurchaser('expo', { ...checkout.purchaser, lastName: 'Okafor' });
  await buy();
  expect(checkout.order).toMatchObject({ status: 'ERROR', message: expect.stringContaining('first order has arrived') });
  expect(order).toHaveBeenCalledOnce();
});

it('finds tickets whose order got no answer also after those for another event were ordered', async () => {
  order.mockReturnValueOnce({ success: false, isUncertain: true });
  fill('free');
  for (const nTickets of [0, NaN, 0]) countTickets.mockReturnValueOnce({ success: true, nTickets });
  await buy();
  checkouts.add('forum', 'free', 1);
  checkouts.updatePurchaser('forum', { ...kim, website: '' });
  checkouts.acceptTerms('forum', true);
  checkouts.order('forum');
  await vi.waitFor(() => expect(order).toHaveBeenCalledTimes(2));
  countTickets.mockReturnValue({ success: true, nTickets: 1 });
  await buy();
  expect(checkout.order.status).toBe('SUCCESS');
  expect(order).toHaveBeenCalledTimes(2);
});

it.each([
  ['was made', { paymentIntent: { status: 'succeeded' } }, { status: 'SUCCESS' }, 0],
  ['was cancelled', { paymentIntent: { status: 'requires_payment_method' } }, aborted, 1],
  ['is unknown', { error: { type: 'api_connection_error', payment_intent: { client_secret: secret } } }, { status: 'ERROR' }, 0],
])('after a payment that has left the page and %s, never asks for a second one', async (_, answer, end, dialogsLater) => {
  const lines = (['debug', 'info', 'warn', 'error'] as const).map((level) => vi.spyOn(log, level).mockReturnValue());
  openDialog.mockImplementationOnce((request) => pays(true)(request).then(() => new Promise(() => undefined)));
  retrievePaymentIntent.mockResolvedValue(answer);
  fill('day');
  checkouts.order('expo');
  await vi.waitFor(() => expect(openDialog).toHaveBeenCalledOnce());

  load();
  await ended();
  expect(checkout.order).toMatchObject(end);
  expect(openDialog).toHaveBeenCalledOnce();
  expect(checkout.isLocked).toBe(!dialogsLater);
  expect(order).toHaveBeenCalledTimes(end.status === 'SUCCESS' ? 1 : 0);

  openDialog.mockResolvedValue(false);
  await buy();
  expect(openDialog).toHaveBeenCalledTimes(1 + dialogsLater);
  expect(JSON.stringify(lines.map((it) => it.mock.calls))).not.toContain(secret);
});

it('takes tickets from the address once, in whole numbers, and only those on sale', async () => {
  const query = { day: '2', free: '1.5', gone: '1', late: '1', other: '1', payment_intent: '3' };
  await checkouts.preselect('expo', query);
  for (const free of ['-1', '1000000', '', '21']) await checkouts.preselect('expo', { free });
  expect(categoriesInBasket()).toEqual(['day', 'day']);

  await checkouts.preselect('expo', query);
  checkouts.remove('expo', 'day');
  load();
  await checkouts.preselect('expo', query);
  expect(checkout.items).toHaveLength(1);
});

it('keeps the tickets of a category together, and drops those of one that is withdrawn', () => {
  for (const id of ['day', 'free', 'day']) checkouts.add('expo', id, 1);
  expect(categoriesInBasket()).toEqual(['day', 'day', 'free']);
  categories.next({ status: 'COMPLETE', array: all.slice(0, 1) });
  expect(categoriesInBasket()).toEqual(['free']);
  expect(showErrorPopup).toHaveBeenCalled();
});

it('gives each ticket to whom the buyer means, also after a correction and a change of mind', () => {
  const holders = () => checkout.items.map(({ ticketCategoryId, holder }) => `${ticketCategoryId} ${holder.email}`);
  checkouts.add('expo', 'day', 3);
  checkouts.updatePurchaser('expo', { ...kim, email: 'kin@sample.test', website: '' });
  expect(holders()).toEqual(['day kin@sample.test', 'day ', 'day ']);
  checkouts.updateHolder('expo', 1, lee);
  checkouts.takeTicket('expo', 2);
  expect(holders()).toEqual(['day ', 'day lee@sample.test', 'day kin@sample.test']);
  checkouts.takeTicket('expo', 0);
  checkouts.updatePurchaser('expo', { ...kim, website: '' });
  expect(holders()).toEqual(['day kim@sample.test', 'day lee@sample.test', 'day kim@sample.test']);

  checkouts.remove('expo', 'day');
  checkouts.remove('expo', 'day');
  checkouts.add('expo', 'free', 1);
  expect(holders()).toEqual(['day kim@sample.test', 'free lee@sample.test']);

  checkouts.add('expo', 'day', 1);
  checkouts.add('expo', 'other', 2);
  checkouts.updateHolder('expo', 1, { ...lee, email: 'max@sample.test' });
  for (const id of ['free', 'day']) checkouts.remove('expo', id);
  expect(holders()).toEqual(['day kim@sample.test', 'other max@sample.test', 'other lee@sample.test']);
  checkouts.takeTicket('expo', 1);
  expect(holders()).toEqual(['day max@sample.test', 'other kim@sample.test', 'other lee@sample.test']);

  // A second kind of ticket can be for the same person.
  checkouts.takeTicket('expo', 0);
  checkouts.add('expo', 'free', 1);
  checkouts.takeTicket('expo', 3);
  expect(holders()).toEqual(['day kim@sample.test', 'other kim@sample.test', 'other lee@sample.test', 'free kim@sample.test']);
});

it('fills in the details of the account once, also after a password manager has put its address everywhere', () => {
  const account = { ...kim, website: 'https://quay.test' };
  const own = { ...nobody, email: kim.email };
  checkouts.add('expo', 'day', 2);
  checkouts.updatePurchaser('expo', { ...own, website: '' });
  checkouts.updateHolder('expo', 1, own);
  checkouts.fillIn('expo', account);
  expect(checkout).toMatchObject({ purchaser: account, items: [{ holder: kim }, { holder: own }] });

  checkouts.updatePurchaser('expo', { ...own, website: '' });
  load();
  checkouts.fillIn('expo', account);
  expect(checkout.purchaser).toEqual({ ...own, website: '' });
});
