/*
 * Combines the user's own profile, the organization, the anonymity setting and the current time of
 * an event into one stream for the code that chooses contact buttons. Each change of one source
 * emits a whole new viewer.
 */
import { inject, Injectable } from '@angular/core';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, map, type Observable, of, startWith } from 'rxjs';
import type { Viewer } from './contact-buttons';

interface EventViewer extends Viewer {
  readonly own: OrgProfileModel | undefined;
  readonly organization: OrganizationModel | undefined;
}

/** Loads what decides how the user may contact the people of an event. */
@Injectable({ providedIn: 'root' })
export class ViewerService {
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly time = inject(CurrentTimeFacade);

  viewer(orgId: string): Observable<EventViewer> {
    // Nothing is emitted before each source has emitted once. anon starts as undefined so as not
    // to hold back the rest; vipSpotApplyButton wants exactly false and shows no button until
    // then.
    return combineLatest({
      own: this.profiles.ownProfileModel(orgId, true),
      organization: this.organizations.organizationModel(orgId, true),
      anon: of(orgId).pipe(this.access.orgAnonConfigOrFalse(), startWith(undefined)),
      now: this.time.referenceDate.pipe(map(({ now }) => now)),
    });
  }
}
