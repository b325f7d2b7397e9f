/*
 * Drives the admin block on a person's page, once on a desktop and once on a phone, and checks
 * that a participant does not get to see it. The organiser's test is one chain: a refused change,
 * a saved one, a copied link, a reload and the deletion, so a later step builds on what the
 * earlier ones left in the backend. Failures are ordered from the backend just before the click
 * that should meet them.
 */
import { formLinkApi } from '../../src/repositories/org-profile/form-link.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { violations } from '../accessibility';
import { type App, expect, phone, test } from '../fixtures';

/**
 * Waits for the name in the heading, so that a check for something hidden is not met by a page
 * that is still loading.
 */
const openSam = async (app: App, user: string) => {
  await app.signIn(user);
  await app.open('/#/org/expo/participants/participant/samPrf');
  await expect(app.page.getByRole('heading', { level: 1 })).toHaveText('Sam Kilbride');
};

for (const device of ['desktop', 'phone'] as const)
  test.describe(`on a ${device}`, () => {
    // Spreading `false` adds nothing, so the desktop run keeps its default settings. The clipboard
    // permissions let the page write the link and let the test read it back.
    test.use({ ...(device === 'phone' && phone), permissions: ['clipboard-read', 'clipboard-write'] });

    test('organisers change, link and delete a person on their page', async ({ app, backend, page }) => {
      await openSam(app, 'olga');
      const block = page.locator('kiv-profile-admin-lib-button-view');
      const [vip, copy] = [
        block.getByRole('switch', { name: 'VIP participant' }),
        block.getByRole('button', { name: 'Copy speaker link' }),
      ];
      const popup = page.getByRole('dialog');
      const confirm = () => popup.getByRole('button', { name: 'OK' }).click();

      // The refusal is used up by the first click: the switch falls back to off, and the same
      // click then succeeds.
      await backend.control('fail', { path: orgProfileApi.adminUpdate.url, reason: 'FORBIDDEN' });
      await vip.click();
      await expect(popup).toContainText('The change was not saved');
      await confirm();
      await expect(vip).not.toBeChecked();
      await vip.click();
      await expect(vip).toBeChecked();
      await block.getByRole('combobox', { name: 'Ticket' }).click();
      await page.getByRole('option', { name: 'Visitor' }).click();
      await page.keyboard.press('Escape');
      // Three calls are one refused VIP change, its repetition and one ticket change.
      await expect.poll(async () => (await backend.calls(orgProfileApi.adminUpdate)).length).toBe(3);
      expect(await violations(page)).toEqual([]);

      await backend.control('fail', { path: formLinkApi.read.url, reason: 'NOT_FOUND' });
      await copy.click();
      await expect(popup).toContainText('There is no such link');
      await confirm();
      await copy.click();
      await expect(page.locator('.kiv-toast')).toHaveText('Text copied');
      expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('/#/action/');

      // After a reload the values can no longer come from what the page remembered.
      await page.reload();
      await expect(vip).toBeChecked();
      await expect(block.getByRole('combobox', { name: 'Ticket' })).toHaveText(/Visitor/);
      await expect(page.getByRole('article', { name: 'Cold chains, warm cities' })).toBeAttached();
      await block.getByRole('button', { name: 'Delete' }).click();
      await expect(popup).toContainText('Sessions that lose a speaker: 3.');
      await popup.getByRole('button', { name: 'Delete' }).click();
      await expect(page).toHaveURL(/participants\/list/);
      await expect(block).toBeHidden();
    });
  });

test('participants do not see what organisers can do', async ({ app, page }) => {
  await openSam(app, 'anna');
  await expect(page.getByRole('article', { name: 'Cold chains, warm cities' })).toBeVisible();
  await expect(page.getByText('Admin Settings')).toBeHidden();
});
