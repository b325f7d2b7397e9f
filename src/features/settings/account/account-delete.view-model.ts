/*
 * Sends the request for the deletion e-mail and exposes its progress. The view is the state of a
 * single `UserAction`, so a refusal turned into text by `formRefusal` shows up there, while
 * success opens a dialog.
 */
import { inject, Injectable } from '@angular/core';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { AccountService } from '@repositories/account/account.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import type { Observable } from 'rxjs';

export interface AccountDeleteEvent {
  readonly type: 'SEND_LINK';
}

@Injectable()
export class AccountDeleteViewModel {
  private readonly accounts = inject(AccountService);
  private readonly dialogs = inject(GenericDialogService);
  /**
   * Holds both progress and error, so this class needs no state of its own.
   */
  private readonly sending = new UserAction();
  private readonly refused = formRefusal();

  readonly view: Observable<ActionState> = this.sending.state;

  handle(event: AccountDeleteEvent): void {
    switch (event.type) {
      case 'SEND_LINK':
        return this.sending.run(() => this.accounts.sendDeleteAccountVerificationEmail(), {
          // Wrapped in an arrow function to keep `this` when the action calls it later.
          done: () => this.tellSent(),
          refused: this.refused,
        });
    }
  }

  private tellSent(): void {
    this.dialogs.open({
      title: $localize`:@@settings_lib.settings.account_prefs.delete_popup.title:Delete account`,
      text: $localize`:@@settings_lib.settings.account_prefs.delete_popup.text:We sent you an email to confirm your request - sad to see you leave`,
      submitButton: { label: $localize`:@@ok:OK` },
    });
  }
}
