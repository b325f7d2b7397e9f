import { ErrorHandler, inject, Injectable } from '@angular/core';
import type { Reply } from '@core/requests/call';
import { inDoubt } from '@core/requests/doubts';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { type Look, Once, sendAgain } from '@core/requests/once';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { connectionFailed } from '@core/requests/outage';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { AccountStorageService } from '@core/session/account-storage.service';
import { VisitService } from '@core/session/visit.service';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { storageRefused } from '@core/storage/storage.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { somethingWentWrong, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { namesPeople } from '@navigation/history/unsent-entries';
import { emailEntry } from '@repositories/contact/address-book-entry';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { formatPrice } from '@repositories/ticket-category/price';
import { type TicketCategoryModel, TicketCategoryService } from '@repositories/ticket-category/ticket-category.service';
import { type PurchaseOrderJson, ticketShopApi } from '@repositories/ticket-shop/ticket-shop.api';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { filter, firstValueFrom, ignoreElements, map, merge, type Observable, tap } from 'rxjs';
import { PaymentDialogService } from '../payment/payment-dialog.component';
import { type OrderItems, PaymentService } from '../payment/payment.service';
import {
  type Checkout,
  type CheckoutItem,
  emptyCheckout,
  type Holder,
  holderOf,
  isOnSale,
  isSameHolder,
  nobody,
  orderLabel,
  type OrderState,
  type Purchaser,
  totalOf,
} from './checkout';

const unsureOrder = $localize`:@@ticket_shop.order.unsure:We could not confirm whether your order has arrived. If it has, the tickets will come by email within a few minutes. Please look there before you order again.`;

const orderedBefore = $localize`:@@ticket_shop.order.before:Your first order has arrived, as you had entered it then. The tickets will come by email within a few minutes. If something in them is wrong, please ask the organisers.`;

/** The most tickets of a category that an address can put into the basket. */
const MOST_PRESELECTED = 20;

/** The backend counts the tickets of an address up to this number. */
const MOST_COUNTED = 50;

/** Nothing else is known of an order whose answer was lost. */
interface Ordered {
  readonly purchaseOrder?: PurchaseOrderJson;
  readonly hyperlink?: string;
}

interface StoredCheckout extends Checkout {
  /** Whose tickets were taken out of the basket, while no other was free. The next ones are for them. */
  readonly waiting: readonly Holder[];
  /** The query that was put into the basket last. */
  readonly preselected?: string;
  /** Of the payment that the buyer has confirmed, until there is an order or the payment has turned out to have failed. */
  readonly clientSecret?: string;
}

