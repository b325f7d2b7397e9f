import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, distinctUntilChanged, filter, fromEvent, merge, type Observable, skip } from 'rxjs';

/** Follows the device's connection to the network. */
@Injectable({ providedIn: 'root' })
export class NetworkConnectionStatusChangeService {
  readonly isOnline = new BehaviorSubject(navigator.onLine);
  /** Also false when the last call got no answer, or a page in place of one, as in a network that leads nowhere or wants a login first. */
  readonly isAnswered = new BehaviorSubject(navigator.onLine);
  private workedAt = 0;

  /** Called once, at the start of the app. */
  subscribe(): void {
    merge(fromEvent(window, 'online'), fromEvent(window, 'offline')).subscribe(({ type }) => this.force(type === 'online'));
  }

  /** Simulates a change, until the next real one. */
  force(online: boolean): void {
    this.isOnline.next(online);
    if (online) this.answered();
    else this.isAnswered.next(false);
  }

  answered(): void {
    this.workedAt = performance.now();
    this.isAnswered.next(true);
  }

  /** What was sent before the network worked last, at `start`, may have got lost in an outage that is over. */
  unanswered(start: number): void {
    if (start >= this.workedAt) this.isAnswered.next(false);
  }
}

@Injectable({ providedIn: 'root' })
export class OnlineFacade {
  readonly isOnline: Observable<boolean> = inject(NetworkConnectionStatusChangeService).isOnline.pipe(distinctUntilChanged());

  private readonly connections = new BehaviorSubject(new Date());
  /** Emits at once and after each reconnection. Data loaded before the emitted time may be outdated. */
  readonly connectedAt: Observable<Date> = this.connections.asObservable();

  /** Whether messages of the backend come by themselves. Otherwise they come only with its answers. */
  isPushed = false;

  constructor() {
    this.isOnline.pipe(skip(1), filter(Boolean)).subscribe(() => this.connections.next(new Date()));
  }

  /** Reports that the backend responds again; messages may have been lost. Only the first report after an outage has an effect. */
  backendIsBack(lastFailure: Date): void {
    if (this.connections.value <= lastFailure) this.connections.next(new Date());
  }
}
