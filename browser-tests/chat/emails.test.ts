/*
 * Follows an email through the chat: opened in a dialog on a desktop, announced when it arrives,
 * and opened in a tab of its own on a phone. The tests steer the backend while the page is open,
 * making a request fail, renaming an attachment or pushing a message, and then check what the user
 * sees or hears. Title and attachment name are shared, since the desktop and the phone must show
 * the same email.
 */
import { MINUTE } from '../../src/core/time/time-units';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { violations } from '../accessibility';
import { clock, expect, phone, test } from '../fixtures';

const title = 'Forty bikes, one barge';
const timetable = 'Timetable of the barges.pdf';

test('shows an email as it was sent, and downloads what came with it', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-person13');
  // Has to be set before the click, so that the first attempt to read the email fails and the
  // dialog offers to try again.
  await backend.control('fail', { path: chatApi.readEmail.url, reason: 'RATE_LIMIT_EXCEEDED' });
  await page.getByRole('log').getByRole('button', { name: 'Open email' }).click();
  const dialog = page.getByRole('dialog', { name: 'Email' });
  await dialog.getByRole('button', { name: 'Try again' }).click();

  // The four texts must appear in this order, but other definitions may stand between them.
  await expect(dialog.getByRole('definition')).toContainText(['Jonas Feldkamp', 'Anna Wintermoor', title, timetable]);
  const email = dialog.frameLocator('iframe');
  await expect(email.getByRole('heading', { name: title })).toBeVisible();
  // An `img` element exists even when its picture is broken. The natural width shows that the
  // picture was loaded inside the frame.
  await expect(email.getByRole('img')).toHaveJSProperty('naturalWidth', 1600);
  expect(await violations(page, '.cdk-overlay-container')).toEqual([]);

  // The wait begins before the click, because an event that fires earlier would be missed. The
  // same holds for the popup in the phone test.
  const download = page.waitForEvent('download');
  await dialog.getByRole('button', { name: timetable }).click();
  expect((await download).suggestedFilename()).toBe(timetable);

  // No mark in its name turns a program into a document.
  await backend.control('change', { kind: 'file', id: 'norrvikTimetable', fields: { name: 'Timetable \u202Efdp.exe' } });
  await page.keyboard.press('Escape');
  await page.getByRole('log').getByRole('button', { name: 'Open email' }).click();
  // U+202E turns the direction of what follows, so `fdp.exe` would be drawn as `exe.pdf`. The
  // expected name is without that mark and leads with the real type.
  await expect(dialog.getByRole('button', { name: 'EXE Timetable fdp.exe' })).toBeVisible();
});

test('says once what an email that arrives begins with, without its markup', async ({ app, backend, page }) => {
  // Installed before the app loads, so that its timers run on the clock which `runFor` moves on
  // below.
  await page.clock.install();
  const chatId = 'PAIR-anna-person13';
  await app.signIn('anna');
  await app.open(`/#/inbox/chat/${chatId}`);
  await page.getByRole('log').getByRole('button', { name: 'Open email' }).waitFor();
  const request = { chatId, cursor: null, blurbType: null, limit: 1 };
  const reply = await backend.post(chatApi.blurbs, request, await backend.as('anna'));
  const latest = { blurbType: 'EMAIL', accountId: 'person13', time: clock.now(), preview: '<p>The <b>barge</b> is early</p>' };
  // The pushed chat is the one the backend returns for Anna, with `latest` replaced because it is
  // spread first. The blurb repeats the fields of `latest`, so the list and the chat agree on the
  // message.
  const data = { ...(reply.success && reply.chat), latest, blurb: { ...latest, blurbId: 'letter', subject: 'Moorings' } };
  await backend.control('push', { accountId: 'anna', message: { type: 'CHAT_MESSAGE', data } });
  const spoken = page.locator('.cdk-live-announcer-element');
  await expect(spoken).toHaveText('Jonas Feldkamp: The barge is early');
  await page.clock.runFor(MINUTE);
  // A minute passes on the installed clock, and the live region has to be empty by then, so that
  // the text isn't found there again later.
  await expect(spoken).toBeEmpty();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('opens an email with its attachments in the browser', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/inbox/chat/PAIR-anna-person13');
    const tab = page.waitForEvent('popup');
    await page.getByRole('log').getByRole('button', { name: 'Open email' }).tap();
    const email = await tab;
    await expect(email.getByRole('heading', { name: title }).first()).toBeVisible();
    await expect(email.getByRole('link', { name: timetable })).toBeVisible();
  });
});
