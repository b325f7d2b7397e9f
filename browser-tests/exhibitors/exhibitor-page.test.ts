/*
 * Walks through the public page of an exhibitor as a participant, as an admin in preview, as a
 * visitor without an account and as an organiser. A test puts a session in place first, since
 * `signIn` only stores it for the next URL that is opened, and then works through buttons and
 * dialogs as a user would. `backend.control` changes a record or makes a call fail beforehand, and
 * `backend.calls` tells what has arrived there.
 */
import { chatApi } from '../../src/repositories/chat/chat.api';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { answersShown, expect, pendingRequests, test } from '../fixtures';

test('An exhibitor invites to a chat, and keeps its buttons in view while the user reads on', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor1');
  const request = page.getByRole('button', { name: 'Request more information' });
  await request.click();
  await expect(page.getByRole('button', { name: 'You have requested further information' })).toHaveCount(1);
  const chat = page.getByRole('region', { name: 'Chat with Halvoro' });
  await expect(chat.getByText('Welcome to our booth!')).toBeVisible();
  await expect(chat.getByRole('textbox')).toHaveCount(0);

  await page.getByRole('heading', { name: 'Products' }).scrollIntoViewIfNeeded();
  // A wheel event goes to whatever lies under the pointer, so the pointer has to be over the page
  // first.
  await page.mouse.move(400, 500);
  await page.mouse.wheel(0, 600);
  // The count rises from 1 to 2 because the button in its old place stays in the document while a
  // second one comes into view.
  await expect(page.getByRole('button', { name: 'You have requested further information' })).toHaveCount(2);
  await page.getByRole('button', { name: 'Go back' }).last().click();
  await expect(chat).toBeHidden();

  // Sets only the part after "#", so the app moves to another screen without being loaded anew.
  const goto = (address: string) => page.evaluate((hash) => (location.hash = hash), address);
  await goto('/org/expo/vendor/exhibitor/exhibitor1');
  await chat.getByRole('button', { name: 'Close chat' }).click();
  await goto('/org/expo/program/list');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Programme');
  // Installed while the programme is shown, so that the timers which the exhibitor's page starts
  // next are already under the test's control.
  await page.clock.install();
  await goto('/org/expo/vendor/exhibitor/exhibitor1');
  const open = page.getByRole('button', { name: 'Open live chat' });
  await open.waitFor();
  // Lets ten seconds pass for the page's timers without waiting for them ("00:10" is minutes and
  // seconds). A chat that opened by itself again would be there afterwards, but the user has
  // closed it before.
  await page.clock.runFor('00:10');
  await expect(chat).toBeHidden();
  await open.click();
  // When the page invited by itself, the chat had no text box. Opened by the user, it has one, and
  // the focus is in it.
  await expect(chat.getByRole('textbox')).toBeFocused();
});

test('An admin sees the page as a participant, whose buttons send nothing then, and comes back', async ({ app, backend, page }) => {
  await app.signIn('vera');
  await app.open('/#/org/expo/vendor/sponsor/exhibitor0');
  await page.getByRole('heading', { name: 'Company Admins' }).waitFor();
  await page.getByRole('button', { name: 'Switch to participant view' }).first().click();
  await expect(page.getByRole('heading', { name: 'Company Admins' })).toHaveCount(0);
  const note = page.getByText('In this preview, nothing is sent or booked.').first();
  for (const name of ['Request more information', 'Spend Credits', /^10:00 AM/]) {
    await page.getByRole('button', { name }).first().click();
    await expect(note).toBeVisible();
  }
  // The note on the page does not prove that nothing was sent, so the backend's record of calls is
  // asked as well.
  expect(await backend.calls(vendorApi.rate)).toEqual([]);
  const staff = page.locator('kiv-vendor-display-lib-staff-card');
  await staff.getByRole('button', { name: 'Book Networking Table' }).first().click();
  await page.getByRole('button', { name: 'Switch to admin view' }).click();
  await expect(page.getByRole('heading', { name: 'Company Admins' })).toBeVisible();
});

