/*
 * These tests check what happens to dialogs, menus and other overlays when the screen beneath them
 * changes or the user goes Back. The tables of layers say how to open each overlay on which
 * screen, and one loop runs them on several kinds of device, each with its own script that is put
 * into the page before the app starts. The other tests cover single cases, such as unsaved input,
 * error popups and where the focus goes.
 */
import type { Page } from '@playwright/test';
import { favoriteApi } from '../../src/repositories/favorite/favorite.api';
import { type App, expect, phone, test } from '../fixtures';

// Overlays are still fading out when the next screen appears.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

/** What can lie over a screen: the screen's address and title, the way to open it, and its role. */
type Layer = readonly [
  name: string,
  address: string,
  title: string | RegExp,
  open: (app: App) => Promise<void>,
  role?: 'dialog' | 'menu' | 'listbox',
];

/**
 * It returns a function so that it fits the `open` column of the tables. When several buttons
 * match, the first one is pressed.
 */
const press = (name: string | RegExp) => (app: App) => app.page.getByRole('button', { name }).first().click();

/**
 * A row without a role counts as a dialog, so the role is given only where the overlay is
 * something else.
 */
const onBoth: readonly Layer[] = [
  ['a select', '/settings/account', 'Account', ({ page }) => page.getByRole('combobox').last().click(), 'listbox'],
  ['the user menu', '/inbox/list', /Inbox|Chats/, (app) => app.userButton.click()],
  ['a panel at its button', '/org/expo/unconference/now', 'Discussions', press('What is this?')],
];
/**
 * The order matters: two of the devices below use only the first row.
 */
const onPhones: readonly Layer[] = [
  ['a drawer', '/org/expo/vendor/exibitors', 'Exhibitors', press('Filters')],
  ['the list of networks', '/org/expo/home', 'Home', press('Sample Expo')],
  ['a sheet', '/inbox/chat/PAIR-anna-ben', 'Ben Adeyami', press(/^More$/)],
  ['a dialog that covers the phone', '/inbox/chat/PAIR-anna-sam', 'Sam Kilbride', chooseFile],
  ...onBoth,
];
const onDesktops: readonly Layer[] = [
  ['the list of networks', '/org/expo/home', 'Home', press('Sample Expo')],
  ['a menu', '/inbox/chat/PAIR-anna-ben', 'Ben Adeyami', press('Message menu'), 'menu'],
  ['a dialog', '/inbox/chat/PAIR-anna-sam', 'Sam Kilbride', press('New chat')],
  [
    'the hints of a search',
    '/org/expo/participants/list/participants',
    'Participants',
    ({ page }) => page.getByRole('main').getByRole('combobox').first().fill('a'),
  ],
  ...onBoth,
];

/**
 * For example, `session(7, '/m')` gives "/#/m/org/expo/program/lecture/session7".
 */
const session = (number: number, device = '') => `/#${device}/org/expo/program/lecture/session${number}`;
const rateSpeakers = (page: Page) => page.getByRole('button', { name: 'Rate speakers' });

for (const [name, options, device] of [
  ['desktop', {}, ''],
  ['phone', phone, '/m'],
] as const)
  test.describe(`on a ${name}`, () => {
    test.use(options);

    test('a dialog closes when its screen goes back to another session', async ({ app, page }) => {
      await app.signIn('anna');
      await app.open(session(7, device));
      // The first session must really be shown before the second opens, because it is the history
      // entry that Back returns to.
      await page.getByRole('tab').first().waitFor();
      await app.open(session(0, device));
      // Both sessions have tabs, so the title has to confirm the change before a tab is clicked.
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Cold chains, warm cities');
      // A running session opens on its chat on phones.
      await page.getByRole('tab').first().click();
      await rateSpeakers(page).click();
      await expect(page.getByRole('dialog')).toBeVisible();
      await page.goBack();
      await expect(page.getByRole('dialog')).toBeHidden();
    });
  });

