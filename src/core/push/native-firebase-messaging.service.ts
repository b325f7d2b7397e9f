import { ErrorHandler, inject, Injectable } from '@angular/core';
import { type Observable, Subject } from 'rxjs';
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
  private readonly tapped = new Subject<PushPayload>();

  readonly isAvailable = this.native.isAvailable;
  /** The first may be the one that started the app. */
  readonly notificationTapped: Observable<PushPayload> = this.tapped.asObservable();
  private readonly errors = inject(ErrorHandler);
  /** Resolves when it is known whether a tap has started the app. The shell answers in turn, so it has named a link before. */
  readonly started: Promise<void> = this.isAvailable ? this.register().catch((error) => this.errors.handleError(error)) : Promise.resolve();

  /** Returns this phone's push token. Rejects in a browser. */
  async open(): Promise<string> {
    const { push } = await this.native.shell();
    return push.getToken();
  }

  private async register(): Promise<void> {
    const { push } = await this.native.shell();
    push.onNotification((payload) => this.receive(payload));
    const initial = await push.getInitialPushPayload();
    const isNew = !this.storage.get(STARTED_KEY, 'TAB'); // the shell keeps the payload when the page is loaded again
    this.storage.set(STARTED_KEY, 'true', 'TAB');
    if (initial && isNew) this.receive(initial);
    log.debug('push handler registered');
  }

  private receive(payload: PushPayload): void {
    log.debug(payload.wasTapped ? 'notification tapped' : 'ignoring payload');
    if (payload.wasTapped) this.tapped.next(payload);
  }
}
