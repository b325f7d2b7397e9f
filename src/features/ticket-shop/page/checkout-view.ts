import type { Absence } from '@core/store/absence';
import type { Clock } from '@core/time/clock';
import { isSameEmail } from '@core/values/same-email';
import { openDates } from '@repositories/organization/event-dates';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { formatPrice } from '@repositories/ticket-category/price';
import { QuantityLevel } from '@repositories/ticket-category/ticket-category.api';
import type { TicketCategoryModel } from '@repositories/ticket-category/ticket-category.service';
import type { PersonView } from '@ui-kit/people/person.component';
import type { TermsAndConditionsViewModel } from '@repositories/org-text/terms-and-conditions.view-model';
import { type Checkout, type Holder, isOnSale, orderLabel, type Purchaser, totalOf } from '../checkout/checkout';
import type { CheckoutStep } from './checkout-step';

export interface CheckoutView {
  /** Why there is nothing to buy; undefined if there is. */
  readonly absence?: Absence | 'CLOSED' | 'NOTHING' | 'OVER';
  readonly event?: EventView;
  /** The step that a phone shows. */
  readonly step: CheckoutStep;
  readonly categories: readonly CategoryView[];
  /** There are other categories than those that the address names. */
  readonly hasMoreCategories: boolean;
  readonly tickets: readonly TicketView[];
  readonly basket: BasketView;
  readonly terms: TermsAndConditionsViewModel;
  readonly order: OrderView;
  readonly purchaser: Purchaser;
  /** With the details of the logged-in user. What the buyer has emptied since is to stay empty. */
  readonly isFilledIn: boolean;
  readonly isTermsAccepted: boolean;
  readonly user?: UserView;
  readonly canLogIn: boolean;
  /** There is a screen to go to from here, and perhaps no other way there. */
  readonly canLeave: boolean;
}

export interface EventView {
  readonly name: string;
  readonly dates?: string;
  readonly place: string;
  readonly picture?: string;
}

export interface CategoryView {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly price: string;
  /** When it is on sale, unless it is sold out. */
  readonly period?: string;
  readonly quantity: number;
  readonly canAdd: boolean;
  readonly canRemove: boolean;
  readonly tag?: { readonly tone: 'warning' | 'tint'; readonly label: string };
}

export interface TicketView {
  /** Stays the same when tickets of other categories are added or removed. */
  readonly key: string;
  readonly category: string;
  readonly holder: Holder;
}

export interface BasketView {
  readonly lines: readonly { readonly id: string; readonly text: string; readonly price: string; readonly isFree: boolean }[];
  readonly total: string;
}

export interface OrderView {
  readonly status: Checkout['order']['status'];
  /** What the order button does, and what it costs. */
  readonly label: string;
  readonly error?: string;
  readonly isPaid: boolean;
  /** The tickets may be paid, but there is no order yet. */
  readonly isUnfinished: boolean;
  /** The page was left for a payment, and the order goes on by itself. */
  readonly isResumed: boolean;
  readonly confirmation?: ConfirmationView;
}

export interface ConfirmationView {
  /** Missing if the answer to the order was lost. */
  readonly purchaseOrderId?: string;
  readonly ticketCount: number;
  readonly email: string;
  /** There is a link to the buyer's tickets, and one of them is for the buyer. It finds only those. */
  readonly hasLink: boolean;
}

export interface UserView extends PersonView {
  readonly purchaser: Purchaser;
}

interface Data {
  readonly categories: readonly TicketCategoryModel[];
  readonly checkout: Checkout;
  readonly now: Date;
}

export function eventView(event: OrganizationModel, locale: string): EventView {
  const { name, banner, photo, building, city } = event;
  return { name, dates: openDates(event, locale), place: [building, city].filter(Boolean).join(', '), picture: banner ?? photo };
}

/**
 * The kinds of tickets to choose from, without those whose sale is over. If the address names some, the others are shown on demand only.
 */
