import { inject, Injectable } from '@angular/core';
import { known } from '@core/store/absence';
import { plainId } from '@core/store/declaration';
import { entityService } from '@core/store/entity-service';
import { first, map, type Observable } from 'rxjs';
import { profileApi } from '../org-profile/profile.api';
import { ProfileService } from '../org-profile/profile.service';

/** The profiles of accounts, by account id. */
@Injectable({ providedIn: 'root' })
class AccountProfiles extends entityService({
  name: 'profile',
  id: plainId,
  api: { names: { id: 'accountId', byId: 'profileById' }, read: profileApi.readByAccount },
  empty: { profileId: '', mtime: 0 },
  model: ({ profileId }) => ({ profileId: profileId || undefined }),
  readRequest: (accountIdList) => ({ accountIdList }),
}) {}

/** Finds the profile of an account, and the account of a profile. It stays undefined for people who are not found. */
@Injectable({ providedIn: 'root' })
export class ProfileIdResolverService {
  private readonly ofAccounts = inject(AccountProfiles);
  private readonly profiles = inject(ProfileService);

  profileId(accountId: string, load: boolean): Observable<string | undefined> {
    return this.ofAccounts.profileModel(accountId, load).pipe(map((found) => found?.profileId));
  }

  /** Emits once, when the backend has answered: undefined for somebody without a profile, or if the answer did not come. */
  readProfileId(accountId: string): Observable<string | undefined> {
    return this.ofAccounts.profileModel(accountId, true).pipe(
      first((found) => !!found),
      map((found) => found?.profileId),
    );
  }

  /** Null for somebody without a profile, and undefined until it is known. */
  knownProfileId(accountId: string): Observable<string | null | undefined> {
    return this.ofAccounts.profileModel(accountId, true).pipe(
      map(known),
      map((found) => found && (found.profileId ?? null)),
    );
  }

  /** Undefined until it is known. */
  hasProfile(accountId: string): Observable<boolean | undefined> {
    return this.knownProfileId(accountId).pipe(map((profileId) => (profileId === undefined ? undefined : !!profileId)));
  }

  profileIdArray(accountIds: readonly string[], load: boolean): Observable<readonly (string | undefined)[]> {
    return this.ofAccounts.profileModelArray(accountIds, load).pipe(map((found) => found.map((it) => it?.profileId)));
  }

  /** Those profile ids that are known, by account id. */
  profileIdMap(accountIds: Iterable<string>, load: boolean): Observable<ReadonlyMap<string, string>> {
    return this.ofAccounts
      .profileMap(accountIds, load)
      .pipe(map((found) => new Map([...found].flatMap(([accountId, { profileId }]) => (profileId ? [[accountId, profileId]] : [])))));
  }

  accountId(profileId: string, load: boolean): Observable<string | undefined> {
    return this.profiles.profileModel(profileId, load).pipe(map((found) => found?.accountId));
  }
}
