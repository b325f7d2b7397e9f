/*
 * Draws the bar and leaves all decisions to its view model: the two buttons send events there, and
 * the progress state comes back as a signal that marks the first button as busy. Whether the bar
 * is shown at all is not decided here. The paragraph's id gives the host region its accessible
 * name, so the two must change together.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { NotificationPermissionBarViewModel } from './notification-permission-bar.view-model';

/** Offers browser notifications. The browser's permission prompt appears only after the user accepts. */
@Component({
  selector: 'kiv-notification-lib-notification-permission-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton],
  providers: [NotificationPermissionBarViewModel],
  template: `
    <mat-icon svgIcon="kiv-notifications" />
    <p id="notification-offer" i18n="@@notification_lib.permission_bar.text">
      Get notified of new messages and changes, even when this page is closed.
    </p>
    <button
      matButton="outlined"
      [attr.aria-busy]="view().inProgress"
      (click)="viewModel.handle({ type: 'ACTIVATE' })"
      i18n="@@notification_lib.permission_bar.activate"
    >
      Turn on notifications
    </button>
    <button matIconButton i18n-title="@@button_label.hide" title="Hide" (click)="viewModel.handle({ type: 'POSTPONE' })">
      <mat-icon svgIcon="kiv-close" />
    </button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--mv-3);
      padding: 6px var(--mv-5);
      border-bottom: 1px solid var(--mv-line);
      background: var(--mv-sheet);
      font: var(--mv-body-s);
    }

    :host > mat-icon {
      flex: none;
      color: var(--mv-accent);
    }

    p {
      flex: 1;
    }
  `,
  host: { role: 'region', 'aria-labelledby': 'notification-offer' },
})
export class NotificationPermissionBarComponent {
  /**
   * Comes from the component's own `providers`, so each bar has its own progress state, which ends
   * with the bar.
   */
  protected readonly viewModel = inject(NotificationPermissionBarViewModel);
  /**
   * `requireSync` throws unless the state emits during subscription; in return the template never
   * has to handle an undefined view.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
