/*
 * Covers taking, refusing, switching and giving up seats from the cards of the programme. The
 * helpers open the programme for a user, bring a card on screen by a search and find its seat
 * button by the state it shows. Tests whose controls differ between a desktop and a phone run on
 * both. Failures are set up in the backend or in the browser's network just before the click that
 * meets them, and the button, the focus and the number of dialogs show the outcome.
 */
import type { Locator, Page } from '@playwright/test';
import { enrollmentApi } from '../../src/repositories/enrollment/enrollment.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

// All these sessions are tomorrow.
const invited = 'Lunch table: first year in a new city';
const withWaitlist = 'Who owns the last hundred metres?';
const full = 'What a depot sounds like at four';
/** On site only. Anna has a seat in it. */
const parcels = 'Parcels by tram';
/** Online only, and begins before the one above ends. */
const lorry = 'The quiet lorry';

async function openProgramme(app: App, name: string): Promise<void> {
  await app.signIn(name);
  // The width decides between the two addresses: a desktop of 1440 px gets the ordinary one, a
  // viewport below 768 px the one with `/m`.
  await app.open(app.page.viewportSize()!.width < 768 ? '/#/m/org/expo/program/list' : '/#/org/expo/program/list');
}

/** The card of a session, brought on screen by the search. */
async function find(page: Page, name: string, words = name): Promise<Locator> {
  const field = page.getByRole('searchbox');
  // `isVisible` answers at once without waiting, so the page has to be drawn before the next line
  // asks whether the field still needs opening.
  await page.getByRole('article').first().waitFor();
  if (!(await field.isVisible())) await page.getByRole('button', { name: 'Search', exact: true }).click();
  await field.fill(words);
  const card = page.getByRole('article', { name, exact: true });
  // The card may have been in the list before the search. A mark in it proves that the result is
  // shown, so the list no longer moves under a click; `words` must therefore match something that
  // the card displays.
  await card.locator('mark').first().waitFor();
  return card;
}

/**
 * A name given as a string matches any part of the accessible name. The colon ties the label to
 * the state, so that the same word elsewhere in the name does not count.
 */
const seatButton = (card: Locator, label: string) => card.getByRole('button', { name: `${label}:` });

/** Chooses an item from the menu, or on a phone from the action sheet. */
const choose = (page: Page, name: string) =>
  page.getByRole('menuitem', { name }).or(page.getByRole('dialog').getByRole('button', { name })).click();

const toast = (page: Page) => page.locator('.kiv-toast').last(); // the one before can still be on its way out

test('a seat that an outage refuses gives one popup', async ({ app, backend, page }) => {
  await openProgramme(app, 'olga');
  const card = await find(page, lorry);
  // No number of times is given, and the second click below has to succeed, so this must hit the
  // first request only.
  await backend.control('fail', { path: enrollmentApi.enroll.url, status: 503 });
  await seatButton(card, 'Participate').click();
  const popup = page.getByRole('dialog');
  await expect(popup).toContainText('Network connection failed');
  await popup.getByRole('button', { name: 'OK' }).click();
  await expect(popup).toBeHidden();
  await seatButton(card, 'Participate').click();
  await expect(seatButton(card, 'Participating')).toBeVisible();
});

test('a seat whose answer is lost is told when the connection is back', async ({ app, context, page }) => {
  await openProgramme(app, 'olga');
  const card = await find(page, lorry);
  const address = `**${enrollmentApi.enroll.url}`;
  await page.route(address, async (route) => {
    // The page goes offline first, then the request is carried out from outside the page and its
    // answer dropped. The backend has handled the seat, but the page cannot know.
    await context.setOffline(true);
    await route.fetch();
    await route.abort();
  });
  await seatButton(card, 'Participate').click();
  const popup = page.getByRole('dialog').filter({ hasText: 'Network connection failed' });
  await expect(popup).toBeVisible();
  // Must go before the connection returns, as the handler would otherwise catch the next request
  // too and take the page offline again.
  await page.unroute(address);
  await context.setOffline(false);
  // Nothing is clicked between the return of the connection and this toast: the page has to find
  // out about the seat by itself.
  await expect(toast(page)).toHaveText('Added to calendar');
  await expect(popup).toBeHidden();
  await expect(seatButton(card, 'Participating')).toBeVisible();
});

