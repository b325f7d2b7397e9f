import { booleanAttribute, ChangeDetectionStrategy, Component, DestroyRef, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { LostConnectionService } from '@core/requests/lost-connection.service';
import { StoppedCallsService } from '@core/requests/stopped-calls.service';
import { of, switchMap } from 'rxjs';

/**
 * The frame's line for a lost connection, and for all parts of a screen that could not be loaded. Takes no space when there are none, or when the
 * screen says it.
 */
@Component({
  selector: 'mv-failed-reads',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isLost()) {
      @if (isForm()) {
        <p i18n="@@notification.toast">No network connection</p>
      } @else {
        <p i18n="@@frame.offline">No network connection. Some of this may be out of date.</p>
      }
    } @else if (isIncomplete()) {
      @if (areStopped()) {
        <p i18n="@@frame.stopped_reads">Some of this page could not be loaded. An ad blocker or your network may be stopping it.</p>
      } @else {
        <p i18n="@@frame.failed_reads">Some of this page could not be loaded. We keep trying.</p>
      }
    }
  `,
  styles: `
    p {
      padding: 6px var(--mv-5);
      background: var(--mv-warning-tint);
      color: var(--mv-ink);
      font: var(--mv-body-s);
    }
  `,
  host: { role: 'status' },
})
export class FailedReadsComponent {
  /** The page asks for something, and shows nothing that could be out of date. */
  readonly isForm = input(false, { transform: booleanAttribute });
  private readonly connection = inject(LostConnectionService);
  private readonly failedReads = inject(FailedReadsService);
  protected readonly isLost = toSignal(this.connection.isLost);
  /** When the connection is back, all is read again. What then stays failed is worth a word. */
  protected readonly isIncomplete = toSignal(
    this.connection.isLost.pipe(switchMap((isLost) => (isLost ? of(false) : this.failedReads.isUntold))),
  );
  protected readonly areStopped = toSignal(inject(StoppedCallsService).areStopped);

  constructor() {
    this.connection.notes.update((count) => count + 1);
    inject(DestroyRef).onDestroy(() => this.connection.notes.update((count) => count - 1));
  }
}
