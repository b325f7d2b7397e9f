/*
 * Checks the media of a session in a real browser: a video that plays on while the user scrolls or
 * moves to another page, the handout, and the calendar file. Playback is judged by the video's own
 * position and by the identity of its DOM node, which tells a player that was moved from one that
 * was built anew. Tests sign in or visit first and then open a session, for which the helper picks
 * the phone or desktop address. Both kinds of file go through one download helper that returns
 * name and content.
 */
import type { Locator, Page } from '@playwright/test';
import ICAL from 'ical.js';
import { readFile } from 'node:fs/promises';
import { HOUR } from '../../src/core/time/time-units';
import { violations } from '../accessibility';
import { type App, clock, expect, phone, test } from '../fixtures';

const video = (page: Page) => page.locator('video');
const language = (page: Page) => page.getByRole('button', { name: 'Video language: English' });
const heading = (page: Page) => page.getByRole('heading', { level: 1 });
/** The panel in which a video plays on, elsewhere than on its page. */
const panel = (page: Page) => page.getByRole('region', { name: 'Cold chains, warm cities' });
const timeOf = (player: Locator) => player.evaluate((it: HTMLVideoElement) => it.currentTime);

/**
 * The width is read at the time of the call, so a test must set its window size before. A width of
 * 767 gives the phone address, 768 the desktop one.
 */
async function open(app: App, eventId: string): Promise<void> {
  const device = app.page.viewportSize()!.width < 768 ? '/m' : '';
  await app.open(`/#${device}/org/expo/program/lecture/${eventId}`);
}

/**
 * Polls until the position passes the one read at the start. From 12.4 seconds, another 12.4 is
 * not enough but 12.6 is, so a paused or stalled video runs into the timeout.
 */
async function expectPlaying(player: Locator): Promise<void> {
  const before = await timeOf(player);
  await expect.poll(() => timeOf(player)).toBeGreaterThan(before);
}

async function download(page: Page, button: Locator) {
  // The wait starts before the click and is awaited after it, since a download that begins during
  // the click would otherwise be missed.
  const started = page.waitForEvent('download');
  await button.click();
  const file = await started;
  return { name: file.suggestedFilename(), content: await readFile(await file.path()) };
}

test('a stream floats while its page is out of sight, and returns without a restart', async ({ app }) => {
  const { page } = app;
  await app.signIn('anna');
  await open(app, 'session0');
  await expectPlaying(video(page));
  await expect(panel(page)).toBeHidden();

  // Screen readers find the controls also while nobody else sees them, and press them without a key or a pointer.
  await expect(page.locator('.shaka-controls-container')).not.toHaveAttribute('shown');
  // The last digit of the position must not be zero, so 0:00 fails and 0:07 passes. The check
  // retries, so a moment at 0:10 does no harm.
  await expect(page.getByRole('slider', { name: 'Seek' })).toHaveAttribute('aria-valuetext', /^[\d:]+[1-9] \/ 1:00:00$/);
  // Playwright's own click would move the pointer over the player. Calling focus and click inside
  // the page avoids that.
  await page.getByRole('button', { name: 'Mute' }).evaluate((it: HTMLElement) => (it.focus(), it.click()));
  await expect(page.getByRole('button', { name: 'Unmute' })).toBeVisible();

  // A handle stays bound to this one DOM node, whereas the locator would find any later video too.
  // The comparison after the return needs the former.
  const player = await video(page).elementHandle();

  await page.getByText('Presented by').scrollIntoViewIfNeeded();
  await panel(page).getByRole('button', { name: 'Back' }).click();
  await expect(panel(page)).toBeHidden();
  await expect(video(page)).toBeInViewport({ ratio: 0.9 });
  // Matches a video inside the focused element, so the focus has come back to the player and not
  // just the view.
  await expect(page.locator(':focus video')).toBeAttached();

  await page.getByText('Presented by').scrollIntoViewIfNeeded();
  await expect(panel(page)).toBeVisible();
  await page.getByRole('navigation', { name: 'Event' }).getByRole('link', { name: 'Participants', exact: true }).click();
  await expect(heading(page)).toHaveText('Participants');
  await expectPlaying(panel(page).locator('video'));
  expect(await violations(page)).toEqual([]);

  // Read while the video still plays in the panel. A restart on the way back would begin near zero
  // and fall below this value.
  const before = await timeOf(video(page));
  await panel(page).getByRole('button', { name: 'Back' }).click();
  await expect(heading(page)).toHaveText('Cold chains, warm cities');
  await expect(heading(page)).toBeFocused();
  await expect(panel(page)).toBeHidden();
  expect(await timeOf(video(page))).toBeGreaterThanOrEqual(before);
  expect(await video(page).evaluate((it, player) => it === player, player)).toBe(true);

  await page.getByRole('navigation', { name: 'Event' }).getByRole('link', { name: 'Participants', exact: true }).click();
  // Closing removes the button that had the focus, so the focus has to go somewhere useful: the
  // heading of the page the user is on.
  await panel(page).getByRole('button', { name: 'Close' }).press('Enter');
  await expect(panel(page)).toBeHidden();
  await expect(heading(page)).toBeFocused();
});

