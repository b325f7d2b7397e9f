/*
 * Checks the accessibility of the widget page in two views, with its help switched on.
 */
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

const views = {
  'on a desktop in light colours': { colorScheme: 'light' },
  'on a phone in dark colours': { ...phone, colorScheme: 'dark' },
} as const;

for (const [name, view] of Object.entries(views))
  test.describe(name, () => {
    test.use(view);

    test('every widget can be read and operated by everybody', async ({ app }) => {
      await app.open('/#/ngx-debug/widgets');
      const help = app.page.getByRole('switch', { name: 'Help' });
      await help.click();
      await expect(help).toBeChecked();
      // Waits until nothing is loading any more, so that the check sees the finished widgets
      // instead of their placeholders.
      await expect(app.page.getByText(/Loading/)).toHaveCount(0);
      expect(await violations(app.page)).toEqual([]);
    });
  });
