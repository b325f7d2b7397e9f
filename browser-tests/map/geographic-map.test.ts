import { type MapFeatureJson, mapSearchApi } from '../../src/repositories/map/map.api';
import { expect, test } from '../fixtures';

test('somebody who stands at a shared stand finds it on the geographic map, and chooses an exhibitor', async ({ app, page, context }) => {
  await app.signIn('anna');
  const style = '**/sample/map-style.json';
  await page.route(style, (route) => route.abort());
  const found = page.waitForResponse(`**${mapSearchApi.search.url}`);
  await app.open('/#/org/expo/map/site');
  await page.getByRole('heading', { name: 'Getting here' }).waitFor();
  await expect(page.getByText('The map could not be loaded. Check your connection, and try again.')).toBeVisible();

  await page.unroute(style);
  await page.getByRole('button', { name: 'Try again' }).click();
  const { mapFeatures }: { mapFeatures: readonly MapFeatureJson[] } = await (await found).json();
  const { center } = mapFeatures.find(({ vendors }) => vendors?.length === 3)!;
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ longitude: center.x, latitude: center.y });
  await page.getByRole('button', { name: 'Show my position' }).click();

  const position = page.getByRole('img', { name: 'Your position' });
  const choice = page.getByRole('dialog').getByRole('button', { name: 'Tessavo' });
  await expect(async () => {
    const { x, y, width, height } = (await position.boundingBox())!;
    await page.mouse.click(x + width / 2, y + height / 2);
    await expect(choice).toBeVisible({ timeout: 1_000 });
  }).toPass(); // the stands are drawn after the position
  await choice.click();
  await expect(page.getByRole('heading', { name: 'Tessavo' })).toBeVisible();
});
