import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { VendorDisplayEvent } from '../shared/profile/vendor-display-view';

/** Tells admins that they see the page of an exhibitor as participants do, and leads back. */
@Component({
  selector: 'kiv-vendor-display-lib-vendor-display-audience-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    <p i18n="@@vendor_detail_lib.admin_preview.participant.message">You are viewing this company profile in participant view</p>
    <button
      matButton="outlined"
      type="button"
      (click)="action.emit({ type: 'DISPLAY_AUDIENCE', audience: 'ADMIN' })"
      i18n="@@vendor_detail_lib.admin_preview.participant.button"
    >
      Switch to admin view
    </button>
  `,
  styles: `
    :host {
      position: sticky;
      top: 0;
      z-index: 2;
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--mv-3);
      padding: var(--mv-2) var(--mv-4);
      background: var(--mv-ink);
      color: var(--mv-sheet);
      font: var(--mv-label);
    }

    button {
      --mat-button-outlined-label-text-color: currentColor;
      --mat-button-outlined-outline-color: currentColor;
      flex: none;
    }
  `,
})
export class AudienceSelectComponent {
  readonly action = output<VendorDisplayEvent>();
}
