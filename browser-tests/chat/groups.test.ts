/*
 * Takes a group through its life in the browser: creation, changes to its members, name, photo and
 * administrators, and finally a member's removal. In the long test Anna acts while Sam watches
 * from a page of his own, and his page has to follow without being reloaded. Its steps build on
 * each other, so members and rights at one point result from everything before it. The phone tests
 * deal with the creation alone, which has separate pages there, and with what it keeps when the
 * user goes back or is refused.
 */
import type { Page } from '@playwright/test';
import { resolve } from 'node:path';
import { groupApi } from '../../src/repositories/group/group.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

/**
 * Made absolute from the working directory, so the tests have to start in the folder that holds
 * `sample-backend`.
 */
const photo = resolve('sample-backend/world/media/photos/harbour.jpg');
const person = (page: Page, name: string) => page.getByRole('checkbox', { name });
/**
 * Limited to the conversation, as the same notice can also be the preview in the chat list.
 */
const messages = (page: Page) => page.locator('kiv-chat-lib-conversation');
const member = (page: Page, name: string) => page.getByRole('listitem').getByRole('button', { name });

/**
 * A click on the row opens a menu, whose items are looked up on the whole page and not within the
 * row. One menu has to be closed before the next is opened.
 */
async function choose(page: Page, name: string, action: string): Promise<void> {
  await member(page, name).click();
  await page.getByRole('menuitem', { name: action }).click();
}

