/*
 * Edits an exhibitor's page section by section as its admin and then reads it as a participant.
 * The first test goes from a refused save in the event's page to the separate form, back to the
 * public page and on to another login, reloading on the way so that the texts come from the
 * backend. The second clears what the tags are made of and expects the dialog to say so.
 */
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { violations } from '../accessibility';
import { expect, test } from '../fixtures';

test('An admin edits the page of an exhibitor, and participants see the changes', async ({ app, backend, page }) => {
  const dialog = page.getByRole('dialog');
  const save = dialog.getByRole('button', { name: 'Save' });
  const edit = (section: string) => page.getByRole('button', { name: `Edit ${section}` }).click();
  // Without exact, a name would also match longer ones that contain it.
  const field = (name: string) => dialog.getByRole('textbox', { name, exact: true });
  await app.signIn('vera');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor0');

  await edit('name and pictures');
  await field('Name (English)').fill('Quayline Works');
  // Set before the click so that the first save is refused. The second click sends the same input
  // again and succeeds, so the failure holds for one request only.
  await backend.control('fail', { path: vendorApi.update.url, reason: 'FORBIDDEN' });
  await save.click();
  await expect(dialog.getByRole('alert')).toContainText('You do not have permission to change this');
  // A refused save must leave the dialog open with what was typed.
  await expect(field('Name (English)')).toHaveValue('Quayline Works');
  expect(await violations(page)).toEqual([]);
  await save.click();
  await expect(dialog).toHaveCount(0);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Quayline Works', level: 1 })).toBeVisible();
  // The dialog must not open again with the reload.
  await expect(dialog).toHaveCount(0);

  await app.open('/#/ngx-form/exhibitor/expo/exhibitor0');
  const publicPage = page.getByRole('button', { name: 'Back to the public page' });
  await publicPage.waitFor(); // which has such buttons as well
  await edit('description');
  // The asterisks are markup for emphasis: the public page has to show the sentence without them.
  await field('Text (English)').fill('Vans for *narrow* streets');
  await field('Text (German)').fill('Wagen für *enge* Straßen');
  await save.click();
  await expect(dialog).toHaveCount(0);

  await edit('contact information');
  await field('Address').fill('Dock Road 14');
  // Not a complete address, so the form refuses it and stays open; the other field keeps its text
  // for the next attempt.
  await field('Website').fill('quayline');
  await save.click();
  await expect(dialog.getByText('Not a valid website url')).toBeVisible();
  await field('Website').fill('https://quayline.test/vans');
  await save.click();
  await expect(dialog).toHaveCount(0);

  await publicPage.click();
  await expect(page).toHaveURL(/org\/expo\/vendor/);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Quayline Works', level: 1 })).toBeVisible();
  await expect(page.getByText('Vans for narrow streets')).toBeVisible();
  await expect(page.getByText('Dock Road 14')).toBeVisible();

  await app.signIn('ben');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor0');
  // Ben reads the German text that was saved together with the English one, and gets no buttons
  // for editing.
  await expect(page.getByText('Wagen für enge Straßen')).toBeVisible();
  await expect(page.locator('mv-edit-section button')).toHaveCount(0);
});

test('an event without tags says so to its exhibitors', async ({ app, backend, page }) => {
  // Products stay enabled but have no catalogues, so the dialog meets an empty choice and not a
  // feature that is switched off. This and the craftConfig entries have to be cleared before the
  // page loads them.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { products: { isEnabled: true, catalogs: [] }, subjects: [] } });
  for (const id of ['business', 'customers', 'support']) await backend.control('change', { kind: 'craftConfig', id, fields: null });
  await app.signIn('vera');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor0');
  await page.getByRole('button', { name: 'Edit tags' }).click();
  await expect(page.getByRole('dialog').getByText('The organisers have not added any tags yet.')).toBeVisible();
});
