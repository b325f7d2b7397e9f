/*
 * Follows one playing session video through the app as the user moves from page to page. The first
 * half checks that the floating player leaves chat fields and buttons free to click and keeps its
 * own controls in view at several window sizes. The second half moves the player by keyboard and
 * mouse and compares its bounding boxes. It is a single test because each step builds on what the
 * last one left: the running video, the window size and the player's place.
 */
import { expect, test } from '../fixtures';

test.use({ viewport: { width: 1440, height: 900 } });

test('a stream plays on below the page and beside chats, and stays where the user moves it', async ({ app, page }) => {
  // Changing just the hash keeps the document loaded, so a playing video can outlive the change of
  // page.
  const goto = (address: string) => page.evaluate((hash) => (location.hash = hash), address);
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session1');
  const player = page.getByRole('region', { name: 'Build a kerb plan' });
  // played holds the time ranges played so far, so this stays true once a video has run, even if
  // it pauses later.
  const hasStarted = () => page.evaluate(() => [...document.querySelectorAll('video')].some((it) => it.played.length > 0));
  await expect.poll(hasStarted).toBe(true);
  await page.setViewportSize({ width: 1024, height: 768 });

  await goto('/inbox/chat/PAIR-anna-ben');
  await player.waitFor();
  const field = page.getByRole('textbox', { name: 'Write to Ben Adeyami' });
  await field.fill('Are you watching this, too?\nThe second part is about your street.\nAnd the third about mine.');
  // A trial click runs Playwright's checks without clicking, so it fails if the player lies over
  // that point. The first is near the top left corner, the second, without a position, at the
  // centre.
  for (const position of [{ x: 2, y: 2 }, undefined]) await field.click({ position, trial: true });
  await page.getByRole('button', { name: 'Send' }).click();

  // A page that does not scroll, and one that would have no reason to.
  await goto('/org/expo/map/ground');
  await page.getByRole('button', { name: '1 Upper floor' }).click({ trial: true });
  await goto('/agenda/event/meeting0');
  await page.getByRole('main').getByRole('button', { name: 'Chat' }).click({ trial: true });

  await goto('/org/expo/vendor/exhibitor/exhibitor1');
  const chat = page.getByRole('region', { name: 'Chat with Halvoro' });
  await chat.getByRole('button', { name: 'Chat with Halvoro' }).click();
  await expect(chat.getByRole('textbox')).toBeFocused();
  await chat.getByRole('textbox').click({ position: { x: 2, y: 2 }, trial: true });
  await player.getByRole('button', { name: 'Back' }).click({ trial: true });

  for (const size of [
    { width: 1440, height: 900 },
    { width: 1280, height: 640 },
    { width: 1024, height: 500 },
    { width: 1024, height: 768 },
  ]) {
    await page.setViewportSize(size);
    // The buttons are listed anew for each size, and a ratio of 1 demands that the whole button is
    // visible. The last size, 1024 by 768, stays in force for the moves below.
    for (const button of await player.locator('.shaka-controls-button-panel > button:visible').all())
      await expect(button).toBeInViewport({ ratio: 1 });
  }

  const place = async () => (await player.boundingBox())!;
  const docked = await place();
  const handle = player.getByRole('button', { name: 'Move the window with the arrow keys' });
  await handle.press('ArrowUp');
  await expect.poll(async () => (await place()).height).toBeGreaterThan(docked.height);
  await handle.press('ArrowDown');
  await expect.poll(place).toEqual(docked);
  // From the docked state the first ArrowUp enlarges the window and ArrowDown restores the exact
  // box. It has to be enlarged again here, because the next arrow keys then move it instead.
  await handle.press('ArrowUp');
  await expect.poll(async () => (await place()).height).toBeGreaterThan(docked.height);
  const before = await place();
  await handle.press('ArrowUp');
  await handle.press('ArrowRight');
  // One press up and one to the right shift it by 24 pixels each. Width and height come from the
  // earlier box, so they must not change.
  await expect.poll(place).toEqual({ ...before, x: before.x + 24, y: before.y - 24 });

  await handle.hover();
  await page.mouse.down();
  // The target is 24 pixels from the right edge of the 1024 wide window, so the player has to be
  // held back to remain wholly visible.
  await page.mouse.move(1000, 400, { steps: 3 });
  await page.mouse.up();
  await expect(player).toBeInViewport({ ratio: 1 });
  const moved = await place();
  expect(moved.x).toBeGreaterThan(before.x + 200);
  await goto('/org/expo/program/list');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Programme');
  // Compared at once, without polling: the new page must not move the player even briefly after
  // its heading shows.
  expect(await place()).toEqual(moved);
  await page.setViewportSize({ width: 900, height: 600 });
  await expect(player).toBeInViewport({ ratio: 1 });
  await page.setViewportSize({ width: 390, height: 844 });
  await expect(player).toBeHidden(); // phones have no room for it
});
