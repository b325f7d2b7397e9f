/*
 * Covers the page of running, upcoming and highlighted sessions, and the sponsors' logos on it.
 * The tests change sessions through the backend, partly before the page opens and partly while it
 * is shown, so that it has to follow. Time is real for the sessions, but the logo test installs a
 * clock of its own to run their turns at once.
 */
import { DAY } from '../../src/core/time/time-units';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { clock, expect, test } from '../fixtures';

const NOW_LIVE = '/#/org/expo/program/now-live';

// The number of logos that fit depends on the height, which the logo test lowers from 900 to 600.
test.use({ viewport: { width: 1440, height: 900 } });
test.beforeEach(({ app }) => app.signIn('anna'));

test('shows what runs, pages through what follows, and keeps the tab for the way back', async ({ app, backend, page }) => {
  // Ensures more upcoming sessions than fit on one page, at any time of day.
  const period = { start: clock.now() + 3 * DAY, end: clock.now() + 3.1 * DAY };
  // The period begins in three days and lasts a tenth of a day, 2.4 hours, so these sessions are
  // upcoming whenever the test runs.
  for (const id of ['session14', 'session17', 'session20']) await backend.control('change', { kind: 'session', id, fields: { period } });
  const cards = page.getByRole('article');
  const previous = page.getByRole('button', { name: 'Previous sessions' });
  await app.open(NOW_LIVE);
  await expect(page.getByRole('radio', { name: 'Running' })).toBeChecked();
  await expect(cards.first()).toContainText('Live');
  // Counts the cards without the label, so that a single session that is not running would fail
  // the test.
  await expect(cards.filter({ hasNot: page.getByText('Live', { exact: true }) })).toHaveCount(0);

  await page.getByRole('radio', { name: 'Upcoming' }).click();
  await expect(cards).toHaveCount(12);
  await expect(previous).toBeDisabled();
  // The name of the first card stands for the page: it must differ after paging forward, and is
  // there to click again after paging back.
  const first = (await cards.first().getAttribute('aria-label'))!;
  await page.getByRole('button', { name: 'Next sessions' }).click();
  await expect(cards.first()).not.toHaveAccessibleName(first);
  await previous.click();
  await page.getByRole('button', { name: first, exact: true }).click();
  await page.waitForURL(/program\/lecture/);
  await page.goBack();
  await expect(page.getByRole('radio', { name: 'Upcoming' })).toBeChecked();
});

test('shows another tab for as long as the chosen one is empty', async ({ app, backend, page }) => {
  const highlights = page.getByRole('radio', { name: 'Highlights' });
  await app.open(NOW_LIVE);
  await highlights.click();
  // Takes away the only highlight, so the page falls back to the running sessions. The user's
  // choice must survive this, as a new highlight brings its tab back without a click.
  await backend.control('change', { kind: 'session', id: 'session0', fields: { orgIsHighlight: false } });
  await expect(page.getByRole('radio', { name: 'Running' })).toBeChecked();
  await backend.control('change', { kind: 'session', id: 'session2', fields: { orgIsHighlight: true } });
  await expect(highlights).toBeChecked();
  await expect(page.getByRole('article')).toHaveCount(1);
});

test('says when the programme cannot be loaded, and tries again', async ({ app, backend, page }) => {
  // So many refusals that reading the list again by itself does not end the error before the test
  // asks for another try.
  await backend.control('fail', { path: lectureApi.list.url, reason: 'BAD_REQUEST', times: 1000 });
  await app.open(NOW_LIVE);
  await expect(page.getByRole('alert')).toHaveText('The programme could not be loaded.');
  await app.tryAgain(lectureApi.list);
  await expect(page.getByRole('article').first()).toBeVisible();
});

test('shows as many logos as fit, turns them unless the user wants them to stand still, and opens a sponsor', async ({ app, page }) => {
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  // Has to come before the page opens, so that the timers which turn the logos run on the test's
  // clock.
  await page.clock.install();
  await app.open(NOW_LIVE);
  const pause = page.getByRole('button', { name: 'Pause' });
  const logos = page.getByRole('region', { name: 'Sponsors and exhibitors' }).locator('.page').getByRole('button');
  await expect(logos).toHaveCount(4);
  await page.setViewportSize({ width: 1440, height: 600 });
  await expect(logos).toHaveCount(2);

  // While the pointer rests on a logo the page must not turn, even after nine seconds; once it has
  // left, the same time has to bring other logos.
  await logos.first().hover();
  const name = (await logos.first().getAttribute('title'))!;
  await page.clock.runFor(9000);
  await expect(logos.first()).toHaveAccessibleName(name);
  await page.mouse.move(0, 0);
  await page.clock.runFor(9000);
  await expect(logos).toHaveCount(2);
  await expect(logos.first()).not.toHaveAccessibleName(name);

  // Takes the pointer and the focus off the logos before time passes, so that neither can be the
  // reason why they stand still.
  const leave = async () => {
    await page.mouse.click(0, 0);
    await page.clock.runFor(9000);
  };
  await pause.click();
  // Read after the pause, as the logos could otherwise turn between the reading and the click.
  const second = (await logos.first().getAttribute('title'))!;
  await leave();
  await expect(logos.first()).toHaveAccessibleName(second);
  // Ends the pause first, so that only the setting for reduced motion can hold the logos in the
  // checks that follow.
  await page.getByRole('button', { name: 'Play', exact: true }).click();
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await expect(pause).toBeHidden();
  await leave();
  await expect(logos.first()).toHaveAccessibleName(second);

  await logos.first().click();
  await page.waitForURL(/vendor\/sponsor\//);
});
