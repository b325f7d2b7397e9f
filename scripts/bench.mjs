// npm run bench     prints what a browser loads until a screen can be used, how long that takes, and how long lists do; fails nothing
//                   `npm run bench -- start` measures only one part: start, programme, people, exhibitors, map, marks, chats, table or store
//                   BENCH_REQUESTS=1 lists the requests of the start
import { spawnSync } from 'node:child_process';
import { measureAnnouncement, measureChat, measureInbox } from './bench-chat.mjs';
import { measureMap } from './bench-map.mjs';
import { measureMarkFilter, measureMarkForm } from './bench-marks.mjs';
import { exhibitors, measureDirectory, people } from './bench-people.mjs';
import { measureGrid, measureProgramme } from './bench-programme.mjs';
import { measureStart } from './bench-start.mjs';
import { measureTable } from './bench-table.mjs';
import { buildApp, installChromium, installPackages } from './steps.mjs';

const devices = [
  { device: 'desktop', address: '/#/org/expo/program/list', viewport: { width: 1440, height: 900 } },
  { device: 'phone', address: '/#/m/org/expo/program/list', viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true },
];

/** In the large world, the chat with the most messages. */
const LONGEST_CHAT = 'PAIR-anna-person0';

await installPackages();
const { CHROMIUM_PATH } = await installChromium();
const app = await buildApp('production');

const { chromium } = await import('@playwright/test');
const { tsImport } = await import('tsx/esm/api');
const { startServer } = await tsImport('../sample-backend/server/server.ts', import.meta.url);
const { SESSION_STORAGE_KEY } = await tsImport('../src/core/session/claims.api.ts', import.meta.url);
const browser = await chromium.launch({ executablePath: CHROMIUM_PATH });

const parts = {
  start: benchStart,
  programme: benchProgramme,
  people: () => benchDirectory(people, 'Directory of 10,000 participants'),
  exhibitors: () => benchDirectory(exhibitors, 'Directory of 1,000 exhibitors and sponsors'),
  map: benchMap,
  marks: benchMarks,
  chats: benchChats,
  table: benchTable,
  store: benchStore,
};
const [only] = process.argv.slice(2);
for (const [name, bench] of Object.entries(parts)) if (!only || only === name) await bench();
await browser.close();

async function benchStart() {
  const server = await startServer({ app });
  const languages = [
    { language: 'English', locale: 'EN_US', account: 'anna' },
    { language: 'German', locale: 'DE_DE', account: 'ben' },
  ];
  for (const { language, locale, account } of languages)
    for (const { device, address, ...options } of devices) {
      const measure = (stored, screen) =>
        measureStart(server.url, (baseURL) => openPage({ baseURL, ...options }, { 'Mivora-locale': locale, ...stored }), screen);

      const start = await measure({}, { address: '/', ready: 'main button', isWhole: true });
      console.log(`Logged-out start on a ${device}, in ${language} (${Math.round(start.time)} ms):`);
      report('compressed', start.kB, 'kB', 'under', 222);
      report('in', start.requests, 'requests', 'under', 15);

      const list = await measure(await sessionOf(server, account), { address, ready: '[role=article]' });
      console.log(
        `Until the programme's list shows on a ${device}, in ${language} (${Math.round(list.time)} ms, ${list.requests} requests):`,
      );
      report('compressed', list.kB, 'kB', 'under', 410);
      report('in series', list.roundTrips, 'round trips', 'at most', 6);
    }
  await server.close();
}

async function benchProgramme() {
  const large = await startServer({ app, size: 'large' });
  for (const { device, address, ...options } of devices) {
    const measure = async (part) => {
      const page = await openPage({ baseURL: large.url, ...options }, await sessionOf(large, 'anna'));
      await page.goto(address);
      const figures = await part(page);
      await page.context().close();
      return figures;
    };
    const [list, grid] = [await measure(measureProgramme), await measure(measureGrid)];
    console.log(`Programme of 2,000 sessions on a ${device}:`);
    report('slowest search', list.search, 'ms', 'under', 100);
    report('longest block while scrolling', list.scroll, 'ms', 'under', 50);
    report('the grid shows after', grid.shown, 'ms', 'under', 150);
    report('longest block while scrolling the grid both ways', grid.scroll, 'ms', 'under', 50);
  }
  await large.close();
}

async function benchDirectory(directory, title) {
  const large = await startServer({ app, size: 'large' });
  for (const { device, address, ...options } of devices) {
    const page = await openPage({ baseURL: large.url, ...options }, await sessionOf(large, 'anna'));
    const { shown, scroll, heap } = await measureDirectory(page, address.replace(/\/program\/.*/, ''), directory);
    console.log(`${title} on a ${device}:`);
    report('slowest from the answer to the cards', shown, 'ms', 'under', 100);
    report(`longest block while scrolling through ${directory.count}`, scroll, 'ms', 'under', 50);
    report('heap after that', heap, 'MB', 'under', 150);
    await page.context().close();
  }
  await large.close();
}