test('an administrator changes a group, and its members see it at once', async ({ app, backend, browser }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.open('/#/inbox/list');
  await page.getByRole('button', { name: 'New chat' }).click();
  await page.getByRole('button', { name: 'New group chat' }).click();
  const creation = page.getByRole('dialog', { name: 'New group' });
  // Anna knows them only from a group and from a meeting.
  for (const name of ['Nils Gyllenhammar', 'Vera Halloran']) {
    // Each name is searched for on its own and has to turn up, but neither person is ticked, so
    // they don't join the group.
    await creation.getByRole('searchbox').fill(name);
    await expect(person(page, name)).toBeVisible();
  }
  // Clears the search, which would otherwise still narrow the list to the last name and hide the
  // two who are to be ticked.
  await creation.getByRole('searchbox').fill('');
  await person(page, 'Sam Kilbride').click();
  await person(page, 'Tessa Lindqvist').click();
  expect(await violations(page)).toEqual([]);
  await creation.getByRole('button', { name: 'Next' }).click();
  await creation.getByLabel('Group photo').setInputFiles(photo);
  await creation.getByLabel('Group name').fill('Supper club');
  // The button to remove the photo appears when there is one, so the group isn't created before
  // the photo has been taken in.
  await expect(creation.getByRole('button', { name: 'Remove file' })).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await creation.getByRole('button', { name: 'Create' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Supper club');
  await expect(creation).toBeHidden();
  // The notice names several people, and the pattern leaves room for others in front of Tessa.
  await expect(messages(page).getByText(/Anna Wintermoor added .*Tessa Lindqvist/)).toBeVisible();

  const sam = new App(await browser.newPage(), backend);
  await sam.signIn('sam');
  await sam.open('/#/inbox/list');
  await sam.page.getByRole('region', { name: 'Chats' }).getByRole('button', { name: 'Supper club' }).click();
  // The part behind `/inbox/chat/` is the id of the new group. It has to be read while the chat is
  // open, because the routes to the profile below are built from it.
  const [, groupChat] = page.url().split('/inbox/chat/');

  await app.open(`/#/inbox/profile/${groupChat}`);
  await page.getByRole('button', { name: 'Add members' }).click();
  const members = page.getByRole('dialog', { name: 'Edit group members' });
  // The dialog starts with the present members ticked. The click on Tessa therefore removes her,
  // while the click on Ben adds him, and one update carries both.
  await expect(person(page, 'Tessa Lindqvist')).toBeChecked();
  await person(page, 'Ben Adeyami').click();
  await person(page, 'Tessa Lindqvist').click();
  await members.getByRole('button', { name: 'Update' }).click();
  await expect(members).toBeHidden();
  // Sam's chat was opened before the change, so the notices reach him while he is looking at it.
  for (const it of [page, sam.page]) {
    await expect(messages(it).getByText('Anna Wintermoor added Ben Adeyami')).toBeVisible();
    await expect(messages(it).getByText('Anna Wintermoor removed Tessa Lindqvist from group Supper club')).toBeVisible();
  }

  await app.open(`/#/inbox/profile/${groupChat}`);
  await page.getByRole('button', { name: 'Edit name and description' }).click();
  const details = page.getByRole('dialog', { name: 'Group name & description' });
  await details.getByLabel('Group name').fill('Breakfast club');
  await details.getByRole('button', { name: 'Save' }).click();
  await expect(details).toBeHidden();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Breakfast club');
  await expect(sam.page.getByRole('heading', { level: 1 })).toHaveText('Breakfast club');

  await sam.open(`/#/inbox/profile/${groupChat}`);
  // The pattern covers the three controls of an administrator, so the count is 3 with the right
  // and 0 without it.
  const controls = sam.page.getByRole('button', { name: /Add members|Edit name|Remove file/ });
  // A page that is still empty has no controls either. Waiting for a member first gives the count
  // of 0 its meaning.
  await expect(member(sam.page, 'Ben Adeyami')).toBeVisible();
  await expect(controls).toHaveCount(0);
  await member(sam.page, 'Ben Adeyami').click();
  // The full list of entries is compared, so an additional one for an ordinary member, such as
  // removing somebody, would fail.
  await expect(sam.page.getByRole('menuitem')).toHaveText(['Profile', 'Chat']);
  await sam.page.keyboard.press('Escape');
  await choose(page, 'Sam Kilbride', 'Make administrator');
  // Sam's profile page stays open throughout, and the controls come and go as his role changes.
  await expect(controls).toHaveCount(3);
  await expect(member(page, 'Sam Kilbride')).toContainText('Administrator'); // on which the menu depends
  await choose(page, 'Sam Kilbride', 'Remove as administrator');
  await expect(controls).toHaveCount(0);

  // The group's photo as Sam sees it, used to follow its removal and its return from Anna's side.
  const shown = sam.page.locator('kiv-inbox-lib-group-profile kiv-chat-lib-icon img');
  await page.getByRole('button', { name: 'Remove file' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(shown).toHaveCount(0);
  await page.getByLabel('Group photo').setInputFiles(photo);
  await expect(shown).toBeVisible();
  await choose(page, 'Sam Kilbride', 'Remove from group');
  await page.getByRole('dialog').getByRole('button', { name: 'Remove from group' }).click();
  // The group began with Anna, Sam and Tessa. Ben came and Tessa left, and now Sam is gone, which
  // leaves Anna and Ben.
  await expect(page.getByRole('heading', { name: '2 members' })).toBeVisible();
  await expect(sam.page.getByRole('heading', { name: 'You are no longer in the group “Breakfast club”' })).toBeVisible();
  await expect(sam.page.getByRole('button', { name: 'Back to your chats' })).toBeVisible();
  // Besides the name, the pattern looks for a row that begins with "Group", so an entry that
  // merely lost its name would be found too.
  await expect(sam.page.getByRole('region', { name: 'Chats' }).getByRole('button', { name: /Breakfast club|^Group/ })).toHaveCount(0);
  // Losing a group while its profile is open must not raise an error in the page.
  expect(sam.errors).toEqual([]);
  await sam.page.close();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('what was chosen for a group stays on the way back, and when the backend refuses it', async ({ app, backend, page }) => {
    await app.signIn('anna');
    await app.open('/#/m/inbox/list');
    const header = page.getByRole('banner');
    await header.getByRole('button', { name: 'New chat' }).tap();
    await page.getByRole('button', { name: 'New group chat' }).tap();
    await person(page, 'Ben Adeyami').tap();
    await header.getByRole('button', { name: 'Next' }).tap();
    await page.getByLabel('Group name').fill('Supper club');
    await header.getByRole('button', { name: 'Back' }).tap();
    // Going back to the first step must not drop the choice, since the group is created from both
    // steps together.
    await expect(person(page, 'Ben Adeyami')).toBeChecked();
    await header.getByRole('button', { name: 'Next' }).tap();

    // Fails one request. The second "Create" goes through with the name and the members that
    // stayed.
    await backend.control('fail', { path: groupApi.create.url, reason: 'FORBIDDEN' });
    await header.getByRole('button', { name: 'Create' }).tap();
    await expect(page.getByRole('alert')).toBeVisible();
    await expect(page.getByLabel('Group name')).toHaveValue('Supper club');
    await header.getByRole('button', { name: 'Create' }).tap();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Supper club');
    // After the creation, "Back" has to lead to the chats and not into the steps that are already
    // finished.
    await header.getByRole('button', { name: 'Back' }).tap();
    await expect(page.getByRole('region', { name: 'Chats' })).toContainText('Supper club');
  });

  test('those whom the user writes with are found for a group, also where its page is the first one', async ({ app, page }) => {
    await app.signIn('anna');
    // Opened directly after the sign-in, so no chat list was shown before that could have brought
    // these people along.
    await app.open('/#/create-group/members');
    for (const name of ['Jonas Feldkamp', 'Orla Hartigan']) {
      await page.getByRole('searchbox').fill(name);
      await expect(person(page, name)).toBeVisible();
    }
  });
});
