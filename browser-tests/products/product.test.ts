/*
 * Checks the page of a single product in two situations: for a visitor without an account, who may
 * star it but is asked to register for its files, and for a product with neither companies nor
 * people.
 */
import { expect, test } from '../fixtures';

test('A visitor without an account stars a product, and is led to the registration for its files', async ({ app, page }) => {
  await app.visit();
  // Lets the visit arrive at its first page before the address changes.
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
  await app.open('/#/org/expo/products/innovations/product0');
  const star = page.getByRole('button', { name: 'Favourite' });
  await star.click();
  await expect(star).toHaveAttribute('aria-pressed', 'true');
  await page.getByRole('button', { name: /^PDF Cargo bike with a cold box/ }).click();
  await expect(page.getByRole('heading', { name: 'Join Sample Expo' })).toBeVisible();
});

test('A product without companies and people shows its photos below its text', async ({ app, backend, page }) => {
  // Changed before the page is opened, so that its first read already has the empty lists.
  await backend.control('change', { kind: 'product', id: 'product0', fields: { vendors: [], staff: [] } });
  await app.signIn('anna');
  await app.open('/#/org/expo/products/innovations/product0');
  await expect(page.getByRole('heading', { name: 'Photos' })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Associated company' })).toHaveCount(0);
  // The distance from the top of the viewport, where a larger number is further down. Both texts
  // are measured without scrolling in between, so the two can be compared.
  const topOf = async (text: string) => (await page.getByText(text).first().boundingBox())!.y;
  expect(await topOf('Photos')).toBeGreaterThan(await topOf('At our booth you can ride one'));
});
