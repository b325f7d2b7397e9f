/*
 * Examines the built app: its pages on a phone and from a file, its file names, its icons, and the
 * policy it is served with. Pages are made from the built `index.html` and a set of settings, then
 * handed to the browser through routes, a server or a folder on disk. The build folder has to be
 * filled before the tests run, since they read it as it stands.
 */
import { readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { pathToFileURL } from 'node:url';
import { startServer } from '../../sample-backend/server';
import { pagesOf } from '../../scripts/pages';
import { release } from '../../scripts/release';
import { settingsOf } from '../../scripts/settings';
import { authApi } from '../../src/core/session/auth.api';
import { expect, phone, test } from '../fixtures';

const build = process.env['APP_FOLDER'] ?? 'dist';
/**
 * Gives the pages by file name, such as `ios.html`, as they come out for the given environment.
 */
const builtPages = async (environment: NodeJS.ProcessEnv) =>
  pagesOf(await readFile(`${build}/index.html`, 'utf8'), settingsOf(environment));
/**
 * The address holds `&`, which HTML escapes, and `$&`, which a string replacement would exchange
 * for the matched text. The phone test expects the whole string back unchanged from the page's
 * attribute.
 */
const libraries = JSON.stringify({ stripe: { url: 'https://pay.test/v3/?a=1&b=$&' } });
/** The file `phone-shell.js` that a phone app adds. This phone is ready at once. */
const shellFor = (platform: string) => `
  const plugin = new Proxy({}, { get: () => () => Promise.resolve('GRANTED') });
  window.mivoraShell = new Proxy({ platform: '${platform}' }, { get: (shell, name) => name === 'then' ? undefined : shell[name] ?? plugin });
  document.dispatchEvent(new Event('deviceready'));`;

test.describe('on a phone', () => {
  test.use(phone);

  for (const platform of ['android', 'ios'])
    test(`the page for ${platform} runs from the device, and logs in at the backend of its build`, async ({ app, backend, serverUrl }) => {
      const { page } = app;
      const pages = await builtPages({ MIVORA_BACKEND_SERVER: 'https://backend.test', MIVORA_LIBRARIES: libraries, HOME: '/home' });
      await page.route('https://device.test/www/**', (route) => {
        const name = new URL(route.request().url()).pathname.slice('/www/'.length);
        if (name === 'phone-shell.js') return route.fulfill({ body: shellFor(platform), contentType: 'text/javascript' });
        // A page made with the settings goes before a file of the same name; everything else, such
        // as scripts and styles, comes straight from the build folder.
        return route.fulfill(pages[name] ? { body: pages[name], contentType: 'text/html' } : { path: `${build}/${name}` });
      });
      // Calls to the configured backend are passed on to the sample backend, with only the start
      // of the address exchanged. The page still sees `backend.test` as the sender, so the login
      // works only if the app uses the address from its settings.
      await page.route('https://backend.test/**', async (route) =>
        route.fulfill({ response: await route.fetch({ url: route.request().url().replace('https://backend.test', serverUrl) }) }),
      );
      const mismatches: string[] = [];
      // Listening starts before the page opens, because messages from the start-up would otherwise
      // be missed.
      page.on('console', (line) => line.text().includes('Config mismatch') && mismatches.push(line.text()));

      await app.open(`https://device.test/www/${platform}.html#/ngx-signin/login/password`);
      await page.getByLabel('Email address').fill('anna@sample.test');
      await page.getByLabel('Password', { exact: true }).fill('sample-password');
      await page.keyboard.press('Enter');
      await expect(page).toHaveURL(new RegExp(`^https://device.test/www/${platform}.html#/m/org/`));

      // The body is compared in part, but the list in full length: a second login call would fail
      // here too.
      expect(await backend.calls(authApi.login)).toMatchObject([{ body: { hyperlink: null } }]);
      expect(mismatches).toEqual([]);
      const settings = page.locator('meta[name="application-name"]');
      await expect(settings).toHaveAttribute('data-mivora-target', platform);
      await expect(settings).toHaveAttribute('data-mivora-libraries', libraries);
      // The login has loaded the page a second time.
      expect(await page.evaluate(() => JSON.parse(localStorage.getItem('mivora:startup')!).cold)).toBe(2);
    });
});

test('a phone app can open its page from a file', async ({ launchOptions, playwright }, info) => {
  const folder = info.outputPath('app');
  release(build, folder, settingsOf({ MIVORA_BACKEND_SERVER: 'https://backend.test' }));
  await writeFile(`${folder}/phone-shell.js`, shellFor('android'));
  // Launch arguments hold for a whole browser, so this test starts one of its own. Without this
  // one, Chromium keeps a page that was opened from a file from reading the files next to it.
  const browser = await playwright.chromium.launch({ ...launchOptions, args: ['--allow-file-access-from-files'] });
  const page = await browser.newPage(phone);
  await page.addInitScript(() => {
    // Replaced before any script of the page runs, so a start that needs `fetch` for one of its
    // files would fail here.
    window.fetch = () => Promise.reject(new TypeError('Web views fetch no files'));
  });
  await page.goto(`${pathToFileURL(folder)}/android.html#/ngx-signin/login/password?locale=de_de`);
  // The German label shows that the `locale` behind the `#` was read as well.
  await expect(page.getByLabel('Passwort', { exact: true })).toBeVisible();
  await browser.close();
  await rm(folder, { recursive: true });
});

test('no file of the app has a name that ad blockers drop', async () => {
  const names = await readdir(build, { recursive: true });
  // Without this, an empty folder would pass the check below.
  expect(names).toContain('index.html');
  // The short words count only when no letter touches them: `ad-1.js` is caught, `loader.js` and
  // `add.js` are not. The longer words are caught anywhere in a path, folders included.
  expect(names.filter((name) => /analytics|banner|partner|sponsor|track|(^|[^a-z])ads?([^a-z]|$)/i.test(name))).toEqual([]);
});

test('the app can be put on a home screen, with its icons', async ({ app, page, request }) => {
  await app.open();
  const manifest = await (await request.get((await page.locator('link[rel=manifest]').getAttribute('href'))!)).json();
  // Shaped like an icon of the manifest, so that one loop checks both kinds.
  const apple = { src: await page.locator('link[rel=apple-touch-icon]').getAttribute('href'), sizes: '180x180' };
  for (const { src, sizes } of [apple, ...manifest.icons]) {
    const png = await (await request.get(src)).body();
    // A PNG file has its width in the four bytes from 16 and its height in the four from 20, the
    // highest byte first. An image of 180 by 180 pixels gives `180x180`, so each entry must name
    // exactly one size.
    expect(`${png.readUInt32BE(16)}x${png.readUInt32BE(20)}`).toBe(sizes);
  }
});

test('pages run the scripts of the libraries in their settings, and no others', async ({ page }) => {
  const server = await startServer({ app: build, settings: { libraries } });
  const pages = await builtPages({ MIVORA_LIBRARIES: libraries });
  await page.route('**/ios.html', (route) => route.fulfill({ body: pages['ios.html'], contentType: 'text/html' }));
  // Both hosts get the same answer, so a script that ends in `error` was stopped by the page and
  // not by the network.
  await page.route(/^https:\/\/(pay|other)\.test/, (route) => route.fulfill({ body: '', contentType: 'text/javascript' }));
  // Runs inside the page. Both outcomes resolve, so a blocked script comes back as the text
  // `error` instead of rejecting.
  const load = (src: string) =>
    new Promise((resolve) =>
      document.head.append(Object.assign(document.createElement('script'), { src, onload: resolve, onerror: resolve })),
    ).then((event) => (event as Event).type);

  for (const path of ['/', '/ios.html']) {
    await page.goto(server.url + path);
    expect(await page.evaluate(load, 'https://pay.test/v3/')).toBe('load');
    expect(await page.evaluate(load, 'https://other.test/v3/')).toBe('error');
  }
  await server.close();
});

test('the app is served with a strict policy and a nonce for each answer', async ({ request }) => {
  const open = async () => {
    const response = await request.get('/');
    const policy = response.headers()['content-security-policy'] ?? '';
    expect(policy).toMatch(/script-src 'self';/);
    // Without a nonce in the policy, both answers would give `none`, and the comparison at the end
    // would fail.
    const nonce = /style-src 'self' 'nonce-([^']+)'/.exec(policy)?.[1] ?? 'none';
    const page = await response.text();
    // The nonce in the header has to be the one in the page of the same answer, or the browser
    // would refuse the styles that carry it.
    expect(page).toContain(`="${nonce}"`);
    expect(page).not.toContain('%NONCE%');
    return nonce;
  };
  expect(await open()).not.toBe(await open());
});