test('a stream ends with its session, and the next one on the stage takes over its player', async ({ app, backend }) => {
  const { page } = app;
  await app.signIn('anna');
  await open(app, 'session14'); // yesterday, on the same stage
  await expect(heading(page)).toHaveText('The city is a warehouse');
  // Waits for content of the loaded page first, because a count of zero would also hold on a page
  // that is still empty.
  await expect(page.getByRole('button', { name: 'Main Stage' })).toBeVisible();
  await expect(language(page).or(video(page))).toHaveCount(0);

  await open(app, 'session0');
  await expectPlaying(video(page));
  const player = await video(page).elementHandle();
  await open(app, 'session1');
  await expect(heading(page)).toHaveText('Build a kerb plan in ninety minutes');
  // Both sessions are on one stage, so the change of page must keep the very same video element.
  expect(await video(page).evaluate((it, player) => it === player, player)).toBe(true);

  // The period ends an hour before the test clock's present, so the session is over while its page
  // is still open. The video must go without a reload.
  const period = { start: clock.now() - 2 * HOUR, end: clock.now() - HOUR };
  await backend.control('change', { kind: 'session', id: 'session1', fields: { period } });
  await expect(video(page)).toHaveCount(0);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a stream stays above the tabs, and can be heard in another language', async ({ app }) => {
    const { page } = app;
    await app.signIn('anna');
    await open(app, 'session0');
    await expectPlaying(video(page));
    const player = await video(page).elementHandle();
    await page.getByRole('tab', { name: 'Details' }).click();
    await page.getByText('Presented by').scrollIntoViewIfNeeded();
    await expect(video(page)).toBeInViewport({ ratio: 0.9 });
    await page.getByRole('tab', { name: 'Attendees' }).click();
    await expect(page.getByRole('tabpanel').getByText('Mateo Olivarez')).toBeInViewport();
    await expect(video(page)).toBeInViewport({ ratio: 0.9 });
    expect(await video(page).evaluate((it, player) => it === player, player)).toBe(true);

    await page.getByRole('tab', { name: 'Details' }).click();
    // Listening starts before the choice of language that causes the request. Its answer proves
    // that the German stream is fetched, and the check after it that playback goes on.
    const german = page.waitForResponse(/stream-de/);
    await language(page).click();
    await page.getByRole('button', { name: 'DEUTSCH' }).click();
    await german;
    await expectPlaying(video(page));
  });

  test('a recording keeps its place while the attendees are shown', async ({ app }) => {
    const { page } = app;
    await app.signIn('anna');
    await open(app, 'session2');
    await expectPlaying(video(page));
    const before = await timeOf(video(page));
    await page.getByRole('tab', { name: 'Attendees' }).click();
    // Unlike the stream above, a recording is hidden with its tab. Its position may stand still or
    // move on meanwhile, but must not fall back.
    await expect(video(page)).toBeHidden();
    await page.getByRole('tab', { name: 'Details' }).click();
    await expect(video(page)).toBeVisible();
    expect(await timeOf(video(page))).toBeGreaterThanOrEqual(before);
  });

  test('the next session opens at its top', async ({ app }) => {
    const { page } = app;
    await app.signIn('anna');
    await open(app, 'session0');
    await page.getByRole('tab', { name: 'Details' }).click();
    // Leaves the first session scrolled down. If the position carried over, the heading of the
    // next one would be out of view.
    await page.getByText('Presented by').scrollIntoViewIfNeeded();
    await open(app, 'session1');
    await expect(heading(page)).toHaveText('Build a kerb plan in ninety minutes');
    await expect(heading(page)).toBeInViewport();
    await expect(video(page)).toBeInViewport({ ratio: 1 });
  });
});

const handout = (page: Page) => page.getByRole('button', { name: /What the meters say.*Cold chains, warm cities\.pdf/ });

test('a handout downloads, also when its address has expired meanwhile', async ({ app, backend, request }) => {
  const { page } = app;
  // Addresses of files now last five seconds, short enough for the test to wait for the end of
  // one.
  await backend.control('storage', { lifetime: 5_000 });
  await app.signIn('anna');
  await open(app, 'session0');
  const loaded = page.waitForRequest(/storage\/files/);
  expect((await download(page, handout(page))).content.subarray(0, 4).toString()).toBe('%PDF');
  const address = (await loaded).url();
  // Polls until the first address is refused. The page has stayed open since, so the second
  // download works only if it gets a fresh address.
  await expect.poll(async () => (await request.get(address)).ok()).toBe(false);
  await backend.control('storage', { lifetime: HOUR });
  expect((await download(page, handout(page))).name).toBe('Cold chains, warm cities.pdf');
});

test('a visitor who wants a handout is asked to register', async ({ app }) => {
  const { page } = app;
  await app.visit();
  await open(app, 'session0');
  await handout(page).click();
  await expect(page.getByRole('heading', { name: 'Join Sample Expo' })).toBeVisible();
});

test('a participant gets a calendar file with the times of the session', async ({ app }) => {
  const { page } = app;
  await app.signIn('anna');
  await open(app, 'session1');
  const { content } = await download(page, page.getByRole('button', { name: 'Download calendar entry' }));
  // ICAL.parse yields plain nested arrays, which Component wraps so that the event inside the
  // calendar can be picked out.
  const event = new ICAL.Event(new ICAL.Component(ICAL.parse(content.toString())).getFirstSubcomponent('vevent')!);
  expect(event.summary).toBe('Build a kerb plan in ninety minutes');
  // Comparing in UTC keeps the machine's time zone out of the result. From 09:15 to 10:45 are the
  // ninety minutes of the title.
  expect([event.startDate, event.endDate].map((time) => time.toJSDate().toISOString())).toEqual([
    '2026-06-17T09:15:00.000Z',
    '2026-06-17T10:45:00.000Z',
  ]);
});
