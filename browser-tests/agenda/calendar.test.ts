import type { Page } from '@playwright/test';
import { expect, phone, test } from '../fixtures';

const entry = (page: Page, name: string) => page.getByRole('article', { name });
const title = (page: Page) => page.getByRole('heading', { level: 1 });

test('the header opens the calendar at today, from where a meeting opens', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/home');
  const button = page.getByRole('button', { name: 'Go to my calendar' });
  const panel = page.getByRole('dialog');
  await button.click();
  await expect(panel.getByRole('heading').first()).toHaveText('Wednesday, 17 Jun 2026');
  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  await expect(button).toBeFocused();

  await button.click();
  await entry(page, 'Two empty depots').getByRole('button', { name: 'Two empty depots' }).click();
  await expect(title(page)).toHaveText('Two empty depots');
  await expect(panel).toBeHidden();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the calendar can leave out what is not confirmed, also after the way back from a meeting', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/org/expo/home');
    await app.tab('Calendar').click();
    const invitation = entry(page, 'Coffee at the loading dock');
    await expect(invitation).toContainText('Please confirm!');
    const confirmed = page.getByRole('radio', { name: 'Confirmed' });
    await confirmed.click();
    await expect(invitation).toBeHidden();

    await entry(page, 'Two empty depots').getByRole('button', { name: 'Two empty depots' }).click();
    await expect(title(page)).toHaveText('Two empty depots');
    await page.goBack();
    await expect(entry(page, 'Two empty depots')).toBeInViewport();
    await expect(confirmed).toBeChecked();
  });
});
