/*
 * Checks how the app adapts to the kind of device: the address switches between the two forms of a
 * screen when the window changes its size, and an upright tablet shows a list and its item one
 * after the other. The tablet tests also make sure that a dialog takes the focus itself instead of
 * its text field.
 */
import { expect, phone, test } from '../fixtures';

test('a zoom or a resize leads to the same screen of the other kind of device, and back', async ({ app, page }) => {
  // The size at the start is remembered, because the way back has to end in the same window that
  // the test began with.
  const { width, height } = page.viewportSize()!;
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session1');
  await page.setViewportSize(phone.viewport);
  await expect(page).toHaveURL(/#\/m\/org\/expo\/program\/lecture\/session1$/);
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Build a kerb plan in ninety minutes');
  await expect(app.tab('Calendar')).toBeVisible();
  await page.setViewportSize({ width, height });
  // The pattern wants org directly after the hash, so an address that still has the /m of the
  // phone form does not pass.
  await expect(page).toHaveURL(/#\/org\/expo\/program\/lecture\/session1$/);
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Build a kerb plan in ninety minutes');
});

test.describe('on an upright tablet', () => {
  test.use({ viewport: { width: 820, height: 1180 }, isMobile: true, hasTouch: true });

  test('lists come first, and their items open in their place', async ({ app, page }) => {
    await app.signIn('anna');
    for (const [address, item, list] of [
      ['/org/expo/news', /Cancelled:/, 'All posts'],
      ['/org/expo/info/info', /^Help on site/, 'All pages'],
    ] as const) {
      await app.open(`/#${address}`);
      await page.getByRole('button', { name: item }).tap();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText(item);
      await page.getByRole('button', { name: list }).tap();
      await expect(page.getByRole('button', { name: item })).toBeVisible();
    }
  });

  test('no text field takes the focus, and so opens the keyboard, by itself', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/inbox/chat/PAIR-anna-ben');
    // The first button has one of two names, depending on whether a network is chosen, hence the
    // pattern with two branches.
    for (const button of [/^Select network|^Sample Expo/, 'Plan a meeting']) {
      await page.getByRole('button', { name: button }).first().tap();
      // The dialog must contain a field for the next check to mean something: the focus is on the
      // dialog although an input is there to take it.
      await expect(page.getByRole('dialog').locator('input').first()).toBeVisible();
      await expect(page.getByRole('dialog')).toBeFocused();
      await page.keyboard.press('Escape');
      await expect(page.getByRole('dialog')).toBeHidden();
    }
  });
});
