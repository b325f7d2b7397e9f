// npm run bench     prints what a browser loads until a screen can be used, and how long that takes; fails nothing
import { buildApp, installChromium, installPackages } from './steps.mjs';

/** `ready` selects what a user needs to go on. */
const screens = [{ name: 'Logged-out start screen', address: '/', ready: 'main button, main a', aim: 250 }];

await installPackages();
const { CHROMIUM_PATH } = await installChromium();
const app = await buildApp('production');

const { chromium } = await import('@playwright/test');
const { tsImport } = await import('tsx/esm/api');
const { startServer } = await tsImport('../sample-backend/server.ts', import.meta.url);
const server = await startServer({ app });
const browser = await chromium.launch({ executablePath: CHROMIUM_PATH });

for (const { name, address, ready, aim } of screens) {
  const visits = [];
  for (let i = 0; i < 5; i++) visits.push(await visit(address, ready));
  const [bytes, time] = ['bytes', 'time'].map((figure) => median(visits.map((it) => it[figure])));
  console.log(`${name}: ${Math.round(bytes / 1000)} kB compressed (aim: under ${aim}), ${Math.round(time)} ms`);
}
await browser.close();
await server.close();

/** Opens an address with an empty cache. */
async function visit(address, ready) {
  const context = await browser.newContext({ baseURL: server.url });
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
