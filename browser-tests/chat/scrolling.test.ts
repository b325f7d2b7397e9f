import type { Locator, Page } from '@playwright/test';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { expect, phone, type SampleBackend, test } from '../fixtures';

const withBen = 'PAIR-anna-ben'; // 300 messages
const messages = (page: Page) => page.getByRole('log', { name: 'Messages' });
const toNewest = (page: Page) => page.getByRole('button', { name: /new message|newest message/ });

async function benWrites(backend: SampleBackend, preview: string): Promise<void> {
  const blurb = { blurbType: 'TEXT', preview, fulltext: null } as const;
  const reply = await backend.post(chatApi.addBlurb, { chatId: withBen, progressId: preview, blurb }, await backend.as('ben'));
  expect(reply.success).toBe(true);
}

/** Scrolls up by a mouse wheel. */
async function scrollUp(page: Page, pixels: number): Promise<void> {
  await messages(page).hover();
  for (let done = 0; done < pixels; done += 300) {
    await page.mouse.wheel(0, -300);
    await page.waitForTimeout(16); // one frame
  }
}

/** A text in the middle of the window. */
async function textInWindow(page: Page): Promise<Locator> {
  const text = await messages(page).evaluate((list) => {
    const { top, height } = list.getBoundingClientRect();
    const texts = [...list.querySelectorAll('kiv-chat-lib-blurb-markdown')];
    return texts.find((it) => it.getBoundingClientRect().top > top + height / 3)?.textContent ?? '';
  });
  return messages(page).getByText(text, { exact: true }).first();
}

for (const device of [
  { name: 'desktop', use: {}, path: '/#/inbox/chat' },
  { name: 'phone', use: phone, path: '/#/m/inbox/chat' },
]) {
  test.describe(device.name, () => {
    test.use(device.use);

    test('opens a chat where the unread messages begin', async ({ app, backend, page }) => {
      for (let i = 1; i <= 30; i++) await benWrites(backend, `News ${i}`);
      await app.signIn('anna');
      await app.open(`${device.path}/${withBen}`);
      await expect(messages(page).getByText('30 new messages')).toBeInViewport();
      await expect(messages(page).getByText('News 1', { exact: true })).toBeInViewport();
      await expect(messages(page).getByText('News 30', { exact: true })).not.toBeInViewport();
      await toNewest(page).click();
      await expect(messages(page).getByText('News 30', { exact: true })).toBeInViewport();
      await expect(toNewest(page)).toBeHidden();
    });
  });
}

test('leaves the reader in place while older messages load, and while one arrives', async ({ app, backend, page }) => {
  await backend.control('fail', { path: chatApi.blurbs.url, delay: 500, times: 20 });
  await app.signIn('anna');
  await app.open(`/#/inbox/chat/${withBen}`);
  await expect(messages(page)).toBeVisible();
  const pages = (await backend.calls(chatApi.blurbs)).length;
  await scrollUp(page, 6000);
  const read = await textInWindow(page);
  const place = await read.boundingBox();
  await expect.poll(async () => (await backend.calls(chatApi.blurbs)).length).toBeGreaterThan(pages);
  await benWrites(backend, 'Are you still there?');
  await expect(toNewest(page)).toHaveText(/1 new message/);
  const moved = (await read.boundingBox())!.y - place!.y;
  expect(Math.abs(moved)).toBeLessThan(2);

  const input = page.getByRole('textbox', { name: /message|Write/i });
  await input.fill('Yes, I am.');
  await input.press('Enter');
  await expect(messages(page).getByText('Yes, I am.')).toBeInViewport({ ratio: 1 });
  await expect(toNewest(page)).toBeHidden();
});
