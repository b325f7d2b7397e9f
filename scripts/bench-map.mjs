// The part of `npm run bench` that looks at the plan of the event as a participant would. As in bench-programme.mjs, no element is queried by
// Playwright during a measurement.
import { exhibitors, photo } from './bench-people.mjs';
import { longestBlock } from './bench-programme.mjs';

const plan = 'ground';
/** In the large world, the plan has some more than this. */
const BOOTHS = 950;

/**
 * Opens the plan in the running app. Returns the milliseconds until it shows, from the choice of the map to the end of the first frame with all
 * booths, and the longest block while the user pans and zooms.
 */
export async function measureMap(page, event) {
  await page.route(exhibitors.drawings, (route) => route.fulfill({ path: photo }));
  await page.addInitScript(countShapes);
  await page.goto(`${event}/home`);
  await page.waitForTimeout(5000);
  const shown = await page.evaluate(
    ([address, count]) => {
      location.assign(address);
      return globalThis.shapesShow(count);
    },
    [`${event}/map/${plan}`, BOOTHS],
  );
  await page.waitForTimeout(5000); // the logos follow

  const { width, height } = page.viewportSize();
  const [x, y] = [width / 2, height / 2];
  const drawn = () => page.evaluate(() => globalThis.closedShapes);
  const before = await drawn();
  await page.mouse.move(x, y);
  const block = await longestBlock(page, async () => {
    for (const turns of [-12, 6, -6, 12]) {
      for (let i = 0; i < Math.abs(turns); i++) {
        await page.mouse.wheel(0, Math.sign(turns) * 100);
        await page.waitForTimeout(40);
      }
      await page.waitForTimeout(400);
      await pan(page, x, y);
    }
  });
  if ((await drawn()) < before + 10 * BOOTHS) throw new Error('The map did not move.');
  return { shown, block };
}

/** Drags the map there and back. */
async function pan(page, x, y) {
  await page.mouse.down();
  for (const to of [-300, 300, 0]) await page.mouse.move(x + to / 2, y + to / 2, { steps: 20 });
  await page.mouse.up();
  await page.waitForTimeout(400);
}

/** Runs in the page. Counts the shapes that are closed on canvases, and offers the time until one frame has so many. */
function countShapes() {
  globalThis.closedShapes = 0;
  const { closePath } = CanvasRenderingContext2D.prototype;
  CanvasRenderingContext2D.prototype.closePath = function () {
    globalThis.closedShapes++;
    closePath.call(this);
  };
  globalThis.shapesShow = async (count) => {
    const start = performance.now();
    let before;
    do {
      if (performance.now() - start > 60_000) throw new Error('The plan does not show all booths.');
      before = globalThis.closedShapes;
      await new Promise(requestAnimationFrame);
      await new Promise((resolve) => setTimeout(resolve));
    } while (globalThis.closedShapes - before < count);
    return performance.now() - start;
  };
}
