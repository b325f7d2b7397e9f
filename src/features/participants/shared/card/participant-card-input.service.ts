/*
 * Gathers the viewer, the favourite state, the call status and the openness to chat into one
 * stream for a participant's card. Sources that need a login are replaced by constants for guests,
 * so the result has the same shape for everybody. The caller adds `profile` and `checkInTo`.
 */
import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '@core/config/deployment';
import type { OrgProfileId } from '@core/ids/org-ids';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { ChatCallService } from '@features/chat/shared/actions/chat-call.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { FullProfileService, isOpenToChat } from '@repositories/full-profile/full-profile.service';
import { combineLatest, map, type Observable, of } from 'rxjs';
import { ViewerService } from '../contact/viewer.service';
import type { ParticipantCardInput } from './profile-card-view';

/** Loads what the card and the whole profile of a participant depend on, besides the profile itself. */
@Injectable({ providedIn: 'root' })
export class ParticipantCardInputService {
  private readonly viewers = inject(ViewerService);
  private readonly favorites = inject(FavoriteService);
  private readonly calls = inject(ChatCallService);
  private readonly fullProfiles = inject(FullProfileService);
  /**
   * Read once, when the service is created, as is the locale; later changes do not reach
   * `inputFor`.
   */
  private readonly isLoggedIn = inject(LoginService).isLoggedIn();
  private readonly deployment = inject(DEPLOYMENT);
  private readonly locale = inject(LocaleService).acceptLanguage();

  inputFor(orgProfileId: OrgProfileId): Observable<Omit<ParticipantCardInput, 'profile' | 'checkInTo'>> {
    // Undefined means that it is not known, unlike false.
    const isFavorite = this.isLoggedIn ? this.favorites.isFavoriteProfile(orgProfileId) : of(undefined);
    const { profileId, orgId } = orgProfileId;
    // Nothing is emitted until all four have a value, so a guest's constants must emit too. After
    // that, each change of one of them gives a new input.
    return combineLatest({
      viewer: this.viewers.viewer(orgId),
      isFavorite,
      call: this.calls.statusOfPerson(profileId),
      isOpenToChat: this.isLoggedIn ? this.fullProfiles.fullProfileByProfileId(profileId, true).pipe(map(isOpenToChat)) : of(true),
    }).pipe(map(({ viewer, ...rest }) => ({ ...viewer, ...rest, deployment: this.deployment, locale: this.locale })));
  }
}
