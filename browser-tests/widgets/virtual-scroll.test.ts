/*
 * Tests of a list that renders only some of its 5,000 rows: its speed, its position after jumps,
 * and its use by keyboard. `openList` returns the helpers that the tests share. `place` tells
 * which row is at the top and how far it is shifted, and `scroll` moves the list and measures the
 * work this caused. Both are bound to the page as it was opened, so they have to be fetched again
 * after a reload.
 */
import { type App, expect, phone, test } from '../fixtures';

/** The list of 5,000 rows on the widget page. */
async function openList(app: App) {
  await app.openWidgets('Long lists');
  const list = app.page.getByRole('region', { name: 'Sessions' });
  await list.scrollIntoViewIfNeeded();
  const rows = list.getByRole('listitem');
  /** Number and position of the first visible row. */
  const place = () =>
    list.evaluate((element) => {
      // A row that reaches at most 1 px into the list counts as scrolled away, which absorbs
      // fractions of pixels. With the list's top at 100, a row ending at 101 is passed over. `y`
      // is negative when the first row is partly cut off.
      const { top } = element.getBoundingClientRect();
      const first = Array.from(element.querySelectorAll('[role=listitem]')).find((row) => row.getBoundingClientRect().bottom > top + 1)!;
      return { row: Number(first.ariaPosInSet), y: Math.round(first.getBoundingClientRect().top - top) };
    });
  const devTools = await app.page.context().newCDPSession(app.page);
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' }); // thread time ignores other load on the machine
  // `TaskDuration` is a running total in seconds, so `scroll` takes the difference of two readings
  // in milliseconds.
  const worked = async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === 'TaskDuration')!.value;
  };
  /** Scrolls, and returns the main thread's working time in milliseconds. */
  const scroll = async (by: number) => {
    const before = await worked();
    // The timeout set within the animation frame fires after that frame's callbacks, so rendering
    // caused by the scroll falls within the measurement.
    const expression = `document.querySelector('[aria-label=Sessions]').scrollBy(0, ${by});
      new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))`;
    await devTools.send('Runtime.evaluate', { expression, awaitPromise: true });
    return (await worked()) - before;
  };
  return { list, rows, place, scroll };
}

for (const [device, options] of [
  ['desktop', {}],
  ['phone', phone],
] as const)
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('scrolls 5,000 rows smoothly, jumps to one of them, and comes back', async ({ app }) => {
      let { rows, place, scroll } = await openList(app);
      // On a busy machine any step can be slow, even in thread time. What the list itself makes slow is so each time.
      let slow = Array.from({ length: 60 }, (_, step) => step);
      // Each run keeps only the steps that were slow in all runs before. If steps 12 and 30 are
      // slow at first and only 12 the next time, 12 alone is left and the loop ends.
      for (let run = 0; run < 5 && slow.length > 1; run++) {
        if (run) {
          await app.page.reload();
          ({ rows, place, scroll } = await openList(app));
        }
        const times: number[] = [];
        for (let step = 0; step < 60; step++) times.push(await scroll(150));
        slow = slow.filter((step) => times[step]! >= 50);
      }
      expect(slow.length).toBeLessThanOrEqual(1);
      expect(await rows.count()).toBeLessThan(25);
      const before = await place();
      // The 60 steps of 150 px have moved the list by 9,000 px.
      expect(before.row).toBeGreaterThan(80);

      await app.page.getByRole('button', { name: 'Jump to row 4,000' }).click();
      await expect(rows.filter({ hasText: 'No. 4,000' })).toBeInViewport();
      expect(await place()).toEqual({ row: 4000, y: 0 });

      // Rows that are rendered above have heights that were only estimated; the visible rows must not jump.
      const row = rows.filter({ hasText: 'No. 4,000' });
      const { y } = (await row.boundingBox())!;
      for (let step = 1; step <= 5; step++) {
        await scroll(-100);
        // Scrolling up by 100 px moves the row down by as much: after step 3 it must be at `y +
        // 300`, give or take half a pixel.
        expect((await row.boundingBox())!.y).toBeCloseTo(y + 100 * step, 0);
      }

      await app.page.getByRole('button', { name: 'Back to where I was' }).click();
      await expect.poll(place).toEqual(before);
    });
  });

test('keeps the focus of a row that is scrolled away, and reaches both ends by keyboard', async ({ app }) => {
  const { list, rows, place, scroll } = await openList(app);
  const button = rows.filter({ hasText: 'No. 4 ' }).getByRole('button');
  await button.focus();
  await scroll(9000);
  // A browser drops the focus of an element that leaves the document, so the focused row must stay
  // rendered while out of sight.
  await expect(button).toBeFocused();
  await expect(button).not.toBeInViewport();

  await list.focus();
  await list.press('End');
  await expect(rows.last()).toContainText('No. 5,000');
  await expect(rows.last()).toBeInViewport({ ratio: 0.9 });
  const toTop = list.getByRole('button', { name: 'Scroll to top' });
  const [last, covering] = [await rows.last().boundingBox(), await toTop.boundingBox()];
  // The button floats over the list, so the last row has to end above it to be readable.
  expect(last!.y + last!.height).toBeLessThanOrEqual(covering!.y);
  await list.press('Home');
  await expect.poll(place).toEqual({ row: 1, y: 0 });

  await scroll(600);
  await expect(toTop).toBeHidden();
  await scroll(3000);
  await expect(toTop).toBeInViewport({ ratio: 1 });
  await list.press('Tab');
  await expect(toTop).toBeFocused();
  await toTop.press('Enter');
  await expect.poll(place).toEqual({ row: 1, y: 0 });
  await expect(toTop).toBeHidden();
  // The focused button has just disappeared; the list takes the focus so that the keys go on
  // working there.
  await expect(list).toBeFocused();
});
