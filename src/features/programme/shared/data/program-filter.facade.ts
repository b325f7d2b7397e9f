import { Injectable } from '@angular/core';
import type { OrgRoomId } from '@core/ids/org-ids';
import type { Day } from '@core/time/day.api';
import { searchWords } from '@core/values/search-text';
import { BehaviorSubject, distinctUntilChanged, map, Observable } from 'rxjs';

/** The whole programme, or what is still to come of it. */
export type MultiDaySelection = 'ALL' | 'UPCOMING';

export type FilterDay = Day | MultiDaySelection;

export type FilterKind = 'tags' | 'formats' | 'topics' | 'rooms';

/** The keys that are ticked, of each kind. A kind without any admits every session. */
export type ProgramFilterTagState = Readonly<Record<FilterKind, readonly string[]>>;

/** What the list beside a session shows. */
export interface LeftMenuFilter {
  readonly time: MultiDaySelection;
  readonly orgRoomId?: OrgRoomId;
}

interface ProgramFilterState {
  readonly orgId?: string;
  readonly searchQuery: string;
  readonly isMobileSearchShown: boolean;
  readonly onlyFavorites: boolean;
  readonly filterDay?: FilterDay;
  readonly filterTagState: ProgramFilterTagState;
  readonly filterExpansion: Readonly<Record<FilterKind, boolean>>;
  readonly leftMenuFilter: LeftMenuFilter;
}

const initial: ProgramFilterState = {
  searchQuery: '',
  isMobileSearchShown: false,
  onlyFavorites: false,
  filterTagState: { tags: [], formats: [], topics: [], rooms: [] },
  filterExpansion: { tags: true, formats: true, topics: true, rooms: false },
  leftMenuFilter: { time: 'UPCOMING' },
};

/** How the user has narrowed the programme. A choice holds on all its screens, until those of another event are opened. */
@Injectable({ providedIn: 'root' })
export class ProgramFilterFacade {
  private readonly state = new BehaviorSubject(initial);

  readonly orgId = this.select('orgId');
  /** As it was typed. */
  readonly searchQuery = this.select('searchQuery');
  readonly searchWords = this.searchQuery.pipe(map(searchWords));
  readonly isMobileSearchShown = this.select('isMobileSearchShown');
  readonly onlyFavorites = this.select('onlyFavorites');
  /** Nothing until the user has chosen. */
  readonly filterDay = this.select('filterDay');
  readonly filterTagState = this.select('filterTagState');
  /** Which groups of the filters are open. */
  readonly filterExpansion = this.select('filterExpansion');
  readonly leftMenuFilter = this.select('leftMenuFilter');
  readonly isAnyFilterApplied = this.filterTagState.pipe(
    map((ticked) => Object.values(ticked).some((keys) => keys.length > 0)),
    distinctUntilChanged(),
  );

  setOrgId(orgId: string): void {
    if (orgId !== this.state.value.orgId) this.state.next({ ...initial, orgId });
  }

  setSearchQuery(searchQuery: string): void {
    this.update({ searchQuery });
  }

  setIsMobileSearchShown(isMobileSearchShown: boolean): void {
    this.update({ isMobileSearchShown });
  }

  setOnlyFavorites(onlyFavorites: boolean): void {
    this.update({ onlyFavorites });
  }

  setFilterDay(filterDay?: FilterDay): void {
    this.update({ filterDay });
  }

  setFilterTagState(changes: Partial<ProgramFilterTagState>): void {
    this.update({ filterTagState: { ...this.state.value.filterTagState, ...changes } });
  }

  /** Keeps the search, the day and "only favourites". */
  resetFilterTagState(): void {
    this.update({ filterTagState: initial.filterTagState });
  }

  setFilterExpansion(changes: Partial<ProgramFilterState['filterExpansion']>): void {
    this.update({ filterExpansion: { ...this.state.value.filterExpansion, ...changes } });
  }

  setLeftMenuFilter(changes: Partial<LeftMenuFilter>): void {
    this.update({ leftMenuFilter: { ...this.state.value.leftMenuFilter, ...changes } });
  }

  private update(changes: Partial<ProgramFilterState>): void {
    this.state.next({ ...this.state.value, ...changes });
  }

  private select<K extends keyof ProgramFilterState>(key: K): Observable<ProgramFilterState[K]> {
    return this.state.pipe(
      map((state) => state[key]),
      distinctUntilChanged(),
    );
  }
}
