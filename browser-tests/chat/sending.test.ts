import type { Browser, Page } from '@playwright/test';
import { HOUR } from '../../src/core/time/time-units';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { violations } from '../accessibility';
import { App, expect, phone, type SampleBackend, test } from '../fixtures';

/** Its name depends on the language: Ben's is German. */
const field = (page: Page) => page.getByRole('main').getByRole('textbox');
/** Messages whose texts begin so, from top to bottom. */
const messages = (page: Page, beginning: string) =>
  page
    .getByRole('main')
    .locator('kiv-chat-lib-blurb-markdown')
    .filter({ hasText: new RegExp(`^\\s*${beginning}`) });

async function openChat(app: App, name: string): Promise<void> {
  await app.signIn(name);
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  await field(app.page).waitFor();
}

async function openAsBen(browser: Browser, backend: SampleBackend): Promise<App> {
  const ben = new App(await browser.newPage(), backend);
  await ben.page.clock.install();
  await openChat(ben, 'ben');
  await messages(ben.page, '').first().waitFor();
  return ben;
}

for (const [first, delays] of Object.entries({ push: { answer: 300, stream: 0 }, answer: { answer: 0, stream: 300 } }))
  test(`brings ten quick texts to the other person once, in their order, if the ${first} comes first`, async ({
    app,
    backend,
    browser,
  }) => {
    await app.page.clock.install();
    await openChat(app, 'anna');
    const ben = await openAsBen(browser, backend);
    const pages = [app.page, ben.page];
    await backend.control('fail', { path: chatApi.addBlurb.url, delay: delays.answer, isCarriedOut: true, times: 1 });
    await backend.control('stream', { delay: delays.stream });
    const texts = Array.from({ length: 10 }, (_, i) => `Van ${i} is here`);

    for (const page of pages) await page.clock.pauseAt(await page.evaluate(() => Date.now() + 5000));
    await field(app.page).pressSequentially(`${texts[0]}\n`);
    // Both show it before two seconds have passed for them. Their clocks stand while a busy machine works.
    const shown = (page: Page) => page.clock.runFor(50).then(() => messages(page, 'Van').allInnerTexts());
    await expect.poll(() => Promise.all(pages.map(shown)), { intervals: [500] }).toEqual([[texts[0]], [texts[0]]]);
    for (const page of pages) await page.clock.resume();

    for (const text of texts.slice(1)) {
      await field(app.page).fill(text);
      await field(app.page).press('Enter');
    }
    await expect(field(app.page)).toHaveValue('');
    for (const page of pages) await expect(messages(page, 'Van')).toHaveText(texts);
    await expect(app.page.getByLabel('Sending')).toBeHidden();
    await app.page.reload();
    await messages(app.page, 'Van').first().waitFor();
    await expect(messages(app.page, 'Van')).toHaveText(texts);
    await ben.page.close();
  });

test('keeps a refused text, to send it again or remove it', async ({ app, backend, browser }) => {
  const { page } = app;
  await openChat(app, 'anna');
  const ben = await openAsBen(browser, backend);
  await backend.control('fail', { path: chatApi.addBlurb.url, reason: 'BAD_REQUEST', times: 2 });
  for (const text of ['Refused first', 'Refused next']) {
    await field(page).fill(text);
    await field(page).press('Enter');
  }
  await expect(page.getByText('This message was not sent.')).toHaveCount(2);
  await page.getByRole('button', { name: 'Remove' }).last().click();
  await expect(messages(page, 'Refused')).toHaveText(['Refused first']);
  const row = page.getByRole('region', { name: 'Chats' }).getByRole('button', { name: 'Ben Adeyami' });
  await expect(row).toContainText('Not sent');
  await page.getByRole('button', { name: 'Try again' }).press('Enter');
  await expect(page.getByRole('log')).toBeFocused();
  await expect(page.getByText('This message was not sent.')).toBeHidden();
  await expect(row).not.toContainText('Not sent');
  await expect(messages(ben.page, 'Refused')).toHaveText(['Refused first']);
  await ben.page.close();
});

