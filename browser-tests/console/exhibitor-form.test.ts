/*
 * Tests the organiser's form for exhibitors: creating and publishing one, approving what came in
 * by an edit link, sending links by e-mail, and deleting. The tests start from the list and reach
 * stored exhibitors through openExhibitor. They check the dialog itself and also what comes out of
 * it, such as a participant's view, the request bodies and the newest mail. Several steps rely on
 * state left by earlier ones, like a typed but unsaved name, so their order matters.
 */
import type { Page } from '@playwright/test';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { violations } from '../accessibility';
import { App, expect, test } from '../fixtures';

const list = '/#/org/expo/admin/vendor/list';
/**
 * Relative to the directory the tests are started from.
 */
const photo = 'sample-backend/world/media/photos/depot.jpg';

/**
 * Waits for the Cancel button, so the form is ready when it is returned. The name may be just a
 * part of the row's name, but it must fit one row only, or the click fails.
 */
async function openExhibitor(page: Page, name: string) {
  await page.getByRole('row', { name }).click();
  const form = page.getByRole('dialog', { name: 'Exhibitor' });
  await form.getByRole('button', { name: 'Cancel' }).waitFor();
  return form;
}

test('A new exhibitor is in the directory at once, with its contact data and pictures, until it is unpublished', async ({
  app,
  backend,
  browser,
  page,
}) => {
  await app.signIn('olga');
  await app.open(list);
  await page.getByRole('button', { name: 'New exhibitor' }).click();
  const form = page.getByRole('dialog', { name: 'New exhibitor' });
  await form.getByRole('button', { name: 'Save' }).click();
  // Saving the empty form must move the focus to the missing name, and the typing that follows
  // relies on it.
  await expect(form.getByLabel('Name (English)')).toBeFocused();
  await page.keyboard.type('Kranfeld');
  await form.getByRole('combobox', { name: 'Category as exhibitor' }).click();
  await page.getByRole('option', { name: 'Premium exhibitor' }).click();
  await form.getByLabel('General phone number').fill('+49 421 555 0177');
  await form.getByLabel('LinkedIn').fill('kranfeld');
  const media = form.getByRole('group', { name: 'Pictures and files' });
  // The first and the third file field get the same photo. One is then shown as a file and the
  // other as a picture, so one button of each kind is expected.
  for (const field of [0, 2]) await media.locator('input[type=file]').nth(field).setInputFiles(photo);
  // Waiting for both buttons also keeps the save from starting before the uploads have shown up.
  for (const stored of ['Remove file', /^Picture/]) await expect(media.getByRole('button', { name: stored })).toHaveCount(1);

  // Halvoro gets the external ID A7 directly in the backend while the form is already open. Saving
  // A7 must therefore be refused with the name of its holder, and A8 is free.
  const holder = { orgId: 'expo', vendorId: 'exhibitor1', editAuthor: { accountId: 'olga', isOrganiser: true }, extId: 'A7' };
  await backend.post(vendorApi.update, holder, await backend.as('olga'));
  await form.getByLabel('External ID').fill('A7');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByRole('alert')).toContainText('Halvoro has this external ID already');
  await form.getByLabel('External ID').fill('A8');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form).toBeHidden();

  const anna = new App(await browser.newPage(), backend);
  await anna.signIn('anna');
  await anna.open('/#/org/expo/vendor/exibitors');
  await anna.page.getByRole('combobox', { name: 'Search by name' }).fill('Kranfeld');
  await anna.page
    .getByRole('region', { name: 'Exhibitors' })
    .getByRole('button', { name: /^Kranfeld/ })
    .click();
  await expect(anna.page.getByRole('heading', { name: 'Kranfeld', level: 1 })).toBeVisible();
  await expect(anna.page.getByText('+49 421 555 0177')).toBeVisible();
  // Only 'kranfeld' was typed into the form; the page makes the full address from it.
  await expect(anna.page.getByRole('link', { name: 'LinkedIn' })).toHaveAttribute('href', 'https://www.linkedin.com/company/kranfeld');

  const stored = await openExhibitor(page, 'Kranfeld');
  // The wait is set up before the menu is used, so that the download cannot be missed.
  const download = page.waitForEvent('download');
  await stored.getByRole('button', { name: 'Picture 1' }).click();
  await page.getByRole('menuitem', { name: 'Download' }).click();
  expect((await download).suggestedFilename()).toBe('depot.jpg');
  // The new name is typed but not saved before the switch is used. Unpublishing must take effect
  // at once and still leave the typed name in the field.
  await stored.getByLabel('Name (English)').fill('Kranfeld Works');
  await stored.getByRole('switch', { name: 'Published' }).click();
  await expect(stored.getByText('Unpublished')).toBeVisible();
  await expect(stored.getByLabel('Name (English)')).toHaveValue('Kranfeld Works');
  // Save has not been clicked yet, so what Anna no longer sees after the reload is the work of the
  // switch alone.
  await anna.page.reload();
  await expect(anna.page.getByText('+49 421 555 0177')).toBeHidden();

  await stored.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(stored).toBeHidden();
  // The result is not needed: stored finds its dialog by role and name, so it fits the reopened
  // form as well.
  await openExhibitor(page, 'Kranfeld Works');
  await stored.getByRole('switch', { name: 'Published' }).click();
  await expect(stored.getByText('Unpublished')).toBeHidden();
  await stored.getByRole('button', { name: 'Cancel' }).click();
  await expect(stored).toBeHidden(); // without a question: nothing is left to save
});

