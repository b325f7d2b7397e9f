/*
 * Uses the keyboard alone to reach the list of sessions past the header and the filters. This is
 * done once from the top of a fresh page and once from the heading that gets the focus after a
 * change of screen. In between, the same is tried for the content of a lecture.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../fixtures';

async function press(page: Page, ...keys: string[]): Promise<void> {
  for (const key of keys) await page.keyboard.press(key);
}

test('the keyboard skips the header and the filters, at the start and after a change of screen', async ({ app, page }) => {
  const sessions = page.getByRole('region', { name: 'Sessions' });
  const cards = page.locator('kiv-lecture-list-lib-program-small-card');
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  await cards.first().waitFor();
  const first = page.getByRole('button').first();
  await expect(first).toHaveText('Skip to content');
  await first.focus();
  // Tab goes on to this button, so it has to exist before the key is pressed.
  await expect(page.getByRole('button', { name: 'Skip to results' })).toBeAttached();
  await press(page, 'Tab', 'Enter');
  await expect(sessions).toBeFocused();

  await app.open('/#/org/expo/program/lecture/session0');
  await page.getByRole('button', { name: 'Rate speakers' }).waitFor();
  await page.getByRole('button', { name: 'Skip to content' }).first().press('Enter');
  await press(page, 'Tab');
  await expect(page.locator('kiv-lecture-detail-lib-lecture-detail :focus')).toBeVisible();

  // A change of screen puts the focus on its heading, between the header and the filters.
  await page.goBack();
  await cards.first().waitFor();
  await page.getByRole('link', { name: 'Participants', exact: true }).click();
  // The old cards must be gone first, or the wait after going back could be met by them before the
  // list is drawn again.
  await expect(cards).toHaveCount(0);
  await page.goBack();
  await cards.first().waitFor();
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused();
  await press(page, 'Tab');
  await expect(page.getByRole('main').getByRole('button', { name: 'Skip to results' })).toBeAttached();
  await press(page, 'Tab', 'Enter');
  await expect(sessions).toBeFocused();
});
