import { ErrorHandler, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, distinctUntilChanged, EMPTY, filter, type Observable, switchMap, tap, timer, withLatestFrom } from 'rxjs';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import { ConfigService } from '../config/config.service';
import { log } from '../log/logger';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { OnlineFacade } from '../requests/online.facade';
import { isLockedOut } from '../requests/reason-enum';
import { LoginService } from '../session/login.service';
import { CurrentTimeFacade } from '../time/current-time.facade';
import { SECOND } from '../time/time-units';
import { BackendVersionService } from './backend-version.service';
import { channelApi, newHeartbeat } from './channel.api';
import { SessionTabs } from './session-tabs';

/**
 * Tells the backend every minute that the user is online, and receives the server's time, its version and pending messages. Where the push
 * stream does not get through, it does so every 15 seconds while somebody looks at the page, because a call rings for less than a minute.
 */
@Injectable({ providedIn: 'root' })
export class HeartbeatService {
  private readonly api = inject(HttpApiCallService);
  private readonly login = inject(LoginService);
  private readonly online = inject(OnlineFacade);
  private readonly time = inject(CurrentTimeFacade);
  private readonly versions = inject(BackendVersionService);
  private readonly tabs = inject(SessionTabs);
  private readonly errors = inject(ErrorHandler);
  private readonly hasStream = !!inject(ConfigService).pushStream;

  private readonly isRunning = new BehaviorSubject(false);
  /** When the last heartbeat was sent, until there is an answer. */
  private unansweredSince?: Date;
  private lastBeat = 0;

  constructor() {
    this.isRunning
      .pipe(
        distinctUntilChanged(),
        switchMap((isRunning) => (isRunning ? timer(30 * SECOND, 15 * SECOND) : EMPTY)),
        withLatestFrom(inject(BrowserTabVisibilityService).isVisibleObs),
        filter(([, isVisible]) => Date.now() - this.lastBeat > (isVisible && this.hasStream && !this.online.isPushed ? 10 : 50) * SECOND),
        switchMap(([, isVisible]) => this.beat(isVisible)),
        takeUntilDestroyed(),
      )
      .subscribe();
    this.online.isOnline.subscribe((isOnline) => (isOnline ? this.start() : this.stop()));
  }

  start(): void {
    if (this.login.isLoggedIn()) this.isRunning.next(true);
  }

  stop(): void {
    this.isRunning.next(false);
  }

  private beat(isVisible: boolean): Observable<unknown> {
    const missed = this.unansweredSince;
    this.unansweredSince = new Date();
    this.lastBeat = Date.now();
    const heartbeat = newHeartbeat();
    return this.api.post(channelApi.heartbeat, heartbeat).pipe(
      tap((reply) => {
        if (!reply.success) {
          if (reply.reason && !isLockedOut(reply)) this.errors.handleError(new Error(`heartbeat error: ${reply.reason}`));
          return;
        }
        log.debug('heartbeat reply', heartbeat.progressId, { isVisible });
        this.unansweredSince = undefined;
        // Browsers throttle hidden tabs, so the time in the response may be stale.
        if (isVisible) this.time.server(reply.time);
        this.versions.setBackendVersion(reply);
        if (!missed) return;
        this.online.backendIsBack(missed);
        // The lost answer may have had messages for all tabs.
        if (!this.online.isPushed) this.tabs.tell('NEWS', { isLive: false, missedUntil: missed.getTime() });
      }),
    );
  }
}
