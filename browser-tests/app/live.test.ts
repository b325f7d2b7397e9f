/*
 * Checks that changes in the backend reach an open page: by push, by the heartbeat, or by the
 * page's own clock, and after an outage too. The tests run against a server of their own, whose
 * data they change by `backend.control`. `findSession` prepares a programme search and installs a
 * fake clock; from then on time passes only as the test moves it, by `nextBeat` or `pass`. To
 * prove which way a change came, a test shuts off the other one first.
 */
import type { Page } from '@playwright/test';
import { startServer } from '../../sample-backend/server';
import { channelApi } from '../../src/core/push/channel.api';
import { SESSION_STORAGE_KEY } from '../../src/core/session/claims.api';
import { DAY, HOUR, MINUTE, SECOND } from '../../src/core/time/time-units';
import { type App, test as base, clock, expect, type SampleBackend } from '../fixtures';

/** Each test has a server of its own, which it may stop and start again. */
const test = base.extend<{ readonly server: { readonly url: string; stop(): Promise<void>; start(): Promise<void> } }>({
  // `running` is replaced on each start, so `stop` and the final `close` act on the server that
  // was started last.
  server: async ({}, use) => {
    const options = { app: process.env['APP_FOLDER'] ?? 'dist', isUncompressed: true };
    let running = await startServer(options);
    // The first start chooses the port, and later ones reuse it. Otherwise the open page and
    // `baseURL` would point to an address where nobody answers.
    const port = Number(new URL(running.url).port);
    await use({
      url: running.url,
      stop: () => running.close(),
      start: async () => void (running = await startServer({ ...options, port })),
    });
    await running.close();
  },
  // Makes relative addresses such as `/sample/` lead to this test's server.
  baseURL: ({ server }, use) => use(server.url),
});

const programme = '/#/org/expo/program/list';
const search = (page: Page) => page.getByRole('searchbox', { name: 'Search sessions' });
const session = (page: Page, name: string) => page.getByRole('main').getByText(name);

function nameSession(backend: SampleBackend, name: string): Promise<void> {
  // The session lies ahead: at ten o'clock it would run from eleven to twelve.
  const period = { start: clock.now() + HOUR, end: clock.now() + 2 * HOUR };
  // The id stays the same, so a second call renames the session instead of adding another.
  return backend.control('change', { kind: 'session', id: 'session8', fields: { nameSource: { EN_US: name }, period } });
}

/** Searches the programme for a session as Anna. From then on the test controls the page's clock. */
async function findSession(app: App, backend: SampleBackend): Promise<void> {
  // Has to come first, as the search below finds the session by this name.
  await nameSession(backend, 'Zeppelin basics');
  await app.signIn('anna');
  await app.page.clock.install();
  // What the menus read last: if an outage began before, the page would rightly complain about it.
  const lastReads = ['chat/list', 'unread/list', 'org/news/read', 'org/news/seen/read'].map((path) =>
    app.page.waitForResponse(`**/api/v1/${path}`),
  );
  await app.open(programme);
  await search(app.page).fill('Zeppelin');
  // A list of one text demands exactly one match, so one hit is highlighted and the search has
  // been applied.
  await expect(app.page.locator('mark')).toHaveText(['Zeppelin']);
  await Promise.all(lastReads);
}

/** Advances the clock to the next heartbeat, and waits for its response. */
async function nextBeat(page: Page): Promise<void> {
  let isAnswered = false;
  // Listens before the clock moves, so that a quick response is not missed. It is not awaited
  // here, because the response comes only once the clock has been advanced.
  void page.waitForResponse(`**${channelApi.heartbeat.url}`).then(() => (isAnswered = true));
  // Every 100 ms of real time the page's clock jumps ten seconds, until the response is in: a beat
  // that is due in 30 seconds takes about three rounds.
  await expect.poll(() => page.clock.fastForward(10 * SECOND).then(() => isAnswered), { intervals: [100] }).toBe(true);
}

/** Advances the clock in steps, so that requests sent in the meantime get their responses. */
async function pass(page: Page, time: number): Promise<void> {
  // Six seconds become three jumps of two. A time that is not a multiple of two seconds is rounded
  // up, as 5 becomes 6.
  for (let passed = 0; passed < time; passed += 2 * SECOND) await page.clock.fastForward(2 * SECOND);
}

