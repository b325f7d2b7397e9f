/*
 * Plays through what a user sees when the backend stays silent, answers with errors, or leaves the
 * payload out, and when pictures do not load. The tests tell the sample backend or the page's
 * routes what is to go wrong, act as a user, and then check the message on the screen and the
 * state left behind. Silence is tested with a replaced clock, so no deadline passes in real time.
 * Several tests then lift the fault and expect the page to recover without being reloaded.
 */
import type { Page, Request } from '@playwright/test';
import { DEADLINE } from '../../src/core/requests/call';
import { authApi } from '../../src/core/session/auth.api';
import { favoriteApi } from '../../src/repositories/favorite/favorite.api';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { expect, type SampleBackend, test } from '../fixtures';

/** Waits until the backend has received the call, then advances the clock past its deadline. */
async function missDeadline(page: Page, backend: SampleBackend, call: { readonly url: `/${string}` }): Promise<void> {
  // Exactly one recorded call lets this pass, so it does not suit a call that the page has already
  // sent twice. The wait has to come first: time that is skipped before the call is sent would not
  // count towards its deadline.
  await expect.poll(() => backend.calls(call)).toHaveLength(1);
  await page.clock.fastForward(DEADLINE);
}

test.describe('a call that is never answered', () => {
  // The clock is replaced before the page opens, so the app's timers run on it from the start.
  // `missDeadline` can only fast-forward a clock that was installed.
  test.beforeEach(({ page }) => page.clock.install());

  test('lets the user log in again', async ({ app, backend, page }) => {
    // Without `times`, the fault is used up by one call: the second press of Login below gets its
    // answer.
    await backend.control('fail', { path: authApi.login.url, isSilent: true });
    await app.open('/#/ngx-signin/login/password');
    await page.getByLabel('Email address').fill('anna@sample.test');
    await page.getByLabel('Password', { exact: true }).fill('sample-password');
    await page.getByRole('button', { name: 'Login' }).click();
    await missDeadline(page, backend, authApi.login);
    await expect(page.getByRole('alert')).toHaveText('Network connection failed; please retry');
    await page.getByRole('button', { name: 'Login' }).click();
    await page.waitForURL(/\/org\/expo\//);
    await expect(app.userButton).toBeVisible();
  });

  test('leaves no skeletons, and no rating shown as saved', async ({ app, backend, page }) => {
    for (const { url } of [lectureApi.list, orgProfileApi.rate]) await backend.control('fail', { path: url, isSilent: true });
    await app.signIn('anna');
    await app.open('/#/org/expo/program/list');
    await missDeadline(page, backend, lectureApi.list);
    await expect(page.getByRole('article').first()).toBeVisible();

    await app.open('/#/org/expo/program/lecture/session0');
    await page.getByRole('button', { name: 'Rate speakers' }).click();
    // The dialog lists several things to rate; this takes the second star of the last one.
    const star = page.getByRole('dialog').getByRole('listitem').last().getByLabel('2 of 5 stars');
    await star.click();
    await missDeadline(page, backend, orgProfileApi.rate);
    await expect(page.getByText('Your rating could not be saved.')).toBeVisible();
    await page.getByRole('button', { name: 'OK', exact: true }).click();
    // The locator is looked up anew, so this reads the star after the message is closed. A rating
    // that was never confirmed must not stay marked.
    await expect(star).not.toBeChecked();
  });

  test('names the screen to whoever has gone on', async ({ app, backend, page }) => {
    await backend.control('fail', { path: favoriteApi.update.url, isSilent: true });
    await app.signIn('anna');
    await app.open('/#/org/expo/program/lecture/session0');
    const name = 'Cold chains, warm cities';
    await page.getByRole('button', { name: `Favourite: ${name}` }).click();
    await app.open('/#/org/expo/news');
    // The lecture has to be gone before the deadline passes. Otherwise the failure could arrive
    // while its page is still open, and the dialog that names the page would not be put to the
    // test.
    await expect(page.getByRole('heading', { level: 1, name })).toHaveCount(0);
    await missDeadline(page, backend, favoriteApi.update);
    await expect(page.getByRole('dialog')).toContainText(
      `This is about what you did while the page “${name}” was open. Network connection failed`,
    );
  });
});

test('the start waits for an event that cannot be read, and says so', async ({ app, backend, page }) => {
  // A hundred failures outlast the repeated attempts of the start, so the waiting screen stays
  // until the reset below.
  await backend.control('fail', { path: organizationApi.read.url, status: 502, times: 100 });
  await app.signIn('anna');
  await app.open();
  // How often the start asks is left open; one call or more will do.
  await expect.poll(() => backend.calls(organizationApi.read)).not.toEqual([]);
  await expect(page.getByRole('heading', { name: 'Still waiting for the server' })).toBeVisible();
  // Nothing is reloaded after the reset: the waiting page has to reach the event by its own next
  // attempt.
  await backend.control('reset', {});
  await expect(page).toHaveURL(/\/org\/expo\//);
});

test('answers without their payload are failures, and disable no account', async ({ app, backend, page }) => {
  for (const { url } of [authApi.refresh, lectureApi.list]) await backend.control('fail', { path: url, isEmpty: true, times: 100 });
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  // One refresh and no more: an answer without its payload must not set off a series of them.
  await expect.poll(() => backend.calls(authApi.refresh)).toHaveLength(1);
  await expect(page.getByText('The programme could not be loaded.')).toBeVisible();
  await backend.control('reset', {});
  await expect(page.getByRole('article').first()).toBeVisible();
});

test('pictures that could not be loaded leave their places empty, and come when the connection is back', async ({ app, page }) => {
  const pictures = /\/sample\/(pictures|media\/photos)\//;
  // Only the two events are sent, in this order; the browser's network itself stays as it is. The
  // app is to take them as a lost connection that has returned.
  const reconnect = () => page.evaluate(() => ['offline', 'online'].forEach((type) => dispatchEvent(new Event(type))));
  await page.route(pictures, (route) => route.abort());
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor1');
  const logo = page.locator('mv-vendor-logo img').first();
  // While the picture is missing, the image shows a `data:` address, which needs no request.
  await expect(logo).toHaveAttribute('src', /^data:/);
  // The route is lifted before the events, since a new attempt would otherwise be aborted as well.
  await page.unroute(pictures);
  await reconnect();
  await expect(logo).toHaveAttribute('src', /company.svg$/);

  await page.route(pictures, (route) => route.abort());
  await app.openWidgets('Galleries and documents');
  const missing = page.getByText('Cannot display image');
  await page.getByRole('button', { name: 'Picture 1', exact: true }).click();
  const viewer = page.getByRole('dialog', { name: 'Pictures' });
  await expect(viewer.getByRole('alert').first()).toHaveText('This picture could not be loaded.');
  await page.unroute(pictures);
  await viewer.getByRole('button', { name: 'Try again' }).first().click();
  await expect(viewer.locator('img').first()).toBeVisible();
  await page.keyboard.press('Escape');
  // Trying again in the viewer mends the picture there, while places on the page behind it are
  // still empty. Those have to wait for the connection to return.
  await expect(missing).not.toHaveCount(0);
  await reconnect();
  await expect(missing).toHaveCount(0);

  await page.route(pictures, (route) => route.abort());
  // This picture is followed by its requests, as there is no image element to look at. Both waits
  // below are set up before the step that causes the request, because an event that has already
  // passed is not reported again.
  const background = (request: Request) => request.url().endsWith('/cover.svg');
  const failure = page.waitForEvent('requestfailed', background);
  await app.openWidgets('Pages and columns');
  await failure;
  await page.unroute(pictures);
  const answer = page.waitForEvent('requestfinished', background);
  await reconnect();
  await answer;
});
