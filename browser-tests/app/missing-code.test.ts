/*
 * Checks what happens when code that the app loads on demand does not come: the browser is
 * offline, the server fails or lacks the file, or the response is slow. `openAndSettle` first lets
 * the page finish loading, so that a test then misses only code which was not needed before.
 * `loseConnectionAt` instead breaks the connection at a chosen script while a page is starting.
 * Tests whose behaviour exists only in a production build look for `mivoraBuild` in the page and
 * skip themselves without it.
 */
import type { Page, Request } from '@playwright/test';
import { readdirSync, readFileSync } from 'node:fs';
import { type App, expect, phone, test } from '../fixtures';

/**
 * Also the folder in which `loseConnectionAt` looks for scripts, so it must hold the same build
 * that the server delivers.
 */
const build = process.env['APP_FOLDER'] ?? 'dist';

const noConnection = (page: Page) => page.locator('.kiv-toast', { hasText: 'No network connection' });
const firstSession = (page: Page) => page.getByRole('article').first().getByRole('heading').getByRole('button');

/** Opens a URL, and waits until the app has loaded the code that shows errors. */
async function openAndSettle({ page }: App, address: string): Promise<void> {
  // Recognises the script by a text key in its content, not by its file name. The wait begins
  // before `goto`, since the script may come early.
  const hasPopups = page.waitForResponse(
    async (response) => response.url().endsWith('.js') && (await response.text()).includes('@@notification_lib.error.popup.generic.text'),
  );
  // Starts at -1 so that the first look can never count as quiet, not even with no request made
  // yet.
  let [started, finished, startedBefore] = [0, 0, -1];
  // Matches an address that ends in `.js` or `.json`; one with a query after it is not counted.
  const isCode = (request: Request) => /\.js(on)?$/.test(request.url()); // a script runs once its texts have come, too
  page.on('request', (request) => isCode(request) && started++);
  page.on('requestfinished', (request) => isCode(request) && finished++);
  // Quiet means that no request has started since the last look and that those started are
  // finished. With 9 started at the last look and 12 started and finished now, the answer is still
  // no; if the next look finds 12 and 12 again, it is yes. A request that fails is never counted
  // as finished, so the page would not become quiet.
  const isQuiet = () => {
    const isSame = started === startedBefore;
    startedBefore = started;
    return isSame && finished === started;
  };
  await page.goto(address);
  await hasPopups;
  // One second between looks gives a script that has just arrived time to ask for the next.
  await expect.poll(isQuiet, { intervals: [1000] }).toBe(true);
}

/** Makes the server unreachable from the first script that contains this text. `lost` resolves when the app has noticed. */
async function loseConnectionAt(
  page: Page,
  text: string,
): Promise<{ readonly lost: Promise<unknown>; readonly restore: () => Promise<void> }> {
  // Looks into the files, because a build may give them names that a test cannot know.
  const scripts = readdirSync(build).filter((name) => name.endsWith('.js') && readFileSync(`${build}/${name}`, 'utf8').includes(text));
  // Without a match nothing would be blocked, and `lost` would wait in vain; this fails at once
  // instead.
  expect(scripts).not.toEqual([]);
  let isLost = false;
  // Begins to listen before the caller opens the page, and is handed back unawaited.
  const lost = page.waitForEvent('console', (line) => line.text().includes('code waits for a connection'));
  // The start page can be reached until one of the scripts is asked for, and from then on fails
  // like the scripts themselves.
  await page.route('/', (route) => (isLost ? route.abort() : route.continue()));
  // Only these scripts pass through the test: a development build has hundreds of others, which it would delay.
  for (const name of scripts)
    await page.route(`**/${name}`, (route) => {
      isLost = true;
      return route.abort();
    });
  // Removes every route of the page, including any that the test has added itself.
  return { lost, restore: () => page.unrouteAll() };
}

test('offline, a tap on a session says so and stays; the next tap works when the connection is back', async ({ app, page, context }) => {
  await app.signIn('anna');
  await openAndSettle(app, '/#/org/expo/program/list');
  // Remembered now, because the heading of the session that opens later must match it.
  const title = await firstSession(page).innerText();
  const failedImports: string[] = [];
  // Notes failed scripts only; other requests may well fail while offline.
  page.on('requestfailed', (request) => request.resourceType() === 'script' && failedImports.push(request.url()));

  await context.setOffline(true);
  await firstSession(page).click();
  await expect(noConnection(page)).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page).toHaveURL(/program\/list/);
  // Older browsers never retry a failed import, so a production build must not start an import that can fail.
  if (await page.evaluate(() => 'mivoraBuild' in globalThis)) expect(failedImports).toEqual([]);

  await context.setOffline(false);
  // The failed tap must not have left anything behind that blocks this one.
  await firstSession(page).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(title);
});

