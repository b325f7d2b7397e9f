import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** What stands beside a session: its chat or its survey, under a title. */
@Component({
  selector: 'kiv-lecture-detail-lib-side-panel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  template: `
    <header>
      <h2>{{ label() }}</h2>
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
      justify-content: space-between;
      min-height: 56px;
      padding-inline: 18px var(--mv-2);
      border-bottom: 1px solid var(--mv-line);
    }

    h2 {
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }
  `,
})
export class LectureSidePanelComponent {
  readonly label = input.required<string>();
  readonly closeClick = output();
}
