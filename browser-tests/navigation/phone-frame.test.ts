/*
 * Runs the app in the window of a phone, where a header, a screen and a bar of tabs share the
 * height and dialogs slide in from the side. Most tests sign in and open a screen through start,
 * which returns once its heading is there, and then find header and tabs by their roles.
 * Animations are on here, so steps that follow a movement have to wait until it is over. Some
 * tests first change an event in the backend, which has to happen before the screen that depends
 * on it is opened.
 */
import type { Locator } from '@playwright/test';
import { violations } from '../accessibility';
import { type App, expect, phone, swipe, test } from '../fixtures';

// Panels slide, and the focus must not get lost meanwhile.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

test.use(phone);

const heading = ({ page }: App) => page.getByRole('heading', { level: 1 });
/**
 * A string also matches a part of the name, so 'Menu' still finds the button when it is called
 * 'Menu Notifications'.
 */
const header = ({ page }: App, name: string | RegExp) => page.getByRole('banner').getByRole('button', { name });
const tabBar = ({ page }: App) => page.getByRole('navigation', { name: 'Main' });
const splash = ({ page }: App) => page.locator('kiv-menu-lib-splash-screen > *');

/**
 * The address comes without the '/#/m' that marks the screens of the phone. Waiting for the
 * heading keeps callers from tapping before the first screen is drawn.
 */
async function start(app: App, address: string): Promise<void> {
  await app.signIn('anna');
  await app.open(`/#/m${address}`);
  await heading(app).waitFor();
}

async function edges(locator: Locator): Promise<{ top: number; bottom: number }> {
  const { y, height } = (await locator.boundingBox())!;
  return { top: y, bottom: y + height };
}

test('an address from a desktop opens the same screen of the phone', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session7');
  await expect(page).toHaveURL('/#/m/org/expo/program/lecture/session7');
  await expect(tabBar(app)).toBeVisible();

  // Setting the hash moves within the loaded app. The single step back must then reach the
  // lecture, so the desktop address may not stay in the history as an entry of its own, which
  // would lead forward again.
  await page.evaluate(() => (location.hash = '/org/expo/program/list'));
  await expect(header(app, 'Filters')).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL('/#/m/org/expo/program/lecture/session7');
});

test('five tabs lead to their screens, each with its own header', async ({ app, page }) => {
  await start(app, '/org/expo/program/list');
  await expect(header(app, 'Filters')).toBeVisible();
  await expect(tabBar(app).getByRole('button')).toHaveCount(5);

  // How many buttons the header has on each screen. The order of the keys is also the order in
  // which the tabs are tapped.
  const buttons = { Posts: 2, Contacts: 4, Home: 2, Chats: 3, Calendar: 2 };
  for (const [tab, count] of Object.entries(buttons) as readonly [keyof typeof buttons, number][]) {
    await app.tab(tab).tap();
    await expect(heading(app)).toHaveText(tab);
    await expect(heading(app)).toBeFocused();
    // Only the start of the name is compared, as a number of waiting things may follow the name of
    // the tab.
    await expect(tabBar(app).locator('[aria-current=page]')).toHaveAccessibleName(new RegExp(`^${tab}`));
    await expect(page.getByRole('banner').getByRole('button')).toHaveCount(count);
  }
  expect(await violations(page)).toEqual([]);

  // A header that a screen sets during its creation is not reset.
  await app.tab('Home').tap();
  await page.evaluate(() => (location.hash = '/m/org/expo/program/list'));
  await expect(header(app, 'Filters')).toBeVisible();
});

test('the back button leads to the screen before, and from the first one to the home of the event', async ({ app, page }) => {
  await start(app, '/org/expo/news/list');
  // The list is the first screen of this visit, so there is nothing in the app to go back to, and
  // the arrow has to find the home of the event instead.
  await header(app, 'Back').tap();
  await page.waitForURL(/expo\/home/);

  await app.tab('Contacts').tap();
  await expect(heading(app)).toHaveText('Contacts');
  // Settings is reached through the drawer, but Back must lead to Contacts, not to the open
  // drawer.
  await app.userButton.tap();
  await page.getByRole('button', { name: 'Settings', exact: true }).tap();
  await expect(heading(app)).toHaveText('Settings');
  await expect(heading(app)).toBeFocused();
  await header(app, 'Back').tap();
  await expect(heading(app)).toHaveText('Contacts');
});

