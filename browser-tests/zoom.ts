/// <reference lib="dom" />
import type { Page } from '@playwright/test';

interface ZoomedWindow {
  readonly width: number;
  readonly height: number;
  readonly text?: `${number}px`;
}

/**
 * The windows of zoomed browsers: of 1280 x 1024 px at 400 %, of a laptop at 200 %, one that is just high enough for the usual layout, and a large
 * screen at 200 %. Then the largest text of an iPhone, and of a browser's own list.
 */
const zoomed: Record<'phone' | 'desktop', readonly ZoomedWindow[]> = {
  phone: [
    { width: 320, height: 256 },
    { width: 640, height: 355 },
    { width: 640, height: 410 },
    { width: 390, height: 844, text: '27px' },
  ],
  desktop: [
    { width: 960, height: 480 },
    { width: 1440, height: 900, text: '24px' },
  ],
};

/**
 * Returns what cannot be used of a screen once the browser or its text is zoomed: controls that are out of reach, and lists and forms with too
 * little room. So low a window has no room for what stays in place: it scrolls away by the mixins of `src/styles/_low-window.scss`.
 */
export async function lostByZoom(page: Page, device: keyof typeof zoomed): Promise<string[]> {
  const screen = device === 'desktop' ? { screenWidth: 1920, screenHeight: 1080 } : {};
  const tabs = page.getByRole('navigation', { name: 'Main', exact: true });
  const hadTabs = await tabs.isVisible();
  const lost: string[] = [];
  // `page.setViewportSize` would make the screen as small as the window, and so a phone of a desktop.
  const browser = await page.context().newCDPSession(page);
  for (const { text, ...window } of zoomed[device]) {
    await browser.send('Emulation.setDeviceMetricsOverride', { ...window, ...screen, deviceScaleFactor: 1, mobile: device === 'phone' });
    await page.evaluate((size) => (document.documentElement.style.fontSize = size), text ?? '');
    let found = await page.evaluate(findLost);
    // Menus that have become too wide take some frames to move their end into another one.
    for (let frame = 0; found.length && frame < 20; frame++) found = await page.evaluate(findLost);
    if (device === 'phone' && hadTabs && !(await tabs.isVisible())) found.push('the tab bar');
    lost.push(...found.map((it) => `${window.width} x ${window.height}${text ? `, text of ${text}` : ''}: ${it}`));
  }
  await page.evaluate(() => (document.documentElement.style.fontSize = ''));
  await browser.detach(); // gives the window its size back
  return lost;
}

/** Runs in the page: sees how much of each control shows when everything around it is scrolled to it, as far as that can be. */
async function findLost(): Promise<string[]> {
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

  /** Sideways, and down. */
  const shownOf = (element: Element): Range[] => {
    const self = boxOf(element);
    let { position } = self;
    let shown = self.axes.map(({ frame }) => frame);
    for (let around = element.parentElement; around; around = around.parentElement) {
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
    return shown;
  };
  const clip = ([start, end]: Range, frame: Range): Range => [Math.max(start, frame[0]), Math.min(end, frame[1])];
  const enough = [innerWidth / 2, 24];
  const isOutside = (control: Element) =>
    !control.closest('.mat-mdc-tab-header-pagination-controls-enabled') && // whose arrows bring the other tabs
    shownOf(control).some(([start, end], i) => {
      const [from, to] = boxOf(control).axes[i]!.frame;
      return end - start < Math.min(to - from, enough[i]!) - 1;
    });

  const line = 24;
  const isCramped = (list: Element) => {
    if (list.scrollHeight < list.clientHeight + line || !/auto|scroll/.test(getComputedStyle(list).overflowY)) return false;
    const [start, end] = shownOf(list)[1]!;
    return end - start < Math.min(4 * line, list.scrollHeight);
  };

  const controls = 'a[href], button, input, select, textarea, [tabindex="0"]';
  const isShown = (it: Element) => it.checkVisibility({ visibilityProperty: true }) && it.clientWidth > 1 && !it.closest('[inert]');
  const find = (selector: string, isFault: (it: Element) => boolean, fault: string) =>
    [...document.querySelectorAll(selector)]
      .filter((it) => isShown(it) && isFault(it))
      .map((it) => `${fault}: ${(it.cloneNode() as Element).outerHTML}`);
  return [
    ...find(controls, isOutside, 'out of reach'),
    ...find('*:not(input, select, textarea, [contenteditable], mat-chip-grid)', isCramped, 'without room'),
  ];
}
