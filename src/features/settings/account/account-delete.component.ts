/*
 * Explains what deleting the account means and offers a button that starts it. A click becomes a
 * `SEND_LINK` event; the view model's action state comes back as a signal, which marks the button
 * as busy while the request runs and shows a refusal in an alert below it. Success is not drawn
 * here, as the view model reports it in a dialog.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { ConfigService } from '@core/config/config.service';
import { AccountDeleteViewModel } from './account-delete.view-model';

/** Asks for the e-mail whose link deletes the account. */
@Component({
  selector: 'kiv-settings-lib-account-delete',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  providers: [AccountDeleteViewModel],
  template: `
    <p>
      <ng-container i18n="@@settings_lib.settings.account_prefs.delete_account_permanently_text_1">
        If you want to permanently delete your account you can do this here. Once you have deleted your account you won't be able to
        reactivate it or retrieve any of the chat messages or documents. If you don’t have access to your email, please send a request to
      </ng-container>
      <a [href]="'mailto:' + supportEmail">{{ supportEmail }}</a>
    </p>
    <button
      matButton="outlined"
      class="danger"
      [attr.aria-busy]="view().inProgress"
      (click)="viewModel.handle({ type: 'SEND_LINK' })"
      i18n="@@settings_lib.settings.account_prefs.delete_account_permanently_btn"
    >
      Delete account permanently
    </button>
    @if (view().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    <p i18n="@@settings_lib.settings.account_prefs.delete_account_permanently_text_2">
      If you simply don’t want to be visible as participant of an event you visited you can leave this event but keep your chat exchange. To
      do this please go to Settings > Networks and leave the event.
    </p>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-4);
      font: var(--mv-body-s);
    }

    button {
      justify-self: end;
    }
  `,
  styleUrl: './danger.scss',
})
export class AccountDeleteComponent {
  protected readonly viewModel = inject(AccountDeleteViewModel);
  /**
   * Has to have a value from the start, because `requireSync` throws if the state does not emit
   * during subscription.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  /**
   * Serves as both the visible text and the `mailto:` target, for users who cannot open the e-mail
   * that the button asks for.
   */
  protected readonly supportEmail = inject(ConfigService).supportEmail;
}
