import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { followMutation } from '@core/store/mutation';
import type { StatusArray } from '@core/store/status-array';
import { ignoreElements, merge, Observable, tap } from 'rxjs';
import { OrgProfileSearchService } from '../search/org-profile-search.service';
import { orgProfileApi } from './org-profile.api';
import { OrgProfileProjection, OrgProfileService } from './org-profile.service';

/** The speakers of events. Each is a record of `OrgProfileService`, which reads, creates and updates them. */
@Injectable({ providedIn: 'root' })
export class SpeakerService {
  private readonly http = inject(HttpApiCallService);
  private readonly profiles = inject(OrgProfileService);
  private readonly searches = inject(OrgProfileSearchService);

  /** Page by page, whenever `more` emits. */
  speakerList(orgId: string, more: Observable<unknown>): Observable<StatusArray<OrgProfileProjection>> {
    const search = this.search(orgId);
    const pages = more.pipe(
      tap(() => search.more()),
      ignoreElements(),
    );
    return merge(search.start({ onlySpeakers: true }), pages);
  }

  reloadSpeakerList(orgId: string): void {
    this.search(orgId).restart();
  }

  /** Those whom the organisers present. */
  highlights(orgId: string): Observable<StatusArray<OrgProfileProjection>> {
    return this.searches.searchBuilder(orgId, 'highlights').start({ onlySpeakers: true, onlyHighlight: true });
  }

  /** Sends the speaker an e-mail of the event, as the one that asks to fill in the form. */
  email(id: OrgProfileId, customEmailId: string) {
    return this.profiles.updateBy(orgProfileApi.sendForm, id, { customEmailId });
  }

  /** Imports speakers from a table, given as a data address: all of them or, with the reason in words, none. */
  addCsv(orgId: string, data: string) {
    return followMutation(this.http.post(orgProfileApi.addCsv, { orgId, data }), (reply) =>
      this.profiles.put(orgId, reply.profiles, reply),
    );
  }

  private search(orgId: string) {
    return this.searches.searchBuilder(orgId, 'speakers');
  }
}
