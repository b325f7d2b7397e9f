/*
 * Checks the small profile cards that open from the photos of speakers, attendees and chat
 * senders, by pointer, by keyboard and by touch. A card is found as a dialog that bears the
 * person's name, so the same helper serves the program, the chat and the phone. The pointer tests
 * open a card by hovering and close it by moving to an empty corner. The phone test instead
 * expects the card to fill the screen and to close on Back.
 */
import type { Page } from '@playwright/test';
import { violations } from '../accessibility';
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

/**
 * The exact name tells a card from other dialogs, such as the list of members, which can be open
 * at the same time.
 */
const card = (page: Page, name: string) => page.getByRole('dialog', { name, exact: true });
const messages = (page: Page) => page.getByRole('log');
const groupChat = '/inbox/chat/GROUP-nightTable';

test('The photo of a speaker opens their card, one at a time, and still leads on', async ({ app, page }) => {
  // Set up before the sign-in, so that requests made while the app starts are covered as well.
  const pending = pendingRequests(page);
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  // Takes images labelled with exactly two words of plain letters, digits or underscores: "Leila
  // Haddadi" fits, a name with an accent or a third word does not.
  const photos = page.getByRole('main').getByRole('img', { name: /^\w+ \w+$/ });
  await photos.first().waitFor();
  await answersShown(page, pending); // those of the first session can come later
  // `nth` looks the photo up anew at each use, so the names are read only after the list has
  // settled. Otherwise a late session could shift the photos, and the cards would be sought under
  // the wrong names.
  const names = await Promise.all([0, 1].map(async (index) => (await photos.nth(index).getAttribute('aria-label')) ?? ''));
  const [first, second] = names.map((name) => card(page, name));

  await photos.first().hover();
  const star = first!.getByRole('button', { name: 'Favourite' });
  await star.click();
  await expect(star).toHaveAttribute('aria-pressed', 'true');
  expect(await violations(page)).toEqual([]);

  // The pointer leaves the first photo and its card must go before the second one opens.
  await page.mouse.move(5, 5);
  await expect(first!).toBeHidden();
  await photos.nth(1).hover();
  await expect(second!).toBeVisible();
  // The card must not swallow the click: the photo still leads to the session, and no card stays
  // behind on the new page.
  await photos.nth(1).click();
  await expect(page).toHaveURL(/\/program\/lecture\//);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('An organiser checks somebody in on their card', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/program/lecture/session1');
  await page.getByRole('tab', { name: 'Attendees' }).click();
  await page.getByRole('listitem').filter({ hasText: 'Hugo Marchetto' }).locator('mv-portrait').hover();
  await card(page, 'Hugo Marchetto').getByRole('button', { name: 'Check in' }).click();
  await expect(page.getByRole('alert', { name: 'Success' })).toContainText('Hugo Marchetto');
  await expect(card(page, 'Hugo Marchetto')).toBeHidden();
});

test('The card of a sender leads to a chat with them, and that of a member keeps the list of members open', async ({ app, page }) => {
  // Installed before the app loads, so that the page's timers follow this clock and `runFor` can
  // move them on.
  await page.clock.install();
  await app.signIn('anna');
  await app.open(`/#${groupChat}`);
  const members = page.getByRole('button', { name: /^Yasmin Aydiner, Anna Wintermoor/ });
  await page.getByRole('button', { name: 'Hide' }).waitFor(); // the next session's bar moves the page down, away from the pointer
  await members.hover();
  await page.getByRole('dialog').getByRole('button', { name: 'Leila Haddadi' }).locator('mv-portrait').hover();
  await card(page, 'Leila Haddadi').getByRole('heading').hover();
  await page.clock.runFor(800); // longer than the list of members stays without the pointer
  // The two dialogs are the list of members and the card opened from it. Resting on the card has
  // to count as resting on the list, or the list would close and leave one.
  await expect(page.getByRole('dialog')).toHaveCount(2);
  await page.mouse.move(5, 5);
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await messages(page)
    .getByRole('button', { name: /^Yasmin Aydiner/ })
    .last()
    .hover();
  await card(page, 'Yasmin Aydiner').getByRole('button', { name: 'Chat' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Yasmin Aydiner');
});

test('The keyboard reaches the cards of speakers and senders', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session4');
  const speaker = page.getByRole('button', { name: /^Nadia Petrenko/ });
  const nadia = card(page, 'Nadia Petrenko');
  await speaker.focus();
  // Stepping back and forward again makes the focus arrive by a key press, which a call of
  // `focus()` does not do.
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Tab');
  await nadia.getByRole('heading').waitFor();
  await page.keyboard.press('Tab');
  await expect(nadia.getByRole('button', { name: 'Favourite' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(nadia).toBeHidden();
  await expect(speaker).toBeFocused();

  await app.open(`/#${groupChat}`);
  await messages(page).getByRole('button', { name: 'Message menu' }).last().focus();
  const yasmin = messages(page)
    .getByRole('button', { name: /^Yasmin Aydiner/ })
    .last();
  // Within the messages the arrow keys move the focus, here from the menu of the last message up
  // to its sender.
  await page.keyboard.press('ArrowUp');
  await expect(yasmin).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(card(page, 'Yasmin Aydiner')).toBeFocused();
  // Focus starts on the last button of the card, so one more Tab leaves the card and has to close
  // it.
  const last = card(page, 'Yasmin Aydiner').getByRole('button', { name: 'Full profile' });
  await last.focus();
  await page.keyboard.press('Tab');
  await expect(card(page, 'Yasmin Aydiner')).toBeHidden();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the photo of a sender opens the profile full screen, and Back closes it', async ({ app, page }) => {
    // An init script runs before the scripts of the page, so the app already finds the extended
    // `CloseWatcher` when it makes one. Each new watcher overwrites `pressBack`, which therefore
    // acts on the one made last.
    await page.addInitScript(() => {
      type Watcher = new () => { requestClose(): void };
      const target = window as unknown as { CloseWatcher: Watcher; pressBack: () => void };
      target.CloseWatcher = class extends target.CloseWatcher {
        constructor() {
          super();
          target.pressBack = () => this.requestClose(); // as the phone does
        }
      };
    });
    await app.signIn('anna');
    await app.open(`/#/m${groupChat}`);
    await messages(page)
      .getByRole('button', { name: /^Yasmin Aydiner/ })
      .last()
      .tap();
    const profile = card(page, 'Yasmin Aydiner');
    await expect(profile.getByRole('button', { name: 'Meet on site' })).toBeVisible();
    // Full screen means that the box starts at 0, 0 and has exactly the size of the phone's
    // viewport.
    expect(await profile.boundingBox()).toEqual({ x: 0, y: 0, ...phone.viewport });
    expect(await violations(page)).toEqual([]);

    await profile.getByRole('button', { name: 'Favourite' }).tap();
    await expect(profile.getByRole('button', { name: 'Favourite' })).toHaveAttribute('aria-pressed', 'true');
    // Passed as a string, because `pressBack` exists in the page but is unknown to the types of
    // the test.
    await page.evaluate('pressBack()');
    await expect(profile).toBeHidden();
    await expect(page).toHaveURL(/GROUP-nightTable$/);
  });
});
