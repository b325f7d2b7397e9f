/*
 * Checks the dialog in which attendees rate a session's speakers, from the click on a star to what
 * the backend has stored. The helpers at the top find the dialog and its stars afresh at each use,
 * so they also work after a reload. Tests make the backend refuse or delay the rating call, then
 * compare the checked star with the saved one. Others cover the arrow keys, a signed link that
 * opens the dialog, and visitors, whose choice leads to registration instead of a saved rating.
 */
import type { Page } from '@playwright/test';
import { Tokens } from '../../sample-backend/server/tokens';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { violations } from '../accessibility';
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

const path = orgProfileApi.rate.url;
const dialogOf = (page: Page) => page.getByRole('dialog', { name: 'Rate the Speakers/Moderators' });

/** The second speaker of the running session, whom others have rated already. */
const star = (page: Page, stars: number) => dialogOf(page).getByRole('listitem').last().getByLabel(`${stars} of 5 stars`);

/** A running session opens on its chat on phones, and has no tabs for visitors. */
async function openDialog(page: Page, hasTabs = true): Promise<void> {
  // Selects the first tab, because the button for rating may be out of sight while the chat is
  // open.
  if (hasTabs) await page.getByRole('tab').first().click();
  await page.getByRole('button', { name: 'Rate speakers' }).click();
  await expect(star(page, 1)).toBeVisible();
}

for (const [device, options, address] of [
  ['desktop', {}, '/#/org/expo/program/lecture/session0'],
  ['phone', phone, '/#/m/org/expo/program/lecture/session0'],
] as const)
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('stars are saved at once, taken back if that fails, and there after a reload', async ({ app, backend, page }) => {
      await app.signIn('anna');
      await app.open(address);
      await openDialog(page);
      await expect(dialogOf(page)).toContainText('Sam Kilbride (Moderator)');
      await expect(dialogOf(page)).toContainText('4.3 from 4 ratings');
      await star(page, 2).click();
      // The new rating joins the average without a reload: four ratings of about 4.3 plus one of 2
      // make roughly 19.2, and divided by 5 that is 3.8.
      await expect(dialogOf(page)).toContainText('3.8 from 5 ratings');
      expect(await violations(page, '[role=dialog]')).toEqual([]);
      expect((await star(page, 2).boundingBox())!.width).toBe(device === 'phone' ? 44 : 32);

      // From here on the backend refuses to save, so the five stars chosen next must give way to
      // the two saved before.
      await backend.control('fail', { path, reason: 'FORBIDDEN' });
      await star(page, 5).click();
      await expect(page.getByText('Your rating could not be saved.')).toBeVisible();
      await page.getByRole('button', { name: 'OK', exact: true }).click();
      await expect(star(page, 2)).toBeChecked();

      // A reload drops what the page remembers, so the star checked afterwards comes from the
      // backend.
      await page.reload();
      await openDialog(page);
      await expect(star(page, 2)).toBeChecked();
    });
  });

test('arrow keys lead to the stars that the space bar gives, and the last choice stays though an earlier one is slow', async ({
  app,
  backend,
  page,
}) => {
  const pending = pendingRequests(page);
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session0');
  await openDialog(page);
  // A delay without a reason slows the calls but lets them succeed. At 1.5 seconds each, the four
  // choices below are made while earlier ones may still be under way.
  await backend.control('fail', { path, delay: 1500 });
  await star(page, 1).press('Space');
  for (const stars of [2, 3, 4]) {
    await page.keyboard.press('ArrowRight');
    // The arrow key just moves the focus. If it also checked the star, passing over stars would
    // save ratings that nobody chose.
    await expect(star(page, stars)).not.toBeChecked();
    await page.keyboard.press('Space');
    await expect(star(page, stars)).toBeChecked();
  }
  await page.keyboard.press('Escape');
  // Scores are sent as a share of the five stars, so 4 stars arrive as 0.8. Polling allows for
  // calls that reach the backend after the dialog is closed.
  await expect.poll(async () => (await backend.calls(orgProfileApi.rate)).at(-1)).toMatchObject({ body: { score: 0.8 } });
  await expect(dialogOf(page)).toBeHidden();
  // The reload must wait for the slow answers, or it could cut off a save and show an older star.
  await answersShown(page, pending);
  await page.reload();
  await openDialog(page);
  await expect(star(page, 4)).toBeChecked();
});

test('a link opens the dialog over its session, in which speakers rate the others', async ({ app, page }) => {
  const link = new Tokens('sample-password').signLink(
    { actionType: 'LECTURE', orgId: 'expo', eventId: 'session0', actionTarget: 'RATE_SPEAKERS' },
    {},
  );
  await app.signIn('sam');
  await app.open(`/#/action/${link}`);
  await expect(dialogOf(page).getByRole('listitem')).toContainText(['Amara Lindqvist']);
  // The address of the link has given way to that of the session, which lies under the dialog.
  await expect(page).toHaveURL(/lecture\/session0$/);

  await app.open('/#/org/expo/program/list');
  await expect(dialogOf(page)).toBeHidden();
});

test('a visitor who chooses a star is asked to register', async ({ app, backend, page }) => {
  await app.visit();
  await app.open('/#/org/expo/program/lecture/session0');
  await openDialog(page, false);
  await expect(dialogOf(page)).not.toContainText('saved');
  await star(page, 4).click();
  await expect(page.getByRole('heading', { name: 'Join Sample Expo' })).toBeVisible();
  await expect(dialogOf(page)).toBeHidden();
  // The choice must not have reached the backend, since there is no account to store it for.
  expect(await backend.calls(orgProfileApi.rate)).toEqual([]);
});
