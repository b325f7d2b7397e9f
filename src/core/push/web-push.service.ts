import { inject, Injectable } from '@angular/core';
import { FirebaseConfigService } from '../config/firebase-config.service';
import type { Jwt } from '../session/jwt';
import { notificationPermission } from './notification-permission';
import { ServiceWorkerService } from './service-worker.service';

/** Push notifications in a browser: Firebase sends them to the service worker. */
@Injectable({ providedIn: 'root' })
export class WebPushService {
  private readonly project = inject(FirebaseConfigService).config;
  private readonly worker = inject(ServiceWorkerService);

  /** Undefined where push is unavailable: without a Firebase project, or in a browser that does not support it. */
  get permission(): NotificationPermission | undefined {
    return this.project && this.worker.isSupported && 'PushManager' in window ? notificationPermission() : undefined;
  }

  /** Shows the browser's permission prompt, which works only after a click. Returns whether notifications are allowed. */
  async requestPermission(): Promise<boolean> {
    return !!this.permission && (await Notification.requestPermission()) === 'granted';
  }

  /** Subscribes, and returns this browser's push token. Needs the notification permission. */
  async open(jwt: Jwt): Promise<string> {
    const registration = await this.worker.register();
    if (!registration || !this.project) throw new Error('web push is not available');
    await this.worker.setAuthentication(jwt.encoded);
    const { webPushToken } = await import('./firebase-messaging');
    return webPushToken(this.project, registration);
  }

  async close(): Promise<void> {
    await this.worker.setAuthentication(null);
  }
}
