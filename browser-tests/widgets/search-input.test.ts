import { expect, phone, test } from '../fixtures';

test('reaches the results of a search with the keyboard, and comes back', async ({ app }) => {
  const { page } = app;
  await app.openWidgets('Search');
  const field = page.getByRole('combobox', { name: 'Search exhibitors' });
  const first = page.getByRole('button', { name: 'Norrvik Night Routes' });
  const second = page.getByRole('button', { name: 'Northern Depots' });

  await field.fill('nor');
  await expect(first).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await expect(first).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await expect(second).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(field).toBeFocused();
  await expect(field).toHaveAttribute('aria-expanded', 'false');

  await page.keyboard.press('ArrowDown');
  await expect(first).toBeVisible();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await expect(first).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(first).toBeHidden();
  await expect(page.getByText('Norrvik Night Routes')).toHaveCount(1);
  await expect(field).toBeFocused();

  await page.keyboard.press('ArrowDown');
  await expect(first).toBeVisible();
  await page.getByRole('heading', { level: 1 }).evaluate((it) => (it.tabIndex = 0)); // a stop before the field
  await page.keyboard.press('Shift+Tab');
  await expect(first).toBeHidden();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('shows the results of a search in the page, until one is chosen', async ({ app }) => {
    const { page } = app;
    await app.openWidgets('Search');
    await page.getByRole('combobox', { name: 'Search exhibitors' }).fill('nor');
    const result = page.getByRole('button', { name: 'Northern Depots' });
    await expect(page.locator('.cdk-overlay-pane')).toHaveCount(0);
    await result.tap();
    await expect(result).toBeHidden();
  });
});
