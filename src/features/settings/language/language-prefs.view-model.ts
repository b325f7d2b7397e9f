/*
 * Keeps the language that the user has chosen apart from the one the app runs in, and saves it on
 * request. CHOOSE touches only the local state; CHANGE writes to the account and then hands the
 * language to the login locale. The view merges the progress and the error of the saving with the
 * choice.
 */
import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { LoginLocaleService } from '@navigation/signin/login-locale.service';
import { AccountService } from '@repositories/account/account.service';
import { CallGuardService } from '@ui-kit/dialogs/call-guard.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, map, type Observable } from 'rxjs';

export interface LanguagePrefsView extends ActionState {
  /** What the user has chosen. */
  readonly locale: Locale;
  /** It is not yet the language of the app. */
  readonly isChanged: boolean;
}

export type LanguagePrefsEvent = { readonly type: 'CHOOSE'; readonly locale: Locale } | { readonly type: 'CHANGE' };

@Injectable()
export class LanguagePrefsViewModel {
  private readonly accounts = inject(AccountService);
  private readonly calls = inject(CallGuardService);
  private readonly loginLocale = inject(LoginLocaleService);
  private readonly location = inject(Location);
  /**
   * Read once, as the measure for isChanged and for whether there is anything to save.
   */
  private readonly current = inject(LocaleService).locale;

  private readonly saving = new UserAction();
  private readonly refused = formRefusal();
  private readonly state = new ViewState({ chosen: this.current });

  readonly view: Observable<LanguagePrefsView> = combineLatest([this.saving.state, this.state]).pipe(
    map(([saving, { chosen }]) => ({ ...saving, locale: chosen, isChanged: chosen !== this.current })),
  );

  handle(event: LanguagePrefsEvent): void {
    switch (event.type) {
      case 'CHOOSE':
        // The error belongs to the attempt with the former choice and would otherwise stay beside
        // the new one.
        this.saving.clearError();
        return this.state.update({ chosen: event.locale });
      case 'CHANGE':
        // Hands over the value of this moment, so a choice made while the guard is still asking
        // does not alter what is saved.
        return void this.change(this.state.value.chosen);
    }
  }

  /** The page loads anew, because all texts change. */
  private async change(locale: Locale): Promise<void> {
    // The comparison comes first, so that the guard is not asked when there is nothing to change.
    if (locale === this.current || !(await this.calls.mayEnd())) return;
    this.saving.run(() => this.accounts.update({ locale: Locale.toJson(locale) }), {
      // Runs after the update, and reads the path only then, so it is the one the user is at by
      // that time.
      done: () => this.loginLocale.setLocale(locale, this.location.path()),
      refused: this.refused,
    });
  }
}
