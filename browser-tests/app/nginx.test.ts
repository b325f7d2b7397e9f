/*
 * Runs a real nginx on the example configuration and checks what it serves, redirects, lets
 * browsers keep and passes on. A fixture makes a release in a temporary folder, adapts the
 * configuration by replacing texts, starts the program and removes everything at the end. The
 * configuration holds two servers: one calls the sample backend, the other a bare TCP server that
 * only records how it is called. All tests of a worker share this site and its folder, so files
 * that one test writes there stay for the next.
 */
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readdirSync } from 'node:fs';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { createServer, type Server, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { release } from '../../scripts/release';
import { settingsOf } from '../../scripts/settings';
import { test as base, expect } from '../fixtures';

const program = '/usr/sbin/nginx';
const types = '/etc/nginx/mime.types';
const build = process.env['APP_FOLDER'] ?? 'dist';

interface Site {
  readonly url: string;
  readonly folder: string;
  /** The same with another backend, which it calls by HTTPS. */
  readonly secure: { readonly url: string; readonly backend: Server };
}

/** The app as docs/nginx.conf serves it, with the sample backend as its backend, on another server. */
const test = base.extend<object, { readonly site: Site }>({
  site: [
    async ({ serverUrl }, use) => {
      // App, configuration, process id and nginx's temporary files all lie under this folder, so
      // deleting it at the end leaves nothing behind.
      const root = await mkdtemp(join(tmpdir(), 'mivora-nginx-'));
      const folder = join(root, 'app');
      const environment = {
        MIVORA_BACKEND_SERVER: serverUrl,
        MIVORA_LIBRARIES: JSON.stringify({ jitsi: { url: `${serverUrl}/sample/video/external_api.js` } }),
        MIVORA_MAP_STYLE: `${serverUrl}/sample/map-style.json`,
      };
      release(build, folder, settingsOf(environment));

      const [port, securePort] = [await freePort(), await freePort()];
      // It accepts connections but speaks no TLS, which is enough to read the first bytes that
      // nginx sends. Its port is known only once it listens, and the configuration needs that
      // port.
      const backend = createServer().listen(0, '127.0.0.1');
      await once(backend, 'listening');
      const example = await readFile('docs/nginx.conf', 'utf8');
      const serverFor = (ownPort: number, backendUrl: string) =>
        example
          .replace('listen 80;', `listen 127.0.0.1:${ownPort};`)
          .replace('listen [::]:80;', '')
          .replace('root /srv/mivora;', `root ${folder};`)
          .replaceAll('# proxy_pass http://localhost:8080', `proxy_pass ${backendUrl}`);
      const servers = [serverFor(port, serverUrl), serverFor(securePort, `https://localhost:${portOf(backend)}`)].join('\n');
      // By default, nginx puts these folders where it was installed to, which an ordinary user
      // often may not write to.
      const paths = ['client_body', 'proxy', 'fastcgi', 'uwsgi', 'scgi'].map((name) => `${name}_temp_path ${root}/${name};`);
      const settings = [`include ${types};`, 'default_type application/octet-stream;', 'access_log off;', ...paths].join('\n');
      // Started by root, nginx lets its workers run as a user with fewer rights, who could not
      // enter the folder, as `mkdtemp` opens it to its owner only. For other users the directive
      // has no effect and is left out.
      const user = process.getuid?.() === 0 ? 'user root;' : '';
      // With `daemon off`, nginx stays the very process that is spawned below, so that `kill`
      // reaches it and its exit can be awaited.
      await writeFile(`${root}/nginx.conf`, `${user} daemon off; pid ${root}/pid; events {} http {\n${settings}\n${servers}\n}`);
      const args = ['-c', `${root}/nginx.conf`, '-e', 'stderr'];
      // With `-t`, nginx only checks the configuration and writes the result to stderr. If the
      // check fails, the expectation shows nginx's own message.
      expect(spawnSync(program, [...args, '-t'], { encoding: 'utf8' }).stderr).toContain('test is successful');

      const nginx = spawn(program, args, { stdio: 'ignore' });
      const url = `http://localhost:${port}`;
      // The process exists before it listens, so the first calls may be refused. `toPass` repeats
      // them until one is answered with 200.
      await expect(async () => expect((await fetch(url)).status).toBe(200)).toPass();
      await use({ url, folder, secure: { url: `http://localhost:${securePort}`, backend } });
      backend.close();
      nginx.kill();
      // `kill` only sends a signal. The folder may go only when nginx has exited, as it can still
      // use files in it until then.
      await new Promise((resolve) => nginx.once('exit', resolve));
      await rm(root, { recursive: true });
    },
    { scope: 'worker' },
  ],
});

test.skip(!existsSync(program) || !existsSync(types), `There is no ${program}: install nginx.`);
test.skip(!existsSync(`${build}/texts`), 'Web servers get production builds, which `npm test` makes.');
test.describe.configure({ mode: 'default' }); // one server for all

/**
 * Listening on port 0 lets the system choose a free port. The number is handed out only after the
 * server has closed, so that nginx can take the port.
 */
function freePort(): Promise<number> {
  return new Promise((resolve) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const port = portOf(server);
      server.close(() => resolve(port));
    });
  });
}

/**
 * Call this only when the server listens. Before that, the address is null, whose `typeof` is
 * 'object' too, and reading the port would throw.
 */
function portOf(server: Server): number {
  const address = server.address();
  return typeof address === 'object' ? address!.port : 0;
}

