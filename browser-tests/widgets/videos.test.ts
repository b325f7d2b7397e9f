import type { Page } from '@playwright/test';
import { SECOND } from '../../src/core/time/time-units';
import { type App, expect, test } from '../fixtures';

const panel = (page: Page) => page.getByRole('region', { name: 'Cargo bikes after the pilot phase' });

const openSession = (app: App) => app.open('/#/org/expo/program/lecture/session2');

test("another site's player is not loaded anew when it floats, nor when it returns to its page", async ({ app, backend }) => {
  const { page } = app;
  const url = '/sample/polls';
  await backend.control('change', {
    kind: 'session',
    id: 'session2',
    fields: { video: { kind: 'EMBED', url, urlSource: { EN_US: url } } },
  });
  let loads = 0;
  page.on('request', (request) => request.url().endsWith(url) && loads++);
  await app.signIn('anna');
  await openSession(app);
  const frame = page.getByTitle('Video', { exact: true });
  await frame.hover();
  await page.mouse.wheel(0, 900); // scrolls the page also over the frame
  await expect(panel(page).getByTitle('Video', { exact: true })).toBeVisible();
  await page.getByRole('navigation', { name: 'Event' }).getByRole('link', { name: 'Participants', exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Participants');
  await expect(frame).toBeInViewport();
  await panel(page).getByRole('button', { name: 'Back' }).click();
  await expect(panel(page)).toBeHidden();
  await expect(frame).toBeInViewport();
  expect(loads).toBe(1);
});

test('a closed video can be played again on its page, and ends where a visitor logs in', async ({ app }) => {
  const { page } = app;
  const video = page.locator('video');
  await app.visit();
  await openSession(app);
  await expect(video).toBeInViewport();
  await page.mouse.move(700, 300);
  await page.mouse.wheel(0, 900);
  await panel(page).getByRole('button', { name: 'Close' }).click();
  await expect(video).toHaveCount(0);
  await expect(page.locator('main :focus')).toBeAttached();
  await page.mouse.wheel(0, -900);
  await page.getByRole('button', { name: 'Play the video' }).click();
  await expect(video).toBeInViewport();
  await app.open('/#/ngx-signin/login/password');
  await expect(page.getByLabel('Password', { exact: true })).toBeVisible();
  await expect(video).toHaveCount(0);
});

for (const [how, tryAgain] of [
  ['when the user tries again', (page: Page) => page.getByRole('button', { name: 'Try again' }).click()],
  ['by itself', (page: Page) => page.clock.fastForward(15 * SECOND)],
] as const) {
  test(`a stream that comes late says so, and starts ${how}`, async ({ app }) => {
    const { page } = app;
    await page.clock.install();
    await page.route(/index\.m3u8/, (route) => route.fulfill({ status: 404 }));
    await app.openWidgets('Videos');
    await page.getByRole('button', { name: 'Stream', exact: true }).click();
    await expect(page.getByRole('alert')).toHaveText('The video could not be loaded. We keep trying.');
    await page.unrouteAll();
    await tryAgain(page);
    await expect.poll(() => page.locator('video').evaluate((it: HTMLVideoElement) => it.currentTime)).toBeGreaterThan(0);
    await expect(page.getByRole('alert')).toBeHidden();
  });
}

test('a stream of another server plays', async ({ app, backend, serverUrl }) => {
  const { page } = app;
  const url = 'https://live.test/sample/media/stream/index.m3u8';
  await backend.control('change', {
    kind: 'session',
    id: 'session2',
    fields: { video: { kind: 'EMBED', url, urlSource: { EN_US: url } } },
  });
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session14'); // has no video
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('The city is a warehouse');
  await page.route('https://live.test/**', async (route) => {
    const response = await route.fetch({ url: route.request().url().replace('https://live.test', serverUrl) });
    await route.fulfill({ response, headers: { ...response.headers(), 'access-control-allow-origin': '*' } });
  });
  await openSession(app);
  await expect.poll(() => page.locator('video').evaluate((it: HTMLVideoElement) => it.currentTime)).toBeGreaterThan(0);
});

test('of several videos on one page, only the one that was pressed last plays', async ({ app }) => {
  const { page } = app;
  await app.openWidgets('Videos');
  const buttons = page.getByRole('button', { name: 'Play the video' });
  await expect(buttons).toHaveCount(2);
  await expect(page.locator('video')).toHaveCount(0);
  const playing = () => page.locator('video').evaluateAll((all: HTMLVideoElement[]) => all.map((it) => !it.paused && it.currentTime > 0));
  await buttons.first().click();
  await expect.poll(playing).toEqual([true]);
  await buttons.click();
  await expect.poll(playing).toEqual([false, true]);
});
