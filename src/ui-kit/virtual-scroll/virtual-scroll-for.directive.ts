import { Directive, inject, input, TemplateRef } from '@angular/core';

interface RowContext<T> {
  readonly $implicit: T;
  /** The user is jumping through the list, as by dragging its scroll bar. A row may skip expensive content meanwhile. */
  readonly isPassing: boolean;
}

/** Draws a row of a `virtual-scroll-viewport`. */
@Directive({
  selector: '[virtualScrollFor]', // eslint-disable-line @angular-eslint/directive-selector
})
export class VirtualScrollForDirective<T> {
  readonly of = input.required<readonly T[] | null | undefined>({ alias: 'virtualScrollForOf' });
  /** Returns a row's unique id. */
  readonly trackBy = input.required<(row: T) => unknown>({ alias: 'virtualScrollForTrackBy' });
  /** Tells kinds of rows with different heights apart. */
  readonly sizeBy = input<(row: T) => unknown>(() => undefined, { alias: 'virtualScrollForSizeBy' });

  readonly template = inject<TemplateRef<RowContext<T>>>(TemplateRef);

  static ngTemplateContextGuard<T>(_directive: VirtualScrollForDirective<T>, _context: unknown): _context is RowContext<T> {
    return true;
  }
}
