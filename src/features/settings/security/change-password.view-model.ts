/*
 * Changes a user's password, or sends a link for choosing one to an account that has none. Both
 * requests run through the same UserAction, whose state is merged with the account into the view.
 * Refusals become sentences in refusalText, and a completed change shows a toast and then emits on
 * changed, which tells the form to empty itself.
 */
import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { authApi, LoginReason } from '@core/session/auth.api';
import { LoginActionService } from '@core/session/login-action.service';
import { LoginService } from '@core/session/login.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { accountApi } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, map, type Observable, Subject } from 'rxjs';

export interface ChangePasswordView extends ActionState {
  /** Set for an account that only logs in by links or through another provider: it chooses a password by a link, too. */
  readonly emailWithoutPassword?: string;
}

export type ChangePasswordEvent =
  | { readonly type: 'SUBMIT'; readonly oldPassword: string; readonly newPassword: string }
  | { readonly type: 'EDIT' }
  | { readonly type: 'SEND_LINK'; readonly email: string };

@Injectable()
export class ChangePasswordViewModel {
  private readonly accounts = inject(AccountService);
  private readonly api = inject(HttpApiCallService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly toasts = inject(ToastService);
  private readonly session = inject(LoginService);
  private readonly login = inject(LoginActionService);

  /**
   * Shared by both requests, so the view has one state of progress and one error for the two.
   */
  private readonly changing = new UserAction();
  private readonly refused = formRefusal(refusalText);
  /**
   * A plain Subject does not replay, so whoever subscribes after a change hears nothing of it.
   */
  private readonly successes = new Subject<void>();

  /**
   * Compares with false on purpose. While the account is not loaded, isPasswordSet is undefined,
   * and offering a link then would be premature.
   */
  readonly view: Observable<ChangePasswordView> = combineLatest([this.changing.state, this.accounts.account]).pipe(
    map(([changing, account]) => ({ ...changing, emailWithoutPassword: account?.isPasswordSet === false ? account.email : undefined })),
  );
  /** Emits when the new password is in force. */
  readonly changed: Observable<void> = this.successes;

  handle(event: ChangePasswordEvent): void {
    switch (event.type) {
      case 'SUBMIT':
        // The third argument gives accounts.changePassword a way to find out by a login whether
        // the new password is in force. The old password cannot tell it that.
        return this.changing.run(
          () => this.accounts.changePassword(event.oldPassword, event.newPassword, () => this.logIn(event.newPassword)),
          {
            done: () => {
              void this.toasts.simple($localize`:@@settings_lib.settings.security_prefs.password_changed:Your password has been changed`);
              this.successes.next();
            },
            refused: this.refused,
          },
        );
      case 'EDIT':
        // Typing again takes away the message of the last attempt, as it was about other input.
        return this.changing.clearError();
      case 'SEND_LINK':
        return this.changing.run(() => this.api.post(authApi.sendPasswordReset, { email: event.email, hyperlink: null }), {
          done: () => this.tellSent(event.email),
          refused: this.refused,
        });
    }
  }

  /** Tries whether a password is in force. The session stays as it is. */
  private logIn(password: string): Observable<{ readonly success: true } | null | undefined> {
    const request = { email: this.session.email() ?? '', password, hyperlink: null, ...this.login.client() };
    // There are three answers. A successful login gives { success: true }, and a reply with
    // INVALID_PASSWORD gives null: the password is not in force. Any other reason gives undefined,
    // because a login refused for something else proves nothing about the password. Callers must
    // therefore not treat null and undefined alike.
    return this.api
      .post(authApi.login, request)
      .pipe(map((reply) => (reply.success ? { success: true } : reply.reason === LoginReason.INVALID_PASSWORD ? null : undefined)));
  }

  private tellSent(email: string): void {
    this.dialogs.open({
      title: $localize`:@@login_signin_lib.resend_password_reset.title:We have sent you an email!`,
      text: $localize`:@@settings_lib.settings.security_prefs.link_sent:Open the link in it, and choose your password. We have sent it to ${email}:email:.`,
      submitButton: { label: $localize`:@@ok:OK` },
    });
  }
}

/**
 * Only the two reasons that concern a field of this form have their own words. Everything else,
 * including a refused link, gets the general text of refusalWords.
 */
function refusalText(refusal: Refusal): string {
  const { WRONG_PASSWORD, INVALID_NEW_PASSWORD } = accountApi.changePassword.reasonEnum;
  switch (refusal.reason) {
    case WRONG_PASSWORD:
      return $localize`:@@settings_lib.settings.security_prefs.wrong_password:The old password is not correct.`;
    case INVALID_NEW_PASSWORD:
      return $localize`:@@settings_lib.settings.security_prefs.invalid_password:The new password cannot be used. Please choose another one.`;
    default:
      return refusalWords(refusal);
  }
}
