// The part of `npm run bench` that chooses marks: those of a catalogue in its filters, and those of a product in its form. As in
// bench-programme.mjs, no element is queried by Playwright during a measurement.

/** Nearly all marks, many, and few. */
const queries = ['e', 'wheels', 'wheels tampere'];

/** Returns the worst times in milliseconds for a page that is opening the products. */
export async function measureMarkFilter(page) {
  const filters = page.getByRole('button', { name: 'Filters', exact: true });
  const tree = page.locator('kiv-tag-lib-mark-branch-select');
  await filters.waitFor();
  if (!(await tree.isVisible())) await filters.click();
  await tree.getByRole('button', { name: 'Vehicles' }).click();
  await page.waitForTimeout(2000);
  const branch = tree.getByRole('button', { name: 'Bikes and trailers' });
  const open = await time(page, branch, 'click', 'kiv-tag-lib-mark-branch-select button[title="Bike trailers"]', () =>
    branch.press('Enter'),
  );
  return { open, search: await search(page, tree.getByRole('searchbox'), 'kiv-tag-lib-mark-branch-select mark') };
}

/** Returns the worst times in milliseconds for a page that is opening the widgets. */
export async function measureMarkForm(page) {
  await page.getByRole('button', { name: 'Edit a product' }).click();
  const panel = page.getByRole('dialog').getByRole('button', { name: /^Select product tags/ });
  await panel.waitFor();
  // Without a graphics card, the blur behind a dialog is slow.
  await page.locator('.cdk-overlay-backdrop').evaluateAll((all) => all.forEach(({ style }) => (style.backdropFilter = 'none')));
  await page.waitForTimeout(2000);
  const open = await time(page, panel, 'keydown', '[role=dialog] [role=treeitem]', () => panel.press('Enter'));
  const field = page.getByRole('dialog').locator('form-generic-leaf-select').getByRole('searchbox');
  return { open, search: await search(page, field, '[role=dialog] [role=treeitem] mark') };
}

async function search(page, field, mark) {
  const times = [];
  for (const query of queries) {
    await field.fill('');
    await page.waitForTimeout(1000);
    times.push(await time(page, field, 'input', mark, () => page.keyboard.insertText(query)));
  }
  return Math.max(...times);
}

/** From an event of an element to the end of the first frame in which the page has what is waited for. */
async function time(page, element, type, selector, act) {
  const watch = await element.evaluateHandle(
    (target, [type, selector]) => {
      const time = async () => {
        if (document.querySelector(selector)) throw new Error(`"${selector}" shows already.`);
        const { timeStamp } = await new Promise((resolve) => target.addEventListener(type, resolve, { once: true }));
        do {
          if (performance.now() - timeStamp > 10_000) throw new Error(`"${selector}" does not show.`);
          await new Promise(requestAnimationFrame);
        } while (!document.querySelector(selector));
        await new Promise((resolve) => setTimeout(resolve));
        return performance.now() - timeStamp;
      };
      return { time: time() };
    },
    [type, selector],
  );
  await act();
  return watch.evaluate(({ time }) => time);
}
