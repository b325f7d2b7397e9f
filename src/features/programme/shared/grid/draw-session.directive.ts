import { computed, DestroyRef, Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { TimedPeriod } from '@core/time/period.api';
import { stretched } from '@ui-kit/virtual-table/virtual-table';
import { addHours, addMinutes } from 'date-fns';
import type { GridView, Placeholder } from './grid-layout';

/** In minutes. */
const STEP = 5;
/** By how many pixels a pointer can move and still count as pressing only. */
const TREMBLE = 5;
/** How long a finger or a pen has to rest before it draws, in milliseconds; without that it scrolls. */
const HOLD = 350;

/** What was drawn, and where that is in the window. */
export interface DrawnSession {
  readonly placeholder: Placeholder;
  readonly box: DOMRect;
}

/** Lets organisers draw the time of a new session on the grid, downwards or upwards. A single press gives an hour. */
@Directive({ selector: '[mvDrawSession]', host: { '[class.drawable]': 'isEnabled()', '(pointerdown)': 'press($event)' } })
export class DrawSessionDirective {
  /** Undefined for those who cannot add sessions. */
  readonly grid = input.required<GridView | undefined>({ alias: 'mvDrawSession' });
  /** Undefined when the drawing is cancelled. */
  readonly drawing = output<Placeholder | undefined>();
  readonly drawn = output<DrawnSession>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly isEnabled = computed(() => !!this.grid());
  private current?: AbortController;
  private isDrawing = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.current?.abort());
    // Keeps a finger that draws from scrolling. The browser has to know this listener before the finger comes.
    effect((onCleanup) => {
      if (!this.isEnabled()) return;
      const hold = (event: Event) => this.isDrawing && event.preventDefault();
      this.element.addEventListener('touchmove', hold, { passive: false });
      onCleanup(() => this.element.removeEventListener('touchmove', hold));
    });
  }

  protected press(event: PointerEvent): void {
    const grid = this.grid();
    if (!grid || !event.isPrimary || event.button !== 0 || !this.isOnFreeCell(event, grid)) return;
    const { column, row } = this.placeOf(event, grid);
    if (column >= grid.columns.length || row >= grid.rows.length) return;

    this.current?.abort();
    const { signal } = (this.current = new AbortController());
    const { pointerId, clientY } = event;
    const isMouse = event.pointerType === 'mouse';
    this.isDrawing = false;
    let placeholder = placeholderOf(grid, column, row);
    const show = () => {
      this.isDrawing = true;
      this.drawing.emit(placeholder);
    };
    const stop = () => {
      this.current?.abort();
      this.drawing.emit(undefined);
    };
    const on = <K extends keyof HTMLElementEventMap>(type: K, listen: (event: HTMLElementEventMap[K]) => void) =>
      this.element.addEventListener(type, listen, { signal });

    this.element.setPointerCapture(pointerId);
    if (!isMouse) {
      const hold = setTimeout(show, HOLD);
      signal.addEventListener('abort', () => clearTimeout(hold));
      on('contextmenu', (event) => event.preventDefault());
    }
    on('pointermove', (event) => {
      if (event.pointerId !== pointerId || (!this.isDrawing && (!isMouse || Math.abs(event.clientY - clientY) <= TREMBLE))) return;
      placeholder = placeholderOf(grid, column, row, this.placeOf(event, grid).row);
      show();
    });
    on('pointerup', (event) => {
      if (event.pointerId !== pointerId) return;
      this.current?.abort();
      this.drawn.emit({ placeholder, box: this.boxOf(placeholder, grid) });
    });
    on('pointercancel', stop);
    addEventListener('keydown', ({ key }) => key === 'Escape' && stop(), { signal });
  }

  /** Not on a session, a header or a scrollbar. */
  private isOnFreeCell({ target, clientX, clientY }: PointerEvent, { geometry }: GridView): boolean {
    const { left, top } = this.element.getBoundingClientRect();
    const [x, y] = [clientX - left, clientY - top];
    const { clientWidth, clientHeight } = this.element;
    return (
      x >= geometry.headerWidth &&
      y >= geometry.headerHeight &&
      x < clientWidth &&
      y < clientHeight &&
      !(target as Element).closest('button')
    );
  }

  /** In columns and rows. */
  private placeOf({ clientX, clientY }: PointerEvent, grid: GridView): { readonly column: number; readonly row: number } {
    const { left, top } = this.element.getBoundingClientRect();
    const { headerWidth, headerHeight, cellWidth, cellHeight } = stretched(grid, this.element.clientWidth);
    return {
      column: Math.floor((clientX - left - headerWidth + this.element.scrollLeft) / cellWidth),
      row: (clientY - top - headerHeight + this.element.scrollTop) / cellHeight,
    };
  }

  private boxOf({ column, row, height }: Placeholder, grid: GridView): DOMRect {
    const { left, top } = this.element.getBoundingClientRect();
    const { headerWidth, headerHeight, cellWidth, cellHeight } = stretched(grid, this.element.clientWidth);
    return new DOMRect(
      left + headerWidth + column * cellWidth - this.element.scrollLeft,
      top + headerHeight + row * cellHeight - this.element.scrollTop,
      cellWidth,
      height * cellHeight,
    );
  }
}

/** The time between two rows, in either order; without the second, an hour from the first. */
export function placeholderOf({ timeAxis, rows }: GridView, column: number, from: number, to?: number): Placeholder {
  const timeAt = (row: number) => {
    const steps = Math.floor((Math.min(Math.max(row, 0), rows.length) * 60) / STEP);
    return addMinutes(timeAxis.roundedFirst, steps * STEP);
  };
  const [first, last] = to === undefined ? [from, from] : [Math.min(from, to), Math.max(from, to)];
  const start = timeAt(first);
  const end = to === undefined ? addHours(start, 1) : timeAt(last);
  const period = TimedPeriod.fromDates(start, end > start ? end : addMinutes(start, STEP));
  const { position: row, length: height } = timeAxis.placeOf(period);
  return { itemType: 'PLACEHOLDER', trackBy: 'PLACEHOLDER', column, width: 1, row, height, period };
}
