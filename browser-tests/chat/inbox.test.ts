/*
 * Checks the list of chats: its order, previews, unread counts and read marks, the place it keeps
 * while the user moves about, and what it shows when requests fail. Messages from others are
 * written straight to the backend under their account, and the open page has to take them up by
 * itself. Several tests measure where a row stands before an action and compare it afterwards,
 * which is why their windows are small enough to make the list scroll. `rows` is evaluated anew at
 * each use, so `rows(page).first()` means whichever chat is on top at that moment.
 */
import type { Locator, Page } from '@playwright/test';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { contactApi } from '../../src/repositories/contact/contact.api';
import { profileApi } from '../../src/repositories/org-profile/profile.api';
import { unreadApi } from '../../src/repositories/unread/unread.api';
import { violations } from '../accessibility';
import { expect, phone, type SampleBackend, test } from '../fixtures';

const withBen = 'PAIR-anna-ben';
const list = (page: Page) => page.getByRole('region', { name: 'Chats' });
const rows = (page: Page) => list(page).getByRole('button');

/** How far below the list's upper edge it is. A reminder can come above the list at any time. */
const placeOf = (row: Locator) =>
  row.evaluate((it) => it.getBoundingClientRect().top - it.closest('kiv-inbox-lib-inbox-list')!.getBoundingClientRect().top);

async function benWrites(backend: SampleBackend, preview: string): Promise<void> {
  // The preview also serves as `progressId`. The reply is checked below, so that a refused message
  // fails right here and not later as a row that doesn't appear.
  const blurb = { blurbType: 'TEXT', preview, fulltext: null } as const;
  const reply = await backend.post(chatApi.addBlurb, { chatId: withBen, progressId: preview, blurb }, await backend.as('ben'));
  expect(reply.success).toBe(true);
}

test('moves a chat up with its new message, and counts it until it is read', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/inbox/chat/GROUP-nightTable');
  // Another chat is on top at first, so Ben's arrival there is really caused by his message.
  await expect(rows(page).first()).toContainText('Ingrid Solheim');
  await benWrites(backend, 'Is the *van* <b>here</b>?');
  const chat = rows(page).first();
  // The asterisks of the emphasis are gone, while the typed HTML tags stay readable as text. The
  // `s` flag lets the pattern run across line breaks.
  await expect(chat).toHaveText(/Ben Adeyami.*Is the van <b>here<\/b>\?.*1\s*unread/s);

  await chat.click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ben Adeyami');
  await expect(chat).toHaveAttribute('aria-current', 'true');
  await expect(chat).not.toContainText('unread');
  // The row can lose its count before the backend has been told, so the recorded calls are polled
  // until one for this chat appears.
  const read = async () => (await backend.calls(unreadApi.write)).map(({ body }) => body);
  await expect.poll(read).toContainEqual(expect.objectContaining({ chatId: withBen }));
  await page.reload();
  await expect(chat).toContainText('Ben Adeyami');
  // The other three unread chats prove that the counts have loaded again. Only then does the
  // missing one on Ben's chat show that the backend remembers it as read.
  await expect(rows(page).filter({ hasText: 'unread' })).toHaveCount(3);
  await expect(chat).not.toContainText('unread');
});

