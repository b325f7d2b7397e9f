import { Injectable } from '@angular/core';
import { EMPTY, type Observable } from 'rxjs';

/** Finds the profile of an account, and the account of a profile. People who are not found stay undefined. */
@Injectable({ providedIn: 'root' })
export class ProfileIdResolverService {
  profileId(_accountId: string, _load: boolean): Observable<string | undefined> {
    return EMPTY;
  }

  profileIdArray(_accountIds: readonly string[], _load: boolean): Observable<readonly (string | undefined)[]> {
    return EMPTY;
  }

  /** Those profile ids that are known, by account id. */
  profileIdMap(_accountIds: Iterable<string>, _load: boolean): Observable<ReadonlyMap<string, string>> {
    return EMPTY;
  }

  accountId(_profileId: string, _load: boolean): Observable<string | undefined> {
    return EMPTY;
  }
}
