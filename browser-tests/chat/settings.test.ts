import type { Page } from '@playwright/test';
import { blockApi } from '../../src/repositories/block/block.api';
import { contactApi } from '../../src/repositories/contact/contact.api';
import { groupApi } from '../../src/repositories/group/group.api';
import { violations } from '../accessibility';
import { answersShown, type App, expect, pendingRequests, phone, test } from '../fixtures';

const settings = (page: Page) => page.getByRole('dialog').filter({ hasText: 'Chat settings' });
const rows = (page: Page) => page.getByRole('region', { name: 'Chats' }).getByRole('button');
const row = (page: Page, name: string) => rows(page).filter({ hasText: name });

async function openSettings({ page }: App, name: string): Promise<void> {
  await row(page, name).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
  const isPhone = page.viewportSize()?.width === phone.viewport.width;
  if (isPhone) await page.getByRole('banner').getByRole('button', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Chat settings' }).click();
}

for (const [device, options] of Object.entries({ desktop: {}, phone })) {
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test.beforeEach(async ({ app }) => {
      await app.signIn('anna');
      await app.open('/#/inbox/list');
    });

    test('silences a chat, and copies its address', async ({ app, page, context }) => {
      await context.grantPermissions(['clipboard-read', 'clipboard-write']);
      await openSettings(app, 'Quayline');
      const silence = settings(page).getByRole('switch', { name: 'Silence this chat' });
      await silence.click();
      await expect(silence).toBeChecked();
      expect(await violations(page)).toEqual([]);

      const address = await settings(page).getByRole('textbox').inputValue();
      await settings(page).getByRole('button', { name: 'Copy address' }).click();
      await expect(page.getByText('Email address copied')).toBeVisible();
      expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(address);

      await app.open('/#/inbox/list');
      await page.reload();
      await expect(row(page, 'Quayline')).toContainText('Silenced');
      await openSettings(app, 'Quayline');
      await expect(silence).toBeChecked();
    });

    test('gives a contact another name, and the first place among the contacts', async ({ app, backend, page }) => {
      await openSettings(app, 'Sam Kilbride');
      await settings(page).getByRole('button', { name: 'Add to favourite contacts' }).click();
      await expect(settings(page).getByRole('button', { name: 'Remove from favourite contacts' })).toBeVisible();
      await settings(page).getByRole('button', { name: 'Rename' }).click();
      const dialog = page.getByRole('dialog', { name: 'Rename contact' });
      const save = dialog.getByRole('button', { name: 'Save' });
      await dialog.getByLabel('Last name').fill(' ');
      await dialog.getByLabel('First name').fill('');
      await expect(save).toBeDisabled();
      await dialog.getByLabel('Last name').fill('Zora');
      expect(await violations(page)).toEqual([]);
      await backend.control('fail', { path: contactApi.update.url, reason: 'FORBIDDEN' });
      await save.click();
      await expect(dialog.getByRole('alert')).toBeVisible();
      await save.click();
      await expect(dialog).toBeHidden();
      await page.keyboard.press('Escape');
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Zora');

      await app.open('/#/inbox/list');
      await page.reload();
      await expect(row(page, 'Zora')).toBeVisible();
      await app.open('/#/create-group/members');
      await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('zora');
      await expect(page.getByRole('checkbox', { name: 'Zora' })).toBeVisible();
      await page.getByRole('searchbox', { name: 'Search', exact: true }).fill('');
      await page.goBack();
      if (device === 'phone') await app.tab('Contacts').click();
      else await page.getByRole('button', { name: 'Open my contacts popup' }).click();
      await expect(page.locator('kiv-directory-lib-directory-layout .row > button').nth(1)).toHaveText('Zora'); // after Ben
    });

    test('blocks somebody once the backend agrees', async ({ app, backend, page }) => {
      await openSettings(app, 'Orla Hartigan');
      await settings(page).getByRole('button', { name: 'Block' }).click();
      const question = page.getByRole('dialog', { name: 'Block this person?' });
      await backend.control('fail', { path: blockApi.update.url, reason: 'FORBIDDEN' });
      await question.getByRole('button', { name: 'Block' }).click();
      await expect(question.getByRole('alert')).toBeVisible();

      await question.getByRole('button', { name: 'Block' }).click();
      await expect(page.getByText('Contact blocked')).toBeVisible();
      await expect(page).toHaveURL(/inbox\/list$/);
      await page.reload();
      await openSettings(app, 'Orla Hartigan');
      await expect(settings(page).getByRole('button', { name: 'You have blocked this person' })).toBeDisabled();
    });

    test('leaves a group once the backend agrees', async ({ app, backend, page }) => {
      await openSettings(app, 'Night logistics table');
      await settings(page).getByRole('button', { name: 'Leave group' }).click();
      const question = page.getByRole('dialog', { name: 'Leave the group?' });
      await backend.control('fail', { path: groupApi.leave.url, reason: 'FORBIDDEN' });
      await question.getByRole('button', { name: 'Leave group' }).click();
      await expect(question.getByRole('alert')).toBeVisible();
      await question.getByRole('button', { name: 'Cancel' }).click();
      await app.openScreen('/inbox/list');
      await openSettings(app, 'Night logistics table');

      await settings(page).getByRole('button', { name: 'Leave group' }).click();
      await question.getByRole('button', { name: 'Leave group' }).click();
      await expect(page.getByText('You have left the group')).toBeVisible();
      await expect(row(page, 'Quayline')).toBeVisible();
      await expect(row(page, 'Night logistics table')).toBeHidden();
      await page.reload();
      await expect(row(page, 'Quayline')).toBeVisible();
      await expect(row(page, 'Night logistics table')).toBeHidden();
      await app.open('/#/inbox/chat/GROUP-nightTable');
      await page.getByRole('button', { name: 'Back to your chats' }).click();
      await expect(row(page, 'Quayline')).toBeVisible();
    });
  });
}

