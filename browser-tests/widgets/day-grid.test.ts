import type { Locator } from '@playwright/test';
import { violations } from '../accessibility';
import { type App, expect, middleOf, moveFingers, phone, test } from '../fixtures';

/** Today is 17 June. The first month takes single days, the second also several in a row. */
async function months(app: App): Promise<[Locator, Locator]> {
  await app.openWidgets('Days to choose');
  const month = app.page.getByRole('grid', { name: 'June 2026' });
  await expect(month).toHaveCount(2);
  return [month.first(), month.last()];
}

test('takes days that are drawn with the mouse or the keyboard, also into the next month', async ({ app, page }) => {
  const [, month] = await months(app);
  const day = (name: string) => month.getByRole('button', { name });
  await day('29 Jun 2026: Make').hover();
  await page.mouse.down();
  await day('2 Jul 2026').hover();
  await page.mouse.up();
  await expect(day('30 Jun 2026: Remove')).toBeVisible();
  await day('1 Jul 2026: Remove').click();
  await expect(day('30 Jun 2026: Make')).toBeVisible();
  expect(await violations(page)).toEqual([]);

  await day('30 Jun 2026').focus();
  await page.keyboard.press('Shift+ArrowRight');
  await page.keyboard.press('Shift+ArrowRight');
  const next = page.getByRole('grid', { name: 'July 2026' });
  await expect(next.getByRole('button', { name: '30 Jun – 2 Jul 2026: Make suggestion' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(next.getByRole('button', { name: '1 Jul 2026: Remove suggestion' })).toBeVisible();
  await expect(next.getByRole('button', { name: '2 Jul 2026: Remove suggestion' })).toBeFocused();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('takes days that are drawn with a finger, and scrolls where only single ones can be chosen', async ({ app, page }) => {
    const [single, several] = await months(app);
    const day = (month: Locator, name: string) => month.getByRole('button', { name });
    const swipe = async (from: Locator, to: Locator) => {
      await from.scrollIntoViewIfNeeded();
      const start = (await from.boundingBox())!;
      expect(Math.min(start.width, start.height)).toBeGreaterThanOrEqual(44);
      await moveFingers(page, [await middleOf(from), await middleOf(to)]);
      return start.y;
    };

    const top = async (it: Locator) => (await it.boundingBox())!.y;

    const friday = day(single, '10 Jul 2026');
    const before = await swipe(friday, day(single, '19 Jun 2026'));
    await expect.poll(() => top(friday)).toBeLessThan(before);
    await expect(day(single, 'Remove suggestion')).toHaveCount(1);
    await day(single, '30 Jun 2026').tap();
    await expect(day(single, '30 Jun 2026, you have something planned: Remove suggestion')).toBeVisible();

    const last = day(several, '10 Jul 2026');
    const still = await swipe(last, day(several, '27 Jun 2026'));
    await expect(day(several, '1 Jul 2026: Remove')).toBeVisible();
    expect(await top(last)).toBe(still);
    await day(several, '1 Jul 2026: Remove').tap();
    await expect(day(several, '1 Jul 2026: Make')).toBeVisible();
  });
});