test('keeps its place while the user switches chats, and shows the open one', async ({ app, page }) => {
  // A low window, so the list is longer than its space and has a scroll position to lose.
  await page.setViewportSize({ width: 1440, height: 500 });
  await app.signIn('anna');
  await app.open('/#/inbox/list');
  await rows(page).filter({ hasText: 'Orla Hartigan' }).scrollIntoViewIfNeeded();
  for (const name of ['Orla Hartigan', 'Build a kerb plan in ninety minutes']) {
    const row = rows(page).filter({ hasText: name });
    // Measured right before the click and compared exactly, so even a small jump of the list
    // fails.
    const before = await placeOf(row);
    await row.click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
    expect(await placeOf(row)).toBe(before);
  }

  // Opened by its address and not by a click, the chat has to be brought into view by the list
  // itself.
  await app.open('/#/inbox/chat/PAIR-anna-person11');
  await expect(rows(page).filter({ hasText: 'Nadia Petrenko' })).toBeInViewport({ ratio: 1 });
  await page.setViewportSize({ width: 1440, height: 700 });
  // The profile of a group counts as its chat here. Both this row and the very first must be fully
  // in view, so the list may not scroll further than it needs to.
  await app.open('/#/inbox/profile/GROUP-nightTable');
  await expect(rows(page).filter({ hasText: 'Night logistics table' })).toBeInViewport({ ratio: 1 });
  await expect(rows(page).filter({ hasText: 'Ingrid Solheim' })).toBeInViewport({ ratio: 1 }); // the first of all
});

test('shows the profile beside the list, and leads back to the chat', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open(`/#/inbox/chat/${withBen}`);
  await page.getByRole('main').getByRole('heading', { level: 1 }).getByRole('button', { name: 'Ben Adeyami' }).click();
  await expect(page.getByRole('button', { name: 'Video call' })).toBeVisible();
  await expect(rows(page).filter({ hasText: 'Ben Adeyami' })).toHaveAttribute('aria-current', 'true');
  // `exact` keeps the name from matching any longer label that contains "Back".
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page.getByRole('textbox', { name: 'Write to Ben Adeyami' })).toBeVisible();
});

test("says whether the user's latest message was read", async ({ app, backend, page }) => {
  const blurb = { blurbType: 'TEXT', preview: 'Coffee?', fulltext: null } as const;
  // The message is there before Anna signs in, so the row starts as "Sent". Ben's read position is
  // then written to the backend, and the row has to change while it is open.
  await backend.post(chatApi.addBlurb, { chatId: withBen, progressId: 'coffee', blurb }, await backend.as('anna'));
  await app.signIn('anna');
  await app.open('/#/inbox/list');
  const chat = rows(page).filter({ hasText: 'Coffee?' });
  await expect(chat).toContainText('Sent');
  const seen = { chatId: withBen, count: 1000, isVisible: null, sortTimeIf: null, sortTimeThen: null };
  await backend.post(unreadApi.write, seen, await backend.as('ben'));
  await expect(chat).toContainText('Read');
});

test('shows the list or a chat in a narrow window, and comes back to the same place', async ({ app, page }) => {
  // At this width the list and the chat take turns, so opening a chat hides the list and returning
  // has to restore its position.
  await page.setViewportSize({ width: 900, height: 500 });
  await app.signIn('anna');
  await app.open('/#/inbox/list');
  const row = rows(page).filter({ hasText: 'Orla Hartigan' });
  await row.scrollIntoViewIfNeeded();
  const before = await placeOf(row);
  await row.click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Orla Hartigan');
  await expect(list(page)).toBeHidden();
  await page.getByRole('button', { name: 'All chats' }).click();
  // Polled, because the position can be restored a moment after the list is visible again.
  await expect.poll(() => placeOf(row)).toBe(before);
});

test('opens from the header, and comes back to the chat that was open', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const popup = page.getByRole('dialog', { name: 'Chats' });
  await page.getByRole('button', { name: 'Open chats popup' }).click();
  await expect(popup.getByRole('button', { name: 'Ingrid Solheim' })).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await popup.getByRole('button', { name: 'Open inbox' }).click();
  await expect(popup).toBeHidden();
  // No chat has been open yet in this session, so the inbox has nothing to return to.
  await expect(page.getByText('Choose a chat')).toBeVisible();

  // The first round opens a chat by its name. The second goes through "Open inbox" and has to end
  // in that same chat, because it was the last one open.
  for (const choice of [/Night logistics table/, 'Open inbox']) {
    await page
      .getByRole('tab', { name: 'Programme' })
      .or(page.getByRole('link', { name: 'Programme' }))
      .first()
      .click();
    // The old heading has to be gone before the popup is used, or the last check of a round could
    // be met by the chat from the round before.
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Programme');
    await page.getByRole('button', { name: 'Open chats popup' }).click();
    await popup.getByRole('button', { name: choice }).click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Night logistics table');
    await expect(popup).toBeHidden();
  }
});

