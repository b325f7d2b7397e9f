/*
 * Combines the state of the programme's filters into one view object and applies the events of the
 * filter controls to that state. Most events go through `handle` straight to the filter facade,
 * and their effect comes back through the streams that `view` combines. Search text takes a path
 * of its own: `typed` feeds the search field at once and the facade's query at a slower pace. An
 * instance must be created in an injection context, because its fields call `inject` and its
 * constructor calls `takeUntilDestroyed`; the search subscription ends with that context.
 */
import { inject, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { TimezoneService } from '@core/time/timezone.service';
import { OrgAdminMenuLibRouteService } from '@navigation/screens/org-admin-menu-lib-route.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { FormatService } from '@repositories/format/format.service';
import { RoomService } from '@repositories/room/room.service';
import { combineLatest, distinctUntilChanged, map, merge, type Observable, startWith, Subject, take, throttleTime } from 'rxjs';
import type { FilteredProgramme } from '../shared/data/filtered-lecture-program-data.service';
import type { ProgramFilters } from '../shared/data/program-filter.facade';
import { calendarDaysView, type CalendarDaysView } from '../shared/days/calendar-days-view';
import type { ProgramFilterEvent } from './program-filter-event';
import { quickFilterButtonsView, type QuickFilterButtonsView } from './quick-filter-buttons-view';
import { timezoneSwitcherView, type TimezoneSwitcherView } from './timezone-switcher-view';
import { type FilterGroup, filterGroups, type PickedFilter, pickedFilters } from './tree-filters-view';

/** While the user types, the programme is filtered at most once in this interval. */
const SEARCH_PAUSE_MS = 700;

export interface ProgramFiltersView {
  /** The text in the search field; the programme is filtered with a short delay. */
  readonly searchText: string;
  readonly isSearchShown: boolean;
  readonly onlyFavorites: boolean;
  readonly isAnyFilterApplied: boolean;
  readonly groups: readonly FilterGroup[];
  /** What is ticked in them, besides the tags of a quick filter that is on. */
  readonly picked: readonly PickedFilter[];
  readonly calendarDays?: CalendarDaysView;
  /**
   * Like `timezone`, absent while the event loads, and also afterwards if there is nothing to
   * offer: no labelled button, or the same time at the event as on the device.
   */
  readonly quickFilters?: QuickFilterButtonsView;
  readonly timezone?: TimezoneSwitcherView;
}

/** The programme's filter controls. The view model of each screen that shows the programme creates its own instance with `new`. */
export class ProgramFiltersViewModel {
  /**
   * Kept for `addToCalendar`, which looks up a service after an `await`, where `inject` can no
   * longer be called.
   */
  private readonly injector = inject(Injector);
  private readonly rooms = inject(RoomService);
  private readonly formats = inject(FormatService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly routes = inject(ProgramLibRouteService);
  private readonly console = inject(OrgAdminMenuLibRouteService);
  private readonly localTimezone = inject(TimezoneService).local().olsonName;
  /**
   * What the search field reports, untrimmed and without delay.
   */
  private readonly typed = new Subject<string>();
  private readonly filters: ProgramFilters;

  readonly view: Observable<ProgramFiltersView>;

  constructor(private readonly programme: FilteredProgramme) {
    this.filters = programme.filters;
    this.view = this.show();
    // Texts that differ only in surrounding spaces count as the same, so a space after a word
    // starts no new search. With "a" typed at 0 ms, "ab" at 200 ms and "abc" at 500 ms, the query
    // becomes "a" at once and "abc" at 700 ms; "ab" is skipped. Without `trailing`, the last
    // letters typed could be lost.
    this.typed
      .pipe(
        distinctUntilChanged((a, b) => a.trim() === b.trim()),
        throttleTime(SEARCH_PAUSE_MS, undefined, { leading: true, trailing: true }),
        takeUntilDestroyed(),
      )
      .subscribe((query) => this.filters.setSearchQuery(query));
  }

  handle(event: ProgramFilterEvent): void {
    switch (event.type) {
      case 'SEARCH_TEXT':
        return this.search(event.query);
      case 'TOGGLE_MOBILE_SEARCH':
        return this.filters.setIsMobileSearchShown(event.isSearchShown);
      case 'SET_ONLY_FAVORITES':
        return this.filters.setOnlyFavorites(event.onlyFavorites);
      case 'SELECT_DAY':
        return this.filters.setFilterDay(event.day);
      case 'SET_FILTERS':
        return this.filters.setFilterTagState(event.filters);
      case 'EXPAND_FILTER_GROUP':
        return this.filters.setFilterExpansion({ [event.kind]: event.expanded });
      case 'RESET_FILTERS':
        return this.filters.resetFilterTagState();
      case 'SHOW_ALL':
        return this.showAll();
      case 'OPEN_SCHEDULE':
        return void this.console.gotoAdmin(this.filters.orgId, 'LECTURES_LIST');
      case 'ADD_TO_CALENDAR':
        return void this.addToCalendar();
      case 'SELECT_TIMEZONE':
        return this.time.setTimezone(event.timezone, event.orgId);
      case 'SELECT_PROGRAM_DISPLAY':
        return void this.routes.gotoProgramDisplay(event.orgId, event.selection);
    }
  }

  private show(): Observable<ProgramFiltersView> {
    // Compared by reference, so the quick filters are not rebuilt when new programme data still
    // carries the same `org` object.
    const org = this.programme.allProgramData.pipe(
      map(({ org }) => org),
      distinctUntilChanged(),
    );
    // Nothing is emitted until each member has a value, so those that wait for programme data
    // begin with an empty value and do not hold back the rest. The stored query is read only once,
    // as the initial text. After that the field follows `typed`; if it followed the stored query,
    // the delayed value could overwrite letters typed in the meantime.
    return combineLatest({
      searchText: merge(this.filters.searchQuery.pipe(take(1)), this.typed),
      isSearchShown: this.filters.isMobileSearchShown,
      onlyFavorites: this.filters.onlyFavorites,
      isAnyFilterApplied: this.filters.isAnyFilterApplied,
      groups: combineLatest([
        this.programme.allProgramData,
        this.rooms.list(this.filters.orgId, true),
        this.formats.list(this.filters.orgId, true),
        this.filters.filterTagState,
        this.filters.filterExpansion,
      ]).pipe(
        map(([data, rooms, formats, ticked, expansion]) => filterGroups(data, rooms.array, formats.array, ticked, expansion)),
        startWith([]),
      ),
      calendarDays: combineLatest([this.programme.allDays, this.programme.filterDay]).pipe(
        map(([days, choice]) => calendarDaysView(days, choice)),
        startWith(undefined),
      ),
      quickFilters: combineLatest([org, this.filters.filterTagState]).pipe(
        map(([org, { tags }]) => quickFilterButtonsView(org, tags)),
        startWith(undefined),
      ),
      timezone: this.programme.allProgramData.pipe(
        map((data) => timezoneSwitcherView(data, this.localTimezone)),
        startWith(undefined),
      ),
    }).pipe(
      map((view) => {
        // A quick filter that is on stands for exactly the ticked tags, so listing them too would
        // show them twice. With a button for A and B, ticking both hides their hints; ticking C as
        // well turns the button off, and all three appear.
        const isQuick = view.quickFilters?.buttons.some(({ isSelected }) => isSelected);
        return { ...view, picked: pickedFilters(view.groups).filter(({ kind }) => kind !== 'tags' || !isQuick) };
      }),
    );
  }

  /**
   * An empty text must go through `typed` as well as to the facade: it empties the field and
   * replaces any text that the throttle still holds, which would otherwise be applied after the
   * clearing.
   */
  private search(query: string): void {
    this.typed.next(query);
    if (!query) this.filters.setSearchQuery(''); // clearing the field takes effect immediately
  }

  private async addToCalendar(): Promise<void> {
    // The module is loaded only when the user asks for the calendar, and the class it exports is
    // then the key for the injector.
    const { ICalOpenService } = await import('@ui-kit/file-transfer/i-cal-open.service');
    await this.injector.get(ICalOpenService).openOrg(this.filters.orgId);
  }

  /**
   * Calls `search` and not the facade, because the field shows what went through `typed` and would
   * keep its old text otherwise.
   */
  private showAll(): void {
    this.search('');
    this.filters.resetFilterTagState();
    this.filters.setOnlyFavorites(false);
    this.filters.setFilterDay('ALL');
  }
}
