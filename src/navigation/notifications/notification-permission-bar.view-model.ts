/*
 * Connects the bar's two buttons to the push channel and to the service that decides on the offer.
 * Accepting runs as a tracked action, whose state is the view; postponing just stores a date and
 * hides the bar.
 */
import { inject, Injectable } from '@angular/core';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import type { Observable } from 'rxjs';
import { ChannelService } from './channel.service';
import { NotificationPermissionService } from './notification-permission.service';

/** In progress while the browser asks the user, or push is being set up. */
export type NotificationPermissionBarView = ActionState;

export interface NotificationPermissionBarEvent {
  readonly type: 'ACTIVATE' | 'POSTPONE';
}

@Injectable()
export class NotificationPermissionBarViewModel {
  private readonly permission = inject(NotificationPermissionService);
  private readonly channel = inject(ChannelService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly activating = new UserAction();

  readonly view: Observable<NotificationPermissionBarView> = this.activating.state;

  handle({ type }: NotificationPermissionBarEvent): void {
    switch (type) {
      case 'ACTIVATE':
        return this.activating.run(() => this.activate());
      case 'POSTPONE':
        return this.permission.postpone();
    }
  }

  /**
   * Hides the bar whatever the outcome. A refusal in the browser's prompt does not reject, so it
   * ends here without a popup.
   */
  private async activate(): Promise<void> {
    try {
      await this.channel.activatePushNotifications();
    } catch {
      // Not awaited, so the bar goes away while the popup is still open.
      void this.errors.showErrorPopup(
        $localize`:@@notification_lib.permission_bar.failed:Notifications could not be turned on. We will try again the next time you open this page.`,
      );
    }
    // Stores nothing, unlike `postpone`, so the next page load decides afresh.
    this.permission.hide();
  }
}
