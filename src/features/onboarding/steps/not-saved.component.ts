/*
 * Shows an error text beside a button and keeps no state: the parent provides the text and does
 * the retry. The alert role lets screen readers announce the message.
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
      display: flex;
      gap: var(--mv-2);
      align-items: center;
      justify-content: space-between;
      overflow-wrap: anywhere;
    }

    button {
      flex: none;
    }
  `,
})
export class NotSavedComponent {
  readonly error = input.required<string>();
  /**
   * Carries no value, so the parent has to know what to repeat.
   */
  readonly retry = output();
}
