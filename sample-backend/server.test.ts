/*
 * Checks the server around the records: logins and rights, the form of requests, the controls that
 * tests steer it by, the files and headers it sends, and its sample world. Three calls are
 * declared and answered here, at load, so that rights and failures can be tried without a real
 * feature. Many tests use the shared backend of the fixtures. Those that need other options, or
 * the calls declared here, start a server of their own and close it again. The last tests need no
 * request: they build a world or a backend directly, or run the program as a process.
 */
import { spawnSync } from 'node:child_process';
import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { brotliCompressSync } from 'node:zlib';
import { Backend } from './server/backend';
import { overview } from './controls/overview';
import { on } from './server/protocol';
import { startServer } from './server';
import { createWorld } from './world';
import { call } from '../src/core/requests/call';
import { reasonEnum } from '../src/core/requests/reason-enum';
import { authApi } from '../src/core/session/auth.api';
import { organizationApi } from '../src/repositories/organization/organization.api';
import { roomApi } from '../src/repositories/room/room.api';
import { expect, test } from './fixtures';

const whoAmI = call<object, { name: string }>()({
  url: '/api/v1/test/who',
  log: 'Who',
  reasonEnum: reasonEnum('WhoReason'),
  payload: ['name'],
});
const organisersOnly = call()({ url: '/api/v1/test/edit', log: 'Edit', reasonEnum: reasonEnum('EditReason') });
const broken = call()({ url: '/api/v1/test/broken', log: 'Broken', reasonEnum: reasonEnum('BrokenReason') });
// The answer fails with a `SyntaxError`, the same kind of error that a malformed request body
// causes. So the kind alone cannot tell whose fault it is.
on(broken, ['NONE'], () => JSON.parse('{'));
on(whoAmI, ['LOGIN'], (_, { account }) => ({ name: account.name }));
on(organisersOnly, ['ORG_EDIT'], () => ({}));

test('every account logs in; a wrong password or address is refused', async ({ backend }) => {
  for (const name of ['anna', 'ben', 'sam', 'vera', 'olga', 'agnes', 'paula', 'nina'])
    expect(await backend.login(name)).toMatchObject({ success: true, email: `${name}@sample.test` });
  expect(await backend.login('anna', 'other')).toMatchObject({ success: false, reason: 'INVALID_PASSWORD', reasonEnum: 'LoginReason' });
  expect(await backend.login('nobody')).toMatchObject({ success: false, reason: 'NO_ACCOUNT' });
});

test('a call is answered for who may make it, also after a restart', async ({ backend }) => {
  const anna = await backend.login('anna');
  // The token comes from the shared backend but is shown to a server that starts afterwards, so it
  // has to be valid without anything that only the first one remembers.
  const jwt = anna.success ? anna.jwt : '';
  const restarted = await startServer({ password: 'sample-password' });
  try {
    const ask = async (url: string, authorization?: string) => {
      // Spreading undefined adds nothing, so a call without a token has no such header at all.
      const headers = { 'content-type': 'application/json', ...(authorization && { authorization }) };
      return (await fetch(restarted.url + url, { method: 'POST', headers, body: '{}' })).json();
    };
    expect(await ask(whoAmI.url, `Bearer ${jwt}`)).toMatchObject({ success: true, name: 'Anna Wintermoor' });
    // In turn: no header, a token without "Bearer ", a token that has lost its last two
    // characters, and an intact one whose account may not edit an organisation. The last shows
    // that a valid login alone is not enough.
    for (const [url, authorization, reason] of [
      [whoAmI.url, undefined, 'AUTH_MISSING_HEADER'],
      [whoAmI.url, jwt, 'AUTH_INVALID_HEADER'],
      [whoAmI.url, `Bearer ${jwt.slice(0, -2)}`, 'AUTH_INVALID_JWT'],
      [organisersOnly.url, `Bearer ${jwt}`, 'AUTH_INSUFFICIENT_SCOPE'],
    ] as const)
      expect(await ask(url, authorization)).toMatchObject({ success: false, reason });
  } finally {
    // Closes the server even if an expectation fails, as its open port would outlive the test
    // otherwise.
    await restarted.close();
  }
});