test('a message and a change reach an open page', async ({ backend, app }) => {
  await app.signIn('anna');
  await app.open('/sample/');
  // The function runs in the browser, where this module's constants do not exist, so the storage
  // key goes in as an argument.
  await app.page.evaluate(async (key) => {
    const { jwt } = JSON.parse(localStorage.getItem(key) ?? '') as { jwt: string };
    // `fetch` rather than `EventSource`, which cannot send an authorization header.
    const { body } = await fetch('/sample/push-stream', { headers: { authorization: `Bearer ${jwt}` } });
    // Collects what is pushed in the page's title, where the test can wait for it. It is not
    // awaited, as the stream stays open.
    void body?.pipeThrough(new TextDecoderStream()).pipeTo(new WritableStream({ write: (text) => void (document.title += text) }));
  }, SESSION_STORAGE_KEY);

  await backend.control('push', { accountId: 'anna', message: { type: 'PING', data: { n: 1 } } });
  await expect(app.page).toHaveTitle(/\{"type":"PING","data":\{"n":1\}\}/);
  await backend.control('change', { kind: 'event', id: 'expo', fields: { name: 'Other Expo' } });
  await expect(app.page).toHaveTitle(/"ORG_CHANGE","data":\{"orgId":"expo"/);
});

test('a change reaches the open page at once', async ({ app, backend }) => {
  // With the heartbeat gone, only push can bring the new name.
  await app.withoutHeartbeat();
  await findSession(app, backend);
  await nameSession(backend, 'Zeppelin for experts');
  await expect(session(app.page, 'Zeppelin for experts')).toBeVisible();
});

test('a visitor without account is let in as soon as the event opens', async ({ app, backend }) => {
  const { page } = app;
  const opensAt = (general: number) => backend.control('change', { kind: 'event', id: 'expo', fields: { openingDate: { general } } });
  await opensAt(clock.now() + DAY);
  await app.visit();
  await expect(page.getByText('It opens for you on')).toBeVisible();

  await app.withoutHeartbeat();
  // Zero lies in the distant past, so the event is open from now on.
  await opensAt(0);
  await expect(page.getByText('Network is now open!')).toBeVisible();
  // The lookahead rules out the page for closed events: `/org/expo/closed-down` does not match,
  // `/org/expo/home` would.
  await page.waitForURL(/org\/expo\/(?!closed-down)/);
});

test('an event lets the user in when its hour has come', async ({ app, backend }) => {
  const { page } = app;
  await backend.control('change', { kind: 'event', id: 'expo', fields: { openingDate: { general: clock.now() + HOUR } } });
  await backend.control('fail', { path: channelApi.heartbeat.url, status: 500, times: 5 }); // a heartbeat would reset the page's clock
  await app.signIn('anna');
  await page.clock.install();
  await app.open(programme);
  await expect(page.getByText('It opens for you on')).toBeVisible();
  // The opening hour was computed before the clock was installed; the extra minute makes sure that
  // it is over.
  await page.clock.fastForward(HOUR + MINUTE);
  await page.waitForURL(/org\/expo\/(?!closed-down)/);
});

test('without push, changes come with the heartbeat, also after one that was missed', async ({ app, backend }) => {
  const { page } = app;
  // Cuts off push before the page opens, so that the heartbeat is the only way left.
  await page.route('**/push-stream', (route) => route.abort());
  await findSession(app, backend);
  await nextBeat(page);
  await nameSession(backend, 'Zeppelin for experts');
  await nextBeat(page);
  await expect(session(page, 'Zeppelin for experts')).toBeVisible();

  await backend.control('away', { isAway: true });
  await nameSession(backend, 'Zeppelin for all');
  // The beat is answered, but by a backend that is away, so it cannot bring the change made just
  // before.
  await nextBeat(page);
  await backend.control('away', { isAway: false });
  // The old name still stands: the failed beat neither emptied the list nor brought the new name.
  await expect(session(page, 'Zeppelin for experts')).toBeVisible();
  await nextBeat(page);
  await expect(session(page, 'Zeppelin for all')).toBeVisible();
  // A single missed beat is no reason to disturb the user with a dialog.
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('a higher minimum version asks for the update, which loads the page anew', async ({ app, backend }) => {
  const { page } = app;
  await findSession(app, backend);
  await backend.control('version', { version: '2.31.0', versionInt: 1394, minVersionInt: 1394 });
  await nextBeat(page);
  const notice = page.getByRole('dialog', { name: 'App version too old' });
  // Waits for the load from before the click; begun afterwards, it could miss a quick one.
  await Promise.all([page.waitForEvent('load'), notice.getByRole('button', { name: 'Update app now' }).click()]);
});

for (const outage of ['answers 503', 'refuses connections'] as const)
  test(`for two minutes the backend ${outage}: the page keeps what it has, and catches up`, async ({ app, backend, server }) => {
    const { page } = app;
    // True if the server keeps running and only answers with errors; it can then still be
    // controlled. Otherwise the process is stopped and has to be started again.
    const isUp = outage === 'answers 503';
    await findSession(app, backend);
    await nextBeat(page);
    await (isUp ? backend.control('away', { isAway: true }) : server.stop());

    await pass(page, MINUTE);
    await expect(page.getByRole('dialog')).toBeHidden();
    // A silent outage must not take the focus from somebody who is typing.
    await expect(search(page)).toBeFocused();

    // A network change makes the app read everything again; these reads fail and are retried.
    await page.evaluate(() => ['offline', 'online'].forEach((type) => dispatchEvent(new Event(type))));
    // Only the answers with 503 bring up this dialog. Refused connections do not, as the check for
    // no dialog after the next minute shows.
    if (isUp) await page.getByRole('dialog', { name: 'Service currently not reachable' }).getByRole('button', { name: 'OK' }).click();
    await pass(page, MINUTE);
    await expect(page.getByRole('dialog')).toBeHidden();
    await expect(session(page, 'Zeppelin basics')).toBeVisible();

    // Blocks requests, so that the change is not pushed: a restarted backend has no listeners.
    await page.route('**', (route) => route.abort());
    await (isUp ? backend.control('away', { isAway: false }) : server.start());
    await nameSession(backend, 'Zeppelin for experts');
    // Lets requests through only after the change is made, so the page has to find it by asking.
    await page.unrouteAll();
    // Six seconds of the page's time must be enough for it to catch up after the outage.
    await pass(page, 6 * SECOND);
    await expect(session(page, 'Zeppelin for experts')).toBeVisible();
    await expect(search(page)).toHaveValue('Zeppelin');
    await expect(page.getByRole('alert')).toBeHidden();
  });