test('organisers let seats cost credits, which are enough for some sessions, and end it again', async ({ app, backend, browser, page }) => {
  // `browser.newPage` opens a context of its own, so Olga's sign-in does not replace Anna's on the
  // other page.
  const olga = new App(await browser.newPage(), backend);
  await olga.signIn('olga');
  await olga.open('/#/org/expo/admin/lecture/settings');
  const settings = olga.page.locator('mv-settings-card').filter({ hasText: 'Credits for sessions' });
  const isCharged = settings.getByRole('switch', { name: 'Participation in sessions costs credits' });
  // Waits for the confirmation, so that the backend knows the new rule before Anna tries to take a
  // seat.
  const save = async () => {
    await settings.getByRole('button', { name: 'Save' }).click();
    await expect(settings.getByText('Saved', { exact: true })).toBeVisible();
  };
  await isCharged.click();
  // Ten credits at two for each session pay for five sessions, the number in the message that Anna
  // gets below.
  await settings.getByLabel('Credits that each participant starts with').fill('10');
  await settings.getByLabel('Credits that a session costs').fill('2');
  await save();

  // Anna has two seats already.
  const chatIdArray = ['session12', 'session27', 'session34'].map((id) => `LECTURE-expo-${id}`);
  // Three more seats make five, which use up all ten credits, so the next click has to be refused.
  // They are taken directly at the backend, before Anna's page opens.
  await backend.post(enrollmentApi.enroll, { add: { chatIdArray, isLocal: false }, confirmed: true }, await backend.as('anna'));
  await openProgramme(app, 'anna');
  const card = await find(page, 'Reverse into the old town');
  await seatButton(card, 'Participate').click();
  await expect(toast(page)).toHaveText('You can only attend 5 sessions');

  await isCharged.click();
  await save();
  // Anna's page has not been reloaded: the same button must work as soon as the charge is gone.
  await seatButton(card, 'Participate').click();
  await expect(seatButton(card, 'Participating')).toBeVisible();
  // The reload shows that the switch was stored, and not merely moved on the page.
  await olga.page.reload();
  await expect(isCharged).not.toBeChecked();
});

