import { expect, test } from '../fixtures';

test('a buyer logs in by a link, which opens another tab, and finds there what was chosen and typed', async ({
  app,
  backend,
  context,
  page,
}) => {
  await app.open('/#/ngx-shop/expo');
  await page.getByRole('button', { name: 'Add a ticket: Three days' }).dblclick();
  await page.getByRole('group', { name: 'Your details' }).getByLabel('Job title').fill('Baker');
  await page.getByRole('group', { name: 'Ticket 2' }).getByLabel('First name').fill('Lee');
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.waitForURL(/login/);
  await page.getByLabel('Email address').fill('anna@sample.test');
  await page.getByRole('button', { name: 'Login by email' }).click();
  await page.waitForURL(/login-link/);

  const before = await context.newPage(); // anybody can open it
  await before.goto('/#/ngx-shop/expo');
  await expect(before.getByRole('group', { name: 'Your details' }).getByLabel('Job title')).toHaveValue('');
  await before.close();

  const tab = await context.newPage();
  await tab.goto((await backend.newestMail()).link!);
  const details = tab.getByRole('group', { name: 'Your details' });
  await details.getByText('Anna Wintermoor').waitFor(); // after two page loads
  await expect(details.getByLabel('Email address')).toHaveValue('anna@sample.test');
  await expect(details.getByLabel('Last name')).toHaveValue('Wintermoor');
  await expect(details.getByLabel('Job title')).toHaveValue('Baker');
  await expect(tab.getByRole('group', { name: 'Ticket 1' }).getByLabel('Last name')).toHaveValue('Wintermoor');
  await expect(tab.getByRole('group', { name: 'Ticket 2' }).getByLabel('First name')).toHaveValue('Lee');

  // The next one buys the same tickets, and is told of nobody.
  await details.getByRole('button', { name: 'Log out' }).click();
  const question = tab.getByRole('dialog', { name: 'Log out now?' });
  await expect(question).toContainText('The names that you have entered for the tickets will be lost.');
  await question.getByRole('button', { name: 'Log out' }).click();
  await expect(details.getByRole('button', { name: 'Log in' })).toBeVisible();
  await expect(tab.getByText('2 x Three days')).toBeVisible();
  const typed = await tab.getByRole('textbox').evaluateAll((fields) => fields.map((it) => (it as HTMLInputElement).value));
  expect(typed.join('')).toBe('');
});
