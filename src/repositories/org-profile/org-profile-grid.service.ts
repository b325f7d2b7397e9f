import { inject, Injectable } from '@angular/core';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { map, type Observable } from 'rxjs';
import { type GridPage, gridPage } from '../grid/grid-page';
import type { GridState } from '../grid/grid-state.api';
import { orgProfileGridApi } from './org-profile-grid.api';
import { OrgProfileService, type OrgProfileSource } from './org-profile.service';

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
}
