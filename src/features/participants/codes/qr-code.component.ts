import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import encodeQR from 'qr';

/** A text as a QR code, as wide as its parent. Dark on light also in dark colours: not every camera reads the opposite. */
@Component({
  selector: 'kiv-profile-connect-lib-qr-code',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg role="img" shape-rendering="crispEdges" [attr.viewBox]="'0 0 ' + rows().length + ' ' + rows().length" [attr.aria-label]="label()">
      <path fill="currentcolor" [attr.d]="path()" />
    </svg>
  `,
  styles: `
    :host {
      display: block;
      overflow: hidden;
      border-radius: var(--mv-r-l);
      background: var(--mv-paper);
      color: var(--mv-field);
      forced-color-adjust: none;
    }

    svg {
      display: block;
      width: 100%;
    }
  `,
})
export class QrCodeComponent {
  readonly text = input.required<string>();
  /** What the code is, for those who do not see it. */
  readonly label = input.required<string>();

  protected readonly rows = computed(() => encodeQR(this.text(), 'raw', { border: 4 }));
  protected readonly path = computed(() =>
    this.rows()
      .flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : '')))
      .join(''),
  );
}
