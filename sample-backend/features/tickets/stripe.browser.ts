// Plays a payment service in shops, under the interface of Stripe.js. No money moves.
import type { PaymentIntent, PaymentIntentResult, StripeElements, StripeError } from '@stripe/stripe-js';

type Listener = (event: object) => void;

/**
 * The browser sets `document.currentScript` only while the script itself runs, so its address is
 * taken here, once. In a later callback it would be null, and the destructuring would throw.
 */
const { src } = document.currentScript as HTMLScriptElement;
/**
 * Resolves against the address of the script, not of the page: next to a script at `/pay/v3.js`,
 * the path `bank` becomes `/pay/bank`. Paths are passed without a leading slash, which would drop
 * the `/pay` part.
 */
const addressOf = (path: string) => new URL(path, src).href;

const ways = { CARD: 'Pay by card', DECLINED: 'Pay by a card that is declined', BANK: 'Pay on the page of a bank' };
type Way = keyof typeof ways;

const declined: StripeError = { type: 'card_error', code: 'card_declined', message: 'Your card was declined.' };
const noConnection: StripeError = { type: 'api_connection_error', message: 'The sample payment service cannot be reached.' };

/** The payment with this secret, or undefined if there is none. */
async function readPayment(secret: string): Promise<{ readonly amount: number; readonly isPaid: boolean } | undefined> {
  const reply = await fetch(addressOf(`intents/${secret}`));
  return reply.ok ? reply.json() : undefined;
}

/** It stands in the page itself, where the real one has a frame. */
abstract class SampleElement {
  /**
   * `on` stores a new array each time, so a listener that is added while `tell` runs is first
   * called at the next event.
   */
  private readonly listeners = new Map<string, Listener[]>();
  private readonly box = document.createElement('fieldset');

  on(event: string, listener: Listener): this {
    this.listeners.set(event, [...(this.listeners.get(event) ?? []), listener]);
    return this;
  }

  /**
   * Listeners have to be added before this call: a card element tells `ready` while it is being
   * mounted. A payment element does so later, once its amount has been fetched.
   */
  mount(place: string | HTMLElement): void {
    const parent = typeof place === 'string' ? document.querySelector(place) : place;
    if (!parent) throw new Error(`There is no element ${place as string} to mount in`);
    parent.append(this.box);
    this.start();
  }

  unmount(): void {
    this.box.remove();
  }

  /**
   * If a payment is still being read at this point, its answer fills a box outside the page, and
   * no listener hears of it.
   */
  destroy(): void {
    this.unmount();
    this.listeners.clear();
  }

  protected abstract start(): void;

  protected show(text: string, fields: readonly HTMLElement[]): void {
    const title = document.createElement('legend');
    title.textContent = 'Sample payment service';
    const note = document.createElement('p');
    note.textContent = `${text} This is a sample: no money moves.`;
    Object.assign(title.style, { fontWeight: 'bold', background: 'white', padding: '0 0.25rem' });
    Object.assign(note.style, { margin: '0 0 0.5rem' });
    Object.assign(this.box.style, {
      border: '1px dashed #6b7280',
      borderRadius: '0.5rem',
      background: 'white',
      color: '#1c2030',
      colorScheme: 'light',
    });
    // Replaces what an earlier mount left in the box, so the choices do not appear twice.
    this.box.replaceChildren(title, note, ...fields);
    this.tell('ready', { elementType: 'payment' });
  }

  protected tell(event: string, data: object): void {
    this.listeners.get(event)?.forEach((listener) => listener(data));
  }
}

/** What the user pays with. */
class PaymentElement extends SampleElement {
  /**
   * Outlives the radio buttons: `offerWays` checks the one that matches it when the element is
   * mounted again, and `confirmPayment` reads it.
   */
  way: Way = 'CARD';

  constructor(readonly secret: string) {
    super();
  }

  protected start(): void {
    // The two handlers keep two failures apart. A reply that is not ok gives undefined and leads
    // to `invalid_request_error`; a fetch that fails rejects and leads to `noConnection`.
    void readPayment(this.secret).then(
      (payment) => (payment ? this.offerWays(payment.amount) : this.tell('loaderror', { error: { type: 'invalid_request_error' } })),
      () => this.tell('loaderror', { error: noConnection }),
    );
  }

  private offerWays(amount: number): void {
    const choices = Object.entries(ways).map(([way, text]) => {
      const [label, radio] = [document.createElement('label'), document.createElement('input')];
      // The shared `name` makes the browser allow one choice at a time.
      Object.assign(radio, { type: 'radio', name: 'sample-payment', checked: way === this.way, onchange: () => (this.way = way as Way) });
      Object.assign(label.style, { display: 'flex', alignItems: 'center', gap: '0.75rem', minHeight: '2.75rem' });
      label.append(radio, text);
      return label;
    });
    this.show(`€${amount.toFixed(2)}.`, choices);
  }
}

