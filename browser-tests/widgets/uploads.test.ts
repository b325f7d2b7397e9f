/// <reference lib="dom" />
import type { Locator, Page, Route } from '@playwright/test';
import { resolve } from 'node:path';
import { SECOND } from '../../src/core/time/time-units';
import { accountApi } from '../../src/repositories/account/account.api';
import { tempFileApi } from '../../src/repositories/file/temp-file.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { expect, phone, test } from '../fixtures';

const media = (name: string) => resolve('sample-backend/world/media', name);
const pixel = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64');
const png = (name: string, buffer = pixel) => ({ name, mimeType: 'image/png', buffer });

/** The part of the section under this caption. */
const sample = (page: Page, caption: string | RegExp) => page.locator('mv-sample', { hasText: caption });
const picker = (widget: Locator, label: string) => widget.getByLabel(label, { exact: true });

/** Drops a file as the system does when it is dragged into the window. */
async function drop(target: Locator, { name, mimeType, buffer }: ReturnType<typeof png>): Promise<void> {
  const dataTransfer = await target.page().evaluateHandle(
    ([name, type, text]) => {
      const data = new DataTransfer();
      data.items.add(new File([Uint8Array.from(atob(text), (it) => it.charCodeAt(0))], name, { type }));
      return data;
    },
    [name, mimeType, buffer.toString('base64')] as const,
  );
  for (const type of ['dragenter', 'dragover', 'drop']) await target.dispatchEvent(type, { dataTransfer });
}

/** Holds the files on their way to the storage until the test lets them go. */
async function holdUploads(page: Page): Promise<Route[]> {
  const held: Route[] = [];
  await page.route('**/storage/uploads/**', (route) => void held.push(route));
  return held;
}

test.beforeEach(async ({ app }) => {
  await app.signIn('anna');
  await app.openWidgets('Uploads');
});

test('pictures are added, moved and deleted while others are on their way', async ({ app }) => {
  const { page } = app;
  const pictures = sample(page, /^Up to six pictures/);
  const items = pictures.getByRole('button', { name: /^Picture/ });
  const held = await holdUploads(page);
  await picker(pictures, 'Add picture').setInputFiles(png('first.png'));
  await drop(picker(pictures, 'Add picture'), png('second.png'));
  await expect(pictures.getByRole('progressbar')).toHaveCount(2);
  await expect.poll(() => held.length).toBe(2);

  await items.first().press('Enter');
  await expect(page.getByRole('menuitem')).toHaveText(['View', 'Download', 'Move right', 'Delete']);
  await page.getByRole('menuitem', { name: 'Move right' }).press('Enter');
  await expect(items.nth(1).locator('img')).toHaveAttribute('src', /harbour/);
  await expect(items.nth(1)).toBeFocused();
  await held[1]!.continue();
  await items.nth(0).press('Enter');
  await page.getByRole('menuitem', { name: 'Delete' }).press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).press('Enter');
  await expect(items).toHaveCount(2);
  await expect(items.nth(0).locator('img')).toHaveAttribute('src', /harbour/);
  await expect(items.nth(0)).toBeFocused();
  await held[0]!.continue();
  await expect(items).toHaveCount(4);
  await expect(pictures.getByRole('progressbar')).toHaveCount(0);
  await expect(items.last().locator('img')).toHaveJSProperty('naturalWidth', 1);
});

test('after a broken connection, a file waits to be tried again, and can be picked again', async ({ app }) => {
  const { page } = app;
  const pictures = sample(page, /^Up to six pictures/);
  const held = await holdUploads(page);
  await picker(pictures, 'Add picture').setInputFiles(png('first.png'));
  await expect.poll(() => held.length).toBe(1);
  await held[0]!.abort('connectionreset');
  await expect(pictures.getByRole('alert')).toContainText('first.png: ');
  await pictures.getByRole('button', { name: 'Try again' }).click();
  await expect.poll(() => held.length).toBe(2);
  await held[1]!.abort('connectionreset');
  await expect(pictures.getByRole('alert')).toContainText('first.png: ');
  await picker(pictures, 'Add picture').setInputFiles(png('first.png'));
  await expect.poll(() => held.length).toBe(3);
  await held[2]!.continue();
  await expect(pictures.getByRole('button', { name: 'Picture 4' })).toBeVisible();
  await expect(pictures.getByRole('alert')).toHaveCount(0);
});

test('files that cannot be used are refused in words, picked or dropped', async ({ app }) => {
  const { page } = app;
  const field = picker(sample(page, /^Up to six pictures/), 'Add picture');
  for (const [file, text] of [
    [png('large.png', Buffer.alloc(5 * 1024 ** 2)), 'File too large'],
    [{ ...png('plan.pdf'), mimeType: 'application/pdf' }, 'Unsupported file type'],
    [png('empty.png', Buffer.alloc(0)), 'File is empty'],
    [png('notes.png', Buffer.from('Dear all')), 'is not of the type PNG'],
  ] as const)
    for (const hand of [() => field.setInputFiles(file), () => drop(field, file)]) {
      await hand();
      const dialog = page.getByRole('dialog');
      await expect(dialog).toContainText(text);
      await dialog.getByRole('button', { name: 'OK' }).click();
      await expect(dialog).toHaveCount(0);
    }
  await expect(page.getByRole('progressbar')).toHaveCount(0);
});

