/*
 * Tabs through a table that renders only part of its sessions, and checks that each next one is
 * rendered, focused and uncovered in time order.
 */
import { violations } from '../accessibility';
import { expect, test } from '../fixtures';

test('a large table shows a keyboard user each session, also those that were not in the page', async ({ app, page }) => {
  await app.openWidgets('Large tables');
  const table = page.getByRole('group', { name: 'Sessions by room and time' });
  await expect(table.getByRole('button').first()).toBeVisible();
  expect(await violations(page)).toEqual([]);

  await table.focus();
  // 40 rooms, each with a session after 8 o'clock and the next after 9.
  for (let i = 0; i < 41; i++) {
    await page.keyboard.press('Tab');
    const session = page.locator(':focus');
    // Step 0 expects 8 o'clock in Room 1, step 39 Room 40, and step 40 is back in Room 1 at 9.
    await expect(session).toHaveText(new RegExp(`Tue 0${i < 40 ? 8 : 9}:\\d\\d, Room ${(i % 40) + 1}\\s*$`));
    // Tests two opposite corners, 2 px inside. A point outside the window yields null, which no
    // element contains.
    const isClear = await session.evaluate((element) => {
      const { left, top, right, bottom } = element.getBoundingClientRect();
      return [
        [left + 2, top + 2],
        [right - 2, bottom - 2],
      ].every(([x, y]) => element.contains(document.elementFromPoint(x!, y!)));
    });
    expect(isClear, 'is in full view').toBe(true);
  }
});
