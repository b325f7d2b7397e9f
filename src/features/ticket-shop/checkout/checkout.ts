import { QuantityLevel } from '@repositories/ticket-category/ticket-category.api';
import { formatPrice } from '@repositories/ticket-category/price';
import type { TicketCategoryModel } from '@repositories/ticket-category/ticket-category.service';
import type { PurchaseOrderJson } from '@repositories/ticket-shop/ticket-shop.api';

/** Who gets a ticket. */
export interface Holder {
  readonly firstName: string;
  readonly lastName: string;
  readonly email: string;
  readonly jobTitle: string;
  readonly companyName: string;
}

export interface Purchaser extends Holder {
  /** May be empty. */
  readonly website: string;
}

/** One ticket in the basket. */
export interface CheckoutItem {
  readonly ticketCategoryId: string;
  /** As entered so far. */
  readonly holder: Holder;
}

export interface OrderState {
  readonly status: 'INITIAL' | 'LOADING' | 'SUCCESS' | 'ERROR';
  /** After a success, unless the answer was lost. */
  readonly purchaseOrder?: PurchaseOrderJson;
  /** As `purchaseOrder`: a link to the ways to the buyer's tickets. */
  readonly hyperlink?: string;
  /** Why the backend has refused the order. */
  readonly reason?: string;
  /** Why it has failed, in words. */
  readonly message?: string;
  /** The categories that the refusal is about. */
  readonly ticketCategoryIds?: readonly string[];
  /** The basket is paid, so that ordering it again costs nothing. */
  readonly isPaid?: boolean;
}

export interface Checkout {
  /** Tickets of one category stand together. */
  readonly items: readonly CheckoutItem[];
  readonly purchaser: Purchaser;
  /** The address of the account whose details were filled in. */
  readonly filledInFor?: string;
  readonly isTermsAccepted: boolean;
  readonly order: OrderState;
  /** The tickets are being ordered, or may be paid, so that they can no longer be changed. */
  readonly isLocked: boolean;
}

export interface StoredCheckout extends Checkout {
  /** Whose tickets were taken out of the basket, while no other was free. The next ones are for them. */
  readonly waiting: readonly Holder[];
  /** The query that was put into the basket last. */
  readonly preselected?: string;
  /** Of the payment that the buyer has confirmed, until there is an order or the payment has turned out to have failed. */
  readonly clientSecret?: string;
}

/** Whether tickets of the category can be bought now. */
export function isOnSale({ isPublished, quantityLevel, availability }: TicketCategoryModel, now: Date): boolean {
  return isPublished && quantityLevel !== QuantityLevel.SOLD_OUT && availability.contains(now);
}

/** What the tickets cost, in euros. */
export function totalOf(items: readonly CheckoutItem[], categories: readonly TicketCategoryModel[]): number {
  const prices = new Map(categories.map(({ orgTicketCategoryId, price }) => [orgTicketCategoryId.ticketCategoryId, price]));
  return items.reduce((sum, it) => sum + (prices.get(it.ticketCategoryId) ?? 0), 0);
}

/** What the button says that orders them. */
export function orderLabel(total: number): string {
  return total
    ? $localize`:@@ticket_shop.order.pay:Order and pay ${formatPrice(total)}:price:`
    : $localize`:@@ticket_shop.order.free:Order for free`;
}

export const nobody: Holder = { firstName: '', lastName: '', email: '', jobTitle: '', companyName: '' };

/** What a holder has in common with the purchaser. */
export function holderOf({ email, firstName, lastName, jobTitle, companyName }: Holder): Holder {
  return { email, firstName, lastName, jobTitle, companyName };
}

export function isSameHolder(a: Holder, b: Holder): boolean {
  return JSON.stringify(holderOf(a)) === JSON.stringify(holderOf(b));
}

export const emptyCheckout: Checkout = {
  items: [],
  purchaser: { ...nobody, website: '' },
  isTermsAccepted: false,
  order: { status: 'INITIAL' },
  isLocked: false,
};
