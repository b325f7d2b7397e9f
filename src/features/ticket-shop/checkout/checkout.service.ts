import { ErrorHandler, inject, Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { soon } from '@core/requests/soon';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { refusalText, somethingWentWrong } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { emailEntry } from '@repositories/contact/address-book-entry';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { TicketCategoryModel, TicketCategoryService } from '@repositories/ticket-category/ticket-category.service';
import { ticketShopApi } from '@repositories/ticket-shop/ticket-shop.api';
import { filter, firstValueFrom, ignoreElements, map, merge, Observable, tap } from 'rxjs';
import { PaymentDialogService } from '../payment/payment-dialog.component';
import { OrderItems, PaymentService } from '../payment/payment.service';
import { Checkout, CheckoutItem, emptyCheckout, Holder, isOnSale, OrderState, Purchaser } from './checkout';

const unsureOrder = $localize`:@@ticket_shop.order.unsure:It is not certain whether your order has arrived. If it has, the tickets come by e-mail within a few minutes. Please look there before you order again.`;

/** The most tickets of a category that an address can put into the basket. */
const MOST_PRESELECTED = 20;

interface StoredCheckout extends Checkout {
  /** The query that was put into the basket last. */
  readonly preselected?: string;
  /** Of the payment that the buyer has confirmed, until there is an order or the payment has turned out to have failed. */
  readonly clientSecret?: string;
}

/**
 * The basket of each event, with who buys and who gets the tickets. It survives a page load, also that of a payment that leaves the page:
 * the order then goes on by itself.
 */
@Injectable({ providedIn: 'root' })
export class CheckoutService {
  private readonly api = inject(HttpApiCallService);
  private readonly categories = inject(TicketCategoryService);
  private readonly texts = inject(OrgTextService);
  private readonly payments = inject(PaymentService);
  private readonly dialog = inject(PaymentDialogService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly states = new Map<string, ViewState<StoredCheckout>>();

  /** Emits at once. */
  checkout(orgId: string): Observable<Checkout> {
    const withdrawn = this.listed(orgId).pipe(
      tap((categories) => this.keepOnly(orgId, categories)),
      ignoreElements(),
    );
    const current = this.stateOf(orgId).pipe(map((it) => ({ ...it, isLocked: isLocked(it) })));
    return merge(current, withdrawn);
  }

  add(orgId: string, ticketCategoryId: string, quantity: number): void {
    this.changeItems(orgId, (items) => {
      const place = lastIndex(items, ticketCategoryId) + 1 || items.length;
      return [...items.slice(0, place), ...Array.from({ length: quantity }, () => ({ ticketCategoryId })), ...items.slice(place)];
    });
  }

  /** Removes the last ticket of the category. */
  remove(orgId: string, ticketCategoryId: string): void {
    this.changeItems(orgId, (items) => {
      const last = lastIndex(items, ticketCategoryId);
      return items.filter((_, i) => i !== last);
    });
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

  updatePurchaser(orgId: string, purchaser: Purchaser): void {
    this.stateOf(orgId).update({ purchaser });
  }

  /** `index` is that of the ticket among the items. */
  updateHolder(orgId: string, index: number, holder: Holder): void {
    const { items } = this.stateOf(orgId).value;
    this.stateOf(orgId).update({ items: items.map((it, i) => (i === index ? { ...it, holder } : it)) });
  }

  acceptTerms(orgId: string, isTermsAccepted: boolean): void {
    this.stateOf(orgId).update({ isTermsAccepted });
  }

  /** Asks for the payment, unless the tickets are free, and orders them. Call it only when the forms are valid. */
  order(orgId: string): void {
    const { items, order } = this.stateOf(orgId).value;
    if (order.status === 'LOADING' || order.status === 'SUCCESS') return;
    if (!items.length || items.some((it) => !it.holder)) throw new Error('should not be able to submit order with invalid form / state');
    void this.submit(orgId, false);
  }

  /** Call it when the buyer leaves the shop: after a success, the next visit begins with an empty basket. */
  leave(orgId: string): void {
    if (this.stateOf(orgId).value.order.status === 'SUCCESS') this.stateOf(orgId).next(emptyCheckout);
  }

  private stateOf(orgId: string): ViewState<StoredCheckout> {
    const known = this.states.get(orgId);
    if (known) return known;
    const key = `Mivora-ticket-shop-${orgId}`;
    const state = new ViewState(read(key));
    this.states.set(orgId, state);
    state.subscribe((checkout) => write(key, checkout));
    // The page was left during an order.
    const { order, clientSecret } = state.value;
    if (order.status === 'LOADING' && clientSecret) void this.submit(orgId, true);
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
    if (this.stateOf(orgId).value.items.some((it) => !known.has(it.ticketCategoryId)))
      this.changeItems(orgId, (items) => items.filter((it) => known.has(it.ticketCategoryId)));
  }

  private changeItems(orgId: string, change: (items: readonly CheckoutItem[]) => readonly CheckoutItem[]): void {
    const state = this.stateOf(orgId);
    if (!isLocked(state.value)) state.update({ items: change(state.value.items) });
  }

  private async submit(orgId: string, isResumed: boolean): Promise<void> {
    const state = this.stateOf(orgId);
    const { isPaid } = state.value.order;
    state.update({ order: { status: 'LOADING', isPaid } });
    try {
      const problem = (await this.missingConsent(orgId)) ?? (await this.pay(orgId, isResumed));
      const order = problem ? { status: 'ERROR' as const, message: problem } : await this.post(orgId);
      state.update({ order: { isPaid: state.value.order.isPaid, ...order } });
      if (order.status === 'SUCCESS') state.update({ clientSecret: undefined });
    } catch (error) {
      this.errorHandler.handleError(error);
      state.update({ order: { status: 'ERROR', message: somethingWentWrong, isPaid: state.value.order.isPaid } });
    }
    this.categories.reloadList(orgId); // there are fewer tickets now, or others have bought the last ones
  }

  /** Returns a text if the buyer has not accepted the event's terms, and there are some. */
  private async missingConsent(orgId: string): Promise<string | undefined> {
    if (this.stateOf(orgId).value.isTermsAccepted) return undefined;
    const text = await soon(this.texts.orgTextModel(orgId, true), (it) => !!it && !it.isSpecialNetwork());
    return text?.termsAndConditions || text?.privacyPolicy
      ? $localize`:@@ticket_shop.terms_missing:Please accept the terms first.`
      : undefined;
  }

  /** Returns in words why the tickets are not paid. After the return from a payment, the buyer is not asked to pay once more. */
  private async pay(orgId: string, isResumed: boolean): Promise<string | undefined> {
    const state = this.stateOf(orgId);
    let isPaid = await this.hasPaid(orgId);
    if (isPaid === false && !isResumed) {
      if (await this.isFree(orgId)) return undefined;
      const items = orderItems(state.value);
      const confirming = (clientSecret: string) => state.update({ clientSecret });
      isPaid = (await this.dialog.open({ orgId, items, confirming })) || (await this.hasPaid(orgId));
    }
    state.update({ order: { status: 'LOADING', isPaid } });
    if (isPaid) return undefined;
    return isPaid === false
      ? $localize`:@@ticket_shop_payment_lib.payment_aborted:Payment aborted`
      : $localize`:@@ticket_shop_payment_lib.payment_unknown:We could not find out whether your payment has arrived. Please order again: you will not pay twice.`;
  }

  /** Whether the payment that the buyer has confirmed was made; undefined if that cannot be found out now. */
  private async hasPaid(orgId: string): Promise<boolean | undefined> {
    const state = this.stateOf(orgId);
    const { clientSecret, order } = state.value;
    if (!clientSecret) return false;
    const hasArrived = await this.payments.hasArrived(orgId, clientSecret);
    if (hasArrived === false) state.update({ clientSecret: undefined });
    return hasArrived ?? (order.isPaid || undefined);
  }

  /** By the prices of now. */
  private async isFree(orgId: string): Promise<boolean> {
    const categories = await soon(this.listed(orgId), () => true);
    const free = new Set(categories?.filter(({ price }) => price === 0).map((it) => it.orgTicketCategoryId.ticketCategoryId));
    return this.stateOf(orgId).value.items.every((it) => free.has(it.ticketCategoryId));
  }

  private async post(orgId: string): Promise<OrderState> {
    const { value } = this.stateOf(orgId);
    const request = { orgId, purchaser: entryOf(value.purchaser), orderItems: orderItems(value), isAcceptTnC: true };
    const send = () => firstValueFrom(this.api.post(ticketShopApi.order, request));
    let reply = await send();
    const isLost = !reply.success && !!reply.isUncertain;
    // A payment pays for one order, so that this cannot become two.
    if (isLost && value.order.isPaid) reply = await send();
    if (reply.success) return { status: 'SUCCESS', purchaseOrder: reply.purchaseOrder, hyperlink: reply.hyperlink };
    const { reason, extra } = reply;
    return {
      status: 'ERROR',
      reason,
      message: isLost ? unsureOrder : refusalText(reply),
      ticketCategoryIds: [extra?.['ticketCategoryId'] ?? extra?.['ticketCategoryIds'] ?? []].flat(),
    };
  }
}

function isLocked({ order, clientSecret }: StoredCheckout): boolean {
  return order.status === 'LOADING' || order.status === 'SUCCESS' || !!clientSecret;
}

function lastIndex(items: readonly CheckoutItem[], ticketCategoryId: string): number {
  return items.map((it) => it.ticketCategoryId).lastIndexOf(ticketCategoryId);
}

function orderItems({ items }: Checkout): OrderItems {
  return items.flatMap(({ ticketCategoryId, holder }) => (holder ? [{ ticketCategoryId, participant: entryOf(holder) }] : []));
}

function entryOf({ firstName, lastName, email, companyName, jobTitle, website }: Holder & Partial<Purchaser>) {
  return emailEntry({ firstName, lastName, email, customData: { companyName, jobTitle, ...(website && { website }) } }).json;
}

function read(key: string): StoredCheckout {
  try {
    return { ...emptyCheckout, ...JSON.parse(sessionStorage.getItem(key) ?? '{}') };
  } catch {
    return emptyCheckout; // storage is switched off
  }
}

function write(key: string, checkout: StoredCheckout): void {
  try {
    sessionStorage.setItem(key, JSON.stringify(checkout));
  } catch {
    log.warn('cannot store the basket');
  }
}
