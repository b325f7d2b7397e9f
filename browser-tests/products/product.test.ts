import { expect, test } from '../fixtures';

test('A visitor without an account stars a product, and is led to the registration for its files', async ({ app, page }) => {
  await app.visit();
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
  await app.open('/#/org/expo/products/innovations/product0');
  const star = page.getByRole('button', { name: 'Favourite' });
  await star.click();
  await expect(star).toHaveAttribute('aria-pressed', 'true');
  await page.getByRole('button', { name: /^PDF Cargo bike with a cold box/ }).click();
  await expect(page.getByRole('heading', { name: 'Join Sample Expo' })).toBeVisible();
});
