/*
 * Buys tickets as a visitor while an organiser has just changed what is on sale. The backend is
 * changed before the shop is opened, so the page has to show the new names and prices. The long
 * test runs on a desktop and on a phone, where the same form is split into steps, and follows the
 * purchase from the basket to the mail of the second ticket.
 */
import { ticketCategoryApi } from '../../src/repositories/ticket-category/ticket-category.api';
import { ticketShopApi } from '../../src/repositories/ticket-shop/ticket-shop.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

/**
 * The keys are the labels of the form, because `fill` looks up each field by its key.
 */
const kim = {
  'Email address': 'kim@sample.test',
  'First name': 'Kim',
  'Last name': 'Okafor',
  'Job title': 'Planner',
  'Company or organisation': 'Quayline',
};
const lee = { ...kim, 'Email address': 'lee@sample.test', 'First name': 'Lee' };

test('a long word in the name of a ticket leaves the price in the basket', async ({ app, backend, page }) => {
  const name = 'Nachhaltigkeitsbeauftragtenkongressunternehmensgründerfrühstück';
  const change = { orgId: 'expo', ticketCategoryId: 'threeDays', name: { EN_US: name } };
  await backend.post(ticketCategoryApi.update, change, await backend.as('olga'));
  await app.open('/#/ngx-shop/expo?threeDays=2');
  const line = page.getByRole('listitem').filter({ hasText: `2 x ${name}` });
  // Two tickets at €149.00 make €298.00. A ratio of 1 demands that the whole amount is inside the
  // window, not just a part of it.
  await expect(line.getByText('€298.00')).toBeInViewport({ ratio: 1 });
});

for (const [device, screen] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    test.use(screen);
    const isPhone = device === 'phone';

    test('a visitor buys two tickets as the organisers offer them now, and finds them in the e-mail', async ({ app, backend, page }) => {
      const button = (name: string) => page.getByRole('button', { name, exact: true });
      // Does nothing on a desktop, where the parts of the form are reached without "Continue".
      const goOn = async () => {
        if (isPhone) await button('Continue').click();
      };
      const fill = async (part: string, texts: object) => {
        for (const [label, text] of Object.entries(texts)) await page.getByRole('group', { name: part }).getByLabel(label).fill(text);
      };

      const olga = await backend.as('olga');
      const changes = { name: { EN_US: 'All three days' }, price: 160 };
      await backend.post(ticketCategoryApi.update, { orgId: 'expo', ticketCategoryId: 'threeDays', ...changes }, olga);
      await backend.post(ticketCategoryApi.remove, { orgId: 'expo', ticketCategoryId: 'students' }, olga);
      // Just `threeDays=2` may count: 2 x €160.00 is the €320.00 expected below. The sold-out
      // tour, the fraction, the huge number and the removed category must add nothing.
      await app.open('/#/ngx-shop/expo?threeDays=2&nightTour=1&oneDay=1.5&business=1000000&students=1');
      await expect(page.getByText(isPhone ? 'Total: €320.00' : '2 x All three days')).toBeVisible();
      await button('More Tickets').click();
      await expect(page.getByText('Sold out')).toBeVisible();
      await expect(button('Add a ticket: Night tour of the depots')).toBeHidden();
      await expect(page.getByText('Students and apprentices')).toBeHidden();
      await button('Add a ticket: Business').click();
      await button('Remove a ticket: Business').click();

      await goOn();
      // The form is still empty here, so the press must lead to its first field instead of going
      // on.
      await button(isPhone ? 'Continue' : 'Order and pay €320.00').click();
      await expect(page.getByLabel('Email address').first()).toBeFocused();
      await fill('Your details', kim);
      await goOn();
      // Ticket 1 takes over the details of the buyer, which is why only Ticket 2 is filled in.
      await expect(page.getByRole('group', { name: 'Ticket 1 All three days' }).getByLabel('First name')).toHaveValue('Kim');
      await fill('Ticket 2', lee);
      expect(await violations(page)).toEqual([]);
      await page.reload();
      await expect(page.getByRole('group', { name: 'Ticket 2' }).getByLabel('First name')).toHaveValue('Lee');
      await goOn();

      await button('Order and pay €320.00').click();
      await expect(page.getByRole('alert')).toHaveText('Please accept the terms first.');
      await page.getByRole('checkbox').check();
      await button('Order and pay €320.00').click();
      await button('Pay now').click();
      // Four groups of four capitals with optional hyphens, such as ABCD-EFGH-IJKL-MNOP.
      await expect(page.getByText(/^([A-Z]{4}-?){4}$/)).toBeVisible();
      expect(await violations(page)).toEqual([]);
      // The press that was refused for the terms must not have reached the backend as an order.
      expect(await backend.calls(ticketShopApi.order)).toHaveLength(1);

      const mail = await backend.newestMail();
      // The newest mail belongs to the second ticket, so it goes to Lee and not to the buyer.
      expect(mail.to).toBe('lee@sample.test');
      await app.open(mail.link);
      await page.getByRole('heading', { name: 'Your ticket was found' }).waitFor();
      await expect(page.getByText('Lee Okafor')).toBeVisible();

      await app.open('/#/ngx-shop/expo?threeDays=1'); // the next visit does not begin with the last order
      await expect(page.getByText(isPhone ? 'Total: €160.00' : '1 x All three days')).toBeVisible();
    });
  });
