import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { ExternalLinkDirective } from '@core/links/external-link.directive';

/** Covers the frame of a meeting that does not answer. Its parent is positioned. */
@Component({
  selector: 'mv-silent-meeting',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ExternalLinkDirective, MatIcon],
  template: `
    <p role="alert" i18n="@@jitsi_lib.silent">The video call has not answered yet. Your browser or your network may be blocking it.</p>
    <a [kivDeviceLibExternalLink]="address()">
      <ng-container i18n="@@lecture_detail_lib.side_panel.open">Open in a new tab</ng-container><mat-icon svgIcon="kiv-new-tab" />
    </a>
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      overflow: auto;
      padding: 0 var(--mv-3);
      background: var(--mv-field);
      color: var(--mv-on-field);
      font: var(--mv-body-s);
      text-align: center;
    }

    p {
      max-width: 40ch;
      margin: 0;
    }

    a {
      display: flex;
      flex: none;
      align-items: center;
      gap: var(--mv-1);
      min-height: 44px;
      color: inherit;
      font-weight: 600;
    }

    mat-icon {
      width: 18px;
      height: 18px;
    }
  `,
})
export class SilentMeetingComponent {
  /** That of the meeting. */
  readonly address = input.required<string>();
}
