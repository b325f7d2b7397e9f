/*
 * Serves the routes by which a browser pays for tickets: one tells the amount, one pays directly,
 * and a bank page pays or cancels and then leads back to the shop. The payments are records in the
 * world, made by the shop's createIntent and found by their secret. Paying just marks the record;
 * the shop's order call looks for that mark afterwards.
 */
import type { FastifyInstance } from 'fastify';
import { escape, page } from '../../server/html';
import { sendPage } from '../../server/app-files';
import type { Backend } from '../../server/backend';
import { serveBrowserScript } from '../../server/browser-script';
import type { PurchaseOrderJson } from '../../../src/repositories/ticket-shop/ticket-shop.api';

/** What somebody pays for a basket of tickets. */
export interface Payment {
  /** The secret that the buyer's browser gets. */
  readonly id: string;
  readonly orgId: string;
  /** The categories of the tickets, sorted. */
  readonly tickets: readonly string[];
  /** In euros. */
  readonly amount: number;
  /**
   * Starts as false and is set by paying; nothing here takes it back.
   */
  readonly isPaid: boolean;
  /** What was ordered with it, and the answer. */
  readonly ordered?: { readonly items: string; readonly purchaseOrder: PurchaseOrderJson; readonly hyperlink: string };
}

interface ReturnRequest {
  readonly secret: string;
  readonly returnUrl: string;
  /**
   * Missing on the first visit, which shows the bank page; its buttons call the same route again
   * with an outcome.
   */
  readonly outcome?: 'succeeded' | 'failed';
}

/** Plays the payment service: the script that shops embed, and the page of a bank. No money moves. */
export function servePayments(app: FastifyInstance, backend: Backend): void {
  serveBrowserScript(app, '/sample/payment/stripe.js', new URL('./stripe.browser.ts', import.meta.url));

  const pay = (payment: Payment) => backend.world.payment.set(payment.id, { ...payment, isPaid: true });

  app.get<{ Params: { secret: string } }>('/sample/payment/intents/:secret', ({ params }, reply) => {
    const payment = backend.world.payment.get(params.secret);
    return payment ? { amount: payment.amount, isPaid: payment.isPaid } : reply.code(404).send({});
  });

  app.post<{ Params: { secret: string } }>('/sample/payment/intents/:secret/pay', ({ params }, reply) => {
    const payment = backend.world.payment.get(params.secret);
    if (!payment) return reply.code(404).send({});
    pay(payment);
    return {};
  });

  app.get<{ Querystring: ReturnRequest }>('/sample/payment/bank', ({ query: { secret, returnUrl, outcome } }, reply) => {
    const payment = backend.world.payment.get(secret);
    // The redirect below goes to returnUrl, so its host, port included, must be that of the
    // backend.
    if (!payment || new URL(returnUrl).host !== new URL(backend.url).host) return reply.code(404).send('There is no such payment');
    if (!outcome) return sendPage(reply, bankPage(payment, returnUrl));
    if (outcome === 'succeeded') pay(payment);
    const url = new URL(returnUrl);
    // The part before the marker is the public id: pi_abc_secret_def gives pi_abc.
    url.searchParams.set('payment_intent', secret.slice(0, secret.indexOf('_secret_')));
    url.searchParams.set('payment_intent_client_secret', secret);
    url.searchParams.set('redirect_status', outcome);
    return reply.redirect(url.href);
  });
}

/**
 * The form has no action or method, so it goes back to its own path by GET with a new query.
 * Secret and return address would be lost without the hidden fields, and are escaped as they stand
 * in attributes.
 */
function bankPage({ id, amount }: Payment, returnUrl: string): string {
  const choice = (outcome: string, label: string) => `<button name="outcome" value="${outcome}">${label}</button>`;
  return page(
    'Sample bank',
    `<h1>Sample bank</h1>
    <p>This page stands for that of a bank. No money moves.</p>
    <form>
      <input type="hidden" name="secret" value="${escape(id)}" />
      <input type="hidden" name="returnUrl" value="${escape(returnUrl)}" />
      ${choice('succeeded', `Pay €${amount.toFixed(2)}`)}
      ${choice('failed', 'Cancel the payment')}
    </form>`,
  );
}
