/*
 * Turns each incoming notification message into a toast. Without a link it is merely shown; with
 * one, the toast's action passes the link on to the app's link handling. Listening begins when the
 * service is created, so something must inject it.
 */
import { inject, Injectable } from '@angular/core';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import type { NotificationJson } from '@core/push/channel.api';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { AppLinkService } from '../startup/app-link.service';

/** Shows the notifications that come while the user is in the app, and opens their links. */
@Injectable({ providedIn: 'root' })
export class IncomingNotificationMessageService {
  private readonly toasts = inject(ToastService);
  private readonly appLinks = inject(AppLinkService);

  constructor() {
    inject(IncomingMessageService).on(MessageType.NOTIFICATION, (notification: NotificationJson) => this.show(notification));
  }

  private show({ title, body = '', hyperlink }: NotificationJson): void {
    if (!hyperlink) return void this.toasts.notification(title, body);
    // The second callback handles just a rejection of the toast, so that it does not surface as an
    // unhandled one.
    this.toasts.chatNotification(title, body).then(
      ({ dismissedByAction }) => dismissedByAction && void this.appLinks.onNotificationClick(hyperlink),
      () => undefined, // the notification is already shown
    );
  }
}
