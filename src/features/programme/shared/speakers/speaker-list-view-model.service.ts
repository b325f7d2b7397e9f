/*
 * Loads the profiles of a session's speakers and hands them over for sorting. It keeps no state of
 * its own, so one instance can serve several lists at once; each call builds a separate stream
 * from the sessions it is given.
 */
import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { sortSpeakerItems, type SpeakerData, type SpeakerItem } from './speaker-items';

@Injectable({ providedIn: 'root' })
export class SpeakerListViewModelService {
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);

  /** Emits the speakers of each session in `data`; an empty list until they are loaded. */
  speakerItems(data: Observable<SpeakerData | undefined>): Observable<readonly SpeakerItem[]> {
    // The comparison is by reference, so a rebuilt view with the same arrays starts no new read.
    // `switchMap` drops the read of the former session, whose late answer could otherwise replace
    // the current speakers.
    return data.pipe(
      // Views are recreated every minute, usually for the same session.
      distinctUntilChanged((a, b) => a?.speakers === b?.speakers && a?.speakerRoles === b?.speakerRoles),
      switchMap((it) => (it?.speakers.length ? this.read(it) : of([]))),
    );
  }

  /**
   * Emits again when the organisation or a profile changes, so a new sort order applies without a
   * new session.
   */
  private read(data: SpeakerData): Observable<readonly SpeakerItem[]> {
    const ids = data.speakers.map((profileId) => OrgProfileId.make(data.orgId, profileId));
    return combineLatest([this.organizations.organizationModel(data.orgId, true), this.profiles.orgProfileProjectionArray(ids, true)]).pipe(
      map(([org, profiles]) => (org ? sortSpeakerItems(org.lectures.speakerSortOrder, data, profiles) : [])),
    );
  }
}
