import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, firstValueFrom, interval, merge, skip, startWith, Subject, switchMap, timer } from 'rxjs';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import { log } from '../log/logger';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { MINUTE } from '../time/time-units';
import { analyticsApi } from './analytics.api';
import { ATTENDANCE } from './attendance';
import { DueDateTimer } from './due-date-timer';
import type { ViewEvent } from './view-event';

const MAX_QUEUED = 20;

/**
 * Collects events and sends them in batches: after the first minute, then every five minutes, and at once when the tab is hidden.
 * Events that cannot be sent are dropped.
 */
@Injectable({ providedIn: 'root' })
export class AnalyticsService {
  private readonly http = inject(HttpApiCallService);
  private readonly attendance = inject(ATTENDANCE);
  private readonly beforeFlush = new Subject<void>();
  private queue: ViewEvent[] = [];

  /** Emits just before a batch is sent; subscribers can still `push` into it. */
  readonly periodicFlushNotification = this.beforeFlush.asObservable();
  /** Brings the next batch forward. */
  readonly earlyFlush = new DueDateTimer();

  constructor() {
    const hidden = inject(BrowserTabVisibilityService).isVisibleObs.pipe(
      skip(1),
      filter((isVisible) => !isVisible),
    );
    merge(timer(MINUTE), hidden, this.earlyFlush.timeout)
      .pipe(
        switchMap(() => interval(5 * MINUTE).pipe(startWith(0))),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.beforeFlush.next();
        this.flush();
      });
  }

  push(event: ViewEvent): void {
    this.queue.push(event);
    if (this.queue.length > MAX_QUEUED) this.flush();
  }

  flush(): void {
    if (!this.queue.length) return;
    log.debug('analytics flush:', this.queue.length);
    this.send(this.queue).catch((error) => log.error('send failed:', error));
    this.queue = [];
  }

  private async send(batch: readonly ViewEvent[]): Promise<void> {
    const events = await Promise.all(batch.map(async (event) => event.toJson(await this.attendance.isLocal(event.view.orgId), Date.now())));
    const reply = await firstValueFrom(this.http.post(analyticsApi.send, { events }));
    if (!reply.success) log.error('send failed:', reply.reason ?? 'no answer');
  }
}
