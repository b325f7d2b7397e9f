import { inject, Injectable } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { AccountService } from '@repositories/account/account.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';

@Injectable({ providedIn: 'root' })
export class AccountLocaleService {
  private readonly accounts = inject(AccountService);
  private readonly errors = inject(ErrorNotificationService);

  /** Returns whether the language was saved to the account. A failure is shown to the user. */
  save(locale: Locale): Promise<boolean> {
    return this.errors.follow(this.accounts.update({ locale: Locale.toJson(locale) }));
  }
}
