import { inject, Injectable } from '@angular/core';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import type { NotificationJson } from '@core/push/channel.api';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { type Observable, Subject } from 'rxjs';

/** Shows the notifications that come while the user is in the app. */
@Injectable({ providedIn: 'root' })
export class IncomingNotificationMessageService {
  private readonly toasts = inject(ToastService);
  private readonly clicks = new Subject<string>();

  /** The token of the notification's link. */
  readonly notificationClicked: Observable<string> = this.clicks.asObservable();

  constructor() {
    inject(IncomingMessageService).on(MessageType.NOTIFICATION, (notification: NotificationJson) => this.show(notification));
  }

  private show({ title, body = '', hyperlink }: NotificationJson): void {
    if (!hyperlink) return void this.toasts.notification(title, body);
    this.toasts.chatNotification(title, body).then(
      ({ dismissedByAction }) => dismissedByAction && this.clicks.next(hyperlink),
      () => undefined, // the notification is already shown
    );
  }
}