test('sends a text once whose answer was lost', async ({ app, backend, browser }) => {
  const { page } = app;
  await page.clock.install();
  await openChat(app, 'anna');
  const ben = await openAsBen(browser, backend);
  await backend.control('stream', { delay: HOUR }); // or it would tell that the text has arrived
  await backend.control('fail', { path: chatApi.addBlurb.url, status: 503, isCarriedOut: true, times: 10 });
  await field(page).fill('Only once');
  await field(page).press('Enter');
  await expect(page.getByText('This message was not sent. It will be sent as soon as you are connected.')).toBeVisible();
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000)); // or it would be sent without a press
  await backend.control('fail', { path: chatApi.addBlurb.url, times: 0 });
  await expect(page.getByRole('dialog')).toBeHidden(); // a popup would interrupt who writes the next text
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.clock.resume();
  await expect(page.getByText('This message was not sent.')).toBeHidden();
  for (const it of [page, ben.page]) {
    await it.reload();
    await messages(it, 'Only').first().waitFor();
    await expect(messages(it, 'Only')).toHaveText(['Only once']);
  }
  await ben.page.close();
});

test('keeps a text that is written without a connection, and shows what was missed', async ({ app, backend, browser, context }) => {
  const { page } = app;
  await openChat(app, 'anna');
  await messages(page, '').first().waitFor();
  const ben = await openAsBen(browser, backend);
  await context.setOffline(true);
  await field(page).fill('Offline from anna');
  await field(page).press('Enter');
  await field(ben.page).fill('Offline from ben');
  await field(ben.page).press('Enter');
  await expect(page.getByText('This message was not sent.')).toBeVisible();
  await expect(page.getByRole('img', { name: 'Not sent' }).locator('path')).toBeVisible();

  await context.setOffline(false);
  for (const it of [page, ben.page]) await expect(messages(it, 'Offline')).toHaveText(['Offline from ben', 'Offline from anna']);
  await expect(page.getByText('This message was not sent.')).toBeHidden();
  await ben.page.close();
});

test('formats a text, and puts an emoji where the caret is', async ({ app }) => {
  const { page } = app;
  await openChat(app, 'anna');
  await field(page).fill('Van here');
  await field(page).press('Home');
  for (let i = 0; i < 3; i++) await field(page).press('Shift+ArrowRight');
  await page.getByRole('button', { name: 'Formatting' }).click();
  await page.getByRole('button', { name: 'Bold' }).click();
  await expect(field(page)).toHaveValue('*Van* here');

  await field(page).press('End');
  await page.getByRole('button', { name: 'Emoji' }).click();
  await expect(page.getByRole('searchbox', { name: 'Search emoji' })).toBeFocused();
  await page.keyboard.type('lorry');
  await expect(page.getByRole('group', { name: 'Emoji', exact: true }).getByRole('button')).toHaveCount(1);
  await expect(page.getByRole('status').filter({ hasText: '1 emoji found' })).toBeAttached();
  expect(await violations(page)).toEqual([]);
  await page.keyboard.press('Enter');
  await expect(field(page)).toBeFocused();
  await page.keyboard.type('!');
  await expect(field(page)).toHaveValue(/^\*Van\* here\p{Emoji}+!$/u);
  await field(page).press('Enter');
  await expect(messages(page, 'Van here').locator('b, strong')).toHaveText('Van');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('breaks the line with Enter, and sends with the button', async ({ app, page }) => {
    await openChat(app, 'anna');
    await field(page).pressSequentially('Three\nlines');
    await page.getByRole('button', { name: 'Send' }).tap();
    await expect(messages(page, 'Three')).toHaveText(/^\s*Three\s*lines\s*$/);
    await expect(field(page)).toHaveValue('');
    await expect(field(page)).toBeFocused();

    // It fits into the line until the button to send takes its place.
    await page.keyboard.insertText('How long does a box stay cold in August?');
    await expect(page.getByRole('button', { name: 'Send' })).toBeVisible();
    await expect.poll(() => field(page).evaluate((it) => it.scrollHeight - it.clientHeight)).toBeLessThan(5);
  });
});
