import { inject, Injectable } from '@angular/core';
import { AsyncSubject, firstValueFrom, fromEvent, map, type Observable, of, take, throwError } from 'rxjs';
import { ConfigService } from '../config/config.service';
import { log } from '../log/logger';
import { type DevicePlatform, PHONE_SHELL, type PhoneShell } from './phone-shell';

/** Whether the app runs in the phone shell, and when the shell's plugins can be used. */
@Injectable({ providedIn: 'root' })
export class NativeReadyService {
  private readonly phoneShell = inject(PHONE_SHELL);
  readonly isAvailable = this.phoneShell !== undefined;
  /** In a browser this is "android". */
  readonly platform: DevicePlatform = this.phoneShell?.platform ?? 'android';

  private readonly ready = new AsyncSubject<PhoneShell>();
  /** Emits the shell once and completes, for late subscribers too; fails in a browser. */
  readonly deviceready: Observable<PhoneShell> = this.ready;

  constructor() {
    const { isNativeShell } = inject(ConfigService);
    if (this.isAvailable !== isNativeShell) log.error('Config mismatch:', { isAvailable: this.isAvailable, isNativeShell });
    if (!['android', 'ios'].includes(this.platform)) throw new Error('invalid platform');

    const shell = this.phoneShell;
    // `public/phone-ready.js` has listened since the page began.
    const wasReady = document.documentElement.dataset['phone'] === 'ready';
    const signal: Observable<unknown> = wasReady ? of(true) : fromEvent(document, 'deviceready').pipe(take(1));
    const ready = shell ? signal.pipe(map(() => shell)) : throwError(() => new Error('The phone shell is not available.'));
    ready.subscribe(this.ready);
  }

  /** The shell, as soon as its plugins can be used: `const { browser } = await native.shell()`. Rejects in a browser. */
  shell(): Promise<PhoneShell> {
    return firstValueFrom(this.deviceready);
  }

  /** Runs a command on the shell as soon as it is ready. A failure is only logged; in a browser nothing happens. */
  tell(order: (shell: PhoneShell) => unknown): void {
    if (!this.isAvailable) return;
    this.shell()
      .then(order)
      .catch((error) => log.error('phone shell:', error));
  }
}
