/*
 * Checks the layout of the widget page "Pages and columns" by measuring boxes and visibility, not
 * by looking at style classes. The window's width decides whether the side columns stand beside
 * the content or are folded away, so the tests set it themselves where it matters. The later tests
 * cover what moves: the column that opens over the content, the short head, and scrolling.
 */
import { expect, test, untilEvent } from '../fixtures';

test('the tab of the browser has the logo of the event', async ({ app }) => {
  await app.signIn('anna');
  await app.open('/');
  await expect(app.page.locator('link[rel=icon]')).toHaveAttribute('href', /pictures.*logo/);
});

test('columns have the widths of the design, and no content is wider than is good to read', async ({ app }) => {
  const { page } = app;
  await app.openWidgets('Pages and columns');
  const parts = ['[role=region][aria-label=Filters]', '[aria-label="Sessions between columns"] [role=listitem]', '[aria-label=Sponsors]'];
  // Rounded, as widths can be fractions of a pixel. A column that is not displayed measures 0, but
  // it must be in the document, or querySelector gives null and the evaluation throws.
  const widths = () =>
    page.evaluate((parts) => parts.map((part) => Math.round(document.querySelector(part)!.getBoundingClientRect().width)), parts);
  // Window first, then filters, content and sponsors. Up to 1440 they fill the window, as in 316 +
  // 887 + 237 = 1440. At 1920 they add up to 1836, so 84 pixels stay empty rather than widening
  // the content.
  for (const [window, ...columns] of [
    [1000, 0, 1000, 0],
    [1100, 284, 816, 0],
    [1280, 286, 807, 187],
    [1440, 316, 887, 237],
    [1920, 444, 1108, 284],
  ] as const) {
    await page.setViewportSize({ width: window, height: 900 });
    await expect.poll(widths).toEqual(columns);
  }
});

test('a column without room opens over the content, also from the keyboard', async ({ app }) => {
  const { page } = app;
  await page.setViewportSize({ width: 900, height: 900 });
  await app.openWidgets('Pages and columns');
  const button = page.getByRole('button', { name: 'Filters', exact: true });
  const column = page.getByRole('region', { name: 'Filters' });
  await expect(column).toBeHidden();

  await button.press('Enter');
  await expect(column).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(column.getByRole('button')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(column).toBeHidden();
  await expect(button).toBeFocused();

  await button.click();
  await page.mouse.click(700, (await column.boundingBox())!.y + 200); // outside the column
  await expect(column).toBeHidden();

  await button.click();
  await page.setViewportSize({ width: 1440, height: 900 });
  // This click only succeeds if nothing lies over the item, so it proves that the open column has
  // moved beside the content.
  await page.getByRole('listitem').filter({ hasText: 'Session 2' }).first().click(); // no longer covered
  await button.click();
  await expect(column).toBeHidden();
});

test('the head of a page shows in short while the head itself is out of sight', async ({ app }) => {
  const { page } = app;
  await app.openWidgets('Pages and columns');
  const button = page.getByRole('button', { name: 'Write a message' });
  const head = page.getByRole('heading', { name: 'Quayline' });
  await expect(button).toBeHidden();
  await page.getByRole('heading', { name: 'People and work' }).first().scrollIntoViewIfNeeded();
  await expect(head).not.toBeInViewport();
  await expect(button).toBeInViewport();
  await head.scrollIntoViewIfNeeded();
  await expect(button).toBeHidden();
});

test('a long list scrolls with its page, wherever the pointer is, and the columns stay', async ({ app }) => {
  const { page } = app;
  await app.openWidgets('Pages and columns');
  const filters = page.getByRole('heading', { name: 'Filters' });
  // The pointer stays over the filters, so the wheel turns there and not over the list.
  await filters.hover();
  const before = await filters.boundingBox();
  const session = page.getByText('Session 40', { exact: true });
  // One turn of 400 pixels per attempt. The short timeout inside lets the next turn follow soon
  // when Session 40 is not reached yet.
  await expect(async () => {
    await untilEvent(page, 'scrollend', () => page.mouse.wheel(0, 400));
    await expect(session).toBeInViewport({ timeout: 100 });
  }).toPass();
  expect(await filters.boundingBox()).toEqual(before);
});
