/*
 * Follows an announcement from the organiser's form to a participant's inbox. The first send is
 * refused, the second goes through while its progress is held back, and a third stops at the
 * question, so the backend counts two calls. A second browser page, signed in as Anna, then finds
 * the text once.
 */
import { announcementApi } from '../../src/repositories/announcement/announcement.api';
import { App, expect, test } from '../fixtures';

test('An announcement shows its progress until everybody has it, and is in the inbox once', async ({ app, backend, browser, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/announce');
  await app.userButton.waitFor();
  const [field, send] = [page.getByLabel('Message', { exact: true }), page.getByRole('button', { name: 'Send', exact: true })];
  await expect(page.getByText('Olga Sternfeld')).toBeVisible();
  // A text of nothing but blanks counts as empty.
  await field.fill('  ');
  await expect(send).toBeDisabled();
  const text = 'The doors open at eight.';
  await field.fill(text);

  await backend.control('fail', { path: announcementApi.add.url, reason: 'FORBIDDEN' });
  await send.click();
  const question = page.getByRole('dialog');
  const sendNow = question.getByRole('button', { name: 'Send now' });
  await expect(question).toContainText(/Recipients: all participants of the event \(\d+\)/);
  await sendNow.click();
  await expect(question.getByRole('alert')).toContainText('You do not have permission to change this');
  await backend.control('fail', { path: announcementApi.progress.url, status: 500 });
  // Set before the click, so that the page stays in its sending state until letGo() is called. The
  // progress request is also told to fail with 500, which must not end the sending.
  const letGo = await app.hold(announcementApi.progress);
  // A double click must send once: the refused call and this one make the two counted below.
  await sendNow.dblclick();
  await expect(page.getByText('Sending announcement...')).toBeVisible();
  await expect(field).toBeDisabled();
  letGo();
  await expect(page.getByText('Announcement sent')).toBeVisible();
  await expect(field).toHaveValue(text);
  await send.click();
  await expect(question).toContainText('You have just sent this text.');
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(await backend.calls(announcementApi.add)).toHaveLength(2); // with the refused one

  const anna = new App(await browser.newPage(), backend);
  await anna.signIn('anna');
  await anna.open('/#/inbox/chat/PAIR-anna-olga');
  await anna.userButton.waitFor();
  await expect(anna.page.locator('kiv-chat-lib-conversation').getByText(text)).toHaveCount(1);
});
