import { Injectable } from '@angular/core';
import { Observable, Subject, Subscription, timer } from 'rxjs';
import { MINUTE, SECOND } from '../time/time-units';

/** Counts a minute down, for whoever has given up on the backend and wants to try again later. */
@Injectable({ providedIn: 'root' })
export class ReloadTimerService {
  private readonly ends = new Subject<void>();
  private countdown?: { readonly endTime: Date; readonly timer: Subscription };

  /** Emits each time a countdown ends. */
  readonly reloadNotification: Observable<void> = this.ends.asObservable();

  get isRunning(): boolean {
    return !!this.countdown;
  }

  get endTime(): Date | undefined {
    return this.countdown?.endTime;
  }

  /** How many are left. */
  get seconds(): number {
    return this.endTime ? Math.round((this.endTime.getTime() - Date.now()) / SECOND) : 0;
  }

  /** A countdown that runs goes on as it is. */
  start(): void {
    this.countdown ??= { endTime: new Date(Date.now() + MINUTE), timer: timer(MINUTE).subscribe(() => this.reloadNow()) };
  }

  reloadNow(): void {
    this.countdown?.timer.unsubscribe();
    this.countdown = undefined;
    this.ends.next();
  }
}
