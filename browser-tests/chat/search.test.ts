/*
 * Browser tests for the message search: in the chat list, in an open chat, in the popup of the
 * header and on a phone. A text typed into the search field fills a region of hits; a click on a
 * hit opens the messages around it, with the found one marked by aria-current. The tests follow
 * that path there and back, and check that the text outlives a change of view. Answers that come
 * late, fail or point to a deleted message are staged through the sample backend.
 */
import type { Page } from '@playwright/test';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { chatSearchApi } from '../../src/repositories/chat-search/chat-search.api';
import { violations } from '../accessibility';
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

const field = (page: Page) => page.getByRole('searchbox', { name: 'Search messages' });
/**
 * The hits are the buttons inside their region, so a count of 0 also holds when the region is not
 * there at all.
 */
const hits = (page: Page) => page.getByRole('region', { name: 'Found messages' }).getByRole('button');
const messages = (page: Page) => page.getByRole('log', { name: 'Messages' });

test('finds a message in any chat, shows it among its neighbours, and leads to its chat', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/inbox/list');
  await field(page).fill('BISCUITS');
  const hit = hits(page).filter({ hasText: 'Bring biscuits' });
  await expect(hit).toContainText('Ben Adeyami');
  // The query is in capitals, yet the marked part keeps the spelling of the message: the search
  // ignores case without changing what it shows.
  await expect(hit.locator('mark').first()).toHaveText('biscuits');
  expect(await violations(page)).toEqual([]);

  await hit.click();
  await expect(hit).toHaveAttribute('aria-current', 'true');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ben Adeyami');
  const found = messages(page).locator('[aria-current]');
  await expect(found).toContainText('here is how the square works');
  await expect(found).toBeInViewport();
  // Index 3 needs at least four bubbles, so the found message is not shown alone.
  await expect(messages(page).locator('kiv-chat-lib-bubble').nth(3)).toBeAttached();

  await page.reload();
  // The locator is looked up again after the reload, so the page must find and show the same
  // message from scratch.
  await expect(found).toBeInViewport();
  await page.getByRole('button', { name: 'Open chat', exact: true }).click();
  await expect(page).toHaveURL(/inbox\/chat\/PAIR-anna-ben/);
  await expect(page.getByRole('textbox', { name: /Write/ })).toBeVisible();
});

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('searches the open chat, and then all of them', async ({ app, page }) => {
      await app.signIn('anna');
      await app.open('/#/inbox/chat/PAIR-anna-ben');
      await page.getByRole('heading', { level: 1, name: 'Ben Adeyami' }).waitFor();
      // The comparison is by identity, which works because Object.entries hands out the very
      // object that was imported. On a phone the search is reached through the "More" menu.
      if (options === phone) await page.getByRole('banner').getByRole('button', { name: 'More' }).tap();
      await page.getByRole('button', { name: 'Search in this chat' }).click();
      const inChat = page.getByRole('searchbox', { name: 'Search in this chat' });
      // The keys typed next go to whatever has the focus, so it must be in the search field by
      // now.
      await expect(inChat).toBeFocused();
      await page.keyboard.type('depot');
      for (const text of ['Every depot plan', 'The depot is the hard part']) {
        await hits(page).filter({ hasText: text }).click();
        await expect(messages(page).locator('[aria-current]')).toContainText(text);
        // On a phone an opened hit takes the place of the list, so the way to the next one leads
        // back first.
        if (options === phone) await page.getByRole('banner').getByRole('button', { name: 'Back' }).tap();
      }
      const ofIngrid = hits(page).filter({ hasText: 'Ingrid Solheim' });
      // No hit from Ingrid's chat may show while the search is bound to Ben's. The same locator
      // finds some after the switch to all chats, which proves that this check was not empty.
      await expect(ofIngrid).toHaveCount(0);
      expect(await violations(page)).toEqual([]);
      await page.getByRole('button', { name: 'Search all chats: Ben Adeyami' }).click();
      await expect(ofIngrid).not.toHaveCount(0);
      // The text moves along from the field of the chat to the general one, so nobody has to type
      // it twice.
      await expect(field(page)).toHaveValue('depot');
      await expect(field(page)).toBeFocused();
    });
  });