test('offline, the menu of the user says why it is not there, and comes with the connection', async ({ app, page, context }) => {
  await app.signIn('anna');
  await openAndSettle(app, '/#/org/expo/program/list');
  // Can be decided only now, as the answer lies in the loaded page.
  test.skip(await page.evaluate(() => !('mivoraBuild' in globalThis)), 'Only a production build waits for code.');
  await context.setOffline(true);
  await app.userButton.click();
  const menu = page.getByRole('dialog', { name: 'Settings' });
  await expect(menu).toHaveText('No network connection');
  await context.setOffline(false);
  // The same dialog fills with the menu once the connection is back; nobody presses the button
  // again.
  await expect(menu.getByRole('button', { name: 'Log out' })).toBeVisible();
});

test('while the code for a press is on its way, the page says so, and a second press opens nothing more', async ({ app, page }) => {
  await app.signIn('anna');
  await openAndSettle(app, '/#/directory/list');
  test.skip(await page.evaluate(() => !('mivoraBuild' in globalThis)), 'Only a production build fetches code before it runs.');
  // Holds back scripts asked for from here on until `letGo` is called, which gives the test time
  // to look at the state in between.
  const letGo = await app.hold({ url: '/*.js' });
  const add = page.getByRole('button', { name: 'Add contact' });
  await add.click();
  const progress = page.getByText('Loading', { exact: true });
  await expect(progress).toBeVisible();
  // The second press falls into the wait, so both could open a dialog when the code arrives.
  await add.click();
  letGo();
  await expect(page.getByRole('dialog')).toBeVisible();
  await expect(progress).toBeHidden();
  // Checked after the first dialog is visible and the progress gone, as a count taken earlier
  // could miss a second one.
  await expect(page.getByRole('dialog')).toHaveCount(1);
});

test.describe('on a phone', () => {
  test.use(phone);

  test.describe('after a while', () => {
    // Switches on fetching ahead for this group only; the other phone tests do without it.
    test.use({ fetchesAhead: true });

    test('offline, screens that were never opened show, with their icons, also in another language', async ({
      app,
      backend,
      page,
      context,
    }) => {
      await app.signIn('anna');
      await app.open('/#/m/org/expo/home');
      test.skip(await page.evaluate(() => !('mivoraBuild' in globalThis)), 'Only a production build fetches code ahead.');
      // This entry tells the test that fetching ahead is done: at first when it exists, after the
      // change of language when its value differs.
      const fetched = () => page.evaluate(() => localStorage.getItem('Mivora-fetched-people'));
      await expect.poll(fetched).not.toBeNull();

      await context.setOffline(true);
      await app.tab('Calendar').tap();
      await page.getByRole('article', { name: 'Two empty depots' }).getByRole('button', { name: 'Two empty depots' }).tap();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Two empty depots');
      // An icon without an `svg` inside is one whose drawing has not come.
      const withoutIcon = page.locator('mat-icon:not(:has(svg))');
      await expect(withoutIcon).toHaveCount(0);
      await app.open('/#/m/settings/list');
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Settings');
      await expect(withoutIcon).toHaveCount(0);

      await context.setOffline(false);
      // Taken before the language changes. Without it, the entry left by the English round would
      // end the wait too early.
      const before = await fetched();
      await backend.control('change', { kind: 'account', id: 'anna', fields: { locale: 'DE_DE' } });
      await page.reload();
      await expect(page.locator('html')).toHaveAttribute('lang', /^de/); // for which the page loads once more
      await expect.poll(fetched).not.toBe(before);
      await context.setOffline(true);
      await app.open('/#/m/agenda/all');
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Kalender');
    });
  });

  test('offline, a form asks before it is left, also for a screen that was never opened', async ({ app, page, context }) => {
    await app.signIn('anna');
    await app.open('/#/m/agenda/edit/meeting2/OTHER');
    test.skip(await page.evaluate(() => !('mivoraBuild' in globalThis)), 'A development build has the question in a file of its own.');
    await page.getByLabel('Subject').fill('Night trains to the coast');
    await context.setOffline(true);
    await app.open('/#/m/org/expo/proposals');
    // The question must appear although the screen asked for has not been loaded; "Edit" stays
    // with the form.
    await page.getByRole('dialog', { name: 'You have changed content of this form' }).getByRole('button', { name: 'Edit' }).tap();
    await expect(page.getByLabel('Subject')).toHaveValue('Night trains to the coast');
  });

  test('offline, another tab says so, and the list that is open stays where it is', async ({ app, page, context }) => {
    await app.signIn('anna');
    await openAndSettle(app, '/#/m/directory/list');
    const list = page.locator('main virtual-scroll-viewport');
    await list.evaluate((it) => (it.scrollTop = 300));
    const top = () => list.evaluate((it) => it.scrollTop);
    // Proves that the list really scrolled. A list too short would stay at 0, and the check after
    // the failed change of tab would mean nothing.
    expect(await top()).toBeGreaterThan(100);

    await context.setOffline(true);
    await app.tab('Calendar').tap();
    await expect(noConnection(page)).toBeVisible();
    expect(await top()).toBeGreaterThan(100);
    await app.tab('Contacts').tap();
    // The contacts are still the open screen, so a tap on their own tab scrolls the list to the
    // top.
    await expect.poll(top).toBe(0);
  });
});

