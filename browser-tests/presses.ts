/// <reference lib="dom" />
import type { Page } from '@playwright/test';

/** What browsers allow only while the user presses something. */
export type Guarded = 'file dialog' | 'new tab' | 'clipboard' | 'sound' | 'compass';

/** What the page has asked for since the last time, and whether that came too late. */
export function asked(page: Page): Promise<readonly string[]> {
  return page.evaluate('asked()');
}

/**
 * An init script that makes the browser as strict as those of iPhones. Chromium itself counts a press for 5 seconds. Nothing opens, as that would
 * only be in the way.
 */
export function allowOnlyInPresses(): void {
  const types = ['click', 'pointerdown', 'pointerup', 'mousedown', 'mouseup', 'touchend', 'keydown', 'keyup'];
  let presses = 0;
  const asked: string[] = [];
  /** Whether the page's code runs for a press: without a promise, a timer or a drawn frame in between. */
  const isPressed = () => presses > 0;
  Object.assign(window, { isPressed, asked: () => asked.splice(0) });
  const ask = (what: Guarded) => {
    asked.push(isPressed() ? what : `${what}, too late`);
    return isPressed();
  };

  // Only the listeners themselves: what they leave to a promise runs between one of them and the next.
  const wrapped = new WeakMap<object, EventListener>();
  const { addEventListener, removeEventListener } = EventTarget.prototype;
  EventTarget.prototype.addEventListener = function (type, listener, options) {
    if (!listener || !types.includes(type)) return addEventListener.call(this, type, listener, options);
    const inPress = function (this: unknown, event: Event) {
      presses += Number(event.isTrusted);
      try {
        if (typeof listener === 'function') listener.call(this as EventTarget, event);
        else listener.handleEvent(event);
      } finally {
        presses -= Number(event.isTrusted);
      }
    };
    const known = wrapped.get(listener) ?? inPress;
    wrapped.set(listener, known);
    addEventListener.call(this, type, known, options);
  };
  EventTarget.prototype.removeEventListener = function (type, listener, options) {
    removeEventListener.call(this, type, (types.includes(type) && listener && wrapped.get(listener)) || listener, options);
  };

  HTMLInputElement.prototype.click = function () {
    if (this.type === 'file') ask('file dialog');
    else HTMLElement.prototype.click.call(this);
  };
  HTMLAnchorElement.prototype.click = function () {
    if (this.target === '_blank') ask('new tab');
    else HTMLElement.prototype.click.call(this);
  };
  const tab = { location: {}, close: () => undefined };
  window.open = () => (ask('new tab') ? (tab as unknown as Window) : null);
  document.execCommand = (command) => command === 'copy' && ask('clipboard');
  navigator.clipboard.write = async ([item]) => {
    ask('clipboard');
    await item!.getType('text/plain');
  };
  // An element may play at any time once a press has loaded it.
  const { load, play } = HTMLMediaElement.prototype;
  const allowed = new WeakSet<HTMLMediaElement>();
  HTMLMediaElement.prototype.load = function () {
    if (isPressed()) allowed.add(this);
    load.call(this);
  };
  HTMLMediaElement.prototype.play = function () {
    asked.push(allowed.has(this) ? 'sound' : 'sound, too late');
    return play.call(this);
  };
  Object.assign(DeviceOrientationEvent, { requestPermission: async () => void ask('compass') });
}
