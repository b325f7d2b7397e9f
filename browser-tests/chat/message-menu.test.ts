/*
 * Browser tests for what a reader can do about a message or the person behind it: copy, delete,
 * report, block, unblock, add to contacts. A test signs in, opens a chat by its address and works
 * the page through roles and names, as a user would. Where a change can be refused, the test first
 * tells the sample backend to fail, checks that an alert shows and nothing is lost, then repeats
 * the same click and expects success. Locators are lazy, so one that is defined early is looked up
 * afresh after the page has changed.
 */
import type { Browser, Locator, Page } from '@playwright/test';
import { blockApi } from '../../src/repositories/block/block.api';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { contentReportApi } from '../../src/repositories/content-report/content-report.api';
import { violations } from '../accessibility';
import { App, expect, phone, type SampleBackend, test } from '../fixtures';

const message = (page: Page, text: string) => page.getByRole('log').locator('kiv-chat-lib-bubble').filter({ hasText: text });
const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });

/** Opens the menu as people do: at the pointer, on a phone by a long press. */
async function openMenu(bubble: Locator, isPhone: boolean): Promise<void> {
  // The button stays down for 600 ms between press and release, which makes this a long press
  // instead of a click.
  if (isPhone) return bubble.click({ modifiers: ['Shift'], delay: 600 }); // counts as a finger's press
  await bubble.hover();
  await bubble.getByRole('button', { name: 'Message menu' }).click();
}

/**
 * A page made by the browser itself has its own context, so Ben's session does not replace Anna's,
 * while both talk to the same backend. It returns once a bubble is drawn, and the caller has to
 * close the page.
 */
async function openAsBen(browser: Browser, backend: SampleBackend): Promise<App> {
  const ben = new App(await browser.newPage(), backend);
  await ben.signIn('ben');
  await ben.open('/#/inbox/chat/PAIR-anna-ben');
  await message(ben.page, '').first().waitFor();
  return ben;
}

// The key gives both the title of the group and the value of isPhone, so renaming "phone" here
// would make the phone run look for desktop roles.
for (const [device, options] of Object.entries({ desktop: {}, phone })) {
  const isPhone = device === 'phone';
  // The same entries are plain buttons on a phone and menu items on a desktop. Without exact, a
  // name would also match as a part of a longer one.
  const button = (page: Page, name: string) => page.getByRole(isPhone ? 'button' : 'menuitem', { name, exact: true });

  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('copies a message, and deletes it on both sides', async ({ app, backend, browser, context, page }) => {
      // The page reads the clipboard back further down, which the browser allows only with this
      // permission.
      await context.grantPermissions(['clipboard-read', 'clipboard-write']);
      await app.signIn('anna');
      await app.open('/#/inbox/chat/PAIR-anna-ben');
      const text = 'Great seat, thank you. I will bring the coffee next time.';
      // Ben's page is open before the deletion and is never reloaded, so the message can vanish
      // there only by a live update.
      const ben = await openAsBen(browser, backend);
      await expect(message(ben.page, text)).toBeVisible();

      await openMenu(message(page, text), isPhone);
      // A hidden check also passes when nothing matches. The click on "Copy text" below is what
      // proves that the menu was open.
      await expect(button(page, 'Report')).toBeHidden();
      expect(await violations(page, '.cdk-overlay-container')).toEqual([]);
      await button(page, 'Copy text').click();
      await expect(page.getByText('Text copied')).toBeVisible();
      expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(text);

      await openMenu(message(page, text), isPhone);
      await button(page, 'Delete').click();
      const question = dialog(page, 'Delete this message?');
      // The refusal has to be set up before the click. It is used up by one call: the first
      // "Delete" fails, the second goes through.
      await backend.control('fail', { path: chatApi.deleteBlurb.url, reason: 'FORBIDDEN' });
      await question.getByRole('button', { name: 'Delete' }).click();
      await expect(question.getByRole('alert')).toBeVisible();
      // After the refusal the message must still stand on the other side, and the question stays
      // open for another try.
      await expect(message(ben.page, text)).toBeVisible();
      await question.getByRole('button', { name: 'Delete' }).click();
      for (const it of [page, ben.page]) await expect(message(it, text)).toBeHidden();
      await ben.page.close();
    });

    test('reports a message once the backend agrees', async ({ app, backend, page }) => {
      await app.signIn('anna');
      await app.open('/#/inbox/chat/PAIR-anna-person46');
      await openMenu(message(page, 'Hello Anna, we have not met'), isPhone);
      await button(page, 'Report').click();
      const reason = page.getByRole('radio', { name: 'Spam or advertising' });
      const text = page.getByRole('textbox', { name: 'What should we know?' });
      await reason.check();
      await text.fill('She writes to everybody.');
      expect(await violations(page)).toEqual([]);

      await backend.control('fail', { path: contentReportApi.add.url, reason: 'FORBIDDEN' });
      // If several buttons bear this exact name, the last one in document order is taken.
      const send = page.getByRole('button', { name: 'Send', exact: true }).last();
      await send.click();
      await expect(page.getByRole('alert')).toBeVisible();
      // A refused report must not cost the reader the text already typed, since the second click
      // sends the same form again.
      await expect(text).toHaveValue('She writes to everybody.');
      await send.click();
      await expect(page.getByText('Thank you. We will look into it.')).toBeVisible();
      await expect(reason).toBeHidden();
      // Reporting closes the form but leaves the message itself in the chat.
      await expect(message(page, 'Hello Anna, we have not met')).toBeVisible();
    });

    test('warns of a stranger, who can be blocked once the backend agrees', async ({ app, backend, page }) => {
      await app.signIn('anna');
      await app.open('/#/inbox/chat/PAIR-anna-person46');
      const notice = page.getByRole('region', { name: 'Unknown contact' });
      await expect(notice).toContainText('Orla Hartigan is not in your contacts');
      await notice.getByRole('button', { name: 'Block' }).click();
      const question = dialog(page, 'Block this person?');
      await backend.control('fail', { path: blockApi.update.url, reason: 'FORBIDDEN' });
      await question.getByRole('button', { name: 'Block' }).click();
      await expect(question.getByRole('alert')).toBeVisible();
      await question.getByRole('button', { name: 'Block' }).click();
      await expect(page.getByText('Contact blocked')).toBeVisible();
      // Once the block is accepted, the app leaves the chat for the list. After the refusal the
      // dialog was still there to be used again.
      await expect(page).toHaveURL(/inbox\/list$/);
    });
  });
}