export function categoryViews({ categories, checkout, now }: Data, named: readonly string[], clock: Clock) {
  const { items, isLocked } = checkout;
  const all = categories.flatMap((category) => {
    const { availability, name, description, price, quantityLevel } = category;
    const id = category.orgTicketCategoryId.ticketCategoryId;
    const quantity = items.filter((it) => it.ticketCategoryId === id).length;
    if (!quantity && (!category.isPublished || availability.end < now)) return [];
    const isToCome = now < availability.start;
    const time = clock.dateTimeAndZone(isToCome ? availability.start : availability.end);
    const period = isToCome
      ? $localize`:@@ticket_shop.on_sale_from:On sale from ${time}:time:`
      : $localize`:@@ticket_shop.on_sale_until:On sale until ${time}:time:`;
    const canBuy = isOnSale(category, now);
    const canAdd = !isLocked && canBuy;
    const view = { id, name, description, price: formatPrice(price), quantity, canAdd, canRemove: !isLocked && quantity > 0 };
    const isSoldOut = quantityLevel === QuantityLevel.SOLD_OUT;
    return [{ ...view, period: isSoldOut ? undefined : period, tag: availabilityTag(quantityLevel, canBuy) }];
  });
  const isNamed = ({ id, quantity, canAdd }: CategoryView) => quantity > 0 || (canAdd && named.includes(id));
  const chosen = named.length ? all.filter(isNamed) : [];
  const shown: readonly CategoryView[] = chosen.length ? chosen : all;
  return { categories: shown, hasMoreCategories: shown.length < all.length };
}

function availabilityTag(level: QuantityLevel, canBuy: boolean): CategoryView['tag'] {
  if (level === QuantityLevel.FEW && canBuy) return { tone: 'warning', label: $localize`:@@checkout_lib.last_few:Last few - Reserve now!` };
  if (level === QuantityLevel.SOLD_OUT) return { tone: 'tint', label: $localize`:@@checkout_lib.sold_out:Sold out` };
  return undefined;
}

/** The keys of the tickets in the basket, in its order. */
export function ticketKeys(items: Checkout['items']): readonly string[] {
  const counts = new Map<string, number>();
  return items.map(({ ticketCategoryId }) => {
    const number = (counts.get(ticketCategoryId) ?? 0) + 1;
    counts.set(ticketCategoryId, number);
    return `${ticketCategoryId}-${number}`;
  });
}

export function ticketViews({ categories, checkout: { items } }: Data): readonly TicketView[] {
  const keys = ticketKeys(items);
  return items.map(({ ticketCategoryId, holder }, i) => ({
    key: keys[i]!,
    category: find(categories, ticketCategoryId)?.name ?? '',
    holder,
  }));
}

export function basketView(data: Data): BasketView {
  const { categories, checkout } = data;
  const ids = checkout.items.map((it) => it.ticketCategoryId);
  const lines = [...new Set(ids)].flatMap((id) => {
    const category = find(categories, id);
    const quantity = ids.filter((it) => it === id).length;
    return category ? [{ id, text: `${quantity} x ${category.name}`, price: category.price * quantity }] : [];
  });
  return {
    lines: lines.map((line) => ({ ...line, price: formatPrice(line.price), isFree: !line.price })),
    total: formatPrice(totalOf(checkout.items, categories)),
  };
}

export function orderView(data: Data, isResumed: boolean): OrderView {
  const { items, purchaser, order, isLocked } = data.checkout;
  const { status, isPaid = false, message, ticketCategoryIds = [], purchaseOrder, hyperlink } = order;
  const names = ticketCategoryIds.flatMap((id) => find(data.categories, id)?.name ?? []);
  return {
    status,
    label: isPaid ? $localize`:@@ticket_shop.order.paid:Complete the paid order` : orderLabel(totalOf(items, data.categories)),
    error: status === 'ERROR' ? [names.join(', '), message].filter(Boolean).join(': ') : undefined,
    isPaid,
    isUnfinished: status === 'ERROR' && isLocked,
    isResumed,
    confirmation:
      status === 'SUCCESS'
        ? {
            purchaseOrderId: purchaseOrder?.purchaseOrderId,
            ticketCount: items.length,
            email: purchaser.email,
            hasLink: !!hyperlink && items.some(({ holder }) => isSameEmail(holder.email, purchaser.email)),
          }
        : undefined,
  };
}

function find(categories: readonly TicketCategoryModel[], id: string): TicketCategoryModel | undefined {
  return categories.find((it) => it.orgTicketCategoryId.ticketCategoryId === id);
}
