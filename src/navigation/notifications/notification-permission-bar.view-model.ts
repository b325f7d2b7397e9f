import { inject, Injectable } from '@angular/core';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { BehaviorSubject, Observable } from 'rxjs';
import { ChannelService } from './channel.service';
import { NotificationPermissionService } from './notification-permission.service';

export interface NotificationPermissionBarView {
  /** The browser asks the user, or push is being set up. */
  readonly isActivating: boolean;
}

export interface NotificationPermissionBarEvent {
  readonly type: 'ACTIVATE' | 'POSTPONE';
}

@Injectable()
export class NotificationPermissionBarViewModel {
  private readonly permission = inject(NotificationPermissionService);
  private readonly channel = inject(ChannelService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly state = new BehaviorSubject<NotificationPermissionBarView>({ isActivating: false });

  readonly view: Observable<NotificationPermissionBarView> = this.state.asObservable();

  handle({ type }: NotificationPermissionBarEvent): void {
    switch (type) {
      case 'ACTIVATE':
        return void this.activate();
      case 'POSTPONE':
        return this.permission.postpone();
    }
  }

  private async activate(): Promise<void> {
    if (this.state.value.isActivating) return;
    this.state.next({ isActivating: true });
    try {
      await this.channel.activatePushNotifications();
    } catch {
      void this.errors.showErrorPopup(
        $localize`:@@notification_lib.permission_bar.failed:Notifications could not be turned on. We will try again the next time you open this page.`,
      );
    }
    this.permission.hide();
  }
}
