import { ErrorHandler, inject, Injectable } from '@angular/core';
import type { Reply } from '@core/requests/call';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { inDoubt } from '@core/requests/doubts';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { type Look, Once, sendAgain } from '@core/requests/once';
import { connectionFailed } from '@core/requests/outage';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { WantedPlaceService } from '@core/session/wanted-place.service';
import { storageRefused } from '@core/storage/storage.service';
import { wholeList } from '@core/store/whole-list';
import { somethingWentWrong, UserAction } from '@core/view-model/user-action';
import type { ViewState } from '@core/view-model/view-state';
import { emailEntry } from '@repositories/contact/address-book-entry';
import { OrgTextService } from '@repositories/org-text/org-text.service';
import { formatPrice } from '@repositories/ticket-category/price';
import { TicketCategoryService } from '@repositories/ticket-category/ticket-category.service';
import { type PurchaseOrderJson, ticketShopApi } from '@repositories/ticket-shop/ticket-shop.api';
import { TicketAccessService } from '@repositories/ticket/ticket-access.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom, map, type Observable } from 'rxjs';
import { PaymentDialogService } from '../payment/payment-dialog.component';
import { type OrderItems, PaymentService } from '../payment/payment.service';
import { type CheckoutItem, type Holder, orderLabel, type OrderState, type Purchaser, type StoredCheckout, totalOf } from './checkout';

const unsureOrder = $localize`:@@ticket_shop.order.unsure:We could not confirm whether your order has arrived. If it has, the tickets will come by email within a few minutes. Please look there before you order again.`;

const orderedBefore = $localize`:@@ticket_shop.order.before:Your first order has arrived, as you had entered it then. The tickets will come by email within a few minutes. If something in them is wrong, please ask the organisers.`;

/** The backend counts the tickets of an address up to this number. */
const MOST_COUNTED = 50;

/** Nothing else is known of an order whose answer was lost. */
interface Ordered {
  readonly purchaseOrder?: PurchaseOrderJson;
  readonly hyperlink?: string;
}

interface Basket {
  readonly orgId: string;
  /** Its `order` tells how far it is. */
  readonly state: ViewState<StoredCheckout>;
  /** Whether the browser keeps the state, also when the page is loaded anew. */
  readonly isKept: () => boolean;
}

/** Orders what is in a basket, after the payment. A buyer never pays twice, and gets no ticket twice. */
@Injectable({ providedIn: 'root' })
export class OrderService {
  private readonly api = inject(HttpApiCallService);
  private readonly categories = inject(TicketCategoryService);
  private readonly texts = inject(OrgTextService);
  private readonly payments = inject(PaymentService);
  private readonly dialog = inject(PaymentDialogService);
  private readonly tickets = inject(TicketAccessService);
  private readonly wanted = inject(WantedPlaceService);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly questions = inject(GenericDialogService);
  private readonly ordering = new UserAction();
  private readonly once = new Once();
  /** The last order of the same tickets, as it was sent. */
  private readonly sent = new Map<string, string>();

  /** `isResumed`: the page was left during the payment. */
  submit(basket: Basket, isResumed: boolean): void {
    void this.ordering.runNext(() => this.pass(basket, isResumed));
  }

  private async pass(basket: Basket, isResumed: boolean): Promise<void> {
    const { orgId, state } = basket;
    const tell = (order: OrderState) => state.update({ order: { isPaid: state.value.order.isPaid, ...order } });
    tell({ status: 'LOADING' });
    const doubt = inDoubt().subscribe((it) => tell(refused(it, unsureOrder)));
    try {
      const order = (await this.missingConsent(basket)) ?? (await this.pay(basket, isResumed)) ?? (await this.post(basket));
      tell(order);
      if (order.status === 'SUCCESS') state.update({ clientSecret: undefined });
    } catch (error) {
      this.errorHandler.handleError(error);
      tell({ status: 'ERROR', message: somethingWentWrong });
    }
    doubt.unsubscribe();
    this.categories.reloadList(orgId); // there are fewer tickets now, or others have bought the last ones
  }