test.describe('in a window as low as at 400 %', () => {
  // The viewport comes after the spread, so it overrides the one of the phone. A window of 1280 by
  // 800 at 400 % has 1280 / 4 = 320 by 800 / 4 = 200 pixels left.
  test.use({ ...phone, viewport: { width: 320, height: 200 } });

  test('the warning of a stranger leaves room for the message', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/m/inbox/chat/PAIR-anna-person46');
    await expect(message(page, 'Hello Anna, we have not met')).toBeInViewport();
    // The chat opens with the message in view, so the list is taken to its start, where the notice
    // is. Here the notice is sought inside the log, as it must scroll along with the messages
    // instead of taking up room.
    await page.getByRole('log').press('Home');
    const notice = page.getByRole('log').getByRole('region', { name: 'Unknown contact' });
    await notice.getByRole('button', { name: 'Report as spam' }).click();
    await expect(dialog(page, 'Report as spam?')).toBeVisible();
  });
});

test('no longer warns of somebody who was answered or added', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-person46');
  const notice = page.getByRole('region', { name: 'Unknown contact' });
  // The notice must have been there first, or the hidden check after the answer would pass without
  // proving anything.
  await notice.waitFor();
  await page
    .getByRole('main')
    .getByRole('textbox', { name: /^Write to/ })
    .fill('No, thank you.');
  await page.keyboard.press('Enter');
  await expect(notice).toBeHidden();

  await app.open('/#/inbox/chat/GROUP-elmsund');
  // Waits for the heading of the group, so that the key press below reaches the log of this chat
  // and not that of the one before.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Elmsund delegation');
  await page.getByRole('log').press('Home');
  await notice.getByRole('button', { name: 'Add to contacts' }).click();
  await expect(page.getByText('Added to contacts')).toBeVisible();
  await expect(notice).toBeHidden();
});

test('says at the field and on the page of a blocked person that they are blocked, and lifts it', async ({ app, backend, page }) => {
  const change = { blockAccounts: [], unblockAccounts: [], blockProfiles: ['benPrf'], unblockProfiles: [] };
  // The block is made straight at the backend before Anna signs in, so the app meets it as
  // existing state. The id is the one in the address of the participant's page below.
  await backend.post(blockApi.update, change, await backend.as('anna'));
  await app.signIn('anna');
  await app.open('/#/org/expo/participants/participant/benPrf');
  const note = page.getByText('You have blocked this person.');
  await expect(note).toBeVisible();
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  // The block does not take the text field away: it is there and has the focus, with the note
  // beside it.
  await expect(page.getByRole('main').getByRole('textbox', { name: /^Write to/ })).toBeFocused();
  await expect(note).toBeVisible();
  await backend.control('fail', { path: blockApi.update.url, reason: 'FORBIDDEN' });
  await page.getByRole('button', { name: 'Unblock' }).click();
  // The refusal shows within the main area, and the button remains for the second try, which lifts
  // the block.
  await expect(page.getByRole('main').getByRole('alert')).toBeVisible();
  await page.getByRole('button', { name: 'Unblock' }).click();
  await expect(note).toBeHidden();
});

test('leads from menu to menu by the arrow keys', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  const menus = page.getByRole('log').getByRole('button', { name: 'Message menu' });
  await page
    .getByRole('main')
    .getByRole('textbox', { name: /^Write to/ })
    .focus();
  // Walks back from the text field until the last menu button has the focus, as the number of
  // stops between them is not fixed here. If the focus never got there, the loop would go on until
  // the test runs out of time.
  while (!(await menus.last().evaluate((it) => it === document.activeElement))) await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('ArrowUp');
  // A negative index counts from the end: of five buttons, nth(-2) is the fourth. One ArrowUp thus
  // moves by exactly one message.
  await expect(menus.nth(-2)).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('menuitem', { name: 'Copy text' })).toBeFocused();
  await page.keyboard.press('Escape');
  // Closing the menu must give the focus back to the button that opened it, or a keyboard user
  // would lose their place.
  await expect(menus.nth(-2)).toBeFocused();
});
