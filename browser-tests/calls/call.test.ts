/*
 * Plays video calls from the first ring to the end, partly with two people in browsers of their
 * own. What one of them presses is checked on the other's screen: calling, declining, accepting,
 * leaving and missing a call. The window of the call has to survive moving, resizing and changing
 * pages without its frame being loaded again. The last tests look at the focus after a call and at
 * a logout during one.
 */
import type { Page } from '@playwright/test';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

const windowOf = (page: Page) => page.getByRole('region', { name: 'Video call' });
/**
 * Looks inside the window of the call, since the page around it may have buttons of the same name,
 * and takes the name exactly.
 */
const press = (page: Page, name: string) => windowOf(page).getByRole('button', { name, exact: true }).click();

test('Anna calls Ben, who declines, and then talks to her while both go on using the app', async ({ app, backend, browser }) => {
  // Ben's texts are looked up in English below, so his language is set before he signs in.
  await backend.control('change', { kind: 'account', id: 'ben', fields: { locale: 'EN_US' } });
  const { page: anna } = app;
  const benApp = new App(await browser.newPage(phone), backend);
  const { page: ben } = benApp;
  await Promise.all([app.signIn('anna'), benApp.signIn('ben')]);
  await Promise.all([app.open('/#/inbox/chat/PAIR-anna-ben'), benApp.open('/#/m/org/expo/program/list')]);
  await ben.getByRole('heading', { level: 1, name: 'Programme' }).waitFor(); // a screen that comes later takes the focus
  const call = anna.getByRole('main').getByRole('button', { name: 'Video call', exact: true });
  // Finds the ringing dialog by the name of the caller.
  const ringing = ben.getByRole('alertdialog', { name: 'Anna Wintermoor' });

  await call.click();
  await expect(windowOf(anna).getByRole('status')).toHaveText('Calling…');
  await ringing.waitFor();
  expect(await violations(ben)).toEqual([]);
  await ringing.getByRole('button', { name: 'Decline' }).click();
  await expect(anna.getByText('Your call was declined.')).toBeVisible(); // only for three seconds
  await expect(ringing).toBeHidden();
  await expect(windowOf(anna)).toBeHidden();
  await expect(anna.getByRole('main').getByText('Rejected video call from Anna Wintermoor')).toBeVisible();

  await call.click();
  await ringing.getByRole('button', { name: 'Accept' }).click();
  for (const page of [anna, ben]) {
    await expect(windowOf(page)).toBeFocused();
    // The entry marked as "you" comes first on both sides, followed by the other person.
    await expect(page.frameLocator('iframe').getByRole('listitem')).toHaveText([/(Anna|Ben) .*(you)/, /Anna Wintermoor|Ben Adeyami/]);
    await expect(windowOf(page).getByRole('timer')).toHaveText(/^0:\d\d$/);
  }

  // The frame would forget this if it were loaded anew.
  const frame = await anna
    .locator('iframe')
    .elementHandle()
    .then((it) => it!.contentFrame());
  // A mark inside the frame; it is read again after the window has been moved, resized and taken
  // to another page.
  await frame!.evaluate(() => (document.title = 'the same'));
  const corner = async () => (await windowOf(anna).boundingBox())!;
  const start = await corner();
  await anna.mouse.move(start.x + 300, start.y + 30);
  await anna.mouse.down();
  // Drags 100 pixels to the left and far beyond the upper edge. The window has to follow sideways
  // but stop at the top, so y becomes 0 and not negative.
  await anna.mouse.move(start.x + 200, -500, { steps: 4 });
  await anna.mouse.up();
  const clock = windowOf(anna).getByRole('timer');
  // The call goes on after the drag: the timer has to show another time than the one just read.
  await expect(clock).not.toHaveText((await clock.textContent())!);
  expect(await corner()).toMatchObject({ x: start.x - 100, y: 0 });
  // The window can be moved with the keyboard as well.
  await windowOf(anna).getByRole('button', { name: /^Move/ }).press('ArrowRight');
  await expect.poll(async () => (await corner()).x).toBeGreaterThan(start.x - 100);
  await press(anna, 'Full screen');
  // Full screen fills the whole viewport of 1440 by 900.
  await expect.poll(corner).toMatchObject({ x: 0, y: 0, width: 1440, height: 900 });
  expect(await violations(anna)).toEqual([]);
  await press(anna, 'Small window');
  await anna.getByRole('navigation', { name: 'Event' }).getByRole('link', { name: 'Participants', exact: true }).click();
  await anna.getByRole('heading', { name: 'Participants', level: 1 }).waitFor();
  await anna.goBack();
  // No second call can be started while this one runs.
  await expect(call).toBeDisabled();
  expect(await frame!.title()).toBe('the same');

  await benApp.tab('Chats').click();
  await ben.getByRole('button', { name: 'New chat' }).waitFor(); // the screen before, which chooses the list, has the same heading
  await press(ben, 'Full screen');
  await expect(windowOf(ben).getByRole('textbox')).toBeVisible();
  // Going back closes the full screen and stays on the list of chats; the call itself goes on
  // until Leave.
  await ben.goBack();
  await expect(windowOf(ben).getByRole('textbox')).toBeHidden();
  await expect(ben).toHaveURL(/inbox\/list/);
  await press(ben, 'Leave');
  await expect(anna.getByText('The call has ended.')).toBeVisible();
  // One person leaving ends the call for both, and the frames are removed with the windows.
  for (const page of [anna, ben]) {
    await expect(windowOf(page)).toBeHidden();
    await expect(page.locator('iframe')).toHaveCount(0);
  }

  await call.click();
  await ringing.waitFor();
  await ben.goBack();
  await expect(ringing).toBeVisible(); // it has to be answered
  await press(anna, 'Leave');
  // Limited to the overlay, because the list of chats contains the same text.
  const missed = ben.locator('.cdk-overlay-container').getByText('Missed call from Anna Wintermoor', { exact: true }); // also in the list
  await missed.waitFor();
  await benApp.open('/#/org/expo/program'); // without a press, after which it goes by itself
  await ben.getByRole('heading', { name: 'Programme' }).waitFor();
  await ben.getByRole('button', { name: 'Close', exact: true }).click();
  await expect(missed).toBeHidden();
  await ben.close();
  expect(benApp.errors).toEqual([]);
});

