import { accountApi } from '../../src/repositories/account/account.api';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { phoneApi } from '../../src/repositories/phone/phone.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

test('keeps chats open in windows while the user browses the programme', async ({ app, backend, page }) => {
  await backend.post(accountApi.update, { chatConfig: { preferWindowChat: true } }, await backend.as('anna'));
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const chatWith = (name: string) => page.getByRole('region', { name: `Chat with ${name}` });
  const [ben, ingrid] = [chatWith('Ben Adeyami'), chatWith('Ingrid Solheim')];
  for (const [name, text] of [
    ['Ben Adeyami', 'See you at'],
    ['Ingrid Solheim', 'The route maps'],
  ] as const) {
    await page.getByRole('button', { name: 'Open chats popup' }).click();
    await page.getByRole('dialog').getByRole('button', { name }).click();
    await expect(chatWith(name).getByRole('textbox')).toBeFocused();
    await page.keyboard.type(text);
    await page.keyboard.press('Escape');
  }
  expect(await violations(page)).toEqual([]);

  await page.getByRole('button', { name: 'Cold chains, warm cities', exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Cold chains, warm cities');
  await expect(ingrid.getByRole('textbox')).toHaveValue('The route maps');

  await ben.getByRole('button', { name: 'Minimize chat window' }).click();
  await expect(ben.getByRole('log')).toBeHidden();
  const blurb = { blurbType: 'TEXT', preview: 'Third row again?', fulltext: null } as const;
  await backend.post(chatApi.addBlurb, { chatId: 'PAIR-anna-ben', progressId: 'seat', blurb }, await backend.as('ben'));
  await expect(ben).toContainText(/1\s*unread/);
  await ben.getByRole('button', { name: 'Chat with Ben Adeyami' }).press('Enter');
  await expect(ben.getByRole('log')).toContainText('Third row again?');
  await expect(ben.getByRole('textbox')).toBeFocused();
  await expect(ben).not.toContainText('unread');

  await ben.getByRole('button', { name: 'Show chat in full screen' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ben Adeyami');
  await expect(page.getByRole('textbox', { name: 'Write to Ben Adeyami' })).toHaveValue('See you at');
  await expect(ingrid).toBeHidden();

  await page.goBack();
  await expect(ingrid.getByRole('textbox')).toHaveValue('The route maps');
  await expect(ben).toBeHidden();
  await page.setViewportSize(phone.viewport);
  await expect(ingrid).toBeHidden();
  await page.setViewportSize({ width: 1024, height: 768 });
  await ingrid.getByRole('button', { name: 'Close chat' }).click();
  await expect(ingrid).toBeHidden();
});

test('a window shows who the other person is, who belongs to a group, and who is in its call', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const programme = page.getByRole('heading', { level: 1, name: 'Programme' });
  await programme.waitFor();
  const chatWith = (name: string) => page.getByRole('region', { name: `Chat with ${name}` });
  for (const chat of ['PAIR-anna-ben', 'GROUP-nightTable']) {
    await app.open(`/#/inbox/chat/${chat}`);
    await page.getByRole('button', { name: 'Open in a window' }).click();
    await programme.waitFor(); // it leads back to where the user came from
  }
  const ben = chatWith('Ben Adeyami');
  await ben.locator('header img').click();
  await expect(ben.getByRole('log')).toBeVisible();
  await page.mouse.move(0, 0);
  await ben.locator('header img').hover();
  await expect(page.getByRole('button', { name: 'Full profile' })).toBeVisible();

  const group = chatWith('Night logistics table');
  await expect(group).toContainText(/Yasmin Aydiner, .*Ben Adeyami/);
  await group.getByRole('button', { name: 'Members' }).hover();
  await expect(page.getByRole('dialog', { name: 'Members' }).getByRole('listitem')).toHaveCount(7);

  const room = { orgId: null, profileId: null, videoId: null };
  const chatId = 'GROUP-nightTable';
  await backend.post(phoneApi.create, { chatId, eventId: null, phoneType: null, room }, await backend.as('ben'));
  await page.getByRole('alertdialog').getByRole('button', { name: 'Decline' }).click();
  await expect(group.getByTitle('In the call: Ben Adeyami')).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await group.getByRole('button', { name: 'Show chat in full screen' }).click();
  await expect(page.getByRole('button', { name: 'In the call: Ben Adeyami' })).toBeVisible();
});

test('takes a chat of the inbox along in a window, to where the user came from', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  await page.getByRole('heading', { level: 1, name: 'Programme' }).waitFor();
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  await page.getByRole('textbox', { name: 'Write to Ben Adeyami' }).fill('See you at');
  await page.getByRole('button', { name: 'Open in a window' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Programme');
  await expect(page.getByRole('region', { name: 'Chat with Ben Adeyami' }).getByRole('textbox')).toHaveValue('See you at');
});