async function benchMap() {
  const large = await startServer({ app, size: 'large' });
  for (const { device, address, ...options } of devices) {
    const page = await openPage({ baseURL: large.url, ...options }, await sessionOf(large, 'anna'));
    const { shown, block } = await measureMap(page, address.replace(/\/program\/.*/, ''));
    console.log(`Plan with 1,000 booths on a ${device}:`);
    report('shows all of them after', shown, 'ms', 'under', 2000);
    report('longest block while panning and zooming', block, 'ms', 'under', 50);
    await page.context().close();
  }
  await large.close();
}

async function benchMarks() {
  const large = await startServer({ app, size: 'large' });
  const [participant, organiser] = [await sessionOf(large, 'anna'), await sessionOf(large, 'olga')];
  for (const { device, address, ...options } of devices) {
    const places = [
      ['filters', participant, address.replace(/program\/.*/, 'products/innovations'), measureMarkFilter],
      ['form of a product', organiser, '/#/ngx-debug/widgets', measureMarkForm],
    ];
    for (const [place, session, address, measure] of places) {
      const page = await openPage({ baseURL: large.url, ...options }, session);
      await page.goto(address);
      const { open, search } = await measure(page);
      console.log(`Tree of 3,000 marks in the ${place} on a ${device}:`);
      report('opens in', open, 'ms', 'under', 100);
      report('slowest search', search, 'ms', 'under', 100);
      await page.context().close();
    }
  }
  await large.close();
}

async function benchChats() {
  const large = await startServer({ app, size: 'large' });
  const session = await sessionOf(large, 'anna');
  for (const { device, address, ...options } of devices) {
    const inbox = address.replace(/org\/.*/, 'inbox');
    const open = async (screen, measure) => {
      const page = await openPage({ baseURL: large.url, ...options }, session);
      await page.goto(`${inbox}/${screen}`);
      const figures = await measure(page);
      await page.context().close();
      return figures;
    };
    const scroll = await open('list', measureInbox);
    const { block, few, many } = await open(`chat/${LONGEST_CHAT}`, measureChat);
    console.log(`1,000 chats on a ${device}, one of 5,000 messages:`);
    report('longest block while scrolling the chats', scroll, 'ms', 'under', 50);
    report('longest block while scrolling the messages', block, 'ms', 'under', 50);
    for (const { count, time } of [few, many]) report(`a sent text shows, with ${count} messages loaded, after`, time, 'ms', 'under', 50);
  }
  const [{ viewport }] = devices;
  const page = await openPage({ baseURL: large.url, viewport }, await sessionOf(large, 'olga'));
  await page.goto('/#/org/expo/admin/announce');
  console.log('Announcement to 10,000 participants:');
  report('longest block of its sender', await measureAnnouncement(page), 'ms', 'under', 100);
  await large.close();
}

async function benchTable() {
  const server = await startServer({ app });
  const [{ viewport }] = devices;
  const page = await openPage({ baseURL: server.url, viewport }, await sessionOf(server, 'olga'));
  await page.goto('/#/ngx-debug/widgets?section=Tables+of+the+console');
  const { draw, sort, filter } = await measureTable(page);
  console.log('Table of the console with 2,000 rows in memory:');
  report('slowest sorting', sort, 'ms', 'under', 100);
  report('slowest filtering', filter, 'ms', 'under', 100);
  report('slowest page of 50', draw, 'ms', 'under', 100);
  await page.context().close();
  await server.close();
}

function benchStore() {
  const { stdout } = spawnSync('npx', ['ng', 'test', '--no-watch', '--include', 'src/core/store/entity-store.bench.ts'], {
    encoding: 'utf8',
  });
  console.log(stdout.match(/Store of .*/g)?.join('\n') ?? stdout);
}

function report(what, figure, unit, bound, aim) {
  const isMet = bound === 'under' ? figure < aim : figure <= aim;
  console.log(`  ${what} ${Math.round(figure)} ${unit} (aim: ${bound} ${aim}, ${isMet ? 'met' : 'NOT MET'})`);
}

/** What the local storage holds after a login. */
async function sessionOf(server, account) {
  const body = JSON.stringify({
    email: `${account}@sample.test`,
    password: 'sample-password',
    hyperlink: null,
    locale: 'EN_US',
    timezone: 'Europe/Berlin',
  });
  const answer = await fetch(`${server.url}/api/v1/auth/login`, { method: 'POST', headers: { 'content-type': 'application/json' }, body });
  return { [SESSION_STORAGE_KEY]: await answer.text() };
}

/** Opens a page in a browser with an empty cache, and with these entries in its local storage. */
async function openPage(options, stored) {
  const context = await browser.newContext(options);
  await context.addInitScript((entries) => Object.assign(localStorage, entries), stored);
  return context.newPage();
}
