import { inject, Injectable } from '@angular/core';
import { filter, fromEvent, map, NEVER, type Observable } from 'rxjs';
import { ConfigService } from '../config/config.service';
import { log } from '../log/logger';
import type { ChannelMessageJson } from '../requests/call';
import { notificationPermission } from './notification-permission';

/** The messages from the worker (`public/service-worker.js`) to the page. */
interface WorkerMessages {
  readonly CHANNEL: readonly ChannelMessageJson[];
  /** The token of the notification's link. */
  readonly NOTIFICATION_CLICKED: string;
}

type WorkerAnswer = { readonly success: true; readonly data: unknown } | { readonly success: false; readonly error: string };

/** Registers the service worker, which gets what is pushed to a browser, and exchanges messages with it. */
@Injectable({ providedIn: 'root' })
export class ServiceWorkerService {
  private readonly config = inject(ConfigService);
  /** Absent in some browsers, and on pages that are not served securely. */
  private readonly container: ServiceWorkerContainer | undefined = navigator.serviceWorker;
  private registering?: Promise<ServiceWorkerRegistration | undefined>;

  readonly isSupported = !!this.container && !!this.config.serviceworkerJs && !this.config.isNativeShell;

  /** Registers only once, however often it is called. Resolves to undefined where no service worker is available. */
  register(): Promise<ServiceWorkerRegistration | undefined> {
    return (this.registering ??= this.registerScript().catch((error) => void log.error('ServiceWorker error:', error)));
  }

  messages<T extends keyof WorkerMessages>(type: T): Observable<WorkerMessages[T]> {
    if (!this.container) return NEVER;
    return fromEvent<MessageEvent>(this.container, 'message').pipe(
      filter((event) => event.data?.messageType === type),
      map((event) => event.data.data),
    );
  }

  /** Resolves with the worker's response, or rejects with its error. */
  async postMessage(messageType: string, data: unknown): Promise<unknown> {
    const registration = await this.register();
    if (!registration) throw new Error('not available');
    const worker = registration.installing ?? registration.waiting ?? registration.active ?? this.container?.controller;
    if (!worker) throw new Error('no serviceworker to post message to');

    const { port1, port2 } = new MessageChannel();
    worker.postMessage({ messageType, data }, [port2]);
    const answer = await new Promise<WorkerAnswer>((resolve) => (port1.onmessage = (event) => resolve(event.data)));
    port1.close();
    if (!answer.success) throw new Error(answer.error);
    return answer.data;
  }

  /** With `null`, the worker ends the browser's push subscription and closes its notifications. */
  setAuthentication(token: string | null): Promise<unknown> {
    return this.postMessage('SET_AUTHENTICATION', token);
  }

  private async registerScript(): Promise<ServiceWorkerRegistration | undefined> {
    if (!this.container || !this.isSupported) return void log.debug('ServiceWorker is not supported');
    if (notificationPermission() === 'denied') return void log.debug('ServiceWorker requires notifications');
    log.debug('ServiceWorker registering...', this.config.serviceworkerJs);
    await this.container.register(this.config.serviceworkerJs);
    const registration = await this.container.ready;
    log.debug('ServiceWorker is ready');
    return registration;
  }
}
