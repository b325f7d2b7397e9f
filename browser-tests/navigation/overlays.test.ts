import type { Page } from '@playwright/test';
import { favoriteApi } from '../../src/repositories/favorite/favorite.api';
import { expect, phone, test } from '../fixtures';

// Overlays are still fading out when the next screen appears.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

const session = (number: number, device = '') => `/#${device}/org/expo/program/lecture/session${number}`;
const rateSpeakers = (page: Page) => page.getByRole('button', { name: 'Rate speakers' });

for (const [name, options, device] of [
  ['desktop', {}, ''],
  ['phone', phone, '/m'],
] as const)
  test.describe(`on a ${name}`, () => {
    test.use(options);

    test('a dialog closes when its screen goes back to another session', async ({ app, page }) => {
      await app.signIn('anna');
      await app.open(session(7, device));
      await page.getByRole('tab').first().waitFor();
      await app.open(session(0, device));
      // A running session opens on its chat on phones.
      await page.getByRole('tab').first().click();
      await rateSpeakers(page).click();
      await expect(page.getByRole('dialog')).toBeVisible();
      await page.goBack();
      await expect(page.getByRole('dialog')).toBeHidden();
    });
  });

test('a dialog closes when the app itself leads to another screen', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open(session(0));
  await rateSpeakers(page).click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.locator('[role=banner] [role=link]', { hasText: /Participants/ }).dispatchEvent('click');
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('a menu of the header closes with the screen, and an error popup stays', async ({ app, backend, page }) => {
  await page.setViewportSize({ width: 1030, height: 800 }); // not all tabs fit
  await app.signIn('anna');
  await app.open(session(7));
  await page.getByRole('tab').first().waitFor();
  await app.open(session(0));
  await rateSpeakers(page).waitFor();
  await page.locator('header [aria-haspopup=menu]:visible').first().click();
  await expect(page.getByRole('menu')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('menu')).toBeHidden();

  await backend.control('fail', { path: favoriteApi.update.url, reason: 'FORBIDDEN' });
  await page
    .locator('kiv-lecture-detail-lib-lecture-detail')
    .getByRole('button', { name: /favourite/i })
    .click();
  const popup = page.getByRole('dialog', { name: 'something went wrong' });
  await expect(popup).toBeVisible();
  await page.goForward();
  await expect(page.getByText('Rate speakers')).toBeVisible();
  await expect(popup).toBeVisible();
});

test('a long form closes with its screen, and asks first when something was typed', async ({ app, page }) => {
  const leave = async (typed?: string) => {
    await app.openWidgets('Long forms');
    await page.getByRole('button', { name: 'Edit a session' }).click();
    await expect(page.getByRole('dialog')).toBeFocused();
    if (typed) await page.getByRole('dialog').getByRole('textbox').first().fill(typed);
    await app.open('/#/ngx-signin/login/password');
    if (typed) await page.getByRole('button', { name: 'Discard' }).click();
    await page.getByLabel('Password', { exact: true }).waitFor();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  await leave();
  await leave('Night trains');
});
