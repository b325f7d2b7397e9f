/*
 * Requests the counts of an event's active users, turning the interval and the dates into their
 * JSON form; it keeps no results between calls.
 */
import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { ActiveUserInterval, activeUsers } from './active-users.api';

/** How many people use an event. */
@Injectable({ providedIn: 'root' })
export class OrgActiveUserService {
  private readonly http = inject(HttpApiCallService);

  activeUsers(orgId: string, interval: ActiveUserInterval, after?: Date, before?: Date) {
    // A missing date becomes null, which means no limit. `??` keeps a time of 0 as a limit.
    const window = { after: after?.getTime() ?? null, before: before?.getTime() ?? null };
    return this.http.post(activeUsers, { orgId, interval: ActiveUserInterval.toJson(interval), ...window });
  }
}
