import { chatApi } from '../../src/repositories/chat/chat.api';
import { App, expect, phone, test } from '../fixtures';

test('shows how many chats are unread, and follows what is read on another device', async ({ app, backend, browser }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const chats = app.page.getByRole('button', { name: 'Open chats popup' });
  await expect(chats).toHaveAccessibleName(/Notifications 3$/);

  const onPhone = new App(await browser.newPage(phone), backend);
  await onPhone.signIn('anna');
  await onPhone.open('/#/m/org/expo/home');
  await expect(onPhone.tab('Chats')).toHaveAccessibleName(/Notifications 3$/);

  const blurb = { blurbType: 'TEXT', preview: 'Are you there?', fulltext: null } as const;
  await backend.post(chatApi.addBlurb, { chatId: 'PAIR-anna-ben', progressId: '1', blurb }, await backend.as('ben'));
  await expect(chats).toHaveAccessibleName(/Notifications 4$/);
  await expect(app.page).toHaveTitle('(4) Programme – Sample Expo – Mivora');

  await onPhone.open('/#/m/inbox/chat/PAIR-anna-ben');
  await expect(chats).toHaveAccessibleName(/Notifications 3$/);
  await onPhone.page.close();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('keeps a chat unread that could not be loaded', async ({ app, context }) => {
    const { page } = app;
    await app.signIn('anna');
    await app.open('/#/m/inbox/chat/PAIR-anna-ben');
    await page.getByRole('button', { name: 'Back' }).click();
    const unread = page.getByRole('button', { name: /^Quayline .* 1 unread$/ });
    await unread.waitFor();

    await context.setOffline(true);
    await unread.click();
    await page.getByText('The messages could not be loaded.').waitFor();
    await page.goBack();
    await expect(unread).toBeVisible();

    await context.setOffline(false);
    await unread.click();
    await expect(page.getByText('1 new message')).toBeVisible();
    await page.goBack();
    await expect(page.getByRole('button', { name: /^Quayline / })).not.toHaveAccessibleName(/unread/);
  });
});
