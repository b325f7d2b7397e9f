/*
 * Changes the settings of an agency and checks them where they take effect: in the header, in the
 * recorded calls, after a reload and in the access of other people. The first test goes through
 * three pages of settings in turn, each saved on its own. The second has two people signed in at
 * once, because one of them gains the access that the other gives up.
 */
import { agencyApi } from '../../src/repositories/agency/agency.api';
import { tempFileApi } from '../../src/repositories/file/temp-file.api';
import { App, expect, test } from '../fixtures';

const png = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64');

test('an agency gets another name, picture and time zone, and a new tag', async ({ app, backend, page }) => {
  const save = page.getByRole('button', { name: 'Save' });
  const saved = page.getByText('Saved', { exact: true });
  await app.signIn('agnes');
  await app.open('/#/agency/townway/none/company');
  const name = page.getByLabel('Company name (English)');
  await name.fill('Townway Fairs');
  // Has to be in place before the file is chosen. It keeps the upload pending until letGo is
  // called, so that saving can be tried in the meantime.
  const letGo = await app.hold(tempFileApi.create);
  await page.getByLabel('Picture').setInputFiles({ name: 'logo.png', mimeType: 'image/png', buffer: png });
  await save.first().click();
  await expect(page.getByText('You can save as soon as the files are uploaded.')).toBeVisible();
  letGo();
  // The file can be removed once it is uploaded, so this is the sign that the next Save will no
  // longer be held back.
  await expect(page.getByRole('button', { name: 'Remove file' })).toBeVisible();
  await backend.control('fail', { path: agencyApi.update.url, reason: 'FORBIDDEN' });
  await save.first().click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(name).toHaveValue('Townway Fairs');
  await save.first().click();
  await expect(saved).toBeVisible();
  const header = page.getByRole('banner');
  await expect(header.getByText('Townway Fairs')).toBeVisible();
  await expect(header.locator('img[src*="/storage/public/"]').first()).toBeVisible();

  await page.getByRole('link', { name: 'Language support' }).click();
  const zone = page.getByLabel('Timezone');
  // Two zones in a row make sure that each round saves a real change, whichever zone was set
  // before. The body has to contain nothing but the agency and the zone.
  for (const [typed, value] of [
    ['lisbon', 'Europe/Lisbon'],
    ['berlin', 'Europe/Berlin'],
  ] as const) {
    await zone.fill(typed);
    await page.getByRole('option', { name: value }).click();
    await save.click();
    await expect(saved).toBeVisible();
    await expect(save).toBeDisabled();
    expect((await backend.calls(agencyApi.update)).at(-1)?.body).toEqual({ agencyId: 'townway', timezone: value });
  }

  await page.getByRole('link', { name: 'Event classification' }).click();
  await page.getByRole('button', { name: 'Add tag' }).click();
  const labels = page.getByRole('row').last().getByLabel('Label');
  await expect(labels.first()).toBeFocused(); // or the last row is another tag's
  await labels.first().fill('Hackathon');
  await labels.last().fill('Programmierfest');
  await save.click();
  await expect(saved).toBeVisible();
  // After the reload, the label can only come from the backend, not from what was typed.
  await page.reload();
  await expect(page.getByRole('row').last().getByLabel('Label').last()).toHaveValue('Programmierfest');
});

test('only administrators enter, and those who remove themselves leave', async ({ app, backend, browser, page }) => {
  const olga = new App(await browser.newPage(), backend);
  await olga.signIn('olga');
  await olga.open('/#/agency/townway/none/company');
  await expect(olga.page.getByText(/^Only the administrators/)).toBeVisible();
  await olga.page.waitForURL(/\/org\//);

  await app.signIn('agnes');
  await app.open('/#/agency/townway/none/company');
  const people = page.locator('mv-settings-card', { has: page.getByRole('heading', { name: 'Permissions' }) });
  // Used twice, because Cancel in the question below undoes the change of the list.
  const addOlga = async () => {
    await people.getByRole('combobox').fill('olga');
    await page.getByRole('option', { name: 'Olga Sternfeld' }).click();
  };
  const removeMyself = () => people.getByRole('button', { name: 'Remove Agnes Thorvald' }).click();
  const question = page.getByRole('dialog', { name: 'Remove yourself?' });
  // Agnes is the only person, so the list becomes empty, which gives a message instead of the
  // question.
  await removeMyself();
  await expect(people.getByText('Please keep at least one person.')).toBeVisible();
  await expect(question).toHaveCount(0); // it cannot be saved
  await addOlga();
  // Adding Olga makes the list valid, but without Agnes, so now the question appears. Cancel
  // brings Agnes back. The second attempt adds Olga first, and then the removal itself raises the
  // question.
  await question.getByRole('button', { name: 'Cancel' }).click();
  await addOlga();
  await removeMyself();
  await question.getByRole('button', { name: 'Remove me' }).click();
  await people.getByRole('button', { name: 'Save' }).click();
  // The removal takes effect on saving, and leads Agnes out of the settings.
  await page.waitForURL(/\/org\//);

  await olga.open('/#/agency/townway/none/company'); // in the page that was refused before
  await expect(olga.page.getByLabel('Company name (English)')).toBeVisible();
});
