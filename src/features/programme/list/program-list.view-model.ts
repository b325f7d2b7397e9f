/*
 * Joins the event, the filter controls, the filtered sessions and the page's own state into one
 * view for the programme page, and handles the events of that page. Filter events pass through
 * `applyFilter`, which first deals with scrolling and then hands them to
 * `ProgramFiltersViewModel`; the changed filters return as new sessions. Card events go to the
 * shared action service. Beside the view there is `scrollPosition`, which restores the user's
 * former place once the rows are there, until a filter event that changes the list ends that.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ViewState } from '@core/view-model/view-state';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import { favoriteMobileHeaderButton, filterMobileHeaderButton, searchMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { programScreens } from '@navigation/screens/program-lib-route.service';
import { ProgramDisplay } from '@repositories/organization/program-display';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type PositionQuery, scrollToTop } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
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
import { LectureListFacade, type ProgramListPlace } from '../shared/data/lecture-list.facade';
import { shownDay } from '../shared/days/calendar-days-view';
import type { NoSessionsReason } from '../filters/no-sessions.component';
import { programDisplayToggleView, type ProgramDisplayToggleView } from '../filters/program-display-toggle-view';
import type { ProgramFilterEvent } from '../filters/program-filter-event';
import { type ProgramFiltersView, ProgramFiltersViewModel } from '../filters/program-filters.view-model';
import { type LineUpRow, lineUpRows, type ProgramListRow, programListRows } from '../shared/data/program-list-rows';

interface PhoneState {
  /** The drawer with the filters. */
  readonly isDrawerOpen: boolean;
  /** The keyboard opens only if the user has just pressed the search button. */
  readonly wasSearchPressed: boolean;
}

export interface ProgramListView extends PhoneState {
  readonly orgId: string;
  readonly title: string;
  /** The event does not offer it, or no longer. */
  readonly isOff: boolean;
  readonly header: MobileHeader<ProgramListEvent>;
  /** The organisers' picture behind the page. */
  readonly background?: string;
  readonly displayToggle?: ProgramDisplayToggleView;
  readonly filters: ProgramFiltersView;
  readonly searchWords: readonly string[];
  readonly sessions: Sessions;
}

/**
 * One type for both displays, so that the scroll position can be sought by `id` in either.
 */
export type SessionsRow = ProgramListRow | LineUpRow;

interface Sessions {
  readonly rows: readonly SessionsRow[];
  /**
   * The number of sessions, which can differ from that of the rows: a row of the line-up may hold
   * several.
   */
  readonly count: number;
  /** More rows may still be loaded. */
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** Why there is no row, once that is certain. */
  readonly empty?: NoSessionsReason;
}

export type ProgramListEvent =
  | { readonly type: 'FILTER'; readonly action: ProgramFilterEvent }
  | { readonly type: 'CARD'; readonly action: ProgramItemEvent }
  | { readonly type: 'SHOW_DRAWER'; readonly isOpen: boolean }
  | { readonly type: 'RETRY' }
  | { readonly type: 'LEAVE'; readonly place: ProgramListPlace };

/** Whether an event changes which sessions are listed; the list then scrolls to the top. */
const isNarrowing: Readonly<Record<ProgramFilterEvent['type'], boolean>> = {
  SEARCH_TEXT: true,
  TOGGLE_MOBILE_SEARCH: true,
  SET_ONLY_FAVORITES: true,
  SELECT_DAY: true,
  SET_FILTERS: true,
  RESET_FILTERS: true,
  SHOW_ALL: true,
  OPEN_SCHEDULE: false,
  ADD_TO_CALENDAR: false,
  EXPAND_FILTER_GROUP: false,
  SELECT_TIMEZONE: false,
  SELECT_PROGRAM_DISPLAY: false,
};

/**
 * Shown before the programme arrives. `isLoading` must be true here, or `formerPlace` would look
 * for its row in this empty list and give up.
 */
