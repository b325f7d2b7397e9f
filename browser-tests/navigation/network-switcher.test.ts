/*
 * These tests work the bar of event shortcuts and the dialog that lists networks, with mouse and
 * keyboard. The dialog is reached through a lazy locator, which is looked up again at each use and
 * so stays valid when the dialog closes, the page reloads or another button opens it.
 */
import { expect, test } from '../fixtures';

test('the name of a shortcut does not keep the mouse from the tab below', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open();
  await page.getByRole('button', { name: 'Open or join an event' }).hover();
  // `boundingBox` gives null for an element that is not visible, so the measuring depends on the
  // hover that shows the name.
  const name = (await page.locator('.mat-mdc-tooltip-surface').boundingBox())!;
  const tab = (await page.getByRole('link', { name: 'Participants' }).boundingBox())!;
  // The point lies 5 pixels inside the further of the two left edges and 5 below the top of the
  // tab. With the name at x = 60 and the tab at x = 80, x becomes 85.
  const [x, y] = [Math.max(name.x, tab.x) + 5, tab.y + 5];
  // If the name ended before this point, the click would hit the bare tab and prove nothing.
  expect([x < name.x + name.width, y < name.y + name.height], 'the name hangs over the tab').toEqual([true, true]);
  // A click at coordinates goes to whatever is on top there, while a click on the locator would
  // first wait until nothing covers the link.
  await page.mouse.click(x, y);
  await expect(page).toHaveURL(/participants/);
});

test('an agent finds and pins an event, switches to it, and goes on to the agency', async ({ app, page }) => {
  await app.signIn('agnes');
  await app.open();
  const list = page.getByRole('dialog', { name: 'Select network' });
  const opener = page.getByRole('button', { name: 'Open or join an event' });
  await opener.click();
  await expect(list.getByRole('searchbox')).toBeFocused();
  await list.getByRole('searchbox').fill('harb');
  await expect(list.getByRole('listitem')).toHaveCount(1);
  const pin = list.getByRole('button', { name: 'Pin Harbour Summit' });
  await pin.click();
  await expect(pin).toHaveAttribute('aria-pressed', 'true');
  await page.keyboard.press('Escape');
  await expect(opener).toBeFocused();

  await page.reload();
  await opener.click();
  await expect(pin).toHaveAttribute('aria-pressed', 'true');
  // The anchor at the start keeps out the button "Pin Harbour Summit", which contains the same
  // words.
  await list.getByRole('button', { name: /^Harbour Summit/ }).click();
  await expect(page).toHaveURL(/org\/summit\/program/);

  await page.getByRole('button', { name: 'All agencies' }).click();
  const agencyPin = list.getByRole('button', { name: 'Pin Quayside Fairs' });
  await agencyPin.press('Enter');
  await expect(list.getByRole('listitem').first()).toContainText('Quayside Fairs');
  // Pinning moves the entry to the top of the list, and the focus has to move along with its
  // button.
  await expect(agencyPin).toBeFocused();
  await list.getByRole('button', { name: 'Quayside Fairs', exact: true }).click();
  await expect(page).toHaveURL(/agency\/quayside\/summit\/company/);
});

test('whoever is in no event reads so, and not that a search has found nothing', async ({ app, page }) => {
  await app.signIn('dora');
  await app.open('/#/org/summit/home');
  await page.getByRole('button', { name: 'Choose another event' }).click();
  const list = page.getByRole('dialog', { name: 'Select network' });
  // An empty list without a search and a search without a hit have different texts, so the first
  // is checked before anything is typed.
  await expect(list.getByText('You are in no event at the moment.')).toBeVisible();
  await list.getByRole('searchbox').fill('harb');
  await expect(list.getByText('Nothing found')).toBeVisible();
});
