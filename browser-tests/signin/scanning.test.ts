/*
 * Checks that a visitor without a login can scan a join code, with a video clip in place of the
 * camera.
 */
import { rmSync } from 'node:fs';
import { expect, phone, test } from '../fixtures';
import { cameraClip } from '../qr-scan/camera-clip';

test.use({
  ...phone,
  launchOptions: async ({ launchOptions }, use) => {
    const clip = cameraClip('EXPO');
    // Chromium plays the clip as its camera, and grants access to it without a prompt.
    const camera = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream', `--use-file-for-fake-video-capture=${clip}`];
    await use({ ...launchOptions, args: camera });
    // Runs after use(), when the clip is no longer needed.
    rmSync(clip);
  },
});

test('somebody who is not logged in scans a join code', async ({ app, page }) => {
  await app.open('/#/ngx-signin/ticket/email');
  await page.getByRole('button', { name: 'Scan QR code' }).click();
  await expect(page.getByRole('heading', { name: 'Your code was found' })).toBeVisible();
});