test('What was entered by an edit link is compared, corrected and approved, and nothing that was typed is lost', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('olga');
  await app.open(list);
  const form = await openExhibitor(page, 'Norrvik');
  const [phone, description] = [form.getByLabel('General phone number'), form.getByLabel('Description (English)', { exact: true })];
  // The form opens with the version that came in by the edit link, and this phone number belongs
  // to it.
  await expect(phone).toHaveValue('+47 555 1300');
  // Checks the dialog alone, not the page behind it.
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);
  // Each version keeps its own typing: 'Ten barges' goes into the edited version and the longer
  // website address into the official one. Switching between them must bring back the right text
  // on each side.
  await description.fill('Ten barges');
  await form.getByRole('radio', { name: 'Official version' }).click();
  await expect(description).toHaveValue(/^Seven electric barges/);
  await form.getByLabel('Website').fill('https://norrvik.test/barges');
  await form.getByRole('radio', { name: 'Last edited by Jonas Feldkamp' }).click();
  await expect(description).toHaveValue('Ten barges');
  await expect(form.getByLabel('Website')).toHaveValue('https://norrvik.test');

  // Refuses the first approval only. What was typed must still be there for the second one.
  await backend.control('fail', { path: vendorApi.update.url, reason: 'FORBIDDEN', times: 1 });
  await form.getByRole('button', { name: 'Approve' }).click();
  await expect(form.getByRole('alert')).toBeVisible();
  await expect(description).toHaveValue('Ten barges');
  await form.getByRole('button', { name: 'Approve' }).click();
  // The approval has taken over the edited version, but the website typed into the official one
  // was not part of it. It stays in the form as an open change until Save.
  await expect(form.getByText('is not saved yet')).toBeVisible();
  await expect(form.getByRole('radio', { name: 'Official version' })).toBeHidden();
  await expect(description).toHaveValue('Ten barges');
  await expect(phone).toHaveValue('+47 555 1300');
  await expect(form.getByLabel('Website')).toHaveValue('https://norrvik.test/barges');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form).toBeHidden();
  const updates = (await backend.calls(vendorApi.update)).map(({ body }) => body);
  // The last two calls are the approval and the save, which leaves out the refused attempt before
  // them. The approval carries 'Ten barges' and the phone number along with discardForm, and the
  // save sends only the website that was still open.
  expect(updates.slice(-2)).toEqual([
    expect.objectContaining({ discardForm: true, phone: '+47 555 1300', description: expect.objectContaining({ EN_US: 'Ten barges' }) }),
    { orgId: 'expo', vendorId: 'exhibitor3', editAuthor: expect.anything(), website: 'https://norrvik.test/barges' },
  ]);
});

