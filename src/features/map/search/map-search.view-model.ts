import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SearchResults } from '@core/store/incremental-search';
import { filingLetter, searchText } from '@core/values/search-text';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { OrganizationService } from '@repositories/organization/organization.service';
import { VendorDirectorySearchService } from '@repositories/search/vendor-directory-search.service';
import type { VendorHit } from '@repositories/search/vendor-search.service';
import type { VendorProjection } from '@repositories/vendor/vendor.service';
import {
  asyncScheduler,
  combineLatest,
  distinctUntilChanged,
  filter,
  firstValueFrom,
  map,
  type Observable,
  of,
  scan,
  shareReplay,
  switchMap,
  throttleTime,
} from 'rxjs';

/** While the user types, the backend is asked at most once in this interval. */
const SEARCH_PAUSE_MS = 300;
const limit = 20;
const nothing: MapSearchView = { text: '', results: [], hasMore: false, state: 'DONE' };

export interface MapSearchView {
  /** What was searched for. */
  readonly text: string;
  readonly results: readonly MapSearchItem[];
  /** These are not all that fit the text. */
  readonly hasMore: boolean;
  readonly state: 'LOADING' | 'FAILED' | 'DONE';
}

export interface MapSearchItem {
  readonly vendor: VendorProjection;
  readonly categories: string;
}

export type MapSearchEvent = { readonly type: 'SEARCH'; readonly text: string } | { readonly type: 'RETRY' };

/** The search for exhibitors on the map. It finds nothing for an empty text. */
@Injectable()
export class MapSearchViewModel {
  private readonly searches = inject(VendorDirectorySearchService);
  private readonly organizations = inject(OrganizationService);
  private readonly destroyRef = inject(DestroyRef);

  readonly params = new WidgetParams<{ readonly orgId: string }>();
  private readonly state = new ViewState({ text: '' });

  readonly view: Observable<MapSearchView> = combineLatest([
    this.params.select('orgId'),
    this.state
      .select('text')
      .pipe(throttleTime(SEARCH_PAUSE_MS, asyncScheduler, { leading: true, trailing: true }), distinctUntilChanged()),
  ]).pipe(
    switchMap(([orgId, text]) => (text ? this.find(orgId, text) : of({ ...nothing, text }))),
    // What was found before stays until there is something new.
    scan((before, view) => (view.state === 'LOADING' ? { ...before, text: view.text, state: view.state } : view), nothing),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  handle(event: MapSearchEvent): void {
    switch (event.type) {
      case 'SEARCH':
        return this.state.update({ text: event.text.trim() });
      case 'RETRY':
        return this.search().more();
    }
  }

  /** The best result for what the user has typed, as soon as it is there. */
  best(): Promise<VendorProjection | undefined> {
    return firstValueFrom(
      this.view.pipe(
        filter(({ text, state }) => text === this.state.value.text && state !== 'LOADING'),
        map(({ results }) => results[0]?.vendor),
        takeUntilDestroyed(this.destroyRef),
      ),
      { defaultValue: undefined },
    );
  }

  private search(orgId = this.params.value.orgId) {
    return this.searches.searchBuilder(orgId, 'map');
  }

  private find(orgId: string, text: string): Observable<MapSearchView> {
    const results = this.search(orgId)
      .start({ text, limit })
      .pipe(switchMap((found) => (found.isStatusPartial ? this.withNames(orgId, text, found) : of(found))));
    return combineLatest([results, this.organizations.organizationModel(orgId, true)]).pipe(
      map(([found, organization]) => ({
        text,
        state: stateOf(found),
        hasMore: found.isStatusPartial,
        results: namesFirst(found.array, text).map(({ vendor }) => ({
          vendor,
          categories: [organization?.sponsorLabels.get(vendor.sponsor ?? ''), organization?.vendorLabels.get(vendor.vendor ?? '')]
            .filter(Boolean)
            .join(' · '),
        })),
      })),
    );
  }

  /** The backend goes by how often it finds the text, and may have the names that begin with it further down: they are looked for, too. */
  private withNames(orgId: string, text: string, found: Found): Observable<Found> {
    const initial = filingLetter(text);
    if (!/[A-Z]/.test(initial) || found.array.every((it) => beginsWith(it, text))) return of(found);
    return this.searches
      .searchBuilder(orgId, 'map names')
      .start({ text, initial, limit })
      .pipe(
        map(({ array, status }) => {
          const names = array.filter((it) => beginsWith(it, text));
          const others = found.array.filter(({ vendor }) => !names.some((it) => it.vendor.orgVendorId === vendor.orgVendorId));
          return new SearchResults([...names, ...others].slice(0, limit), status === 'INITIAL' ? 'INITIAL' : found.status);
        }),
      );
  }
}

type Found = SearchResults<VendorHit, unknown>;

/** Those with a name that begins with the text come first; others have it in their description. */
function namesFirst(hits: readonly VendorHit[], text: string): readonly VendorHit[] {
  return [...hits.filter((it) => beginsWith(it, text)), ...hits.filter((it) => !beginsWith(it, text))];
}

function beginsWith({ vendor }: VendorHit, text: string): boolean {
  return searchText(vendor.name).startsWith(searchText(text));
}

/** Without the backend, the device may know some that fit. */
function stateOf({ array, status }: Found): MapSearchView['state'] {
  if (status === 'ERROR' && !array.length) return 'FAILED';
  return status === 'INITIAL' ? 'LOADING' : 'DONE';
}
