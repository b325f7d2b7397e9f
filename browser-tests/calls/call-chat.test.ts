/*
 * Follows the chat of a session from the small window of its video call, on a phone. Another
 * participant writes through the backend, and the button of the chat has to count the messages
 * until Anna opens it. The screen is then turned and shrunk to check that what she needs stays in
 * view.
 */
import { chatApi } from '../../src/repositories/chat/chat.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

test.use(phone);

test('the small window of a session counts what is written, and leads to the chat, also on a phone held sideways', async ({
  app,
  backend,
  page,
}) => {
  const chatId = 'LECTURE-expo-session1';
  await backend.control('change', { kind: 'session', id: 'session1', fields: { phone: 'EVERYONE' } });
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session1');
  await page.getByRole('main').getByRole('button', { name: 'Enter session', exact: true }).click();
  const window = page.getByRole('region', { name: 'Video call' });
  // Somebody listed in the frame means that the call is running before the first message is sent.
  await page.frameLocator('iframe').getByRole('listitem').first().waitFor();
  const chat = window.getByRole('button', { name: /^Chat/ });
  await expect(chat).toHaveAccessibleName('Chat');

  const olga = await backend.as('olga');
  for (const [index, text] of ['Anna, can you hear me?', 'Anna?'].entries()) {
    const blurb = { blurbType: 'TEXT', preview: text, fulltext: null } as const;
    expect(await backend.post(chatApi.addBlurb, { chatId, progressId: text, blurb }, olga)).toMatchObject({ success: true });
    // Waits for each message before the next is sent, so the name goes from "Chat 1 unread" to
    // "Chat 2 unread".
    await expect(chat).toHaveAccessibleName(`Chat ${index + 1} unread`);
  }
  await expect(window.getByRole('button', { name: 'Leave' })).toBeInViewport({ ratio: 1 });
  expect(await violations(page)).toEqual([]);
  await chat.click();
  await expect(window.getByText('Anna, can you hear me?')).toBeVisible();

  await page.setViewportSize({ width: 844, height: 390 });
  const latest = window.getByText('Anna?', { exact: true });
  const needed = [window.locator('iframe'), latest, window.getByRole('textbox'), window.getByRole('button', { name: 'Leave' })];
  // A ratio of 1 demands that no part is cut off, even at a height of 390 pixels.
  for (const it of needed) await expect(it).toBeInViewport({ ratio: 1 });
  await window.getByRole('button', { name: 'Small window' }).click();
  // Opening the chat has read both messages, so the number is gone.
  await expect(chat).toHaveAccessibleName('Chat');
  // This is what remains of 1280 by 1024 pixels at that zoom.
  await page.setViewportSize({ width: 320, height: 256 }); // zoomed to 400 %
  await expect(window).toBeInViewport({ ratio: 1 });
});
