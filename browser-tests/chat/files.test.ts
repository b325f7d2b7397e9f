/// <reference lib="dom" />
import type { Locator, Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { tempFileApi } from '../../src/repositories/file/temp-file.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';
import { brokenWithoutHas } from '../without-has';

interface Chosen {
  readonly name: string;
  readonly mimeType: string;
  readonly buffer: Buffer;
}

/**
 * The path is relative to the working directory, so the tests have to be started from the folder
 * that holds `sample-backend`. Files are read when the module loads, and a missing one stops every
 * test here.
 */
const media = (path: string, name: string, mimeType: string): Chosen => ({
  name,
  mimeType,
  buffer: readFileSync(`sample-backend/world/media/${path}`),
});
/**
 * `withPlace` can be called above its definition because function declarations are hoisted.
 * `media` is a constant and has to come first.
 */
const hall = withPlace(media('photos/hall.jpg', 'hall.jpg', 'image/jpeg'));
const slides = media('slides.pdf', 'slides.pdf', 'application/pdf');

/** As if a phone had taken it. */
function withPlace({ buffer, ...photo }: Chosen): Chosen {
  // An XMP packet: its identifier, a zero byte, and a description with a latitude. A test below
  // looks for "53,4.5N" in the uploaded bytes.
  const place = Buffer.from('http://ns.adobe.com/xap/1.0/\0<rdf:Description exif:GPSLatitude="53,4.5N" />');
  // A JPEG APP1 segment starts with ff e1 and a two-byte length that counts itself but not the
  // marker. The packet has 75 bytes, which gives 0 and 77. The high byte is fixed at 0, so the
  // packet can't grow beyond 253 bytes.
  const start = Buffer.from([0xff, 0xe1, 0, place.length + 2]);
  // The first two bytes of a JPEG mark its start and must stay in front. The segment goes right
  // behind them, and the rest of the picture is unchanged.
  return { ...photo, buffer: Buffer.concat([buffer.subarray(0, 2), start, place, buffer.subarray(2)]) };
}

const field = (page: Page) => page.getByRole('main').getByRole('textbox');
const uploading = (page: Page) => page.getByRole('progressbar', { name: 'Upload progress' });
const picker = (page: Page) => page.getByRole('dialog', { name: 'Send files' });

/**
 * Both sides open the same chat id, whoever signs in. Waiting for the text field keeps a drop or
 * paste from reaching a page that isn't ready for it.
 */
async function openChat(app: App, name: string): Promise<void> {
  await app.signIn(name);
  await app.open('/#/inbox/chat/PAIR-anna-sam');
  await field(app.page).waitFor();
}

/** Files as the system hands them over when they are dropped or pasted. */
function dataTransfer(page: Page, files: readonly Chosen[]) {
  // Arguments cross into the page as serialised values, so the bytes travel as base64 and become a
  // `File` again on the other side.
  const contents = files.map(({ name, mimeType, buffer }) => [name, mimeType, buffer.toString('base64')] as const);
  // The result is a handle, because a `DataTransfer` lives in the page and would lose its files if
  // it were copied out.
  return page.evaluateHandle((contents) => {
    const data = new DataTransfer();
    for (const [name, type, text] of contents)
      data.items.add(new File([Uint8Array.from(atob(text), (it) => it.charCodeAt(0))], name, { type }));
    return data;
  }, contents);
}

async function drop(page: Page, ...files: readonly Chosen[]): Promise<void> {
  const data = await dataTransfer(page, files);
  const messages = page.getByRole('log', { name: 'Messages' });
  // A browser sends these three events in this order during a real drag, and here they carry the
  // same data object.
  for (const type of ['dragenter', 'dragover', 'drop']) await messages.dispatchEvent(type, { dataTransfer: data });
}

async function paste(target: Locator, ...files: readonly Chosen[]): Promise<void> {
  const data = await dataTransfer(target.page(), files);
  // The event bubbles, so it also reaches a listener on an element around the text field.
  await target.evaluate((it, clipboardData) => it.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true })), data);
}

