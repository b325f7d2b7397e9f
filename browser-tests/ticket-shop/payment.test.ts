/*
 * Takes orders through the ways a payment can go wrong: declined, closed, cancelled at the bank,
 * paid but not ordered, changed in price, or not started at all. `order` fills in the form up to
 * the order button and `pay` then chooses a way in the payment dialog, so a test can repeat the
 * second without the first. The counted backend calls show whether a failure led to an order or to
 * a second payment. The last two tests use a phone, and one of them imitates the shell of the
 * phone app.
 */
import type { Page } from '@playwright/test';
import { ticketShopApi } from '../../src/repositories/ticket-shop/ticket-shop.api';
import { violations } from '../accessibility';
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();
/**
 * The buyer and the ticket have fields with the same labels. `first` takes the one that comes
 * first on the page.
 */
const fill = (page: Page, name: string, text: string) => page.getByLabel(name, { exact: true }).first().fill(text);

/** Kim orders a ticket for herself. On a phone, `next` leads to the next part of the form. */
async function order(page: Page, next = async () => {}): Promise<void> {
  // Either of the two shows that the shop has loaded. `first` is needed because both may be there
  // at once, and a locator with two matches fails.
  await page
    .getByText('1 x Three days')
    .or(page.getByRole('button', { name: 'Continue' }))
    .first()
    .waitFor();
  await next();
  await fill(page, 'Email address', 'kim@sample.test');
  await fill(page, 'First name', 'Kim');
  await fill(page, 'Last name', 'Buyer');
  await fill(page, 'Job title', 'Planner');
  await fill(page, 'Company or organisation', 'Quayline');
  // Together with the call above, a phone takes three steps: from the tickets to the details, to
  // the names on the tickets, and to the order.
  await next();
  await next();
  await page.getByRole('checkbox', { name: 'I have read and accept these terms.' }).check();
  // The pattern leaves out the amount, since one test changes the price before this press.
  await press(page, /^Order and pay/);
}

async function pay(page: Page, way: string): Promise<void> {
  await page.getByRole('radio', { name: way, exact: true }).check();
  await press(page, 'Pay now');
}

const thanks = (page: Page) => page.getByRole('heading', { name: 'Thank you for your order' });

test('a declined card and a closed dialog order nothing, and an order that fails after the payment is not paid again', async ({
  app,
  backend,
}) => {
  const { page } = app;
  await app.open('/#/ngx-shop/expo?threeDays=1');
  await order(page);
  await pay(page, 'Pay by a card that is declined');
  await expect(page.getByRole('dialog').getByRole('alert')).toHaveText('Your card was declined.');
  expect(await violations(page)).toEqual([]);
  await page.keyboard.press('Escape');
  await expect(page.getByRole('alert')).toHaveText('Payment aborted');
  expect(await backend.calls(ticketShopApi.order)).toEqual([]);

  // Makes the order fail after the card has been charged. The button "Complete the paid order"
  // must then finish it without another payment.
  await backend.control('fail', { path: ticketShopApi.order.url, status: 503 });
  await page.getByRole('button', { name: /^Order and pay/ }).dblclick(); // the second click does not close the payment
  await pay(page, 'Pay by card');
  await page.keyboard.press('Escape'); // does not stop a payment that is being made
  await expect(page.getByText('We have received your payment, but the order is not complete yet.')).toBeVisible();
  await press(page, 'Complete the paid order');
  await thanks(page).waitFor();
  // One intent for the payment that was closed and one for the payment that went through.
  // Completing the order has created no third.
  expect(await backend.calls(ticketShopApi.createIntent)).toHaveLength(2);
});

test('a payment that leaves the page ends in its ticket, and one that is cancelled there can be repeated', async ({ app, backend }) => {
  const { page } = app;
  const lines: string[] = [];
  // Listens before the app is opened, so that no early line is missed.
  page.on('console', (line) => lines.push(line.text()));
  await app.open('/#/ngx-shop/expo?threeDays=1');
  await order(page);
  await pay(page, 'Pay on the page of a bank');
  await press(page, 'Cancel the payment');
  await expect(page.getByRole('alert')).toHaveText('Payment aborted');

  // The form has survived the way to the bank and back: nothing is filled in or accepted again.
  await press(page, /^Order and pay/);
  await pay(page, 'Pay on the page of a bank');
  await press(page, 'Pay €149.00');
  await thanks(page).waitFor();
  expect((await backend.newestMail()).to).toBe('kim@sample.test');
  expect(await backend.calls(ticketShopApi.order)).toHaveLength(1);
  // The client secret of a Stripe payment contains `_secret_`. It must be neither in the final
  // address nor in the console.
  expect([page.url(), ...lines].filter((it) => it.includes('_secret_'))).toEqual([]);
});

