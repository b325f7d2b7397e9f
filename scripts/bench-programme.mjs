// The part of `npm run bench` that uses the programme as a participant would. Playwright queries elements on the page's main thread, so no
// element is queried during a measurement.

/** Many hits, few hits, and two words. Each must be in a title among the first rows, because the bench waits for its mark. */
const queries = ['cargo', 'e', 'quiet lorry', 'tampere', 'bread', 'lessons'];

const grid = 'kiv-virtual-table-lib-container';

/** Returns the worst times in milliseconds, for a page that is opening the programme. */
export async function measureProgramme(page) {
  await loadAll(page);
  const block = await longestBlock(page, () => scrollDown(page));
  const { y } = await page.getByRole('region', { name: 'Sessions' }).boundingBox();
  if (y > -100_000) throw new Error('The programme did not scroll.');

  const field = page.getByRole('searchbox');
  if (!(await field.isVisible())) await page.getByRole('button', { name: 'Search', exact: true }).click();
  const searches = [];
  for (const query of queries) searches.push(await search(page, field, query));
  return { scroll: block, search: Math.max(...searches) };
}

async function loadAll(page) {
  await page.getByRole('button', { name: 'All', exact: true }).click();
  await page.getByText(/\d{4} sessions/).waitFor({ state: 'attached' }); // all pages of the list are loaded
  await page.waitForTimeout(1000);
}

/**
 * Switches from the list, which has all sessions, to the grid. Returns the milliseconds until all sessions in view are painted, and the longest
 * block while scrolling both ways.
 */
export async function measureGrid(page) {
  const choose = (display) => page.getByRole('radio', { name: display }).click();
  await loadAll(page);
  await choose('Grid View'); // loads its code
  await page.locator(grid).waitFor();
  await page.waitForTimeout(1000);
  await choose('List View');
  await loadAll(page);

  const watch = await page.evaluateHandle((grid) => {
    const time = async () => {
      const { timeStamp } = await new Promise((resolve) => addEventListener('click', resolve, { once: true, capture: true }));
      let [count, changed] = [0, timeStamp];
      while (!count || performance.now() - changed < 500) {
        if (performance.now() - timeStamp > 10_000) throw new Error('The grid did not show.');
        await new Promise(requestAnimationFrame);
        await new Promise((resolve) => setTimeout(resolve)); // after the frame
        const now = document.querySelectorAll(`${grid} .overlay`).length;
        if (now !== count) [count, changed] = [now, performance.now()];
      }
      return changed - timeStamp;
    };
    return { time: time() };
  }, grid);
  await choose('Grid View');
  const shown = await watch.evaluate(({ time }) => time);

  const { width, height } = page.viewportSize();
  await page.mouse.move(width / 2, height / 2);
  const block = await longestBlock(page, async () => {
    for (const isSideways of [false, true])
      await scroll(page, [...Array(40).fill(150), ...Array(5).fill(-2000), ...Array(5).fill(2000)], isSideways);
  });
  const { scrollTop, scrollLeft } = await page.locator(grid).evaluate(({ scrollTop, scrollLeft }) => ({ scrollTop, scrollLeft }));
  if (!scrollTop || !scrollLeft) throw new Error('The grid did not scroll both ways.');
  return { shown, scroll: block };
}

/** Scrolls with the wheel, and then jumps as the scroll bar does, which renders every row anew. */
async function scrollDown(page) {
  const { width, height } = page.viewportSize();
  await page.mouse.move(width / 2, height / 2);
  await scroll(page, [...Array(80).fill(150), ...Array(15).fill(10_000)]);
}

/** Turns the wheel by so many pixels at a time, with a longer pause after a jump. */
export async function scroll(page, steps, isSideways = false) {
  for (const pixels of steps) {
    await (isSideways ? page.mouse.wheel(pixels, 0) : page.mouse.wheel(0, pixels));
    await page.waitForTimeout(Math.abs(pixels) > 1000 ? 200 : 30);
  }
}

/** Counts what the answers at a path bring, from now on. An answer that comes while the page closes counts for nothing. */
export function countRecords(page, path, recordsOf) {
  const loaded = { count: 0 };
  page.on('response', async (response) => {
    if (!response.url().endsWith(path)) return;
    const answer = await response.json().catch(() => undefined);
    if (answer) loaded.count += recordsOf(answer).length;
  });
  return loaded;
}

/**
 * The longest task of the page's main thread, whatever it does: scripts, layout, painting, collecting garbage. In processor time, so that other
 * programs on the machine do not count.
 */
export async function longestBlock(page, action) {
  const browser = page.context().browser();
  // Without a category that is on by default, all of these are recorded, which makes tasks several times as long.
  await browser.startTracing(page, { categories: ['devtools.timeline', 'disabled-by-default-devtools.timeline'] });
  await action();
  const traceEvents = [...eventsOf(await browser.stopTracing())];
  const thread = ({ pid, tid }) => `${pid}/${tid}`;
  const mainThreads = new Set(traceEvents.filter(({ args }) => args?.name === 'CrRendererMain').map(thread));
  const tasks = traceEvents.filter((event) => event.name === 'RunTask' && event.tdur && mainThreads.has(thread(event)));
  if (!tasks.length) throw new Error('The trace holds no tasks.');
  return tasks.reduce((longest, { tdur }) => Math.max(longest, tdur), 0) / 1000;
}

/** The events of a trace that tell of tasks and threads. A long trace is too large for one string; each line of it holds one event. */
function* eventsOf(trace) {
  for (let start = 0, end; start < trace.length; start = end + 1) {
    end = trace.indexOf(10, start);
    if (end < 0) end = trace.length;
    const line = trace.toString('utf8', start, end);
    if (/"(RunTask|CrRendererMain)"/.test(line)) yield JSON.parse(line.slice(line.indexOf('{"args'), line.lastIndexOf('}') + 1));
  }
}

/** From the field's input to the end of the first frame in which a session has the word marked. */
async function search(page, field, query) {
  await field.fill('');
  await page.waitForTimeout(1500); // after a pause, the field applies a text without delay
  const watch = await field.evaluateHandle((input, word) => {
    const isShown = () => document.querySelector('[role=article] mark')?.textContent.toLowerCase() === word;
    const time = async () => {
      const { timeStamp } = await new Promise((resolve) => input.addEventListener('input', resolve, { once: true }));
      do {
        if (performance.now() - timeStamp > 10_000) throw new Error(`Nothing was found for "${word}".`);
        await new Promise(requestAnimationFrame);
      } while (!isShown());
      await new Promise((resolve) => setTimeout(resolve));
      return performance.now() - timeStamp;
    };
    return { time: time() };
  }, query.split(' ')[0]);
  await page.keyboard.insertText(query);
  return watch.evaluate(({ time }) => time);
}
