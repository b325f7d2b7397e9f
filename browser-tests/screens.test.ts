/// <reference lib="dom" />
import { violations } from './accessibility';
import { englishTextFinder } from './english-texts';
import { answersShown, expect, pendingRequests, phone, test } from './fixtures';
import { coveredByVideo, openBesideVideo } from './floating-video';
import { screens } from './screens';
import { brokenWithoutHas } from './without-has';
import { lostByZoom } from './zoom';

for (const { device, options } of [
  { device: 'desktop', options: {} },
  { device: 'phone', options: phone },
] as const)
  test.describe(`on a ${device}`, () => {
    test.use(options);

    for (const [who, rows] of Object.entries(screens))
      test(`every screen of ${who} loads, fits the window, and can be read and operated`, async ({ app, backend, page }) => {
        const loading = pendingRequests(page);
        if (who !== 'nobody') await app.signIn(who);

        // A row without a phone title uses the same title on both devices, and a row without only
        // runs on both.
        for (const { address, title, phoneTitle = title, only = device, prepare } of rows) {
          if (only !== device) continue;
          // Title, skeletons and answers are hard conditions that end the test, as measuring a
          // half-loaded screen is pointless. The soft checks after them record a fault and go on,
          // so one run reports on the remaining screens too.
          await test.step(address, async () => {
            await prepare?.(backend, app);
            // The previous screen has left the page in dark colours, so the light ones must be
            // restored first.
            await page.emulateMedia({ colorScheme: 'light' });
            await app.openScreen(address);
            const expectTitle = () =>
              expect(page.getByRole('heading', { level: 1 }), 'one h1').toHaveText([device === 'phone' ? phoneTitle : title]);
            await expectTitle();
            await expect(page.locator('.mv-bone:visible'), 'skeletons').toHaveCount(0);
            await answersShown(page, loading);

            expect.soft(await violations(page), `axe at ${address}`).toEqual([]);
            // The size is passed as an argument, since a function that runs in the page cannot see
            // variables of the test.
            expect.soft(await page.evaluate(widerThan, page.viewportSize()!), `too wide at ${address}`).toEqual([]);
            expect.soft(await brokenWithoutHas(page), `out of place in Firefox 115 at ${address}`).toEqual([]);
            await page.emulateMedia({ colorScheme: 'dark' });
            // The other rules have been checked in light colours, so just the contrast is examined
            // again.
            expect.soft(await violations(page, 'html', { runOnly: 'color-contrast' }), `dark colours at ${address}`).toEqual([]);
            expect.soft(await lostByZoom(page, device), `lost by zoom at ${address}`).toEqual([]);
            if (device === 'phone') expect.soft(await page.evaluate(zoomedFields), `iPhones zoom in at ${address}`).toEqual([]);
            // splice empties the list as it reads it, so an error is reported for the screen that
            // caused it and not again for the next.
            expect.soft(app.errors.splice(0), `script errors at ${address}`).toEqual([]);
            await expectTitle(); // no redirect has happened meanwhile
          });
        }
      });
  });

for (const { locale, tag, device, options } of [
  { locale: 'DE_DE', tag: 'de', device: 'desktop', options: {} },
  { locale: 'ES_ES', tag: 'es', device: 'phone', options: phone },
])
  test.describe(`in ${locale} on a ${device}`, () => {
    test.use(options);

    for (const [who, rows] of Object.entries(screens))
      test(`no screen of ${who} shows an English text of ours, or hides a control behind a video`, async ({ app, backend, page }) => {
        const englishTexts = englishTextFinder(locale);
        const loading = pendingRequests(page);
        // Stored before the app's scripts run, so the very first page is already in this language.
        await page.addInitScript((locale) => localStorage.setItem('Mivora-locale', locale), locale);
        if (who !== 'nobody') {
          // The account gets the same language before the sign-in, so that it does not disagree
          // with the one stored in the browser.
          await backend.control('change', { kind: 'account', id: who, fields: { locale } });
          await app.signIn(who);
        }

        for (const { address, only = device, prepare } of rows) {
          if (only !== device) continue;
          await prepare?.(backend, app);
          // None plays on beside the screens without a header.
          const hasVideo = device === 'desktop' && who !== 'nobody' && !address.startsWith('/ngx-form/');
          await (hasVideo ? openBesideVideo(app, address) : app.openScreen(address));
          // Titles are translated, so any text will do except a bare Widgets. The array also
          // demands that there is exactly one such heading.
          await expect(page.getByRole('heading', { level: 1 }), address).toHaveText([/^(?!Widgets$).*\S/]);
          await expect(page.locator('.mv-bone:visible'), 'skeletons').toHaveCount(0);
          await answersShown(page, loading);

          // Waits for the language to take effect before searching for English texts.
          await expect(page.locator('html')).toHaveAttribute('lang', tag);
          expect.soft(await englishTexts(page), `English at ${address}`).toEqual([]);
          if (hasVideo) expect.soft(await coveredByVideo(page), `covered by a video at ${address}`).toEqual([]);
        }
      });
  });

/** Runs in the page: returns the text fields on whose focus an iPhone with small text would zoom in. */
function zoomedFields(): string[] {
  // Imitates small text by shrinking the root size. A field of 1rem becomes 13px and is reported,
  // while one that never falls below 16px passes.
  document.documentElement.style.fontSize = '13px';
  const small = [...document.querySelectorAll('input, select, textarea')].filter(
    (it) => !/checkbox|radio|file|range/.test((it as HTMLInputElement).type) && parseFloat(getComputedStyle(it).fontSize) < 16,
  );
  // Removes the inline size again, so that the checks and screens that follow see the normal
  // layout.
  document.documentElement.style.fontSize = '';
  // A clone without its children gives just the field's own tag, which is enough to find it.
  return small.map((it) => (it.cloneNode() as Element).outerHTML);
}

/**
 * Runs in the page: returns the elements that make a tall container wider than the window, clipped or not. Short rows and large
 * tables may scroll sideways.
 */
function widerThan({ width, height }: { readonly width: number; readonly height: number }): string[] {
  const isShown = (it: Element) => it.checkVisibility({ visibilityProperty: true });
  // What lies inside these tables is left out, since they may scroll sideways.
  const sidewaysScrolling = 'kiv-virtual-table-lib-container, mv-admin-table';
  const tagOf = (it: Element) => (it.cloneNode() as Element).outerHTML;
  // Considers containers taller than half the window. In a window of 390, one that starts at 16
  // with a scrollWidth of 380 reaches 396 and is reported, as scrollWidth includes clipped
  // content; the extra pixel allows for rounding. The result names the first visible descendant
  // beyond the right edge, or the container itself if there is none.
  return [...document.querySelectorAll('*')]
    .filter((part) => part.clientHeight > height / 2 && isShown(part) && !part.closest(sidewaysScrolling))
    .filter((part) => part.getBoundingClientRect().left + part.scrollWidth > width + 1)
    .map((part) => [...part.querySelectorAll('*')].find((it) => isShown(it) && it.getBoundingClientRect().right > width + 1) ?? part)
    .map(tagOf);
}
