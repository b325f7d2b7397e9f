// The part of `npm run bench` that opens the tables of the console, and uses one whose 2,000 rows are all in memory. As in bench-programme.mjs,
// no element is queried by Playwright during a measurement.
import { longestBlock } from './bench-programme.mjs';

const tables = {
  people: 'people/list',
  speakers: 'people/speakers',
  sessions: 'lecture/list',
  exhibitors: 'vendor/list',
  products: 'product/list',
  bookings: 'booking/list',
  tickets: 'ticketing/list',
};

const rows = 'mv-admin-table:first-of-type tbody tr';

/** Opens one table after the other. Returns for each the milliseconds until its first rows show, and the longest block meanwhile and soon after. */
export async function measureConsole(page) {
  await page.getByRole('heading', { level: 1 }).waitFor();
  await page.waitForTimeout(3000);
  const figures = [];
  for (const [name, path] of Object.entries(tables)) {
    let shown;
    const block = await longestBlock(page, async () => {
      shown = await page.evaluate(openTable, `/#/org/expo/admin/${path}`);
      await page.waitForTimeout(1500);
    });
    figures.push({ name, shown, block });
  }
  return figures;
}

/** Runs in the page. Returns the time until the first frame with rows of a new table. */
async function openTable(address) {
  const [start, before] = [performance.now(), document.querySelector('mv-admin-table')];
  const table = () => document.querySelector('mv-admin-table');
  location.assign(address);
  do {
    if (performance.now() - start > 30_000) throw new Error(`There are no rows at ${address}.`);
    await new Promise(requestAnimationFrame);
  } while (table() === before || !table()?.querySelector('tbody:not(.bones) tr'));
  await new Promise((resolve) => setTimeout(resolve));
  return performance.now() - start;
}

/** Returns the worst times in milliseconds to sort and to filter all rows, and to draw another page of 50, for a page that opens the table. */
export async function measureTable(page) {
  const table = page.locator('mv-admin-table').first();
  await table.locator('tbody tr').nth(49).waitFor();
  await page.waitForTimeout(2000);

  const press = (name) => time(page, 'click', () => table.getByRole('button', { name, exact: true }).click());
  const [draw, sort] = [[], []];
  for (const button of ['Next page', 'Next page', 'Previous page']) draw.push(await press(button));
  for (const column of ['Name', 'Name', 'E-mail', 'Price']) sort.push(await press(column));
  const filter = [];
  const field = table.getByRole('textbox', { name: 'Filter by Name' });
  for (const text of ['a', 'renner', 'mei sol']) {
    await field.fill('');
    await page.waitForTimeout(1500); // after a pause, the field applies a text without delay
    filter.push(await time(page, 'input', () => page.keyboard.insertText(text)));
  }
  return { draw: Math.max(...draw), sort: Math.max(...sort), filter: Math.max(...filter) };
}

/** From an event to the end of the first frame in which the table has other rows. */
async function time(page, type, act) {
  await page.waitForTimeout(500);
  const watch = await page.evaluateHandle(
    ([type, rows]) => {
      const textOf = () => [...document.querySelectorAll(rows)].map((row) => row.textContent).join();
      const before = textOf();
      const time = async () => {
        const { timeStamp } = await new Promise((resolve) => addEventListener(type, resolve, { once: true, capture: true }));
        do {
          if (performance.now() - timeStamp > 10_000) throw new Error('The rows did not change.');
          await new Promise(requestAnimationFrame);
        } while (textOf() === before);
        await new Promise((resolve) => setTimeout(resolve));
        return performance.now() - timeStamp;
      };
      return { time: time() };
    },
    [type, rows],
  );
  await act();
  return watch.evaluate(({ time }) => time);
}
