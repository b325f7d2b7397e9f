import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import { programScreens } from '@navigation/screens/program-lib-route.service';
import { ProgramDisplay } from '@repositories/organization/lecture-config';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type PositionQuery, scrollToTop } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { UIRouterGlobals } from '@uirouter/angular';
import {
  combineLatest,
  distinctUntilChanged,
  filter,
  map,
  merge,
  type Observable,
  shareReplay,
  startWith,
  Subject,
  take,
  takeUntil,
  withLatestFrom,
} from 'rxjs';
import type { ProgramItemEvent } from '../shared/card/lecture-card-view';
import { ProgramItemActionService } from '../shared/card/program-item-action.service';
import { FilteredLectureProgramDataService } from '../shared/data/filtered-lecture-program-data.service';
import { LectureListFacade, type ListPlace } from '../shared/data/lecture-list.facade';
import { ProgramFilterFacade } from '../shared/data/program-filter.facade';
import { shownDay } from '../filters/calendar-days-view';
import { programDisplayToggleView, type ProgramDisplayToggleView } from '../filters/program-display-toggle-view';
import type { ProgramFilterEvent } from '../filters/program-filter-event';
import { type ProgramFiltersView, ProgramFiltersViewModel } from '../filters/program-filters.view-model';
import { type ProgramListRow, programListRows } from './program-list-rows';

export interface ProgramListView {
  readonly title: string;
  /** The organisers' picture behind the page. */
  readonly background?: string;
  readonly displayToggle?: ProgramDisplayToggleView;
  readonly filters: ProgramFiltersView;
  readonly searchWords: readonly string[];
  readonly sessions: Sessions;
}

interface Sessions {
  readonly rows: readonly ProgramListRow[];
  readonly count: number;
  /** More may come. */
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** Why there is no row, once that is certain. */
  readonly empty?: 'NO_SESSIONS' | 'NO_FAVORITES' | 'NO_MATCH';
}

export type ProgramListEvent =
  ProgramFilterEvent | ProgramItemEvent | { readonly type: 'RETRY' } | { readonly type: 'LEAVE'; readonly place: ListPlace };

const loading: Sessions = { rows: [], count: 0, isLoading: true, hasFailed: false };

/** The programme as a list, for desktops and phones alike. */
@Injectable()
export class ProgramListViewModel {
  private readonly controls = inject(ProgramFiltersViewModel);
  private readonly filters = inject(ProgramFilterFacade);
  private readonly programme = inject(FilteredLectureProgramDataService);
  private readonly lists = inject(LectureListFacade);
  private readonly items = inject(ProgramItemActionService);
  private readonly menu = inject(AvailableOrgMenuService);
  private readonly device = inject(DeviceDetectService);
  private readonly orgId: string = inject(UIRouterGlobals).params.orgId;
  private readonly org = inject(OrganizationService).organizationModel(this.orgId, true);
  /** The user has asked for other sessions. */
  private readonly narrowed = new Subject<void>();

  private readonly scope = combineLatest([this.programme.allDays, this.filters.filterDay]).pipe(
    map(([days, choice]) => (days.days.length ? shownDay(choice, days) : undefined)),
    distinctUntilChanged(),
  );

  private readonly sessions: Observable<Sessions> = combineLatest([
    this.programme.filteredProgramData,
    this.scope,
    this.filters.onlyFavorites,
  ]).pipe(
    filter(([{ org }]) => org.orgId === this.orgId),
    map(([data, scope, onlyFavorites]): Sessions => {
      const { array, status, isLoading } = data.program;
      const items = scope === 'UPCOMING' ? array.filter(({ isInFuture }) => isInFuture) : array;
      const reason = !scope ? 'NO_SESSIONS' : onlyFavorites ? 'NO_FAVORITES' : 'NO_MATCH';
      return {
        rows: programListRows(items, data),
        count: items.length,
        isLoading,
        hasFailed: status === 'ERROR',
        empty: status === 'COMPLETE' && !items.length ? reason : undefined,
      };
    }),
    startWith(loading),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  readonly view: Observable<ProgramListView> = combineLatest([this.org, this.controls.view, this.filters.searchWords, this.sessions]).pipe(
    map(([org, filters, searchWords, sessions]) => ({
      title: org ? this.menu.lecturesLabel(org) : programScreens.list.title,
      background: org?.background,
      displayToggle: org && programDisplayToggleView(org, ProgramDisplay.LIST_VIEW, this.device.isPhone),
      filters,
      searchWords,
      sessions,
    })),
  );

  /** Where the list is to scroll: first to where the user was, then to the top of each new choice. */
  readonly scrollPosition: Observable<PositionQuery<ProgramListRow>> = merge(
    this.formerPlace().pipe(takeUntil(this.narrowed)),
    this.narrowed.pipe(map(() => scrollToTop)),
  );

  constructor() {
    this.filters.setOrgId(this.orgId);
  }

  handle(event: ProgramListEvent): void {
    switch (event.type) {
      case 'SEARCH_TEXT':
      case 'TOGGLE_MOBILE_SEARCH':
      case 'SET_ONLY_FAVORITES':
      case 'SELECT_DAY':
      case 'SET_FILTERS':
      case 'RESET_FILTERS':
      case 'SHOW_ALL':
        this.lists.resetScrollPosition();
        this.narrowed.next();
        return this.controls.handle(event);
      case 'EXPAND_FILTER_GROUP':
      case 'SELECT_TIMEZONE':
      case 'SELECT_PROGRAM_DISPLAY':
        return this.controls.handle(event);
      case 'RETRY':
        return this.programme.retry();
      case 'LEAVE':
        return void this.lists.places.set(this.orgId, event.place);
      default:
        return this.items.handle(event);
    }
  }

  /** Where the list was left; if that row has gone, or the list was not open yet, the session that was opened last. */
  private formerPlace(): Observable<PositionQuery<ProgramListRow>> {
    return this.sessions.pipe(
      filter(({ isLoading }) => !isLoading),
      take(1),
      withLatestFrom(this.lists.scrollPosition),
      map(([{ rows }, opened]) =>
        [this.lists.places.get(this.orgId), opened && { rowId: opened.toString(), offset: 0 }].find(
          (place) => place && rows.some(({ id }) => id === place.rowId),
        ),
      ),
      filter(Boolean),
      map((place) => (row) => row.id === place.rowId && place.offset),
    );
  }
}
