/*
 * Collects the exhibitors and speakers that a newcomer can pick from, each as a promise of one
 * finished list. Exhibitors come from a search, completed by reading those that the user already
 * has and the search did not return. Speakers are read straight from the given ids. Both reads by
 * id go through readable(), which waits for the records and drops those that are not normal.
 */
import { inject, Injectable } from '@angular/core';
import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { first, firstValueFrom, map, type Observable, tap } from 'rxjs';
import type { Employer, Speaker } from './onboard-step';

/** What newcomers can say to be in an event. What cannot be read is left out. */
@Injectable({ providedIn: 'root' })
export class RolesService {
  private readonly profiles = inject(OrgProfileService);
  private readonly search = inject(VendorQueryService);
  private readonly vendors = inject(VendorService);

  /** The exhibitors whose staff people join by themselves, and those that have named the user. */
  async employers(orgId: string, current: readonly string[]): Promise<readonly Employer[]> {
    const search = this.search.queryBuilder(orgId, 'first-run');
    // A partial result makes the search fetch more; the list is taken from the first state that is
    // no longer loading.
    const all = search.start({ isSelfSelect: true, limit: 100 }).pipe(
      tap(({ isStatusPartial }) => isStatusPartial && search.more()),
      first(({ isLoading }) => !isLoading),
    );
    const { array } = await firstValueFrom(all);
    // With 'a' and 'b' as current and 'a' among the results, only 'b' is read and added at the
    // end, so 'a' is not listed twice.
    const others = current.filter((id) => !array.some(({ orgVendorId }) => orgVendorId.vendorId === id));
    if (!others.length) return array;
    const ids = others.map((id) => OrgVendorId.make(orgId, id));
    return [...array, ...(await readable(this.vendors.vendorProjectionArray(ids, true)))];
  }

  /** The speakers that the backend suggests. */
  async speakers(orgId: string, profileIds: readonly string[] = []): Promise<readonly Speaker[]> {
    const ids = profileIds.map((id) => OrgProfileId.make(orgId, id));
    return ids.length ? readable(this.profiles.orgProfileProjectionArray(ids, true)) : [];
  }
}

/**
 * An undefined entry holds the whole list back, so callers never get half of it. Of three records
 * with one not normal, two are returned, in their order.
 */
function readable<R extends { isNormal(): boolean }>(records: Observable<readonly (R | undefined)[]>): Promise<readonly R[]> {
  return firstValueFrom(
    records.pipe(
      first((all) => all.every((it) => it)),
      map((all) => all.flatMap((it) => (it?.isNormal() ? [it] : []))),
    ),
  );
}
