import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { map, type Observable } from 'rxjs';
import { type GridPage, gridPage } from '../grid/grid-page';
import type { GridSelection } from '../grid/grid-selection.api';
import type { GridCondition, GridFilter, GridState } from '../grid/grid-state.api';
import { selectedIds } from '../grid/selected-ids';
import { orgProfileGridApi } from './org-profile-grid.api';
import { OrgProfileService, type OrgProfileSource } from './org-profile.service';

export const isParticipant: GridCondition = { field: 'isParticipant', operator: 'eq', value: true };

@Injectable({ providedIn: 'root' })
export class OrgProfileGridService {
  private readonly http = inject(HttpApiCallService);
  private readonly profiles = inject(OrgProfileService);

  /** A page of the organisers' table of people, with everybody as they change; undefined on failure. */
  grid(orgId: string, state: GridState): Observable<GridPage<OrgProfileSource> | undefined> {
    return this.http.post(orgProfileGridApi, { orgId, state }).pipe(
      gridPage((reply) => {
        const ids = this.profiles.put(orgId, reply.orgProfiles, reply).map((it) => it.getId());
        return this.profiles.orgProfileSourceArray(ids, true).pipe(map((now) => now.flatMap((it) => (it?.isNormal() ? it : []))));
      }),
    );
  }

  /** How many people are as the condition says; undefined on failure. Emits once. */
  count(orgId: string, condition: GridCondition | GridFilter): Observable<number | undefined> {
    const state: GridState = { skip: 0, take: 1, sort: [], filter: { logic: 'and', filters: [condition] } };
    return this.http.post(orgProfileGridApi, { orgId, state }).pipe(map((reply) => (reply.success ? reply.total : undefined)));
  }

  /** The people whose rows are selected; undefined if they could not be read. Emits once. */
  selected(orgId: string, selection: GridSelection): Observable<readonly OrgProfileId[] | undefined> {
    const read = (state: GridState) => this.http.post(orgProfileGridApi, { orgId, state });
    return selectedIds(selection, read, ({ orgProfiles }) => orgProfiles.map((it) => it.profileId)).pipe(
      map((ids) => ids?.map((profileId) => OrgProfileId.make(orgId, profileId))),
    );
  }
}
