/*
 * Walks through the shop on a phone, where the form is a row of steps with "Back" and "Continue".
 * Going back and forth must lose nothing: the people stay with their tickets while the buyer
 * corrects an address, swaps a ticket or lowers a number. The first test goes on to the mails and
 * to the sign-up of one of the guests. The others deal with tickets that run out during the order,
 * and with the language and the place to which "Back" leads.
 */
import type { Page } from '@playwright/test';
import { ticketCategoryApi } from '../../src/repositories/ticket-category/ticket-category.api';
import { ticketShopApi } from '../../src/repositories/ticket-shop/ticket-shop.api';
import type { Mail } from '../../sample-backend/server/backend';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

test.use(phone);

const people = {
  kim: { 'Email address': 'kim@sample.test', 'First name': 'Kim', 'Job title': 'Planner' },
  lee: { 'Email address': 'lee@sample.test', 'First name': 'Lee', 'Job title': 'Welder' },
  mo: { 'Email address': 'mo@sample.test', 'First name': 'Mo', 'Job title': 'Apprentice' },
};

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();

async function fill(page: Page, part: string, person: object): Promise<void> {
  // Everybody gets the same last name and company, so `people` holds just what differs.
  const texts = { ...person, 'Last name': 'Okafor', 'Company or organisation': 'Quayline' };
  for (const [label, text] of Object.entries(texts)) await page.getByRole('group', { name: part }).getByLabel(label).fill(text);
}

test('three tickets reach the right people in spite of a typing error, a change of mind and a declined card', async ({
  app,
  page,
  request,
}) => {
  await app.open('/#/ngx-shop/expo?threeDays=3');
  await press(page, 'Continue');
  // The wrong domain is deliberate. It has to follow Kim to the summary, and is corrected there.
  await fill(page, 'Your details', { ...people.kim, 'Email address': 'kim@sampel.test' });
  await page.getByRole('button', { name: 'Continue' }).dblclick(); // does not pass the next step
  const first = page.getByRole('group', { name: 'Ticket 1' });
  await expect(first).toContainText('This ticket is for you.');
  await first.getByRole('button', { name: 'For somebody else' }).click();
  // Giving the ticket away must also remove the details that were copied from the buyer.
  await expect(first.getByLabel('First name')).toHaveValue('');
  await fill(page, 'Ticket 1', people.lee);
  await fill(page, 'Ticket 2', people.mo);
  await page.getByRole('group', { name: 'Ticket 3' }).getByRole('button', { name: 'This ticket is for me' }).click();
  // The ticket that was Kim's choice no longer needs this button, but Ticket 2 still offers it.
  // Its presence shows that the page has settled.
  await page.getByRole('group', { name: 'Ticket 2' }).getByRole('button', { name: 'This ticket is for me' }).waitFor();

  await press(page, 'Back');
  await press(page, 'Back');
  // Three tickets become two, and the added one for students makes three again. The three people
  // must be spread over them in the same order.
  await press(page, 'Remove a ticket: Three days');
  await press(page, 'More Tickets');
  await press(page, 'Add a ticket: Students and apprentices');
  await press(page, 'Continue');
  await press(page, 'Continue');
  await press(page, 'Continue');
  // Only the items with an address are tickets of people. Other lines of the order are left out by
  // the "@".
  const tickets = page.getByRole('group', { name: 'Order' }).getByRole('listitem').filter({ hasText: '@' });
  // An array demands exactly three items in this order. Kim has moved from the third ticket to the
  // one for students.
  await expect(tickets).toHaveText([
    /^Lee Okafor.*Three days.*lee@/,
    /^Mo Okafor.*Three days.*mo@/,
    /^Kim Okafor.*Students.*kim@sampel.test/,
  ]);
  expect(await violations(page)).toEqual([]);

  await press(page, 'Back');
  await press(page, 'Back');
  await page.getByLabel('Email address').fill('kim@sample.test');
  await press(page, 'Continue');
  await press(page, 'Continue');
  // The ticket is marked as the buyer's own, so correcting the buyer corrects it as well.
  await expect(tickets.last()).toContainText('kim@sample.test');
  await page.getByRole('checkbox').check();
  // Two tickets at €149.00 make €298.00, so the one for students adds nothing.
  await press(page, 'Order and pay €298.00');
  await page.getByRole('radio', { name: 'Pay by a card that is declined' }).check();
  await press(page, 'Pay now');
  await page.getByText('Your card was declined.').waitFor();
  // The dialog stays open after the declined card, and another way can be chosen in it.
  await page.getByRole('radio', { name: 'Pay by card', exact: true }).check();
  await press(page, 'Pay now');
  await page.getByRole('heading', { name: 'Thank you for your order' }).waitFor();
  await expect(page.getByRole('button', { name: 'Close' })).toBeHidden(); // there is nothing else in the app for a visitor

  const [order, ...mails]: readonly Mail[] = await (await request.get('/sample/outbox')).json();
  expect(order?.to).toBe('kim@sample.test');
  // The order's mail comes first, then one for each ticket in the order of the tickets. The
  // mistyped address must not appear.
  expect(mails.map(({ to }) => to)).toEqual(['lee@sample.test', 'mo@sample.test', 'kim@sample.test']);
  await app.open(mails[0]!.link);
  await press(page, 'Start into event');
  await press(page, 'Sign up');
  await page.getByLabel('Password', { exact: true }).fill('long enough');
  await press(page, 'Sign up');
  // The names come from the ticket: Lee has typed nothing but a password.
  await expect(page.getByLabel('First name')).toHaveValue('Lee');
  await expect(page.getByLabel('Last name')).toHaveValue('Okafor');
  await press(page, 'Next');
  await page.getByRole('heading', { name: 'Do you work for an exhibitor?' }).waitFor();
  await expect(page.getByRole('checkbox').first()).toHaveAccessibleName('Quayline'); // the ticket says so
  await press(page, 'Next');
  await expect(page.getByLabel('Job title')).toHaveValue('Welder');
  await expect(page.getByLabel('Company')).toHaveValue('Quayline');
});

