import { computed, DestroyRef, Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { TimedPeriod } from '@core/time/period.api';
import { addHours, addMinutes } from 'date-fns';
import type { GridView, Placeholder } from './grid-layout';
import { boxOn, endTouch, placeOn, PressDrag, TREMBLE } from './grid-pointer';

/** What was drawn, and where that is in the window. */
export interface DrawnSession {
  readonly placeholder: Placeholder;
  readonly box: DOMRect;
}

/** Lets organisers draw the time of a new session on the grid, downwards or upwards. A single press gives an hour. */
@Directive({ selector: '[mvDrawSession]', host: { '[class.drawable]': 'isEnabled()', '(pointerdown)': 'draw($event)' } })
export class DrawSessionDirective {
  readonly grid = input.required<GridView>({ alias: 'mvDrawSession' });
  /** Between the times at which a session can begin or end, in minutes. Undefined for those who cannot add sessions. */
  readonly drawStep = input.required<number | undefined>();
  /** Undefined when the drawing is cancelled. */
  readonly drawing = output<Placeholder | undefined>();
  readonly drawn = output<DrawnSession>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly press = new PressDrag(this.element);
  protected readonly isEnabled = computed(() => !!this.drawStep());

  constructor() {
    inject(DestroyRef).onDestroy(() => this.press.stop());
    effect((onCleanup) => this.isEnabled() && onCleanup(this.press.listen()));
  }

  protected draw(press: PointerEvent): void {
    const [grid, step] = [this.grid(), this.drawStep()];
    if (!step || !press.isPrimary || press.button !== 0 || !this.isOnFreeCell(press, grid)) return;
    const { column, row } = placeOn(this.element, grid, press);
    if (column >= grid.columns.length || row >= grid.rows.length) return;

    let placeholder = placeholderOf(grid, column, step, row);
    let isStretched = false;
    this.press.follow(press, {
      drag: (event) => {
        isStretched ||= Math.abs(event.clientY - press.clientY) > TREMBLE;
        if (isStretched) placeholder = placeholderOf(grid, column, step, row, placeOn(this.element, grid, event).row);
        this.drawing.emit(placeholder);
      },
      drop: () => {
        endTouch();
        this.drawn.emit({ placeholder, box: boxOn(this.element, grid, placeholder) });
      },
      cancel: () => this.drawing.emit(undefined),
    });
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
}

/** The time between two rows, in either order; without the second, an hour from the first. */
export function placeholderOf({ timeAxis, rows }: GridView, column: number, step: number, from: number, to?: number): Placeholder {
  const timeAt = (row: number) => {
    const steps = Math.floor((Math.min(Math.max(row, 0), rows.length) * 60) / step);
    return addMinutes(timeAxis.roundedFirst, steps * step);
  };
  const [first, last] = to === undefined ? [from, from] : [Math.min(from, to), Math.max(from, to)];
  const start = timeAt(first);
  const end = to === undefined ? addHours(start, 1) : timeAt(last);
  const period = TimedPeriod.fromDates(start, end > start ? end : addMinutes(start, step));
  const { position: row, length: height } = timeAxis.placeOf(period);
  return { itemType: 'PLACEHOLDER', trackBy: 'PLACEHOLDER', column, width: 1, row, height, period };
}