test('A visitor writes to an exhibitor, hears of the answer, and reads that no account takes the chat over', async ({
  app,
  backend,
  page,
}) => {
  await app.open('/go/vendor/expo/exhibitor0');
  const chat = page.getByRole('region', { name: /^Chat with/ });
  // The same button opens and closes the chat, so the pattern has to fit its name in both states.
  const title = chat.getByRole('button', { name: /^Chat with/ });
  await title.click();
  const input = page.getByRole('textbox', { name: /^Write/ });
  await input.fill('Do you have a brochure?');
  await input.press('Enter');
  await expect(page.locator('kiv-chat-lib-conversation').getByText('Do you have a brochure?')).toBeVisible();
  // Closes the chat again, so that the answer arrives unseen and counts as unread.
  await title.click();

  // The id of a visitor's chat is not written out here but taken from the message that the backend
  // has received.
  const sent = (await backend.calls(chatApi.addBlurb)) as readonly { readonly body: { readonly chatId: string } }[];
  const answer = {
    chatId: sent[0]!.body.chatId,
    blurb: { blurbType: 'TEXT', preview: 'Yes', fulltext: null },
    progressId: 'answer',
  } as const;
  // Vera answers straight through the backend, which needs no second page.
  await backend.post(chatApi.addBlurb, answer, await backend.as('vera'));
  await expect(chat.getByText('unread')).toHaveCount(1);
  await page.getByRole('button', { name: 'Register' }).first().click();
  await page.getByRole('dialog').getByRole('button', { name: 'Open chat' }).click();
  await expect(page.getByText('Yes', { exact: true })).toBeVisible();

  // `fields: null` removes a record, here Anna's own chat with this exhibitor. What she sees next
  // can then not come from an earlier chat of hers.
  await backend.control('change', { kind: 'chat', id: 'VENDOR_USER-expo-exhibitor0-anna', fields: null });
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor0');
  await title.click();
  // Anna signs in where the visitor has written before, but her account starts with a chat of its
  // own.
  await expect(chat.getByText('This is a new chat')).toBeVisible();
});

test('A participant gives an exhibitor no more than the credit left, and keeps the choice when it is refused', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor1');
  await page.getByRole('button', { name: 'Spend Credits' }).click();
  const dialog = page.getByRole('dialog');
  const amount = dialog.getByRole('spinbutton');
  await amount.fill('99');
  // 99 is more than she can give, so the button offers 10 instead of being disabled.
  await expect(dialog.getByRole('button', { name: 'Give 10 Credits' })).toBeEnabled();

  await amount.fill('7');
  // The refusal holds for one call. The first click therefore shows the alert, and the second,
  // with the 7 still chosen, goes through.
  await backend.control('fail', { path: vendorApi.rate.url, reason: 'FORBIDDEN' });
  const give = dialog.getByRole('button', { name: 'Give 7 Credits' });
  await give.click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await give.click();
  await expect(dialog).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'You spent 7 Credits' })).toBeVisible();
});

test('With a limit of 1000, a participant gives what the backend can store', async ({ app, backend, page }) => {
  await backend.control('change', { kind: 'event', id: 'expo', fields: { vendorRating: { limit: 1000 } } });
  // 455 lies below the limit of 1000, so here the credit decides what can be given at most.
  await backend.control('change', { kind: 'creditConfig', id: 'expo', fields: { voteVendor: { initial: { amount: 455 } } } });
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exhibitor/exhibitor1');
  await page.getByRole('button', { name: 'Spend Credits' }).click();
  const dialog = page.getByRole('dialog');
  const amount = dialog.getByRole('spinbutton');
  // Types key by key, so the field passes through 1 and 12 before it holds 123. The button then
  // offers the next lower amount that can be stored, 120.
  await amount.pressSequentially('123');
  await expect(dialog.getByRole('button', { name: 'Give 120 Credits' })).toBeEnabled();
  await amount.fill('999');
  await amount.press('Tab');
  // 999 is first cut to the credit of 455 and then lowered to 450. Once the field is left, it
  // shows this amount itself.
  await expect(amount).toHaveValue('450');
  await dialog.getByRole('button', { name: 'Give 450 Credits' }).click();
  await expect(page.getByRole('button', { name: 'You spent 450 Credits' })).toBeVisible();
});

test('Where exhibitors get stars, a participant gives some, and organisers read the average', async ({ app, page }) => {
  // Knows only requests that start after this line, so it comes before the first page is opened.
  const pending = pendingRequests(page);
  await app.signIn('anna');
  await app.open('/#/org/forum/vendor/exhibitor/forum-exhibitor1');
  // The group is called "Rate partner" before there is a rating and "My rating" afterwards, so the
  // name under which the star is found tests the state too. Index 1 is the second radio button.
  const star = (name: string) => page.getByRole('radiogroup', { name }).getByRole('radio').nth(1);
  await star('Rate partner').click();
  await expect(star('My rating')).toBeChecked();
  // A reload would cut off a rating that is still on its way. After this wait, the star that shows
  // again comes from what was stored.
  await answersShown(page, pending);
  await page.reload();
  await expect(star('My rating')).toBeChecked();

  await app.signIn('olga');
  await app.open('/#/org/forum/admin/vendor/list');
  await expect(page.getByRole('row', { name: 'Halvoro' })).toContainText('4.0 (5)');
});
