/*
 * Runs the scanner against Chromium's fake camera, set up by launch arguments. The first test
 * plays a generated clip with one valid ticket code and one other code, and checks that the camera
 * is released on leaving. The others start browsers of their own, in which the camera is absent or
 * forbidden, and expect an explanation that survives another try.
 */
import { rmSync } from 'node:fs';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';
import { cameraClip } from './camera-clip';

const fakeCamera = '--use-fake-device-for-media-stream';
const fakeQuestion = '--use-fake-ui-for-media-stream'; // "May this page use the camera?"

test.use({
  ...phone,
  // The clip has to exist before the browser starts, and is deleted once everything that uses
  // these options has finished, as the code after use is the teardown.
  launchOptions: async ({ launchOptions }, use) => {
    const clip = cameraClip('T1001', 'Hello');
    await use({ ...launchOptions, args: [fakeCamera, fakeQuestion, `--use-file-for-fake-video-capture=${clip}`] });
    rmSync(clip);
  },
});

test('the scanner reads codes with the camera, and releases it at the end', async ({ app }) => {
  const { page } = app;
  await app.openWidgets('Scanner');
  const scanner = page.locator('mv-sample:visible').first();
  await page.getByRole('button', { name: 'Scan tickets' }).click();
  await expect(page.getByRole('listitem')).toHaveText('T1001');
  await expect(page.getByText('Not a valid ticket code')).toBeVisible();
  expect(await violations(page)).toEqual([]);

  // The handle keeps hold of the track itself, so its state can still be read after the scanner is
  // closed and the video gone. It turns from live to ended when the track is stopped.
  const track = await page.locator('video').evaluateHandle((video: HTMLVideoElement) => (video.srcObject as MediaStream).getTracks()[0]!);
  expect(await track.evaluate(({ readyState }) => readyState)).toBe('live');
  await scanner.getByRole('button', { name: 'Back' }).click();
  await expect(page.locator('video')).toBeHidden();
  expect(await track.evaluate(({ readyState }) => readyState)).toBe('ended');
});

for (const [name, args, text] of [
  ['without a camera', [`${fakeCamera}=device-count=0`, fakeQuestion], /Camera not found.*This device has no camera/],
  ['that may not use the camera', [fakeCamera, `${fakeQuestion}=deny`], /Camera not allowed.*Allow the camera/],
] as const)
  test(`a scanner ${name} says so`, async ({ backend, baseURL, launchOptions, playwright }) => {
    // Launch arguments cannot change in a running browser, so each case starts another one. Its
    // args replace those set above, clip included.
    const browser = await playwright.chromium.launch({ ...launchOptions, args: [...args] });
    const app = new App(await browser.newPage({ baseURL }), backend);
    await app.openWidgets('Scanner');
    await app.page.getByRole('button', { name: 'Scan any code' }).click();
    const scanner = app.page.locator('mv-sample:visible').first();
    await expect(scanner.getByRole('alert')).toHaveText(text);
    await scanner.getByRole('button', { name: 'Try again' }).click();
    // Nothing about the camera has changed, so the second try must end in the alert again.
    await expect(scanner.getByRole('alert')).toBeVisible();
    await scanner.getByRole('button', { name: 'Back' }).click();
    await expect(scanner.getByRole('alert')).toBeHidden();
    // A missing or refused camera must be handled by the scanner and not surface as a script
    // error.
    expect(app.errors).toEqual([]);
    await browser.close();
  });