test('an administrator deletes a group', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/inbox/list');
  await openSettings(app, 'Elmsund delegation');
  await settings(page).getByRole('button', { name: 'Delete group' }).click();
  await page.getByRole('dialog', { name: 'Delete the group?' }).getByRole('button', { name: 'Delete group' }).click();
  await expect(page.getByText('Group deleted')).toBeVisible();
  await expect(row(page, 'Quayline')).toBeVisible();
  await expect(row(page, 'Elmsund delegation')).toBeHidden();
});

test.describe('on a phone', () => {
  test.use(phone);

  test("the title leads to the group's page, and back", async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/inbox/chat/GROUP-nightTable');
    await page.getByRole('banner').getByRole('button', { name: 'Night logistics table' }).tap();
    await expect(page.getByRole('heading', { name: '7 members' })).toBeVisible();
    await expect(page.getByRole('button', { name: 'Leave group' })).toBeVisible();
    await page.getByRole('banner').getByRole('button', { name: 'Back' }).tap();
    await expect(page).toHaveURL(/inbox\/chat\/GROUP-nightTable$/);
    await page.getByRole('banner').getByRole('button', { name: 'Back' }).tap();
    await expect(row(page, 'Quayline')).toBeVisible();
  });
});

test("names a group's members when the pointer or the keyboard asks for them", async ({ app, page }) => {
  await page.clock.install();
  const pending = pendingRequests(page);
  await app.signIn('anna');
  await app.open('/#/inbox/chat/GROUP-nightTable');
  const members = page.getByRole('button', { name: /^Yasmin Aydiner, Anna Wintermoor/ });
  const popup = page.getByRole('dialog').filter({ hasText: 'Leila Haddadi' });
  await members.waitFor();
  await answersShown(page, pending); // the note of the next session moves what is below it
  await members.hover();
  await popup.getByText('Leila Haddadi').hover();
  await page.clock.runFor(700); // longer than the delay after which the popup would close
  await expect(popup).toBeVisible();
  await page.mouse.move(0, 0);
  await expect(popup).toBeHidden();

  await members.press('Enter');
  await expect(popup).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(popup).toBeHidden();
  await expect(members).toBeFocused();
});
