import type { Page } from '@playwright/test';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

const text = 'Third row, on the right.';
const message = (page: Page) => page.getByRole('log').locator('kiv-chat-lib-bubble').filter({ hasText: text });
const heading = (page: Page) => page.getByRole('heading', { level: 1 });

test('shares a message with two people, and keeps them ticked when it is refused', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  await message(page).hover();
  await message(page).getByRole('button', { name: 'Message menu' }).click();
  await page.getByRole('menuitem', { name: 'Share' }).click();

  const dialog = page.getByRole('dialog', { name: 'Share with contacts' });
  const share = dialog.getByRole('button', { name: 'Share' });
  await expect(share).toBeDisabled();
  for (const name of ['Rafael', 'Elena']) {
    await dialog.getByRole('searchbox').fill(name);
    await dialog.getByRole('checkbox', { name }).click();
  }
  await dialog.getByRole('checkbox', { name: 'Ben Adeyami' }).click();
  await dialog.getByRole('button', { name: 'Remove Ben Adeyami' }).click();
  await expect(dialog.getByRole('checkbox', { name: 'Ben Adeyami' })).not.toBeChecked();
  expect(await violations(page)).toEqual([]);

  await backend.control('fail', { path: chatApi.copyBlurb.url, reason: 'BAD_REQUEST' });
  await share.click();
  await expect(dialog.getByRole('alert')).toHaveText('The message could not be shared. Please try again.');
  await share.click();
  await expect(page.getByText('Message shared')).toBeVisible();
  await expect(dialog).toBeHidden();
  for (const name of ['Rafael', 'Elena']) {
    await page.getByRole('region', { name: 'Chats' }).getByRole('button', { name }).click();
    await expect(heading(page)).toContainText(name);
    await expect(message(page)).toBeVisible();
  }
});

test('starts a chat outside any event, with somebody who is added at once', async ({ app, backend, browser, page }) => {
  await app.signIn('nina');
  await app.open('/#/create-chat');
  const dialog = page.getByRole('dialog', { name: 'New chat' });
  await expect(dialog.getByText('No contacts yet')).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await dialog.getByRole('button', { name: 'Manually add contact' }).click();
  await page.getByRole('textbox', { name: 'Email address' }).fill('ben@sample.test');
  await page.keyboard.press('Enter');
  await dialog.getByRole('button', { name: 'Ben Adeyami' }).click();
  await expect(dialog).toBeHidden();
  await expect(heading(page)).toHaveText('Ben Adeyami');
  await page.getByRole('main').getByRole('textbox', { name: 'Write to Ben Adeyami' }).fill('Moin Ben!');
  await page.keyboard.press('Enter');

  const ben = new App(await browser.newPage(), backend);
  await ben.signIn('ben');
  await ben.open('/#/inbox/list');
  await ben.page.getByRole('button', { name: /^Nina.*Moin Ben!/ }).click();
  await expect(ben.page.getByRole('log')).toContainText('Moin Ben!');
  await ben.page.close();
});

test('opens the chat that two people have already, and nobody who has not signed up', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/create-chat');
  const dialog = page.getByRole('dialog', { name: 'New chat' });
  await dialog.getByRole('searchbox').fill('tessa');
  await expect(dialog.getByText('Has not signed up yet')).toBeVisible();
  await expect(dialog.getByRole('button', { name: 'Tessa' })).toBeHidden();
  await dialog.getByRole('searchbox').fill('ben');
  await dialog.getByRole('button', { name: 'Ben Adeyami' }).click();
  await expect(message(page)).toBeVisible();
});

test('says who cannot be written to before anything is typed, in the list of a new chat and in the chat itself', async ({
  app,
  backend,
  page,
}) => {
  await backend.control('change', { kind: 'account', id: 'sam', fields: { isReachableChat: false } });
  await app.signIn('vera');
  await app.open('/#/create-chat');
  const dialog = page.getByRole('dialog', { name: 'New chat' });
  await dialog.getByRole('searchbox').fill('sam');
  await dialog.getByRole('button', { name: 'Sam Kilbride' }).click();
  await expect(dialog.getByRole('alert')).toContainText('Sam Kilbride is not reachable by chat');
  await app.open('/#/inbox/chat/PROFILE-samPrf-veraPrf');
  await expect(page.getByRole('main')).toContainText('Sam Kilbride is not reachable by chat');
  await expect(page.getByRole('main').getByRole('textbox')).toBeHidden();

  // Their contacts can write, and so can everybody to whom they write.
  const blurb = { blurbType: 'TEXT', preview: 'Good morning', fulltext: null } as const;
  await backend.post(chatApi.addBlurb, { chatId: 'PAIR-sam-vera', progressId: 'first', blurb }, await backend.as('sam'));
  await expect(page.getByRole('log')).toContainText('Good morning');
  await expect(page.getByRole('main').getByRole('textbox', { name: 'Write to Sam Kilbride' })).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('keeps who is ticked while a contact is added, and returns to the chat', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/inbox/chat/PAIR-anna-ben');
    await message(page).click({ modifiers: ['Shift'], delay: 600 }); // counts as a finger's press
    await page.getByRole('button', { name: 'Share' }).click();
    await page.getByRole('checkbox', { name: 'Elena' }).tap();
    await page.getByRole('button', { name: 'Manually add contact' }).tap();
    await page.getByRole('textbox', { name: 'Email address' }).fill('nina@sample.test');
    await page.keyboard.press('Enter');
    await expect(heading(page)).toHaveText('Share with contacts');
    await expect(page.getByRole('list', { name: 'Selected' }).getByRole('button')).toHaveText(['Elena', 'Nina']);
    await page.getByRole('banner').getByRole('button', { name: 'Share' }).tap();
    await expect(heading(page)).toHaveText('Ben Adeyami');
  });
});
