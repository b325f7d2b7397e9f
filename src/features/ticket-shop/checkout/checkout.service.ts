import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';
import { VisitService } from '@core/session/visit.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { ViewState } from '@core/view-model/view-state';
import { namesPeople } from '@navigation/history/unsent-entries';
import { type TicketCategoryModel, TicketCategoryService } from '@repositories/ticket-category/ticket-category.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { filter, firstValueFrom, ignoreElements, map, merge, type Observable, tap } from 'rxjs';
import {
  type Checkout,
  type CheckoutItem,
  emptyCheckout,
  type Holder,
  holderOf,
  isOnSale,
  isSameHolder,
  nobody,
  type Purchaser,
  type StoredCheckout,
} from './checkout';
import { OrderService } from './order.service';

/** The most tickets of a category that an address can put into the basket. */
const MOST_PRESELECTED = 20;

const empty: StoredCheckout = { ...emptyCheckout, waiting: [] };

/**
 * The basket of each event, with who buys and who gets the tickets. It survives a page load, also that of a payment that leaves the page:
 * the order then goes on by itself.
 */
@Injectable({ providedIn: 'root' })
export class CheckoutService {
  private readonly orders = inject(OrderService);
  private readonly categories = inject(TicketCategoryService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly storage = inject(AccountStorageService);
  private readonly visits = inject(VisitService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly states = new Map<string, ViewState<StoredCheckout>>();

  /**
   * The names in the order may be somebody else's: an address was opened in this tab since. Ask before you call anything else. An order that is
   * being paid goes on by itself.
   */
  isDoubted(orgId: string): boolean {
    const key = keyOf(orgId);
    const checkout = this.visits.isDoubted(key) ? this.storage.get<StoredCheckout>(key, 'TAB') : undefined;
    return !!checkout && namesPeople(checkout) && !(checkout.order.status === 'LOADING' && checkout.clientSecret);
  }

  /** Emits at once. Whoever sees the order goes on with it. */
  checkout(orgId: string): Observable<Checkout> {
    this.visits.trust(keyOf(orgId));
    const withdrawn = this.listed(orgId).pipe(
      tap((categories) => this.keepOnly(orgId, categories)),
      ignoreElements(),
    );
    const current = this.stateOf(orgId).pipe(map((it) => ({ ...it, isLocked: isLocked(it) })));
    return merge(current, withdrawn);
  }

  add(orgId: string, ticketCategoryId: string, quantity: number): void {
    const { items, waiting, purchaser } = this.stateOf(orgId).value;
    const place = lastIndex(items, ticketCategoryId) + 1 || items.length;
    // The first ticket is the buyer's own, until somebody else is entered.
    const holderAt = (i: number) => waiting.at(-1 - i) ?? (items.length + i ? nobody : holderOf(purchaser));
    const added = Array.from({ length: quantity }, (_, i) => ({ ticketCategoryId, holder: holderAt(i) }));
    this.changeBasket(orgId, [...items.slice(0, place), ...added, ...items.slice(place)], waiting.slice(0, -quantity));
  }

  /** Removes the last ticket of the category. */
  remove(orgId: string, ticketCategoryId: string): void {
    const last = lastIndex(this.stateOf(orgId).value.items, ticketCategoryId);
    this.keep(orgId, (_, i) => i !== last);
  }

  /** Puts the tickets into the basket that the query of the shop's address names, as in `?threeDays=2`, once. */
  async preselect(orgId: string, query: Readonly<Record<string, string>>): Promise<void> {
    const preselected = JSON.stringify(query);
    const categories = await firstValueFrom(this.listed(orgId));
    const state = this.stateOf(orgId);
    if (state.value.preselected === preselected) return;
    state.update({ preselected });
    for (const category of categories) {
      const { ticketCategoryId } = category.orgTicketCategoryId;
      const wanted = Number(query[ticketCategoryId]);
      if (!Number.isInteger(wanted) || wanted > MOST_PRESELECTED || !isOnSale(category, this.time.now)) continue;
      const inBasket = state.value.items.filter((it) => it.ticketCategoryId === ticketCategoryId).length;
      if (wanted > inBasket) this.add(orgId, ticketCategoryId, wanted - inBasket);
    }
  }

  /** With the details of the account, as far as nothing else is typed. Does so once: what the buyer empties stays empty. */
  fillIn(orgId: string, account: Purchaser): void {
    const { purchaser: typed, filledInFor } = this.stateOf(orgId).value;
    if (filledInFor === account.email) return;
    const missing = Object.entries(account).filter(([name]) => !typed[name as keyof Purchaser]);
    this.updatePurchaser(orgId, { ...typed, ...Object.fromEntries(missing), ...(account.email && { email: account.email }) });
    this.update(orgId, { filledInFor: account.email });
  }

  /** The buyer's own tickets follow. */
  updatePurchaser(orgId: string, purchaser: Purchaser): void {
    const { items, waiting, purchaser: last } = this.stateOf(orgId).value;
    // Password managers put the buyer's address into every ticket.
    const isKnown = !isSameHolder({ ...last, email: '' }, nobody);
    const follow = (holder: Holder, isFirst = false) => (isSameHolder(holder, last) && (isKnown || isFirst) ? holderOf(purchaser) : holder);
    this.update(orgId, {
      purchaser,
      items: items.map((it, i) => ({ ...it, holder: follow(it.holder, !i) })),
      waiting: waiting.map((it) => follow(it)),
    });
  }

  /** `index` is that of the ticket among the items. */
  updateHolder(orgId: string, index: number, holder: Holder): void {
    const { items } = this.stateOf(orgId).value;
    this.update(orgId, { items: items.map((it, i) => (i === index ? { ...it, holder } : it)) });
  }

  /**
   * The buyer wants this ticket. The first one was only assumed to be theirs: it goes to whom this one was for. If that is nobody yet, the
   * buyer may want tickets of two kinds.
   */
  takeTicket(orgId: string, index: number): void {
    const { items, purchaser } = this.stateOf(orgId).value;
    const { ticketCategoryId, holder } = items[index]!;
    const changesPlace = items[0]!.ticketCategoryId === ticketCategoryId || !isSameHolder(holder, nobody);
    const isAssumed = (it: CheckoutItem, i: number) => !i && changesPlace && isSameHolder(it.holder, purchaser);
    this.update(orgId, {
      items: items.map((it, i) => (i === index ? { ...it, holder: holderOf(purchaser) } : isAssumed(it, i) ? { ...it, holder } : it)),
    });
  }

  acceptTerms(orgId: string, isTermsAccepted: boolean): void {
    this.stateOf(orgId).update({ isTermsAccepted });
  }

  /** Asks for the payment, unless the tickets are free, and orders them. Call it only when the forms are valid. */
  order(orgId: string): void {
    const { items, order } = this.stateOf(orgId).value;
    if (order.status === 'LOADING' || order.status === 'SUCCESS') return;
    if (!items.length || items.some((it) => !it.holder.email))
      throw new Error('should not be able to submit order with invalid form / state');
    this.submit(orgId);
  }

  /** Whether the browser keeps what is entered, also when the page is loaded anew. */
  isKept(orgId: string): boolean {
    const { value } = this.stateOf(orgId);
    // Once there is no more space, what was stored before is still there.
    return JSON.stringify(this.storage.get(keyOf(orgId), 'TAB')) === JSON.stringify(value);
  }

  /** Call it when the buyer leaves the shop: the next visit does not begin with the last order. After a success, the basket is empty. */
  leave(orgId: string): void {
    if (this.stateOf(orgId).value.order.status === 'SUCCESS') this.stateOf(orgId).next(empty);
    else this.update(orgId, {});
  }

  /** After an order: the same buyer begins the next one. */
  buyMore(orgId: string): void {
    const { purchaser, filledInFor } = this.stateOf(orgId).value;
    this.leave(orgId);
    this.update(orgId, { filledInFor });
    this.updatePurchaser(orgId, purchaser);
  }

  private stateOf(orgId: string): ViewState<StoredCheckout> {
    const known = this.states.get(orgId);
    if (known) return known;
    const key = keyOf(orgId);
    const state = new ViewState<StoredCheckout>({ ...empty, ...this.storage.get<StoredCheckout>(key, 'TAB') });
    this.states.set(orgId, state);
    state.subscribe((checkout) => this.storage.set(key, checkout, 'TAB'));
    // The page was left during an order.
    const { order, clientSecret } = state.value;
    if (order.status === 'LOADING' && clientSecret) this.submit(orgId, true);
    else if (order.status === 'LOADING') state.update({ order: emptyCheckout.order });
    return state;
  }

  private listed(orgId: string): Observable<readonly TicketCategoryModel[]> {
    return this.categories.list(orgId, true).pipe(
      filter(({ status }) => status === 'COMPLETE'),
      map(({ array }) => array),
    );
  }

  /** Drops the tickets of categories that no longer exist: no card is left to remove them with. */
  private keepOnly(orgId: string, categories: readonly TicketCategoryModel[]): void {
    const known = new Set(categories.map((it) => it.orgTicketCategoryId.ticketCategoryId));
    const { value } = this.stateOf(orgId);
    if (isLocked(value) || value.items.every((it) => known.has(it.ticketCategoryId))) return;
    this.keep(orgId, (it) => known.has(it.ticketCategoryId));
    void this.errors.showErrorPopup(
      $localize`:@@ticket_shop.withdrawn.text:The organisers have taken them off sale, so they are no longer in your basket.`,
      $localize`:@@ticket_shop.withdrawn:Some of your tickets are no longer sold`,
    );
  }

  private keep(orgId: string, isKept: (item: CheckoutItem, index: number) => boolean): void {
    const { items, waiting } = this.stateOf(orgId).value;
    const kept = items.filter(isKept);
    const removed = items.filter((it, i) => !isKept(it, i) && !isSameHolder(it.holder, nobody)).map(({ holder }) => holder);
    // The buyer may have added the other tickets first. From the last one on, people stay in their order.
    for (let i = kept.length - 1; i >= 0 && removed.length; i--)
      if (isSameHolder(kept[i]!.holder, nobody)) kept[i] = { ...kept[i]!, holder: removed.pop()! };
    this.changeBasket(orgId, kept, [...waiting, ...removed]);
  }

  private changeBasket(orgId: string, items: readonly CheckoutItem[], waiting: readonly Holder[]): void {
    if (!isLocked(this.stateOf(orgId).value)) this.update(orgId, { items, waiting });
  }

  /** Why the last order has failed may not be true of the next one. */
  private update(orgId: string, changes: Partial<StoredCheckout>): void {
    const state = this.stateOf(orgId);
    state.update({ ...changes, ...(!isLocked(state.value) && { order: emptyCheckout.order }) });
  }

  private submit(orgId: string, isResumed = false): void {
    this.orders.submit({ orgId, state: this.stateOf(orgId), isKept: () => this.isKept(orgId) }, isResumed);
  }
}

const keyOf = (orgId: string) => `Mivora-ticket-shop-${orgId}` as const;

function isLocked({ order, clientSecret }: StoredCheckout): boolean {
  return order.status === 'LOADING' || order.status === 'SUCCESS' || !!clientSecret;
}

function lastIndex(items: readonly CheckoutItem[], ticketCategoryId: string): number {
  return items.map((it) => it.ticketCategoryId).lastIndexOf(ticketCategoryId);
}
