import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { searchBuilder } from '@core/store/incremental-search';
import { followMutation } from '@core/store/mutation';
import { StatusArray } from '@core/store/status-array';
import { ignoreElements, map, merge, Observable, switchMap, tap } from 'rxjs';
import { OrgProfileSearchService } from '../search/org-profile-search.service';
import { orgProfileApi } from './org-profile.api';
import { OrgProfileProjection, OrgProfileService, OrgProfileSource } from './org-profile.service';

const limit = 100;

/** The speakers of events. Each is a record of `OrgProfileService`, which reads, creates and updates them. */
@Injectable({ providedIn: 'root' })
export class SpeakerService {
  private readonly http = inject(HttpApiCallService);
  private readonly profiles = inject(OrgProfileService);
  private readonly searches = inject(OrgProfileSearchService);

  private readonly lists = searchBuilder((orgId: string, _: object, cursor) =>
    this.http
      .post(orgProfileApi.listSpeakers, { orgId, limit, cursor })
      .pipe(map((reply) => (reply.success ? { ...reply, results: this.profiles.put(orgId, reply.profiles, reply) } : reply))),
  );

  /** For organisers: page by page, whenever `more` emits. */
  speakerList(orgId: string, more: Observable<unknown>): Observable<StatusArray<OrgProfileSource>> {
    const search = this.search(orgId);
    const pages = more.pipe(
      tap(() => search.more()),
      ignoreElements(),
    );
    const speakers = search.start({}).pipe(
      switchMap(({ array, status }) =>
        this.profiles.orgProfileSourceArray([...new Set(array.map((it) => it.getId()))], true).pipe(
          map(
            (now) =>
              new StatusArray(
                now.flatMap((it) => (it?.isNormal() ? it : [])),
                status,
              ),
          ),
        ),
      ),
    );
    return merge(speakers, pages);
  }

  reloadSpeakerList(orgId: string): void {
    this.search(orgId).restart();
  }

  /** The speakers that the organisers highlight. */
  highlights(orgId: string): Observable<StatusArray<OrgProfileProjection>> {
    return this.searches.searchBuilder(orgId, 'highlights').start({ onlySpeakers: true, onlyHighlight: true });
  }

  /** Sends the speaker one of the event's e-mails, such as the invitation to fill in the form. */
  email(id: OrgProfileId, customEmailId: string) {
    return this.profiles.updateBy(orgProfileApi.sendForm, id, { customEmailId });
  }

  /** Imports speakers from a CSV file, given as a data URL. Either all are imported, or none and the reply has an error text. */
  addCsv(orgId: string, data: string) {
    const reload = () => this.reloadSpeakerList(orgId);
    return followMutation(this.http.post(orgProfileApi.addCsv, { orgId, data }), reload, reload);
  }

  private search(orgId: string) {
    return this.lists(orgId, 'speakers');
  }
}
