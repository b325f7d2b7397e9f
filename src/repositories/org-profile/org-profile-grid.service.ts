import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { EMPTY, expand, map, type Observable, of, toArray } from 'rxjs';
import { type GridPage, gridPage } from '../grid/grid-page';
import { type GridSelection, isSelected } from '../grid/grid-selection.api';
import type { GridState } from '../grid/grid-state.api';
import { orgProfileGridApi } from './org-profile-grid.api';
import { OrgProfileService, type OrgProfileSource } from './org-profile.service';

/** So many people are read at a time to find out who is selected. */
const LARGE_PAGE = 500;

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

  /** The people whose rows are selected; undefined if they could not be read. Emits once. */
  selected(orgId: string, selection: GridSelection): Observable<readonly OrgProfileId[] | undefined> {
    const idOf = (profileId: string) => OrgProfileId.make(orgId, profileId);
    if (selection.mode === 'PICKED') return of(selection.ids.map(idOf));
    const { filter } = selection;
    const read = (skip: number) => this.http.post(orgProfileGridApi, { orgId, state: { skip, take: LARGE_PAGE, sort: [], filter } });
    return read(0).pipe(
      expand((reply, i) => (reply.success && reply.more ? read((i + 1) * LARGE_PAGE) : EMPTY)),
      toArray(),
      map((replies) => {
        const found = replies.flatMap((reply) => (reply.success ? reply.orgProfiles.map((it) => it.profileId) : []));
        return replies.every((it) => it.success) ? [...new Set(found)].filter((id) => isSelected(selection, id)).map(idOf) : undefined;
      }),
    );
  }
}
