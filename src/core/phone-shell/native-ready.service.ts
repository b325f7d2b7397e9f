import { inject, Injectable } from '@angular/core';
import { AsyncSubject, fromEvent, Observable, take, throwError } from 'rxjs';
import { ConfigService } from '../config/config.service';

/** Whether the app runs in the phone shell, and when the shell's plugins can be used. */
@Injectable({ providedIn: 'root' })
export class NativeReadyService {
  readonly isAvailable = inject(ConfigService).isNativeShell;

  private readonly ready = new AsyncSubject<unknown>();
  /** Emits once and completes, for late subscribers too; fails outside the shell. */
  readonly deviceready: Observable<unknown> = this.ready;

  constructor() {
    const signal = this.isAvailable
      ? fromEvent(document, 'deviceready').pipe(take(1))
      : throwError(() => new Error('The phone shell is not available.'));
    signal.subscribe(this.ready);
  }
}