/** A picture with more pixels than a message needs. */
async function largePicture(page: Page): Promise<Chosen> {
  // Drawn in the page, which has a canvas of its own, so no large file has to be kept beside the
  // tests.
  const url = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 2000 });
    const context = canvas.getContext('2d')!;
    // Stripes of changing hue and height: at x = 896 a stripe is 1104 pixels high, at x = 903 it
    // is 1997. The area below the shorter ones stays transparent.
    for (let x = 0; x < 4000; x += 7) {
      context.fillStyle = `hsl(${x} 60% 50%)`;
      context.fillRect(x, 0, 7, 2000 - (x % 900));
    }
    return canvas.toDataURL('image/png');
  });
  // A data URL has its base64 content after the first comma.
  return { name: 'screen.png', mimeType: 'image/png', buffer: Buffer.from(url.split(',')[1]!, 'base64') };
}

test('brings pictures and a document with their captions to both sides', async ({ app, backend, browser }) => {
  const { page } = app;
  await openChat(app, 'anna');
  // `browser.newPage` opens a context of its own, so Sam's sign-in doesn't replace Anna's.
  const sam = new App(await browser.newPage(), backend);
  await openChat(sam, 'sam');
  await field(page).fill('From this morning');
  await drop(page, await largePicture(page), hall, slides);

  // What was already typed in the chat moves along as the message that goes with the files.
  await expect(picker(page).getByLabel('Message')).toHaveValue('From this morning');
  expect(await violations(page)).toEqual([]);
  const caption = picker(page).getByLabel('Caption');
  await caption.fill('The board');
  // Choosing another file switches the caption field to that file, which has none yet. The caption
  // of the first must not carry over.
  await picker(page).getByRole('button', { name: 'hall.jpg' }).click();
  await expect(caption).toHaveValue('');
  // The limit is 30 characters. "Hall 1, seen from the entrance" has exactly 30, so " by me" is
  // cut off, and the later checks look for the shortened text.
  await caption.fill('Hall 1, seen from the entrance by me');
  await expect(picker(page).getByText('30 / 30')).toBeVisible();
  // Applies to hall.jpg, which is the chosen file at this point. The large picture before it keeps
  // the default and is reduced.
  await picker(page).getByRole('switch', { name: 'Send as original' }).click();

  const uploads: { readonly type?: string; readonly bytes: Buffer }[] = [];
  // One release function for each upload that is waiting. Calling `held[0]` lets the first request
  // go on to the backend.
  const held: (() => void)[] = [];
  // Type and body are noted before the wait, so an upload can be examined while it is still held
  // back.
  await page.route('**/storage/uploads/**', async (route) => {
    uploads.push({ type: route.request().headers()['content-type'], bytes: route.request().postDataBuffer()! });
    await new Promise<void>((resolve) => held.push(resolve));
    await route.continue();
  });
  await picker(page).getByRole('button', { name: 'Send' }).click();
  await expect(picker(page)).toBeHidden();
  await expect(field(page)).toHaveValue('');
  // All three names have to show while uploads are still held. The files go one after another:
  // `held` has one entry in the first round, and the second is expected after the first is
  // released.
  for (const [i, name] of ['The board', 'Hall 1, seen from the entrance', 'slides.pdf'].entries()) {
    await expect(page.getByRole('main').getByText(name)).toBeVisible();
    await expect(uploading(page)).toBeVisible();
    await expect.poll(() => held.length).toBe(i + 1);
    held[i]!();
  }

  // A count of one on both sides shows that the sender's provisional message was replaced by the
  // delivered one and doesn't stand beside it.
  for (const side of [page, sam.page]) {
    const main = side.getByRole('main');
    for (const text of ['From this morning', 'The board', 'Hall 1, seen from the entrance', 'slides.pdf'])
      await expect(main.getByText(text, { exact: true })).toHaveCount(1);
    await expect(uploading(side)).toBeHidden();
  }
  // The first file was a PNG when it was dropped. It is uploaded as a JPEG because it was reduced
  // on the way.
  expect(uploads.map(({ type }) => type)).toEqual(['image/jpeg', 'image/jpeg', 'application/pdf']);
  // Sent as original, the photo arrives byte for byte, including the place that `withPlace` put
  // in.
  expect(uploads[1]!.bytes.equals(hall.buffer)).toBe(true);
  const board = sam.page.locator('kiv-chat-lib-bubble', { hasText: 'The board' }).getByAltText('Image');
  // The longer side is brought down from 4000 to 2048, and 2000 becomes 1024 in proportion.
  // Polled, because the natural size is 0 until the picture has loaded.
  await expect.poll(() => board.evaluate((it: HTMLImageElement) => [it.naturalWidth, it.naturalHeight])).toEqual([2048, 1024]);
  expect(await brokenWithoutHas(sam.page)).toEqual([]);

  // From a picture to the newer ones, while another arrives.
  await board.click();
  const viewer = sam.page.getByRole('dialog', { name: 'Pictures' });
  // The PDF doesn't count among the pictures. `toBeAttached` asks for presence in the document and
  // not for visibility.
  await expect(viewer.getByText(/^1 of 2/)).toBeAttached();
  await drop(page, hall);
  await picker(page).getByRole('button', { name: 'Send' }).click();
  // The route from above is still in place, so this fourth upload waits as well and has to be
  // released by hand.
  await expect.poll(() => held.length).toBe(4);
  // Without the switch the photo keeps its length but loses its place, so the coordinates are
  // overwritten where they stand and not cut out.
  expect(uploads[3]!.bytes).toHaveLength(hall.buffer.length);
  expect(uploads[3]!.bytes.includes('53,4.5N')).toBe(false);
  held[3]!();
  // The total rises from 2 to 3 under the open viewer, while the picture being looked at stays the
  // same.
  await expect(viewer.getByText(/^1 of 3/)).toBeAttached();
  await expect(viewer.getByAltText('The board')).toBeVisible();
  await viewer.getByRole('button', { name: 'Next' }).click();
  await expect(viewer.getByAltText('Hall 1')).toBeVisible();
  await sam.page.close();
});

