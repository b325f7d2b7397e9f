/*
 * Takes an organiser through the life of a group: creating, changing and deleting it. Two groups
 * are compared, one that Olga makes herself and one that belongs to others, since her rights
 * differ between them. `choose` fills the member field in both forms, and the backend is asked at
 * the end what was stored.
 */
import { groupApi } from '../../src/repositories/group/group.api';
import { expect, test } from '../fixtures';

test("an organiser makes a group of the event's people, and adds somebody to a group of others", async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/groups');
  const dialog = page.getByRole('dialog');
  const save = dialog.getByRole('button', { name: 'Save' });
  const choose = async (field: string, text: string, name: string) => {
    await dialog.getByRole('combobox', { name: field }).fill(text);
    await page.getByRole('option', { name }).click();
  };
  await expect(page.getByRole('row', { name: 'Elmsund delegation' })).toContainText('Anna');

  await page.getByRole('button', { name: 'New group' }).click();
  await dialog.getByLabel('Group name').fill('Night crew');
  await choose('Members', 'Sam K', 'Sam Kilbride');
  // The backend creates the group but answers with a 504, so the form reports a failure for
  // something that has happened. Saving again must end with one "Night crew" in the table, not
  // with two.
  await backend.control('fail', { path: groupApi.create.url, isCarriedOut: true, status: 504, times: 2 });
  await save.click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await save.click();
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('row', { name: 'Night crew' })).toHaveCount(1);

  await page.getByRole('row', { name: 'Elmsund delegation' }).click();
  await expect(dialog.getByText('Only members see who belongs to the group.')).toBeVisible();
  await choose('Members', 'Ben', 'Ben');
  await dialog.getByLabel('Group name').fill('Elmsund');
  await save.click();
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('row', { name: 'Elmsund' })).toBeVisible();

  const remove = dialog.getByRole('button', { name: 'Delete' });
  await page.getByRole('row', { name: 'Elmsund' }).click();
  // Olga can add members to this group but does not administer it, so the button has to say why it
  // is of no use to her.
  await expect(remove).toHaveAttribute('title', "Only the group's administrators can delete it.");
  await page.keyboard.press('Escape');
  await page.getByRole('row', { name: 'Night crew' }).click();
  await remove.click();
  await page.getByRole('dialog', { name: 'Delete the group?' }).getByRole('button', { name: 'Delete' }).click();
  // Two dialogs were open, the group and the question. A count copes with more than one match,
  // while `toBeHidden` would fail on two.
  await expect(dialog).toHaveCount(0);
  await expect(page.getByRole('row', { name: 'Night crew' })).toHaveCount(0);

  // Reads the group as Ben, who was added above, and compares the whole name, so "Elmsund
  // delegation" would not pass.
  const read = await backend.post(groupApi.read, { groupIdList: ['elmsund'] }, await backend.as('ben'));
  expect(read).toMatchObject({ groupById: { elmsund: { success: true, model: { name: 'Elmsund' } } } });
});
