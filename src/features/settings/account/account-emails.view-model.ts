/*
 * Merges the account, two running actions and a little local state into the view of the e-mail
 * settings, and carries out the events on it. Changing the primary address and adding a new one
 * have separate actions, so the progress and error of one do not show up at the other. The
 * addresses themselves come from the account alone: after a change, the list is new when the
 * account emits again.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { isSameEmail } from '@core/values/same-email';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { accountApi } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, map, type Observable } from 'rxjs';

export interface AccountEmailsView {
  /** The one to log in with. */
  readonly email: string;
  readonly alias: readonly string[];
  /** `email` is the alias that becomes the primary address. */
  readonly change: ActionState & { readonly email?: string };
  readonly adding: ActionState;
  /** The new address that a link was sent to. */
  readonly sentTo?: string;
}

export type AccountEmailsEvent =
  | { readonly type: 'ASK_TO_MAKE_PRIMARY' | 'MAKE_PRIMARY' | 'ASK_TO_DELETE' | 'ADD'; readonly email: string }
  | { readonly type: 'EDIT_NEW_EMAIL' };

@Injectable()
export class AccountEmailsViewModel {
  private readonly accounts = inject(AccountService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly deletions = inject(DeletionService);
  private readonly toasts = inject(ToastService);

  private readonly changing = new UserAction();
  private readonly adding = new UserAction();
  /**
   * Used by both actions, so `refusalText` has to cope with the refusals of either request.
   */
  private readonly refused = formRefusal(refusalText);
  /**
   * `email` says which alias the `changing` action is about; `sentTo` is set only after a link was
   * sent.
   */
  private readonly state = new ViewState<{ readonly email?: string; readonly sentTo?: string }>({});

  /**
   * Emits once all four sources have a value. Without an account, the address is empty and the
   * list has no entries.
   */
  readonly view: Observable<AccountEmailsView> = combineLatest([
    this.accounts.account,
    this.changing.state,
    this.adding.state,
    this.state,
  ]).pipe(
    map(([account, change, adding, { email, sentTo }]) => ({
      email: account?.email ?? '',
      alias: account?.alias ?? [],
      change: { ...change, email },
      adding,
      sentTo,
    })),
  );

  constructor() {
    // Drops the note about the sent link as soon as the address belongs to the account, whether as
    // primary address or as alias. `takeUntilDestroyed` without an argument needs an injection
    // context, hence the constructor.
    this.accounts.account.pipe(takeUntilDestroyed()).subscribe((account) => {
      const { sentTo } = this.state.value;
      if (account && [account.email, ...account.alias].some((it) => isSameEmail(it, sentTo))) this.state.update({ sentTo: undefined });
    });
  }

  handle(event: AccountEmailsEvent): void {
    switch (event.type) {
      case 'ASK_TO_MAKE_PRIMARY':
        return this.askToMakePrimary(event.email);
      case 'MAKE_PRIMARY':
        // Must come before the update below. Otherwise a second click during a request would put
        // its address next to the progress of the first one.
        if (this.changing.inProgress) return;
        // Stays set after the action has ended, so that an error is still shown at the alias it
        // belongs to.
        this.state.update({ email: event.email });
        return this.changing.run(() => this.makePrimary(event.email), {
          done: () => this.tellPrimary(event.email),
          refused: this.refused,
        });
      case 'ASK_TO_DELETE':
        return this.askToDelete(event.email);
      case 'ADD':
        // Takes back the note about an earlier link first. If the new request is refused, the
        // error then stands alone.
        this.state.update({ sentTo: undefined });
        return this.adding.run(() => this.accounts.sendEmailAliasLink(event.email, false), {
          done: () => this.state.update({ sentTo: event.email }),
          refused: this.refused,
        });
      case 'EDIT_NEW_EMAIL':
        // A refusal applies to the address that was sent, so it goes as soon as the user edits the
        // field.
        return this.adding.clearError();
    }
  }

  private makePrimary(email: string) {
    return this.accounts.updateEmailAlias(email, 'PRIMARY');
  }

  private tellPrimary(email: string): void {
    void this.toasts.simple($localize`:@@settings_lib.settings.account_prefs.primary_changed:You now log in with ${email}:email:`);
  }

  /**
   * Asks first, and lets the dialog's button run the request, so its progress does not appear in
   * `change` as it does with `MAKE_PRIMARY`. The toast appears only for the result `DONE`, the
   * button's `action`; cancelling ends without one.
   */
  private askToMakePrimary(email: string): void {
    this.dialogs
      .open({
        title: $localize`:@@settings_lib.settings.account_prefs.primary_popup.title:Make this your primary address?`,
        text: $localize`:@@settings_lib.settings.account_prefs.primary_popup.text:You will log in with ${email}:email:, and get our emails there. Your contacts can see it.`,
        clickOutsideToClose: true,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: {
          label: $localize`:@@settings_lib.settings.account_prefs.make_primary:Make primary`,
          run: () => this.makePrimary(email),
          action: 'DONE',
        },
      })
      .subscribe((result) => result === 'DONE' && this.tellPrimary(email));
  }

  private askToDelete(email: string): void {
    void this.deletions.ask({
      title: $localize`:@@settings_lib.settings.account_prefs.delete_alias.title:Remove this address?`,
      text: $localize`:@@settings_lib.settings.account_prefs.delete_alias.text:Tickets and invitations that are sent to ${email}:email: will no longer reach your account.`,
      answers: [$localize`:@@cancel:Cancel`, $localize`:@@settings_lib.settings.account_prefs.delete_alias.submit:Remove address`],
      run: () => this.accounts.updateEmailAlias(email, 'DELETE'),
    });
  }
}

function refusalText(refusal: Refusal): string {
  // Only this reason gets a text of its own, which names the problem with the field. The others
  // get the general words.
  return refusal.reason === accountApi.sendEmailAliasLink.reasonEnum.INVALID_EMAIL
    ? $localize`:@@login_signin_lib.email_input.not_a_valid_email:Not a valid email`
    : refusalWords(refusal);
}
