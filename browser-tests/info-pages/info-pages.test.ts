/*
 * These tests read the event's information pages: the list and what a page can hold, files from a
 * backend on another origin, an embedded service, and stars. The heading of the first level tells
 * which page is open, and most steps wait for it before they go on. The last group repeats one
 * course on three sizes of screen, where list and page stand side by side or on screens of their
 * own.
 */
import type { Page } from '@playwright/test';
import { violations } from '../accessibility';
import { withSettings } from '../../scripts/pages';
import { expect, phone, test } from '../fixtures';

const title = (page: Page) => page.getByRole('heading', { level: 1 });
const quiz = (page: Page) => page.frameLocator('iframe');

test('shows the pages beside their list, with everything that is on them', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  await page.getByRole('link', { name: 'Practical info' }).click();
  await expect(title(page)).toHaveText('Getting here');
  // The wait for the download starts before the click that causes it, or a quick download could be
  // missed.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: /Boats and trams\.pdf/ }).click();
  expect((await download).suggestedFilename()).toBe('Boats and trams.pdf');
  await page.getByRole('button', { name: 'Picture 1' }).first().click();
  await page.getByRole('dialog', { name: 'Pictures' }).getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: /^Olga Sternfeld/ }).click();
  await expect(title(page)).toHaveText('Olga Sternfeld');
  await page.goBack();

  // Scrolling down first gives the later check its meaning: the next page must begin with its
  // title in view, and not at the old scroll position.
  await page.getByText('Contact', { exact: true }).scrollIntoViewIfNeeded();
  await page.getByRole('button', { name: 'Halls and rooms' }).click();
  await expect(title(page)).toHaveText('Halls and rooms');
  await expect(title(page)).toBeInViewport();
  // Without fields the page is taken away from the backend while it is open, and the app has to
  // say so instead of showing the old text.
  await backend.control('change', { kind: 'page', id: 'halls', fields: null });
  await expect(page.getByText('This page does not exist')).toBeVisible();
  await page.getByRole('button', { name: 'Show the other pages' }).click();
  await expect(title(page)).toHaveText('Getting here');
});

test('pictures, documents and the plan of the map also come from a backend on another server', async ({ app, page, serverUrl }) => {
  // Rewrites only the start page on its way to the browser, so that the app takes its backend to
  // be on another origin.
  await page.route('/', async (route) => {
    const response = await route.fetch();
    const settings = { 'backend-server': 'https://backend.test', 'push-stream': '' };
    await route.fulfill({ response, body: withSettings(await response.text(), settings) });
  });
  const loaded: string[] = [];
  await page.route('https://backend.test/**', async (route) => {
    const url = route.request().url();
    loaded.push(new URL(url).pathname);
    await route.fulfill({ response: await route.fetch({ url: url.replace('https://backend.test', serverUrl) }) });
  });
  await app.signIn('anna');
  await app.open('/#/org/expo/info/info');
  await expect(title(page)).toHaveText('Getting here');
  const picture = page.locator('kiv-page-lib-info-page-type img').first();
  // A width above zero means that the picture was loaded and decoded, which its address alone
  // would not show.
  await expect.poll(() => picture.evaluate((it: HTMLImageElement) => it.naturalWidth)).toBeGreaterThan(0);
  await expect(picture).toHaveAttribute('src', /^https:\/\/backend\.test\//);
  await page.getByRole('button', { name: /Boats and trams\.pdf/ }).click();
  await expect.poll(() => loaded).toContainEqual(expect.stringMatching(/^\/storage\/files\//));
  await app.open('/#/org/expo/map/ground');
  await expect.poll(() => loaded).toContain('/sample/plans/ground.svg');
});

test('embeds the page of another service, which outlasts changes, cannot replace the app, and is never a script', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/info/info/quiz');
  // The click brings up an answer that only lives inside the frame. It would be lost if the frame
  // loaded again, so finding it after the change of title proves that the frame was kept.
  await quiz(page).getByText('And how long does it look for the kerb?').click();
  await expect(quiz(page).getByText('Longer than that.')).toBeVisible();
  expect(await page.locator('iframe').getAttribute('src')).toMatch(/\/sample\/quiz\?token=[\w-]+\.[\w-]+/);
  await backend.control('change', { kind: 'page', id: 'quiz', fields: { titleSource: { EN_US: 'Guess again' } } });
  await expect(title(page)).toHaveText('Guess again');
  await expect(quiz(page).getByText('Longer than that.')).toBeVisible();
  // The first entry of frames() is the page itself, so index 1 is the embedded one. The code is
  // passed as text and runs inside that frame, where the browser has to refuse to navigate the top
  // window.
  await expect(page.frames()[1]!.evaluate("top.location = '/sample/'")).rejects.toThrow('permission');

  // An address with this scheme would run as code instead of loading a page, so the app must show
  // a message and no frame at all.
  await backend.control('change', { kind: 'page', id: 'quiz', fields: { iframeUrlSource: { EN_US: 'javascript:alert(1)' } } });
  await expect(page.getByText('This page cannot be shown here')).toBeVisible();
  await expect(page.locator('iframe')).toHaveCount(0);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('lists the pages on a screen of their own', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/m/org/expo/info/info');
    await page.getByRole('button', { name: 'Help on site' }).tap();
    await expect(title(page)).toHaveText('Help on site');
    await page.getByRole('button', { name: 'Back' }).tap();
    await expect(title(page)).toHaveText('Practical info');
  });

  test('leads a visitor from a page for participants to the registration', async ({ app, page }) => {
    await app.visit();
    await app.open('/#/m/org/expo/info/info/quiz');
    await expect(page.getByText('Only for participants')).toBeVisible();
    expect(await violations(page)).toEqual([]);
    await page.getByRole('button', { name: 'Register' }).tap();
    await expect(title(page)).toHaveText('Join Sample Expo');
  });
});

for (const device of ['desktop', 'tablet', 'phone'] as const)
  test.describe(`on a ${device}`, () => {
    if (device === 'phone') test.use(phone);
    if (device === 'tablet') test.use({ viewport: { width: 820, height: 1180 } });

    test('a page gets a star, and the list shows the favourites alone', async ({ app, page }) => {
      const row = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
      await app.signIn('anna');
      await app.open('/#/org/expo/info/info');
      await row('Help on site').click();
      await expect(title(page)).toHaveText('Help on site');
      // The pattern wants a colon or the end after Favourite, so the control named Favourites,
      // which filters the list, does not match.
      await page.getByRole('button', { name: /^Favourite(:|$)/ }).click();
      await expect(page.getByRole('checkbox', { name: 'Visited' })).toBeVisible();
      // Below the desktop's width the page covers the list, so the way to the list's filter leads
      // back first.
      if (device !== 'desktop') await page.goBack();
      // The filter is a button on the phone and a switch on the wider screens, under the same
      // name.
      await page.getByRole(device === 'phone' ? 'button' : 'switch', { name: 'Favourites' }).click();
      await expect(row('Getting here')).toHaveCount(0);
      await row('Help on site').click();
      await expect(title(page)).toHaveText('Help on site');
      if (device !== 'desktop') await page.goBack();
      await expect(row('Help on site')).toBeVisible();
      await expect(row('Getting here')).toHaveCount(0);
      expect(await violations(page)).toEqual([]);
    });
  });
