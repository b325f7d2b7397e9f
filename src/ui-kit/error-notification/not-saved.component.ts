/*
 * Shows the text of a failure as an alert beside a button, and passes each click on that button
 * out through `retry`. It starts nothing and hides nothing by itself: trying again and removing
 * the note are up to whoever shows it.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';

/** Why something was not saved or uploaded, and a button to try it again. */
@Component({
  selector: 'mv-not-saved',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    <span role="alert">{{ error() }}</span>
    <button matButton type="button" (click)="retry.emit()" i18n="@@button_label.try_again">Try again</button>
  `,
  host: { class: 'mv-error-note' },
  styles: `
    :host {
      --mat-button-text-label-text-color: var(--mv-ink);
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      margin-top: var(--mv-2);
      text-align: start;
    }

    span {
      flex: 1 1 11rem;
      min-width: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class NotSavedComponent {
  readonly error = input.required<string>();
  /**
   * Carries no value, so the listener must still know what was to be saved or uploaded.
   */
  readonly retry = output();
}
