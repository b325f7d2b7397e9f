import { inject, Injectable, signal } from '@angular/core';
import {
  combineLatest,
  debounce,
  distinctUntilChanged,
  EMPTY,
  exhaustMap,
  map,
  type Observable,
  shareReplay,
  switchMap,
  timer,
} from 'rxjs';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import { channelApi, newHeartbeat } from '../push/channel.api';
import { SECOND } from '../time/time-units';
import { HttpApiCallService } from './http-api-call.service';
import { NetworkConnectionStatusChangeService, OnlineFacade } from './online.facade';

/** A shorter interruption is not worth a word. */
const PATIENCE = 3 * SECOND;
/** The device can say that it is online a moment before a call shows that its network leads nowhere. */
const RELIEF = SECOND / 2;
const PAUSE = 5 * SECOND;

/** Any answer will do, also that there is no session. With one, the answer could have messages, which may get lost. */
export const connectionQuestion = {
  ...channelApi.heartbeat,
  skipAuthorization: true,
  skipRetry: true,
  isRepeatable: true,
  deadline: 10 * SECOND,
};

/**
 * Knows whether the user has a connection. A call without an answer does not tell, as an ad blocker can have dropped it. So another one is sent,
 * and again until there is an answer.
 */
@Injectable({ providedIn: 'root' })
export class LostConnectionService {
  private readonly api = inject(HttpApiCallService);
  private readonly network = inject(NetworkConnectionStatusChangeService);

  /** Also in a network that leads nowhere, or wants a login first. */
  readonly isLost: Observable<boolean> = combineLatest([this.network.isOnline, this.network.isAnswered]).pipe(
    map((signs) => signs.includes(false)),
    distinctUntilChanged(),
    debounce((isLost) => timer(isLost ? PATIENCE : RELIEF)),
    distinctUntilChanged(),
    shareReplay(1),
  );

  /** How many elements of the screen's frame say so. */
  readonly notes = signal(0);

  constructor() {
    const online = inject(OnlineFacade);
    let lostAt: Date | undefined;
    this.isLost.subscribe((isLost) => {
      if (isLost) lostAt = new Date();
      else if (lostAt) online.backendIsBack(lostAt);
    });

    const isVisible = inject(BrowserTabVisibilityService).isVisibleObs;
    combineLatest([this.network.isOnline, this.network.isAnswered, isVisible])
      .pipe(
        map(([isOnline, isAnswered, isVisible]) => isOnline && !isAnswered && isVisible),
        distinctUntilChanged(),
        // A question that hangs since an outage must not stand in the way of the next one.
        switchMap((isInDoubt) =>
          isInDoubt ? timer(0, PAUSE).pipe(exhaustMap(() => this.api.post(connectionQuestion, newHeartbeat()))) : EMPTY,
        ),
      )
      .subscribe();
  }
}