test('the drawer closes by a swipe to the left only, a tap beside it, Escape, and with its screen', async ({ app, page }) => {
  await start(app, '/directory/list');
  await app.tab('Chats').tap();
  await header(app, 'New chat').waitFor(); // the screen before, which chooses the list, has the same heading
  const drawer = page.getByRole('dialog', { name: 'Menu' });
  // A trial tap waits until the button is visible, at rest and uncovered, but does not press it.
  // So it tells that the drawer has finished sliding without logging anybody out.
  const rests = () => drawer.getByRole('button', { name: 'Log out' }).tap({ trial: true }); // it does not move
  const open = async () => {
    await app.userButton.tap();
    await rests();
  };

  await open();
  expect(await violations(page)).toEqual([]);
  // Swipes down and up must leave the drawer where it is, which the trial tap after them confirms.
  // Only the one to the left closes it.
  await swipe(page, 0, 100);
  await swipe(page, 0, -100);
  await rests();
  await swipe(page, -100, 0);
  // A CSS selector also counts hidden elements, so the dialog has to be gone from the document,
  // not just out of sight.
  await expect(page.locator('[role=dialog]')).toHaveCount(0);
  await expect(app.userButton).toBeFocused();

  // Going back comes last, as it is the one way that goes through the history. The two before it
  // leave the screen as it is for the next turn.
  for (const close of [() => page.touchscreen.tap(370, 400), () => page.keyboard.press('Escape'), () => page.goBack()]) {
    await open();
    await close();
    await expect(page.locator('[role=dialog]')).toHaveCount(0);
  }
});

test('the event switcher closes by the same swipe as the drawer', async ({ app, page }) => {
  await start(app, '/org/expo/home');
  await header(app, /Sample Expo/).tap();
  const switcher = page.getByRole('dialog', { name: 'Select network' });
  await expect(switcher.getByRole('listitem').first()).toBeVisible();
  await swipe(page, 0, -100);
  await expect(switcher).toBeVisible();
  await swipe(page, -100, 0);
  await expect(switcher).toBeHidden();
});

test('a splash covers the change to another event, until it fades or is tapped', async ({ app, backend, page }) => {
  await backend.control('change', { kind: 'event', id: 'expo', fields: { splashscreen: '/sample/pictures/1/logo.svg' } });
  // The clock is paused and advanced in small steps, so that a slow machine does not miss the splash screen.
  const soon = (look: () => Promise<unknown>) => expect.poll(() => page.clock.runFor(20).then(look), { intervals: [500] });
  const switchTo = async (name: string, orgId: string) => {
    await app.tab('Home').tap();
    await header(app, /Sample Expo|Harbour Summit/).tap();
    const event = page.getByRole('dialog').getByRole('button', { name }).first();
    await event.waitFor();
    // The list has to be there before the clock stops, as what waits for a timer would not appear
    // any more. The time is read in the page, whose clock may differ from that of the test, and
    // the pause has to lie ahead of it.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 5000));
    await event.tap();
    // Each look lets 20 ms pass in the page but comes about 500 ms after the last one. Ten looks
    // cost the page 200 ms while a slow machine gets some five seconds to load.
    await soon(async () => page.url()).toContain(`/org/${orgId}/`);
  };
  // The clock has to be replaced before the app starts, or its timers would run on the real one
  // and could not be paused.
  await page.clock.install();
  await start(app, '/org/expo/home');
  await expect(splash(app)).toHaveCount(0);

  await switchTo('Harbour Summit', 'summit');
  await soon(() => splash(app).locator('strong').allTextContents()).toEqual(['Harbour Summit']);
  // From here time runs by itself again, so that the splash can fade without being touched.
  await page.clock.resume();
  await expect(splash(app)).toHaveCount(0);

  await switchTo('Sample Expo', 'expo');
  // Sample Expo was given a picture above, so the splash shows that alone, without the name as
  // text. The clock is still paused here, so it is the tap and not the time that removes the
  // splash.
  await soon(() => splash(app).locator('img[src*="pictures/1/logo"]:only-child').count()).toBe(1);
  await page.touchscreen.tap(200, 400);
  await soon(() => splash(app).count()).toBe(0);
});

