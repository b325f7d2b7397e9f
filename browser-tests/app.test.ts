/*
 * Takes the app from its start screen through language, history, login and logout, and then
 * through failures of the service. Each test opens its own address, and the failures are either
 * ordered from the sample backend or made by cutting off the page's requests. The heading, alert
 * or dialog that a person would see decides the outcome. Two screens of the login and two of an
 * event are also examined for accessibility in both colour schemes.
 */
import AxeBuilder from '@axe-core/playwright';
import { authApi } from '../src/core/session/auth.api';
import { expect, phone, test } from './fixtures';

const signIn = '/#/ngx-signin/login/password';

test('speaks the language of the address, and the one that is chosen from then on', async ({ app }) => {
  await app.open('/#/landing/home?locale=de_de');
  await expect(app.page.getByRole('heading', { name: 'Willkommen' })).toBeVisible();

  await app.page.getByRole('button', { name: 'Deutsch' }).click();
  await app.page.getByRole('menuitemradio', { name: 'English' }).click();
  await expect(app.page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
  // The choice has to be stored, as the reload drops whatever the page holds in memory.
  await app.page.reload();
  await expect(app.page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
});

test('goes back and forward between the screens of both routers', async ({ app }) => {
  const { page } = app;
  const start = page.getByRole('heading', { name: 'Welcome' });
  const login = page.getByRole('heading', { name: 'Login' });
  await app.open();
  await page.getByRole('button', { name: 'Log in' }).click();
  await expect(login).toBeVisible();
  await page.goBack();
  await expect(start).toBeVisible();
  // The screen that was left must be gone, not just lie behind the other one.
  await expect(login).toBeHidden();
  await page.goForward();
  await expect(login).toBeVisible();
  await page.reload();
  await expect(login).toBeVisible();
  await expect(start).toBeHidden();
});

test('leads an address that no screen has to the start', async ({ app }) => {
  for (const address of ['/#/nowhere', '/#/ngx-signin/nowhere']) {
    await app.open(address);
    await expect(app.page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
    // A change behind the `#` alone does not load a page again. Going to a plain file in between
    // makes the second address start the app afresh, and removes the heading that the first one
    // left.
    await app.open('/favicon.svg');
  }
});

test('logs in with a password, shows the user, and logs out', async ({ app, backend }) => {
  const { page } = app;
  const login = page.getByRole('button', { name: 'Login' });
  await app.open(signIn);
  // The login was opened by its address, so Back has no earlier screen of the app to return to and
  // must still lead to the start.
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Log in' }).click();

  await page.getByLabel('Email address').fill('anna@sample.test');
  await page.getByLabel('Password', { exact: true }).fill('wrong');
  await login.click();
  await expect(page.getByRole('alert')).toHaveText('Email address or password is incorrect');
  // A refusal keeps the address, and the steps below rely on that: they fill in the password again
  // but not the email.
  await expect(page.getByLabel('Email address')).toHaveValue('anna@sample.test');
  await expect(login).toBeFocused();

  // Stands for a reason that the app has no text for, so the general message is expected. The
  // failure must be used up by one call, since the next login has to succeed.
  await backend.control('fail', { path: authApi.login.url, reason: 'OF_A_NEWER_VERSION' });
  await login.click();
  await expect(page.getByRole('alert')).toHaveText('An error occurred, please try again later.');

  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await login.click();
  await expect(page.getByText('You are logged in as anna@sample.test.')).toBeVisible();

  await page.getByRole('button', { name: 'Log out' }).click();
  // Waits until the logout has taken effect, as a reload before that could interrupt it.
  await page.getByRole('button', { name: 'Log in' }).waitFor();
  await page.reload();
  await expect(page.getByRole('button', { name: 'Log in' })).toBeVisible();
});

test('knows the user of a stored session', async ({ app }) => {
  await app.signIn('ben');
  await app.open();
  await expect(app.page.getByText('You are logged in as ben@sample.test.')).toBeVisible();
});

test('says once that the service is not reachable', async ({ app, backend }) => {
  const { page } = app;
  // Up to two calls fail, each after 300 ms. Two popups at once would break the check below,
  // because Playwright refuses a locator that finds several elements there.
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

// Contrast depends on the colours, so both schemes are examined.
for (const colorScheme of ['light', 'dark'] as const)
  test.describe(`in ${colorScheme} colours on a phone`, () => {
    test.use({ ...phone, colorScheme });

    test('can be read and operated by everybody', async ({ app }) => {
      const screens = { '/': 'Welcome', [signIn]: 'Login', '/#/org/expo': 'Sample Expo', '/#/org/unknown': 'This event does not exist.' };
      for (const [address, name] of Object.entries(screens)) {
        await app.open(address);
        // Without this wait, a page that is still loading could be examined and pass.
        await app.page.getByRole('heading', { name, level: 1 }).waitFor();
        const { violations } = await new AxeBuilder({ page: app.page }).analyze();
        // Turns each violation into its rule and the first element concerned, so that a failed
        // comparison tells where to look.
        expect(violations.map(({ id, nodes }) => `${id}: ${nodes[0]?.html}`)).toEqual([]);
      }
    });
  });

test('says so when the server has gone before a screen is loaded', async ({ app }) => {
  const { page } = app;
  // Finds the script with the texts of the error dialog by a key inside it, as its file name is
  // not known here. The wait begins before the app opens, or the response could be missed.
  const popups = page.waitForResponse(
    async (response) => response.url().endsWith('.js') && (await response.text()).includes('@@notification_lib.error.reload_now'),
  );
  await app.open();
  // The dialog has to be loaded while the server still answers. The code is passed as a string so
  // that the import runs in the browser.
  await page.evaluate(`import('${(await popups).url()}')`); // with all that it needs
  // From here on no request gets through, so the login screen cannot be fetched when it is asked
  // for.
  await page.route('**', (route) => route.abort());
  await page.getByRole('button', { name: 'Log in' }).click();
  await expect(page.getByRole('dialog', { name: 'We are sorry - something went wrong' })).toBeVisible();
});
