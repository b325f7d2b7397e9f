/*
 * Plays through the map on a phone-sized touch screen: search, the panel of the hit, its expanded
 * details and the ways to close it. The first test closes the panel by a swipe, the second follows
 * the history through the profile of a staff member, and the third measures whether a low window
 * leaves room for the plan. In each, the search field and the panel mirror the same choice, so
 * closing the one also empties the other where that is checked.
 */
import { violations } from '../accessibility';
import { expect, middleOf, phone, swipe, test } from '../fixtures';

test.use(phone);

test('on a phone, the panel of an exhibitor that was searched for expands and closes by a swipe', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/m/org/expo/map/hall1');
  const field = page.getByRole('combobox', { name: 'Find exhibitors' });
  await field.fill('lantern');
  await expect(page.getByRole('button', { name: 'Lanternway' })).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await field.press('Enter');

  const panel = page.getByRole('region', { name: 'Lanternway' });
  const handle = panel.getByRole('button', { name: 'Details' });
  const profile = panel.getByRole('heading', { name: 'Contact' });
  await swipe(page, 0, -150, await middleOf(handle));
  await expect(profile).toBeVisible();
  await expect(page.getByRole('navigation', { name: 'Main' }).getByRole('button', { name: 'Chats' })).toBeInViewport({ ratio: 1 });
  expect(await violations(page)).toEqual([]);

  // The middle of the handle is measured again, because expanding the panel has moved it. A start
  // at the old point could miss the handle.
  await swipe(page, 0, 150, await middleOf(handle));
  await expect(panel).toBeHidden();
  await expect(field).toHaveValue('');
});

test('who comes back to the panel from somebody of its staff finds it as they left it', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/m/org/expo/map/hall1');
  const field = page.getByRole('combobox', { name: 'Find exhibitors' });
  const result = page.getByRole('dialog', { name: 'Find exhibitors' }).getByRole('button', { name: /^Quayline/ });
  await field.fill('quay');
  await result.tap();
  await expect(page.getByRole('heading', { level: 1 })).toBeFocused(); // not the field, which would open the keyboard
  const panel = page.getByRole('region', { name: 'Quayline' });
  await panel.getByRole('button', { name: 'Details' }).tap();
  const person = panel.locator('kiv-vendor-display-lib-staff-card').getByRole('button').first();
  await person.tap();
  await expect(panel).toBeHidden();
  // Two steps back undo two things: the first returns from the person to the expanded panel with
  // the card in view, the second folds the details but leaves the panel open.
  await page.goBack();
  await expect(person).toBeInViewport();
  await page.goBack();
  await expect(person).toBeHidden();
  await expect(panel).toBeVisible();

  await panel.getByRole('button', { name: 'Details' }).tap();
  await panel.getByRole('button', { name: 'Close' }).tap();
  // The same exhibitor is searched for again after closing. The panel must then start folded, so
  // the expanded state may not outlive it.
  await field.fill('quay');
  await result.tap();
  await expect(panel.getByRole('button', { name: 'Details' })).toHaveAttribute('aria-expanded', 'false');
});

test('in a low window, the plan shows a chosen room between its name and its panel', async ({ app, page }) => {
  await page.setViewportSize({ width: 640, height: 355 });
  await app.signIn('anna');
  await app.open('/#/m/org/expo/map/ground?map=active-room!room2_features!forum_flyTo!forum!1');
  const field = page.getByRole('combobox', { name: 'Find exhibitors' });
  const panel = page.getByRole('region', { name: 'Forum B' });
  await expect(field).toHaveValue('Forum B');
  await expect(panel).toBeVisible();
  const [above, below] = [(await field.boundingBox())!, (await panel.boundingBox())!];
  const top = above.y + above.height;
  // The free strip runs from the lower edge of the field to the upper edge of the panel. With a
  // field that ends at 60 and a panel that starts at 200, it is 140 high and passes.
  expect(below.y - top).toBeGreaterThan(100);
  await expect
    .poll(async () => {
      await page.mouse.move(0, 0);
      // Half of the width of 640, in the middle of the free strip. Leaving for the corner first
      // makes each try a new movement onto the room, also when the plan was not drawn yet at the
      // try before.
      await page.mouse.move(320, (top + below.y) / 2);
      return page.locator('.is-over-feature').count();
    })
    .toBe(1);
  await page.getByRole('button', { name: /^(Clear|Delete)/ }).click();
  await expect(panel).toBeHidden();
});
