/*
 * Browser tests for where the message list stands: at the first unread message on opening, in
 * place while the reader is further up, at the end on request or after writing. Unread messages
 * are made through the backend, either written as Ben or set as a whole chat with a read count.
 * Tests that look for the unread marker install the page's clock before signing in, so that
 * openAtUnread can slow the app's timers while a chat loads. Positions are measured in the page
 * itself, after waiting for the list to stop changing where that matters.
 */
import type { Locator, Page, Request } from '@playwright/test';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { clock, expect, phone, type SampleBackend, test } from '../fixtures';

const withBen = 'PAIR-anna-ben'; // 300 messages
const messages = (page: Page) => page.getByRole('log', { name: 'Messages' });
const toNewest = (page: Page) => page.getByRole('button', { name: /new message|newest message/ });

/**
 * Writes as Ben past the page. The text also serves as progressId, and the tests here use a
 * different text for each message. Callers wait for one write before the next, which keeps the
 * numbering in order, and a refused write fails right here instead of in a later check.
 */
async function benWrites(backend: SampleBackend, preview: string): Promise<void> {
  const blurb = { blurbType: 'TEXT', preview, fulltext: null } as const;
  const reply = await backend.post(chatApi.addBlurb, { chatId: withBen, progressId: preview, blurb }, await backend.as('ben'));
  expect(reply.success).toBe(true);
}

const scrollHeight = (page: Page) => messages(page).evaluate((list) => list.scrollHeight);

/** Scrolls up by a mouse wheel, until nothing older is there. */
async function scrollToOldest(page: Page): Promise<void> {
  // Wheel events go to whatever is under the pointer, so it has to be over the list first.
  await messages(page).hover();
  // Turns the wheel and looks again until the top is reached: from 1200 px, the steps are 700, 200
  // and 0. A fixed number of turns would depend on the height of the list.
  await expect(async () => {
    await page.mouse.wheel(0, -500);
    expect(await messages(page).evaluate((list) => list.scrollTop)).toBe(0);
  }).toPass({ intervals: [16] }); // one frame
}

/** A text in the middle of the window. */
async function textInWindow(page: Page): Promise<Locator> {
  const text = await messages(page).evaluate((list) => {
    const { top, height } = list.getBoundingClientRect();
    const texts = [...list.querySelectorAll('kiv-chat-lib-blurb-markdown')];
    // Takes the first text that starts below the upper third: in a list at 100 px that is 600 px
    // high, the first one beyond 300 px. It has room to shift either way before leaving the
    // window.
    return texts.find((it) => it.getBoundingClientRect().top > top + height / 3)?.textContent ?? '';
  });
  // Found by its text and not by its element, so the locator still works if the list draws that
  // message anew.
  return messages(page).getByText(text, { exact: true }).first();
}

/** Waits until the list has drawn what is near its window: for half a second, nothing changes. */
async function settled(page: Page): Promise<void> {
  await messages(page).evaluate(async (list) => {
    const place = () => `${list.scrollTop} ${list.scrollHeight}`;
    // Counts frames in a row without a change; any change of position or height sets the count
    // back to 0. At 60 frames a second, 30 frames are the half second. An installed clock also
    // drives requestAnimationFrame, so it must be running here, which openAtUnread sees to by
    // resuming it.
    for (let frames = 0, last = ''; frames < 30; frames = place() === last ? frames + 1 : 0) {
      last = place();
      await new Promise(requestAnimationFrame);
    }
  });
}

/** Opens a chat, and waits for its marker. Meanwhile the page's clock hardly moves: the list waits only so long for what was unread. */
async function openAtUnread(page: Page, open: () => Promise<unknown>, marker: string): Promise<void> {
  // The clock cannot be paused at a moment already past. Five seconds ahead leaves room for the
  // time between reading the clock and pausing it.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 5000));
  await open();
  const isMarked = () => messages(page).getByText(marker, { exact: true }).isVisible();
  // Each try lets 20 ms pass in the page, with 100 ms of real time between tries. After eleven
  // tries the page has lived through 220 ms while the backend had at least a second to answer.
  // Without runFor the app's own timers would stand still.
  await expect.poll(() => page.clock.runFor(20).then(isMarked), { intervals: [100] }).toBe(true);
  await page.clock.resume();
  await expect(messages(page).getByText(marker)).toBeInViewport();
}

