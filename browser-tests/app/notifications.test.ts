/*
 * Follows notifications from the offer to turn them on to the click that opens their link. Most
 * tests open the app with faked Firebase servers, a faked permission and a faked push
 * subscription, then look at what reaches the sample backend. The last one uses the app's real
 * service worker instead and delivers push messages to it through the browser's developer tools.
 * Fakes and listeners have to be in place before the app opens, because it can use them as soon as
 * it loads.
 */
import type { Page } from '@playwright/test';
import { Links } from '../../sample-backend/server/links';
import { Tokens } from '../../sample-backend/server/tokens';
import { channelApi } from '../../src/core/push/channel.api';
import { MINUTE } from '../../src/core/time/time-units';
import { violations } from '../accessibility';
import { type App, expect, test } from '../fixtures';
import { allowOnlyInPresses } from '../presses';

/**
 * Following this link leads to an address with `lecture/session8`, which is how two tests
 * recognise that a click has arrived.
 */
const hyperlink = new Links(new Tokens('sample-password')).make({
  actionType: 'LECTURE',
  orgId: 'expo',
  eventId: 'session8',
  actionTarget: 'INFO',
});
const notification = { title: 'Room changed', body: 'We meet in the hall' };
const offer = (page: Page) => page.getByRole('button', { name: 'Turn on notifications' });

/** Opens the app with a Firebase project. The test fakes its servers, the browser's permission prompt and the push service. */
async function openWithFirebase(app: App, answer: NotificationPermission): Promise<void> {
  const { page } = app;
  const project = { projectId: 'sample', appId: '1:1:web:1', apiKey: 'key', messagingSenderId: '1' };
  await app.signIn('anna');
  await page.route('/', async (route) => {
    const html = await (await route.fetch()).text();
    // JSON contains double quotes, so the attribute stands in single ones. In the replacement
    // below, `$&` repeats the text that was found, so the settings are added after it.
    const settings = `data-mivora-firebase='${JSON.stringify({ dev: project })}' data-mivora-firebase-project="dev"`;
    await route.fulfill({ contentType: 'text/html', body: html.replace('content="Mivora"', `$& ${settings}`) });
  });
  const installation = { refreshToken: 'r', authToken: { token: 't', expiresIn: '604800s' } };
  await page.route('https://firebaseinstallations.googleapis.com/**', (route) => route.fulfill({ json: installation }));
  // The app passes this token on as the `endpoint` of its own registration, where the first test
  // finds it again.
  await page.route('https://fcmregistrations.googleapis.com/**', (route) => route.fulfill({ json: { token: 'browser-token' } }));
  await page.addInitScript(allowOnlyInPresses);
  await page.addInitScript((answer) => {
    // Init scripts run on each load, so after a reload the permission is 'default' again, whatever
    // was answered before.
    let permission: NotificationPermission = 'default';
    // A getter lets the app see the new value after the prompt, where a fixed value would stay as
    // it was at the start.
    Object.defineProperty(Notification, 'permission', { get: () => permission });
    const isAsked = () => (window as unknown as { isPressed(): boolean }).isPressed();
    // Outside a press the answer is 'default', as if the prompt had been dismissed, so a page that
    // asks too early gets no permission. `isPressed` is looked up only at that moment, so the
    // order of the init scripts does not matter.
    Notification.requestPermission = async () => (permission = isAsked() ? answer : 'default');
    PushManager.prototype.subscribe = async () => ({ endpoint: 'https://push.test', getKey: () => new ArrayBuffer(8) }) as never;
  }, answer);
  await app.open('/#/org/expo/program/list');
}

test('turns notifications on when the user wants them, and off with the logout', async ({ app, backend, request }) => {
  const { page } = app;
  const devices = async () => (await request.get('/sample/devices')).json();
  await openWithFirebase(app, 'granted');
  await offer(page).waitFor();
  expect(await violations(page, 'kiv-warning-header-lib-warning-header-view')).toEqual([]);
  await offer(page).click();
  await expect(offer(page)).toBeHidden();
  expect((await backend.calls(channelApi.createFcm))[0]?.body).toEqual({
    endpoint: 'browser-token',
    isApp: false,
    agencyId: null,
    fcmProjectId: 'dev',
  });
  // The backend must know the device by its account now, so that the empty list after the logout
  // means something.
  expect(await devices()).toMatchObject([{ accountId: 'anna' }]);

  await app.logOut();
  await page.waitForURL(/ngx-signin/);
  expect(await devices()).toEqual([]);
});

