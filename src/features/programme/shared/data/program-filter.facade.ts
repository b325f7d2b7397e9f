import { Injectable } from '@angular/core';
import type { OrgRoomId } from '@core/ids/org-ids';
import type { Day } from '@core/time/day.api';
import { searchWords } from '@core/values/search-text';
import { ViewState } from '@core/view-model/view-state';
import { distinctUntilChanged, map } from 'rxjs';

/** The whole programme, or what is still to come of it. */
export type MultiDaySelection = 'ALL' | 'UPCOMING';

export type FilterDay = Day | MultiDaySelection;

export type FilterKind = 'tags' | 'formats' | 'topics' | 'rooms';

/** The ticked keys of each kind. A kind without any does not filter. */
export type ProgramFilterTagState = Readonly<Record<FilterKind, readonly string[]>>;

/** What the list beside a session shows. */
export interface LeftMenuFilter {
  readonly time: MultiDaySelection;
  readonly orgRoomId?: OrgRoomId;
}

interface ProgramFilterState {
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

/** Keeps the filters of an event for all screens of its programme, until another event's filters are requested. */
@Injectable({ providedIn: 'root' })
export class ProgramFilterFacade {
  private last?: ProgramFilters;

  of(orgId: string): ProgramFilters {
    if (this.last?.orgId !== orgId) this.last = new ProgramFilters(orgId);
    return this.last;
  }
}

/** The user's filters for the programme of one event. */
export class ProgramFilters {
  private readonly state = new ViewState(initial);

  /** As it was typed. */
  readonly searchQuery = this.state.select('searchQuery');
  readonly searchWords = this.searchQuery.pipe(map(searchWords));
  readonly isMobileSearchShown = this.state.select('isMobileSearchShown');
  readonly onlyFavorites = this.state.select('onlyFavorites');
  /** Undefined until the user has chosen. */
  readonly filterDay = this.state.select('filterDay');
  readonly filterTagState = this.state.select('filterTagState');
  /** Which groups of the filters are open. */
  readonly filterExpansion = this.state.select('filterExpansion');
  readonly leftMenuFilter = this.state.select('leftMenuFilter');
  readonly isAnyFilterApplied = this.filterTagState.pipe(
    map((ticked) => Object.values(ticked).some((keys) => keys.length > 0)),
    distinctUntilChanged(),
  );

  constructor(readonly orgId: string) {}

  setSearchQuery(searchQuery: string): void {
    this.state.update({ searchQuery });
  }

  setIsMobileSearchShown(isMobileSearchShown: boolean): void {
    this.state.update({ isMobileSearchShown });
  }

  setOnlyFavorites(onlyFavorites: boolean): void {
    this.state.update({ onlyFavorites });
  }

  setFilterDay(filterDay?: FilterDay): void {
    this.state.update({ filterDay });
  }

  setFilterTagState(changes: Partial<ProgramFilterTagState>): void {
    this.state.update({ filterTagState: { ...this.state.value.filterTagState, ...changes } });
  }

  /** Keeps the search, the day and "only favourites". */
  resetFilterTagState(): void {
    this.state.update({ filterTagState: initial.filterTagState });
  }

  setFilterExpansion(changes: Partial<ProgramFilterState['filterExpansion']>): void {
    this.state.update({ filterExpansion: { ...this.state.value.filterExpansion, ...changes } });
  }

  setLeftMenuFilter(changes: Partial<LeftMenuFilter>): void {
    this.state.update({ leftMenuFilter: { ...this.state.value.leftMenuFilter, ...changes } });
  }
}