test('what is no JSON is a bad request', async ({ request }) => {
  const headers = { 'content-type': 'application/json' };
  // A buffer is sent byte for byte, so the JSON arrives as unfinished as it is here.
  const response = await request.post(authApi.login.url, { headers, data: Buffer.from('{"email":') });
  expect(await response.json()).toMatchObject({ success: false, reason: 'BAD_REQUEST' });
});

test('a request that is not as its call declares is a bad request', async ({ backend, request }) => {
  const headers = await backend.as('olga');
  const login = { email: 'anna@sample.test', password: 'sample-password', hyperlink: null, locale: 'EN_US', timezone: 'Europe/Berlin' };
  // `extra.field` is the path to the first wrong value, with the index in a list: the object in
  // `['a', {}]` gives `request.roomIdList.1`. An undefined `email` is left out of the JSON, so it
  // counts as missing. Nothing is converted: '12' is no number and 'true' no boolean. In the last
  // case nulls pass, and only the absent `color` is named.
  for (const [{ url }, data, field] of [
    [authApi.login, { ...login, email: undefined }, 'request.email'],
    [authApi.login, { ...login, password: null }, 'request.password'],
    [authApi.login, { ...login, hyperlink: 7 }, 'request.hyperlink'],
    [authApi.login, [], 'request'],
    [roomApi.read, { orgId: 'expo', roomIdList: 'a', source: false }, 'request.roomIdList'],
    [roomApi.read, { orgId: 'expo', roomIdList: ['a', {}], source: false }, 'request.roomIdList.1'],
    [roomApi.read, { orgId: 'expo', roomIdList: [], source: 'true' }, 'request.source'],
    [roomApi.update, { orgId: 'expo', roomId: 'a', capacity: '12' }, 'request.capacity'],
    [roomApi.create, { orgId: 'expo', name: {}, pubName: {}, capacity: null, mapUrl: null, geoPt: null, video: null }, 'request.color'],
  ] as const)
    expect(await (await request.post(url, { headers, data })).json()).toMatchObject({ reason: 'BAD_REQUEST', extra: { field } });
});

test('a fault of the sample backend is not taken for a bad request', async ({ request }) => {
  const server = await startServer({}); // the shared one may have started before this file declared the call
  expect((await request.post(server.url + broken.url, { data: {} })).status()).toBe(500);
  await server.close();
});

test('received calls are kept without passwords', async ({ backend }) => {
  await backend.login('anna');
  // An array has to match in length, too, so exactly one login may have been kept.
  expect(await backend.calls(authApi.login)).toMatchObject([{ body: { email: 'anna@sample.test', password: '***' } }]);
});

test('the next calls of a path fail, or wait, as told', async ({ backend, request }) => {
  const path = authApi.login.url;
  const status = async () => (await request.post(path, { data: {} })).status();
  // The calls of an array run one after the other, so these two use up both failures. If one were
  // left, the login below would get a 503 instead of the reason it expects.
  await backend.control('fail', { path, status: 503, times: 2 });
  expect([await status(), await status()]).toEqual([503, 503]);

  // Without `times`, one call is affected: this login fails, and the next one succeeds, only
  // later.
  await backend.control('fail', { path, reason: 'RATE_LIMIT_EXCEEDED' });
  expect(await backend.login('anna')).toMatchObject({ success: false, reason: 'RATE_LIMIT_EXCEEDED' });

  await backend.control('fail', { path, delay: 300 });
  const start = performance.now();
  expect(await backend.login('anna')).toMatchObject({ success: true });
  // One millisecond less than told is allowed, because a timer and `performance.now` need not
  // round alike.
  expect(performance.now() - start).toBeGreaterThanOrEqual(299);
});

test('a record changes, goes, and is back after a reset', async ({ backend }) => {
  // Fields are merged into the record, and null removes it. After that even an empty change is
  // refused, as there is nothing left to change.
  const change = (fields: object | null) => backend.control('change', { kind: 'account', id: 'ben', fields });
  await change({ locale: 'FR_FR' });
  expect(await backend.login('ben')).toMatchObject({ locale: 'FR_FR' });
  await change(null);
  expect(await backend.login('ben')).toMatchObject({ reason: 'NO_ACCOUNT' });
  await expect(change({})).rejects.toThrow('There is no account ben');
  // Brings back the removed account, and with its first locale, not with the one set above.
  await backend.control('reset', {});
  expect(await backend.login('ben')).toMatchObject({ locale: 'DE_DE' });
});

