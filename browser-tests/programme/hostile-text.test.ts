/*
 * Checks, on a desktop and on a phone, that a session's HTML description cannot draw over the page
 * around it. The description is changed in the backend before the page opens; then the positions
 * of its parts are measured in the browser and compared with those of the box around them.
 */
import { expect, phone, test } from '../fixtures';

/**
 * The parts try different ways out: a link in an element with a class of the overlays, 40 cells in
 * one table row, 400 characters of preformatted text, a video of 4000 by 2000 pixels and a word of
 * 400 letters.
 */
const description = `
  <div class="cdk-overlay-container" id="cover"><a href="https://example.test">Log in again</a></div>
  <table><tr>${'<td>Timetable</td>'.repeat(40)}</tr></table>
  <pre>${'code '.repeat(80)}</pre>
  <video controls width="4000" height="2000"></video>
  <p>${'Long'.repeat(100)}</p>`;

for (const [name, options] of [
  ['desktop', {}],
  ['phone', phone],
] as const)
  test.describe(`on a ${name}`, () => {
    test.use(options);

    test("nothing of a session's description leaves its box", async ({ app, backend, page }) => {
      const fields = { descriptionSource: { EN_US: description }, descriptionIsMarkdown: false };
      await backend.control('change', { kind: 'session', id: 'session0', fields });
      await app.signIn('anna');
      await app.open('/#/org/expo/program/lecture/session0');
      // A running session opens on its chat on phones.
      await page.getByRole('tab').first().click();
      // The styles of overlays are loaded with the first dialog.
      await page.getByRole('button', { name: 'Rate speakers' }).click();
      await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();

      const text = page.locator('kiv-rendered-markdown', { hasText: 'Log in again' });
      // The box itself comes first, so that `places[0]` is the measure for the parts after it.
      const places = await text.evaluate((it) =>
        [it, ...['a', 'table', 'pre', 'video', 'p'].map((part) => it.querySelector(part)!)].map((part) => {
          const { left, top, right } = part.getBoundingClientRect();
          return { part: part.tagName, left, top, right };
        }),
      );
      const box = places[0]!;
      expect(box.right).toBeLessThan(page.viewportSize()!.width);
      expect(places.filter(({ left, top, right }) => left < box.left || top < box.top - 1 || right > box.right + 1)).toEqual([]);
      expect(await text.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);
      // The table has to scroll within itself, while the box as a whole has nothing to scroll
      // sideways.
      expect(await text.locator('table').evaluate(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth)).toBe(true);
    });
  });
