/*
 * Checks a catalogue's product list in the browser: narrowing it by words, category and first
 * letter, and reading it page by page through an outage of the backend. The loop declares the
 * first test twice, once per device, with extra clicks on the phone, where the search and the
 * filters lie behind buttons. The second test runs once and turns the sample backend off and on
 * between its steps, so it depends on what the page has already read by then.
 */
import { violations } from '../accessibility';
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

const address = '/#/org/expo/products/innovations';

for (const device of ['desktop', 'phone'] as const)
  test.describe(`The products of a catalogue on a ${device}`, () => {
    const isPhone = device === 'phone';
    // Options set inside the describe callback hold for this group alone, so the desktop's group
    // keeps the defaults.
    if (isPhone) test.use(phone);

    test('are found by words, category and first letter, and the search is as it was left', async ({ app, page }) => {
      const product = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
      // On a desktop this yields false instead of a promise, and awaiting it does nothing.
      const openFilters = () => isPhone && page.getByRole('button', { name: 'Filters' }).click();
      await app.signIn('anna');
      await app.open(address);
      await expect(product('Back door atlas')).toBeVisible();

      if (isPhone) await page.getByRole('button', { name: 'Search', exact: true }).click();
      await page.getByRole('combobox', { name: 'Search by name' }).fill('batt');
      // The product was visible before, so its absence shows that the list has answered to the
      // words, and the marks below belong to the new result.
      await expect(product('Back door atlas')).toHaveCount(0);
      await expect(page.locator('mv-directory-list mark', { hasText: 'Batt' }).first()).toBeVisible();
      expect(await violations(page)).toEqual([]);
      await page.getByRole('button', { name: 'Category Batteries' }).click();
      const path = page.locator('kiv-tag-lib-mark-breadcrumbs');
      await expect(path).toHaveText(/Energy.*Batteries/);

      await path.getByRole('button', { name: 'Energy' }).click();
      await openFilters();
      // The letter may be a button or a radio, depending on the layout. The combined locator takes
      // whichever is there, and the click would fail if both were.
      await page
        .getByRole('button', { name: 'W', exact: true })
        .or(page.getByRole('radio', { name: 'W', exact: true }))
        .click();
      if (isPhone) await page.getByRole('button', { name: 'Show results' }).click();
      await expect(product('Battery passport')).toHaveCount(0);
      await product('Wind for the quay').click();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Wind for the quay');
      await page.goBack();
      await expect(product('Wind for the quay')).toBeInViewport();
      await expect(path).toHaveText(/Energy/);
      // Battery passport belongs to the chosen category but not to the letter W, so its absence
      // shows that the letter outlived the way back too.
      await expect(product('Battery passport')).toHaveCount(0);
    });
  });

test('Products come page by page, and those that were seen can be read while the backend is away', async ({ app, backend, page }) => {
  const card = (name: string) => page.locator('kiv-product-lib-search-result-card').filter({ hasText: name });
  const pending = pendingRequests(page);
  await app.signIn('anna');
  await app.open(address);
  await card('Back door atlas').waitFor();
  const list = page.getByRole('region', { name: 'Products' });
  // One press of End reaches the end of what has been read so far, and the next page then makes
  // the list longer. The press is therefore repeated until the card is in view, with a short wait
  // per round.
  await expect(async () => {
    await list.press('End');
    await expect(card('Yard battery')).toBeInViewport({ timeout: 500 });
  }).toPass();
  await card('Yard battery').getByRole('button', { name: 'Favourite' }).click();
  // The star's request has to be answered before the backend goes away, or it would fail along
  // with the outage.
  await answersShown(page, pending);

  // The notice of the outage comes at any time.
  await page.addLocatorHandler(page.getByRole('button', { name: 'OK', exact: true }), (ok) => ok.click());
  await backend.control('away', { isAway: true });
  await card('Yard battery')
    .getByRole('button', { name: /^Yard battery/ })
    .click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Yard battery');
  await page.getByRole('main').getByRole('button', { name: 'Back' }).click(); // the browser's own would close the notice first
  await expect(card('Yard battery')).toBeInViewport();
  await page.getByRole('combobox', { name: 'Search by name' }).fill('trike');
  await expect(page.getByText('The list could not be loaded.')).toBeVisible();

  await backend.control('away', { isAway: false });
  // Nothing is pressed after the backend returns: the list has to recover from its error by itself
  // and still apply the words typed meanwhile.
  await expect(card('Market trike')).toBeVisible();
  await expect(page.locator('.mv-bone')).toHaveCount(0);
  await page.getByRole('switch', { name: 'Favourites' }).click();
  await expect(card('Yard battery')).toBeVisible();
  await expect(card('Market trike')).toHaveCount(0);
});