const loading: Sessions = { rows: [], count: 0, isLoading: true, hasFailed: false };

/** The programme as a list, for desktops and phones alike, or as a line-up. */
@Injectable()
export class ProgramListViewModel {
  private readonly screen = injectScreen(programScreens.list);
  private readonly orgId = this.screen.params.orgId;
  /**
   * Decided once, when the instance is created; it selects the kind of rows and the display that
   * the toggle marks as current.
   */
  private readonly isLineUp = this.screen.state === programScreens.lineUp.desktop;
  private readonly programme = inject(FilteredLectureProgramDataService).of(this.orgId);
  private readonly filters = this.programme.filters;
  /**
   * Created in a field initialiser because its constructor needs the injection context, and after
   * `programme`, which it takes as an argument. Its subscription therefore ends together with this
   * view model.
   */
  private readonly controls = new ProgramFiltersViewModel(this.programme);
  private readonly lists = inject(LectureListFacade);
  private readonly items = inject(ProgramItemActionService);
  private readonly menu = inject(AvailableOrgMenuService);
  private readonly device = inject(DeviceDetectService);
  private readonly org = inject(OrganizationService).organizationModel(this.orgId, true);
  private readonly state = new ViewState<PhoneState>({ isDrawerOpen: false, wasSearchPressed: false });
  /** Emits when the user changes which sessions are listed. */
  private readonly narrowed = new Subject<void>();

  /**
   * Undefined means that the programme has no days at all, which `sessions` uses to tell an empty
   * programme from filters without a match.
   */
  private readonly scope = combineLatest([this.programme.allDays, this.programme.filterDay]).pipe(
    map(([days, choice]) => (days.days.length ? shownDay(choice, days) : undefined)),
    distinctUntilChanged(),
  );

