/*
 * Follows two places to what can be done with them: that of a meeting is copied, and the room of a
 * session leads to a map search for its coordinates.
 */
import { expect, test } from '../fixtures';

test('The place of a meeting is copied, and that of a room outdoors opens in a map', async ({ app, context, page }) => {
  // Set on the context, since a route of this page would not cover the popup.
  await context.route(/google\.com/, (route) => route.fulfill({ body: 'A map' }));
  await app.signIn('anna');
  await app.open('/#/agenda/event/meeting0');
  const place = page.getByRole('button', { name: 'Hall 3, gate 7' });
  await place.click();
  await page.getByRole('menu', { name: 'Hall 3, gate 7' }).getByRole('menuitem', { name: 'Copy' }).click();
  await expect(page.getByText('Location copied')).toBeVisible();
  await expect(place).toBeFocused();

  await app.open('/#/org/expo/program/lecture/session20');
  await page.getByRole('main').getByRole('button', { name: 'Test Yard' }).click();
  // Waits from before the click, or a popup that opens quickly would be missed.
  const map = page.waitForEvent('popup');
  await page.getByRole('menuitem', { name: 'Guide me there' }).click();
  await expect(await map).toHaveURL('https://www.google.com/maps/search/?api=1&query=53.5413,9.9841');
});