test('repeats a failed upload from where it stood, or removes it', async ({ app, backend }) => {
  const { page } = app;
  await openChat(app, 'anna');
  await field(page).fill('Two files');
  // The same two files are pasted three times in this test: to cancel, to fail and retry, and to
  // be refused for their size.
  const choose = () => paste(field(page), hall, slides);
  await choose();
  await picker(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(picker(page)).toBeHidden();
  // Cancelling gives the text back to the chat's own field, so it is there again for the next
  // attempt.
  await expect(field(page)).toHaveValue('Two files');

  await choose();
  // The photo gets through and only the PDF is broken off, so the retry has one finished file that
  // it must not repeat.
  await page.route('**/storage/uploads/**', (route) =>
    route.request().headers()['content-type']?.includes('pdf') ? route.abort() : route.continue(),
  );
  await picker(page).getByRole('button', { name: 'Send' }).click();
  await expect(page.getByText('This message was not sent. The file did not get through')).toBeVisible();
  for (const text of ['Two files', 'hall.jpg', 'slides.pdf']) await expect(page.getByRole('log').getByText(text)).toBeVisible();
  await page.unroute('**/storage/uploads/**');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('This message was not sent.')).toBeHidden();
  await expect(uploading(page)).toBeHidden();
  await expect(page.getByRole('main').getByText('slides.pdf')).toBeVisible();
  // One call for each file over the whole test so far. The retry went on with what had been
  // registered and added neither file again.
  expect(await backend.calls(tempFileApi.add)).toHaveLength(2);

  // From here on the storage refuses larger files, which leads to another reason in the message
  // and to its removal.
  await backend.control('storage', { limit: 1000 });
  await choose();
  await picker(page).getByRole('button', { name: 'Send' }).click();
  await expect(page.getByText('This message was not sent. This file is too large.')).toBeVisible();
  await page.getByRole('button', { name: 'Remove' }).click();
  await expect(page.getByText('This message was not sent.')).toBeHidden();
  // The PDF of the earlier message stays, and the one that belonged to the removed message is
  // gone.
  await expect(page.getByRole('main').getByText('slides.pdf')).toHaveCount(1);
});

