import { inject, Injectable } from '@angular/core';
import type { OrgRoomId } from '@core/ids/org-ids';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import { isSameArray } from '@core/values/same-array';
import { searchWords } from '@core/values/search-text';
import { ViewState } from '@core/view-model/view-state';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { combineLatest, distinctUntilChanged, map, type Observable } from 'rxjs';

/** The whole programme, or what is still to come of it. */
export type MultiDaySelection = 'ALL' | 'UPCOMING';

export type FilterDay = Day | MultiDaySelection;

/** What the user has chosen, and when. */
export interface DayChoice {
  readonly day: FilterDay;
  readonly at: Date;
}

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
  readonly dayChoice?: DayChoice;
  /** The kinds that the user has changed. */
  readonly filterTagState: Partial<ProgramFilterTagState>;
  readonly filterExpansion: Readonly<Record<FilterKind, boolean>>;
  readonly leftMenuFilter: LeftMenuFilter;
}

const noTicks: ProgramFilterTagState = { tags: [], formats: [], topics: [], rooms: [] };

const initial: ProgramFilterState = {
  searchQuery: '',
  isMobileSearchShown: false,
  onlyFavorites: false,
  filterTagState: {},
  filterExpansion: { tags: true, formats: true, topics: true, rooms: false },
  leftMenuFilter: { time: 'UPCOMING' },
};

/** Keeps the filters of an event for all screens of its programme, until another event's filters are requested. */
@Injectable({ providedIn: 'root' })
export class ProgramFilterFacade {
  private readonly organizations = inject(OrganizationService);
  private readonly time = inject(CurrentTimeFacade);
  private last?: ProgramFilters;

  of(orgId: string): ProgramFilters {
    if (this.last?.orgId !== orgId) {
      const initialTags = this.organizations.organizationModel(orgId, true).pipe(map((org) => (org ? initialTagsOf(org) : [])));
      this.last = new ProgramFilters(orgId, initialTags, this.time);
    }
    return this.last;
  }
}

/** The day that is still meant: whoever has chosen the present day does not want to see it tomorrow. */
export function meantDay(choice: DayChoice | undefined, { clock, today }: Pick<ProgramData, 'clock' | 'today'>): FilterDay | undefined {
  if (!(choice?.day instanceof Day) || choice.day.equals(today)) return choice?.day;
  return choice.day.equals(clock.dayOf(choice.at)) ? undefined : choice.day;
}

/** The tags by which the programme can be filtered, with their labels. */
export function filterTags({ tagLabels, lectures, filterConfig }: OrganizationModel): ReadonlyMap<string, string> {
  return new Map([...tagLabels].filter(([tag]) => !lectures.hiddenTagSet.contains(tag) && filterConfig.lecture.tag.isSelectable(tag)));
}

function initialTagsOf(org: OrganizationModel): readonly string[] {
  return [...filterTags(org).keys()].filter(org.filterConfig.lecture.tag.isInitial);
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
  readonly dayChoice = this.state.select('dayChoice');
  /** Until the user changes the tags, those of the organisers are ticked. */
  readonly filterTagState: Observable<ProgramFilterTagState>;
  /** Which groups of the filters are open. */
  readonly filterExpansion = this.state.select('filterExpansion');
  readonly leftMenuFilter = this.state.select('leftMenuFilter');
  readonly isAnyFilterApplied: Observable<boolean>;

  constructor(
    readonly orgId: string,
    initialTags: Observable<readonly string[]>,
    private readonly time: CurrentTimeFacade,
  ) {
    this.filterTagState = combineLatest([initialTags.pipe(distinctUntilChanged(isSameArray)), this.state.select('filterTagState')]).pipe(
      map(([tags, changed]) => ({ ...noTicks, tags, ...changed })),
    );
    this.isAnyFilterApplied = this.filterTagState.pipe(
      map((ticked) => Object.values(ticked).some((keys) => keys.length > 0)),
      distinctUntilChanged(),
    );
  }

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
    this.state.update({ dayChoice: filterDay && { day: filterDay, at: this.time.now } });
  }

  setFilterTagState(changes: Partial<ProgramFilterTagState>): void {
    this.state.update({ filterTagState: { ...this.state.value.filterTagState, ...changes } });
  }

  /** Keeps the search, the day and "only favourites". */
  resetFilterTagState(): void {
    this.state.update({ filterTagState: noTicks });
  }

  setFilterExpansion(changes: Partial<ProgramFilterState['filterExpansion']>): void {
    this.state.update({ filterExpansion: { ...this.state.value.filterExpansion, ...changes } });
  }

  setLeftMenuFilter(changes: Partial<LeftMenuFilter>): void {
    this.state.update({ leftMenuFilter: { ...this.state.value.leftMenuFilter, ...changes } });
  }
}
