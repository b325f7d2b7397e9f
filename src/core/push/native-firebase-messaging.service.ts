import { ErrorHandler, inject, Injectable } from '@angular/core';
import { Observable, ReplaySubject } from 'rxjs';
import { log } from '../log/logger';
import { NativeReadyService } from '../phone-shell/native-ready.service';
import { PushPayload } from '../phone-shell/phone-shell';

/** The phone shell's push plugin. In a browser it does nothing. */
@Injectable({ providedIn: 'root' })
export class NativeFirebaseMessagingService {
  private readonly native = inject(NativeReadyService);
  private readonly tapped = new ReplaySubject<PushPayload>(1);

  readonly isAvailable = this.native.isAvailable;
  /** Replays the last tap to late subscribers; it may be the one that started the app. */
  readonly notificationTapped: Observable<PushPayload> = this.tapped.asObservable();

  constructor() {
    const errors = inject(ErrorHandler);
    if (this.isAvailable) this.register().catch((error) => errors.handleError(error));
  }

  /** Returns this phone's push token. Rejects in a browser. */
  async open(): Promise<string> {
    const { push } = await this.native.shell();
    return push.getToken();
  }

  private async register(): Promise<void> {
    const { push } = await this.native.shell();
    push.onNotification((payload) => this.receive(payload));
    const initial = await push.getInitialPushPayload();
    if (initial) this.receive(initial);
    log.debug('push handler registered');
  }

  private receive(payload: PushPayload): void {
    log.debug(payload.wasTapped ? 'notification tapped' : 'ignoring payload');
    if (payload.wasTapped) this.tapped.next(payload);
  }
}