test('sends files once that were still on their way when the app was closed', async ({ app, backend, context }) => {
  const { page } = app;
  await app.signIn('anna');
  // A second page in the same browser context shares what the browser stores, so it needs no
  // sign-in of its own and can leave unfinished files to the other page.
  const before = new App(await context.newPage(), backend);
  await before.open('/#/inbox/chat/PAIR-anna-sam');
  await field(before.page).waitFor();
  // Keeps the uploads of this page from finishing, so the message is still on its way when the
  // page closes.
  await before.hold({ url: '/storage/uploads/**' });
  await drop(before.page, hall, slides);
  await picker(before.page).getByLabel('Message').fill('At the gate');
  await picker(before.page).getByLabel('Caption').fill('Hall 1');
  await picker(before.page).getByRole('button', { name: 'Send' }).click();
  await expect(uploading(before.page)).toBeVisible();

  const messages = page.getByRole('log', { name: 'Messages' });
  // Counts the requests of the second page alone. The listener is set before the chat opens, so an
  // upload that starts too early is noticed.
  let uploads = 0;
  page.on('request', (request) => request.url().includes('/storage/uploads/') && uploads++);
  await app.open('/#/inbox/chat/PAIR-anna-sam');
  await field(page).waitFor();
  // While the first page is alive the message is its own business: the second must neither show it
  // nor upload for it.
  await expect(messages.getByText('At the gate')).toHaveCount(0);
  expect(uploads).toBe(0);
  // Closing the first page is the signal for the second to take over.
  await before.page.close();
  await expect(messages.getByText('slides.pdf')).toBeVisible();
  await expect(uploading(page)).toBeHidden();
  const photo = page.locator('kiv-chat-lib-bubble', { hasText: 'Hall 1' }).getByAltText('Image');
  await expect.poll(() => photo.evaluate((it: HTMLImageElement) => it.naturalWidth)).toBeGreaterThan(0);
  // After a reload the chat is built afresh, so a message that had been sent twice, or kept
  // locally beside the delivered one, would be counted twice.
  await page.reload();
  await expect(messages.getByText('At the gate')).toHaveCount(1);
  // Two uploads from the second page, one for each file, and a single message created in the
  // backend by both pages together.
  expect([uploads, (await backend.calls(chatApi.addFilesBlurb)).length]).toEqual([2, 1]);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('offers the camera, photos and files, which nobody loses without a connection', async ({ app, context }) => {
    const { page } = app;
    await openChat(app, 'anna');
    // "Files" has to stay the last entry. The first two rounds stop at the check of the
    // attributes, and the third goes on to hand over the files.
    for (const [entry, accept] of Object.entries({ Camera: 'image/*', 'Photos and videos': 'image/*,video/*', Files: '' })) {
      await page.getByRole('button', { name: 'Add to the chat' }).click();
      const chooser = page.waitForEvent('filechooser');
      await page.getByRole('button', { name: entry }).click();
      const input = (await chooser).element();
      // `capture` is present for the camera and absent, hence null, for the other two.
      expect([await input.getAttribute('accept'), await input.getAttribute('capture')]).toEqual([accept, entry === 'Camera' ? '' : null]);
      if (entry !== 'Files') continue;
      // The connection goes before the files are handed over, so the dialog has to open without
      // fetching anything.
      await context.setOffline(true);
      await (await chooser).setFiles([{ ...hall, name: 'Hall 1 at seven in the morning, seen from the gate.jpg' }, slides]);
    }
    await expect(picker(page).getByRole('button', { name: 'Send' })).toBeInViewport();
    await context.setOffline(false);
    // The whole button has to be in view, which a long file name could otherwise push off a narrow
    // screen.
    await expect(picker(page).getByRole('button', { name: 'Remove' })).toBeInViewport({ ratio: 1 });
    expect(await violations(page)).toEqual([]);
    await picker(page).getByRole('button', { name: 'Remove' }).click();
    await expect(picker(page).getByText('slides.pdf').first()).toBeVisible();
    // The second removal takes the last file, and without a file there is nothing to send.
    await picker(page).getByRole('button', { name: 'Remove' }).click();
    await expect(picker(page).getByRole('button', { name: 'Send' })).toBeDisabled();

    const message = picker(page).getByLabel('Message');
    await message.fill('From the gate');
    // Escape doesn't close the dialog at once, even though just the text is left to lose. "Edit"
    // leads back to it unchanged, and "Discard" after "Cancel" gives it up.
    await page.keyboard.press('Escape');
    await page.getByRole('button', { name: 'Edit' }).click();
    await expect(message).toHaveValue('From the gate');
    await picker(page).getByRole('button', { name: 'Cancel' }).click();
    await page.getByRole('button', { name: 'Discard' }).click();
    await expect(picker(page)).toBeHidden();
    await expect(field(page)).toBeVisible();
  });
});
