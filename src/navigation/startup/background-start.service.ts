import { ApplicationRef, inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { LoginService } from '@core/session/login.service';
import { SECOND } from '@core/time/time-units';
import { firstValueFrom, merge, timer } from 'rxjs';
import { BootLockService } from './boot-lock.service';

/** A call that gets no answer would keep the first screen incomplete for longer. */
const PATIENCE = 3 * SECOND;

/** Loads and starts `background-services` once the first screen is complete. */
@Injectable({ providedIn: 'root' })
export class BackgroundStartService {
  private readonly app = inject(ApplicationRef);
  private readonly bootLock = inject(BootLockService);
  private readonly injector = inject(Injector);
  private readonly login = inject(LoginService);

  /** To be called once, at the start. */
  async start(): Promise<void> {
    if (!this.login.isAuthorized()) return;
    await this.bootLock.lock;
    await firstValueFrom(timer(SECOND));
    await firstValueFrom(merge(this.app.whenStable(), timer(PATIENCE)));
    const { startBackgroundServices } = await importWhenConnected(() => import('./background-services'));
    runInInjectionContext(this.injector, startBackgroundServices);
  }
}