// Playwright wants a destructured object as the first parameter, even if no fixture is used. The
// folder may not exist yet, so it is made first.
test('browsers keep the files of a build for good, and ask again for all others', async ({}, { outputDir }) => {
  await mkdir(outputDir, { recursive: true });
  const server = await startServer({ app: outputDir });
  const cacheControl = async (name: string) => {
    // The file is written while the server runs, so it has to be looked up at the time of the
    // request.
    await writeFile(`${outputDir}/${name}`, '');
    return (await fetch(`${server.url}/${name}`)).headers.get('cache-control');
  };
  // A name with a hash changes with its content, so a copy of it can never be out of date.
  // "favicon.svg" keeps its name, and `no-cache` lets a browser store it but makes it ask before
  // each use.
  expect(await cacheControl('chunk-A1B2C3D4.js')).toContain('immutable');
  expect(await cacheControl('favicon.svg')).toBe('no-cache');
  await server.close();
});

test('a file that the build has compressed is sent so', async ({}, { outputDir }) => {
  await mkdir(outputDir, { recursive: true });
  // The two files differ in content on purpose: `fetch` decompresses the answer, so only the text
  // shows which of them was read.
  await writeFile(`${outputDir}/start-A1B2C3D4.js`, 'as it is');
  await writeFile(`${outputDir}/start-A1B2C3D4.js.br`, brotliCompressSync('compressed'));
  const server = await startServer({ app: outputDir });
  const read = async (encoding: string) => {
    const answer = await fetch(`${server.url}/start-A1B2C3D4.js`, { headers: { 'accept-encoding': encoding } });
    return [await answer.text(), ...['content-encoding', 'content-type', 'cache-control'].map((name) => answer.headers.get(name))];
  };
  const rest = ['application/javascript; charset=utf-8', 'public, max-age=31536000, immutable'];
  // Brotli is taken although gzip is named first. With gzip alone there is no prepared file, so
  // the plain one is compressed when it is sent. The content type is that of the script in both
  // cases, and 31536000 seconds are 365 days.
  expect(await read('gzip, br')).toEqual(['compressed', 'br', ...rest]);
  expect(await read('gzip')).toEqual(['as it is', 'gzip', ...rest]);
  await server.close();
});

test('the page never comes without its policy', async ({}, { outputDir }) => {
  await mkdir(outputDir, { recursive: true });
  // The path is relative, so the tests have to be started in the folder that contains `src`.
  await writeFile(`${outputDir}/index.html`, await readFile('src/index.html'));
  const server = await startServer({ app: outputDir });
  const outcome = async (path: string) => {
    const { ok, headers } = await fetch(server.url + path);
    return ok ? headers.has('content-security-policy') : 'refused';
  };
  // The first three are spellings of the same page, one of them percent-encoded, and each has to
  // carry the policy. The double slash gets no page at all, so there is nothing that would need
  // one.
  expect(await Promise.all(['/', '/index.html', '/%69ndex.html', '//index.html'].map(outcome))).toEqual([true, true, true, 'refused']);
  await server.close();
});

test('other sites reach neither the server nor its controls', async ({ request }) => {
  // The first request has a foreign host, the second a foreign origin. Either is enough for a
  // refusal.
  expect((await request.get('/sample/outbox', { headers: { host: 'evil.example' } })).status()).toBe(403);
  expect((await request.post('/sample/reset', { headers: { origin: 'https://evil.example' } })).status()).toBe(403);
});

