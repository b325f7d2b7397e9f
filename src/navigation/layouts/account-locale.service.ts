import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { Locale } from '@core/locale/locale.api';
import { AccountService } from '@repositories/account/account.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { lastValueFrom } from 'rxjs';

@Injectable({ providedIn: 'root' })
export class AccountLocaleService {
  private readonly accounts = inject(AccountService);
  private readonly errors = inject(ErrorNotificationService);

  /** Answers whether the account has the language now. If not, the user has been told. */
  async save(locale: Locale): Promise<boolean> {
    const end = await lastValueFrom(this.accounts.update({ locale: Locale.toJson(locale) }));
    if (end.status === 'ERROR') void this.errors.showErrorPopup(linkErrorText(end));
    return end.status === 'SUCCESS';
  }
}
