/*
 * Draws a square with the logo fitted whole inside it, or an exhibitor icon at half the size when
 * there is none. The aspect ratio derives one side from the other, so a host needs to set only one
 * of them.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

/** The logo of an exhibitor on white paper, as large as its host. */
@Component({
  selector: 'mv-vendor-logo',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    @if (logo(); as logo) {
      <img alt="" [src]="logo" />
    } @else {
      <mat-icon svgIcon="kiv-exhibitor" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template: 100% / 100%;
      flex: none;
      place-items: center;
      box-sizing: border-box;
      aspect-ratio: 1;
      overflow: hidden;
      border-radius: var(--mv-r-l);
      background: var(--mv-paper);
    }

    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: contain;
    }

    mat-icon {
      width: 50%;
      height: 50%;
      color: var(--mv-field-3);
      forced-color-adjust: none;
    }
  `,
})
export class VendorLogoComponent {
  /**
   * An empty string shows the icon too, since the template tests for a truthy value.
   */
  readonly logo = input<string>();
}
