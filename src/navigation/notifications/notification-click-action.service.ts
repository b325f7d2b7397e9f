import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { log } from '@core/log/logger';
import { NativeFirebaseMessagingService } from '@core/push/native-firebase-messaging.service';
import { ServiceWorkerService } from '@core/push/service-worker.service';
import { map, merge } from 'rxjs';
import { AppLinkService } from '../startup/app-link.service';

/** Opens the link of a notification that was clicked in the browser or on the phone. Who is logged out logs in first. */
@Injectable({ providedIn: 'root' })
export class NotificationClickActionService {
  private readonly appLinks = inject(AppLinkService);
  private readonly config = inject(ConfigService);
  private readonly clicks = merge(
    inject(ServiceWorkerService).messages('NOTIFICATION_CLICKED'),
    inject(NativeFirebaseMessagingService).notificationTapped.pipe(map(({ hyperlink }) => hyperlink)),
  );

  /** To be called once, at the start. */
  installEventListeners(): void {
    if (this.config.notificationTapped) this.open(this.config.notificationTapped);
    this.clicks.subscribe((hyperlink) => this.open(hyperlink));
  }

  private open(hyperlink?: string): void {
    if (hyperlink) void this.appLinks.onNotificationClick(hyperlink);
    else log.error('notification tapped but failed to parse: it has no link');
  }
}
