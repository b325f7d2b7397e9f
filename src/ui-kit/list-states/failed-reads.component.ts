import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FailedReadsService } from '@core/requests/failed-reads.service';

/** The frame's line for all parts of a screen that could not be loaded. Takes no space when there are none, or when the screen says it. */
@Component({
  selector: 'mv-failed-reads',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isShown()) {
      <p i18n="@@frame.failed_reads">Some of this page could not be loaded. We keep trying.</p>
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
  protected readonly isShown = toSignal(inject(FailedReadsService).isUntold);
}
