import { inject, Injectable } from '@angular/core';
import { AccountService } from '@repositories/account/account.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';

/** Whether others may reach the user, as stored in the account. Each change returns whether it succeeded. */
@Injectable({ providedIn: 'root' })
export class PresenceFacade {
  private readonly accounts = inject(AccountService);
  private readonly errors = inject(ErrorNotificationService);

  updateVideo(isReachableVideo: boolean): Promise<boolean> {
    return this.errors.follow(this.accounts.update({ isReachableVideo }));
  }

  updateChat(isReachableChat: boolean): Promise<boolean> {
    return this.errors.follow(this.accounts.update({ isReachableChat }));
  }
}
