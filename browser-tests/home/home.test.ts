/*
 * These tests cover the edges of the app's start and navigation: addresses that lead nowhere,
 * broken links, the background before scripts run, the way back out of the app, and the title and
 * focus of a new screen. They share a helper that finds the main heading, which mostly serves as
 * the sign that a screen has arrived.
 */
import { type App, expect, phone, test } from '../fixtures';

const heading = ({ page }: App, name: string) => page.getByRole('heading', { level: 1, name });
const atHome = /ngx-signin/;

test('says that an address leads nowhere, and leads home', async ({ app }) => {
  await app.open('/#/nowhere');
  await expect(heading(app, '404: Not Found')).toBeVisible();
  await app.page.waitForURL(atHome);
});

test('says that a link is broken, and keeps it neither in the history nor in the log', async ({ app }) => {
  const { page } = app;
  const token = `broken..${'x'.repeat(43)}`;
  const lines: string[] = [];
  // The listener has to be there before the page opens, or lines logged while the link is handled
  // would be missed.
  page.on('console', (line) => lines.push(line.text()));
  await app.open(`/#/action/${token}`);
  await expect(heading(app, 'Link invalid.')).toBeVisible();
  expect(page.url()).not.toContain(token);
  expect(lines.join()).not.toContain(token);

  await page.getByRole('button', { name: 'Go Home' }).click();
  await page.waitForURL(atHome);
  await app.open('/go/nowhere');
  await expect(heading(app, 'Link invalid.')).toBeVisible();
});

test('is as dark as the device before it has loaded', async ({ app, page }) => {
  await page.emulateMedia({ colorScheme: 'dark' });
  const background = (selector: string) => page.locator(selector).evaluate((it) => getComputedStyle(it).backgroundColor);
  // Without scripts the app cannot start, so the colour read next comes from the bare page. The
  // block must go before the reload, as the second reading needs the running app.
  await page.route('**/*.js', (route) => route.abort());
  await app.open();
  const before = await background('kiv-mivora-app');
  await page.unroute('**/*.js');
  await page.reload();
  await heading(app, 'Welcome').waitFor();
  expect(await background('body')).toBe(before);
});

for (const [who, address] of [
  ['anna', /org/],
  ['nobody', atHome],
] as const)
  test(`goes back to the page before the app, past the choice of the first screen, for ${who}`, async ({ app }) => {
    const { page } = app;
    // Both ways have to leave the favicon's address in the history right before the app, because
    // the check at the end is the same for both.
    if (who === 'anna') await app.signIn(who);
    else await app.open('/favicon.svg');
    await app.open();
    await page.waitForURL(address);
    await page.getByRole('heading', { level: 1 }).waitFor();
    await page.goBack();
    expect(page.url()).toContain('favicon');
  });

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('names the page after screen and event, and leads the focus to the new screen', async ({ app }) => {
      const { page } = app;
      await app.signIn('anna');
      const frame = device === 'phone' ? '/m' : '';
      await app.open(`/#${frame}/inbox/list`);
      await page.getByRole('heading', { level: 1 }).waitFor();
      await page.keyboard.press('Tab');
      await expect(page).toHaveTitle(device === 'phone' ? /Chats – Mivora$/ : /Inbox – Mivora$/);
      // Only the hash changes, so the document stays loaded and the app itself has to move the
      // focus to the new heading.
      await page.evaluate((hash) => (location.hash = hash), `${frame}/org/expo/program/list`);
      await expect(page).toHaveTitle(/Programme – Sample Expo – Mivora$/);
      await expect(heading(app, 'Programme')).toBeFocused();
    });
  });