test('nginx serves the app with its links, a video call and a map', async ({ app, page, site }) => {
  await app.open(`${site.url}/#/ngx-signin/login/password`);
  await page.getByLabel('Email address').fill('anna@sample.test');
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.keyboard.press('Enter');
  await page.waitForURL(/org\//);

  await app.open(`${site.url}/go/post/expo/post6`);
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Four in the morning, in eight seconds');

  await app.open(`${site.url}/#/video-test`);
  await page.getByRole('main').getByRole('button', { name: 'Test call' }).click();
  await expect(page.frameLocator('iframe').getByRole('listitem')).toHaveText([/Anna Wintermoor \(you\)/]);
  await page.getByRole('region', { name: 'Video call' }).getByRole('button', { name: 'Leave' }).click();

  // The promise is made before the map opens, so that a worker which starts at once is not missed.
  const worker = page.waitForEvent('worker');
  await app.open(`${site.url}/#/org/expo/map/site`);
  await page.getByRole('heading', { name: 'Getting here' }).waitFor();
  // An answer from inside the worker shows that it really runs code, not just that the page
  // created it.
  expect(await (await worker).evaluate(() => typeof self)).toBe('object');
});

test('nginx lets visitors in by the links that they get', async ({ app, page, site, request }) => {
  await app.open(`${site.url}/go/visitors`);
  await page.waitForURL(/org\/expo/);

  for (const path of [
    '/join/EXPO?a=b',
    '/link/anna/CHAT/1',
    '/link-auth/anna/1/CHAT/1',
    '/hyperlink/de_de/1',
    '/ext/a/ticket/1',
    '/account.html',
  ]) {
    // Redirects are not followed, so the test sees the redirect itself. `/join/EXPO?a=b` must lead
    // to `/#/join/EXPO?a=b`, with the query kept behind the hash sign.
    const response = await request.get(site.url + path, { maxRedirects: 0 });
    expect([response.status(), response.headers()['location']]).toEqual([302, `/#${path}`]);
  }
});

test('nginx lets browsers keep what never changes, and nothing else', async ({ request, site }) => {
  const open = async (path: string) => {
    const response = await request.get(site.url + path);
    return { headers: response.headers(), text: await response.text() };
  };
  const pages = [await open('/'), await open('/index.html')].map(({ headers, text }) => {
    expect(headers).toMatchObject({ 'cache-control': 'no-store', 'content-security-policy': "frame-ancestors 'self'" });
    const nonce = /'nonce-(\w{32})'/.exec(text)?.[1];
    // The nonce of the policy must also stand in an attribute, or the browser would refuse the
    // element that it is meant for. If no nonce is found, this looks for "undefined" and fails.
    expect(text).toContain(`="${nonce}"`);
    expect(text).not.toContain('%NONCE%');
    return nonce;
  });
  // Two requests must give two nonces. One that was fixed when nginx started would leave a single
  // entry in the set.
  expect(new Set(pages).size).toBe(2);
  for (const path of ['/service-worker.js', '/android.html']) expect((await open(path)).headers['cache-control']).toBe('no-cache');
  // The name carries a hash, so another build can use another name, and browsers may keep this
  // file for good.
  const hashed = readdirSync(site.folder).find((name) => /^main-\w{8}\.js$/.test(name));
  expect((await open(`/${hashed}`)).headers['cache-control']).toContain('immutable');
});

test('nginx sends no files that are still being copied', async ({ request, site }) => {
  for (const name of ['.main.js', 'index.html.new']) {
    // The files really exist, so the 404 comes from the rules for their names and not from their
    // absence.
    await writeFile(join(site.folder, name), 'unfinished');
    expect((await request.get(`${site.url}/${name}`)).status()).toBe(404);
  }
});

test('nginx can pass on what the backend answers, with large files', async ({ request, serverUrl, site }) => {
  // These 2,097,152 characters exceed the 1 MB that nginx accepts as a request body by default, so
  // without a higher limit it would answer 413 itself.
  const large = ' '.repeat(2 ** 21);
  for (const [method, path, text] of [
    ['POST', '/api/v1/auth/info', large],
    ['POST', '/srv-lg/api/v1/org/export/lecture/zip', large],
    ['PUT', '/storage/uploads/unknown'],
    ['POST', '/go/visitors'],
    ['POST', '/join/EXPO'],
    ['GET', '/ext/unknown/login?locale=EN_US'],
    ['GET', '/ical/anna/wrong/mivora.ics'],
  ] as const) {
    const ask = async (server: string) => {
      const response = await request.fetch(server + path, { method, ...(method !== 'GET' && { data: { text } }) });
      // Runs of 13 digits, and dots followed by at least 20 word characters or hyphens, can differ
      // between two answers to the same request. Both become "new", so that only real differences
      // count.
      return [response.status(), (await response.text()).replace(/\d{13}|\.[\w-]{20,}/g, 'new')];
    };
    expect(await ask(site.url), path).toEqual(await ask(serverUrl));
  }
});

test('nginx names the backend that it calls by HTTPS, which can be one of several on a server', async ({ request, site: { secure } }) => {
  // The first bytes of a TLS connection name the wanted server in plain text. Latin-1 turns each
  // byte into one character, so the name can be searched for among binary data. Destroying the
  // socket ends the handshake, which nginx reports as 502.
  const greeting = once(secure.backend, 'connection').then(async ([socket]: Socket[]) => {
    const [data] = (await once(socket!, 'data')) as [Buffer];
    socket!.destroy();
    return data.toString('latin1');
  });
  expect((await request.post(`${secure.url}/api/v1/auth/info`)).status()).toBe(502);
  expect(await greeting).toContain('localhost');
});