test('a buyer is asked before tickets cost more than the button has said, and hears that some are no longer sold', async ({
  app,
  backend,
}) => {
  const { page } = app;
  // Starts before the page is opened, so that its requests are seen from the first one on.
  const pending = pendingRequests(page);
  await app.open('/#/ngx-shop/expo?threeDays=1');
  // The page must have read the old price of €149.00 before it changes, or there would be no
  // difference to ask about.
  await page.getByText('1 x Three days').waitFor();
  await backend.control('change', { kind: 'ticketCategory', id: 'threeDays', fields: { price: 199 } });
  await order(page);
  const question = page.getByRole('dialog', { name: 'The price has changed' });
  await expect(question.getByText('Your tickets now cost €199.00 instead of €149.00.')).toBeVisible();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await press(page, 'Order and pay €199.00');
  await page.getByRole('radio', { name: 'Pay by card', exact: true }).waitFor();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('alert')).toHaveText('Payment aborted');
  // Without this wait, a late answer could already reflect the removal below, and the button would
  // change before it is pressed.
  await answersShown(page, pending); // after each try, the app reads what is still sold

  await backend.control('change', { kind: 'ticketCategory', id: 'threeDays', fields: null });
  await press(page, 'Order and pay €199.00');
  await expect(page.getByRole('dialog', { name: 'Some of your tickets are no longer sold' })).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a payment that cannot start says so, and can be tried again', async ({ app }) => {
    const { page } = app;
    // Only the first load of the script fails, so the second press can start the payment.
    await page.route('**/sample/payment/stripe.js', (route) => route.abort(), { times: 1 });
    await app.open('/#/ngx-shop/expo?threeDays=1');
    await order(page, () => press(page, 'Continue'));
    await expect(page.getByRole('alert')).toHaveText('The payment cannot be started. Please try again later.');
    await press(page, /^Order and pay/);
    await pay(page, 'Pay by card');
    await thanks(page).waitFor();
  });

  test('in the phone app, the page of a bank opens in the browser of the phone, and the order goes on after it', async ({
    app,
    backend,
    context,
    serverUrl,
  }) => {
    const { page } = app;
    await page.route('/', async (route) => {
      const response = await route.fetch();
      // `$&` puts the matched text back, so the new attributes are added after
      // `name="application-name"` and replace nothing.
      const settings = `$& data-mivora-target="android" data-mivora-frontend-server="${serverUrl}"`;
      await route.fulfill({ response, body: (await response.text()).replace('name="application-name"', settings) });
    });
    await page.addInitScript(() => {
      const plugin = new Proxy({}, { get: () => () => Promise.resolve() });
      // `platform` answers "android". Any other name gives `plugin`, whose every property is a
      // function with a promise that resolves to nothing.
      Object.assign(window, { mivoraShell: new Proxy({ platform: 'android' }, { get: (it, name) => Reflect.get(it, name) ?? plugin }) });
      // Repeated, because a single event could come before the app listens for it.
      setInterval(() => document.dispatchEvent(new Event('deviceready')), 100);
    });
    // A browser stays on its page when the answer is 204. The route belongs to `page` alone, so
    // the second tab does reach the bank.
    await page.route('**/sample/payment/bank?*', (route) => route.fulfill({ status: 204 })); // the page stays
    /** Leaves the app for the browser, and comes back. The phone may have closed the app meanwhile. */
    const atBank = async (button: string, isClosed = false) => {
      // The wait begins before the press, or the request could be over before anybody looks for
      // it.
      const leaving = page.waitForRequest('**/sample/payment/bank?*');
      await pay(page, 'Pay on the page of a bank');
      const browser = await context.newPage();
      await browser.goto((await leaving).url());
      await page.evaluate(() => document.dispatchEvent(new Event('pause')));
      await press(browser, button);
      await browser.waitForURL(/\/\?payment_intent=/);
      await browser.close();
      if (!isClosed) return page.evaluate(() => document.dispatchEvent(new Event('resume')));
      // A closed app loses its session storage. The order must go on from what is kept elsewhere.
      await page.evaluate(() => sessionStorage.clear());
      return page.reload();
    };

    await app.open('/#/ngx-shop/expo?threeDays=1');
    await order(page, () => press(page, 'Continue'));
    await atBank('Cancel the payment');
    await expect(page.getByRole('alert')).toHaveText('Payment aborted');
    // `atBank` goes straight to the choice of payment, so after a cancelled try the dialog must
    // still be open.
    await atBank('Pay €149.00');
    await thanks(page).waitFor();

    await press(page, 'Buy more tickets');
    await app.open('/#/ngx-shop/expo?threeDays=1');
    await order(page, () => press(page, 'Continue'));
    await atBank('Pay €149.00', true);
    await thanks(page).waitFor();
    // Two finished orders, one before and one after the simulated restart. The cancelled try adds
    // none.
    expect(await backend.calls(ticketShopApi.order)).toHaveLength(2);
  });
});
