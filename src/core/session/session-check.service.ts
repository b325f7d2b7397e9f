import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, merge, type Observable, of } from 'rxjs';
import { channelApi, newHeartbeat } from '../push/channel.api';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { isLockedOut } from '../requests/reason-enum';
import { AuthPersistenceService } from './auth-persistence.service';
import { AuthScope } from './claims.api';

/** For calls that are open to everybody: the backend need not refuse a login that has ended there, and can answer as to a visitor. */
@Injectable({ providedIn: 'root' })
export class SessionCheckService {
  private readonly api = inject(HttpApiCallService);
  private readonly session = inject(AuthPersistenceService);

  /**
   * Emits once the login is in force, if need be when the user has logged in again. False: the backend does not say, or the account is disabled, and
   * may be enabled again.
   */
  holds(): Observable<boolean> {
    if (!this.session.getAuth()?.hasScope(AuthScope.LOGIN)) return of(true);
    return this.api
      .post(channelApi.heartbeat, newHeartbeat())
      .pipe(map((reply) => reply.success || (!!reply.reason && !isLockedOut(reply))));
  }

  /** Whether the backend no longer takes the login. Does not wait until the user has logged in again. */
  hasEnded(): Promise<boolean> {
    return firstValueFrom(merge(this.session.ended.pipe(map(() => true)), this.holds().pipe(map(() => false))));
  }
}