test('says so when notifications cannot be turned on', async ({ app, backend }) => {
  // The permission is granted and only the registration at the backend fails, so the dialog can't
  // come from a refusal by the user. The failure is arranged before the page opens.
  await backend.control('fail', { path: channelApi.createFcm.url, status: 500, times: 2 });
  await openWithFirebase(app, 'granted');
  await offer(app.page).click();
  await expect(app.page.getByRole('dialog')).toContainText('Notifications could not be turned on');
});

test('leaves alone who has hidden the offer', async ({ app }) => {
  const { page } = app;
  await openWithFirebase(app, 'granted');
  // Other regions may have a button to hide them too, so the region is chosen by the offer that it
  // contains.
  await page
    .getByRole('region')
    .filter({ has: offer(page) })
    .getByRole('button', { name: 'Hide' })
    .click();
  await expect(offer(page)).toBeHidden();
  await page.reload();
  // `toBeHidden` also passes on a page that is still empty, so the content must be there first. As
  // the faked permission is 'default' again after the reload, the offer stays away only if the
  // earlier choice was kept.
  await page.getByRole('heading', { level: 2 }).first().waitFor();
  await expect(offer(page)).toBeHidden();
});

test('a denied permission stops only push: the heartbeat goes on, and notices show inside the app', async ({ app, backend }) => {
  const { page } = app;
  // The clock is installed before the app opens, so that the app's timers run on it and can be
  // moved on by a minute below.
  await page.clock.install();
  await openWithFirebase(app, 'denied');
  await offer(page).click();
  await expect(offer(page)).toBeHidden();
  await page.clock.fastForward(MINUTE);
  await expect.poll(() => backend.calls(channelApi.heartbeat)).not.toEqual([]);
  // This comes after the heartbeat, when the app has had its chance to register the device despite
  // the refusal.
  expect(await backend.calls(channelApi.createFcm)).toEqual([]);

  await backend.control('push', { accountId: 'anna', message: { type: 'NOTIFICATION', data: { ...notification, hyperlink } } });
  await page.getByText(notification.body).click();
  await page.waitForURL(/lecture\/session8/);
});

test('the service worker tells an open page, notifies without one, and passes the click on', async ({ app, context }) => {
  const { page } = app;
  // A headless browser has no notifications, so the test fakes the permission and the system's list of notifications.
  await page.addInitScript(() => Object.defineProperty(Notification, 'permission', { value: 'granted' }));
  await app.signIn('anna');
  // The worker can start while the app is still opening, so waiting for it begins before.
  const started = context.waitForEvent('serviceworker');
  await app.open('/#/org/expo/program/list');
  const worker = await started;
  await page.evaluate(() => navigator.serviceWorker.ready);
  // The fakes keep notifications in a set inside the worker. `close` removes its own entry, so the
  // set holds just those that are shown and not yet closed. The worker finds this set again when
  // it asks for the notifications.
  await worker.evaluate(`{
    const shown = new Set();
    registration.getNotifications = async () => [...shown];
    registration.showNotification = async (title, { data }) => void shown.add({ title, data, close() { shown.delete(this); } });
  }`);

  const devTools = await context.newCDPSession(page);
  // The listener is there before `enable`, which makes the browser report the registrations that
  // exist already. Reports without a registration are passed over until one brings the id.
  const registered = new Promise<string>((resolve) =>
    devTools.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [first] }) => first && resolve(first.registrationId)),
  );
  await devTools.send('ServiceWorker.enable');
  const target = { origin: new URL(page.url()).origin, registrationId: await registered };
  const push = () =>
    devTools.send('ServiceWorker.deliverPushMessage', { ...target, data: JSON.stringify({ notification, data: { hyperlink } }) });
  const shown = () => worker.evaluate('registration.getNotifications().then((all) => all.map(({ title }) => title))');

  await push();
  await expect(page.getByText(notification.body)).toBeVisible();
  // The open page has shown the message itself, so the system must not show it a second time.
  expect(await shown()).toEqual([]);

  // This page has the same origin but is not the app, so the worker finds no open app to tell and
  // has to notify.
  await app.open('/sample/');
  await push();
  await expect.poll(shown).toEqual([notification.title]);

  await app.open('/#/org/expo/program/list');
  // The app must have started before the click, or nobody would be there yet to follow the link
  // that the worker passes on.
  await app.userButton.waitFor();
  // A real click event needs a real notification, but the list holds plain objects. So the test
  // adds the first of them to a general event that still lets the worker prolong its work with
  // `waitUntil`.
  await worker.evaluate(
    "registration.getNotifications().then(([notification]) => dispatchEvent(Object.assign(new ExtendableEvent('notificationclick'), { notification })))",
  );
  await page.waitForURL(/lecture\/session8/);
  // The click must also close the notification, which takes it out of the faked list.
  expect(await shown()).toEqual([]);
});
