// Plays a payment service in shops, under the interface of Stripe.js. No money moves.
import type { PaymentIntent, PaymentIntentResult, StripeElements, StripeError } from '@stripe/stripe-js';

type Listener = (event: object) => void;

const { src } = document.currentScript as HTMLScriptElement;
const addressOf = (path: string) => new URL(path, src).href;

const ways = { CARD: 'Pay by card', DECLINED: 'Pay by a card that is declined', BANK: 'Pay on the page of a bank' };
type Way = keyof typeof ways;

const noConnection: StripeError = { type: 'api_connection_error', message: 'The sample payment service cannot be reached.' };

/** The payment with this secret, or undefined if there is none. */
async function readPayment(secret: string): Promise<{ readonly amount: number; readonly isPaid: boolean } | undefined> {
  const reply = await fetch(addressOf(`intents/${secret}`));
  return reply.ok ? reply.json() : undefined;
}

/** What the user pays with. It stands in the page itself, where the real one has a frame. */
class PaymentElement {
  way: Way = 'CARD';
  private readonly listeners = new Map<string, Listener[]>();
  private readonly box = document.createElement('fieldset');

  constructor(readonly secret: string) {}

  on(event: string, listener: Listener): this {
    this.listeners.set(event, [...(this.listeners.get(event) ?? []), listener]);
    return this;
  }

  mount(place: string | HTMLElement): void {
    const parent = typeof place === 'string' ? document.querySelector(place) : place;
    if (!parent) throw new Error(`There is no element ${place as string} to mount in`);
    parent.append(this.box);
    void readPayment(this.secret).then(
      (payment) => (payment ? this.show(payment.amount) : this.tell('loaderror', { error: { type: 'invalid_request_error' } })),
      () => this.tell('loaderror', { error: noConnection }),
    );
  }

  unmount(): void {
    this.box.remove();
  }

  destroy(): void {
    this.unmount();
    this.listeners.clear();
  }

  private show(amount: number): void {
    const title = document.createElement('legend');
    title.textContent = 'Sample payment service';
    const note = document.createElement('p');
    note.textContent = `€${amount.toFixed(2)}. This is a sample: no money moves.`;
    const choices = Object.entries(ways).map(([way, text]) => {
      const [label, radio] = [document.createElement('label'), document.createElement('input')];
      Object.assign(radio, { type: 'radio', name: 'sample-payment', checked: way === this.way, onchange: () => (this.way = way as Way) });
      Object.assign(label.style, { display: 'flex', alignItems: 'center', gap: '0.75rem', minHeight: '2.75rem' });
      label.append(radio, text);
      return label;
    });
    Object.assign(title.style, { fontWeight: 'bold', background: 'white', padding: '0 0.25rem' });
    Object.assign(note.style, { margin: '0 0 0.5rem' });
    Object.assign(this.box.style, {
      border: '1px dashed #6b7280',
      borderRadius: '0.5rem',
      background: 'white',
      color: '#1c2030',
      colorScheme: 'light',
    });
    this.box.replaceChildren(title, note, ...choices);
    this.tell('ready', { elementType: 'payment' });
  }

  private tell(event: string, data: object): void {
    this.listeners.get(event)?.forEach((listener) => listener(data));
  }
}

class Elements {
  element?: PaymentElement;

  constructor(private readonly secret: string) {}

  create(): PaymentElement {
    return (this.element = new PaymentElement(this.secret));
  }
}

function intentOf(secret: string, status: PaymentIntent.Status): PaymentIntentResult {
  return { paymentIntent: { id: secret.split('_secret_')[0], client_secret: secret, status } as PaymentIntent };
}

async function confirmPayment(options: {
  readonly elements?: StripeElements;
  readonly confirmParams?: { readonly return_url?: string };
}): Promise<PaymentIntentResult> {
  const { element } = options.elements as unknown as Elements;
  if (!element) throw new Error('Create a payment element first');
  const { secret, way } = element;
  await new Promise((resolve) => setTimeout(resolve, 500));
  if (way === 'DECLINED') return { error: { type: 'card_error', code: 'card_declined', message: 'Your card was declined.' } };
  if (way === 'BANK') {
    const query = new URLSearchParams({ secret, returnUrl: options.confirmParams?.return_url ?? location.href });
    location.assign(addressOf(`bank?${query}`));
    return new Promise(() => undefined); // the page is being left
  }
  try {
    const { ok } = await fetch(addressOf(`intents/${secret}/pay`), { method: 'POST' });
    return ok ? intentOf(secret, 'succeeded') : { error: { type: 'invalid_request_error', message: 'There is no such payment.' } };
  } catch {
    return { error: noConnection };
  }
}

async function retrievePaymentIntent(secret: string): Promise<PaymentIntentResult> {
  try {
    const payment = await readPayment(secret);
    if (payment) return intentOf(secret, payment.isPaid ? 'succeeded' : 'requires_payment_method');
    return { error: { type: 'invalid_request_error', message: 'There is no such payment.' } };
  } catch {
    return { error: noConnection };
  }
}

const Stripe = () => ({
  elements: ({ clientSecret }: { readonly clientSecret: string }) => new Elements(clientSecret),
  confirmPayment,
  retrievePaymentIntent,
});

Object.assign(window, { Stripe });
