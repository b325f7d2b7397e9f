import { Directive, inject, NgModule } from '@angular/core';
import { MatTimepicker, MatTimepickerModule } from '@angular/material/timepicker';

/** Tab leads from the field to the next one. A list that scrolls would otherwise come before that, and closes with the focus. */
@Directive({ selector: 'mat-timepicker' }) // eslint-disable-line @angular-eslint/directive-selector
export class PassedTimeListDirective {
  constructor() {
    const timepicker = inject(MatTimepicker);
    timepicker.opened.subscribe(() => document.getElementById(timepicker.panelId)?.setAttribute('tabindex', '-1'));
  }
}

@NgModule({ imports: [PassedTimeListDirective], exports: [MatTimepickerModule, PassedTimeListDirective] })
export class TimepickerModule {}
