import { inject, Injectable } from '@angular/core';
import { Locale } from '@core/locale/locale.api';
import { AccountService } from '@repositories/account/account.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';

@Injectable({ providedIn: 'root' })
export class AccountLocaleService {
  private readonly accounts = inject(AccountService);
  private readonly errors = inject(ErrorNotificationService);

  /** Answers whether the account has the language now. If not, the user has been told. */
  save(locale: Locale): Promise<boolean> {
    return this.errors.follow(this.accounts.update({ locale: Locale.toJson(locale) }));
  }
}
