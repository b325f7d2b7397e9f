/*
 * Answers once whether the user attends an event on site. Without a login or a profile id the
 * answer is false at once; otherwise `isLocal` waits until both the event and the user's own
 * profile have arrived, and lets the profile decide by the event's course.
 */
import { inject, Injectable } from '@angular/core';
import type { Attendance } from '@core/analytics/attendance';
import { LoginService } from '@core/session/login.service';
import { combineLatest, filter, firstValueFrom } from 'rxjs';
import { OrganizationService } from '../organization/organization.service';
import { OrgProfileService } from './org-profile.service';

@Injectable({ providedIn: 'root' })
export class AttendanceService implements Attendance {
  private readonly login = inject(LoginService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);

  /** Visitors, who have no profile in the event, count as remote. */
  async isLocal(orgId: string): Promise<boolean> {
    if (!this.login.jwt || !this.login.profileId()) return false;
    const models = combineLatest([this.organizations.organizationModel(orgId, true), this.profiles.ownProfileModel(orgId, true)]);
    const [org, profile] = await firstValueFrom(models.pipe(filter((both) => both.every(Boolean))));
    // A placeholder passes the filter above, but is not normal and so gives false.
    return !!org?.isNormal() && !!profile?.isNormal() && profile.isLocal(org.course);
  }
}
