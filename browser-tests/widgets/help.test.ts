import { expect, test } from '../fixtures';

test('shows help boxes with their video, and tries again when one could not be loaded', async ({ app, backend }) => {
  const { page } = app;
  await backend.control('fail', { path: '/api/help-boxes', status: 500, times: 3 });
  await app.openWidgets('Help');
  await page.getByRole('switch', { name: 'Beta features' }).click();
  await page.getByRole('switch', { name: 'Help', exact: true }).click();
  await expect(page.getByText('With these tags you sort')).toBeVisible();

  const box = page.locator('kiv-help-lib-org-admin-help-box').first();
  await box.getByRole('button', { name: 'Try again' }).click();
  await expect(box.getByRole('link', { name: 'guide to tags' })).toHaveAttribute('href', 'https://guide.mivora.test/tags');
  await box.frameLocator('iframe').getByRole('checkbox', { name: 'Play' }).check();
});