test('more tickets than are left are named before anybody pays, and only their number has to be changed', async ({
  app,
  backend,
  page,
}) => {
  const olga = await backend.as('olga');
  await app.open('/#/ngx-shop/expo?threeDays=2');
  await press(page, 'Continue');
  await fill(page, 'Your details', people.kim);
  await press(page, 'Continue');
  await fill(page, 'Ticket 2', people.lee);
  await press(page, 'Continue');
  await page.getByRole('checkbox').check();
  // Changed after the form is filled in, so the page still believes in two tickets. A quantity of
  // 213 leaves one, which means that 212 are taken.
  await backend.post(ticketCategoryApi.update, { orgId: 'expo', ticketCategoryId: 'threeDays', quantity: 213 }, olga);
  await press(page, /^Order and pay/);
  await expect(page.getByRole('alert')).toHaveText('Three days: Still available: 1');
  await expect(page.getByRole('dialog')).toBeHidden();

  // Three steps lead from the order back to the choice of tickets, and the same three lead forward
  // again without any field being filled in.
  for (let step = 0; step < 3; step++) await press(page, 'Back');
  await press(page, 'Remove a ticket: Three days');
  for (let step = 0; step < 3; step++) await press(page, 'Continue');
  await expect(page.getByRole('alert')).toBeHidden();
  // The terms are not accepted a second time, so the tick must have survived the way back.
  await press(page, 'Order and pay €149.00');
  await press(page, 'Pay now');
  await page.getByRole('heading', { name: 'Thank you for your order' }).waitFor();
  // The refused try must have stopped before an order was sent.
  expect(await backend.calls(ticketShopApi.order)).toHaveLength(1);
});

test('a visitor reads the tickets in the chosen language, and a user comes back from the shop to the event', async ({ app, page }) => {
  await app.open('/#/ngx-shop/expo');
  await page.getByText('Three days', { exact: true }).waitFor();
  // A visitor who opens the shop directly has no page to return to.
  await expect(page.getByRole('button', { name: 'Back' })).toBeHidden();
  await page.getByLabel('Language').selectOption('Deutsch');
  await expect(page.getByText('Drei Tage', { exact: true })).toBeVisible();

  await app.signIn('anna');
  await app.open('/#/org/expo');
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
  // Changing the hash moves on inside the running app, as a link would, so the programme remains
  // the page before the shop.
  await page.evaluate(() => (location.hash = '#/ngx-shop/expo?students=1'));
  await press(page, 'Continue');
  await page.getByRole('heading', { name: 'Your details' }).waitFor();
  await press(page, 'Back');
  await page.getByRole('heading', { name: 'Choose ticket' }).waitFor();
  await press(page, 'Back');
  await page.getByRole('heading', { name: 'Programme' }).waitFor();

  await app.open('/#/ngx-shop/expo');
  // After a reload the app has to find the way back to the event without what it held in memory.
  await page.reload();
  await press(page, 'Back');
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
});
