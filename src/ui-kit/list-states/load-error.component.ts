/*
 * Shows the projected message with a button to try again, and adds a likely reason: a lost
 * connection first, otherwise stopped calls. The reasons come from shared services, and the host
 * directive stays subscribed to the failed reads for as long as the note exists.
 */
import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { LostConnectionService } from '@core/requests/lost-connection.service';
import { StoppedCallsService } from '@core/requests/stopped-calls.service';
import { FailureNoteDirective } from './failure-note.directive';

/** An error note whose content says what could not be loaded. Place it above the content that remains. */
@Component({
  selector: 'mv-load-error',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon],
  hostDirectives: [FailureNoteDirective],
  host: { '[style.display]': "isLeaving() ? 'none' : null" },
  template: `
    <mat-icon svgIcon="kiv-error" />
    <p role="alert">
      <ng-content />
      @if (isLost()) {
        @if (isInDialog || !notes()) {
          <span i18n="@@notification.toast">No network connection</span>
        }
      } @else if (areStopped()) {
        <span i18n="@@load_error.stopped">An ad blocker or your network may be stopping it.</span>
      }
    </p>
    <button matButton type="button" (click)="retry.emit()" i18n="@@button_label.try_again">Try again</button>
  `,
  styles: `
    :host {
      --mat-button-text-label-text-color: var(--mv-ink);
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--mv-3);
      padding: var(--mv-2) var(--mv-2) var(--mv-2) var(--mv-4);
      border-radius: 12px;
      background: var(--mv-error-tint);
      color: var(--mv-ink);
      font: var(--mv-body-s);
    }

    mat-icon {
      flex: none;
      width: 20px;
      height: 20px;
      color: var(--mv-error);
    }

    p {
      flex: 1 1 11rem; // beside a long button, the text would get a line for each word
    }

    span {
      display: block;
      color: var(--mv-muted);
    }

    button {
      margin-inline-start: auto;
    }
  `,
})
export class LoadErrorComponent {
  /**
   * Only tells the parent about the click; nothing is read again from here, and the note remains
   * until the parent removes it.
   */
  readonly retry = output();
  /**
   * Hides the note by style without destroying it; null gives the display back to the style sheet.
   */
  protected readonly isLeaving = inject(FailedReadsService).isLeaving;
  private readonly connection = inject(LostConnectionService);
  /**
   * Undefined until the observable first emits, which the template treats as not lost.
   */
  protected readonly isLost = toSignal(this.connection.isLost);
  /**
   * Has no effect while the connection is lost, as the template asks for that first.
   */
  protected readonly areStopped = toSignal(inject(StoppedCallsService).areStopped);
  /** Where the frame says it, once is enough. A dialog may cover that. */
  protected readonly notes = this.connection.notes;
  /**
   * Optional, since outside a dialog there is no reference to inject. With one frame line counted
   * in notes, a note on the page omits the connection text, while one in a dialog still shows it.
   */
  protected readonly isInDialog = !!inject(MatDialogRef, { optional: true });
}