test('a document is added, and gets a title while another one is uploaded', async ({ app }) => {
  const { page } = app;
  const documents = sample(page, /^Up to four documents/);
  await picker(documents, 'Add document').setInputFiles(media('slides.pdf'));
  await documents.getByRole('button', { name: 'Edit title of Slides', exact: true }).click();
  const title = documents.getByLabel('Title (German)');
  await title.fill('Folien');
  await picker(documents, 'Add document').setInputFiles(media('checkliste.pdf'));
  await expect(documents.getByText('checkliste.pdf', { exact: true })).toBeVisible();
  await expect(documents.getByText('Your package limit is reached')).toBeVisible();
  await expect(title).toHaveValue('Folien');
  await documents.getByLabel('Title (English)').fill('Where to unload');
  await documents.getByRole('button', { name: 'Save' }).click();
  await expect(documents.getByRole('button', { name: 'Edit title of Where to unload' })).toBeFocused();
  await documents.getByRole('button', { name: 'More actions for Where to unload' }).click();
  await page.getByRole('menuitem', { name: 'Move up' }).click();
  await expect(documents.getByRole('listitem').nth(1)).toContainText('Where to unload');
});

test('videos and audio files are added, and a video is featured', async ({ app }) => {
  const { page } = app;
  const videos = sample(page, /^Videos/);
  const recordings = sample(page, 'Audio files');
  await picker(videos, 'Add video').setInputFiles(media('talk.mp4'));
  await picker(recordings, 'Add audio').setInputFiles(media('voice.mp3'));
  await expect(videos.getByText('Processing...')).toBeVisible();
  await expect(recordings.getByRole('button', { name: 'voice.mp3' })).toBeVisible();
  await videos.getByRole('button', { name: 'Select featured video' }).click();
  await videos.getByRole('button', { name: 'Video 2' }).click();
  await expect(videos.getByRole('button', { name: 'Video 1' }).locator('img')).toHaveAttribute('src', /bikes/);
});

const booth = '/org/expo/vendor/exhibitor/exhibitor0';
const cardOf = (page: Page, title: string) =>
  page.locator('mv-vendor-card, mv-admin-card').filter({ has: page.getByRole('heading', { name: title, exact: true }) });

test('where a file is saved as soon as it is uploaded, and that fails, it is saved without another upload', async ({ app, backend }) => {
  const { page } = app;
  const files = (scope: Locator) => scope.locator('img[src*="/storage/public/"]');
  const rows = [
    {
      who: 'anna',
      address: '/settings/account',
      call: accountApi.update,
      field: 'Your picture',
      saved: files(page.locator('kiv-account-photo')),
    },
    { address: '/inbox/profile/GROUP-elmsund', call: groupApi.update, field: 'Group photo', saved: files(page.locator('.identity')) },
    {
      who: 'olga',
      address: '/org/expo/admin/graphics/assets',
      call: organizationApi.update,
      field: 'Teaser',
      saved: files(cardOf(page, 'Teaser')),
    },
    { who: 'vera', address: booth, call: vendorApi.update, field: 'Add picture', saved: files(cardOf(page, 'Photo')) },
    { address: booth, call: vendorApi.update, field: 'Add video', file: 'talk.mp4', saved: cardOf(page, 'Video').getByText('3 / 3') },
    { address: booth, call: vendorApi.update, field: 'Add document', file: 'lockers.pdf', saved: cardOf(page, 'Files').getByText('3 / 4') },
  ];
  for (const { who, address, call, field, file = 'photos/hall.jpg', saved } of rows)
    await test.step(field, async () => {
      if (who) await app.signIn(who);
      await app.openScreen(address);
      const uploads = async () => (await backend.calls(tempFileApi.create)).length;
      const before = await uploads();
      await backend.control('fail', { path: call.url, status: 500 });
      await picker(page.locator('body'), field).setInputFiles(media(file));
      await expect(page.getByRole('alert')).toContainText('An internal error occurred');
      await expect(saved).toHaveCount(0);
      await page.getByRole('button', { name: 'Try again' }).click();
      await expect(saved).toBeVisible();
      await expect(page.getByRole('alert')).toHaveCount(0);
      expect(await uploads()).toBe(before + 1);
    });
});

test('while nobody knows whether a picture was saved, the next one is added, and each is there once', async ({ app, backend }) => {
  const { page } = app;
  const photos = cardOf(page, 'Photo');
  const pictures = photos.getByRole('button', { name: /^Picture/ });
  await page.clock.install();
  await app.signIn('vera');
  await app.openScreen(booth);
  await expect(pictures).toHaveCount(4);
  const letGo = await app.hold(vendorApi.update);
  const sent = page.waitForRequest(`**${vendorApi.update.url}`);
  await picker(photos, 'Add picture').setInputFiles(media('photos/hall.jpg'));
  await sent;
  await page.clock.runFor(25 * SECOND);
  await expect(photos.getByRole('alert')).toContainText('Network connection failed');

  await picker(photos, 'Add picture').setInputFiles(media('photos/depot.jpg'));
  await expect(pictures).toHaveCount(6);
  letGo();
  await expect(photos).toContainText('6 / 6');
  await expect(photos.getByRole('alert')).toHaveCount(0);
  await page.reload();
  await expect(pictures).toHaveCount(6);
  expect(await backend.calls(vendorApi.update)).toHaveLength(2);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a single document is uploaded, replaced and removed', async ({ app }) => {
    const both = sample(app.page, /^A portrait, and a file/);
    await expect(both.getByText('Change', { exact: true })).toHaveCount(2);
    for (const it of await both.getByText('Change', { exact: true }).all()) await expect(it).toBeVisible();
    const upload = both.locator('.file');
    const field = picker(upload, 'Attachment');
    await field.setInputFiles(media('slides.pdf'));
    await expect(upload).toContainText('slides.pdf');
    await field.setInputFiles(media('checkliste.pdf'));
    await expect(upload).toContainText('checkliste.pdf');
    await upload.getByRole('button', { name: 'Remove file' }).tap();
    await expect(upload).toContainText('Tap to choose a file');
    await expect(upload).not.toContainText('checkliste.pdf');
  });
});
