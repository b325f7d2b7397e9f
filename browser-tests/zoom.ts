/// <reference lib="dom" />
import type { Page } from '@playwright/test';

/** A window of 1280 x 1024 px at 400 %. */
const zoomed = { width: 320, height: 256 };

/**
 * Returns the controls of a phone's screen that are out of reach for whoever has zoomed the browser to 400 %. So low a window has no room for
 * what stays in place: with `@media (height < 400px)` it scrolls away, as in `wall-bar.component.scss`.
 */
export async function lostByZoom(page: Page): Promise<string[]> {
  const size = page.viewportSize()!;
  const tabs = page.getByRole('navigation', { name: 'Main', exact: true });
  const hadTabs = await tabs.isVisible();
  await page.setViewportSize(zoomed);
  const lost = await page.evaluate(controlsOutside);
  if (hadTabs && !(await tabs.isVisible())) lost.push('the tab bar');
  await page.setViewportSize(size);
  return lost;
}

/** Runs in the page: sees how much of each control shows when everything around it is scrolled to it, as far as that can be. */
async function controlsOutside(): Promise<string[]> {
  await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));

  type Range = readonly [start: number, end: number];
  interface Box {
    readonly position: string;
    /** Sideways, and down. */
    readonly axes: readonly { readonly frame: Range; readonly isOpen: boolean; readonly back: number; readonly on: number }[];
  }
  const read = (element: Element): Box => {
    const { position, overflowX, overflowY } = getComputedStyle(element);
    const isRoot = element === document.documentElement;
    const { left, right, top, bottom } = isRoot ? new DOMRect(0, 0, innerWidth, innerHeight) : element.getBoundingClientRect();
    const axis = (overflow: string, frame: Range, back: number, length: number) => {
      const canScroll = isRoot || /auto|scroll/.test(overflow);
      return { frame, isOpen: !canScroll && overflow === 'visible', back: canScroll ? back : 0, on: canScroll ? length - back : 0 };
    };
    return {
      position,
      axes: [
        axis(overflowX, [left, right], element.scrollLeft, element.scrollWidth - element.clientWidth),
        axis(overflowY, [top, bottom], element.scrollTop, element.scrollHeight - element.clientHeight),
      ],
    };
  };
  const boxes = new Map<Element, Box>();
  const boxOf = (element: Element) => boxes.get(element) ?? boxes.set(element, read(element)).get(element)!;

  const isLost = (control: Element) => {
    const self = boxOf(control);
    let { position } = self;
    let shown = self.axes.map(({ frame }) => frame);
    for (let around = control.parentElement; around; around = around.parentElement) {
      const isRoot = around === document.documentElement;
      const box = boxOf(around);
      if (!isRoot && (position === 'fixed' || (position === 'absolute' && box.position === 'static'))) continue;
      shown = shown.map(([start, end], i) => {
        const { frame, isOpen, back, on } = box.axes[i]!;
        if (isOpen) return [start, end];
        const isBefore = start < frame[0];
        const move = isBefore ? Math.min(frame[0] - start, back) : -Math.max(0, Math.min(end - frame[1], start - frame[0], on));
        return position === 'fixed' ? clip([start, end], frame) : clip([start + move, end + move], frame);
      });
      position = box.position;
    }
    const enough = [innerWidth / 2, 24];
    return shown.some(([start, end], i) => {
      const [from, to] = self.axes[i]!.frame;
      return end - start < Math.min(to - from, enough[i]!) - 1;
    });
  };
  const clip = ([start, end]: Range, frame: Range): Range => [Math.max(start, frame[0]), Math.min(end, frame[1])];

  return [...document.querySelectorAll('a[href], button, input, select, textarea, [tabindex="0"]')]
    .filter((it) => it.checkVisibility({ visibilityProperty: true }) && it.clientWidth > 1 && !it.closest('[inert]'))
    .filter(isLost)
    .map((it) => (it.cloneNode() as Element).outerHTML);
}
