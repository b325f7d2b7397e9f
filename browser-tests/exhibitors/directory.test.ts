import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

for (const device of ['desktop', 'phone'] as const)
  test.describe(`The exhibitors of an event on a ${device}`, () => {
    const isPhone = device === 'phone';
    if (isPhone) test.use(phone);

    test('are found by filters that can be removed one by one, and each list has its own', async ({ app, page }) => {
      const exhibitor = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
      const picked = (label: string) => page.getByRole('button', { name: new RegExp(`^Remove .*${label}`) });
      await app.signIn('anna');
      await app.open('/#/org/expo/vendor/exibitors');
      await expect(exhibitor('Bollardine')).toBeVisible();

      if (isPhone) await page.getByRole('button', { name: 'Filters' }).click();
      await page.getByRole('checkbox', { name: 'Premium exhibitor' }).click();
      await page.getByText('Countries', { exact: true }).click();
      await page.getByRole('treeitem', { name: 'Norway' }).click();
      if (isPhone) await page.getByRole('button', { name: 'Show results' }).click();
      await expect(exhibitor('Norrvik')).toBeVisible();
      await expect(exhibitor('Brindle')).toHaveCount(0);
      expect(await violations(page)).toEqual([]);
      await picked('Premium exhibitor').click();
      await expect(exhibitor('Fjordbyte')).toBeVisible();
      await expect(exhibitor('Bollardine')).toHaveCount(0);

      await exhibitor('Norrvik').click();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Norrvik');
      await page.goBack();
      await expect(exhibitor('Norrvik')).toBeInViewport();
      await expect(picked('Norway')).toBeVisible();

      await app.open('/#/org/expo/vendor/sponsors');
      await expect(exhibitor('Quayline')).toBeVisible();
      await expect(picked('')).toHaveCount(0);
    });
  });

test('Exhibitors that the device knows are found while the backend is away', async ({ app, backend, page }) => {
  const card = (name: string) => page.locator('kiv-vendor-lib-search-result-card').filter({ hasText: name });
  const field = page.getByRole('combobox', { name: 'Search by name' });
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exibitors');
  await expect(card('Bollards that know the permit')).toBeVisible();

  await backend.control('away', { isAway: true });
  await field.fill('bollard');
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(card('Bollardine')).toBeVisible();
  await expect(card('Brindle')).toHaveCount(0);

  await backend.control('away', { isAway: false });
  await field.fill('');
  await expect(card('Brindle')).toBeVisible({ timeout: 30_000 });
  await expect(page.locator('.mv-bone')).toHaveCount(0);
  await card('Brindle').getByRole('button', { name: 'Favourite' }).click();
  await page.getByRole('switch', { name: 'Favourites' }).click();
  await expect(card('Bollardine')).toHaveCount(0);
  await expect(card('Brindle')).toBeVisible();
});
