/*
 * Drives the chat of a session in a real browser from two sides: the user types into the page,
 * while posts by a second user and changes to sessions go straight to the backend. Playwright's
 * retrying expectations then wait until the page shows the result. The window size decides the
 * layout under test, which is a region beside or below the video, or a tab. The locators look
 * their elements up anew at every use, so they stay valid when the page renders again.
 */
import type { Page } from '@playwright/test';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { violations } from '../accessibility';
import { expect, phone, type SampleBackend, test } from '../fixtures';

const field = (page: Page) => page.getByRole('textbox', { name: 'Ask a question' });
/**
 * Matches come in document order, so first() is the topmost message. The checks for newest first
 * rest on that.
 */
const messages = (page: Page) => page.locator('kiv-chat-lib-blurb-markdown');

/**
 * Posts without a second browser, so the open page has to learn of the message from the backend. A
 * refused post fails here at once instead of as a timeout on the page.
 */
async function benAsks(backend: SampleBackend, preview: string): Promise<void> {
  const blurb = { blurbType: 'TEXT', preview, fulltext: null } as const;
  // The chat id joins kind, event and session, so this writes to the chat of session0 alone. The
  // text doubles as progressId, so give each call within a test its own text.
  const reply = await backend.post(
    chatApi.addBlurb,
    { chatId: 'LECTURE-expo-session0', progressId: preview, blurb },
    await backend.as('ben'),
  );
  expect(reply.success).toBe(true);
}

test('stands beside a running session, and shows new questions first', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session0');
  const chat = page.getByRole('region', { name: 'Ask the speaker' });
  await expect(messages(page).first()).toContainText('I am passing your questions on');
  expect(await violations(page)).toEqual([]);

  await field(page).fill('Who pays for the power?');
  await field(page).press('Enter');
  await expect(messages(page).first()).toHaveText('Who pays for the power?');
  await field(page).fill('And for the water?');
  await field(page).press('Enter');
  await expect(messages(page).first()).toHaveText('And for the water?');
  // Nothing is done on the page here, so the message must arrive by itself.
  await benAsks(backend, 'And who carries the crates?');
  await expect(messages(page).first()).toHaveText('And who carries the crates?');

  await chat.getByRole('button', { name: 'Close' }).click();
  await expect(chat).toBeHidden();
  const button = page.getByRole('button', { name: 'Ask the speaker' });
  // Enter goes to whatever has the focus, so this wait must come before the key press.
  await expect(button).toBeFocused();
  await page.keyboard.press('Enter');
  // The second user's question is on top at index 0, which puts the user's own last one at index
  // 1.
  await expect(messages(page).nth(1)).toHaveText('And for the water?');

  await app.open('/#/org/expo/program/lecture/session7');
  await expect(page.getByRole('heading', { level: 1 })).not.toHaveText('Cold chains, warm cities');
  await expect(chat.or(button)).toHaveCount(0); // it has not begun
});

test('leaves room for the video on a tablet, and marks its button when something is written', async ({ app, backend, page }) => {
  await page.setViewportSize({ width: 820, height: 1180 });
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session0');
  // A name given as a string matches a part of the button's name, so this still finds the button
  // once "unread" is added. toHaveAccessibleName compares the whole name and tells the two states
  // apart.
  const button = page.getByRole('button', { name: 'Ask the speaker' });
  await expect(button).toHaveAccessibleName('Ask the speaker');
  await benAsks(backend, 'Is this on?');
  await expect(button).toHaveAccessibleName('Ask the speaker unread');

  const [chat, video, list] = [
    page.getByRole('region', { name: 'Ask the speaker' }),
    page.locator('video'),
    page.getByRole('region', { name: 'Sessions' }),
  ];
  await button.click();
  await expect(messages(page).first()).toHaveText('Is this on?');
  await expect(button).toHaveAccessibleName('Ask the speaker');
  const below = [await video.boundingBox(), await chat.boundingBox()];
  // A video at y 100 with a height of 400 ends at 500, so the chat must start below 500.
  // boundingBox does not wait for a layout to settle, hence the retrying checks before it.
  expect(below[0]!.y + below[0]!.height).toBeLessThan(below[1]!.y);

  await page.setViewportSize({ width: 1180, height: 820 });
  await expect(list).toBeHidden(); // its room is the chat's
  const beside = [await video.boundingBox(), await chat.boundingBox()];
  expect(beside[0]!.x + beside[0]!.width).toBeLessThan(beside[1]!.x);
  await chat.getByRole('button', { name: 'Close' }).click();
  await expect(list).toBeVisible();
});

