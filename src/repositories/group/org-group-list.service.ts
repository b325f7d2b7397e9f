import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import type { StatusArray } from '@core/store/status-array';
import { map, type Observable, tap } from 'rxjs';
import { ownModels } from '../filofax/own-models';
import { groupApi } from './group.api';
import { type GroupModel, GroupService } from './group.service';

/** The groups that belong to an event, for its organisers. */
@Injectable({ providedIn: 'root' })
export class OrgGroupListService {
  private readonly http = inject(HttpApiCallService);
  private readonly groups = inject(GroupService);
  private readonly lists = searchBuilder((orgId: string, _: object, cursor) =>
    this.http
      .post(groupApi.ofEvent, { orgId, ...(cursor && { cursor }) })
      .pipe(map((reply) => (reply.success ? { ...reply, results: reply.groups.map(({ groupId }) => groupId) } : reply))),
  );

  /** While somebody listens, the list is read on to its end. */
  list(orgId: string): Observable<StatusArray<GroupModel>> {
    const list = this.lists(orgId, '');
    const ids = list.start({}).pipe(tap(({ status }) => status === 'PARTIAL' && !list.isReadingOn && list.more()));
    return ownModels(ids, (ids) => this.groups.groupModelArray(ids, true));
  }

  /** Reads it anew, as after a failure, or when a group was made. */
  reload(orgId: string): void {
    this.lists(orgId, '').restart();
  }
}