for (const device of [
  { name: 'desktop', use: {}, path: '/#/inbox/chat' },
  { name: 'phone', use: phone, path: '/#/m/inbox/chat' },
]) {
  test.describe(device.name, () => {
    test.use(device.use);

    test('opens a chat where the unread messages begin', async ({ app, backend, page }) => {
      for (let i = 1; i <= 30; i++) await benWrites(backend, `News ${i}`);
      await page.clock.install();
      await app.signIn('anna');
      await openAtUnread(page, () => app.open(`${device.path}/${withBen}`), '30 new messages');
      await expect(messages(page).getByText('News 1', { exact: true })).toBeInViewport();
      // Together with the line before, this shows that the list stands at the first unread message
      // and not at the end. The exact match matters, as "News 1" is also a part of "News 10".
      await expect(messages(page).getByText('News 30', { exact: true })).not.toBeInViewport();
      await toNewest(page).click();
      await expect(messages(page).getByText('News 30', { exact: true })).toBeInViewport();
      await expect(toNewest(page)).toBeHidden();
    });

    for (const { title, seen, unread } of [
      { title: 'of which nothing was read yet', seen: 0, unread: 40 },
      { title: 'with hundreds of unread messages, long and short', seen: 30, unread: 350 },
    ])
      test(`stays where the unread messages begin in a chat ${title}`, async ({ app, backend, page }) => {
        const groupId = 'nightTable';
        const now = clock.now();
        // The sender changes after every three messages, and they lie ten minutes apart, the last
        // one ten minutes before now. Numbers start at the first unread: with 30 seen, index 29 is
        // "News 0." and index 30 is "News 1.". Every fifth text repeats its sentence six times,
        // the others none to two times, so that heights differ widely and cannot be foretold from
        // one another.
        const texts = Array.from({ length: seen + unread }, (_, i) => ({
          ...{ blurbId: `m${i}`, blurbType: 'TEXT', accountId: ['person4', 'ben', 'person7'][Math.floor(i / 3) % 3] },
          time: now - (seen + unread - i) * 600_000,
          text: `News ${i + 1 - seen}. ${'Who brings the plans to the table tonight? '.repeat(i % 5 ? (seen + unread - i) % 3 : 6)}`,
        }));
        await backend.control('change', { kind: 'chat', id: `GROUP-${groupId}`, fields: { messages: texts } });
        // The count says how many messages from the start are read, so the unread ones begin at
        // index `seen`.
        await backend.control('change', { kind: 'readState', id: `anna GROUP-${groupId}`, fields: { count: seen } });
        await page.clock.install();
        await app.signIn('anna');
        await openAtUnread(page, () => app.open(`${device.path}/GROUP-${groupId}`), `${unread} new messages`);
        // Heights may still change while messages are drawn, which could push the marker away.
        // Hence the marker is checked again once the list is at rest.
        await settled(page);
        await expect(messages(page).getByText(`${unread} new messages`)).toBeInViewport();
        await expect(messages(page).getByText(/^News 1\./)).toBeInViewport();
      });
  });
}