for (const [device, options] of Object.entries({ desktop: { viewport: { width: 1440, height: 900 } }, phone })) {
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('a seat is taken and given up by keyboard, and is still there after a reload', async ({ app, backend, page }) => {
      await openProgramme(app, 'olga');
      const card = await find(page, lorry);
      // Keeps the answer back until `letGo` is called, so that the button can be seen busy and the
      // second Enter falls into the waiting time. The backend must have received one call in the
      // end, not two.
      const letGo = await app.hold(enrollmentApi.enroll);
      await seatButton(card, 'Participate').press('Enter');
      await expect(seatButton(card, 'Participate')).toHaveAttribute('aria-busy', 'true');
      await page.keyboard.press('Enter');
      letGo();
      await expect(toast(page)).toHaveText('Added to calendar'); // only for three seconds
      await expect(seatButton(card, 'Participating')).toBeFocused();
      expect(await backend.calls(enrollmentApi.enroll)).toHaveLength(1);

      await page.reload();
      // The reload has cleared the search, so the card has to be found again. The locator `card`
      // is evaluated at each use and still serves afterwards.
      await seatButton(await find(page, lorry), 'Participating').press('Enter');
      await choose(page, 'Cancel participation');
      await expect(toast(page)).toHaveText('Removed from calendar');
      await expect(seatButton(card, 'Participate')).toBeFocused();
    });

    test('an overlapping session is left only after a yes', async ({ app, backend, page }) => {
      await openProgramme(app, 'anna');
      const card = await find(page, lorry);
      const dialog = page.getByRole('dialog', { name: 'Switch sessions?' });
      await seatButton(card, 'Participate').click();
      await expect(dialog).toContainText('unenroll you from the following overlapping session(s):');
      // An array asks for exactly as many articles as it has entries, so no other session may be
      // listed.
      await expect(dialog.getByRole('article')).toContainText([parcels]);
      await dialog.getByRole('button', { name: 'Cancel' }).click();
      await expect(seatButton(card, 'Participate')).toBeFocused();
      // The first click has sent an unconfirmed request, which the backend answers with the
      // overlap. Cancelling must send nothing more, so there is one call in all.
      expect(await backend.calls(enrollmentApi.enroll)).toMatchObject([{ body: { confirmed: false } }]);

      await seatButton(card, 'Participate').click();
      await dialog.getByRole('button', { name: 'Continue' }).click();
      await expect(toast(page)).toHaveText('Added to calendar');
      await expect(seatButton(card, 'Participating')).toBeFocused();
      // The seat in the overlapping session has to be gone, which its button shows by offering
      // participation again.
      await expect(seatButton(await find(page, parcels), 'Participate')).toBeVisible();
    });

    test('a full session says so, or has a waitlist', async ({ app, page }) => {
      await openProgramme(app, 'anna');
      const card = await find(page, full);
      await seatButton(card, 'Participate').click();
      // The places on site are taken, so this choice leads to a notice which offers to join online
      // instead. The session further down puts the user on its waitlist for the same choice.
      await choose(page, 'Join on site');
      const notice = page.getByRole('dialog', { name: 'Session Capacity Reached' });
      await notice.getByRole('button', { name: 'Join online' }).click();
      await expect(seatButton(card, 'Joining online')).toBeFocused();

      const other = await find(page, withWaitlist);
      await seatButton(other, 'Participate').click();
      await choose(page, 'Join on site');
      await expect(toast(page)).toHaveText('Added to waitlist');
      await seatButton(other, 'On waitlist').click();
      await choose(page, 'Leave waitlist');
      await expect(seatButton(other, 'Participate')).toBeVisible();
    });

    test('when the backend refuses, the card goes back and one error shows', async ({ app, backend, page }) => {
      await openProgramme(app, 'olga');
      const card = await find(page, lorry);
      await backend.control('fail', { path: enrollmentApi.enroll.url, reason: 'FORBIDDEN' });
      await seatButton(card, 'Participate').click();
      await page.getByRole('dialog', { name: 'something went wrong' }).getByRole('button', { name: 'OK' }).click();
      // The button must be usable again and back in its former state, as the next click takes the
      // seat with it.
      await expect(seatButton(card, 'Participate')).toHaveAttribute('aria-busy', 'false');

      await seatButton(card, 'Participate').click();
      await expect(seatButton(card, 'Participating')).toBeVisible();
      await expect(page.getByRole('dialog')).toHaveCount(0);
    });

    test('an invitation is declined, and accepted after all', async ({ app, page }) => {
      await openProgramme(app, 'anna');
      const card = await find(page, invited);
      await expect(card).toContainText('Personal invitation');
      await seatButton(card, 'Participate').click();
      await choose(page, 'Not attending');
      await expect(card).toContainText('Invitation declined');

      await seatButton(card, 'Participate').click();
      await choose(page, 'Join online');
      await expect(seatButton(card, 'Joining online')).toBeVisible();
      // Accepting has to undo the refusal completely: the card speaks of an invitation again, no
      // longer of a declined one.
      await expect(card).toContainText('Personal invitation');
    });

    test('a card names the speaker who was searched for, and opens from anywhere', async ({ app, page }) => {
      await openProgramme(app, 'anna');
      // The title does not contain this word, so the one mark has to be in the speaker's name. It
      // keeps the capital of the name, though the search was in small letters.
      const card = await find(page, lorry, 'sam');
      await expect(card.locator('mark')).toHaveText(['Sam']);
      expect(await violations(page, '[role=article]')).toEqual([]);
      // Clicks 8 px from the card's corner, away from its title, as the whole card has to lead to
      // the session.
      await card.click({ position: { x: 8, y: 8 } });
      await expect(page).toHaveURL(/program\/lecture\/session8$/);
    });
  });
}

test('a link that cannot take a seat says so once', async ({ app, backend, page }) => {
  await page.clock.install();
  await app.signIn('anna');
  // The refusal comes half a second late, so the page is already open when the error arrives.
  await backend.control('fail', { path: enrollmentApi.enroll.url, reason: 'FORBIDDEN', delay: 500 });
  await page.goto('/sample/');
  // Takes the address from the sample page, so the test follows the link that is offered there
  // instead of a copy of it.
  await app.open((await page.getByRole('link', { name: 'LECTURE, ENROLL' }).getAttribute('href'))!);
  await page.getByRole('dialog', { name: 'something went wrong' }).getByRole('button', { name: 'OK' }).click();
  await page.clock.runFor(1000); // a second popup would appear after this one has faded out
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
