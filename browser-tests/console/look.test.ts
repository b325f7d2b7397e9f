/*
 * Drives two console pages in a browser against a sample backend that records calls and can be
 * told to delay or refuse them. The first test overlaps several uploads, has one of them and a
 * later removal refused, and reloads the page to compare what it shows with what was stored. The
 * second saves colours and theme as olga and follows the effect in a second window, where anna is
 * signed in. Its checks poll that window, since the change has to arrive there without a reload.
 */
import { readFile } from 'node:fs/promises';
import { tempFileApi } from '../../src/repositories/file/temp-file.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { violations } from '../accessibility';
import { App, expect, test } from '../fixtures';

const photos = 'sample-backend/world/media/photos';

test('pictures are stored side by side, the last one picked for each place, and a refused one says so', async ({ app, backend, page }) => {
  const card = (title: string) => page.locator('mv-admin-card').filter({ has: page.getByRole('heading', { name: title, exact: true }) });
  const remove = (title: string) => card(title).getByRole('button', { name: 'Remove file' });
  // Returns as soon as the backend has counted one more upload call, without waiting for the
  // picture to be stored, so that the uploads that follow can overlap with it.
  const pick = async (title: string, file: string) => {
    const asked = async () => (await backend.calls(tempFileApi.create)).length;
    const before = await asked();
    await card(title).locator('input[type=file]').setInputFiles(`${photos}/${file}`);
    await expect.poll(asked).toBeGreaterThan(before); // the next failure is for the next upload
  };
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/graphics/assets');
  await expect(remove('Logo')).toBeVisible();

  await backend.control('fail', { path: tempFileApi.create.url, reason: 'FORBIDDEN', delay: 2000 });
  await pick('Teaser', 'hall.jpg');
  // With no reason given the upload is only held back, not refused, so the second Banner file is
  // chosen while the first is still on its way.
  await backend.control('fail', { path: tempFileApi.create.url, delay: 2000 });
  await pick('Banner', 'depot.jpg');
  await pick('Banner', 'harbour.jpg');
  await pick('Background', 'stage.jpg');
  for (const title of ['Banner', 'Background']) await expect(remove(title)).toBeVisible();
  await expect(card('Teaser').getByRole('alert')).toContainText('hall.jpg');
  await expect(page.getByRole('progressbar')).toHaveCount(0);

  await backend.control('fail', { path: organizationApi.update.url, reason: 'FORBIDDEN' });
  await remove('Logo').click();
  const question = page.getByRole('dialog', { name: 'Delete this picture?' });
  await question.getByRole('button', { name: 'Delete' }).click();
  await expect(question.getByRole('alert')).toBeVisible();
  // A refused update must leave the stored Logo alone. The fresh page shows what the backend
  // holds, not what the cards happened to display before.
  await page.reload();
  for (const title of ['Logo', 'Banner', 'Background']) await expect(remove(title)).toBeVisible();
  await expect(remove('Teaser')).toHaveCount(0);
  const banner = await page.request.get((await card('Banner').locator('img').getAttribute('src'))!);
  expect((await banner.body()).equals(await readFile(`${photos}/harbour.jpg`))).toBe(true);
});

test('colours and the dark theme reach the open windows of participants, who can read them', async ({ app, backend, browser, page }) => {
  const anna = new App(await browser.newPage({ colorScheme: 'light' }), backend);
  const color = () => anna.page.evaluate(() => getComputedStyle(document.body).getPropertyValue('--sys-primary'));
  const isDark = () => anna.page.evaluate(() => document.body.classList.contains('kiv-dark-theme'));
  await anna.signIn('anna');
  await anna.open('/#/org/summit/home');
  await expect(anna.page.getByRole('heading', { level: 1 })).toBeVisible();
  await app.signIn('olga');
  await app.open('/#/org/summit/admin/graphics/colors');
  const [palette, theme] = ['Colour palette', 'Colour theme'].map((name) =>
    page.locator('mv-settings-card').filter({ has: page.getByRole('heading', { name }) }),
  );
  const choose = async (name: string) => {
    await theme!.getByRole('combobox').click();
    await page.getByRole('option', { name }).click();
    await theme!.getByRole('button', { name: 'Save' }).click();
  };

  for (const [hex, mode] of [
    ['#ffee00', 'Dark'],
    ['#000000', 'Light'],
  ] as const) {
    // Read before saving, because the poll below needs the old value to notice that the new one
    // has come.
    const before = await color();
    await palette!.getByLabel('Primary', { exact: true }).fill(hex);
    await palette!.getByRole('button', { name: 'Save' }).click();
    await expect.poll(color).not.toBe(before);
    await choose(mode);
    await expect.poll(isDark).toBe(mode === 'Dark');
    expect(await violations(anna.page, 'html', { runOnly: 'color-contrast' })).toEqual([]);
  }
  // Light was saved last, so a device that prefers dark must change nothing until the theme is
  // left to the user settings.
  await anna.page.emulateMedia({ colorScheme: 'dark' });
  expect(await isDark()).toBe(false);
  await choose('User settings');
  await expect.poll(isDark).toBe(true);
  expect(anna.errors).toEqual([]);
});
