/*
 * Takes Anna and Vera through a speed date, from the wait for a partner until it has ended, and
 * shows a visitor the way to register. The first test is one long chain in which parts build on
 * the state before them: a lost connection to the match server, the round itself, a contact
 * message, a second tab and a call from somebody else. Its last steps move `clock` on instead of
 * waiting.
 */
import { MINUTE } from '../../src/core/time/time-units';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { phoneApi } from '../../src/repositories/phone/phone.api';
import { violations } from '../accessibility';
import { App, clock, expect, phone, test } from '../fixtures';

test('Two people meet in a speed date, want to stay in contact, and finish', async ({ app, backend, browser, page }) => {
  // Listens before the page is opened and is awaited later; a listener added after joining could
  // miss the socket.
  const connection = page.waitForEvent('websocket', (it) => it.url().includes('/sample/matches'));
  // The round lasts for as long as the test needs it.
  await backend.control('change', { kind: 'session', id: 'session30', fields: { speedDate: { isEnabled: true, duration: 40 } } });
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session30');
  await page.getByRole('button', { name: 'Join speed date' }).click();
  await expect(page.getByText(/^Next round in \d\d:\d\d$/)).toBeVisible();

  // The match server is away for a moment.
  const isLost = (await connection).waitForEvent('close');
  // The wait for the close has begun before this, as the socket may close before the request
  // returns. The match with Vera later shows that the page has connected again.
  await backend.control('matches', { areAway: true });
  await isLost;
  await backend.control('matches', { areAway: false });

  const vera = new App(await browser.newPage(phone), backend);
  await vera.signIn('vera');
  await vera.open('/#/org/expo/speed-date/session30');
  await expect(vera.page.getByRole('heading', { name: 'Anna Wintermoor' })).toBeVisible();
  const room = page.frameLocator('iframe');
  await expect(room.getByRole('listitem')).toHaveText([/Anna Wintermoor \(you\)/, /Vera Halloran/]);

  const connect = page.getByRole('button', { name: 'Connect' });
  await backend.control('fail', { path: chatApi.addBlurb.url, reason: 'FORBIDDEN' });
  await connect.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await connect.click();
  await expect(page.getByText('Message sent')).toBeVisible();
  // Both attempts are recorded. The first was refused, so the message that was sent is the second.
  const [, message] = await backend.calls(chatApi.addBlurb);
  expect(message?.body).toMatchObject({ blurb: { preview: 'We met at the speed date, and I would like to connect with you.' } });
  expect(await violations(page)).toEqual([]);

  await page.getByRole('link', { name: 'Participants', exact: true }).click();
  await page.getByRole('button', { name: 'Stay in the call' }).click();
  await expect(room.getByRole('listitem')).toHaveCount(2);

  // A page of the same context shares Anna's login, unlike one from `browser.newPage`, and so acts
  // as a second tab of hers.
  const again = await page.context().newPage();
  await again.goto(page.url());
  await again.getByRole('alert').waitFor();
  await expect(again.getByRole('alert')).toContainText('You are already taking part in this speed date');
  await again.close();

  const ownRoom = { orgId: null, profileId: null, videoId: null };
  const call = { chatId: 'PAIR-sam-vera', eventId: null, phoneType: null, room: ownRoom };
  await backend.post(phoneApi.create, call, await backend.as('sam'));
  await vera.page.getByRole('alertdialog').getByRole('button', { name: 'Accept' }).click();
  // Accepting Sam's call asks first, because Vera is still in the round; agreeing takes her from
  // the speed date to the page of its session.
  await vera.page.getByRole('dialog').getByRole('button', { name: 'Leave the call' }).click();
  await vera.page.getByRole('region', { name: 'Video call' }).waitFor();
  await expect(vera.page).toHaveURL(/program\/lecture\/session30/);

  clock.set(clock.now() + 20 * MINUTE);
  await expect(page.getByText('Nobody new is free right now')).toBeVisible();
  await expect(page.locator('iframe')).toHaveCount(0);
  // The offset fixes the instant whatever the time zone of the machine: 11:45 at +02:00 is 09:45
  // UTC.
  clock.set(Date.parse('2026-06-17T11:45+02:00'));
  await page.reload();
  await expect(page.getByText('Speeddating has ended')).toBeVisible();
  await page.getByRole('button', { name: 'Back to Schedule' }).click();
  await expect(page).toHaveURL(/program\/list$/);
  await vera.page.close();
  expect(vera.errors).toEqual([]);
});

test('A visitor is invited to register for a speed date', async ({ app, page }) => {
  await app.visit();
  await app.open('/#/org/expo/speed-date/session30');
  await page.getByRole('main').getByRole('button', { name: 'Register' }).click();
  await expect(page.getByRole('heading', { name: 'Join Sample Expo' })).toBeVisible();
});
