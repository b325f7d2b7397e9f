// npm run bench     prints what a browser loads until a screen can be used, and how long that takes; fails nothing
import { spawnSync } from 'node:child_process';
import { buildApp, installChromium, installPackages } from './steps.mjs';

/** `ready` selects what a user needs to go on; `account` is logged in. */
const screens = [
  { name: 'Logged-out start screen', address: '/', ready: 'main button, main a', aim: 250 },
  { name: 'Event', address: '/#/org/expo/home', account: 'anna', ready: 'main h1', aim: 450 },
];

await installPackages();
const { CHROMIUM_PATH } = await installChromium();
const app = await buildApp('production');

const { chromium } = await import('@playwright/test');
const { tsImport } = await import('tsx/esm/api');
const { startServer } = await tsImport('../sample-backend/server.ts', import.meta.url);
const { SESSION_STORAGE_KEY } = await tsImport('../src/core/session/claims.api.ts', import.meta.url);
const server = await startServer({ app });
const browser = await chromium.launch({ executablePath: CHROMIUM_PATH });

for (const { name, address, account, ready, aim } of screens) {
  const visits = [];
  for (let i = 0; i < 5; i++) visits.push(await visit(address, ready, account));
  const [bytes, time] = ['bytes', 'time'].map((figure) => median(visits.map((it) => it[figure])));
  console.log(`${name}: ${Math.round(bytes / 1000)} kB compressed (aim: under ${aim}), ${Math.round(time)} ms`);
}
await browser.close();
await server.close();

const { stdout } = spawnSync('npx', ['ng', 'test', '--no-watch', '--include', 'src/core/store/entity-store.bench.ts'], {
  encoding: 'utf8',
});
console.log(stdout.match(/Store of .*/g)?.join('\n') ?? stdout);

/** Opens an address with an empty cache. */
async function visit(address, ready, account) {
  const context = await browser.newContext({ baseURL: server.url });
  if (account) {
    const data = { email: `${account}@sample.test`, password: 'sample-password' };
    const session = await (await context.request.post('/api/v1/auth/login', { data })).json();
    await context.addInitScript(([key, text]) => localStorage.setItem(key, text), [SESSION_STORAGE_KEY, JSON.stringify(session)]);
  }
  const page = await context.newPage();
  const network = await context.newCDPSession(page);
  let bytes = 0;
  network.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength));
  await network.send('Network.enable');
  const start = performance.now();
  await page.goto(address, { waitUntil: 'commit' });
  await page.locator(ready).first().waitFor();
  const figures = { bytes, time: performance.now() - start };
  await context.close();
  return figures;
}

function median(numbers) {
  return numbers.sort((a, b) => a - b)[Math.floor(numbers.length / 2)];
}
