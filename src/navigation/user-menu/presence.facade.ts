import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import type { AccountChanges } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { lastValueFrom } from 'rxjs';

/** Whether others may reach the user, which the account keeps. Each change answers whether it was made. */
@Injectable({ providedIn: 'root' })
export class PresenceFacade {
  private readonly accounts = inject(AccountService);
  private readonly errors = inject(ErrorNotificationService);

  updateVideo(isReachableVideo: boolean): Promise<boolean> {
    return this.update({ isReachableVideo });
  }

  updateChat(isReachableChat: boolean): Promise<boolean> {
    return this.update({ isReachableChat });
  }

  private async update(changes: AccountChanges): Promise<boolean> {
    const end = await lastValueFrom(this.accounts.update(changes));
    if (end.status === 'ERROR') void this.errors.showErrorPopup(linkErrorText(end));
    return end.status === 'SUCCESS';
  }
}
