/*
 * Follows the user menu from its button in the header to the settings, the invitations and the
 * terms it leads to. What the page shows is compared with what the backend holds, either by
 * reading the account there or by answering a meeting behind the page's back. The last test runs
 * once for each kind of device.
 */
import { accountApi } from '../../src/repositories/account/account.api';
import { eventApi } from '../../src/repositories/event/event.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

test('the user menu keeps whether others may call, and leads to what waits for an answer', async ({ app, backend }) => {
  const { page } = app;
  const menu = page.getByRole('dialog', { name: 'Settings' });
  const open = () => page.getByRole('button', { name: 'Open settings popup' }).press('Enter');
  const calls = menu.getByRole('switch', { name: 'Reachable by video call' });
  await app.signIn('anna');
  await app.open('/#/agenda/all');
  await open();
  await expect(menu.getByText('anna@sample.test')).toBeVisible();
  expect(await violations(page, '[role=dialog]')).toEqual([]);

  // One request is refused, so the switch must go back to on. The next click goes through without
  // the failure being taken back.
  await backend.control('fail', { path: accountApi.update.url, reason: 'FORBIDDEN' });
  await calls.click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(calls).toBeChecked();

  await menu.getByText('Reachable by video call').click();
  await expect(calls).not.toBeChecked();
  // The switch may turn before the request is answered, so the stored value is polled.
  await expect.poll(async () => backend.post(accountApi.read, {}, await backend.as('anna'))).toMatchObject({ isReachableVideo: false });
  await page.reload();
  await open();
  await expect(calls).not.toBeChecked();

  await menu.getByRole('button', { name: 'Answer invitation Coffee at the loading dock' }).click();
  await expect(menu).toBeHidden();
  await expect(page).toHaveURL(/agenda\/event\/meeting0$/);
});

test('the header and the phone tell how many meetings wait for an answer', async ({ app, backend, browser }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  await expect(app.userButton).toHaveAccessibleName(/Unanswered meetings \d+$/);
  // Number turns the match, such as ['3'], into 3.
  const count = Number(/\d+$/.exec(await app.userButton.innerText()));

  // browser.newPage opens a context of its own, so the phone shares no session with the desktop
  // and has to sign in itself.
  const onPhone = new App(await browser.newPage(phone), backend);
  await onPhone.signIn('anna');
  await onPhone.open('/#/m/org/expo/home');
  await expect(onPhone.tab('Calendar')).toHaveAccessibleName(`Calendar Unanswered meetings ${count}`);

  await backend.post(eventApi.rsvp, { eventId: 'meeting0', reply: 'YES' }, await backend.as('anna'));
  // From 3 meetings the name goes to 2. From 1 it does not go to 0: the number disappears, and the
  // plain name of the button is left.
  const rest = count > 1 ? new RegExp(`Unanswered meetings ${count - 1}$`) : 'Open settings popup';
  await expect(app.userButton).toHaveAccessibleName(rest);
  // The test opened this page itself, so it also closes it.
  await onPhone.page.close();
});

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test("the user menu leads to the event's terms", async ({ app, page }) => {
      await app.signIn('anna');
      await app.open(device === 'phone' ? '/#/m/org/expo/home' : '/#/org/expo/program/list');
      await app.userButton.press('Enter');
      const terms = page.locator('kiv-terms-and-conditions').getByRole('link', { name: 'Terms and conditions' });
      await expect(terms).toHaveAttribute('href', /\/sample\/terms$/);
    });
  });
