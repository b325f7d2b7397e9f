import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { ExternalLinkDirective } from '@core/links/external-link.directive';

/**
 * Stands beside the frame of another site. Some sites do not let themselves be shown in a frame, and some networks block them, which nobody
 * can find out.
 */
@Component({
  selector: 'mv-new-tab-link',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ExternalLinkDirective, MatIcon],
  template: `
    <a [kivDeviceLibExternalLink]="address()">
      <ng-container i18n="@@lecture_detail_lib.side_panel.open">Open in a new tab</ng-container><mat-icon svgIcon="kiv-new-tab" />
    </a>
  `,
  styles: `
    :host {
      display: block;
      flex: none;
      width: fit-content;
      color: var(--mv-accent);
      font: var(--mv-body-s);
    }

    a {
      display: flex;
      align-items: center;
      gap: var(--mv-1);
      min-height: 44px;
      color: inherit;
    }

    mat-icon {
      flex: none;
      width: 18px;
      height: 18px;
    }
  `,
})
export class NewTabLinkComponent {
  readonly address = input.required<string>();
}
