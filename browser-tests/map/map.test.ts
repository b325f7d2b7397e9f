/*
 * Takes the venue map through two visits: one that searches, marks and changes floors, and one by
 * keyboard that checks what is read out. In the first, the panel of the found booth has to survive
 * a change of floor and a reload, leave with the main map, and return with one step back. Each
 * step builds on the state that the previous one left in the page and its history.
 */
import { expect, test } from '../fixtures';

test.use({ contextOptions: { reducedMotion: 'reduce' } });

test('a visitor finds a booth, marks it, looks at the other floor, and returns to the main map', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/map/ground');
  const field = page.getByRole('combobox', { name: 'Find exhibitors' });
  await field.fill('dockh');
  await page.getByRole('button', { name: 'Dockhollow' }).click();
  const panel = page.getByRole('region', { name: 'Dockhollow' });
  await panel.getByRole('button', { name: 'Favourite' }).click();
  await expect(panel.getByRole('button', { name: 'Favourite' })).toHaveAttribute('aria-pressed', 'true');
  await expect(page).toHaveURL(/flyTo!booth-C14/);
  // Kept for the comparison below: a second request for the same booth has to change the address
  // although both match flyTo!booth-C14.
  const first = page.url();

  // The same place again is a new request to the camera.
  await panel.getByRole('button', { name: /Booth Number/ }).click();
  await expect(page).not.toHaveURL(first);
  await expect(page).toHaveURL(/flyTo!booth-C14/);

  await page.getByRole('button', { name: 'Upper floor' }).click();
  await expect(page.getByRole('application', { name: 'Upper floor' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('application', { name: 'Upper floor' })).toBeVisible();
  await expect(panel).toBeVisible();

  await page.getByRole('button', { name: 'Main Map' }).click();
  await expect(page.getByRole('application', { name: 'Ground floor' })).toBeVisible();
  await expect(panel).toBeHidden();
  // A single step back has to restore both the panel and the upper floor, so the way to the main
  // map may take up just one entry of the history.
  await page.goBack();
  await expect(panel).toBeVisible();
  await expect(page.getByRole('application', { name: 'Upper floor' })).toBeVisible();

  await page.getByRole('button', { name: 'Ground floor' }).press('Enter');
  await expect(page.getByRole('application', { name: 'Ground floor' })).toBeVisible(); // menus close when the map changes
  await page.getByRole('button', { name: 'Places on this map' }).press('Enter');
  await page.getByRole('menuitem', { name: 'Getting here' }).press('Enter');
  await expect(page.getByRole('heading', { name: 'Getting here' })).toBeVisible();
});

test('the map and what is found on it are said', async ({ app, keyboard, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  await keyboard.use(page.getByRole('link', { name: 'Venue map' }));
  await keyboard.hears('Ground floor');
  const field = page.getByRole('combobox', { name: 'Find exhibitors' });
  await expect(field).toBeFocused();
  // Typed at the page and not filled into the field, so the letters arrive there just because the
  // field has the focus.
  await page.keyboard.type('frost');
  await page.getByRole('button', { name: 'Frostquill' }).waitFor();
  await keyboard.press('Enter');
  await keyboard.hears('Frostquill, ');
});
