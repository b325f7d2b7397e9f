/*
 * Follows the locale of the account and, when it comes to differ from that of the page, asks
 * whether to reload. A change passes through a pause and several checks to the popup; only a
 * confirmed one goes on to the leave guard and then to LoginLocaleService, which sets the locale
 * for the current path.
 */
import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { ReloadService } from '@core/session/reload.service';
import { SECOND } from '@core/time/time-units';
import { AccountService } from '@repositories/account/account.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { debounceTime, distinctUntilChanged, exhaustMap, filter, map, skip } from 'rxjs';
import { LeaveGuardService } from '../history/leave-guard.service';
import { LoginLocaleService } from '../signin/login-locale.service';

/** Offers to load the page anew when the user has changed the language in another tab or on another device: it would mix both. */
@Injectable({ providedIn: 'root' })
export class LanguageChangePopupService {
  private readonly account = inject(AccountService).account;
  private readonly locale = inject(LocaleService);
  private readonly reload = inject(ReloadService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly leaving = inject(LeaveGuardService);
  private readonly loginLocale = inject(LoginLocaleService);
  private readonly location = inject(Location);

  /** To be called once, after the start. */
  watch(): void {
    // The first locale is only the starting point: of "de", "de", "en" just "en" goes on. The
    // checks come after the pause, so they see the state of that moment, and a change that is
    // taken back within the second asks nothing. While the popup is open, further changes are
    // dropped rather than opening a second one.
    this.account
      .pipe(
        filter((account) => !!account),
        map(({ locale }) => locale),
        distinctUntilChanged(),
        skip(1),
        debounceTime(SECOND), // the tab in which the user has chosen it loads anew by itself
        filter((locale) => !this.reload.isLeaving && !this.locale.isForced && !this.locale.isLocale(locale)),
        exhaustMap((locale) => this.ask(locale)),
        filter((locale) => !!locale),
      )
      .subscribe(async (locale) => {
        // The path is read only now, since the user can have moved on while the popup was open.
        if (await this.leaving.mayLeavePage()) this.loginLocale.setLocale(locale, this.location.path());
      });
  }

  /**
   * Yields the locale if the user agrees; an empty result is filtered out by the caller.
   */
  private ask(locale: Locale) {
    return this.dialogs.open({
      title: $localize`:@@startup.language_change.title:Your language has changed`,
      text: $localize`:@@startup.language_change.text:You have chosen another language in another tab or on another device. It appears here when the page is loaded again.`,
      cancelButton: { label: $localize`:@@firebase.push.permissions.popup_cancel_button_label:Later` },
      submitButton: { label: $localize`:@@notification_lib.error.reload_now:Reload`, action: locale },
      closeOnNavigation: false,
    });
  }
}
