/*
 * Checks that the window of a running call stays usable over dialogs and full-screen content, and
 * that ways out of the call ask first. Each test signs Anna in, waits until a screen is ready and
 * runs `talk`, which lets Ben call her and returns once the room lists somebody. The steps after
 * that reach the window through `windowOf` and `buttonOf`. Playwright clicks an element only where
 * nothing covers it, so a plain click here also proves what lies on top.
 */
import type { Page } from '@playwright/test';
import { phoneApi } from '../../src/repositories/phone/phone.api';
import { violations } from '../accessibility';
import { type App, expect, type SampleBackend, test } from '../fixtures';

const windowOf = (page: Page) => page.getByRole('region', { name: 'Video call' });
const buttonOf = (page: Page, name: string) => windowOf(page).getByRole('button', { name, exact: true });

/** As a press on it in a chat does. */
const openLink = (page: Page, place: string) => page.evaluate((place) => void (location.hash = place), place);

/** Ben calls Anna, who accepts. */
async function talk({ page }: App, backend: SampleBackend): Promise<void> {
  const room = { orgId: null, profileId: null, videoId: null };
  await backend.post(phoneApi.create, { chatId: 'PAIR-anna-ben', eventId: null, phoneType: null, room }, await backend.as('ben'));
  await page.getByRole('alertdialog').getByRole('button', { name: 'Accept' }).click();
  // Accepting must move the focus into the window; the first test goes on from there by keyboard.
  await expect(windowOf(page)).toBeFocused();
  await page.frameLocator('iframe').getByRole('listitem').first().waitFor();
}

test('an accepted call is above a dialog, which keeps what was typed', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program');
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
  await page.goto('/#/inbox/chat/PAIR-anna-sam');
  await page.getByRole('button', { name: 'Plan a meeting' }).click();
  const dialog = page.getByRole('dialog', { name: 'Set up meeting' });
  await dialog.getByLabel('Subject').fill('Barge');
  await talk(app, backend);

  // The focus is in the window, so Escape must leave the dialog open. Tab then crosses between the
  // two: backwards to the dialog's Close button, and forwards again to the button that moves the
  // window.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Shift+Tab');
  await expect(dialog.getByRole('button', { name: 'Close' })).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(windowOf(page).getByRole('button', { name: /^Move/ })).toBeFocused();

  await buttonOf(page, 'Full screen').click();
  await buttonOf(page, 'Small window').waitFor();
  // Going back shrinks the window first; the dialog behind it must still be there for the next
  // steps.
  await page.goBack();
  await expect(buttonOf(page, 'Full screen')).toBeVisible();
  expect(await violations(page)).toEqual([]);

  // With something typed, Cancel does not discard it at once: Edit returns to the dialog, and the
  // subject must outlast both this and the end of the call.
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  await buttonOf(page, 'Leave').click();
  await expect(windowOf(page)).toBeHidden();
  await expect(dialog.getByLabel('Subject')).toHaveValue('Barge');
});

test('a large window is above a dialog also in browsers without a top layer', async ({ app, backend, page }) => {
  // An init script runs before the scripts of the page, so the app finds no popover support from
  // the start and has to get the window above the dialog in another way.
  await page.addInitScript(() => ['popover', 'showPopover'].forEach((it) => Reflect.deleteProperty(HTMLElement.prototype, it)));
  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-sam');
  await page.getByRole('button', { name: 'Plan a meeting' }).waitFor();
  await talk(app, backend);
  await page.getByRole('button', { name: 'Plan a meeting' }).click();
  await page.getByRole('dialog', { name: 'Set up meeting' }).getByLabel('Subject').fill('Barge');
  await buttonOf(page, 'Full screen').click();
  await buttonOf(page, 'Small window').click();
  await page.getByRole('dialog', { name: 'Set up meeting' }).getByLabel('Subject').fill('Barges');
});

test('a call can be accepted while a video fills the screen', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program');
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
  // An element in full screen hides ordinary content outside of it, so `talk` could not press
  // Accept if the ringing were simply placed elsewhere in the page.
  await page.getByRole('main').evaluate((element) => element.requestFullscreen());
  await talk(app, backend);
  await buttonOf(page, 'Leave').click();
  await expect(windowOf(page)).toBeHidden();
});

test('no press ends a running call without a question', async ({ app, backend, page }) => {
  await backend.control('change', { kind: 'session', id: 'session1', fields: { phone: 'EVERYONE' } });
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session1');
  await page.getByRole('heading', { level: 1 }).first().waitFor();
  await talk(app, backend);
  const main = page.getByRole('main');
  const question = page.getByRole('dialog', { name: 'Leave the call?' });

  // The entries run in this order on one page: the first needs the session that is already open,
  // while some later ones go to an address of their own. Each is answered with "Stay in the call",
  // so the next one again meets Ben's running call.
  const ways: Record<string, () => Promise<unknown>> = {
    "a session's call": () => main.getByRole('button', { name: 'Enter session' }).click(),
    'another language': () => page.getByRole('combobox', { name: 'Language' }).selectOption({ label: 'Deutsch' }),
    'a logout': () => app.logOut(),
    'a link for visitors': () => openLink(page, '/go/visitors'),
    'a link of an older e-mail': () => openLink(page, '/link-auth/anna/password/PAIR_CHAT/ben'),
    'a speed date': async () => {
      await page.goto('/#/org/expo/program/lecture/session30');
      await main.getByRole('button', { name: 'Join speed date' }).click();
    },
    "another chat's call": async () => {
      await page.goto('/#/inbox/chat/PAIR-anna-sam');
      await main.getByRole('button', { name: 'Video call', exact: true }).click();
    },
    'the language of the settings': async () => {
      await page.goto('/#/settings/language');
      await main.getByRole('radio', { name: 'Deutsch' }).click();
      await main.getByRole('button', { name: 'Change language' }).click();
    },
  };
  for (const [way, press] of Object.entries(ways)) {
    await test.step(way, async () => {
      await press();
      await question.getByRole('button', { name: 'Stay in the call' }).click();
      await expect(question).toBeHidden();
      await expect(windowOf(page).getByRole('heading')).toHaveText('Ben Adeyami');
    });
  }

  await main.getByRole('radio', { name: 'English' }).click();
  // A link to a page within the app needs no question: the exhibitor opens, and the call with Ben
  // goes on.
  await openLink(page, '/go/vendor/expo/exhibitor1');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Halvoro');
  await expect(windowOf(page).getByRole('heading')).toHaveText('Ben Adeyami');

  // The same way as in the loop, but this time agreed to: Ben's call gives way to one with Sam.
  await ways["another chat's call"]!();
  await question.getByRole('button', { name: 'Leave the call' }).click();
  await expect(windowOf(page).getByRole('heading')).toHaveText('Sam Kilbride');
});
