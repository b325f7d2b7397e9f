/*
 * Covers the places where the questions touch something outside the app: a store, a calendar
 * provider, a sponsor's website and the administration of an agency. Whatever opens in a new
 * window is caught as a `popup` event, and the store and the website are answered by a route, so
 * those two need no network. The promise for a popup is created before the click that opens it,
 * since a later one could miss the event.
 */
import { violations } from '../accessibility';
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

/**
 * Has the form in which the app reads it from `localStorage`. Both stores have an address, so the
 * missing App Store button below is due to the browser and not to the data.
 */
const edition = JSON.stringify({
  agencyId: 'townway',
  name: 'Townway Events',
  backgroundColor: '#f4e9d8',
  googleStoreUrl: 'https://play.test/townway',
  appleStoreUrl: 'https://apps.test/townway',
});

test.describe("in a phone's browser", () => {
  test.use({ ...phone, userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/138.0 Mobile' });

  test('the app is offered once', async ({ app }) => {
    const { page } = app;
    // Set on the context because the store opens in a page of its own, which a route on `page`
    // wouldn't cover.
    await page.context().route('https://play.test/**', (route) => route.fulfill({ body: 'The store' }));
    await app.signIn('ben');
    await page.evaluate((text) => localStorage.setItem('Mivora-whitelabel', text), edition);
    await app.open();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Get the app for your phone');
    // The text has to stay dark on the pale background of this edition.
    await expect(page.getByText('Townway Events')).toHaveCSS('color', 'rgb(34, 34, 34)');
    await expect(page.getByRole('button', { name: 'Download on the App Store' })).toBeHidden();
    expect(await violations(page)).toEqual([]);
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'Get it on Google Play' }).click();
    await expect(await opened).toHaveURL('https://play.test/townway');
    await expect(page).toHaveURL(/org\/expo/);

    // Another document is loaded in between, so that `open` starts the app afresh; a mere change
    // of the hash would keep the running one. The offer must not come back.
    await page.goto('/favicon.svg');
    await app.open();
    await expect(page).toHaveURL(/org\/expo/);
  });
});

test('a calendar is connected beside the questions', async ({ app }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.open('/#/onboarding?orgId=forum');
  await app.skipUntil(page.getByRole('heading', { name: 'Connect your calendar' }));
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Microsoft calendar' }).click();
  await (await opened).getByRole('button', { name: 'Allow' }).click();
  await expect(page.getByRole('button', { name: 'Microsoft calendar Connected' })).toBeVisible();
  // With `exact`, this name wouldn't match "Google calendar Connected", so connecting one calendar
  // has to leave the other unconnected.
  await expect(page.getByRole('button', { name: 'Google calendar', exact: true })).toBeVisible();
});

test("the sponsors' logos below the questions lead to their websites", async ({ app }) => {
  const { page } = app;
  await app.signIn('nina');
  await app.open('/#/onboarding?orgId=expo&conferenceCode=EXPO');
  const sponsor = page.getByRole('link', { name: 'Kerbside Studio' });
  // Read from the link itself, so the test holds for whatever address the sample data has.
  const address = (await sponsor.getAttribute('href'))!;
  await page.context().route(address, (route) => route.fulfill({ body: 'A website' }));
  const opened = page.waitForEvent('popup');
  await sponsor.click();
  await expect(await opened).toHaveURL(address);
  await expect(page.getByLabel('First name')).toHaveValue('Nina');
});

test('a new administrator of an agency is asked for no join code', async ({ app, backend, page }) => {
  await backend.control('change', { kind: 'agency', id: 'townway', fields: { admins: ['agnes', 'nina'] } });
  await app.signIn('nina');
  const pending = pendingRequests(page);
  await app.open();
  await app.skipQuestions();
  await expect(page.getByText('Townway Events')).toBeVisible();
  // A heading that has not been drawn yet counts as hidden too. Only once the answers are on the
  // page does its absence mean something.
  await answersShown(page, pending);
  await expect(page.getByRole('heading', { name: 'Join event or community' })).toBeHidden();
});
