/*
 * Follows the app from an entered address to its first screen, for accounts that stay as they are,
 * change, are disabled or deleted, or log out in another tab. The tests sign in, alter the account
 * or make calls fail at the sample backend, and then open, reload or go on using the page. Titles,
 * addresses and headings show where the user ends up; the numbers of page loads and session
 * refreshes show that the app does not load more often than it must.
 */
import type { Page } from '@playwright/test';
import { authApi } from '../../src/core/session/auth.api';
import { accountApi } from '../../src/repositories/account/account.api';
import { filofaxApi } from '../../src/repositories/filofax/filofax.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { answersShown, App, expect, pendingRequests, phone, type SampleBackend, test } from '../fixtures';

/** Counts the page loads from now on, also those that another one interrupts. */
function countLoads({ page }: App): () => number {
  let loads = 0;
  // Frames inside the page navigate as well, so only requests of the main frame count. Each is
  // counted when it is sent, whether or not an answer follows.
  page.on('request', (request) => request.isNavigationRequest() && request.frame() === page.mainFrame() && loads++);
  return () => loads;
}

/** Waits for `count` session refreshes, after which the start-up is complete. */
const refreshes = (backend: SampleBackend, count: number) =>
  expect.poll(async () => (await backend.calls(authApi.refresh)).length).toBe(count);

/**
 * Alters the account at the backend alone; a page that is open has to find out for itself.
 */
const change = (backend: SampleBackend, id: string, fields: object) => backend.control('change', { kind: 'account', id, fields });

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('keeps the user in the event through a reload, and out of it after a logout', async ({ app }) => {
      const { page } = app;
      await app.signIn('anna');
      await app.open();
      await expect(page).toHaveTitle(/Sample Expo/);
      // Read only after the title has appeared, when the start has moved on from the bare address
      // to the event.
      const address = page.url();
      await page.reload();
      await expect(page).toHaveTitle(/Sample Expo/);
      expect(page.url()).toBe(address);

      await app.logOut();
      await page.waitForURL(/ngx-signin/);
      for (const again of ['/', address]) {
        await app.open(again);
        // The two addresses can differ in the part behind the `#` alone, which changes the screen
        // without loading the page. The reload makes sure that the app starts from nothing.
        await page.reload();
        await page.waitForURL(/ngx-signin/);
        await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
      }
    });
  });

test('locks a disabled account out, at every address, until it logs out', async ({ app, backend }) => {
  const { page } = app;
  const disabled = page.getByRole('heading', { name: 'Your account is disabled' });
  await app.signIn('anna');
  await change(backend, 'anna', { isDisabled: true });
  await app.open();
  await expect(disabled).toBeVisible();

  // From here on, no refresh succeeds, so the notice has to come from what the app has kept about
  // the account.
  await backend.control('fail', { path: authApi.refresh.url, status: 500, times: 10 });
  for (const address of ['/', '/#/ngx-signin/login/password', '/#/ngx-debug/widgets']) {
    // Leaves the app for a plain picture, so that the next address is a full page load and not
    // just a change behind the `#`.
    await app.open('/favicon.svg');
    await app.open(address);
    await expect(disabled).toBeVisible();
    // The notice must be the only heading: nothing of the screen at that address may show beside
    // it.
    await expect(page.getByRole('heading')).toHaveCount(1);
  }
  await page.getByRole('button', { name: 'Log out' }).click();
  await expect(disabled).toBeHidden();
  await page.waitForURL(/ngx-signin/);
});

// Each case holds the change to the account and a wait for what must follow. `null` in place of
// fields deletes the account.
for (const [what, fields, end] of [
  ['disabled', { isDisabled: true }, (page: Page) => page.getByRole('heading', { name: 'Your account is disabled' }).waitFor()],
  ['deleted', null, (page: Page) => page.waitForURL(/ngx-signin/)],
] as const)
  test(`notices while it is open that the account was ${what}`, async ({ app, backend }) => {
    const { page } = app;
    await app.signIn('anna');
    // Set up before the page opens, since a quick answer could otherwise be missed.
    const started = page.waitForResponse(`**${authApi.refresh.url}`);
    await app.open('/#/inbox/chat/PAIR-anna-ben');
    await page.getByRole('main').getByRole('textbox').fill('The vans leave at eight');
    // The refresh of the start-up has to be over before the account changes. Otherwise its answer
    // could already carry the change, and the test would not show that an open page notices it.
    await (await started).finished();
    await backend.control('change', { kind: 'account', id: 'anna', fields });
    await page.keyboard.press('Enter');
    await end(page);
  });