test('the sign-in does the same while the server is away, and then speaks the language of the user', async ({ app, page }) => {
  await openAndSettle(app, '/#/ngx-signin/ticket/menu?locale=de_de');
  const logIn = page.getByRole('button', { name: 'Anmelden', exact: true });
  // Here the browser is online and gets an answer, but with status 502, as from a proxy whose
  // server is down.
  await page.route('**', (route) => route.fulfill({ status: 502 }));
  await logIn.click();
  await expect(page.locator('.kiv-toast')).toBeVisible();

  await page.unrouteAll();
  await logIn.click();
  // The label is German, so the texts that came late are in the language chosen by the address.
  await expect(page.getByLabel('E-Mail-Adresse')).toBeVisible();
});

test('offers a reload when the server no longer has the script of a screen', async ({ app, page }) => {
  await openAndSettle(app, '/');
  // A 404 says that the server is there but the file is not. Waiting would not help, so the page
  // must offer a reload and not speak of the connection.
  await page.route('**/*.js', (route) => route.fulfill({ status: 404 }));
  await page.getByRole('button', { name: 'Log in' }).click();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Reload' })).toBeVisible();
  await expect(noConnection(page)).toBeHidden();
});

test('the first screen comes by itself when its code can be fetched again', async ({ app, page }) => {
  await app.signIn('anna');
  const { lost, restore } = await loseConnectionAt(page, 'kiv-program-lib-detail');
  await app.open('/#/org/expo/program/lecture/session0');
  // The app must have noticed the loss before the connection is restored, or there would be
  // nothing to recover from.
  await lost;
  await restore();
  // The browser itself was never offline, so the event that tells the app to try again has to be
  // sent by hand.
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  await expect(page).toHaveURL(/session0/);
});

test('the notices about seats start when their code can be fetched again', async ({ app, page }) => {
  await app.signIn('olga');
  // The text stands in the script that shows the notices about seats, which is how that script is
  // found.
  const { lost, restore } = await loseConnectionAt(page, 'Removed from calendar');
  await app.open('/#/org/expo/program/list');
  await lost;
  await restore();
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await page.getByRole('searchbox').fill('The quiet lorry');
  await page.getByRole('article', { name: 'The quiet lorry', exact: true }).getByRole('button', { name: 'Participate:' }).click();
  // The page works without these notices, so only taking a seat shows whether their code has
  // arrived after all.
  await expect(page.locator('.kiv-toast')).toHaveText('Added to calendar');
});

test("a session's video comes by itself when the connection is back", async ({ app, page, context }) => {
  await app.signIn('anna');
  await openAndSettle(app, '/#/org/expo/program/lecture/session14'); // has no video, so the player is not loaded
  test.skip(await page.evaluate(() => !('mivoraBuild' in globalThis)), 'In a development build, a `@defer` block does not wait.');
  // Listens before the connection is cut, as the message may come as soon as the session opens.
  const isWaiting = page.waitForEvent('console', (line) => line.text().includes('code waits for a connection'));
  await context.setOffline(true);
  await app.open('/#/org/expo/program/lecture/session0');
  await isWaiting;
  await context.setOffline(false);
  // A position beyond zero shows that the video plays; an element that is merely there would stay
  // at 0.
  await expect.poll(() => page.locator('video').evaluate((it: HTMLVideoElement) => it.currentTime)).toBeGreaterThan(0);
});
