/*
 * Tests the sign-in of a customer's edition, whose settings come from the server. The extended
 * `test` starts a server with these settings and hands its address on as `baseURL`, so `app.open`
 * reaches the edition without further changes. One test logs in through the customer's provider,
 * the other looks for offers to register that must not appear.
 */
import { startServer } from '../../sample-backend/server';
import { test as base, expect } from '../fixtures';

const whitelabel = JSON.stringify({ agencyId: 'quayside', loginVia: 'QUAYSIDE_ID', logo: '/sample/pictures/2/logo.svg' });

const test = base.extend({
  // Runs for each test: what stands before `use` prepares the server, the test runs during `use`,
  // and the server is closed afterwards. The app is taken from `APP_FOLDER`, or from `dist` if
  // that is not set.
  baseURL: async ({}, use) => {
    const server = await startServer({ app: process.env['APP_FOLDER'] ?? 'dist', settings: { whitelabel }, isUncompressed: true });
    await use(server.url);
    await server.close();
  },
});

test("an edition logs in at the customer's own provider", async ({ app, page }) => {
  await app.open();
  await expect(page.getByText('Please check your email for your personalized login link')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Join event or community' })).toBeHidden();
  await page.getByRole('button', { name: 'Log in with Quayside ID' }).click();
  await expect(page).toHaveURL(/\/ext\/quayside\/login\?/);
  await page.getByRole('button', { name: /^Anna/ }).click();
  await expect(app.userButton).toBeVisible();
});

test('an edition without registration does not offer it, also after a failed login', async ({ app, page }) => {
  await app.open();
  await page.getByRole('button', { name: 'Log in by email' }).waitFor();
  await expect(page.getByRole('button', { name: 'Sign up' })).toBeHidden();
  await page.getByRole('button', { name: 'Log in by email' }).click();
  // An unknown address is where an offer to register would be most likely, so its absence is
  // checked after this failure and again on the password screen.
  await page.getByLabel('Email address').fill('nobody@sample.test');
  await page.getByRole('button', { name: 'Login by email' }).click();
  await expect(page.getByRole('alert')).toHaveText('Account not found');
  await expect(page.getByRole('button', { name: 'Register now' })).toBeHidden();

  await page.getByRole('button', { name: 'Login with email and password' }).click();
  // Waits until the password screen is there; a check for a missing button would otherwise pass
  // before anything is drawn.
  await page.getByRole('button', { name: "Can't remember your password?" }).waitFor();
  await expect(page.getByRole('button', { name: 'Register now' })).toBeHidden();
});
