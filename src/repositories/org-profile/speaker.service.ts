import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { followMutation } from '@core/store/mutation';
import type { StatusArray } from '@core/store/status-array';
import type { Observable } from 'rxjs';
import { OrgProfileSearchService } from '../search/org-profile-search.service';
import { orgProfileApi } from './org-profile.api';
import { type OrgProfileProjection, OrgProfileService } from './org-profile.service';

/** The speakers of events. Each is a record of `OrgProfileService`, which reads, creates and updates them. */
@Injectable({ providedIn: 'root' })
export class SpeakerService {
  private readonly http = inject(HttpApiCallService);
  private readonly profiles = inject(OrgProfileService);
  private readonly searches = inject(OrgProfileSearchService);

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
    return followMutation(this.http.post(orgProfileApi.addCsv, { orgId, data }), () => undefined);
  }
}
