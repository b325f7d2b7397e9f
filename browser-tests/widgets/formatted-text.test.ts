import type { Page } from '@playwright/test';
import { expect, test } from '../fixtures';

test.beforeEach(({ app }) => app.openWidgets('Formatted text'));

const field = (page: Page) => page.getByRole('textbox', { name: 'Invitation' });
const toolbar = (page: Page) => page.getByRole('toolbar').first();

test('makes text bold, takes it back, and continues a list with Enter', async ({ app: { page } }) => {
  const text = field(page);
  await text.fill('Bring your badge');
  await text.press('Shift+Control+ArrowLeft');
  await toolbar(page).getByRole('button', { name: 'Bold' }).click();
  await expect(text).toHaveValue('Bring your *badge*');
  await expect(text).toBeFocused();
  await text.press('Control+z');
  await expect(text).toHaveValue('Bring your badge');

  const list = toolbar(page).getByRole('button', { name: 'Bulleted list' });
  await expect(list).toHaveAttribute('aria-pressed', 'false');
  await list.click();
  await expect(list).toHaveAttribute('aria-pressed', 'true');
  await text.press('End');
  await text.press('Enter');
  await page.keyboard.type('and shoes');
  await text.press('Enter');
  await text.press('Enter');
  await page.keyboard.type('See you');
  await expect(text).toHaveValue('- Bring your badge\n- and shoes\nSee you');
});

test('leads through the toolbar with arrow keys, and back into the text with a link', async ({ app: { page } }) => {
  const text = field(page);
  await text.fill('');
  await text.press('Shift+Tab');
  await expect(toolbar(page).getByRole('button', { name: 'Bold' })).toBeFocused();
  await page.keyboard.press('End');
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('menuitem', { name: 'Web address' })).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(text).toBeFocused();
  await page.keyboard.type('Ben');
  await expect(text).toHaveValue('[Ben](mailto:maria.brandt@example.com)');
});

test('shows the rest of a long text, and comes back to its beginning', async ({ app: { page } }) => {
  await page.setViewportSize({ width: 390, height: 400 });
  const more = page.getByRole('button', { name: 'Read more' });
  const less = page.getByRole('button', { name: 'Show less' });
  await expect(page.getByText('Before you come')).toBeHidden();
  await more.press('Enter');
  await expect(page.getByText('Before you come')).toBeVisible();
  await expect(less).toBeFocused();
  await less.click();
  await expect(more).toBeInViewport();
  await expect(page.getByText('Food travels at night')).toBeInViewport();
});
