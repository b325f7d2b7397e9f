/*
 * Changes the theme of the running app and judges the colours that the browser really computes.
 * The tests read CSS variables as RGB triples through paint, and the readability test passes these
 * to contrast and holds the ratios against the table of pairs. A theme takes effect some time
 * after the click, the input or the change of an event, so the tests poll until the colour differs
 * or matches. A colour that is to be compared later is therefore read before the step that changes
 * it.
 */
import type { Page } from '@playwright/test';
import { relativeLuminance } from '../../src/core/values/colors';
import { expect, test } from '../fixtures';

/** Colours around the hue circle, alternating with greys, near-black, near-white and dull ones, so that every change is visible. */
const brands = [
  ...['#ff0000', '#000000', '#ff8000', '#808080', '#ffff00', '#ffffff', '#80ff00', '#0a0a12', '#00ff00', '#f8f8f0', '#00ff80'],
  ...['#5a3030', '#00ffff', '#c9b458', '#0080ff', '#5f6f52', '#0000ff', '#7a6a50', '#8000ff', '#2c3e50', '#ff00ff', '#ff0080'],
];

/** Foreground, background and the required contrast: 4.5 for texts, 3 for borders and icons. */
const pairs: readonly (readonly [front: string, back: string, contrast: number])[] = [
  ...['ink', 'text', 'muted', 'accent'].flatMap((text) => [[text, 'sheet', 4.5] as const, [text, 'page', 4.5] as const]),
  ...['muted', 'accent', 'on-tint'].map((text) => [text, 'tint', 4.5] as const),
  ...['success', 'warning', 'error'].map((status) => [status, `${status}-tint`, 4.5] as const),
  ['muted', 'well', 4.5],
  ['on-fill', 'fill', 4.5],
  ['on-field', 'field', 4.5],
  ['on-field-muted', 'field', 4.5],
  ['control-line', 'sheet', 3],
  ['control-line', 'page', 3],
  ['lamp', 'field', 3],
];

/**
 * Channels run from 0 to 255; the alpha channel is left out.
 */
type Rgb = [red: number, green: number, blue: number];

/** The computed colours of the named variables; without names, of all variables that a theme sets. */
function paint(page: Page, names: string[] = []): Promise<Readonly<Record<string, Rgb>>> {
  return page.evaluate((names) => {
    // The list inside the page is a copy, so pushing the names found here does not touch the
    // caller's array.
    if (!names.length) document.body.computedStyleMap().forEach((_, name) => name.startsWith('--sys-') && names.push(name));
    const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;
    const probe = document.body.appendChild(document.createElement('i'));
    const colors = names.map((name) => {
      // A real colour property makes the browser work out the variable to the end, whereas the
      // variable itself may yield an unresolved expression. A name that does not exist raises no
      // error: the probe then inherits the text colour of the body.
      probe.style.color = `var(${name})`;
      // Without this, a translucent colour would mix with the pixel of the name before it.
      context.clearRect(0, 0, 1, 1);
      context.fillStyle = getComputedStyle(probe).color;
      // Painting one pixel turns whatever notation the computed colour has into plain numbers.
      context.fillRect(0, 0, 1, 1);
      return [name, [...context.getImageData(0, 0, 1, 1).data.subarray(0, 3)]];
    });
    probe.remove();
    return Object.fromEntries(colors);
  }, names);
}

/**
 * The contrast ratio of WCAG, the same whichever colour comes first. It runs from 1 for equal
 * colours to 21 for black on white: (1 + 0.05) / (0 + 0.05).
 */
function contrast(a: Rgb, b: Rgb): number {
  const luminances = [relativeLuminance(...a), relativeLuminance(...b)];
  return (Math.max(...luminances) + 0.05) / (Math.min(...luminances) + 0.05);
}

