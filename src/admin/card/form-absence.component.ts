import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import type { Absence } from '@core/store/absence';
import { CloseDialogButtonComponent } from '@ui-kit/dialogs/close-dialog-button.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';

/** The dialog of a long form before its record is there: it loads, it could not be loaded, or there is none. */
@Component({
  selector: 'mv-form-absence',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseDialogButtonComponent, LoadErrorComponent, MatDialogTitle],
  template: `
    <h2 mat-dialog-title>{{ label() }}</h2>
    @switch (absence()) {
      @case ('LOADING') {
        @for (row of [1, 2, 3, 4]; track row) {
          <div class="mv-bone"></div>
        }
      }
      @case ('FAILED') {
        <mv-load-error (retry)="retry.emit()">{{ failed() }}</mv-load-error>
      }
      @default {
        <p>{{ missing() }}</p>
      }
    }
    <mv-close-dialog-button (buttonClick)="dialog.close()" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-4);
      padding: var(--mv-5) 28px;
    }
  `,
})
export class FormAbsenceComponent {
  /** The title of the form. */
  readonly label = input.required<string>();
  readonly absence = input.required<Absence>();
  /** What could not be loaded. */
  readonly failed = input.required<string>();
  /** Why there is nothing to edit. */
  readonly missing = input.required<string>();
  readonly retry = output();

  protected readonly dialog = inject<MatDialogRef<unknown>>(MatDialogRef);
}
