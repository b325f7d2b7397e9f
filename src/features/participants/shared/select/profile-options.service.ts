/*
 * Builds the source from which a selection of people gets its options. Normally the backend
 * searches, page by page; with a given set of profiles, these are read by id and matched against
 * the text here. Either way the same function turns a profile into an option.
 */
import { inject, Injectable } from '@angular/core';
import { OrgProfileId } from '@core/ids/org-ids';
import { StatusArray } from '@core/store/status-array';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrgProfileSearchService } from '@repositories/search/org-profile-search.service';
import {
  matchingOptions,
  type OptionSource,
  readOptions,
  searchedOptions,
  type SelectOption,
} from '@ui-kit/controls/paged-select/option-source';
import { map } from 'rxjs';

/** Offers the people of an event, by their profile ids. */
@Injectable({ providedIn: 'root' })
export class ProfileOptionsService {
  private readonly profiles = inject(OrgProfileService);
  private readonly searches = inject(OrgProfileSearchService);

  /** With `onlyFrom`, only these profiles. */
  options(orgId: string, onlySpeakers = false, onlyFrom?: Iterable<string>): OptionSource<string> {
    const name = `org-admin-profile-multi-select${onlySpeakers ? '-speakers' : ''}`;
    // The ids are copied into an array on each call, and onlyFrom passes through here for each
    // searched text, so it must be something that can be iterated repeatedly, such as an array or
    // a set.
    const read = (ids: Iterable<string>) =>
      this.profiles.orgProfileProjectionArray(OrgProfileId.addCommonOrgId(orgId, [...ids]), true).pipe(map(readOptions(optionOf)));
    const searched = searchedOptions(this.searches.searchBuilder(orgId, name), { limit: 50, onlySpeakers }, optionOf);
    if (!onlyFrom) return { ...searched, read };
    const search = (text: string) =>
      read(onlyFrom).pipe(
        map((found) => {
          const known = found.filter((it) => !!it);
          // If one of three profiles is still missing, two options are offered as INITIAL; with
          // all three it is COMPLETE.
          return new StatusArray(matchingOptions(known, text), known.length < found.length ? 'INITIAL' : 'COMPLETE');
        }),
      );
    // The given profiles are read at once, so there is no next page to fetch.
    return { search, more: () => undefined, read };
  }
}

const registered = { icon: 'kiv-checkin-circle', label: $localize`:@@org_admin.profile_select.registered:User has registered` };

function optionOf({ profileId, fullName, photo, isPhony }: OrgProfileProjection): SelectOption<string> {
  return { id: profileId, label: fullName, photo, mark: isPhony ? undefined : registered };
}
