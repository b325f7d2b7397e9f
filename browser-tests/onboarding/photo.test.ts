/*
 * Takes a newcomer through the questions to the photo, uses the camera and follows the picture to
 * the user's button in the app. On the way it checks that both ways to add a photo fit into small
 * windows, and that the camera is released after the shot.
 */
import { violations } from '../accessibility';
import { expect, test } from '../fixtures';

test('a newcomer takes a photo with the camera, and has it afterwards', async ({ app }) => {
  const { page } = app;
  await app.signIn('nina');
  await app.open('/#/onboarding');
  await expect(page.getByLabel('First name')).toHaveValue('Nina');
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByLabel('Job title').fill('Harbour pilot');
  await page.getByRole('button', { name: 'Next' }).click();

  const size = page.viewportSize()!;
  for (const [width, height] of [
    [1024, 600],
    [720, 450],
    [390, 600],
  ] as const) {
    await page.setViewportSize({ width, height });
    // A ratio of 1 asks for the whole button, without scrolling. The message names button and
    // size, as the loop makes six checks.
    for (const name of ['Use the camera', 'Choose a picture'])
      await expect(page.getByRole('button', { name }), `${name} at ${width} × ${height}`).toBeInViewport({ ratio: 1 });
  }
  await page.setViewportSize(size);
  await page.getByRole('button', { name: 'Use the camera' }).click();
  // The handle is kept because the video may be gone after the shot. A track that is still live
  // then would leave the camera on.
  const track = await page.locator('video').evaluateHandle((video: HTMLVideoElement) => (video.srcObject as MediaStream).getTracks()[0]!);
  expect(await violations(page)).toEqual([]);
  await page.getByRole('button', { name: 'Take photo' }).click();
  await expect(page.getByRole('status').filter({ hasText: 'Nice to see you, Nina!' })).toBeVisible();
  expect(await track.evaluate(({ readyState }) => readyState)).toBe('ended');

  await page.getByRole('button', { name: 'Get started' }).click();
  await expect(page.getByRole('dialog')).toContainText('Your ticket was found');
  await page.keyboard.press('Escape');
  const photo = app.userButton.locator('img');
  await expect(photo).toHaveAttribute('src', /\/storage\/public\//);
  // A square picture gives 1. Until it has loaded, 0 / 0 is NaN, so the value is polled.
  await expect.poll(() => photo.evaluate((it: HTMLImageElement) => it.naturalWidth / it.naturalHeight)).toBe(1);
});
