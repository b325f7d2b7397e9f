/*
 * These tests use the geographic map with a simulated position and with parts of it failing to
 * load. Routes are blocked before the map opens and released later, to see that it recovers
 * without a reload of the page. The last group moves the visitor about and measures where the
 * position appears in the window, which tells whether the map still follows.
 */
import { type MapFeatureJson, mapSearchApi } from '../../src/repositories/map/map.api';
import { expect, phone, test } from '../fixtures';

test('somebody who stands at a shared stand finds it on the geographic map, and chooses an exhibitor', async ({ app, page, context }) => {
  await app.signIn('anna');
  const style = '**/sample/map-style.json';
  await page.route(style, (route) => route.abort());
  // The search is answered while the map opens, so the wait for it has to begin before that. Its
  // result is read further below.
  const found = page.waitForResponse(`**${mapSearchApi.search.url}`);
  await app.open('/#/org/expo/map/site');
  await page.getByRole('heading', { name: 'Getting here' }).waitFor();
  await expect(page.getByText('The map could not be loaded. Check your connection, and try again.')).toBeVisible();

  await context.setOffline(true);
  // The style is released while the browser is offline, so an attempt that the return of the
  // connection sets off can succeed. No button is pressed for it.
  await page.unroute(style);
  await context.setOffline(false);
  const { mapFeatures }: { mapFeatures: readonly MapFeatureJson[] } = await (await found).json();
  // A stand shared by three exhibitors is needed, so that a click on it opens a choice instead of
  // leading straight to one of them.
  const { center } = mapFeatures.find(({ vendors }) => vendors?.length === 3)!;
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ longitude: center.x, latitude: center.y });
  await page.getByRole('button', { name: 'Show my position' }).click();

  const position = page.getByRole('img', { name: 'Your position' });
  const choice = page.getByRole('dialog').getByRole('button', { name: 'Tessavo' });
  // Each attempt measures the position again, because the map may have moved since the last one,
  // and clicks its centre. The short timeout inside leaves room for further attempts.
  await expect(async () => {
    const { x, y, width, height } = (await position.boundingBox())!;
    await page.mouse.click(x + width / 2, y + height / 2);
    await expect(choice).toBeVisible({ timeout: 5_000 });
  }).toPass(); // the stands are drawn after the position
  await choice.click();
  await expect(page.getByRole('heading', { name: 'Tessavo' })).toBeVisible();

  // The map shows the way to the stand for as long as that is selected.
  await expect(page.getByRole('button', { name: 'Center the map on my position' })).toBeVisible();
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Hide my position' })).toBeVisible();
});

test('says so when the part that draws the map does not load, and draws it the next time', async ({ app, page }) => {
  await app.signIn('anna');
  const worker = /maplibre-gl-worker/;
  // The request succeeds but brings an empty body of a type that is no script, so this failure
  // differs from a lost connection.
  await page.route(worker, (route) => route.fulfill({ contentType: 'application/octet-stream', body: '' }));
  await app.open('/#/org/expo/map/site');
  await page.getByRole('heading', { name: 'Getting here' }).waitFor();
  await expect(page.getByText('The map could not be loaded. Check your connection, and try again.')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();

  await page.unroute(worker);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('region', { name: 'Getting here' })).toBeVisible();
  await expect(page.getByText('The map could not be loaded.')).toBeHidden();
});

for (const [device, options] of Object.entries({ desktop: { viewport: { width: 1440, height: 900 } }, phone }))
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('the map follows a visitor on the way to a stand, until they move it themselves', async ({ app, page, context }) => {
      const stand = { longitude: 8.7522, latitude: 53.10624 };
      /** Metres south of the stand. */
      const walkTo = (metres: number) => context.setGeolocation({ ...stand, latitude: stand.latitude - metres / 111_132 });
      const position = page.getByRole('img', { name: 'Your position' });
      const button = (name: string) => page.getByRole('button', { name, exact: true });
      /** How far down the window the position is. */
      const height = async () => {
        // Gives 0 at the top of the window and 1 at the bottom: a position at 630 of 900 pixels
        // gives 0.7. Above 0.6, there is room for the stand ahead.
        const { y } = (await position.boundingBox())!;
        return y / page.viewportSize()!.height;
      };
      await context.grantPermissions(['geolocation']);
      await walkTo(150);
      await app.signIn('anna');
      await app.open('/#/org/expo/map/site?map=features!booth-Y2_flyTo!booth-Y2!1');

      await button('Show my position').click();
      await expect(position).toBeInViewport();
      await expect.poll(height).toBeGreaterThan(0.6); // the stand is above
      await walkTo(400);
      await expect.poll(height).toBeGreaterThan(0.6);
      await expect(position).toBeInViewport();

      // Dragging the map by hand has to end the following, which the button's return to its first
      // name shows.
      await page.mouse.move(300, 300);
      await page.mouse.down();
      await page.mouse.move(300, 360, { steps: 3 });
      await page.mouse.up();
      await expect(button('Show my position')).toBeVisible();
      // Such a long way would keep the position in view only if the map still followed, so its
      // absence proves that it stays where it was put.
      await walkTo(3000);
      await expect(position).not.toBeInViewport();
      await button('Show my position').click();
      await expect(position).toBeInViewport();

      await button('Center the map on my position').click();
      await expect.poll(height).toBeLessThan(0.6);
      await walkTo(-3000);
      await expect.poll(height).toBeLessThan(0.6);
      await expect(position).toBeInViewport();
      // A test browser has no compass, so the event that one would send is made by hand.
      await page.evaluate(() => dispatchEvent(Object.assign(new Event('deviceorientation'), { absolute: true, alpha: 300 })));
      await button('Turn the map with me').click();
      await expect(button('Compass')).toBeVisible();
      // Hiding the position has to end the turning as well, so both the compass and the mark must
      // go.
      await button('Hide my position').click();
      await expect(button('Compass')).toBeHidden();
      await expect(position).toBeHidden();
    });
  });