test('shows no hits of an earlier text, and says when there are none or the search has failed', async ({ app, backend, page }) => {
  // Begins to track requests before the app sends any, for the wait for late answers further down.
  const pending = pendingRequests(page);
  await app.signIn('anna');
  await app.open('/#/inbox/list');
  await field(page).fill('depot');
  await expect(hits(page).first()).toContainText('depot');

  // Delays the answer to the next search, for "bisc", so that it arrives after the one for
  // "zeppelin".
  await backend.control('fail', { path: chatSearchApi.search.url, delay: 10_000 });
  await field(page).fill('bisc');
  await expect(hits(page)).toHaveCount(0);
  // The two calls are "depot" and "bisc". Without this wait, "zeppelin" could be typed before
  // "bisc" was sent and meet the delay in its place.
  await expect.poll(async () => (await backend.calls(chatSearchApi.search)).length).toBe(2);
  await field(page).fill('zeppelin');
  await expect(page.getByRole('heading', { name: 'No messages found' })).toBeVisible();
  // Only after the delayed answer has come in does the next check tell whether it wrongly brought
  // hits for a text no longer in the field.
  await answersShown(page, pending); // also the late one
  await expect(hits(page)).toHaveCount(0);

  await backend.control('fail', { path: chatSearchApi.search.url, reason: 'FORBIDDEN' });
  await field(page).fill('depot');
  await expect(page.getByRole('alert')).toHaveText('The messages could not be searched.');
  // The retry searches for the text still in the field; the refusal was used up by the first call.
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(hits(page).first()).toContainText('depot');

  await field(page).fill('');
  await expect(page.getByRole('region', { name: 'Chats' })).toBeVisible();
});

test('searches from the header as well, and says that a message is gone', async ({ app, backend, page }) => {
  const anna = await backend.as('anna');
  const [chatId, preview] = ['PAIR-anna-ben', 'A zeppelin!'];
  const blurb = { blurbType: 'TEXT', preview, fulltext: null } as const;
  await backend.post(chatApi.addBlurb, { chatId, progressId: preview, blurb }, anna);
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  await page.getByRole('button', { name: 'Open chats popup' }).click();
  const popup = page.getByRole('dialog', { name: 'Chats' });
  await field(page).fill('zeppelin');
  await expect(hits(page)).toHaveCount(1);
  // The page does not tell the id of the new message, so the test asks the backend's own search
  // for it.
  const found = await backend.post(chatSearchApi.search, { chatId, query: 'zeppelin', cursor: null }, anna);
  const { blurbId } = (found.success && found.blurbs[0]) || { blurbId: '' };
  // Deleted only after the hit is on the page: the list now offers a message that no longer
  // exists, and the click below runs into that.
  await backend.post(chatApi.deleteBlurb, { chatId, blurbId }, anna);
  await hits(page).click();
  await expect(popup).toBeHidden();
  await expect(page.getByRole('heading', { name: 'This message is not available' })).toBeVisible();
  // Leaving the popup for the full page keeps the search, so the other hits would still be at
  // hand.
  await expect(field(page)).toHaveValue('zeppelin');
});

test('the switch of the popup goes back when the backend refuses', async ({ app, backend, page }) => {
  await backend.control('fail', { path: '/api/v1/account/update', reason: 'FORBIDDEN' });
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  await page.getByRole('button', { name: 'Open chats popup' }).click();
  const toggle = page.getByRole('switch', { name: 'Open full screen chat instead of popup chats' });
  // The starting state is read and not assumed; the checks below compare with it in both
  // directions.
  const before = await toggle.isChecked();
  await toggle.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK', exact: true }).click();
  // The refused change is undone on the page, so the switch shows what the backend holds.
  await expect(toggle).toBeChecked({ checked: before });
  await toggle.click();
  await expect(toggle).toBeChecked({ checked: !before });
  // One refused call and one accepted make two. Waiting for the second keeps the reload from
  // cutting it off, and the state after the reload then has to come from what was saved.
  await expect.poll(async () => (await backend.calls({ url: '/api/v1/account/update' })).length).toBe(2);
  await page.reload();
  await page.getByRole('button', { name: 'Open chats popup' }).click();
  await expect(toggle).toBeChecked({ checked: !before });
});

test.describe('on a phone', () => {
  test.use(phone);

  test('searches by a button of the header, and comes back from a hit to the others', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/inbox/list');
    const button = page.getByRole('banner').getByRole('button', { name: 'Search' });
    await button.tap();
    await expect(field(page)).toBeFocused();
    await field(page).fill('depot');
    const last = hits(page).last();
    // Scrolls down to the last hit, so that there is a position to be restored later.
    await last.scrollIntoViewIfNeeded();
    const before = await last.boundingBox();
    await last.tap();
    await expect(messages(page).locator('[aria-current]')).toBeInViewport();
    await page.getByRole('banner').getByRole('button', { name: 'Back' }).tap();
    await expect(field(page)).toHaveValue('depot');
    // Place and size must be as before, so coming back also restores how far the list was
    // scrolled. It polls because that may take a moment.
    await expect.poll(() => last.boundingBox()).toEqual(before);
    // The same button that opened the search now closes it and brings the chats back.
    await button.tap();
    await expect(field(page)).toBeHidden();
    await expect(page.getByRole('region', { name: 'Chats' })).toBeVisible();
  });
});
