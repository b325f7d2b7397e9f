/*
 * Checks what the app takes from an address before anyone is logged in: a language, an e-mail to
 * fill in, and a login token. The first test switches languages by menu and by address in turn,
 * each step relying on the language the one before has left.
 */
import { authApi } from '../../src/core/session/auth.api';
import { expect, test } from '../fixtures';

test('the language in an address goes before the stored one, and the menu can change it again without losing what was typed', async ({
  app,
  page,
}) => {
  await app.open('/#/ngx-signin/login/email');
  await page.getByLabel('Email address').fill('ada@sample.test');
  await page.keyboard.press('Tab');
  await page.getByLabel('Language').selectOption('Français');
  await expect(page.locator('html')).toHaveAttribute('lang', 'fr');
  await expect(page.getByRole('textbox')).toHaveValue('ada@sample.test');

  await app.open('/#/ngx-signin/login/email?email=ben@sample.test&locale=DE_DE');
  await expect(page.locator('html')).toHaveAttribute('lang', 'de');
  await expect(page.getByRole('textbox')).toHaveValue('ben@sample.test');

  await page.getByRole('combobox').selectOption('English');
  await expect(page.getByRole('button', { name: 'Login by email' })).toBeVisible();
  // An unknown language must not break the page; the English chosen just before stays.
  await app.open('/#/ngx-signin/ticket/code?locale=KLINGON');
  await expect(page.getByRole('heading', { name: 'Enter join code manually' })).toBeVisible();
});

for (const isRunning of [false, true])
  test(`a link below the sign-in is opened ${isRunning ? 'in the running app' : 'at the start'}`, async ({ app, backend, page }) => {
    await backend.post(authApi.sendLoginLink, { email: 'anna@sample.test', hyperlink: null });
    const [token] = /[\w-]+\.[\w-]*\.[\w-]{43}/.exec(JSON.stringify(await backend.newestMail()))!;
    // In the running app the new address differs only in its hash, so no page load happens and the
    // app itself must notice the link.
    if (isRunning) {
      await app.open();
      await page.getByRole('heading', { name: 'Welcome' }).waitFor();
    }
    await app.open(`/#/ngx-signin/hyperlink/EN_US/${token}`);
    await expect(page.getByRole('heading', { name: 'Programme' })).toBeVisible();
  });