  /**
   * Shared because both `view` and `formerPlace` subscribe: the rows are built once for them, and
   * a later subscriber gets the latest state at once.
   */
  private readonly sessions: Observable<Sessions> = combineLatest([
    this.programme.filteredProgramData,
    this.scope,
    this.filters.onlyFavorites,
  ]).pipe(
    map(([data, scope, onlyFavorites]): Sessions => {
      const { array, status, isLoading } = data.program;
      // Only `UPCOMING` is narrowed down here; for another scope the row builders get the full
      // array together with the scope.
      const items = scope === 'UPCOMING' ? array.filter(({ isInFuture }) => isInFuture) : array;
      const nothing = data.org.iAmAdmin ? 'NONE_PUBLISHED' : 'NO_SESSIONS';
      // The most basic reason wins. Without days, filters cannot be to blame, so an admin gets
      // `NONE_PUBLISHED` and others `NO_SESSIONS`. If there are days, and both favourites and a
      // search leave 0 sessions, the reason is `NO_FAVORITES`. It is passed on only at status
      // `COMPLETE`, as rows may still arrive before that.
      const reason = !scope ? nothing : onlyFavorites ? 'NO_FAVORITES' : 'NO_MATCH';
      return {
        rows: this.isLineUp ? lineUpRows(items, data, scope) : programListRows(items, data, scope),
        count: items.length,
        isLoading,
        hasFailed: status === 'ERROR',
        empty: status === 'COMPLETE' && !items.length ? reason : undefined,
      };
    }),
    startWith(loading),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  readonly view: Observable<ProgramListView> = combineLatest([
    this.org,
    this.controls.view,
    this.filters.searchWords,
    this.sessions,
    this.state,
  ]).pipe(
    map(([org, filters, searchWords, sessions, state]) => {
      // While `org` is missing, the title is that of the screen and `isOff` is false, so the page
      // does not appear as switched off before that is known.
      const view = {
        ...state,
        orgId: this.orgId,
        title: org ? this.menu.lecturesLabel(org) : programScreens.list.title,
        isOff: !!org?.isNormal() && !org.isLecturesEnabled,
        background: org?.background,
        displayToggle:
          org && programDisplayToggleView(org, this.isLineUp ? ProgramDisplay.LINEUP_VIEW : ProgramDisplay.LIST_VIEW, this.device.isPhone),
        filters,
        searchWords,
        sessions,
      };
      // Derived last, because the header depends on the title, the filters and the drawer state of
      // the same view.
      return { ...view, header: header(view) };
    }),
  );

  /** Where to scroll: first to the user's previous position, then to the top after each filter change. */
  readonly scrollPosition: Observable<PositionQuery<SessionsRow>> = merge(
    this.formerPlace().pipe(takeUntil(this.narrowed)),
    this.narrowed.pipe(map(() => scrollToTop)),
  );

  /**
   * `LEAVE` stores the place under the event's id, which is where `formerPlace` looks for it.
   */
  handle(event: ProgramListEvent): void {
    switch (event.type) {
      case 'FILTER':
        return this.applyFilter(event.action);
      case 'CARD':
        return this.items.handle(event.action);
      case 'SHOW_DRAWER':
        return this.state.update({ isDrawerOpen: event.isOpen });
      case 'RETRY':
        return this.programme.retry();
      case 'LEAVE':
        return void this.lists.places.set(this.orgId, event.place);
    }
  }

  private applyFilter(event: ProgramFilterEvent): void {
    // Set on opening and closing alike, and not reset while this instance lives. It tells a search
    // field that the user opened here from one that was already open when the page appeared.
    if (event.type === 'TOGGLE_MOBILE_SEARCH') this.state.update({ wasSearchPressed: true });
    // Comes before the filter is applied: `narrowed` ends the wait for the former place, so rows
    // that arrive because of the new filter cannot make the list jump there. It also asks for the
    // top of the list, even if the event sets a value that was already set.
    if (isNarrowing[event.type]) {
      this.lists.resetScrollPosition();
      this.narrowed.next();
    }
    this.controls.handle(event);
  }

  /** The previous scroll position; if that row no longer exists, or the list was not open yet, the session that was opened last. */
  private formerPlace(): Observable<PositionQuery<SessionsRow>> {
    // Waits for the first loaded state, since a row can only be found once it exists, and looks
    // just once. If the saved place is row 17 and session 42 was opened last, but only 42 is still
    // listed, the result is row 42 with offset 0. If neither is listed, nothing is emitted and the
    // list stays where it is. The resulting function returns the offset for the sought row and
    // false for others.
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

/**
 * Each button carries an event with the opposite of the current state, so a header must be
 * replaced with every new view; a stale one would repeat the last change. The search button's dot
 * depends on the search words and not on the field, so it still shows a search after the field is
 * closed.
 */
function header({ title, isOff, filters, searchWords, isDrawerOpen }: Omit<ProgramListView, 'header'>): MobileHeader<ProgramListEvent> {
  // Without a programme there is nothing to filter, so only the title and the way back remain.
  if (isOff) return { title, showGoBackButton: true };
  const { isAnyFilterApplied, isSearchShown, onlyFavorites } = filters;
  return {
    title,
    showGoBackButton: true,
    leftButtons: [{ ...filterMobileHeaderButton({ hasDot: isAnyFilterApplied }), event: { type: 'SHOW_DRAWER', isOpen: !isDrawerOpen } }],
    rightButtons: [
      {
        ...searchMobileHeaderButton({ isActive: isSearchShown, hasDot: searchWords.length > 0 }),
        event: { type: 'FILTER', action: { type: 'TOGGLE_MOBILE_SEARCH', isSearchShown: !isSearchShown } },
      },
      {
        ...favoriteMobileHeaderButton({ isActive: onlyFavorites, hasDot: onlyFavorites }),
        event: { type: 'FILTER', action: { type: 'SET_ONLY_FAVORITES', onlyFavorites: !onlyFavorites } },
      },
    ],
  };
}
