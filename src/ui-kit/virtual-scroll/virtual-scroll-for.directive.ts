import { Directive, inject, input, TemplateRef } from '@angular/core';

interface RowContext<T> {
  readonly $implicit: T;
  /** The reader jumps through the list, as by its scroll bar. A row may leave out what is costly meanwhile. */
  readonly isPassing: boolean;
}

/** Draws a row of a `virtual-scroll-viewport`. */
@Directive({
  selector: '[virtualScrollFor]', // eslint-disable-line @angular-eslint/directive-selector
})
export class VirtualScrollForDirective<T> {
  readonly of = input.required<readonly T[] | null | undefined>({ alias: 'virtualScrollForOf' });
  /** Tells a row from every other: its id. */
  readonly trackBy = input.required<(row: T) => unknown>({ alias: 'virtualScrollForTrackBy' });
  /** Tells kinds of rows with different heights apart. */
  readonly sizeBy = input<(row: T) => unknown>(() => undefined, { alias: 'virtualScrollForSizeBy' });

  readonly template = inject<TemplateRef<RowContext<T>>>(TemplateRef);

  static ngTemplateContextGuard<T>(_directive: VirtualScrollForDirective<T>, _context: unknown): _context is RowContext<T> {
    return true;
  }
}
