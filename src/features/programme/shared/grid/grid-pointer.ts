import { stretched, type VirtualTableOverlay } from '@ui-kit/virtual-table/virtual-table';
import type { GridView } from './grid-layout';

/** By how many pixels a pointer can move and still count as pressing only. */
export const TREMBLE = 5;
/** How long a finger or a pen has to rest before it drags, in milliseconds; without that it scrolls. */
const HOLD = 350;

interface DragHandlers {
  /** The drag has begun, or goes on. */
  readonly drag: (event: PointerEvent) => void;
  readonly drop: (event: PointerEvent, isDragged: boolean) => void;
  readonly cancel: () => void;
}

/** Tells presses on an element from drags, which Escape cancels. */
export class PressDrag {
  private current?: AbortController;
  private isDragging = false;

  constructor(private readonly element: HTMLElement) {}

  /** Keeps a finger that drags from scrolling. The browser has to know this listener before the finger comes. Returns its end. */
  listen(): () => void {
    const hold = (event: Event) => this.isDragging && event.preventDefault();
    this.element.addEventListener('touchmove', hold, { passive: false });
    return () => this.element.removeEventListener('touchmove', hold);
  }

  stop(): void {
    this.current?.abort();
    this.isDragging = false;
  }

  follow(press: PointerEvent, { drag, drop, cancel }: DragHandlers): void {
    this.stop();
    const { signal } = (this.current = new AbortController());
    const on = <K extends keyof HTMLElementEventMap>(type: K, listen: (event: HTMLElementEventMap[K]) => void) =>
      this.element.addEventListener(type, listen, { signal });
    const begin = (event: PointerEvent) => {
      if (!this.isDragging) this.element.setPointerCapture(press.pointerId);
      this.isDragging = true;
      drag(event);
    };
    const end = () => {
      if (this.isDragging) ignoreClick();
      this.stop();
    };
    const stop = () => {
      end();
      cancel();
    };

    const isMouse = press.pointerType === 'mouse';
    if (!isMouse) {
      const hold = setTimeout(() => begin(press), HOLD);
      signal.addEventListener('abort', () => clearTimeout(hold));
      on('contextmenu', (event) => event.preventDefault());
    }
    on('dragstart', (event) => event.preventDefault()); // of a picture
    on('pointermove', (event) => {
      const isFar = Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY) > TREMBLE;
      if (event.pointerId === press.pointerId && (this.isDragging || (isMouse && isFar))) begin(event);
    });
    on('pointerup', (event) => {
      if (event.pointerId !== press.pointerId) return;
      const { isDragging } = this;
      end();
      drop(event, isDragging);
    });
    on('pointercancel', stop);
    addEventListener('keydown', ({ key }) => key === 'Escape' && stop(), { signal });
  }
}

/** The release of what was dragged is no click on what lies there. */
function ignoreClick(): void {
  const ignore = (event: Event) => event.stopPropagation();
  addEventListener('click', ignore, { capture: true, once: true });
  setTimeout(() => removeEventListener('click', ignore, { capture: true }));
}

/** At the release of a finger: what opens now under it gets no press and no focus from it. */
export function endTouch(): void {
  const end = (event: Event) => event.preventDefault();
  addEventListener('touchend', end, { passive: false, once: true });
  setTimeout(() => removeEventListener('touchend', end));
}

/** Where a pointer is on the grid, which `table` scrolls, in columns and rows. */
export function placeOn(
  table: HTMLElement,
  grid: GridView,
  { clientX, clientY }: MouseEvent,
): { readonly column: number; readonly row: number } {
  const { left, top } = table.getBoundingClientRect();
  const { headerWidth, headerHeight, cellWidth, cellHeight } = stretched(grid, table.clientWidth);
  return {
    column: Math.floor((clientX - left - headerWidth + table.scrollLeft) / cellWidth),
    row: (clientY - top - headerHeight + table.scrollTop) / cellHeight,
  };
}

/** Where something on the grid is in the window. */
export function boxOn(table: HTMLElement, grid: GridView, { column, row, width, height }: VirtualTableOverlay): DOMRect {
  const { left, top } = table.getBoundingClientRect();
  const { headerWidth, headerHeight, cellWidth, cellHeight } = stretched(grid, table.clientWidth);
  return new DOMRect(
    left + headerWidth + column * cellWidth - table.scrollLeft,
    top + headerHeight + row * cellHeight - table.scrollTop,
    width * cellWidth,
    height * cellHeight,
  );
}
