import { inject, Injectable } from '@angular/core';
import { MessageType } from '@core/messages/message-type.api';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { type Observable, of, switchMap } from 'rxjs';
import { ProfileIdResolverService } from '../contact/profile-id-resolver.service';
import { profileMedia } from '../media/media-gallery';
import { readPerson } from '../org-profile/person';
import { readFullProfile } from './full-profile-model';
import { fullProfileApi } from './full-profile.api';

/** People with all that they show outside of single events: pictures, sound, documents, and how they can be reached. */
@Injectable({ providedIn: 'root' })
export class FullProfileService extends entityService({
  name: 'fullProfile',
  id: plainId,
  api: fullProfileApi,
  empty: { profileId: '', mtime: 0 },
  model: (json, profileId) => {
    const profile = readFullProfile(json, '');
    // The backend's time is that of one of the events that the reader shares with the person, and these change.
    const mtime = inject(CurrentTimeFacade).now;
    return { ...readPerson(json, profileId), ...profile, ...profileMedia(profile, profileId), mtime };
  },
  reloadOn: [MessageType.PROFILE_CHANGE, ({ profileId }: { profileId: string }) => [profileId]],
}) {
  private readonly ids = inject(ProfileIdResolverService);

  /** Undefined while it is loading. */
  fullProfileByProfileId(profileId: string, load: boolean): Observable<FullProfileModel | undefined> {
    return this.fullProfileModel(profileId, load);
  }

  /** Undefined while it is loading, and for an account without a profile. */
  fullProfileByAccountId(accountId: string, load: boolean): Observable<FullProfileModel | undefined> {
    return this.ids
      .profileId(accountId, load)
      .pipe(switchMap((profileId) => (profileId ? this.fullProfileByProfileId(profileId, load) : of(undefined))));
  }
}

export type FullProfileModel = ModelOf<FullProfileService>;

/** False for somebody who wants no chats with people they do not know, such as the user. Unknown people count as open. */
export function isOpenToChat(profile: FullProfileModel | undefined): boolean {
  return !profile?.isNormal() || profile.isReachableChat;
}
