import { LiveAnnouncer } from '@angular/cdk/a11y';
import { afterEveryRender, inject, Injectable, Injector } from '@angular/core';
import { PageHistory } from '@core/leaving/page-history';
import { FocusKeeper, type FocusPath } from '@ui-kit/layout/focus-keeper';
import { focusPlace } from '@ui-kit/layout/focus-place';
import { UIRouter } from '@uirouter/angular';
import { headingText } from './follow-heading';

/** How long a screen may take to show what it is about, in milliseconds. */
const LOADING_TIME = 5000;

interface Arrival {
  readonly until: number;
  /** What had the focus before. */
  readonly from: Element | null;
  /** What had the focus when the user left this screen, to which they have come back. */
  readonly left?: readonly string[];
  /** With which the user has changed the display. */
  readonly toggles?: HTMLElement;
  /** It has the focus again. */
  readonly isBack?: boolean;
}

/**
 * Tells a screen reader where the user is after a change of the screen: its heading gets the focus. Who comes back finds it where they left,
 * as on a card of a list. Who goes on to the next of several, or to another display of the same, stays on the button for that, and the
 * heading is read out. So it is where a screen begins in a field.
 */
@Injectable({ providedIn: 'root' })
export class ScreenFocus {
  private readonly injector = inject(Injector);
  private readonly keeper = inject(FocusKeeper);
  private readonly announcer = inject(LiveAnnouncer);
  private readonly history = inject(PageHistory);
  /** By the positions in the history. */
  private readonly left = new Map<number, readonly string[]>();
  private position = 0;
  private arrival?: Arrival;
  /** Since they have arrived. */
  private hasActed = false;
  private heading: HTMLElement | null = null;
  private text = '';

  /**
   * `heading` is that of the screen on which the user has begun, and where no heading was read out; `path` leads outwards from what they have
   * pressed last on that screen, at `position`. That may have led them on while this code was loading.
   */
  start(heading: HTMLElement | null, path: FocusPath, position: number): void {
    this.keeper.begin(path);
    this.leave(position, path);
    const { transitionService } = this.injector.get(UIRouter);
    transitionService.onStart({}, () => this.leave(this.position, this.keeper.inPage ?? []));
    transitionService.onSuccess({}, () => this.arrive());
    for (const type of ['keydown', 'pointerdown'])
      document.addEventListener(type, () => (this.hasActed = true), { capture: true, passive: true });
    this.heading = heading;
    this.text = headingText(heading);
    this.position = position;
    if (position !== this.history.position) this.arrive();
    this.follow();
    afterEveryRender({ read: () => this.follow() }, { injector: this.injector });
  }

  private leave(position: number, path: FocusPath): void {
    const inMain = path.slice(0, path.findIndex((it) => it.matches('main')) + 1);
    this.left.set(position, path[0]?.tabIndex ? [] : inMain.slice(0, 5).map(nameOf));
  }

  private arrive(): void {
    const { position } = this.history;
    const left = position < this.position ? this.left.get(position) : undefined;
    this.position = position;
    const toggles = this.keeper.inPage?.find((it) => it.matches('[mvChooseByPress]'));
    this.arrival = { until: performance.now() + LOADING_TIME, from: document.activeElement, left, toggles };
    this.hasActed = false;
  }

  private follow(): void {
    const title = document.querySelector('h1');
    const heading = title ?? document.querySelector<HTMLElement>('main');
    if (!heading) return;
    const text = headingText(title);
    const active = document.activeElement as HTMLElement | null;
    const isNew = heading !== this.heading;
    // A panel that is closing is inert, but the browser takes the focus from it only with a later frame.
    const isFree = !active?.closest('main, [role=dialog]') || active === this.heading || active.matches('main, [inert] *');
    const isFirstField = !this.hasActed && active?.matches('main :is(input, textarea)');
    const hasGoneOn = !isFree && !isFirstField && active !== this.arrival?.from;
    if (hasGoneOn || performance.now() > (this.arrival?.until ?? 0)) this.arrival = undefined;

    const { arrival } = this;
    const place = arrival?.left?.[0] ? findControl(arrival.left) : findToggle(arrival?.toggles);
    const isOther = isNew || text !== this.text;
    this.heading = heading;
    this.text = text;
    if (place) {
      this.arrival = { until: arrival!.until, from: place, isBack: true };
      place.focus({ preventScroll: true });
      place.scrollIntoView({ block: 'nearest' }); // what loaded late may have pushed it out of sight
    }
    if (isOther && (arrival || (isNew && isFree))) {
      const isBack = place || arrival?.isBack;
      if (!isBack && active !== heading && (isFree || isBefore(heading, active!))) focusPlace(heading);
      else if (text) void this.announcer.announce(text);
    }
  }
}

/** The user has chosen from a list or a menu that comes before the heading. */
function isBefore(heading: HTMLElement, active: HTMLElement): boolean {
  const list = active.closest('[role=region], nav, ul');
  const isTyping = active.matches('input, textarea, [contenteditable]');
  return !!list && !isTyping && list.compareDocumentPosition(heading) === Node.DOCUMENT_POSITION_FOLLOWING;
}

/** The one for the new display, once the same toggles are there again. */
function findToggle(former: HTMLElement | undefined): HTMLElement | null | undefined {
  if (!former || former.isConnected) return undefined;
  const toggles = [...document.querySelectorAll('main [mvChooseByPress]')].find((it) => nameOf(it) === nameOf(former));
  return toggles?.querySelector<HTMLElement>('[aria-checked=true]');
}

/** Its label or its first text, which stays when the rest of a card changes. */
function nameOf(element: Element): string {
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  let text = element.getAttribute('aria-label') ?? '';
  while (!text && texts.nextNode()) text = texts.currentNode.textContent!.trim();
  return text;
}

/** The control with the first of these names, and if there are several, the one that is also surrounded by the others. */
function findControl(names: readonly string[]): HTMLElement | undefined {
  let found = [...document.querySelectorAll<HTMLElement>('main :is(button, a, [tabindex="0"])')].map((control) => ({
    control,
    around: control as Element | null,
  }));
  for (const name of names) {
    found = found.filter(({ around }) => around && nameOf(around) === name);
    if (found.length < 2) break;
    found = found.map(({ control, around }) => ({ control, around: around!.parentElement }));
  }
  return found.length === 1 ? found[0]!.control : undefined;
}
