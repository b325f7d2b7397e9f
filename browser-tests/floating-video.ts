/// <reference lib="dom" />
import type { Page } from '@playwright/test';
import type { App } from './fixtures';

/** Large desktops, tablets upright, small desktops. Phones have no floating video. */
const WIDTHS = [1440, 820, 1280];

/** Opens a screen while a video plays, which stays beside it, unless the screen has one of its own. */
export async function openBesideVideo(app: App, address: string): Promise<void> {
  const { page } = app;
  await app.openWidgets('Videos');
  await page.getByRole('button', { name: 'Open the session' }).click();
  await page.waitForFunction(pauseVideo);
  await app.open(`/#${address}`);
}

/** The controls of the screen that a floating video covers, in windows of all widths, and its own that are covered. */
export async function coveredByVideo(page: Page): Promise<readonly string[]> {
  const usual = page.viewportSize()!;
  const covered: string[] = [];
  for (const width of WIDTHS) {
    await page.setViewportSize({ ...usual, width });
    for (const control of await page.evaluate(findCovered)) covered.push(`${width} px: ${control}`);
  }
  await page.setViewportSize(usual);
  return covered;
}

/** Runs in the page. A video that has started keeps its window, and costs no time once it is paused. */
function pauseVideo(): boolean {
  const video = [...document.querySelectorAll('video')].find((it) => it.played.length > 0);
  video?.pause();
  return !!video;
}

/** Runs in the page. */
function findCovered(): string[] {
  const player = document.querySelector('kiv-av-overlay-floating section:not([hidden])');
  if (!player) return document.querySelector('kiv-video-embed-av') ? [] : ['there is no video'];
  const { left, right, top, bottom } = player.getBoundingClientRect();
  const controls = document.querySelectorAll('a, button, input, select, textarea, [tabindex="0"], [role^="menuitem"], [contenteditable]');
  return [...controls]
    .filter((control) => {
      const box = control.getBoundingClientRect();
      const [x, endX] = [Math.max(box.left, left), Math.min(box.right, right)];
      const [y, endY] = [Math.max(box.top, top), Math.min(box.bottom, bottom)];
      if (endX - x < 1 || endY - y < 1) return false;
      const layers = document.elementsFromPoint((x + endX) / 2, (y + endY) / 2);
      if (player.contains(control)) return !layers[0]?.closest('kiv-av-overlay-floating, .cdk-overlay-container');
      return layers.indexOf(control) > layers.indexOf(player);
    })
    .map((control) => (control.cloneNode() as Element).outerHTML);
}