for (const colorScheme of ['light', 'dark'] as const) {
  test.describe(`on ${colorScheme} devices`, () => {
    test.use({ colorScheme });

    test("Mivora's colours are those that follow from its petrol", async ({ app }) => {
      const { page } = app;
      await app.openWidgets('Colours');
      const own = await paint(page);
      // Fails when a theme gains or loses a variable, since the comparisons below cover just the
      // names found here.
      expect(Object.keys(own)).toHaveLength(54);

      await page.getByRole('option', { name: 'Brick' }).click();
      // The colours must first have left their initial state; otherwise the last comparison could
      // pass before either choice had taken effect.
      await expect.poll(() => paint(page)).not.toEqual(own);
      await page.getByRole('option', { name: 'Petrol' }).click();
      await expect.poll(() => paint(page)).toEqual(own);
    });

    test('everything is readable in the colour of any brand', async ({ app }) => {
      const { page } = app;
      // Names such as sheet and accent occur in several pairs, and are read once.
      const names = [...new Set(pairs.flatMap(([front, back]) => [`--mv-${front}`, `--mv-${back}`]))];
      const unreadable: string[] = [];
      await app.openWidgets('Colours');
      let colors = await paint(page, names);
      for (const brand of brands) {
        await page.getByLabel('Another').fill(brand);
        const before = colors['--mv-accent'];
        // Each poll keeps the whole set of colours, so the pairs are judged by the same reading in
        // which the accent had changed.
        const accent = async () => (colors = await paint(page, names))['--mv-accent'];
        // A brand that leaves the accent as it was would run into the timeout here, which is why
        // neighbours in the list of brands have to differ clearly.
        await expect.poll(accent, { message: brand, intervals: [10] }).not.toEqual(before);
        for (const [front, back, least] of pairs) {
          const found = contrast(colors[`--mv-${front}`]!, colors[`--mv-${back}`]!);
          // Gathered instead of thrown, so that one run names all failing pairs. The unrounded
          // ratio decides: 4.497 is reported for a text, although it is printed as 4.50.
          if (found < least) unreadable.push(`${brand}: ${front} on ${back} has ${found.toFixed(2)}`);
        }
      }
      expect(unreadable).toEqual([]);
    });
  });
}

test('a brand keeps its colour when the device turns dark, and loses it when the last choice is none', async ({ app }) => {
  const { page } = app;
  const primary = async () => (await paint(page, ['--sys-primary']))['--sys-primary'];
  const own = [0, 132, 141];
  const brick = page.getByRole('option', { name: 'Brick' });
  const back = page.getByRole('button', { name: "Back to Mivora's colours" });
  await app.openWidgets('Colours');

  // The theme is removed while its colours are still loading.
  let answer = () => {};
  const held = new Promise<void>((resolve) => (answer = resolve));
  // Scripts requested from now on wait until answer is called, which leaves time to choose Brick
  // and take it back.
  await page.route('**/*.js', (route) => held.then(() => route.continue()));
  // Has to listen before the click, or the request could be missed.
  const asked = page.waitForRequest('**/*.js');
  await brick.click();
  await back.click();
  answer();
  // Importing the same address gives the module that the app has asked for, and resolves after it
  // has been evaluated.
  await page.evaluate((script) => import(script), (await asked).url()); // it has run
  expect(await primary()).toEqual(own);

  await brick.click();
  await expect.poll(primary).toEqual([198, 83, 49]);
  await page.emulateMedia({ colorScheme: 'dark' });
  // The brand stays, in a lighter tone for the dark: 198, 83, 49 becomes 255, 139, 105.
  await expect.poll(primary).toEqual([255, 139, 105]);
  await back.click();
  await page.emulateMedia({ colorScheme: 'light' });
  await expect.poll(primary).toEqual(own);
});

test('the app wears the colours of the event, and follows its organisers', async ({ app, backend }) => {
  const { page } = app;
  const primary = async () => (await paint(page, ['--sys-primary']))['--sys-primary'];
  await app.signIn('olga');
  await app.open('/#/org/summit/program/list');
  await expect.poll(primary).toEqual([77, 117, 197]);
  // Changing the hash moves on within the loaded app, so the colour has to follow without a
  // reload.
  await page.evaluate(() => (location.hash = '/org/forum/program/list'));
  await expect.poll(primary).toEqual([181, 88, 126]);

  // The hex value is 198, 83, 49, the Brick of the test above. With isDark, the tone expected is
  // the one that Brick has on a dark device.
  const colorTheme = { isEnabled: true, isDark: true, color: { primary: '#c65331' } };
  await backend.control('change', { kind: 'event', id: 'forum', fields: { colorTheme } });
  await expect.poll(primary).toEqual([255, 139, 105]);
});

test('the app has the colour of its edition, from the login on', async ({ app, backend }) => {
  const { page } = app;
  // The event gets no colour of its own, so that it cannot hide the one expected here.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { colorTheme: null, primaryColor: null } });
  // The raw text of the variable is enough, as it is compared just with itself.
  const primary = () => page.evaluate(() => getComputedStyle(document.body).getPropertyValue('--sys-primary'));
  await app.open('/#/ngx-signin/login/password');
  await page.getByLabel('Email address').fill('agnes@sample.test');
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  const own = await primary();
  await page.keyboard.press('Enter');
  await app.userButton.waitFor();
  await expect.poll(primary).not.toBe(own);
  const purple = await primary();
  await page.reload();
  // After the reload the colour has to return without another login.
  await expect.poll(primary).toBe(purple);
});
