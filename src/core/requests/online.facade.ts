import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, distinctUntilChanged, filter, fromEvent, map, merge, Observable, shareReplay } from 'rxjs';

/** Follows the device's connection to the network. */
@Injectable({ providedIn: 'root' })
export class NetworkConnectionStatusChangeService {
  readonly isOnline = new BehaviorSubject(navigator.onLine);

  /** Called once, at the start of the app. */
  subscribe(): void {
    merge(fromEvent(window, 'online'), fromEvent(window, 'offline')).subscribe(({ type }) => this.force(type === 'online'));
  }

  /** Simulates a change, until the next real one. */
  force(online: boolean): void {
    this.isOnline.next(online);
  }
}

@Injectable({ providedIn: 'root' })
export class OnlineFacade {
  readonly isOnline: Observable<boolean> = inject(NetworkConnectionStatusChangeService).isOnline.pipe(distinctUntilChanged());

  /** Always holds a time; a new one means that what was loaded before it may be outdated. */
  readonly connectedAt: Observable<Date> = this.isOnline.pipe(
    filter((online, index) => online || index === 0),
    map(() => new Date()),
    shareReplay(1),
  );
}
