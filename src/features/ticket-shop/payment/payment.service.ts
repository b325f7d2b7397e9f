import { inject, Injectable } from '@angular/core';
import { LazyLoadService } from '@core/lazy-load/lazy-load.service';
import { LocaleService } from '@core/locale/locale.service';
import { log } from '@core/log/logger';
import type { Reply } from '@core/requests/call';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import type { AddressBookEntryJson } from '@repositories/contact/contact.api';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ticketShopApi } from '@repositories/ticket-shop/ticket-shop.api';
import type { PaymentIntent, Stripe, StripeElementLocale } from '@stripe/stripe-js';
import { firstValueFrom } from 'rxjs';

/** The tickets to pay for, with their holders. */
export type OrderItems = readonly { readonly ticketCategoryId: string; readonly participant: AddressBookEntryJson }[];

/** A payment that is ready for the buyer's card. */
export interface Payment {
  readonly stripe: Stripe;
  /** With it, the payment service knows which payment is meant. It must not be logged. */
  readonly clientSecret: string;
}

export type PaymentRefusal = Extract<Reply<object, string>, { readonly success: false }>;

export const cannotPay = $localize`:@@ticket_shop_payment_lib.cannot_pay:The payment cannot be started. Please try again later.`;

/** The buyer has done everything. The money can still be on its way. */
export function isPaid({ status }: Pick<PaymentIntent, 'status'>): boolean {
  return status === 'succeeded' || status === 'processing' || status === 'requires_capture';
}

/** Payments through Stripe, with the key of the event's organisers. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly api = inject(HttpApiCallService);
  private readonly scripts = inject(LazyLoadService);
  private readonly organizations = inject(OrganizationService);
  private readonly locales = inject(LocaleService);

  /** Prepares the payment of a basket, or returns why that is not possible. */
  async prepare(orgId: string, orderItems: OrderItems): Promise<Payment | PaymentRefusal> {
    try {
      const { publicKey, stripe } = await this.connect(orgId);
      const reply = await firstValueFrom(this.api.post(ticketShopApi.createIntent, { orgId, publicKey, orderItems }));
      if (reply.success) return { stripe, clientSecret: reply.clientSecret };
      log.error('stripe payment: failed to create payment intent');
      return { message: cannotPay, ...reply };
    } catch (error) {
      log.error('stripe payment:', error);
      return { success: false, message: cannotPay };
    }
  }

  /** Whether a payment that was begun has been made; undefined if that cannot be found out now. */
  async hasArrived(orgId: string, clientSecret: string): Promise<boolean | undefined> {
    try {
      const { stripe } = await this.connect(orgId);
      const { paymentIntent, error } = await stripe.retrievePaymentIntent(clientSecret);
      if (paymentIntent) return isPaid(paymentIntent);
      log.error('stripe payment:', error.type, error.code);
      return error.type === 'invalid_request_error' ? false : undefined; // false: there is no such payment
    } catch (error) {
      log.error('stripe payment:', error);
      return undefined;
    }
  }

  private async connect(orgId: string): Promise<{ readonly publicKey: string; readonly stripe: Stripe }> {
    const org = await completeOrLatest(this.organizations.organizationModel(orgId, true), (it) => !!it?.ticketingConfig.payment.publicKey);
    const publicKey = org?.ticketingConfig.payment.publicKey;
    if (!publicKey) throw new Error('stripe payment not configured');
    const create = await this.scripts.stripe();
    return { publicKey, stripe: create(publicKey, { locale: this.locales.acceptLanguage().slice(0, 2) as StripeElementLocale }) };
  }
}
