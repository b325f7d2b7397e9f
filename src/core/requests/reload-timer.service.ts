import { Injectable } from '@angular/core';
import { Observable, Subject, Subscription, timer } from 'rxjs';
import { MINUTE, SECOND } from '../time/time-units';

/** A one-minute countdown, for callers that could not reach the backend and want to retry later. */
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

  /** The seconds left. */
  get seconds(): number {
    return this.endTime ? Math.round((this.endTime.getTime() - Date.now()) / SECOND) : 0;
  }

  /** Does nothing while a countdown is running. */
  start(): void {
    this.countdown ??= { endTime: new Date(Date.now() + MINUTE), timer: timer(MINUTE).subscribe(() => this.reloadNow()) };
  }

  reloadNow(): void {
    this.countdown?.timer.unsubscribe();
    this.countdown = undefined;
    this.ends.next();
  }
}