test('an account that is enabled again finds the page as it was left', async ({ app, backend }) => {
  const { page } = app;
  await app.signIn('anna');
  const started = page.waitForResponse(`**${authApi.refresh.url}`);
  await app.open('/#/settings/account');
  const name = page.getByLabel('Last name');
  await name.fill('Winter');
  await (await started).finished();
  await change(backend, 'anna', { isDisabled: true });
  await page.keyboard.press('Enter');
  const notice = page.getByRole('heading', { name: 'Your account is disabled' });
  await expect(notice).toBeVisible();
  await expect(page.getByRole('heading')).toHaveCount(1);
  await change(backend, 'anna', { isDisabled: false });
  // Stands in for the user coming back to the tab, which makes the page look at the account again.
  // A reload would do so too, but would lose the text in the field.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(notice).toBeHidden();
  await expect(name).toHaveValue('Winter');
});

test('loads again once for a new token, and once for another language', async ({ app, backend }) => {
  await app.signIn('anna');
  await change(backend, 'anna', { email: 'new@sample.test' });
  // Counting starts after the login, whose own page loads are not meant.
  const loads = countLoads(app);
  await app.open();
  // The first load refreshes the session and gets a new token, the second one refreshes with it
  // and finds nothing new. That makes two refreshes and two loads.
  await refreshes(backend, 2);
  await expect(app.userButton).toBeVisible();
  expect(loads()).toBe(2);

  await change(backend, 'anna', { locale: 'DE_DE' });
  await app.page.reload();
  // The reload and the further load for German add two to each number, which gives four. Waiting
  // for the refreshes first lets a surplus load show up in the count.
  await refreshes(backend, 4);
  await expect(app.page.getByRole('link', { name: 'Programm', exact: true })).toBeVisible();
  expect(loads()).toBe(4);
});

test('says so when the user logs out or in in another tab', async ({ app, backend, context }) => {
  await app.signIn('anna');
  await app.open();
  await expect(app.userButton).toBeVisible();
  const other = await context.newPage();
  // Pages of one context share their storage and cookies, so the logout here concerns the first
  // tab as well.
  await other.goto('/');
  await new App(other, backend).logOut();

  const notice = app.page.getByRole('dialog', { name: 'Your login has changed' });
  await expect(notice).toBeVisible();
  // Escape must not close the notice; its button is needed two steps further on.
  await app.page.keyboard.press('Escape');
  // Without a network, the reload cannot bring up the login page. The tab then has to say so, and
  // no longer show anything of the event that was open.
  await context.setOffline(true);
  await notice.getByRole('button', { name: 'Reload' }).click();
  await expect(app.page.getByRole('dialog', { name: 'No network connection' })).toBeVisible();
  expect(await app.page.locator('body').innerText()).not.toContain('Sample Expo');
  await context.setOffline(false);
  // No further press is made: the tab goes on by itself once the network is back.
  await app.page.waitForURL(/ngx-signin/);
  await expect(app.page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
});

test('leaves the session alone when the backend fails, and never the page blank', async ({ app, backend }) => {
  const { page } = app;
  await app.signIn('anna');
  for (const path of [authApi.refresh.url, filofaxApi.read.url, accountApi.read.url, organizationApi.read.url])
    await backend.control('fail', { path, status: 500, times: 100 });
  await app.open();
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible();

  // The user does not log in again. The event can only open if the failures above have left the
  // session in place.
  await backend.control('reset', {});
  await app.open('/favicon.svg');
  await app.open();
  await expect(page).toHaveTitle(/Sample Expo/);
});

// The second address is the one that the start would choose anyway, so arriving there by choice
// and by default must not get in each other's way.
for (const [what, address, title] of [
  ['an address', '/org/expo/news', 'Posts'],
  ['the address of its first screen', '/org/expo/program/list', 'Programme'],
] as const)
  test(`opens ${what} that is entered while it still looks for its first screen, and stays there`, async ({ app }) => {
    const { page } = app;
    await app.signIn('anna');
    // Holds back the answer about the account until `letGo` is called, which keeps the start
    // looking for its first screen.
    const letGo = await app.hold(accountApi.read);
    const asked = page.waitForRequest(`**${accountApi.read.url}`);
    await app.open();
    await asked;
    const pending = pendingRequests(page, /channel/);
    await app.open(`/#${address}`);
    // Released only after the new address is entered, so the search ends late and could still lead
    // the user away from it.
    letGo();
    await page
      .getByRole('heading', { name: title, exact: true })
      .or(page.getByRole('region', { name: title }))
      .first()
      .waitFor();
    // A late redirect would go unnoticed if the address were read as soon as the title shows, so
    // the outstanding answers are waited for first.
    await answersShown(page, pending);
    expect(page.url()).toContain(address);
  });