test('an app on another port can have the server as its backend, and other sites cannot', async ({ backend, request }, { outputDir }) => {
  const isOpenTo = async (origin: string) => {
    const answer = await request.fetch(authApi.login.url, { method: 'OPTIONS', headers: { origin } });
    return answer.headers()['access-control-allow-origin'] === '*';
  };
  // The port does not matter for localhost, but the host does.
  expect([await isOpenTo('http://localhost:4301'), await isOpenTo('https://evil.example')]).toEqual([true, false]);
  const headers = { ...(await backend.as('olga')), origin: 'http://localhost:4301' };
  const events = await backend.post(organizationApi.read, { orgIdList: ['expo'], locale: 'EN_US', source: false }, headers);
  // The address has to be absolute here. An app on another port would look for a relative one on
  // its own server.
  const picture = expect.stringMatching(/^http:\/\/localhost:\d+\/sample\//);
  expect(events).toMatchObject({ organizationById: { expo: { model: { logo: picture } } } });

  await mkdir(outputDir, { recursive: true });
  await writeFile(`${outputDir}/index.html`, await readFile('src/index.html'));
  const server = await startServer({ app: outputDir, settings: { 'backend-server': 'http://localhost:4300/' } });
  // Split into directives, the policy has to contain this one word for word. The setting ends with
  // a slash, and the directive has the address without it.
  const policy = (await fetch(server.url)).headers.get('content-security-policy')?.split('; ');
  expect(policy).toContain("connect-src 'self' https: wss: http://localhost:4300");
  await server.close();
});

test('pages behind a web server with HTTPS get addresses on it, and may use the controls', async ({ backend, request, serverUrl }) => {
  // The web server in front ends the encryption, so the browser names an HTTPS origin while this
  // server is reached by HTTP. Host and port are the same, so it counts as the same site:
  // addresses come without a host, and the control answers 200 where a foreign origin gets 403.
  const origin = serverUrl.replace('http:', 'https:');
  const headers = { ...(await backend.as('olga')), origin };
  const events = await backend.post(organizationApi.read, { orgIdList: ['expo'], locale: 'EN_US', source: false }, headers);
  expect(events).toMatchObject({ organizationById: { expo: { model: { logo: expect.stringMatching(/^\/sample\//) } } } });
  expect((await request.post('/sample/stream', { headers: { origin }, data: { delay: 0 } })).status()).toBe(200);
});

test('the overview shows e-mails as text', () => {
  const backend = new Backend(() => createWorld('small'));
  // The text must not become an element, and the quote in the link must not end the `href`. Both
  // come out as numbered entities, such as `&#60;` for "<".
  backend.outbox.push({ to: 'anna@sample.test', subject: 'Hello', text: '<script>alert(1)</script>', link: 'http://localhost/"><b>' });
  expect(overview(backend)).toContain('&#60;script&#62;alert(1)');
  expect(overview(backend)).toContain('href="http://localhost/&#34;&#62;&#60;b&#62;"');
});

test('a large world has the promised size and no name twice', () => {
  const { person, session, exhibitor } = createWorld('large');
  const people = [...person.values()].filter(({ orgId }) => orgId === 'expo');
  // Sessions are counted only if their id begins with "session", so other entries of the event do
  // not disturb the number.
  const sessions = [...session.values()].filter(({ id, orgId }) => orgId === 'expo' && id.startsWith('session'));
  const exhibitors = [...exhibitor.values()].filter(({ orgId }) => orgId === 'expo');
  expect([people.length, sessions.length, exhibitors.length]).toEqual([10_000, 2_000, 1_000]);
  // A set drops duplicates, so it is as large as the list only if no full name occurs twice.
  expect(new Set(people.map(({ firstName, lastName }) => `${firstName} ${lastName}`)).size).toBe(10_000);
  expect(new Set(sessions.map(({ nameSource }) => nameSource?.EN_US)).size).toBe(2_000);
  expect(new Set(exhibitors.map(({ nameSource }) => nameSource?.EN_US)).size).toBe(1_000);
});

test('who chooses a port that is taken is told so, and gets the terminal back', ({ serverUrl }) => {
  const env = { ...process.env, PORT: new URL(serverUrl).port, APP_FOLDER: '' };
  // `spawnSync` blocks this process, so the test's own time limit cannot fire meanwhile, and the
  // child has one of ten minutes. A child stopped by it has the status null, not 1, so a program
  // that hangs fails the test.
  const { status, stderr } = spawnSync('node', ['--import', 'tsx', 'sample-backend/main.ts'], { env, encoding: 'utf8', timeout: 600_000 });
  expect(stderr).toContain('is taken');
  expect(status).toBe(1);
});
