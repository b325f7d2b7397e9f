/*
 * Checks how the exhibitors of an event are listed, filtered and searched. The first test runs
 * once for each device and differs only where the phone keeps its filters behind a button. The
 * others first change what the backend does or holds, so that it is away, answers with bare ids or
 * has an exhibitor unpublished, and then expect the list to show the right cards all the same.
 */
import { searchApi } from '../../src/repositories/search/search.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

for (const device of ['desktop', 'phone'] as const)
  test.describe(`The exhibitors of an event on a ${device}`, () => {
    const isPhone = device === 'phone';
    // Holds for this describe block alone, so the desktop round keeps the default device.
    if (isPhone) test.use(phone);

    test('are found by filters that can be removed one by one, and each list has its own', async ({ app, page }) => {
      // Only the beginning is compared, so the name of the button may go on with more than the
      // exhibitor's name.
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
      // Norway still applies after this: Fjordbyte comes in, while Bollardine, which the
      // unfiltered list showed, stays out.
      await picked('Premium exhibitor').click();
      await expect(exhibitor('Fjordbyte')).toBeVisible();
      await expect(exhibitor('Bollardine')).toHaveCount(0);

      await exhibitor('Norrvik').click();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Norrvik');
      await page.goBack();
      // Going back has to restore the place in the list as well as the filter, so being somewhere
      // on the page is not enough.
      await expect(exhibitor('Norrvik')).toBeInViewport();
      await expect(picked('Norway')).toBeVisible();

      // Another list of the same event, where the filter for Norway must not carry over.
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
  // The list has to be loaded before the backend goes away, for only then does the device know the
  // exhibitors it is to search.
  await expect(card('Bollards that know the permit')).toBeVisible();

  await backend.control('away', { isAway: true });
  await field.fill('bollard');
  // Names match as substrings by default; exact keeps out buttons that merely contain these
  // letters.
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(card('Bollardine')).toBeVisible();
  await expect(card('Brindle')).toHaveCount(0);

  // The backend has to be back before the field changes, so that the new search can reach it.
  await backend.control('away', { isAway: false });
  await field.fill('');
  await expect(card('Brindle')).toBeVisible();
  await expect(page.locator('.mv-bone')).toHaveCount(0);
  await card('Brindle').getByRole('button', { name: 'Favourite' }).click();
  await page.getByRole('switch', { name: 'Favourites' }).click();
  await expect(card('Bollardine')).toHaveCount(0);
  await expect(card('Brindle')).toBeVisible();
});

test('Exhibitors and sponsors share a list, page by page, also where the search answers with ids alone', async ({ app, backend, page }) => {
  const card = (name: string) => page.locator('kiv-vendor-lib-search-result-card').filter({ hasText: name });
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isVendorSponsorCombined: true } });
  // Answers in place of the backend and has to be set up before the list is opened. The leading
  // asterisks let the address match on any host.
  await page.route(`**${searchApi.vendors.url}`, async (route) => {
    // The first request brings no cursor and gets one id, more set to true and the cursor "next".
    // The request that sends "next" back gets three ids and more set to false, which ends the
    // paging.
    const isFirst = !route.request().postDataJSON().cursor;
    // On the first page is one who only has a networking table.
    const ids = isFirst ? ['exhibitor42'] : ['exhibitor0', 'exhibitor43', 'exhibitor1'];
    const results = ids.map((vendorId) => ({ vendorId, score: 1 }));
    await route.fulfill({ json: { success: true, results, more: isFirst, cursor: isFirst ? 'next' : null } });
  });
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exibitors');
  await expect(card('Quayline')).toBeVisible();
  await expect(card('Halvoro')).toBeVisible();
  await expect(page.locator('.mv-bone')).toHaveCount(0);
  // Four ids came in over two pages, but two cards are expected: not everyone whom the search
  // names belongs in this list.
  await expect(card('')).toHaveCount(2);
});

test('An exhibitor who was published meanwhile is there when the list is opened again', async ({ app, backend, page }) => {
  const exhibitor = (name: string) => page.getByRole('button', { name, exact: true });
  const publish = (isPublished: boolean) => backend.control('change', { kind: 'exhibitor', id: 'exhibitor1', fields: { isPublished } });
  // Has to happen before the list is first opened, so that the page starts out without Halvoro.
  await publish(false);
  await page.clock.install();
  await app.signIn('ben');
  await app.open('/#/org/expo/vendor/exibitors');
  await expect(exhibitor('Bollardine')).toBeVisible();
  await expect(exhibitor('Halvoro')).toHaveCount(0);
  await publish(true);
  await exhibitor('Bollardine').click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Bollardine');
  // A minute passes at once on the page's clock, so the list that is opened again is no longer a
  // fresh one.
  await page.clock.fastForward(60_000);
  await page.goBack();
  await expect(exhibitor('Halvoro')).toBeVisible();
});
