/*
 * Counts a QR code down from one minute and offers a button for another minute once the time is
 * up. `expiresAt` holds the end of the period and `now` the time as last read. `view` is derived
 * from both, so that a new value of either one updates the template. The service opens the dialog
 * and keeps a second one from opening beside it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';
import { MINUTE, SECOND } from '@core/time/time-units';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { interval, map, merge, skip } from 'rxjs';
import { sampleQrCode } from './sample-qr-code';

/** A QR code that expires after a minute. It is a sample: the backend has none that expire. */
@Component({
  selector: 'kiv-qr-display-lib-qr-display-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, MatButton, MatIcon, MatProgressSpinner],
  template: `
    <mv-dialog heading="QR Code" i18n-heading="@@profile_connect_lib.qr_code">
      <div class="code">
        @if (view(); as view) {
          @if (!view.isExpired) {
            <p i18n="@@qr_display_lib.qr_display.time_remaining">
              QR code expires in <span>{{ view.remaining }}</span>
            </p>
          } @else {
            <button matButton="filled" type="button" (click)="refresh()">
              <mat-icon svgIcon="kiv-reload" />
              <ng-container i18n="@@Refresh">Refresh</ng-container>
            </button>
          }
          <img alt="" [class.expired]="view.isExpired" [src]="image" />
        } @else {
          <mat-spinner diameter="32" aria-label="Loading" i18n-aria-label="@@login_signin_lib.loading" />
        }
      </div>
    </mv-dialog>
  `,
  styles: `
    .code {
      display: grid;
      gap: var(--mv-3);
      justify-items: center;
    }

    p {
      min-height: 40px; // that of the button
      line-height: 40px;
    }

    span {
      display: inline-block;
      width: 5ch;
      font-variant-numeric: tabular-nums;
      text-align: end;
    }

    img {
      width: 100%;
      border-radius: var(--mv-r-l);
    }

    .expired {
      opacity: 0.2;
    }
  `,
})
export class QrDisplayComponent {
  private readonly time = inject(CurrentTimeFacade);
  /**
   * The interval only says when to look at the clock. The value comes from `time.now`, so late
   * ticks do not add up to a wrong countdown. A changed offset is taken over at once, without
   * waiting for the next tick.
   */
  private readonly now = toSignal(merge(interval(SECOND), this.time.offset.pipe(skip(1))).pipe(map(() => this.time.now)));
  private readonly expiresAt = signal(this.time.now.getTime() + MINUTE);

  protected readonly image = sampleQrCode;
  /** Undefined for the first second. */
  protected readonly view = computed(() => {
    const now = this.now();
    // Before the first tick `now` is undefined, and `&&` passes that on, so the template shows the
    // spinner.
    const remaining = now && this.expiresAt() - now.getTime();
    // With 59,000 ms left the text is 00:59. At exactly 0 the code already counts as expired.
    return remaining === undefined
      ? undefined
      : { isExpired: remaining <= 0, remaining: formatTimespan(remaining, TimespanFormat.MM_SS, '') };
  });

  protected refresh(): void {
    // This takes effect at once, though `now` is still that of the last tick: 400 ms after a tick,
    // 60,400 ms remain until the next one.
    this.expiresAt.set(this.time.now.getTime() + MINUTE);
  }
}

@Injectable({ providedIn: 'root' })
export class QrDisplayDialogService {
  private readonly dialogs = inject(DialogService);
  private isOpen = false;

  /** Does nothing while it is shown. */
  show(): void {
    if (this.isOpen) return;
    // Set before the dialog opens and reset however it closes, or `show` would never open it
    // again.
    this.isOpen = true;
    const dialog = this.dialogs.open(QrDisplayComponent, { size: 'small' });
    dialog.afterClosed().subscribe(() => (this.isOpen = false));
  }
}