test('header, tabs, drawer, switcher and toasts keep clear of the notch and the home indicator', async ({ app, backend, page }) => {
  // The same 47 and 34 pixels as in the insets below. In a window 800 high, nothing may start
  // above 47 or end below 766.
  const [top, bottom] = [47, phone.viewport.height - 34];
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isDisabled: true } });
  await start(app, '/org/expo/home');
  await page.waitForURL(/closed-down/); // which closes what was opened before
  // The insets are set through the DevTools protocol, which Playwright offers for Chromium only.
  await (await page.context().newCDPSession(page)).send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 47, bottom: 34 } });
  expect((await edges(app.userButton)).top).toBeGreaterThanOrEqual(top);
  expect((await edges(tabBar(app))).bottom).toBeLessThanOrEqual(bottom);

  const dialog = page.getByRole('dialog');
  // For each dialog, the button that opens it, then its topmost and its bottommost content, which
  // are the parts that could end up under the notch or the indicator.
  for (const [opener, first, last] of [
    [app.userButton, dialog.getByText('Mivora', { exact: true }), dialog.getByRole('link', { name: 'Imprint' })],
    [header(app, 'Sample Expo'), dialog.getByRole('heading').first(), dialog.getByRole('button').last()],
  ] as const) {
    await opener.tap();
    expect((await edges(first)).top).toBeGreaterThanOrEqual(top);
    // As the menu loads what waits for an answer, it can become longer than the window.
    await expect(async () => {
      // Scrolls every part of the dialog to its end, so the test need not know which of them
      // scrolls. For the others this does nothing.
      await dialog.evaluate((it) => it.querySelectorAll('*').forEach((part) => part.scrollTo(0, part.scrollHeight)));
      expect((await edges(last)).bottom).toBeLessThanOrEqual(bottom);
    }).toPass();
    await page.keyboard.press('Escape');
    // The closing dialog must be gone before the next turn, as it could still cover the next
    // opener and would be matched by the same locator.
    await expect(page.locator('[role=dialog]')).toHaveCount(0);
  }

  await backend.control('change', { kind: 'event', id: 'expo', fields: { isDisabled: false } });
  // The toast has to end above the tabs. As these were found clear of the home indicator before,
  // so is the toast.
  expect((await edges(page.locator('.kiv-toast'))).bottom).toBeLessThanOrEqual((await edges(tabBar(app))).top);
});

test.describe('with a keyboard on the screen', () => {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 15) Mobile' });

  test('the tabs give their room to it', async ({ app, page }) => {
    await start(app, '/org/expo/program/list');
    await header(app, 'Search').tap();
    // Focus in the field is all that the test does to call for the keyboard, and blur all that it
    // does to dismiss it.
    await page.getByRole('searchbox').focus();
    await expect(tabBar(app)).toBeHidden();
    await page.getByRole('searchbox').blur();
    await expect(tabBar(app)).toBeVisible();
  });
});

test('in a low window, as in a zoomed one, the tabs come below the screen, and lead to the top of the next one', async ({ app, page }) => {
  await start(app, '/org/expo/program/list');
  // The two heights lie on either side of the limit: at 351 the tabs are still fixed in view, at
  // 350 they follow below the screen.
  await page.setViewportSize({ width: 320, height: 351 });
  await expect(tabBar(app)).toBeInViewport({ ratio: 1 });
  await page.setViewportSize({ width: 320, height: 350 });
  await expect(tabBar(app)).not.toBeInViewport();

  await page.mouse.move(160, 20);
  await page.mouse.wheel(0, 200);
  await expect(tabBar(app)).toBeInViewport({ ratio: 1 });
  await app.tab('Chats').click();
  await expect(heading(app)).toHaveText('Chats');
  // The tabs were reached by scrolling down. The next screen must not keep that position, or its
  // heading would be above the window.
  await expect(heading(app)).toBeInViewport({ ratio: 1 });
});

