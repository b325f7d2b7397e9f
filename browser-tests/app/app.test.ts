/*
 * Checks the sign-in from outside: its language, its history, odd addresses and failed logins.
 * Addresses that lead nowhere must end at the start screen, and failures must leave a message and
 * what was typed. Failures are ordered from the sample backend before the login is pressed.
 */
import { authApi } from '../../src/core/session/auth.api';
import { expect, test } from '../fixtures';

const signIn = '/#/ngx-signin/login/password';

test('speaks the language of the address, and the one that is chosen from then on', async ({ app }) => {
  await app.open('/#/ngx-signin/ticket/menu?locale=de_de');
  await expect(app.page.getByRole('heading', { name: 'Willkommen' })).toBeVisible();

  await app.page.getByLabel('Sprache').selectOption('English');
  await expect(app.page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
  // English must win after the reload too, although the visit began with a German address.
  await app.page.reload();
  await expect(app.page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
});

test('goes back and forward between the screens of the sign-in', async ({ app }) => {
  const { page } = app;
  const start = page.getByRole('heading', { name: 'Welcome' });
  const login = page.getByRole('heading', { name: 'Login' });
  await app.open();
  await page.getByRole('button', { name: 'Log in' }).click();
  await expect(login).toBeVisible();
  // Back, forward and reload are checked in turn, as the last must restore the login from the
  // address alone.
  await page.goBack();
  await expect(start).toBeVisible();
  await expect(login).toBeHidden();
  await page.goForward();
  await expect(login).toBeVisible();
  await page.reload();
  await expect(login).toBeVisible();
  await expect(start).toBeHidden();
});

test('leads an unknown address of the sign-in to the start', async ({ app }) => {
  await app.open('/#/ngx-signin/nowhere');
  await expect(app.page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
});

test('leaves no malformed address of the sign-in blank, at the start or later', async ({ app, page }) => {
  // Each is wrong in its own way. `%E0%A4%A`, for one, ends in half an escape, on which
  // `decodeURIComponent` throws.
  for (const address of [
    'ngx-signin',
    'ngx-signin/login/password/%E0%A4%A',
    'ngx-signin/login(side:email)',
    'ngx-signin/ticket/result/VDEwM',
    'ngx-signin/ticket/email/validate/!',
  ])
    for (const before of ['about:blank', signIn]) {
      // From a blank page the address is the first that the app sees, while from the login it
      // reaches an app that is already running. Both ways have to end at the start.
      await app.open(before);
      // Without this wait the app might still be starting, and the second case would repeat the
      // first. The blank page has no such field.
      if (before === signIn) await page.getByLabel('Email address').waitFor();
      await app.open(`/#/${address}`);
      // The address is given as the message, so that a failure names the one that broke.
      await expect(page.getByRole('heading', { name: 'Welcome' }), address).toBeVisible();
    }
});

test('says something when a login fails for a reason that this version does not know', async ({ app, backend }) => {
  const { page } = app;
  // The reason is one that the app has no text for, so it has to fall back to a general message.
  await backend.control('fail', { path: authApi.login.url, reason: 'OF_A_NEWER_VERSION' });
  await app.open(signIn);
  await page.getByLabel('Email address').fill('anna@sample.test');
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page.getByRole('alert')).toHaveText('An error occurred, please try again later.');
});

test('says once that the service is not reachable', async ({ app, backend }) => {
  const { page } = app;
  // Up to two calls get a 503, and still a single popup may be there: with two, the locator below
  // would find several elements and fail.
  await backend.control('fail', { path: authApi.login.url, status: 503, times: 2, delay: 300 });
  await app.open(signIn);
  await page.getByLabel('Email address').fill('anna@sample.test');
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.getByRole('button', { name: 'Login' }).click();

  const popup = page.getByRole('dialog', { name: 'Service currently not reachable' });
  await expect(popup).toBeVisible();
  await popup.getByRole('button', { name: 'OK' }).click();
  await expect(popup).toBeHidden();
  await expect(page.getByLabel('Password', { exact: true })).toHaveValue('sample-password');
});
