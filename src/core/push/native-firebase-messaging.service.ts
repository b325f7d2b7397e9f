import { ErrorHandler, inject, Injectable } from '@angular/core';
import { type Observable, ReplaySubject } from 'rxjs';
import { log } from '../log/logger';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import type { PushPayload } from '../phone-shell/phone-shell';
import { StorageService } from '../storage/storage.service';

/** Storage key: the tap that started the app has been followed. */
const STARTED_KEY = 'Mivora-push-started';

/** The phone shell's push plugin. In a browser it does nothing. */
@Injectable({ providedIn: 'root' })
export class NativeFirebaseMessagingService {
  private readonly native = inject(NativeReadyService);
  private readonly storage = inject(StorageService);
  private readonly tapped = new ReplaySubject<PushPayload>(1);

  readonly isAvailable = this.native.isAvailable;
  /** Replays the last tap to late subscribers; it may be the one that started the app. */
  readonly notificationTapped: Observable<PushPayload> = this.tapped.asObservable();
  private readonly errors = inject(ErrorHandler);
  /** Resolves when it is known whether a tap has started the app. */
  readonly started: Promise<void> = this.isAvailable ? this.register().catch((error) => this.errors.handleError(error)) : Promise.resolve();

  /** Returns this phone's push token. Rejects in a browser. */
  async open(): Promise<string> {
    const { push } = await this.native.shell();
    return push.getToken();
  }

  private async register(): Promise<void> {
    const { push } = await this.native.shell();
    push.onNotification((payload) => this.receive(payload));
    if (!this.storage.get(STARTED_KEY, 'TAB')) {
      const initial = await push.getInitialPushPayload();
      this.storage.set(STARTED_KEY, 'true', 'TAB'); // the shell keeps the payload when the page is loaded again
      if (initial) this.receive(initial);
    }
    log.debug('push handler registered');
  }

  private receive(payload: PushPayload): void {
    log.debug(payload.wasTapped ? 'notification tapped' : 'ignoring payload');
    if (payload.wasTapped) this.tapped.next(payload);
  }
}
