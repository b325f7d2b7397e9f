/*
 * Checks that a failed session search shows an error instead of an empty result, and that the list
 * can recover from it. Both tests sign in, open the list, make the backend refuse or go away, and
 * only then search. In the first a click on the error's button repeats the search; in the second
 * the list has to do so by itself.
 */
import { searchApi } from '../../src/repositories/search/search.api';
import { expect, test } from '../fixtures';

test("a search for a speaker says that it has failed, and finds the speaker's sessions at the next try", async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const list = page.locator('kiv-program-lib-session-rows');
  const sessions = list.getByRole('heading', { level: 3 });
  await sessions.first().waitFor();

  // Nothing lifts this failure later, so the first search has to use it up for the click below to
  // succeed.
  await backend.control('fail', { path: searchApi.profilesV1.url, reason: 'FORBIDDEN' });
  await page.getByRole('searchbox').fill('Kilbride');
  const error = list.locator('mv-load-error');
  await expect(error).toBeVisible();
  await expect(page.getByText('No sessions found')).toBeHidden();

  await error.getByRole('button').click();
  await expect(error).toBeHidden();
  await expect(sessions.first()).toBeVisible();
});

test('a search that an outage has failed is read again when the backend is back', async ({ app, backend, page }) => {
  await app.signIn('anna');
  // Created before the navigation and awaited after it, since a response that came before the wait
  // began would be missed.
  const isListening = page.waitForResponse('**/push-stream');
  await app.open('/#/org/expo/program/list');
  await page.getByRole('article').first().waitFor();
  await isListening;

  await backend.control('away', { isAway: true });
  await page.getByRole('searchbox').fill('Kilbride');
  await page.getByRole('dialog', { name: 'Service currently not reachable' }).getByRole('button', { name: 'OK' }).click();
  const error = page.locator('mv-load-error');
  await expect(error).toBeVisible();

  await backend.control('away', { isAway: false });
  await expect(error).toBeHidden();
  await expect(page.getByRole('article', { name: 'Cold chains, warm cities' }).locator('mark')).toHaveText('Kilbride');
});