test('opens a chat where a whole page, or hundreds of messages that came meanwhile, begin', async ({ app, backend, page }) => {
  await page.clock.install();
  await app.signIn('anna');
  for (let i = 1; i <= 20; i++) await benWrites(backend, `News ${i}`);
  await openAtUnread(page, () => app.open(`/#/inbox/chat/${withBen}`), '20 new messages');
  await expect(messages(page).getByText('News 1', { exact: true })).toBeInViewport();

  const chats = page.getByRole('region', { name: 'Chats' }).getByRole('button');
  // Ben's chat has to be left first, so that his next messages arrive while another chat is open.
  await chats.filter({ hasText: 'Ingrid Solheim' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ingrid Solheim');
  for (let i = 1; i <= 300; i++) await benWrites(backend, `Later ${i}`);
  const chat = chats.filter({ hasText: 'Later 300' });
  // The entry shows the newest text, so "Later 300" there means that the page has heard of the
  // whole series before the chat is opened.
  await chat.waitFor();
  await openAtUnread(page, () => chat.click(), '300 new messages');
  await expect(messages(page).getByText('Later 1', { exact: true })).toBeInViewport();
});

test('a chat that somebody has left before its messages showed is still unread', async ({ app, backend, page }) => {
  for (let i = 1; i <= 30; i++) await benWrites(backend, `News ${i}`);
  await page.clock.install();
  await app.signIn('anna');
  let letGo = () => {};
  // The function given to a Promise runs at once, so letGo already is the real release when this
  // statement ends.
  const held = new Promise<void>((resolve) => (letGo = resolve));
  // A request for older messages is told from the first one by its cursor. Only the older ones are
  // held; after letGo they pass without waiting.
  const isOlder = (request: Request) => request.url().endsWith(chatApi.blurbs.url) && !!request.postDataJSON().cursor;
  await page.route(`**${chatApi.blurbs.url}`, (route, request) =>
    (isOlder(request) ? held : Promise.resolve()).then(() => route.continue()),
  );

  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 5000));
  // Listening starts before the chat opens, or the request could be sent unnoticed.
  const older = page.waitForRequest(isOlder);
  await app.open(`/#/inbox/chat/${withBen}`);
  const isOpen = (name: string) => page.clock.runFor(20).then(() => page.getByRole('heading', { level: 1, name }).isVisible());
  await expect.poll(() => isOpen('Ben Adeyami'), { intervals: [100] }).toBe(true);
  // From here on the older messages are asked for but not delivered, and this is the moment at
  // which the reader leaves.
  await older;
  await app.open('/#/inbox/chat/PAIR-anna-person2');
  await expect.poll(() => isOpen('Ingrid Solheim'), { intervals: [100] }).toBe(true);
  letGo();
  // The late answer for the chat that was left must not count as reading: all 30 are still
  // announced as new.
  await openAtUnread(page, () => app.open(`/#/inbox/chat/${withBen}`), '30 new messages');
});

test('leaves the reader in place while older messages load, and while one arrives', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open(`/#/inbox/chat/${withBen}`);
  await expect(messages(page)).toBeVisible();
  // Held only once the list is visible, so the chat itself can open and just the later loads wait.
  const letGo = await app.hold(chatApi.blurbs);
  await scrollToOldest(page);
  const read = await textInWindow(page);
  const place = await read.boundingBox();
  const moved = async () => Math.abs((await read.boundingBox())!.y - place!.y);

  const height = await scrollHeight(page);
  letGo();
  // Growth of more than 500 px shows that the older messages are in the list. Measuring before
  // that would prove nothing about the reader's place.
  await expect.poll(() => scrollHeight(page)).toBeGreaterThan(height + 500);
  // The text may shift by less than 2 px, which leaves room for rounding but not for a jump.
  expect(await moved()).toBeLessThan(2);
  await benWrites(backend, 'Are you still there?');
  await expect(toNewest(page)).toHaveText(/1 new message/);
  expect(await moved()).toBeLessThan(2);

  const input = page.getByRole('textbox', { name: /^Write to/ });
  await input.fill('Yes, I am.');
  await input.press('Enter');
  // Writing takes the reader to the end, unlike a message that arrives: the whole of the new text
  // must be in view.
  await expect(messages(page).getByText('Yes, I am.')).toBeInViewport({ ratio: 1 });
  await expect(toNewest(page)).toBeHidden();
});