test('An exhibitor gets the links to edit its page, its speakers and its sessions, and is deleted after a question', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('olga');
  await app.open(list);
  const form = await openExhibitor(page, 'Halvoro');
  // Opens the menu anew for each link, as the exhibitor's form stays open behind the dialogs.
  const send = async (link: string) => {
    await form.getByRole('button', { name: 'Send email' }).click();
    await page.getByRole('menuitem', { name: link }).click();
  };
  await send('Link to edit its page');
  const recipients = page.getByRole('dialog', { name: 'Send edit link' });
  await recipients.getByLabel('Email addresses').fill('office@halvoro.test, desk@halvoro.test');
  // With addresses typed, Cancel asks first. Choosing 'Edit' returns to the dialog, and the Send
  // that follows still has both addresses.
  await recipients.getByRole('button', { name: 'Cancel' }).click();
  // It does not offer to save, as that would send the link.
  await page.getByRole('dialog', { name: 'You have changed content' }).getByRole('button', { name: 'Edit' }).click();
  await recipients.getByRole('button', { name: 'Send' }).click();
  await expect(page.getByText('Sent to office@halvoro.test, desk@halvoro.test')).toBeVisible();
  await expect(recipients).toBeHidden();
  // The newest mail goes to the second address, so each address gets a mail of its own, in the
  // order typed.
  expect((await backend.newestMail()).to).toBe('desk@halvoro.test');

  await send('Link to name its speakers');
  const speakers = page.getByRole('dialog', { name: 'Send speaker form' });
  await speakers.getByLabel('Email addresses').fill('stage@halvoro.test');
  await speakers.getByRole('button', { name: 'Send' }).click();
  await expect(speakers).toBeHidden();
  expect(await backend.newestMail()).toMatchObject({ to: 'stage@halvoro.test', subject: 'Sample Expo: Who speaks for Halvoro?' });

  await send('Link to edit its sessions');
  const permissions = page.getByRole('dialog', { name: 'Send form email' });
  // Only this switch is touched, so editAddSpeaker is the one permission that is true in the
  // request below. No address is typed here, and the request has none.
  await permissions.getByRole('switch', { name: 'Allow session host to add speakers' }).click();
  await permissions.getByRole('button', { name: 'Send' }).click();
  await expect(permissions).toBeHidden();
  expect((await backend.calls(vendorApi.sendLectureForm)).map(({ body }) => body)).toEqual([
    { orgId: 'expo', vendorId: 'exhibitor1', editRoom: false, editAddSpeaker: true, editRemoveSpeaker: false },
  ]);
  const { link } = await backend.newestMail();
  // Fetches the link without leaving the page, because the open form is still needed for the
  // deletion.
  expect(await (await page.request.get(link!)).text()).toContain('This form is not part of the app');

  const question = page.getByRole('dialog', { name: 'Are you sure you want to delete Halvoro from the vendors?' });
  await form.getByRole('button', { name: 'Delete' }).click();
  // Answering 'No' must keep the exhibitor and its form, so that the same button can ask again.
  await question.getByRole('button', { name: 'No' }).click();
  await expect(form).toBeVisible();
  await form.getByRole('button', { name: 'Delete' }).click();
  await question.getByRole('button', { name: 'Yes' }).click();
  await expect(form).toBeHidden();
  // The form closing is not enough: the row has to leave the list too.
  await expect(page.getByRole('row', { name: 'Halvoro' })).toHaveCount(0);
});
