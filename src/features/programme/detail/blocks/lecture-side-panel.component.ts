import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ExternalLinkDirective } from '@core/links/external-link.directive';

/** What stands beside a session: its chat or its survey, under a title. */
@Component({
  selector: 'kiv-lecture-detail-lib-side-panel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ExternalLinkDirective, MatIcon, MatIconButton],
  template: `
    <header>
      <h2>{{ label() }}</h2>
      @if (page(); as page) {
        <a matIconButton title="Open in a new tab" i18n-title="@@lecture_detail_lib.side_panel.open" [kivDeviceLibExternalLink]="page">
          <mat-icon svgIcon="kiv-new-tab" />
        </a>
      }
      <button
        matIconButton
        type="button"
        aria-label="Close"
        i18n-aria-label="@@common_lib.dialog_actions.close"
        (click)="closeClick.emit()"
      >
        <mat-icon svgIcon="kiv-close" />
      </button>
    </header>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
      overflow: hidden;
      border-radius: var(--mv-r-l);
      background: var(--mv-sheet);
    }

    header {
      display: flex;
      flex: none;
      align-items: center;
      min-height: 56px;
      padding-inline: 18px var(--mv-2);
      border-bottom: 1px solid var(--mv-line);
    }

    h2 {
      flex: 1;
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }
  `,
})
export class LectureSidePanelComponent {
  readonly label = input.required<string>();
  /** The address of what it shows in a frame. Some sites refuse that. */
  readonly page = input<string>();
  readonly closeClick = output();
}
