/*
 * Applies a change to many people through the inherited run, and supplies the names for its
 * messages.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { map } from 'rxjs';
import { BulkChanges } from '../../table/bulk-changes';

@Injectable({ providedIn: 'root' })
export class PeopleChangeService extends BulkChanges<OrgProfileId> {
  private readonly people = inject(OrgProfileService);

  constructor() {
    super('people');
  }

  /**
   * Profiles that are missing or have no full name are left out, so there can be fewer names than
   * ids.
   */
  protected namesOf(ids: readonly OrgProfileId[]) {
    return this.people.orgProfileProjectionArray(ids, false).pipe(map((people) => people.flatMap((it) => it?.fullName || [])));
  }
}
