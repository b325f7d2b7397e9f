import { inject, Injectable } from '@angular/core';
import type { OrgVendorId } from '@core/ids/org-ids';
import type { ListStatus } from '@core/store/status-array';
import { OrgProfileSearchService } from '@repositories/search/org-profile-search.service';
import { VendorSearchService } from '@repositories/search/vendor-search.service';
import { combineLatest, filter, map, Observable, startWith, switchMap, takeWhile, throttleTime } from 'rxjs';

const MIN_LENGTH = 3;
const PAUSE_MS = 500;
const MAX_VENDORS = 5;

/** A query, with the people and exhibitors that the backend found for it. */
export interface ProgramSearch {
  readonly query: string;
  readonly speakerIds: readonly string[];
  readonly orgVendorIds: readonly OrgVendorId[];
  /** PARTIAL until the backend has answered this query, ERROR if one of the look-ups has failed. */
  readonly status: ListStatus;
}

const nobody = { speakerIds: [], orgVendorIds: [] };

/** Looks up the people and exhibitors that match a query, so that their sessions are found as well. */
@Injectable({ providedIn: 'root' })
export class ProgramLookupService {
  private readonly profiles = inject(OrgProfileSearchService);
  private readonly vendors = inject(VendorSearchService);

  /** Emits at once for each query, and again when the backend has responded. */
  search(orgId: string, queries: Observable<string>): Observable<ProgramSearch> {
    const trimmed = queries.pipe(map((query) => query.trim()));
    const answers = trimmed.pipe(
      filter((query) => query.length >= MIN_LENGTH),
      throttleTime(PAUSE_MS, undefined, { leading: true, trailing: true }),
      switchMap((query) => this.lookUp(orgId, query)),
      startWith({ query: '', ...nobody, status: 'COMPLETE' as const }),
    );
    return combineLatest([trimmed, answers]).pipe(
      map(([query, answer]): ProgramSearch => {
        if (query.length < MIN_LENGTH) return { ...nobody, query, status: 'COMPLETE' };
        // Keeps the previous results while the user continues typing a name, so that its sessions stay in the list.
        const isRelated = query.startsWith(answer.query) || answer.query.startsWith(query);
        return { ...(isRelated ? answer : nobody), query, status: query === answer.query ? answer.status : 'PARTIAL' };
      }),
    );
  }

  private lookUp(orgId: string, query: string): Observable<ProgramSearch> {
    return combineLatest([
      this.profiles.searchBuilder(orgId, 'session-speakers-search').start({ text: query, onlySpeakers: false }),
      this.vendors.searchBuilder(orgId, 'program-search').start({ text: query, limit: MAX_VENDORS }),
    ]).pipe(
      filter((results) => results.every((it) => !it.isStatusInitial)),
      map(([people, vendors]): ProgramSearch => ({
        query,
        speakerIds: people.array.map((it) => it.getId().profileId),
        orgVendorIds: vendors.array.map(({ vendor }) => vendor.orgVendorId),
        status: people.status === 'ERROR' || vendors.status === 'ERROR' ? 'ERROR' : 'COMPLETE',
      })),
      // A search that has failed is read again when the connection is back.
      takeWhile(({ status }) => status === 'ERROR', true),
    );
  }
}
