// npm run bench     prints what a browser loads until a screen can be used, how long that takes, and how long lists do; fails nothing
import { spawnSync } from 'node:child_process';
import { measureProgramme } from './bench-programme.mjs';
import { buildApp, installChromium, installPackages } from './steps.mjs';

/** `ready` selects what a user needs to go on; `account` is logged in. */
const screens = [
  { name: 'Logged-out start screen', address: '/', ready: 'main button, main a', aim: 250 },
  { name: 'Event', address: '/#/org/expo/home', account: 'anna', ready: 'main h1', aim: 450 },
];
const devices = [
  { device: 'desktop', address: '/#/org/expo/program/list', viewport: { width: 1440, height: 900 } },
  { device: 'phone', address: '/#/m/org/expo/program/list', viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true },
];

await installPackages();
const { CHROMIUM_PATH } = await installChromium();
const app = await buildApp('production');

const { chromium } = await import('@playwright/test');
const { tsImport } = await import('tsx/esm/api');
const { startServer } = await tsImport('../sample-backend/server/server.ts', import.meta.url);
const { SESSION_STORAGE_KEY } = await tsImport('../src/core/session/claims.api.ts', import.meta.url);
const server = await startServer({ app });
const browser = await chromium.launch({ executablePath: CHROMIUM_PATH });

for (const { name, address, account, ready, aim } of screens) {
  const visits = [];
  for (let i = 0; i < 5; i++) visits.push(await visit(address, ready, account));
  const [bytes, time] = ['bytes', 'time'].map((figure) => median(visits.map((it) => it[figure])));
  console.log(`${name}: ${Math.round(bytes / 1000)} kB compressed (aim: under ${aim}), ${Math.round(time)} ms`);
}
await server.close();

const large = await startServer({ app, size: 'large' });
for (const { device, address, ...options } of devices) {
  const page = await openPage({ baseURL: large.url, ...options }, 'anna');
  await page.goto(address);
  const { search, scroll } = await measureProgramme(page);
  console.log(`Programme of 2,000 sessions on a ${device}:`);
  console.log(`  slowest search ${Math.round(search)} ms (aim: under 100)`);
  console.log(`  longest block while scrolling ${Math.round(scroll)} ms (aim: under 50)`);
  await page.context().close();
}
await large.close();
await browser.close();

const { stdout } = spawnSync('npx', ['ng', 'test', '--no-watch', '--include', 'src/core/store/entity-store.bench.ts'], {
  encoding: 'utf8',
});
console.log(stdout.match(/Store of .*/g)?.join('\n') ?? stdout);

/** In a browser with an empty cache. */
async function openPage(options, account) {
  const context = await browser.newContext(options);
  if (account) {
    const data = { email: `${account}@sample.test`, password: 'sample-password' };
    const session = await (await context.request.post('/api/v1/auth/login', { data })).json();
    await context.addInitScript(([key, text]) => localStorage.setItem(key, text), [SESSION_STORAGE_KEY, JSON.stringify(session)]);
  }
  return context.newPage();
}

async function visit(address, ready, account) {
  const page = await openPage({ baseURL: server.url }, account);
  const context = page.context();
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
