// The part of `npm run bench` that looks for people and exhibitors as a participant would. As in bench-programme.mjs, no element is queried by
// Playwright during a measurement.
import { countRecords, longestBlock, scroll } from './bench-programme.mjs';

/**
 * The directories. `screen`: their address in an event. `list` and `search`: the paths that answer without and with a text. `count`: how many
 * records are scrolled through. `queries`: words that all cards show which are found by them. `drawings`: pictures that the sample draws, each
 * with a font of its own, where exhibitors upload photos.
 */
export const people = {
  screen: 'participants/list/participants',
  list: '/org/profile/list',
  search: '/org/profile/search',
  records: 'profiles',
  count: 2000,
  queries: ['quistorp', 'tessavo', 'ida', 'halvoro', 'winterberg'],
};
export const exhibitors = {
  screen: 'vendor/exibitors',
  list: '/v2/vendor/search',
  search: '/v2/vendor/search',
  records: 'results',
  count: 700, // most of the others are sponsors
  queries: ['lanternway', 'tessavo', 'pinegrid', 'halvoro', 'norrvik'],
  drawings: /company\.svg$/,
};

/** What exhibitors upload, in place of the `drawings`. */
export const photo = 'sample-backend/world/media/photos/small/hall.jpg';

/**
 * Opens a directory in the running app. Returns the worst time in milliseconds from an answer of the backend to the cards, the longest
 * block while many records load and scroll by, and the megabytes that the page's objects take afterwards.
 */
export async function measureDirectory(page, event, { screen, list, search, records, count, queries, drawings }) {
  const loaded = countRecords(page, list, (answer) => answer[records]);
  if (drawings) await page.route(drawings, (route) => route.fulfill({ path: photo }));
  await page.addInitScript(watchCards);
  await page.goto(`${event}/home`);
  await page.waitForTimeout(5000);
  const times = [await timeOf(page, list, '', () => page.evaluate((url) => location.assign(url), `${event}/${screen}`))];
  await page.waitForTimeout(2000);

  const { width, height } = page.viewportSize();
  await page.mouse.move(width / 2, height / 2);
  const block = await longestBlock(page, async () => {
    await scroll(page, Array(80).fill(150));
    for (let i = 0; i < 400 && loaded.count < count; i++) await scroll(page, [2500]);
  });
  if (loaded.count < count) throw new Error(`Only ${loaded.count} records were loaded.`);
  const heap = await heapSize(page);

  const field = page.getByRole('combobox', { name: 'Search by name' });
  if (!(await field.isVisible())) await page.getByRole('button', { name: 'Search', exact: true }).click();
  for (const query of queries) {
    await field.fill('');
    await page.waitForTimeout(1500);
    times.push(await timeOf(page, search, query, () => page.keyboard.insertText(query)));
  }
  return { shown: Math.max(...times), scroll: block, heap };
}

async function timeOf(page, path, word, act) {
  const watch = await page.evaluateHandle(([path, word]) => ({ time: globalThis.cardsShow(path, word) }), [path, word]);
  await act();
  return watch.evaluate(({ time }) => time);
}

/** Runs in the page. Offers the time from the next answer at a path to the end of the first frame in which all cards have the word. */
function watchCards() {
  performance.setResourceTimingBufferSize(100_000);
  globalThis.cardsShow = async (path, word) => {
    const start = performance.now();
    const answered = () => performance.getEntriesByType('resource').findLast((it) => it.name.endsWith(path) && it.startTime >= start);
    const areShown = () => {
      const cards = [...document.querySelectorAll('mv-directory-list .row > .row > *')];
      return cards.length > 0 && cards.every((card) => card.textContent.toLowerCase().includes(word));
    };
    do {
      if (performance.now() - start > 30_000) throw new Error(`No cards show for "${word}".`);
      await new Promise(requestAnimationFrame);
    } while (!answered() || !areShown());
    await new Promise((resolve) => setTimeout(resolve));
    return performance.now() - answered().responseEnd;
  };
}

async function heapSize(page) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devTools.send('Runtime.getHeapUsage');
  return usedSize / 1_000_000;
}
