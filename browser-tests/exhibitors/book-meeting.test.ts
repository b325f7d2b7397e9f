/*
 * Books video calls on an exhibitor's page and checks what other people and other views then show
 * of them. The first test watches one booking from two logins at once, the second reads one on a
 * desktop and a phone in another time zone, and the last checks that a half-filled field stops a
 * booking. Since several pages are open at a time, the shared card locator takes the page it is to
 * look at.
 */
import type { Page } from '@playwright/test';
import { SECOND } from '../../src/core/time/time-units';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

const address = '/#/org/expo/vendor/sponsor/exhibitor0';
const card = (page: Page) => page.locator('kiv-vendor-visitor-lib-meeting-request');

test('A participant books a video call with an exhibitor, whose admin sees who is on the page', async ({ app, backend, browser, page }) => {
  // browser.newPage opens a context of its own, so the two logins do not replace each other. The
  // test has to close this page itself.
  const vera = new App(await browser.newPage(), backend);
  await Promise.all([app.signIn('anna'), vera.signIn('vera')]);
  // Has to come before the app loads, so that its timers run on the clock that is moved forward
  // below. Vera's page has another context and keeps real time.
  await page.clock.install();
  await Promise.all([app.open(address), vera.open(address)]);
  await vera.page.getByRole('button', { name: 'Switch to participant view' }).first().click();
  for (const it of [page, vera.page]) await card(it).getByRole('radio', { name: 'Video call' }).click();
  const time = (it: Page) => card(it).getByRole('listitem').filter({ hasText: '2:00 PM' }).getByRole('button');
  // Taken before the booking as a starting point: two buttons now, one afterwards, without a
  // reload of Vera's page.
  await expect(time(vera.page)).toHaveCount(2);

  await time(page).first().click();
  const finder = page.getByRole('dialog');
  await finder.getByRole('button', { name: 'Next' }).click();
  const answer = finder.getByRole('textbox', { name: 'Your answer' });
  await expect(answer).toHaveAccessibleDescription('Shall we show you a vehicle on camera?');
  await answer.fill('The one with the cup holder, please');
  await finder.getByRole('button', { name: 'Book meeting' }).click();
  // A list with one pattern also demands that exactly one button is left in the card.
  await expect(card(page).getByRole('button')).toHaveText([/2:00 PM.*Confirmed/]);
  // The browser falls back to the body when a focused element disappears, and whoever uses the
  // keyboard would lose their place.
  await expect(page.locator('body')).not.toBeFocused();
  await expect(time(vera.page)).toHaveCount(1);

  await vera.page.getByRole('button', { name: 'Switch to admin view' }).click();
  // Moves Anna's page, not Vera's: fifteen seconds pass there at once, and then Vera's list has to
  // name her as present.
  await page.clock.fastForward(15 * SECOND);
  const visitors = vera.page.locator('kiv-vendor-visitor-lib-current-visitor-list');
  await expect(visitors.getByRole('button', { name: /Anna Wintermoor.*Here now/ })).toBeVisible();
  await visitors.getByRole('button', { name: 'Show more' }).click();
  await expect(vera.page.getByRole('dialog', { name: 'Profile visitors' })).toContainText('Anna Wintermoor');
  expect(await violations(vera.page)).toEqual([]);
  await vera.page.close();
});

test('Whoever books from New York reads the event’s time and that there, wherever the booking is named', async ({ backend, browser }) => {
  const timezoneId = 'America/New_York';
  // timezoneId follows the spread, so it wins over anything that phone might set.
  const [desk, mobile] = await Promise.all([browser.newPage({ timezoneId }), browser.newPage({ ...phone, timezoneId })]);
  const apps = [desk, mobile].map((it) => new App(it, backend));
  for (const it of apps) await it.signIn('anna');
  // The two zones are six hours apart here: 2:00 PM in Berlin less six hours is 8:00 AM in New
  // York.
  const chosen = { name: '2:00 – 2:20 PM New York: 8:00 – 8:20 AM' };

  await apps[0]!.open(address);
  await card(desk).getByRole('radio', { name: 'Video call' }).click();
  await expect(card(desk)).toContainText('Times in the time zone Europe/Berlin');
  await card(desk).getByRole('listitem').filter({ hasText: '2:00 PM' }).getByRole('button').first().click();
  // The time clicked in the card has to arrive in the dialog already checked.
  await expect(desk.getByRole('dialog').getByRole('radio', { ...chosen, checked: true })).toBeVisible();

  await apps[1]!.open('/#/org/expo/pair-finder/booth/exhibitor0/PHONE_BOOTH');
  await expect(mobile.getByRole('radio', chosen).first()).toBeVisible();
  // So do those who meet a participant on site.
  await apps[1]!.open('/#/org/expo/pair-finder/participant/benPrf/SPOT');
  await expect(mobile.getByRole('radio', { name: /New York: / }).first()).toBeVisible();

  const finder = desk.getByRole('dialog');
  await finder.getByRole('button', { name: 'Next' }).click();
  await finder.getByRole('textbox', { name: 'Your answer' }).fill('The one with the cup holder, please');
  await finder.getByRole('button', { name: 'Book meeting' }).click();
  await expect(desk.getByText('2:00 – 2:20 PM (New York: 8:00 – 8:20 AM)')).toBeVisible();
  const booking = card(desk).getByRole('button');
  await expect(booking).toContainText(['New York: 8:00 – 8:20 AM']); // the other times go then
  // A click fails if its locator matches several buttons, so the booking must be the only one
  // left.
  await booking.click();
  // From here on Berlin carries the label and no longer New York: the chat below puts 8:00 – 8:20
  // AM first and adds Berlin's 2:00 – 2:20 PM.
  await expect(desk.getByRole('main')).toContainText('Berlin: 2:00 – 2:20 PM');
  await expect(desk.getByRole('main')).not.toContainText('Organizer');
  await desk.getByRole('button', { name: 'Go to my calendar' }).click();
  await expect(desk.getByRole('article', { name: 'Quayline' })).toContainText('Berlin: 2:00 – 2:20 PM');
  await mobile.goto('/#/inbox/chat/VENDOR_USER-expo-exhibitor0-anna');
  await expect(mobile.locator('kiv-chat-lib-event-invitation-blurb').last()).toContainText('8:00 – 8:20 AM · Berlin: 2:00 – 2:20 PM');
  // Both apps were made by hand in this test, so it looks at their errors and closes their pages
  // itself.
  for (const { page, errors } of apps) {
    expect(errors).toEqual([]);
    await page.close();
  }
});

test('An organiser who has typed a name and not chosen it books for nobody', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open(address);
  await card(page).getByRole('radio', { name: 'Video call' }).click();
  const guest = card(page).getByRole('combobox', { name: 'Book for' });
  await guest.fill('winterm');
  const time = card(page).getByRole('listitem').filter({ hasText: '2:00 PM' }).getByRole('button').first();
  await time.click();
  await expect(card(page).getByRole('alert')).toHaveText('Choose from the list, or clear what you have typed.');
  // Checked after the alert is there; before the click is handled, no dialog would be open in any
  // case.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The list still offers the option after the refused click, and once it is chosen the same time
  // opens the dialog.
  await page.getByRole('option', { name: 'Anna Wintermoor' }).click();
  await time.click();
  await expect(page.getByRole('dialog', { name: 'Pick video call time' })).toBeVisible();
});
