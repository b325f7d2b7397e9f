import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Absence } from '@core/store/absence';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';

/** The dialog of a long form before its record is there: it loads, it could not be loaded, or there is none. */
@Component({
  selector: 'mv-form-absence',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, LoadErrorComponent],
  template: `
    <mv-dialog [heading]="label()">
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
    </mv-dialog>
  `,
  styles: `
    .mv-bone {
      margin-bottom: var(--mv-4);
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
}
