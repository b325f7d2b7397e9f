/*
 * Adds a person to an existing meeting and follows the membership to its end: accepting, writing
 * in the meeting's chat, becoming organiser and ceasing to be one, declining and leaving. Anna
 * acts on the desktop while Sam has a phone, and each change by one is awaited on the page of the
 * other. That waiting also keeps the steps in order, since the menus and buttons used next depend
 * on the state that has arrived.
 */
import { eventApi } from '../../src/repositories/event/event.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

test('who is added to a meeting sees it at once, writes to the others, and can organise it or leave', async ({ app, backend, browser }) => {
  const { page } = app;
  const sam = new App(await browser.newPage(phone), backend);
  await sam.withoutHeartbeat();
  await app.signIn('anna');
  await app.open('/#/agenda/event/meeting4');
  await sam.signIn('sam');
  await sam.open('/#/agenda/all');
  // Sam's list is loaded before he is added, so the new meeting has to turn up in a list already
  // shown.
  await sam.page.getByText('Slides for tomorrow').waitFor();

  await page.getByRole('button', { name: 'Add participant' }).click();
  const dialog = page.getByRole('dialog');
  const [save, chosen] = [dialog.getByRole('button', { name: 'Save' }), dialog.getByRole('checkbox', { name: /^Sam Kilbride/ })];
  await expect(save).toBeDisabled();
  expect(await violations(page)).toEqual([]);
  await chosen.click();
  await backend.control('fail', { path: eventApi.membership.url, reason: 'NOT_PERMITTED', times: 1 });
  await save.click();
  await expect(dialog.getByRole('alert')).toHaveText('Only administrators can change the event.');
  // The refusal must not clear the selection, as the next Save relies on it.
  await expect(chosen).toBeChecked();
  // He is added although the reply is a 504, so the dialog has to close as after a success.
  await backend.control('fail', { path: eventApi.membership.url, status: 504, isCarriedOut: true, times: 3 });
  await save.click();
  await expect(dialog).toHaveCount(0);

  await sam.page.getByText('Two empty depots').click();
  await sam.page.getByRole('button', { name: 'Accept', exact: true }).click();
  const rowOfSam = page.getByRole('button', { name: /^Sam Kilbride/ });
  await expect(rowOfSam).toContainText('Accepted');
  await page.getByRole('button', { name: 'Add participant' }).click();
  // Somebody who takes part already is still listed but cannot be added a second time.
  await expect(chosen).toBeDisabled();
  await dialog.getByRole('button', { name: 'Cancel' }).click();

  // They write to each other, and are back with one press.
  await page.getByRole('button', { name: /^Chat\b/ }).click();
  await page.getByRole('main').getByRole('textbox').fill('Who has the keys?');
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { level: 1 }).getByRole('button', { name: 'Two empty depots' }).click();
  // The name may go on after the word, as with a number of unread messages, so the pattern fixes
  // just its beginning.
  const chat = sam.page.getByRole('button', { name: /^Chat\b/ });
  await expect(chat).toContainText(/[1-9]/);
  await chat.click();
  await expect(sam.page.getByText('Who has the keys?')).toBeVisible();
  await sam.page.getByRole('button', { name: /^Two empty depots/ }).click();
  // Having read the message and gone back, Sam must find the number gone.
  await expect(chat).not.toContainText(/\d/);

  await rowOfSam.click();
  await page.getByRole('menuitem', { name: 'Make organizer' }).click();
  await expect(sam.page.getByRole('button', { name: 'Cancel meeting' })).toBeVisible();
  await expect(rowOfSam).toContainText('Organizer'); // on which the menu depends
  await rowOfSam.click();
  await page.getByRole('menuitem', { name: 'Remove as organizer' }).click();
  await expect(sam.page.getByRole('button', { name: 'Cancel meeting' })).toHaveCount(0);

  // The order is fixed: declining changes the button from the first name to the second, and the
  // menu opened there offers to leave.
  for (const [button, action] of [
    ['You are taking part', 'Decline'],
    ['You have declined', 'Leave meeting'],
  ] as const) {
    await sam.page.getByRole('button', { name: button }).click();
    await sam.page.getByRole('button', { name: action }).click();
  }
  await sam.page.getByRole('dialog').getByRole('button', { name: 'Leave meeting' }).click();
  await expect(sam.page.getByText('You left the event')).toBeVisible();
  await expect(sam.page).toHaveURL(/agenda\/all/);
  // Sam's row has to vanish from Anna's open page as well.
  await expect(rowOfSam).toHaveCount(0);
  await sam.page.close();
});
