/*
 * Checks the table of sessions on a phone: its link between sideways scrolling and the selected
 * day, the way to a session and back, its filters and its use of a low window. All tests share the
 * phone's options and sign in beforehand, then open the table themselves. Positions are polled, as
 * the table may still be scrolling when a step is done.
 */
import { expect, phone, test } from '../fixtures';

test.use(phone);
test.beforeEach(({ app }) => app.signIn('anna'));

test('leads a phone through the days, and from a session to its page and back', async ({ app, page }) => {
  const table = page.getByRole('group', { name: 'Sessions' });
  const days = page.getByRole('group', { name: 'Days' }).getByRole('button');
  const shownDay = page.getByRole('group', { name: 'Days' }).getByRole('button', { pressed: true });
  const left = () => table.evaluate(({ scrollLeft }) => scrollLeft);
  await app.open('/#/m/org/expo/program/table');
  await expect(table.getByRole('button').first()).toBeVisible();
  await expect.poll(left).toBeGreaterThan(0); // it begins at what is on now
  // Taken once the table has moved to the present, so that the selected day is today's and not the
  // one it started with.
  const today = await shownDay.innerText();

  // A picked day begins at the left edge, and scrolling on selects the next.
  await days.first().tap();
  await expect.poll(left).toBe(0);
  await expect(shownDay).not.toHaveText(today);
  // The browser stops at the right end however large the step, so this selects the last of the
  // three days.
  await table.evaluate((element) => element.scrollBy(element.scrollWidth, 0));
  await expect(shownDay).toHaveText(await days.nth(2).innerText());
  // Moves sideways only: keeping scrollTop leaves the height at which the user was reading.
  await table.evaluate((element) => element.scrollTo(0, element.scrollTop));
  await expect(shownDay).toHaveText(await days.first().innerText());

  const session = table.getByRole('button', { name: /^Who owns the last hundred metres/ });
  await days.nth(2).tap();
  await session.tap();
  const details = page.getByRole('region', { name: 'Who owns the last hundred metres?' });
  await expect(details).toBeFocused();
  // Remembered with the details open, just before leaving. Coming back must restore exactly this
  // offset, though with the details closed.
  const place = await left();
  await details.getByRole('button', { name: 'Open session' }).tap();
  await page.waitForURL(/program\/lecture/);
  await page.goBack();
  await expect.poll(left).toBe(place);
  await expect(details).toBeHidden();
});

test('takes no space for days whose sessions are filtered away', async ({ app, page }) => {
  const days = page.getByRole('group', { name: 'Days' }).getByTitle(/day/);
  await app.open('/#/m/org/expo/program/table');
  await expect(days).toHaveCount(3);
  await page.getByRole('button', { name: 'Filters', exact: true }).tap();
  // The two filters together leave a single session, so two of the three days have to disappear
  // with their columns.
  await page.getByRole('checkbox', { name: 'Keynote' }).tap();
  await page.getByRole('checkbox', { name: 'Cold chain' }).tap();
  await page.getByRole('button', { name: 'Show sessions' }).tap();
  await expect(days).toHaveCount(1);
  await expect(page.getByRole('group', { name: 'Sessions' }).getByRole('button')).toHaveCount(1);
});

test('has the whole height of a low window, as of a zoomed one, and shows details over itself', async ({ app, page }) => {
  // This is what remains of a window of 1280 by 1024 at a zoom of 400 %: 1280 / 4 = 320 and 1024 /
  // 4 = 256.
  await page.setViewportSize({ width: 320, height: 256 });
  await app.open('/#/m/org/expo/program/table');
  const table = page.getByRole('group', { name: 'Sessions' });
  await table.getByRole('button').first().press('Enter');
  // A ratio of 1 asks for the whole button, not just an edge of it.
  await expect(page.getByRole('button', { name: 'Open session' })).toBeInViewport({ ratio: 1 });
  // Measured while the details are open: more than 180 of 256 pixels leaves under 76 for
  // everything else, so the details have to lie over the table instead of shrinking it.
  expect((await table.boundingBox())!.height).toBeGreaterThan(180);
});
