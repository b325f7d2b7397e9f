/*
 * Clicks on the drawn plan by position, since booths and logos are not elements that a role could
 * find, and checks the message that replaces a plan that fails to load.
 */
import { expect, test } from '../fixtures';

test.use({ contextOptions: { reducedMotion: 'reduce' } });

test('the logos of a shared booth open their exhibitors, and a click beside the booths closes the panel', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/map/hall1?map=flyTo!booth-B11!1');
  const plan = page.getByRole('application', { name: 'Hall 1' });
  const { width, height } = (await plan.boundingBox())!;

  // The booth is in the middle. Until its logos are there, a click asks which exhibitor is meant.
  await expect(async () => {
    // Closes what an earlier try may have opened, so that each try clicks on the bare plan.
    await page.keyboard.press('Escape');
    await plan.click({ position: { x: width / 2 + 60, y: height / 2 } });
    await expect(page.getByRole('heading', { name: 'Hushwheel' })).toBeVisible({ timeout: 5000 });
  }).toPass();

  // Near the right edge, 5 pixels in, and so far from the booth in the middle.
  await plan.click({ position: { x: width - 5, y: height - 100 } });
  await expect(page.getByRole('heading', { name: 'Hushwheel' })).toBeHidden();
});

test('a plan that cannot be drawn says so', async ({ app, backend, page }) => {
  // Changed before the map is opened, so that the plan is read with this type from the start.
  await backend.control('change', { kind: 'mapLayer', id: 'hall1', fields: { layerType: 'TILE' } });
  await app.signIn('anna');
  await app.open('/#/org/expo/map/hall1');
  await page.getByText('The map could not be loaded.').waitFor();
});