test('who calls somebody from their page is on the same button after the call', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/participants/participant/benPrf');
  const call = page.getByRole('main').getByRole('button', { name: 'Video call', exact: true });
  await call.press('Enter');
  // The call takes the focus away from the button, so finding it there again at the end proves
  // that it was given back.
  await expect(windowOf(page)).toBeFocused();
  await windowOf(page).getByRole('button', { name: 'Leave' }).press('Enter');
  await expect(windowOf(page)).toBeHidden();
  await expect(call).toBeFocused();
});

test('a logout hangs up, after one question about all that gets lost', async ({ app, backend, page }) => {
  // Ben gets no page; his access to the backend serves to read the chat after Anna has logged out.
  const ben = await backend.as('ben');
  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  const chat = page.getByRole('main');
  await chat.getByRole('button', { name: 'Video call', exact: true }).click();
  await expect(windowOf(page).getByRole('status')).toHaveText('Calling…');
  await chat.getByRole('textbox').fill('Are you');
  await app.logOut();
  const question = page.getByRole('dialog', { name: 'Log out now?' });
  // The unsent message and the running call appear in one dialog, so a single answer settles both.
  await expect(question).toContainText('Messages that you have not sent yet will be lost. You are in a video call.');
  await question.getByRole('button', { name: 'Log out' }).click();
  await page.waitForURL(/ngx-signin/);
  // Asks for a single entry, which has to be the missed call. With phoneId null, the chat no
  // longer has a call either.
  const reply = await backend.post(chatApi.blurbs, { chatId: 'PAIR-anna-ben', cursor: null, blurbType: null, limit: 1 }, ben);
  expect(reply).toMatchObject({ chat: { phoneId: null, blurbs: [{ blurbType: 'SYS_PHONE_MISSED' }] } });
});
