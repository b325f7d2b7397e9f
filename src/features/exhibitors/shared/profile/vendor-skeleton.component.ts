import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The shape of an exhibitor that is being loaded. */
@Component({
  selector: 'kiv-vendor-display-lib-vendor-skeleton',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="mv-bone cover"></div>
    <div class="lines" role="progressbar" aria-label="Loading the exhibitor" i18n-aria-label="@@vendor_detail_lib.loading">
      <div class="logo"><div class="mv-bone"></div></div>
      <div class="mv-bone title"></div>
      @for (width of [40, 25, 100, 85]; track width) {
        <div class="mv-bone" [style.width.%]="width"></div>
      }
    </div>
  `,
  styleUrl: './vendor-skeleton.component.scss',
})
export class VendorSkeletonComponent {}
