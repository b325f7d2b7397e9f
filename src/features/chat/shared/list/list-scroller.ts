import type { Window } from './drawn-rows';

/** This close to the end with the newest messages, in pixels, a list follows new ones. */
const NEAR = 40;

/**
 * The scroll position of a list of messages. It counts from the end with the newest messages, where the element's scrolling
 * has to start as well: then older messages never move what is in the window.
 */
export class ListScroller {
  /** A row in the window, and how far its upper edge is from the window's edge at the newest end. */
  private place?: { readonly row: HTMLElement; readonly offset: number };

  isAtEnd = true;

  constructor(
    readonly element: HTMLElement,
    private readonly isTopDown: boolean,
  ) {}

  get isHidden(): boolean {
    return !this.element.clientHeight;
  }

  get window(): Window {
    const { scrollTop, clientHeight: height } = this.element;
    return { top: Math.max(0, this.isTopDown ? scrollTop : -scrollTop), height }; // browsers scroll too far for a moment
  }

  /** How much there is to scroll to on the side of the older messages. */
  get rest(): number {
    const { top, height } = this.window;
    return this.element.scrollHeight - top - height;
  }

  /** Remembers where the reader is. The newest row comes first. */
  remember(rows: readonly HTMLElement[]): void {
    const edge = this.edge();
    const distances = rows.map((row) => row.getBoundingClientRect().top - edge);
    const found = distances.findIndex((distance) => (this.isTopDown ? distance >= 0 : distance < 0));
    const index = found < 0 ? rows.length - 1 : found;
    const row = rows[index];
    this.place = row && { row, offset: distances[index]! };
    this.isAtEnd = this.window.top < NEAR;
  }

  /** The index of the newest row that is not cut off at its newest end. The newest row comes first. */
  firstWhole(rows: readonly HTMLElement[]): number {
    const edge = this.edge();
    const index = rows.findIndex((row) => {
      const { top, bottom } = row.getBoundingClientRect();
      return this.isTopDown ? top >= edge - NEAR : bottom <= edge + NEAR;
    });
    return index < 0 ? rows.length : index;
  }

  /** Shows the reader the same as before, after rows have changed. At the end, shows what is new. */
  keep(): void {
    if (this.isAtEnd) this.element.scrollTop = 0;
    else if (this.place?.row.isConnected) this.moveTo(this.place.row, this.place.offset);
  }

  /** Scrolls the upper edge of a row to a distance from the window's edge at the newest end. */
  moveTo(row: HTMLElement, offset: number): void {
    const distance = row.getBoundingClientRect().top - this.edge() - offset;
    if (Math.abs(distance) >= 1) this.element.scrollTop += distance;
  }

  private edge(): number {
    const { top, bottom } = this.element.getBoundingClientRect();
    return this.isTopDown ? top : bottom;
  }
}
