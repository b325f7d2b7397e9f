import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { makePersonItemView, type StaffItemView } from '@features/participants/shared/contact/staff-item';
import { ViewerService } from '@features/participants/shared/contact/viewer.service';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { type ProfileModel, ProfileService } from '@repositories/org-profile/profile.service';
import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';

/** The people whom an info page names as contacts. */
@Injectable({ providedIn: 'root' })
export class PageStaffService {
  private readonly orgProfiles = inject(OrgProfileService);
  private readonly profiles = inject(ProfileService);
  private readonly viewers = inject(ViewerService);

  /** Those that are known so far, in the order of `profileIds`. */
  staff(orgId: string, profileIds: readonly string[]): Observable<readonly StaffItemView[]> {
    if (!profileIds.length) return of([]);
    return combineLatest([this.people(orgId, profileIds), this.viewers.viewer(orgId)]).pipe(
      map(([people, viewer]) => people.map((person) => makePersonItemView(person, viewer))),
    );
  }

  /** People without a profile in the event appear with the one of their account. */
  private people(orgId: string, profileIds: readonly string[]): Observable<readonly (OrgProfileModel | ProfileModel)[]> {
    const ids = profileIds.map((profileId) => OrgProfileId.make(orgId, profileId));
    return this.orgProfiles.orgProfileModelArray(ids, true).pipe(
      switchMap((members) => {
        const outsiders = profileIds.filter((_, i) => members[i]?.isSpecialExists());
        return this.profiles
          .profileMap(outsiders, true)
          .pipe(map((accounts) => members.map((member, i) => (member?.isSpecialExists() ? accounts.get(profileIds[i]!) : member))));
      }),
      map((people) => people.flatMap((person) => (person?.isNormal() ? [person] : []))),
    );
  }
}
