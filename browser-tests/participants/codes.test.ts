/*
 * Takes a code from one user's screen to another user's camera and checks what the scanner makes
 * of it. `read` decodes the picture that is shown, `cameraClip` turns the text into a video, and
 * the browser plays that video as its camera. `scanAsSam` writes the clip before it opens the
 * scanner, since the camera reads the file when it starts. Other tests change the clock, the text
 * or the way into the screen.
 */
import type { Locator } from '@playwright/test';
import { rmSync } from 'node:fs';
import decodeQR from 'qr/decode.js';
import { DAY } from '../../src/core/time/time-units';
import { contactApi } from '../../src/repositories/contact/contact.api';
import { type App, clock, expect, phone, test } from '../fixtures';
import { cameraClip } from '../qr-scan/camera-clip';

// The camera opens its clip only when it starts, so a test can replace it before.
test.use({
  ...phone,
  // The path of the clip is an argument of the browser, so the file must exist before the launch
  // and keep its path afterwards. It starts with a text of no use to the app and is removed once
  // the browser is done with. These arguments replace any that were set before.
  launchOptions: async ({ launchOptions }, use) => {
    const clip = cameraClip('nothing');
    const camera = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream', `--use-file-for-fake-video-capture=${clip}`];
    await use({ ...launchOptions, args: camera });
    rmSync(clip);
  },
});

/** What a camera reads from the picture on the screen. */
async function read(code: Locator): Promise<string> {
  // Arguments and results of `evaluate` are serialised, so the bytes of the screenshot go in as an
  // array of plain numbers and the pixels come back the same way. Drawing in the page decodes the
  // PNG without a further library.
  const picture = await code.page().evaluate(
    async (png) => {
      const bitmap = await createImageBitmap(new Blob([Uint8Array.from(png)]));
      const { width, height } = bitmap;
      const context = new OffscreenCanvas(width, height).getContext('2d')!;
      context.drawImage(bitmap, 0, 0);
      return { width, height, data: [...context.getImageData(0, 0, width, height).data] };
    },
    [...(await code.screenshot())],
  );
  return decodeQR({ ...picture, data: Uint8Array.from(picture.data) });
}

/** Anna opens her code from the list of her events. */
async function codeOfAnna(app: App): Promise<string> {
  await app.signIn('anna');
  await app.open('/#/org-select');
  await app.page.getByRole('button', { name: 'Your Code' }).click();
  return read(app.page.getByRole('img', { name: 'Your Code' }));
}

async function scanAsSam(app: App, code: string): Promise<void> {
  cameraClip(code);
  await app.signIn('sam');
  await app.open('/#/profile-connect/code');
  const scan = app.page.getByRole('radio', { name: 'Scan Mode' });
  // The arrow moves the focus to the other choice without choosing it. Enter then does so and
  // starts the camera.
  await app.page.getByRole('radio', { name: 'Your Code' }).press('ArrowLeft');
  await expect(scan).toBeFocused();
  await expect(scan).not.toBeChecked(); // it opens a screen of its own
  await scan.press('Enter');
}

test('Anna shows her code, Sam scans it, and they are contacts', async ({ app, backend, page }) => {
  const [anna, sam] = [await backend.as('anna'), await backend.as('sam')];
  // Gives `false` if the backend refuses, which then fails the comparison with a list.
  const contactsOf = async (headers: typeof anna) => {
    const reply = await backend.post(contactApi.list, { limit: 100, cursor: '' }, headers);
    return reply.success && reply.contacts.map(({ accountId }) => accountId);
  };
  // Both sides are cleared first, so that the contacts found at the end come from the scan and not
  // from the sample data.
  await backend.post(contactApi.manage, { contacts: { add: [], remove: ['sam'] } }, anna);
  await backend.post(contactApi.manage, { contacts: { add: [], remove: ['anna'] } }, sam);

  await scanAsSam(app, await codeOfAnna(app));
  await expect(page.getByText('Added to contacts')).toBeVisible();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Anna Wintermoor');
  // A scan has to work both ways: Anna has Sam, and Sam has Anna. Further contacts of theirs do
  // not matter.
  expect([await contactsOf(anna), await contactsOf(sam)]).toEqual([expect.arrayContaining(['sam']), expect.arrayContaining(['anna'])]);
});

test('the code is one that works, also after a look at an event that is closed to the user', async ({ app, page }) => {
  // Visits the closed event first and then asks for the code from the contacts, so the app cannot
  // simply use the event it was last in.
  const lookAtClosed = async (name: string) => {
    await app.signIn(name);
    await app.open('/#/org/closed/home');
    await page.getByRole('heading', { name: 'This network has been disabled' }).waitFor();
    await app.tab('Contacts').click();
    await page.getByRole('button', { name: 'Your Code' }).click();
  };
  await lookAtClosed('anna');
  expect(await read(page.getByRole('img', { name: 'Your Code' }))).toContain('/#/action/');
  await lookAtClosed('dora'); // she is in no event
  await expect(page.getByRole('heading', { name: 'No event chosen' })).toBeVisible();
});

test('Back leads from the code and the scanner to where they were opened', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/m/directory/list');
  await page.getByRole('button', { name: 'Your Code' }).tap();
  await page.getByRole('radio', { name: 'Scan Mode' }).tap();
  await expect(page).toHaveURL(/profile-connect\/scan$/);
  // One Back from the scanner skips the code screen and lands on the list where the code was
  // opened.
  await page.getByRole('button', { name: 'Back', exact: true }).tap();
  await expect(page).toHaveURL(/directory\/list$/);
});

test('A code of the day before says that it has expired', async ({ app, page }) => {
  const code = await codeOfAnna(app);
  // The clock moves after the code was made and before it is scanned, so the code is a full day
  // old when Sam's camera sees it.
  clock.set(clock.now() + DAY);
  await scanAsSam(app, code);
  await expect(page.getByText('QR code expired')).toBeVisible();
});

test('A code of something else says so, and the camera goes on', async ({ app, page }) => {
  await scanAsSam(app, 'https://other.test/');
  await expect(page.getByText('Unsupported QR code')).toBeVisible();
  // The video is still there after the message, so another code could be held up without starting
  // again.
  await expect(page.locator('video')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(app.tab('Home')).toBeVisible();
});
