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
