import { inject, Injectable } from '@angular/core';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { MINUTE } from '@core/time/time-units';
import { concatMap, distinctUntilChanged, exhaustMap, map, type Observable, shareReplay, startWith, switchMap, timer } from 'rxjs';
import { contactApi } from './contact.api';

/** Who can be reached at the moment. */
@Injectable({ providedIn: 'root' })
export class PresenceService {
  private readonly http = inject(HttpApiCallService);
  private readonly failedReads = inject(FailedReadsService);

  /** Asked every minute while somebody listens. */
  private readonly online: Observable<ReadonlySet<string>> = inject(OnlineFacade).connectedAt.pipe(
    switchMap(() => timer(0, MINUTE).pipe(exhaustMap(() => this.failedReads.untilAnswered(() => this.http.post(contactApi.presence, {}))))),
    concatMap((reply) => (reply.success ? [new Set(reply.online)] : [])),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /** Whether each of the profiles can be reached by chat; empty until that is known. */
  isReachableChat(profileIds: readonly string[]): Observable<ReadonlyMap<string, boolean>> {
    return this.online.pipe(
      startWith(undefined),
      map((online) => new Map(online && profileIds.map((id) => [id, online.has(id)]))),
      distinctUntilChanged((a, b) => a.size === b.size && [...a].every(([id, isReachable]) => b.get(id) === isReachable)),
    );
  }
}
