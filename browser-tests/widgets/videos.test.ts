/*
 * Browser tests of how videos behave as visitors move about the app. Scrolling away from a playing
 * video puts it into a floating panel, which stays when another page of the app is opened. The
 * tests follow one player through that panel and back, close it, and let its stream fail and
 * recover. Backend data is changed through `backend.control`, and network routes are set before
 * the page that needs them is opened. Playback is judged by the `currentTime` of the video
 * element, since an element can be present without playing.
 */
import type { Page } from '@playwright/test';
import { type App, expect, test } from '../fixtures';
import { LiveStream } from '../live-stream';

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
  // Counts from before the sign-in, so the player's first load is included. A browser loads an
  // iframe's page again when the frame is taken out of the document and put back, so a total of 1
  // at the end shows that neither floating nor returning did that.
  let loads = 0;
  page.on('request', (request) => request.url().endsWith(url) && loads++);
  await app.signIn('anna');
  await openSession(app);
  // Searches the whole page, so it finds the player in the panel as well as in its place on the
  // page. Two frames with this title at once would fail the steps that need a single match.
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
  // The wheel acts where the pointer is, so the pointer is first put over the page.
  await page.mouse.move(700, 300);
  await page.mouse.wheel(0, 900);
  await panel(page).getByRole('button', { name: 'Close' }).click();
  await expect(video).toHaveCount(0);
  // The pressed button vanishes with the panel. Focus has to land on something within `main`, or a
  // keyboard user would start again from the top of the document.
  await expect(page.locator('main :focus')).toBeAttached();
  await page.mouse.wheel(0, -900);
  await page.getByRole('button', { name: 'Play the video' }).click();
  await expect(video).toBeInViewport();
  await app.open('/#/ngx-signin/login/password');
  await expect(page.getByLabel('Password', { exact: true })).toBeVisible();
  await expect(video).toHaveCount(0);
});

/**
 * Needs exactly one video in the page: `evaluate` waits for a match and fails on several.
 */
const time = (page: Page) => page.locator('video').evaluate((it: HTMLVideoElement) => it.currentTime);

for (const [player, isNative] of [
  ['', false],
  [', also where the browser itself plays it', true],
] as const) {
  test(`a stream that comes late, or breaks off, says so and shows its picture as soon as it is there${player}`, async ({ app }) => {
    const { page } = app;
    const stream = new LiveStream();
    stream.isThere = false;
    await stream.replace(page);
    // An init script runs before the page's own scripts, so the player already finds no
    // `MediaSource` when it chooses how to play.
    if (isNative) await page.addInitScript(() => Reflect.deleteProperty(window, 'MediaSource')); // as on iPhones
    await app.openWidgets('Videos');
    await page.getByRole('button', { name: 'Stream', exact: true }).click();
    const error = page.getByRole('alert');
    await expect(error).toHaveText('The video could not be loaded. We keep trying.');
    stream.isThere = true;
    await expect.poll(() => time(page)).toBeGreaterThan(0);
    await expect(error).toBeHidden();

    stream.isThere = false;
    // At four times the speed, 20 seconds of buffered video would last only 5, so the test reaches
    // the break sooner.
    await page.locator('video').evaluate((it: HTMLVideoElement) => (it.playbackRate = 4)); // through what has arrived already
    await expect(error).toBeVisible();
    const last = await time(page);
    stream.isThere = true;
    await expect(error).toBeHidden();
    // Any other position counts as playing on, also one reached by a jump within the stream.
    await expect.poll(() => time(page)).not.toBe(last);
  });
}

test('viewers whose stream has failed get the one that an organiser enters in its place', async ({ app, backend }) => {
  const { page } = app;
  // The slash after `stream` keeps the replacement below, in `stream-de`, out of this route, so
  // only the first stream fails.
  await page.route('**/sample/media/stream/**', (route) => route.fulfill({ status: 404 }));
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session0');
  await expect(page.getByText('The video could not be loaded. We keep trying.')).toBeVisible();
  const url = '/sample/media/stream-de/index.m3u8';
  await backend.control('change', { kind: 'room', id: 'room0', fields: { video: { kind: 'EMBED', url, urlSource: { EN_US: url } } } });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.poll(() => time(page)).toBeGreaterThan(0);
});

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
    // The page has another origin than `live.test`, so its scripts could not read the playlist
    // without this header.
    await route.fulfill({ response, headers: { ...response.headers(), 'access-control-allow-origin': '*' } });
  });
  await openSession(app);
  await expect.poll(() => time(page)).toBeGreaterThan(0);
});

test('of several videos on one page, only the one that was pressed last plays', async ({ app }) => {
  const { page } = app;
  await app.openWidgets('Videos');
  const buttons = page.getByRole('button', { name: 'Play the video' });
  await expect(buttons).toHaveCount(2);
  await expect(page.locator('video')).toHaveCount(0);
  // Gives one entry per video in document order. A video that is not paused but still at 0 counts
  // as not playing.
  const playing = () => page.locator('video').evaluateAll((all: HTMLVideoElement[]) => all.map((it) => !it.paused && it.currentTime > 0));
  await buttons.first().click();
  await expect.poll(playing).toEqual([true]);
  // A click needs a single match, so this also shows that the first button has given way to its
  // video.
  await buttons.click();
  await expect.poll(playing).toEqual([false, true]);
});
