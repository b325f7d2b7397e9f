import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import { OrgProfileSearchService } from '@repositories/search/org-profile-search.service';
import { VendorSearchService } from '@repositories/search/vendor-search.service';
import { combineLatest, filter, map, Observable, startWith, switchMap, take, throttleTime } from 'rxjs';

const MIN_LENGTH = 3;
const PAUSE_MS = 500;
const MAX_VENDORS = 5;

/** A query, with those whom the backend has found for it. */
export interface ProgramSearch {
  readonly query: string;
  readonly speakerIds: readonly string[];
  readonly orgVendorIds: readonly OrgVendorId[];
  /** The backend has not answered this query yet. */
  readonly isPending: boolean;
}

const nobody = { speakerIds: [], orgVendorIds: [] };

/** Looks up the people and exhibitors that match a query, so that their sessions are found as well. */
@Injectable({ providedIn: 'root' })
export class ProgramLookupService {
  private readonly profiles = inject(OrgProfileSearchService);
  private readonly vendors = inject(VendorSearchService);

  /** Answers each query at once, and again when the backend has. */
  search(orgId: string, queries: Observable<string>): Observable<ProgramSearch> {
    const trimmed = queries.pipe(map((query) => query.trim()));
    const answers = trimmed.pipe(
      filter((query) => query.length >= MIN_LENGTH),
      throttleTime(PAUSE_MS, undefined, { leading: true, trailing: true }),
      switchMap((query) => this.lookUp(orgId, query)),
      startWith({ query: '', ...nobody }),
    );
    return combineLatest([trimmed, answers]).pipe(
      map(([query, answer]) => {
        if (query.length < MIN_LENGTH) return { ...nobody, query, isPending: false };
        // While the user goes on typing a name, its sessions stay in the list.
        const isRelated = query.startsWith(answer.query) || answer.query.startsWith(query);
        return { ...(isRelated ? answer : nobody), query, isPending: query !== answer.query };
      }),
    );
  }

  private lookUp(orgId: string, query: string) {
    return combineLatest([
      this.profiles.searchBuilder(orgId, 'session-speakers-search').start({ text: query, onlySpeakers: false }),
      this.vendors.searchBuilder(orgId, 'program-search').start({ text: query, limit: MAX_VENDORS }),
    ]).pipe(
      filter((results) => results.every((it) => !it.isStatusInitial)),
      take(1),
      map(([people, vendors]) => ({
        query,
        speakerIds: people.array.map((it) => it.getId().profileId),
        orgVendorIds: vendors.array.map((it) => it.getId()),
      })),
    );
  }
}
