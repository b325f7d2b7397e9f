/*
 * Plans a meeting from a chat twice, once with touch on a phone and once with arrow keys and
 * Enter, and proposes five days for a vote. Both runs share all steps except how a day is pressed,
 * so the calendar grid has to give the same five options either way.
 */
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

for (const isPhone of [false, true]) {
  test.describe(isPhone ? 'on a phone' : 'by keyboard', () => {
    test.use(isPhone ? phone : {});

    test('five days are proposed by pressing them, all at one time', async ({ app, page }) => {
      const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
      await app.signIn('anna');
      await app.open('/#/inbox/chat/PAIR-anna-ben');
      if (isPhone) await press('Add to the chat');
      await press('Plan a meeting');
      await page.getByLabel('Subject').fill('Dinner at the quay');
      await page.getByRole('switch', { name: 'vote' }).click();
      await press('Propose times');

      // The leading comma keeps a day from matching inside a longer number: `, 3 Jul ` does not
      // fit a name with `, 23 Jul `.
      const day = (name: string) => page.getByRole('grid').getByRole('button', { name: `, ${name} ` });
      // Each key leads from the day before it, so the order counts: from 17 Jun right to 18 and
      // 19, down a week to 26 Jun and 3 Jul, then right to 4 Jul.
      const steps = { '18 Jun': 'ArrowRight', '19 Jun': 'ArrowRight', '26 Jun': 'ArrowDown', '3 Jul': 'ArrowDown', '4 Jul': 'ArrowRight' };
      if (!isPhone) await day('17 Jun').focus();
      for (const [name, key] of Object.entries(steps)) {
        if (isPhone) await day(name).click();
        else {
          await page.keyboard.press(key);
          await expect(day(name)).toBeFocused();
          await page.keyboard.press('Enter');
        }
      }
      const options = page.locator('kiv-period-collection-editor').getByRole('region');
      await expect(options).toHaveCount(5);
      await page.getByLabel('Start time').filter({ visible: true }).fill('19:00');
      await press('Apply times to other days');
      await expect(options.getByRole('heading', { name: /7:00 PM|7:00 – 7:30 PM/ })).toHaveCount(5);
      await expect(options.getByText(/You (do not )?seem to have time|You have \d+ appointment/)).toHaveCount(5);
      expect(await violations(page)).toEqual([]);

      await press('Save');
      await expect(page.getByRole('list', { name: 'Times to vote on' }).getByRole('listitem')).toHaveCount(5);
    });
  });
}