/** A card for later payments. */
class CardElement extends SampleElement {
  /**
   * Kept as a field because `submit` and `createPaymentMethod` read the number from it.
   */
  readonly field = document.createElement('input');

  protected start(): void {
    const label = document.createElement('label');
    Object.assign(this.field, { inputMode: 'numeric', oninput: () => this.tell('change', { empty: !this.field.value }) });
    Object.assign(label.style, { display: 'grid', gap: '0.25rem' });
    label.append('Card number', this.field);
    this.show('A number that ends with 0002 is declined.', [label]);
  }
}

class Elements {
  element?: PaymentElement | CardElement;

  constructor(private readonly secret?: string) {}

  create(): PaymentElement | CardElement {
    // The secret decides the kind: with one, a payment is confirmed now; without one, a card is
    // stored for later. A second call replaces the element that the other functions look at.
    return (this.element = this.secret ? new PaymentElement(this.secret) : new CardElement());
  }

  async submit(): Promise<{ readonly error?: StripeError }> {
    // Only the end is tested: `4242 4242` passes, `424` does not. A payment element is never
    // incomplete, as `way` starts with `CARD`.
    const isIncomplete = this.element instanceof CardElement && !/\d{4}$/.test(this.element.field.value);
    return isIncomplete ? { error: { type: 'validation_error', message: 'Your card number is incomplete.' } } : {};
  }
}

/** Whether the buyer was sent to the page of a bank. In a phone app, this page stays. */
let wasAtBank = false;

function intentOf(secret: string, status: PaymentIntent.Status): PaymentIntentResult {
  // An unpaid payment counts as declined only after the trip to the bank. Before that, the same
  // status just means that nobody has paid yet.
  const last_payment_error = status === 'requires_payment_method' && wasAtBank ? declined : null;
  // The id is what stands before the marker: `pi_1_secret_abc` gives `pi_1`.
  return { paymentIntent: { id: secret.split('_secret_')[0], client_secret: secret, status, last_payment_error } as PaymentIntent };
}

async function confirmPayment(options: {
  readonly elements?: StripeElements;
  readonly confirmParams?: { readonly return_url?: string };
}): Promise<PaymentIntentResult> {
  // The type is that of the real library, but the object comes from `Stripe().elements` below,
  // hence the cast.
  const { element } = options.elements as unknown as Elements;
  if (!(element instanceof PaymentElement)) throw new Error('Create a payment element first');
  // Read before the wait, so that another choice during the half second does not change a payment
  // under way.
  const { secret, way } = element;
  await new Promise((resolve) => setTimeout(resolve, 500));
  if (way === 'DECLINED') return { error: declined };
  if (way === 'BANK') {
    const query = new URLSearchParams({ secret, returnUrl: options.confirmParams?.return_url ?? location.href });
    // Matters where this page stays open: `intentOf` can then report the decline when the payment
    // is retrieved.
    wasAtBank = true;
    location.assign(addressOf(`bank?${query}`));
    // A promise that never settles keeps the caller from showing a result while the browser
    // leaves.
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
    // The `await` has to stay inside the `try`; a returned promise that rejects would get past the
    // `catch`.
    const payment = await readPayment(secret);
    if (payment) return intentOf(secret, payment.isPaid ? 'succeeded' : 'requires_payment_method');
    return { error: { type: 'invalid_request_error', message: 'There is no such payment.' } };
  } catch {
    return { error: noConnection };
  }
}

/** The id ends with the last digits of the card. */
async function createPaymentMethod({ elements }: { readonly elements: StripeElements }): Promise<object> {
  const { element } = elements as unknown as Elements;
  if (!(element instanceof CardElement)) throw new Error('Create a card element first');
  const last4 = element.field.value.slice(-4);
  // A decline is returned as a value, like the other payment errors; only a missing card element
  // throws.
  return last4 === '0002' ? { error: declined } : { paymentMethod: { id: `pm_sample_${last4}`, card: { last4 } } };
}

const Stripe = () => ({
  elements: ({ clientSecret }: { readonly clientSecret?: string }) => new Elements(clientSecret),
  createPaymentMethod,
  confirmPayment,
  retrievePaymentIntent,
});

// Makes `Stripe` a global, which is where pages expect to find Stripe.js.
Object.assign(window, { Stripe });