  /** Fails if the buyer has not accepted the event's terms, and there are some. */
  private async missingConsent({ orgId, state }: Basket): Promise<OrderState | undefined> {
    if (state.value.isTermsAccepted) return undefined;
    const text = await completeOrLatest(this.texts.orgTextModel(orgId, true), (it) => !!it && !it.isSpecialNetwork());
    return text?.termsAndConditions || text?.privacyPolicy
      ? { status: 'ERROR', message: $localize`:@@ticket_shop.terms_missing:Please accept the terms first.` }
      : undefined;
  }

  /** Fails if the tickets are not paid. After the return from a payment, the buyer is not asked to pay once more. */
  private async pay(basket: Basket, isResumed: boolean): Promise<OrderState | undefined> {
    const { orgId, state, isKept } = basket;
    let isPaid = await this.hasPaid(basket);
    if (isPaid === false && !isResumed) {
      const [total, change] = await this.agreedTotal(basket);
      if (change || !total) return change;
      // A payment may leave the page, also that by card. After that, nothing else would know of the order.
      if (!isKept()) return { status: 'ERROR', message: storageRefused() };
      const payment = await this.payments.prepare(orgId, orderItems(state.value.items));
      if ('success' in payment) return refused(payment);
      const confirming = () => state.update({ clientSecret: payment.clientSecret });
      isPaid = (await this.dialog.open({ payment, confirming })) || (await this.hasPaid(basket));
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
  private async hasPaid({ orgId, state }: Basket): Promise<boolean | undefined> {
    const { clientSecret, order } = state.value;
    if (!clientSecret) return false;
    const hasArrived = await this.payments.hasArrived(orgId, clientSecret);
    if (hasArrived === false) state.update({ clientSecret: undefined });
    return hasArrived ?? (order.isPaid || undefined);
  }

  /** Reads the prices of now, and asks the buyer if the button has named another one. Without a total there is no order, as the state says. */
  private async agreedTotal({ orgId, state }: Basket): Promise<[total: number, refusal?: undefined] | [undefined, refusal: OrderState]> {
    const { items } = state.value;
    const total = async () => totalOf(items, (await wholeList(this.categories.list(orgId, true))) ?? []);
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

  private async post({ orgId, state: { value } }: Basket): Promise<OrderState> {
    const { items, order, purchaser } = value;
    const request = { orgId, purchaser: entryOf(purchaser), orderItems: orderItems(items), isAcceptTnC: true };
    const content = JSON.stringify(request);
    const tickets = JSON.stringify([orgId, items.map(({ ticketCategoryId }) => ticketCategoryId)]);
    const sending = () => void this.sent.set(tickets, content);
    let answer: Observable<Reply<Ordered, string>>;
    if (order.isPaid) {
      sending();
      answer = sendAgain(() => this.api.post(ticketShopApi.order, request)); // a payment pays for one order
    } else {
      const look = await this.lookForTickets(orgId, items);
      answer = this.once.post(tickets, ticketShopApi.order, request, () => {
        sending();
        return look;
      });
    }
    const reply = await firstValueFrom(answer);
    if (reply.success) this.wanted.sendTo(purchaser.email, true);
    if (reply.success && this.sent.get(tickets) !== content) return { status: 'ERROR', message: orderedBefore };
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

function orderItems(items: readonly CheckoutItem[]): OrderItems {
  return items.map(({ ticketCategoryId, holder }) => ({ ticketCategoryId, participant: entryOf(holder) }));
}

function entryOf({ firstName, lastName, email, companyName, jobTitle, website }: Holder & Partial<Purchaser>) {
  return emailEntry({ firstName, lastName, email, customData: { companyName, jobTitle, ...(website && { website }) } }).json;
}