test('stays as the user left it when a small tablet is turned', async ({ app, page }) => {
  const [upright, sideways] = [
    { width: 744, height: 1133 },
    { width: 1133, height: 744 },
  ];
  await page.setViewportSize(upright);
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session0');
  const tab = page.getByRole('tab', { name: 'Ask the speaker' });
  // Upright the chat is a tab, sideways a region. The choice has to survive the change to the
  // other form and back.
  await expect(tab).toHaveAttribute('aria-selected', 'true');
  const chat = page.getByRole('region', { name: 'Ask the speaker' });
  await page.setViewportSize(sideways);
  await expect(chat).toBeVisible();
  await page.setViewportSize(upright);
  await expect(tab).toHaveAttribute('aria-selected', 'true');
});

test('says what organisers have made it for', async ({ app, backend, page }) => {
  const fields = { chatEngagement: 'PARTICIPANTS' };
  // Both sessions change before the sign-in, so the pages load with the new kind of chat. One is
  // then opened on its session page, the other from the inbox.
  for (const id of ['session0', 'session2']) await backend.control('change', { kind: 'session', id, fields });
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session0');
  await expect(page.getByRole('region', { name: 'Participant chat' }).getByRole('textbox', { name: 'Post a message' })).toBeVisible();
  await app.open('/#/inbox/chat/LECTURE-expo-session2');
  await expect(page.getByText('Be the first one to post a message to the group!')).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Post a message' })).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('is the first tab of a running session with a video', async ({ app, backend, page }) => {
    await app.signIn('anna');
    await app.open('/#/m/org/expo/program/lecture/session0');
    await expect(page.getByRole('tab', { name: 'Ask the speaker' })).toHaveAttribute('aria-selected', 'true');
    await expect(page.locator('video')).toBeInViewport();
    await field(page).fill('Can you hear us?');
    await page.getByRole('button', { name: 'Send' }).tap();
    await expect(messages(page).first()).toHaveText('Can you hear us?');
    await benAsks(backend, 'Loud and clear');
    await expect(messages(page).first()).toHaveText('Loud and clear');
    await expect(messages(page).first()).toBeInViewport();

    // The banner is awaited first, so the field is checked after the cancellation has reached the
    // page.
    await backend.control('change', { kind: 'session', id: 'session0', fields: { eventState: 'CANCELED' } });
    await expect(page.getByRole('banner')).toContainText('Cancelled');
    await expect(field(page)).toBeVisible();
    expect(await violations(page)).toEqual([]);
  });

  // The size in the title keeps the two test names distinct, which Playwright demands within a
  // file.
  for (const viewport of [phone.viewport, { width: 640, height: 400 }])
    test(`scrolls by itself in a window of ${viewport.width} x ${viewport.height}`, async ({ app, page }) => {
      await page.setViewportSize(viewport);
      await app.signIn('anna');
      await app.open('/#/m/org/expo/program/lecture/session0');
      await field(page).fill('Which kerb was first?');
      await page.getByRole('button', { name: 'Send' }).click();
      const sent = messages(page).filter({ hasText: 'Which kerb was first?' });
      await expect(sent).toBeInViewport({ ratio: 1 });
      // The wheel acts on what lies under the pointer, so the pointer must first be over the chat.
      // The message then leaves the view while the field stays whole, which shows that the
      // messages scroll and the field does not.
      await sent.hover();
      await page.mouse.wheel(0, 300);
      await expect(sent).not.toBeInViewport();
      await expect(field(page)).toBeInViewport({ ratio: 1 });
    });
});
