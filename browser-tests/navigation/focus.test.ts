import { expect, test } from '../fixtures';

test('who comes back to a list is on the card that they had opened', async ({ app, page }) => {
  const heading = page.getByRole('heading', { level: 1 });
  await app.signIn('anna');
  await app.open('/');
  for (const [list, name] of [
    ['program/list', 'Three cities, three time zones'],
    ['participants/list/participants', 'Yasmin Aydiner'],
    ['vendor/exibitors', 'Cargonest'],
  ] as const) {
    await page.evaluate((hash) => (location.hash = hash), `/org/expo/${list}`);
    const card = page.getByRole('main').getByRole('button', { name }).first();
    await card.press('Enter');
    await expect(heading).toHaveText(name);
    await expect(heading).toBeFocused();
    await page.goBack();
    await expect(card).toBeFocused();
    await expect(card).toBeInViewport();
  }
});
