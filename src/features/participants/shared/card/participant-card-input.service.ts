import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '@core/config/deployment';
import type { OrgProfileId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, map, type Observable, of, startWith } from 'rxjs';
import type { ParticipantCardInput } from './profile-card-view';

/** Loads what the card and the whole profile of a participant depend on, besides the profile itself. */
@Injectable({ providedIn: 'root' })
export class ParticipantCardInputService {
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly access = inject(OrgAccessPermissionsService);
  private readonly favorites = inject(FavoriteService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly isLoggedIn = inject(LoginService).isLoggedIn();
  private readonly deployment = inject(DEPLOYMENT);
  private readonly locale = inject(LocaleService).acceptLanguage();

  inputFor(orgProfileId: OrgProfileId): Observable<Omit<ParticipantCardInput, 'profile' | 'checkInTo'>> {
    const { orgId } = orgProfileId;
    return combineLatest({
      own: this.profiles.ownProfileModel(orgId, true),
      organization: this.organizations.organizationModel(orgId, true),
      isFavorite: this.isLoggedIn ? this.favorites.isFavoriteProfile(orgProfileId) : of(undefined),
      anon: of(orgId).pipe(this.access.orgAnonConfigOrFalse(), startWith(undefined)),
      time: this.time.referenceDate,
    }).pipe(map(({ time, ...rest }) => ({ ...rest, now: time.now, deployment: this.deployment, locale: this.locale })));
  }
}
