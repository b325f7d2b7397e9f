/*
 * Checks how the shop combines the account of a buyer with what was typed by hand. The first test
 * carries a half-filled order through a login by mail into another tab, then logs out and expects
 * the tickets to stay and the names to go. The second has a script play the password manager, and
 * checks that an address filled in by it does not confuse the form.
 */
import { expect, test } from '../fixtures';

test('a buyer logs in by a link, which opens another tab, and finds there what was chosen and typed', async ({
  app,
  backend,
  context,
  page,
}) => {
  await app.open('/#/ngx-shop/expo');
  // Two clicks add two tickets, so there is a "Ticket 2" to fill in below.
  await page.getByRole('button', { name: 'Add a ticket: Three days' }).dblclick();
  await page.getByRole('group', { name: 'Your details' }).getByLabel('Job title').fill('Baker');
  await page.getByRole('group', { name: 'Ticket 2' }).getByLabel('First name').fill('Lee');
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.waitForURL(/login/);
  await page.getByLabel('Email address').fill('anna@sample.test');
  await page.getByRole('button', { name: 'Login by email' }).click();
  await page.waitForURL(/login-link/);

  // A tab of the same context shares cookies and local storage with the first. The typed text must
  // still not show up in it without the link from the mail.
  const before = await context.newPage(); // anybody can open it
  await before.goto('/#/ngx-shop/expo');
  await expect(before.getByRole('group', { name: 'Your details' }).getByLabel('Job title')).toHaveValue('');
  await before.close();

  const tab = await context.newPage();
  await tab.goto((await backend.newestMail()).link!);
  const details = tab.getByRole('group', { name: 'Your details' });
  await details.getByText('Anna Wintermoor').waitFor(); // after two page loads
  // Address and last name come from the account, "Baker" and "Lee" from the first tab.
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
  // `evaluateAll` does not wait, so the checks above must first see the page after the logout. One
  // text left in any field makes the joined string non-empty.
  const typed = await tab.getByRole('textbox').evaluateAll((fields) => fields.map((it) => (it as HTMLInputElement).value));
  expect(typed.join('')).toBe('');
});

test('the shop fills in who is logged in, also if a password manager has filled in the address', async ({ app, page }) => {
  await app.signIn('anna');
  // An init script runs again after the reload below, so the address is filled in there too.
  await page.addInitScript(() => {
    const fillIn = (field: HTMLInputElement) => {
      field.value = 'anna@sample.test';
      // Setting `value` by script fires no event, so the app would not notice it without this one.
      field.dispatchEvent(new Event('input', { bubbles: true }));
    };
    const fillInAll = () => document.querySelectorAll<HTMLInputElement>('[type=email]').forEach((it) => it.value || fillIn(it));
    new MutationObserver(fillInAll).observe(document, { childList: true, subtree: true });
  });
  await app.open('/#/ngx-shop/expo?threeDays=2');
  const field = (group: string, name: string) => page.getByRole('group', { name: group }).getByLabel(name);
  await expect(field('Your details', 'First name')).toHaveValue('Anna');
  await expect(field('Ticket 1', 'First name')).toHaveValue('Anna');
  await expect(field('Ticket 2', 'Email address')).toHaveValue('anna@sample.test');
  // An address alone must not make Ticket 2 Anna's: her name belongs in Ticket 1.
  await expect(field('Ticket 2', 'First name')).toHaveValue('');

  for (const name of ['First name', 'Last name', 'Job title', 'Company or organisation', 'Website (optional)'])
    await field('Your details', name).fill('');
  await page.reload();
  // Only once the login is known does an empty field prove that the account has not refilled what
  // the buyer cleared.
  await page.getByRole('button', { name: 'Log out' }).waitFor();
  await expect(field('Your details', 'First name')).toHaveValue('');
});
