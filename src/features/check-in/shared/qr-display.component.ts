import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { MINUTE } from '@core/time/time-units';
import { formatTimespan, TimespanFormat } from '@core/time/timespan';
import encodeQR from 'qr';

/** A QR code that expires after a minute, for a dialog. The code is a sample: the backend has none that expire. */
@Component({
  selector: 'kiv-qr-display-lib-qr-display',
  imports: [MatButton, MatIcon],
  template: `
    @if (remaining() > 0) {
      <p i18n="@@qr_display_lib.qr_display.time_remaining">QR code expires in {{ clock() }}</p>
    } @else {
      <button matButton="filled" type="button" (click)="refresh()">
        <mat-icon svgIcon="kiv-reload" />
        <ng-container i18n="@@Refresh">Refresh</ng-container>
      </button>
    }
    <img alt="" [class.expired]="remaining() <= 0" [src]="image" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-3);
      justify-items: center;
    }

    p {
      display: flex;
      align-items: center;
      min-height: 40px; /* that of the button */
      font-variant-numeric: tabular-nums;
    }

    img {
      width: 100%;
      max-width: 450px;
      border-radius: var(--mv-r-l);
      background: white;
    }

    .expired {
      opacity: 0.2;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QrDisplayComponent {
  private readonly time = inject(CurrentTimeFacade);
  private readonly now = toSignal(this.time.date, { requireSync: true });
  private readonly expiresAt = signal(this.time.now.getTime() + MINUTE);

  protected readonly image = `data:image/svg+xml,${encodeURIComponent(encodeQR('Mivora sample', 'svg', { border: 4 }))}`;
  /** In milliseconds. */
  protected readonly remaining = computed(() => this.expiresAt() - this.now().getTime());
  protected readonly clock = computed(() => formatTimespan(this.remaining(), TimespanFormat.MM_SS, ''));

  protected refresh(): void {
    this.expiresAt.set(this.time.now.getTime() + MINUTE);
  }
}