test('at 400 %, the header leads to the tabs from within a list, which has the rest of the window', async ({ app, page }) => {
  await start(app, '/org/expo/program/list');
  await expect(header(app, 'Menu')).toBeHidden();
  // A window of 1280 by 800 has 320 by 200 CSS pixels when zoomed to 400 %.
  await page.setViewportSize({ width: 320, height: 200 });
  await page.getByRole('region', { name: 'Sessions' }).getByRole('button').first().waitFor();
  // Near the lower edge of the 200 pixels, so that the wheel turns over the list and not over the
  // header.
  await page.mouse.move(160, 190);
  await page.mouse.wheel(0, 300);
  const sessions = page.getByRole('region', { name: 'Sessions' });
  // The list has moved up behind the header once its top edge is above the lower edge of the
  // banner, so what stood between them takes no room any more.
  await expect.poll(async () => (await edges(sessions)).top).toBeLessThan((await edges(page.getByRole('banner'))).bottom);
  await expect(page.getByRole('button', { name: 'Choose a date' })).not.toBeInViewport();

  await expect(header(app, 'Menu')).toHaveAccessibleName('Menu Notifications');
  await header(app, 'Menu').press('Enter');
  await page
    .getByRole('dialog', { name: 'Menu' })
    .getByRole('button', { name: /^Chats \(\d+\)$/ })
    .press('Enter');
  await expect(heading(app)).toHaveText('Chats');
});

test('somebody without an event is asked to choose one by the tabs that need it', async ({ app, backend, page }) => {
  await backend.control('change', { kind: 'event', id: 'expo', fields: null });
  await app.signIn('sam');
  await app.open('/#/m/inbox/list');
  // Posts and Home need an event, so each of them opens the choice instead of a screen. It is
  // closed every time, as it would cover the next tab.
  for (const tab of ['Posts', 'Home'] as const) {
    await app.tab(tab).tap();
    await page.getByRole('dialog', { name: 'Select network' }).getByRole('button', { name: 'Close' }).tap();
  }
});

test('a visitor has neither a menu nor other events, and is asked to log in by the tabs', async ({ app, page }) => {
  await app.open('/#/m/org/closed/closed-down/org-disabled');
  await heading(app).waitFor();
  // Counts only the buttons that can be pressed; a disabled one may be there.
  await expect(page.getByRole('banner').getByRole('button', { disabled: false })).toHaveCount(0);
  await app.tab('Chats').tap();
  await page.waitForURL(/ngx-signin\/login/);
});

test('the page of the events leads to another one, and by its card back into the current one', async ({ app, page }) => {
  // An init script runs before the scripts of the page, so the feature is already on when the app
  // starts. It must therefore be added before start opens the page.
  await page.addInitScript(() => localStorage.setItem('Mivora-features', 'mobileOrgSelect'));
  await start(app, '/org/expo/home');
  await header(app, 'Sample Expo').tap();
  await expect(heading(app)).toHaveText('Select network');
  const card = page.getByRole('region', { name: /^Event / });
  await expect(card).toContainText('Event is ongoing');
  expect(await violations(page)).toEqual([]);
  await card.getByRole('button', { name: 'Close' }).tap();
  await expect(card).toBeHidden();
  // With the card closed, Home leads to the choice of events again and not into the event that was
  // open before.
  await app.tab('Home').tap();
  await expect(heading(app)).toHaveText('Select network');

  await page.getByRole('button', { name: /^Depot Days/ }).tap();
  await header(app, 'Depot Days').tap();
  await expect(card).toContainText('Event has been closed');
  // The card of a closed event still appears, but its button does not lead inside. That of an
  // event yet to start does, as the last steps show.
  await expect(card.getByRole('button', { name: 'Depot Days' })).toBeDisabled();

  await page.getByRole('button', { name: /^Harbour Summit/ }).tap();
  await page.waitForURL(/summit\/closed-down/);
  await header(app, 'Harbour Summit').tap();
  await expect(card).toContainText('Event will start soon');
  await card.getByRole('button', { name: 'Harbour Summit' }).tap();
  await page.waitForURL(/org\/summit/);
});