test('a dialog closes when the app itself leads to another screen', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open(session(0));
  await rateSpeakers(page).click();
  await expect(page.getByRole('dialog')).toBeVisible();
  // The open dialog covers the header, and an ordinary click would wait for the link to become
  // reachable. A dispatched event reaches it regardless, as if the app had navigated by itself.
  await page.locator('[role=banner] [role=link]', { hasText: /Participants/ }).dispatchEvent('click');
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('a menu of the header closes with the screen, and an error popup stays', async ({ app, backend, page }) => {
  await page.setViewportSize({ width: 1030, height: 800 }); // not all tabs fit
  await app.signIn('anna');
  await app.open(session(7));
  await page.getByRole('tab').first().waitFor();
  await app.open(session(0));
  await rateSpeakers(page).waitFor();
  await page.locator('header [aria-haspopup=menu]:visible').first().click();
  await expect(page.getByRole('menu')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('menu')).toBeHidden();

  // Only the answer to the favourite is made to fail, which gives an error popup that has nothing
  // to do with the screen itself.
  await backend.control('fail', { path: favoriteApi.update.url, reason: 'FORBIDDEN' });
  await page
    .locator('kiv-lecture-detail-lib-lecture-detail')
    .getByRole('button', { name: /favourite/i })
    .click();
  const popup = page.getByRole('dialog', { name: 'something went wrong' });
  await expect(popup).toBeVisible();
  await page.goForward();
  // Text is found even where an open dialog hides the rest of the page from role queries, so this
  // can confirm the screen while the popup is up.
  await expect(page.getByText('Rate speakers')).toBeVisible();
  await expect(popup).toBeVisible();
});

test('a long form closes with its screen, and asks first when something was typed', async ({ app, page }) => {
  const leave = async (typed?: string) => {
    await app.openWidgets('Long forms');
    await page.getByRole('button', { name: 'Edit a session' }).click();
    await expect(page.getByRole('dialog')).toBeFocused();
    // At once, before the app has drawn what was typed.
    await page.evaluate((text) => {
      const field = document.querySelector<HTMLInputElement>('mat-dialog-container input');
      if (field && text) {
        field.value = text;
        // Setting `value` from a script fires no event, so the app learns of the text only through
        // this one.
        field.dispatchEvent(new Event('input', { bubbles: true }));
      }
      location.hash = '/ngx-signin/login/password';
    }, typed);
    // Only typed text may lead to the question. If the field had not been found, no question would
    // come and this click would time out.
    if (typed) await page.getByRole('button', { name: 'Discard' }).click();
    await page.getByLabel('Password', { exact: true }).waitFor();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  await leave();
  await leave('Night trains');
});

test('Tab leads from a time to the next field, and not into the list that closes', async ({ app, page }) => {
  await app.openWidgets('Times and periods');
  const time = page.getByLabel('Start time').first();
  await time.click();
  await page.getByRole('option').first().waitFor();
  await time.fill('11:20');
  await page.keyboard.press('Tab');
  await expect(page.getByRole('listbox')).toHaveCount(0);
  await expect(page.getByLabel('End', { exact: true }).first()).toBeFocused();
});

async function chooseFile({ page }: App): Promise<void> {
  await page.getByRole('button', { name: 'Add to the chat' }).click();
  // The waiting starts before the click and is awaited after it; otherwise the event could pass
  // before anybody listens.
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Files' }).click();
  await (await chooser).setFiles({ name: 'plan.txt', mimeType: 'text/plain', buffer: Buffer.from('Hall 1') });
  await page.getByRole('dialog').getByText('plan.txt').waitFor(); // the menu, which is still closing, is a dialog, too
}

/** As Android does: Back closes what has a watcher, and only then leaves the page. */
function simulateBackOfAndroid(): void {
  const watchers: object[] = [];
  // A watcher that is not in the list would give the index -1, and `splice(-1, 1)` removes the
  // last one instead. Hence `destroy` checks first, and `pressBack` takes its watcher from the
  // list.
  const end = (watcher: object) => watchers.splice(watchers.indexOf(watcher), 1);
  class CloseWatcher {
    onclose?: () => void;

    constructor() {
      watchers.push(this);
    }

    destroy(): void {
      if (watchers.includes(this)) end(this);
    }
  }
  Object.assign(window, {
    CloseWatcher,
    pressBack: () => {
      const watcher = watchers.at(-1) as CloseWatcher | undefined;
      if (!watcher) return history.back();
      // The watcher goes before its handler runs, so a `destroy` from within the handler finds
      // nothing left to remove.
      end(watcher);
      watcher.onclose?.();
    },
  });
}

// Each row joins the browser options, the layers to try and the script that shapes `window`: a
// simulated `CloseWatcher`, none at all, the shell of the phone app, or no change.
for (const [device, options, layers, prepare] of [
  ['Android', { ...phone, userAgent: 'Mozilla/5.0 (Linux; Android 15) Mobile' }, onPhones, simulateBackOfAndroid],
  ['an iPhone', phone, onPhones, () => void Reflect.deleteProperty(window, 'CloseWatcher')],
  ['the phone app', phone, onPhones.slice(0, 1), () => void Object.assign(window, { mivoraShell: { platform: 'android' } })],
  ['a small window', phone, onPhones.slice(0, 1), () => undefined],
  ['a desktop', {}, onDesktops, () => undefined],
] as const)
  test.describe(`on ${device}`, () => {
    test.use({ ...options, contextOptions: { reducedMotion: 'reduce' } });

    test('Back closes whatever lies over a screen, and only then leaves it', async ({ app, page }) => {
      // `goBack` moves through the history directly and would pass over the simulated watchers, so
      // Android goes through `pressBack`.
      const back = () => (device === 'Android' ? page.evaluate('pressBack()') : page.goBack());
      await page.addInitScript(prepare);
      await app.signIn('anna');
      const heading = page.getByRole('heading', { level: 1 });
      if (device === 'a desktop') {
        await app.open('/#/agenda/all'); // on phones, the first layer lies over the first screen of all
        await heading.waitFor();
      }
      // It holds the address of the previous layer's screen. In the first round it is empty, and
      // the step that leaves the screen is skipped.
      let before = '';
      for (const [name, address, title, open, role = 'dialog'] of layers) {
        await app.open(`/#${device === 'a desktop' ? '' : '/m'}${address}`);
        await expect(heading, name).toHaveText(title);
        const url = page.url();
        const shown = page.getByRole(role);
        await open(app);
        await expect(shown, name).toHaveCount(1);
        await back();
        await expect(shown, name).toHaveCount(0);
        await expect(page, name).toHaveURL(url);
        if (before) {
          // The first Back has closed the overlay, so this one must reach the previous screen at
          // once; a leftover history entry would keep it here. Going forward again restores the
          // place, so that the next screen follows this one in the history.
          await back();
          await expect(page, name).toHaveURL(before);
          await page.goForward();
          await expect(page, name).toHaveURL(url);
        }
        before = url;
      }
    });
  });

test.describe('on a phone', () => {
  test.use(phone);

  test('a dialog that was opened from a menu gives the focus back to its button', async ({ app, page }) => {
    await app.signIn('olga');
    await app.open('/#/m/org/expo/news/post/post4');
    const menu = page.getByRole('button', { name: 'More', exact: true });
    await menu.click();
    await page.getByRole('button', { name: 'Delete post' }).click();
    await page.getByRole('dialog', { name: 'Delete this post?' }).getByRole('button', { name: 'Cancel' }).click();
    // The dialog has to be gone before the focus is checked, since it is given back on closing.
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(menu).toBeFocused();
  });
});
