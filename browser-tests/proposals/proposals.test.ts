/*
 * Covers proposals from both sides: attendees who browse, download and rate them, and organisers
 * who publish, correct and delete them. Changes are made through the page or directly in the
 * backend, and the tests then check what the open page shows. The organiser's test is one long
 * sequence, in which the row is found by its old name until the new one has been saved. Calls to
 * the backend are held back or refused to check the moments before an answer and after a failure.
 */
import { adminProposalApi, proposalApi } from '../../src/repositories/proposal/proposal.api';
import { violations } from '../accessibility';
import { answersShown, expect, openRow, pendingRequests, phone, test } from '../fixtures';

for (const device of ['desktop', 'phone'] as const)
  test.describe(`Proposals on a ${device}`, () => {
    // Called inside the describe block, this applies to the phone's tests and leaves those of the
    // desktop alone.
    if (device === 'phone') test.use(phone);

    test('are found by their tab, with poster and author, and keep the stars that somebody gives', async ({ app, page }) => {
      const pending = pendingRequests(page);
      await app.signIn('anna');
      await app.open('/#/org/expo/proposals');
      const proposal = page.getByRole('button', { name: 'Bread at four: a bakery without a van' });
      await proposal.waitFor();
      expect(await violations(page)).toEqual([]);
      await proposal.click();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Bread at four: a bakery without a van');
      await expect(page.getByRole('button', { name: 'Lotte Quistorp Master Baker' })).toBeVisible();
      expect(await violations(page)).toEqual([]);

      // The wait starts before the click and is awaited after it, since a download that begins at
      // once would otherwise be missed.
      const download = page.waitForEvent('download');
      await page.getByRole('button', { name: /e-Poster/ }).click();
      expect((await download).suggestedFilename()).toBe('Brot um vier.pdf');

      // Holds back the answer to the rating, so the star has to appear checked before the backend
      // has replied. Only after the release and the answer is it reloaded, which shows that the
      // rating was stored.
      const letGo = await app.hold(proposalApi.rate);
      await page.getByRole('radio', { name: '4 of 5 stars' }).click();
      await expect(page.getByRole('radio', { name: '4 of 5 stars' })).toBeChecked();
      letGo();
      await answersShown(page, pending);
      await page.reload();
      await expect(page.getByRole('radio', { name: '4 of 5 stars' })).toBeChecked();
      await expect(page.getByText('Ratings', { exact: true })).toHaveCount(0);
    });
  });

test('Authors read their own proposal before it is published, and do not rate it', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/proposal/proposal10');
  await expect(page.getByText('Not published yet')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Anna Wintermoor/ })).toBeVisible();
  // A count of zero would also hold on a page that is still loading, so the checks above first
  // wait for the proposal and its author.
  await expect(page.getByText('Your rating')).toHaveCount(0);
});

test('A proposal that organisers publish or rename reaches whoever has the list open', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/proposals');
  // Locators search again at each use, so this also finds entries that appear or change their name
  // later.
  const proposal = (name: string) => page.getByRole('button', { name });
  await proposal('Thirty shops, one key').waitFor();
  // Once another proposal is listed, the absence of this one means that it is unpublished, not
  // that the list is still empty.
  await expect(proposal('Tyres!')).toHaveCount(0);
  // Both changes bypass the page, and nothing reloads it afterwards, so the open list has to learn
  // of them by itself.
  await backend.control('change', { kind: 'proposal', id: 'proposal11', fields: { isPublished: true } });
  await backend.control('change', { kind: 'proposal', id: 'proposal5', fields: { name: 'One key for all' } });
  await expect(proposal('Tyres!')).toBeVisible();
  await expect(proposal('One key for all')).toBeVisible();
});

test('Organisers publish a proposal, correct its text, see who has rated it, and delete it', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/lecture/proposals');
  await expect(page.getByRole('row', { name: /Bread at four/ }).getByRole('cell', { name: '4.8 (4)' })).toBeVisible();
  await openRow(page.getByRole('row', { name: /Tyres!/ }));
  const dialog = page.getByRole('dialog', { name: 'Edit proposal' });
  await dialog.getByRole('button', { name: 'Files and ratings' }).click();
  await expect(page.getByText('Not published yet')).toBeVisible();
  await page.goBack();
  // The link to files and ratings has left the list, so after going back the row must be opened
  // again. The dialog's locator can be reused.
  await openRow(page.getByRole('row', { name: /Tyres!/ }));
  await dialog.getByRole('switch', { name: 'Published' }).click();
  await dialog.getByRole('textbox', { name: /^Name/ }).first().fill('Tyres, in ten minutes');
  // Refuses one call only: the first save shows an alert and must keep the typed name, and the
  // second click on Save sends the same input successfully.
  await backend.control('fail', { path: adminProposalApi.update.url, reason: 'FORBIDDEN', times: 1 });
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await expect(dialog.getByRole('textbox', { name: /^Name/ }).first()).toHaveValue('Tyres, in ten minutes');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(dialog).toHaveCount(0);
  await expect(page.getByRole('row', { name: /Tyres, in ten minutes/ })).toBeVisible();

  await app.open('/#/org/expo/proposal/proposal1/ratings');
  await expect(page.getByText('4 ratings')).toBeVisible();
  await expect(page.getByRole('button', { name: /Ida Winterberg/ })).toBeVisible();

  await app.open('/#/org/expo/admin/lecture/proposals');
  await openRow(page.getByRole('row', { name: /Tyres, in ten minutes/ }));
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(dialog).toHaveCount(0);
  // The pattern matches the old name as well as the corrected one, so neither may be left in the
  // table.
  await expect(page.getByRole('row', { name: /Tyres/ })).toHaveCount(0);
});
