/// <reference lib="dom" />
import { answersShown, expect, pendingRequests, test } from '../fixtures';
import { screens } from '../screens';

/** These tables have rows. */
const named = ['lecture/list', 'room/rooms', 'room/formats', 'vendor/list', 'product/list', 'pages', 'vendor/settings'];

test('every record has its name in the tables of the console, also when the event has got other languages', async ({
  app,
  backend,
  page,
}) => {
  const loading = pendingRequests(page);
  await app.signIn('olga');
  await backend.control('change', { kind: 'event', id: 'expo', fields: { locales: ['FR_FR', 'PT_PT'] } });
  const table = page.locator('mv-admin-table');
  for (const { address, title, only } of screens['olga']!) {
    if (!address.startsWith('/org/expo/admin/') || only || address.endsWith('/ticketing/list')) continue; // tickets need no name
    await app.openScreen(address);
    await expect(page.locator('h1'), address).toHaveText([title]);
    // Without this wait a table that has not loaded yet would have no nameless rows and pass. The
    // slash makes the whole last part of the address count.
    if (named.some((list) => address.endsWith(`/${list}`))) await table.locator('tbody td.title').first().waitFor();
    await answersShown(page, loading);
    await expect(page.locator('.mv-bone:visible, table[aria-busy="true"]'), address).toHaveCount(0);
    // Evaluates the rows present at this moment and does not retry, which is why the waits come
    // first.
    const nameless = await table.locator('tbody tr:has(.title)').evaluateAll((rows) =>
      rows
        .filter((row) => {
          const title = row.querySelector('td.title')!;
          // Where names are typed in the table, its buttons say whose they are.
          const isNamed = title.querySelector('input') || title.textContent!.replace('⚠️', '').trim();
          const buttons = [...row.querySelectorAll('[aria-label]')].map((it) => it.getAttribute('aria-label')!);
          // A missing name leaves a bare "Delete" after trimming, or two spaces in a row where it
          // stood in the middle, as in "Move  up". "Delete Hall" passes.
          return !isNamed || buttons.some((it) => /^(Delete|Select|Move (up|down))$|  /.test(it.trim()));
        })
        .map((row) => row.textContent),
    );
    // A soft expectation lets the loop go on, so one run reports the nameless rows of all screens.
    expect.soft(nameless, address).toEqual([]);
  }
});
