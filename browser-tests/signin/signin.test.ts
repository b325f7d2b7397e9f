/*
 * Drives the login screens of the running app through a browser against the sample backend. The
 * `app` fixture opens addresses and finds the user button, while `backend.control` arranges a
 * failure before the action that should meet it. Links signed here with `Tokens` let a test arrive
 * with an expired one without waiting for a mail. Later groups repeat the screens on a phone in
 * both colour schemes, and in a browser whose storage throws.
 */
import { Tokens } from '../../sample-backend/server/tokens';
import { authApi } from '../../src/core/session/auth.api';
import { violations } from '../accessibility';
import { type App, expect, phone, test } from '../fixtures';

const passwordScreen = '/#/ngx-signin/login/password';
const email = (app: App) => app.page.getByLabel('Email address');
/**
 * Exact, because getByLabel otherwise accepts every label that contains the word.
 */
const password = (app: App) => app.page.getByLabel('Password', { exact: true });
const alert = (app: App) => app.page.getByRole('alert');

test('logs in with a password, by keyboard alone', async ({ app }) => {
  const { page } = app;
  await app.open();
  await page.getByRole('button', { name: 'Log in' }).press('Enter');
  await expect(page).toHaveTitle('Login – Mivora');
  await expect(email(app)).toBeFocused();
  await page.keyboard.type('anna@sample.test');
  await page.keyboard.press('Tab'); // "Login by email"
  // The second Tab moves past that button to the one that leads to the password. Enter there has
  // to carry the address along and put the focus into the password field.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect(password(app)).toBeFocused();
  await expect(email(app)).toHaveValue('anna@sample.test');
  await page.keyboard.type('wrong');
  await page.keyboard.press('Enter');
  await expect(alert(app)).toHaveText('Email address or password is incorrect');
  await expect(password(app)).toHaveValue('wrong');

  // Works without a click only because the focus is still in the password field after the failed
  // attempt; typing then replaces "wrong".
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type('sample-password');
  await page.keyboard.press('Enter');
  await expect(app.userButton).toBeVisible();

  await page.goBack(); // to the login
  await expect(page).toHaveURL(/#\/org\//);
  await expect(app.userButton).toBeVisible();
});

test('says that the backend fails, and keeps what was typed', async ({ app, backend }) => {
  await app.open(passwordScreen);
  await email(app).fill('anna@sample.test');
  await password(app).fill('sample-password');
  // Set after the screen has loaded and bound to the login path, so that the press of the button
  // is what meets the 500.
  await backend.control('fail', { path: authApi.login.url, status: 500 });
  await app.page.getByRole('button', { name: 'Login' }).click();
  await expect(alert(app)).toContainText('An internal error occurred');
  await expect(email(app)).toHaveValue('anna@sample.test');
  await expect(password(app)).toHaveValue('sample-password');
});

test('says that a link is no longer good, and does not lead back to it', async ({ app }) => {
  const { page } = app;
  const expired = new Tokens('sample-password').signLink({ actionType: 'LOGIN', email: 'anna@sample.test' }, { expires: 1 });
  // Gives the history an entry to return to. If the address of the link stayed in the history,
  // Back would open the expired link again instead of this screen.
  await app.open('/#/ngx-signin/login/email');
  await app.open(`/#/action/${expired}`);
  await page.getByRole('heading', { name: 'This link has already been used or has expired' }).waitFor();
  await page.goBack();
  await expect(page).toHaveURL(/login\/email$/);
});

test('logs in without the link that the user came with, when that has expired', async ({ app }) => {
  const action = { actionType: 'ORG', orgId: 'expo', actionTarget: 'START' } as const;
  const expired = new Tokens('sample-password').signLink(action, { expires: 1 });
  await app.open(`${passwordScreen}/anna@sample.test?hyperlink=${expired}`);
  await password(app).fill('sample-password');
  await password(app).press('Enter');
  await expect(alert(app)).toHaveText('Link expired.');
  // The same password is sent again without typing. The first attempt failed because of the link
  // alone, so the second must go through without it.
  await password(app).press('Enter');
  await expect(app.userButton).toBeVisible();
});

for (const colorScheme of ['light', 'dark'] as const)
  test.describe(`in ${colorScheme} colours on a phone`, () => {
    test.use({ ...phone, colorScheme });

    test('a login that shows its errors can be read and operated by everybody', async ({ app }) => {
      const { page } = app;
      for (const address of ['login/email', 'login/password', 'login/fixed/anna@sample.test']) {
        await app.openScreen(`/ngx-signin/${address}`);
        await page.getByRole('button', { name: 'Log in with Google' }).waitFor();
        // Pressed with nothing typed, so that the screen shows its errors. The names of the
        // buttons differ between the three screens, hence the pattern and the first match.
        await page
          .getByRole('button', { name: /^Login/ })
          .first()
          .click();
        expect(await violations(page)).toEqual([]);
        // A larger number would mean that something sticks out and the page scrolls sideways on
        // the phone.
        expect(await page.evaluate('document.documentElement.scrollWidth')).toBe(390);
      }
    });
  });

test.describe('a browser that stores nothing', () => {
  // An init script runs in each new document before the page's own scripts, so the app meets the
  // blocked storage from its first line, after a reload as well.
  test.beforeEach(({ page }) =>
    page.addInitScript(() => {
      for (const name of ['localStorage', 'sessionStorage', 'indexedDB'])
        Object.defineProperty(window, name, {
          // Throws on the mere access to the property, as browsers do when site data is blocked. A
          // check such as `if (window.localStorage)` fails too.
          get: () => {
            throw new DOMException('forbidden', 'SecurityError');
          },
        });
    }),
  );

  test('is named as the reason why nobody can log in, or visit an event', async ({ app, page }) => {
    const reason = page.getByText('Your browser does not let this site store data.');
    await app.open('/#/ngx-signin/login/password');
    await page.getByLabel('Email address').fill('anna@sample.test');
    await page.getByLabel('Password', { exact: true }).fill('sample-password');
    await page.getByRole('button', { name: 'Login', exact: true }).click();
    await expect(reason).toBeVisible();
    await app.open('/go/visitors');
    await expect(reason).toBeVisible();
  });

  test('takes another language, but first asks buyers who have typed something', async ({ app, page }) => {
    await app.open('/#/ngx-shop/expo');
    await page.getByLabel('Email address').fill('ada@home.test');
    await page.getByLabel('Language').selectOption('Deutsch');
    await page.getByRole('dialog').getByRole('button', { name: 'Discard' }).click();
    await expect(page.getByText('Drei Tage', { exact: true })).toBeVisible();
    await page.reload();
    // The language has to survive the reload although none of the three storages can have kept it.
    await expect(page.getByText('Drei Tage', { exact: true })).toBeVisible();
  });
});
