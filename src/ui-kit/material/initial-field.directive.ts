import { Directive, inject } from '@angular/core';
import { NgControl } from '@angular/forms';

/** Has the focus from the start: whoever begins elsewhere has not left it empty, and reads no complaint. */
@Directive({
  selector: 'input[cdkFocusInitial]', // eslint-disable-line @angular-eslint/directive-selector
  host: { '(focusout)': 'pass()' },
})
export class InitialFieldDirective {
  private readonly field = inject(NgControl, { self: true, optional: true });
  private isFirst = true;

  protected pass(): void {
    if (this.isFirst && this.field?.pristine) this.field.control?.markAsUntouched();
    this.isFirst = false;
  }
}
