import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { AddressBookEntryJson } from '../contact/contact.api';

interface OrderItemJson<P = AddressBookEntryJson> {
  readonly ticketCategoryId: string;
  /** Who gets the ticket. */
  readonly participant: P;
}

export interface PurchaseOrderJson {
  readonly orgId: string;
  /** The buyer sees it. */
  readonly purchaseOrderId: string;
  readonly ctime: number;
  readonly mtime: number;
  /** Empty if the buyer was not logged in. */
  readonly accountId: string;
  readonly invoiceId?: string | null;
}

/** Visitors without an account can buy tickets, too. */
export const ticketShopApi = {
  /**
   * Orders a basket. Unless it is free, it has to be paid before, through a payment for the same items; the same basket can then be
   * ordered until there is an order. `extra` has the `ticketCategoryId` that a refusal is about, or several `ticketCategoryIds`.
   */
  order: call<
    {
      readonly orgId: string;
      readonly purchaser: AddressBookEntryJson;
      readonly orderItems: readonly OrderItemJson[];
      readonly isAcceptTnC: boolean;
    },
    { readonly purchaseOrder: PurchaseOrderJson; readonly hyperlink: string }
  >()({
    url: '/api/v1/org/ticket/shop/order',
    log: 'Post ticket shop order',
    reasonEnum: reasonEnum('TicketShopOrderReason', ['SOLD_OUT', 'NOT_ON_SALE', 'NOT_PAID', 'TERMS_NOT_ACCEPTED']),
    skipRetry: true,
    isBackground: true,
    payload: ['purchaseOrder'],
  }),
  /** Prepares the payment of a basket. The payment service takes the secret, which must not be logged. */
  createIntent: call<
    { readonly orgId: string; readonly publicKey: string; readonly orderItems: readonly OrderItemJson<AddressBookEntryJson | null>[] },
    { readonly clientSecret: string }
  >()({
    url: '/api/v1/org/ticket/stripe/create-intent',
    log: 'Create Stripe payment intent',
    reasonEnum: reasonEnum('TicketPaymentStripeCreateIntentReason'),
    skipRetry: true,
    isRepeatable: true,
    isBackground: true,
    payload: ['clientSecret'],
  }),
};
