/// <reference lib="dom" />
import type { Page } from '@playwright/test';
import type { AvOverlayService } from '../src/ui-kit/av-overlay/av-overlay.service';
import type { VideoView } from '../src/ui-kit/av-overlay/video-view';

/** Large desktops, tablets upright, small desktops. Phones have no floating video. */
const WIDTHS = [1440, 820, 1280];

interface Root {
  readonly video: AvOverlayService;
  readonly navigation: { isPlain(): boolean };
}

/**
 * Lets a video play on beside the screen, in windows of all widths, unless the screen ends it. Returns the controls of the screen that it
 * covers, and its own that are covered.
 */
export async function coveredByVideo(page: Page): Promise<readonly string[]> {
  if (!(await page.evaluate(startVideo))) return [];
  await page.locator('kiv-av-overlay-floating section').waitFor();
  const usual = page.viewportSize()!;
  const covered: string[] = [];
  for (const width of WIDTHS) {
    await page.setViewportSize({ ...usual, width });
    for (const control of await page.evaluate(findCovered)) covered.push(`${width} px: ${control}`);
  }
  await page.setViewportSize(usual);
  await page.locator('kiv-av-overlay-floating').getByRole('button', { name: 'Close' }).dispatchEvent('click');
  return covered;
}

/** Runs in the page. A user would have to watch the video on its own screen first. */
function startVideo(): boolean {
  const { ng } = window as unknown as { readonly ng: { getComponent(element: Element): Root } };
  const root = ng.getComponent(document.querySelector('kiv-mivora-app')!);
  if (root.navigation.isPlain()) return false;
  const view: VideoView = { uniqueId: 'talk', title: 'Talk', isLive: true, onBackClick: () => undefined, video: { url: '/none.mp4' } };
  const subscribe = (next: (view: VideoView) => void) => (next(view), { unsubscribe: () => undefined });
  root.video.play({ views: { subscribe } as never, place: (() => undefined) as never, show: () => undefined });
  return true;
}

/** Runs in the page. */
function findCovered(): string[] {
  const player = document.querySelector('kiv-av-overlay-floating section')!;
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
