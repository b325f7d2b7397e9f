import { PlatformLocation } from '@angular/common';
import { DestroyRef, inject, Injectable } from '@angular/core';

/** What an entry of the browser's history keeps, also during a reload. */
interface EntryState {
  readonly position?: number;
  /** In a flow that gives each of its steps an entry. */
  readonly onboardingStep?: number;
}

type ArrivalListener = (event: { readonly type: string; readonly state?: unknown }) => void;

/**
 * The entries of the browser's history that belong to the app, by their positions: 0 is the first one. The router learns from here that
 * the browser shows another entry, so that it can also be kept from it.
 */
@Injectable({ providedIn: 'root' })
export class PageHistory {
  private readonly location = inject(PlatformLocation);
  private readonly listeners: ArrivalListener[] = [];
  /** A move that only this service knows of. */
  private hiddenMove?: { readonly from: number; readonly to: number; readonly done: () => void };
  private ownMove?: () => void;
  /** There is an entry below the first one, see `addFloor`. */
  private hasFloor = false;
  private first = 0;

  /** The browser shows an entry that was there before, by Back, Forward or a reload, and not an address that somebody has opened. */
  isReturning = this.entry().position !== undefined;

  position = this.start();

  /**
   * Asked when the browser is about to show the entry so many steps away, by Back, Forward, a link or an address. True keeps the current
   * one. `isOwn`: the app itself wants to go there.
   */
  holdsBack: (steps: number, isOwn: boolean) => boolean = () => false;

  constructor() {
    inject(DestroyRef).onDestroy(this.location.onPopState((event) => this.arrive(event)));
  }

  /** Returns a function that ends it. */
  onArrival(listener: ArrivalListener): () => void {
    this.listeners.push(listener);
    return () => void this.listeners.splice(this.listeners.indexOf(listener), 1);
  }

  entry(): EntryState {
    return (this.location.getState() as EntryState | null | undefined) ?? {};
  }

  /** A new entry for the screen that shows. */
  add(state: EntryState): void {
    this.location.pushState(this.next(state), '', this.location.href);
  }

  /**
   * Goes to a place of the app, the part of its URL after "#". Until the page has loaded, `location.hash` would take the place of the first entry,
   * and Back would leave the app.
   */
  open(place: string): void {
    const { href } = this.location;
    const { hash } = new URL(`#${place}`, href);
    if (href.endsWith(hash)) return;
    this.location.pushState(null, '', href.split('#')[0] + hash);
    this.arrive({ type: 'popstate' });
  }

  /** The state for a new entry, which the caller adds at once. */
  next(state: unknown): object {
    return { ...(state as object), position: ++this.position };
  }

  /** The state for an entry that takes the place of the current one. */
  same(state: unknown): object {
    return { ...(state as object), position: this.position };
  }

  /** How many entries there are before this one that the user has come from. */
  get used(): number {
    return Math.max(this.position - this.first, 0);
  }

  /** The next entry is what the user has opened the app for. Those before it are no screens that the arrow leads back to. */
  beginWithNext(): void {
    this.first = this.position + 1;
  }

  /** The same for what `open` adds. If it adds nothing, as the user stays where they are, the arrow leads back as before. */
  async beginWith(open: () => Promise<unknown>): Promise<void> {
    const before = this.first;
    this.beginWithNext();
    await open();
    if (this.first > this.position) this.first = before;
  }

  /** As the browser's own buttons do. Resolves when the entry shows, or is refused. */
  go(steps: number): Promise<void> {
    return new Promise((resolve) => {
      this.ownMove = resolve;
      this.location.historyGo?.(steps);
    });
  }

  /** Goes there without a change of the screen. The next entry then takes the place of those above. */
  rewind(steps: number): Promise<void> {
    return steps ? this.moveHidden(-steps, this.position - steps) : Promise.resolve();
  }

  /** Puts an entry below the first one, so that Back does not leave the app while something is open that it should close. */
  addFloor(): void {
    if (this.position || this.hasFloor) return;
    this.hasFloor = true;
    const state = this.entry();
    this.position = this.number(-1);
    this.add(state);
  }

  private arrive(event: Parameters<ArrivalListener>[0]): void {
    // A link within the page, or an address that was entered, has made an entry without a number.
    this.isReturning = this.entry().position !== undefined;
    if (this.hiddenMove && !this.isReturning) {
      // An address that was opened meanwhile has taken the place of the entry to which the move leads.
      this.position = this.hiddenMove.from;
      this.hiddenMove.done();
      this.hiddenMove = undefined;
    }
    const to = this.entry().position ?? this.number(this.position + 1);
    if (this.hiddenMove) {
      if (to !== this.hiddenMove.to) return this.location.historyGo?.(this.hiddenMove.to - to);
      this.position = to;
      this.hiddenMove.done();
      this.hiddenMove = undefined;
      return;
    }
    const arrived = this.ownMove;
    this.ownMove = undefined;
    const steps = to - this.position;
    if (steps && this.holdsBack(steps, !!arrived)) void this.moveHidden(-steps, this.position);
    else if (to < 0) this.leaveFloor();
    else {
      this.position = to;
      if (to < this.first) this.first = 0;
      for (const listener of [...this.listeners]) listener(event);
    }
    arrived?.();
  }

  private moveHidden(steps: number, to: number): Promise<void> {
    return new Promise((done) => {
      this.hiddenMove = { from: to - steps, to, done };
      this.location.historyGo?.(steps);
    });
  }

  /** Nothing was open any more. */
  private leaveFloor(): void {
    this.hasFloor = false;
    this.number(0);
    this.location.back();
  }

  private start(): number {
    const position = this.entry().position ?? -1;
    return position < 0 ? this.number(0) : position;
  }

  private number(position: number): number {
    this.location.replaceState({ ...this.entry(), position }, '', this.location.href);
    return position;
  }
}
