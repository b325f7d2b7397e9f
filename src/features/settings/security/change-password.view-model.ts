import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { accountApi } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { formRefusal, type Refusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, map, type Observable, Subject } from 'rxjs';

export interface ChangePasswordView extends ActionState {
  /** False for an account that only logs in by links or through another provider. Undefined until it is known. */
  readonly hasPassword?: boolean;
}

export interface ChangePasswordEvent {
  readonly type: 'SUBMIT';
  readonly oldPassword: string;
  readonly newPassword: string;
}

@Injectable()
export class ChangePasswordViewModel {
  private readonly accounts = inject(AccountService);
  private readonly toasts = inject(ToastService);

  private readonly changing = new UserAction();
  private readonly refused = formRefusal(refusalText);
  private readonly successes = new Subject<void>();

  readonly view: Observable<ChangePasswordView> = combineLatest([this.changing.state, this.accounts.account]).pipe(
    map(([changing, account]) => ({ ...changing, hasPassword: account?.isPasswordSet })),
  );
  /** Emits when the new password is in force. */
  readonly changed: Observable<void> = this.successes;

  handle({ oldPassword, newPassword }: ChangePasswordEvent): void {
    this.changing.run(() => this.accounts.changePassword(oldPassword, newPassword), {
      done: () => {
        void this.toasts.simple($localize`:@@settings_lib.settings.security_prefs.password_changed:Your password has been changed`);
        this.successes.next();
      },
      refused: this.refused,
    });
  }
}

function refusalText(refusal: Refusal): string {
  const { WRONG_PASSWORD, INVALID_NEW_PASSWORD } = accountApi.changePassword.reasonEnum;
  switch (refusal.reason) {
    case WRONG_PASSWORD:
      return $localize`:@@settings_lib.settings.security_prefs.wrong_password:The old password is not correct.`;
    case INVALID_NEW_PASSWORD:
      return $localize`:@@settings_lib.settings.security_prefs.invalid_password:The new password cannot be used. Please choose another one.`;
    default:
      return linkErrorText(refusal);
  }
}
