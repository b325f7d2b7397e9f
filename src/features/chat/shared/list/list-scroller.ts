import type { Window } from './drawn-rows';

/** This close to the end with the newest messages, in pixels, a list follows new ones. */
const NEAR = 40;

/**
 * The scroll position of a list of messages. It counts from the end with the newest messages.
 *
 * The list itself keeps what is in the window at its place when rows change, because browsers do so only in part. Safari stops a
 * touch scroll whenever a script moves the list. There, lists with the newest message at the bottom scroll from that end, so that
 * older messages need no correction. In Chromium, that would stop the scrolling by keys and wheel instead.
 */
export class ListScroller {
  /** A row in the window, and how far its start is from the window's edge at the newest end. */
  private place?: { readonly row: HTMLElement; readonly offset: number };
  /** How far the window was from the newest message. */
  private top = 0;
  private scrollTop = 0;
  private height = 0;

  isAtEnd = true;

  constructor(
    readonly element: HTMLElement,
    private readonly isTopDown: boolean,
    /** Scrolls from its last row, as with `column-reverse`. */
    private readonly isReversed: boolean,
  ) {}

  get isHidden(): boolean {
    return !this.element.clientHeight;
  }

  get window(): Window {
    const top = Math.abs(this.newestEnd - this.element.scrollTop);
    return { top, height: this.element.clientHeight };
  }

  /** The scroll position at which the newest message is in the window. */
  get newestEnd(): number {
    const { scrollHeight, clientHeight } = this.element;
    return this.isTopDown || this.isReversed ? 0 : scrollHeight - clientHeight;
  }

  /** How much there is to scroll to on the side of the older messages. */
  get rest(): number {
    const { top, height } = this.window;
    return this.element.scrollHeight - top - height;
  }

  /** Remembers where the reader is, by the uppermost row whose start is in the window. */
  remember(rows: readonly HTMLElement[]): void {
    if (this.isHidden) return; // and has lost its scroll position
    const { top, bottom } = this.element.getBoundingClientRect();
    const fromTop = rows.map((row) => ({ row, start: this.startOf(row) })).sort((a, b) => a.start - b.start);
    const found = fromTop.find(({ start }) => start >= top && start < bottom) ?? fromTop.filter(({ start }) => start < top).at(-1);
    this.place = found && { row: found.row, offset: found.start - this.edge() };
    this.top = this.window.top;
    const { scrollTop, clientHeight } = this.element;
    // Unless the user has scrolled, a list at its end belongs there, also when it has become lower. Browsers can scroll it then.
    const isResized = !!this.height && clientHeight !== this.height;
    this.isAtEnd = this.top < NEAR || (this.isAtEnd && (isResized || scrollTop === this.scrollTop));
    this.scrollTop = scrollTop;
    this.height = clientHeight;
  }

  /** Shows the reader the same as before, after rows have changed. At the end, shows what is new. */
  keep(): void {
    if (this.isAtEnd) this.toNewest();
    else if (this.place?.row.isConnected) this.moveTo(this.place.row, this.place.offset);
    else this.element.scrollTop = this.newestEnd + (this.isTopDown ? this.top : -this.top);
  }

  toNewest(): void {
    this.element.scrollTop = this.newestEnd;
    this.scrollTop = this.element.scrollTop;
    this.isAtEnd = true;
  }

  /** Scrolls the start of a row to a distance from the window's edge at the newest end. */
  moveTo(row: HTMLElement, offset: number): void {
    this.isAtEnd = false; // until `remember` finds it there
    const distance = this.startOf(row) - this.edge() - offset;
    if (Math.abs(distance) >= 1) this.element.scrollBy({ top: distance, behavior: 'instant' }); // so that a smooth scroll goes on
  }

  /** The edge at its oldest message: a row grows at the other one. */
  private startOf(row: HTMLElement): number {
    const { top, bottom } = row.getBoundingClientRect();
    return this.isTopDown ? bottom : top;
  }

  private edge(): number {
    const { top, bottom } = this.element.getBoundingClientRect();
    return this.isTopDown ? top : bottom;
  }
}