const empty: StoredCheckout = { ...emptyCheckout, waiting: [] };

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
  private readonly tickets = inject(TicketAccessService);
  private readonly storage = inject(AccountStorageService);
  private readonly visits = inject(VisitService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly questions = inject(GenericDialogService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly ordering = new UserAction();
  private readonly once = new Once();
  /** The last order of the same tickets, as it was sent. */
  private readonly sent = new Map<string, string>();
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
    void this.ordering.runNext(() => this.pass(orgId, isResumed));
  }

  private async pass(orgId: string, isResumed: boolean): Promise<void> {
    const state = this.stateOf(orgId);
    const { isPaid } = state.value.order;
    state.update({ order: { status: 'LOADING', isPaid } });
    const doubt = inDoubt().subscribe((it) => state.update({ order: { isPaid: state.value.order.isPaid, ...refused(it, unsureOrder) } }));
    try {
      const order = (await this.missingConsent(orgId)) ?? (await this.pay(orgId, isResumed)) ?? (await this.post(orgId));
      state.update({ order: { isPaid: state.value.order.isPaid, ...order } });
      if (order.status === 'SUCCESS') state.update({ clientSecret: undefined });
    } catch (error) {
      this.errorHandler.handleError(error);
      state.update({ order: { status: 'ERROR', message: somethingWentWrong, isPaid: state.value.order.isPaid } });
    }
    doubt.unsubscribe();
    this.categories.reloadList(orgId); // there are fewer tickets now, or others have bought the last ones
  }

  /** Fails if the buyer has not accepted the event's terms, and there are some. */
  private async missingConsent(orgId: string): Promise<OrderState | undefined> {
    if (this.stateOf(orgId).value.isTermsAccepted) return undefined;
    const text = await completeOrLatest(this.texts.orgTextModel(orgId, true), (it) => !!it && !it.isSpecialNetwork());
    return text?.termsAndConditions || text?.privacyPolicy
      ? { status: 'ERROR', message: $localize`:@@ticket_shop.terms_missing:Please accept the terms first.` }
      : undefined;
  }

  /** Fails if the tickets are not paid. After the return from a payment, the buyer is not asked to pay once more. */
  private async pay(orgId: string, isResumed: boolean): Promise<OrderState | undefined> {
    const state = this.stateOf(orgId);
    let isPaid = await this.hasPaid(orgId);
    if (isPaid === false && !isResumed) {
      const [total, change] = await this.agreedTotal(orgId);
      if (change || !total) return change;
      // A payment may leave the page, also that by card. After that, nothing else would know of the order.
      if (!this.isKept(orgId)) return { status: 'ERROR', message: storageRefused() };
      const payment = await this.payments.prepare(orgId, orderItems(state.value));
      if ('success' in payment) return refused(payment);
      const confirming = () => state.update({ clientSecret: payment.clientSecret });
      isPaid = (await this.dialog.open({ payment, confirming })) || (await this.hasPaid(orgId));
    }
    state.update({ order: { status: 'LOADING', isPaid } });
    if (isPaid) return undefined;
    const message =
      isPaid === false
        ? $localize`:@@ticket_shop_payment_lib.payment_aborted:Payment aborted`
        : $localize`:@@ticket_shop_payment_lib.payment_unknown:We could not confirm your payment. Please order again: you will not be charged twice.`;
    return { status: 'ERROR', message };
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

  /** Reads the prices of now, and asks the buyer if the button has named another one. Without a total there is no order, as the state says. */
  private async agreedTotal(orgId: string): Promise<[total: number, refusal?: undefined] | [undefined, refusal: OrderState]> {
    const { items } = this.stateOf(orgId).value;
    const total = async () => totalOf(items, (await completeOrLatest(this.listed(orgId), () => true)) ?? []);
    for (let agreed = await total(); ;) {
      const categories = await firstValueFrom(this.categories.latest(orgId));
      if (!categories) return [undefined, { status: 'ERROR', message: connectionFailed }];
      this.categories.put(orgId, categories, {});
      const now = await total();
      if (now === agreed) return [now];
      const [before, after] = [agreed, now].map(formatPrice);
      const question = this.questions.open({
        title: $localize`:@@ticket_shop.price_changed:The price has changed`,
        text: $localize`:@@ticket_shop.price_changed.text:Your tickets now cost ${after}:price: instead of ${before}:before:.`,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: { label: orderLabel(now), action: 'ORDER' },
      });
      if ((await firstValueFrom(question)) !== 'ORDER') return [undefined, { status: 'INITIAL' }];
      agreed = now;
    }
  }

  private async post(orgId: string): Promise<OrderState> {
    const { value } = this.stateOf(orgId);
    const request = { orgId, purchaser: entryOf(value.purchaser), orderItems: orderItems(value), isAcceptTnC: true };
    const order = JSON.stringify(request);
    const tickets = JSON.stringify([orgId, value.items.map(({ ticketCategoryId }) => ticketCategoryId)]);
    const sending = () => void this.sent.set(tickets, order);
    let answer: Observable<Reply<Ordered, string>>;
    if (value.order.isPaid) {
      sending();
      answer = sendAgain(() => this.api.post(ticketShopApi.order, request)); // a payment pays for one order
    } else {
      const look = await this.lookForTickets(orgId, value.items);
      answer = this.once.post(tickets, ticketShopApi.order, request, () => {
        sending();
        return look;
      });
    }
    const reply = await firstValueFrom(answer);
    if (reply.success) this.wanted.sendTo(value.purchaser.email, true);
    if (reply.success && this.sent.get(tickets) !== order) return { status: 'ERROR', message: orderedBefore };
    return reply.success
      ? { status: 'SUCCESS', purchaseOrder: reply.purchaseOrder, hyperlink: reply.hyperlink }
      : refused(reply, unsureOrder);
  }

  /** Finds out whether tickets were ordered: their holder then has more of them than now. */
  private async lookForTickets(orgId: string, items: readonly CheckoutItem[]): Promise<Look<Reply<Ordered, string>>> {
    const { email } = items[0]!.holder;
    const ordered = items.filter((it) => it.holder.email === email).length;
    const count = this.tickets.find({ text: email, orgId }).pipe(
      map((reply) => {
        const found = !reply.success ? NaN : 'tickets' in reply ? reply.tickets.length : 'nTickets' in reply ? reply.nTickets : NaN;
        return found < MOST_COUNTED ? found : undefined;
      }),
    );
    const before = await firstValueFrom(count);
    return () =>
      count.pipe(
        map((now) => {
          if (now === undefined || before === undefined) return undefined;
          return now >= before + ordered ? { success: true as const } : null;
        }),
      );
  }
}

function refused(reply: Refusal, unsure?: string): OrderState {
  const { reason, extra } = reply;
  return {
    status: 'ERROR',
    reason,
    message: (reply.isUncertain && unsure) || refusalWords(reply),
    ticketCategoryIds: [extra?.['ticketCategoryId'] ?? extra?.['ticketCategoryIds'] ?? []].flat(),
  };
}

const keyOf = (orgId: string) => `Mivora-ticket-shop-${orgId}` as const;

function isLocked({ order, clientSecret }: StoredCheckout): boolean {
  return order.status === 'LOADING' || order.status === 'SUCCESS' || !!clientSecret;
}

function lastIndex(items: readonly CheckoutItem[], ticketCategoryId: string): number {
  return items.map((it) => it.ticketCategoryId).lastIndexOf(ticketCategoryId);
}

function orderItems({ items }: Checkout): OrderItems {
  return items.map(({ ticketCategoryId, holder }) => ({ ticketCategoryId, participant: entryOf(holder) }));
}

function entryOf({ firstName, lastName, email, companyName, jobTitle, website }: Holder & Partial<Purchaser>) {
  return emailEntry({ firstName, lastName, email, customData: { companyName, jobTitle, ...(website && { website }) } }).json;
}
