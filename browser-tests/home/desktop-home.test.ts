/*
 * Checks that the home of an event shows live sessions, logos and speakers on a wide screen and
 * leads to a speaker and back, and that an unknown event gets a message.
 */
import { expect, test } from '../fixtures';

test('the home of a desktop shows what runs, the top speakers and the logos', async ({ app, page }) => {
  await page.setViewportSize({ width: 1440, height: 900 });
  await app.signIn('anna');
  // Stored before the home is opened, so that the flag is there when it is drawn.
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'extendNowLiveScreen'));
  await app.open('/#/org/expo/program/list');
  await page.getByRole('link', { name: 'Home' }).click();
  await expect(page.getByRole('article').first()).toContainText('Live');
  await expect(page.getByRole('region', { name: 'Sponsors and exhibitors' }).getByRole('button').first()).toBeVisible();

  const speakers = page.locator('kiv-speaker-list-lib-speaker-list-view');
  const clara = speakers.getByRole('button', { name: 'Clara Vogtland' });
  await clara.click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Clara Vogtland');
  await page.goBack();
  // Being rendered is not enough: Back has to return to the scroll position of the speakers.
  await expect(clara).toBeInViewport();
  await speakers.getByRole('button', { name: 'View all' }).click();
  await page.waitForURL(/participants\/list\/speakers/);
});

test('the home says that an event does not exist', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/unknown/home');
  await expect(page.getByText('This event does not exist.')).toBeVisible();
});
