/// <reference lib="dom" />
import { expect, type Locator, type Page } from '@playwright/test';

interface Ears {
  /** What was said without being asked: the headings, messages and dialogs that got the focus, and the live regions. */
  readonly texts: string[];
  /** Something had the focus since the user has first pressed a key: a page can begin in a field. */
  hasBegun: boolean;
}
declare const ears: Ears;

/**
 * Somebody who uses the app by keyboard alone, and hears what a screen reader says by itself. Each press checks what the one before has led to:
 * something has the focus, and the heading of a new screen was said.
 */
export class Keyboard {
  private address = '';
  /** How much was said before the last press. */
  private heard = 0;

  constructor(private readonly page: Page) {}

  /** Before the page loads. */
  async start(): Promise<void> {
    await this.page.addInitScript(listen);
  }

  async press(...keys: readonly string[]): Promise<void> {
    for (const key of keys) {
      await this.check();
      this.heard = await this.page.evaluate(() => ears.texts.length);
      await this.page.keyboard.press(key);
    }
  }

  /** Presses Tab until this has the focus. */
  async goTo(target: Locator, most = 200): Promise<void> {
    await target.waitFor();
    await this.check();
    const hasFocus = () => target.evaluate((it) => it.contains(document.activeElement));
    for (let count = 0; !(await hasFocus()); count++) {
      expect(count, `Tab leads to ${target}`).toBeLessThan(most);
      await this.page.keyboard.press('Tab');
    }
  }

  /** Goes to a control and presses it. */
  async use(target: Locator, most?: number): Promise<void> {
    await this.goTo(target, most);
    await this.press('Enter');
  }

  /** Waits until the last press makes the page say a text, which it may not say twice. */
  async hears(text: string): Promise<void> {
    const count = async () => (await this.listen()).filter((it) => it.includes(text)).length;
    await expect.poll(count, `says "${text}"`).toBeGreaterThan(0);
    expect(await count(), `says "${text}" once`).toBe(1);
  }

  /** What the last press has led to. */
  async check(): Promise<void> {
    await expect.poll(() => this.page.evaluate(() => !ears.hasBegun || document.activeElement !== document.body), 'the focus').toBe(true);
    const address = this.page.url().replace(/(#.*)\?.*/, '$1'); // the rest says what the screen shows
    if (address === this.address) return;
    const isHeadingSaid = async () => {
      const heading = await this.page.evaluate(() => {
        const it = document.querySelector('h1');
        return ears.hasBegun ? (it?.getAttribute('aria-label') ?? it?.textContent.trim()) : '';
      });
      return heading === '' || (await this.listen()).some((it) => it.includes(heading ?? '-'));
    };
    await expect.poll(isHeadingSaid, `says the heading of ${address}`).toBe(true);
    this.address = address;
  }

  private async listen(): Promise<readonly string[]> {
    const texts = await this.page.evaluate(() => ears.texts);
    return texts.slice(texts.length < this.heard ? 0 : this.heard); // the page may have loaded again
  }
}

/** Runs in the page. */
function listen(): void {
  const live = '[aria-live=polite], [aria-live=assertive], [role=alert], [role=status]';
  const said = new WeakMap<Element, string>();
  const own: Ears = { texts: [], hasBegun: false };
  Object.assign(window, { ears: own });

  const say = (text: string) => text.trim() && own.texts.push(text.trim().replace(/\s+/g, ' '));
  const nameOf = (it: Element) => {
    const label = document.getElementById(it.getAttribute('aria-labelledby') ?? '');
    return it.getAttribute('aria-label') ?? (label ?? it).textContent;
  };
  let hasPressed = false;
  document.addEventListener('keydown', () => (hasPressed = true), { capture: true });
  document.addEventListener('focusin', ({ target }) => {
    own.hasBegun ||= hasPressed;
    if ((target as HTMLElement).tabIndex < 0) say(nameOf(target as Element));
  });
  new MutationObserver((records) => {
    const regions = new Set<Element>();
    for (const { target, addedNodes } of records) {
      const region = (target instanceof Element ? target : target.parentElement)?.closest(live);
      if (region) regions.add(region);
      // A region that comes with its text is only said if it is urgent.
      for (const it of addedNodes)
        if (it instanceof Element)
          for (const alert of [it, ...it.querySelectorAll('*')]) if (alert.matches('[role=alert]')) regions.add(alert);
    }
    for (const region of regions) {
      const text = region.closest('[aria-hidden=true]') ? '' : region.textContent;
      if (text !== said.get(region)) say(text);
      said.set(region, text);
    }
  }).observe(document, { subtree: true, childList: true, characterData: true });
}