test('keeps what is being typed when another chat replaces the open one', async ({ app, backend, page }) => {
  const vera = await backend.as('vera');
  const write = (chatId: string, preview: string) =>
    backend.post(chatApi.addBlurb, { chatId, progressId: preview, blurb: { blurbType: 'TEXT', preview, fulltext: null } }, vera);
  // Vera writes to Anna in two chats: first in one between their profiles, later in one between
  // their accounts, which then takes the place of the first.
  await write('PROFILE-annaPrf-veraPrf', 'Hello');
  await app.signIn('anna');
  await app.open('/#/inbox/chat/PROFILE-annaPrf-veraPrf');
  // The pattern leaves the rest of the label open, so the locator still finds the field after the
  // chat has been replaced.
  const field = page.getByRole('main').getByRole('textbox', { name: /Write/ });
  await field.fill('Is your stand');
  await write('PAIR-anna-vera', 'I have added you to my contacts');
  // Waits until the second chat is on screen. Without this the draft would be checked in the field
  // of the first one, where it was typed.
  await expect(page.getByRole('log', { name: 'Messages' })).toContainText('I have added you');
  await expect(field).toHaveValue('Is your stand');
  // An array with one entry demands exactly one row for Vera, so the replaced chat must not be
  // left in the list.
  await expect(rows(page).filter({ hasText: 'Vera Halloran' })).toHaveText([/I have added you/]);
});

test("tells the user's own messages from others, and keeps the place of a profile, while people cannot be read", async ({
  app,
  backend,
  page,
}) => {
  // Set before the sign-in, and for many times over, so that neither the first requests nor
  // repeated ones get a person's data.
  for (const { url: path } of [contactApi.read, profileApi.readByAccount])
    await backend.control('fail', { path, status: 500, times: 1000 });
  await app.signIn('anna');
  await app.open(`/#/inbox/profile/${withBen}`);
  // Whose message it is has to be told without the data about people, as those requests fail here.
  await expect(rows(page).filter({ hasText: 'Great seat, thank you.' })).toContainText('You: Great seat');
  await expect(page.getByRole('progressbar', { name: 'Loading the profile' })).toBeVisible();
});

test('says when the chats cannot be loaded, and tries again', async ({ app, backend, page }) => {
  // Also set before the sign-in, since the list may be asked for as soon as the app starts. The
  // high number keeps automatic repeats from succeeding before the message is seen.
  await backend.control('fail', { path: chatApi.list.url, reason: 'FORBIDDEN', times: 1000 });
  await app.signIn('anna');
  await app.open('/#/inbox/list');
  await expect(page.getByRole('alert')).toHaveText('The chats could not be loaded.');
  await app.tryAgain(chatApi.list);
  await expect(rows(page).first()).toContainText('Ingrid Solheim');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('leads to a chat, and back to the same place in the list', async ({ app, page }) => {
    await app.signIn('anna');
    // Starts outside the chats, so the list is reached through its tab.
    await app.open('/#/org/expo/home');
    await app.tab('Chats').tap();
    const row = rows(page).filter({ hasText: 'Nadia Petrenko' });
    // Two ways back, the button in the header and the browser's own history, are kept as functions
    // and run after the chat has opened. Both must restore the same place.
    for (const back of [() => page.getByRole('banner').getByRole('button', { name: 'Back' }).tap(), () => page.goBack()]) {
      await row.scrollIntoViewIfNeeded();
      // Taken anew in each round, after the row has been scrolled into view and before the tap, so
      // the second way isn't compared with the first.
      const before = await placeOf(row);
      await row.tap();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Nadia Petrenko');
      await back();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Chats');
      await expect.poll(() => placeOf(row)).toBe(before);
    }
  });
});
