/*
 * Turns the filtered programme and the user's events into the view of the table, and remembers per
 * event where the user was. Programme data and the picked day go through `place`, which lays out
 * the table and decides whether it has to scroll; the result is joined with the filters, the
 * organization and the local state. Scrolling comes back through `follow`, which records the place
 * in `seen` and the day in the state. `anchor` ties the two directions together: it is the scroll
 * position last handed to the table, and it is compared by identity to tell whether a reported day
 * still belongs to it.
 */
import { inject, Injectable, InjectionToken } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { Day } from '@core/time/day.api';
import { ViewState } from '@core/view-model/view-state';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import { favoriteMobileHeaderButton, filterMobileHeaderButton, searchMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { programScreens } from '@navigation/screens/program-lib-route.service';
import { ProgramDisplay } from '@repositories/organization/program-display';
import { distinctDays } from '@repositories/organization/event-days';
import { OrganizationService } from '@repositories/organization/organization.service';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import type { VirtualTableLine, VirtualTableScrollPosition, VirtualTableVisibility } from '@ui-kit/virtual-table/virtual-table';
import { combineLatest, filter, map, type Observable, scan, startWith } from 'rxjs';
import type { NoSessionsReason } from '../filters/no-sessions.component';
import { programDisplayToggleView, type ProgramDisplayToggleView } from '../filters/program-display-toggle-view';
import type { ProgramFilterEvent } from '../filters/program-filter-event';
import { type ProgramFiltersView, ProgramFiltersViewModel } from '../filters/program-filters.view-model';
import { tableDaysView } from '../shared/days/table-days-view';
import { makeUpcomingProgramItemView, type ProgramItemEvent, type UpcomingProgramItemView } from '../shared/card/lecture-card-view';
import { ProgramItemActionService } from '../shared/card/program-item-action.service';
import { FilteredLectureProgramDataService } from '../shared/data/filtered-lecture-program-data.service';
import type { FilterDay } from '../shared/data/program-filter.facade';
import {
  columnAt,
  type DayTable,
  firstTime,
  firstTimeOn,
  makeDayTable,
  scrollPositionOf,
  type TimeColumn,
  type TimePlace,
} from './day-table-layout';

export interface MobileProgramTableView {
  readonly title: string;
  /** The event does not offer it, or no longer. */
  readonly isOff: boolean;
  readonly header: MobileHeader<MobileProgramTableEvent>;
  readonly displayToggle?: ProgramDisplayToggleView;
  /** The days are those with sessions; the one in view is selected. */
  readonly filters: ProgramFiltersView;
  /** The one in view. */
  readonly day: Day;
  readonly isDrawerOpen: boolean;
  /** Absent without sessions. */
  readonly table?: DayTable;
  /** The session whose details are shown. */
  readonly selected?: UpcomingProgramItemView;
  /**
   * Also true before the first data arrive.
   */
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** Why there is no session, once that is certain. */
  readonly empty?: NoSessionsReason;
}

export type MobileProgramTableEvent =
  | { readonly type: 'FILTER'; readonly action: ProgramFilterEvent }
  | { readonly type: 'CARD'; readonly action: ProgramItemEvent }
  | { readonly type: 'SHOW_DRAWER'; readonly isOpen: boolean }
  | { readonly type: 'GOTO_DAY'; readonly day: FilterDay }
  | { readonly type: 'SCROLLED'; readonly visibility: VirtualTableVisibility<VirtualTableLine, TimeColumn> }
  /** Shows the details of a session, or none. */
  | { readonly type: 'SELECT'; readonly orgEventId?: OrgEventId }
  /** The list has the search and the favourites. */
  | { readonly type: 'SEARCH' }
  | { readonly type: 'SHOW_FAVORITES' }
  | { readonly type: 'RETRY' };

/** The day that the user has picked. */
interface Target {
  /**
   * Compared by identity, so picking the same day again makes a new target and scrolls again.
   */
  readonly day: Day;
}

interface Visit {
  /**
   * Absent after a day was picked, until the table reports a scroll. Then `target` decides where
   * the table opens.
   */
  readonly place?: TimePlace;
  readonly target?: Target;
  readonly selected?: OrgEventId;
}

/** What was last seen of each event's table. */
const VISITS = new InjectionToken('DayTableVisits', { providedIn: 'root', factory: () => new Map<string, Visit>() });

interface PlacedTable {
  readonly data: ProgramData;
  readonly table: DayTable;
  /** The columns and the times at which the days begin. */
  readonly days: string;
  readonly target?: Target;
  /** The day to which the table was last scrolled for the user. */
  readonly day?: Day;
}

/** The day to which the user has scrolled from a place that the table was brought to. */
interface Scrolled {
  /**
   * The position that was in force when the user scrolled. Once the table is given another one,
   * `day` no longer counts.
   */
  readonly from?: VirtualTableScrollPosition;
  readonly day: Day;
}

/** The programme on a phone as a table of all days. */
@Injectable()
export class MobileProgramTableViewModel {
  private readonly orgId = injectScreen(programScreens.table).params.orgId;
  private readonly programme = inject(FilteredLectureProgramDataService).of(this.orgId);
  private readonly controls = new ProgramFiltersViewModel(this.programme);
  private readonly items = inject(ProgramItemActionService);
  private readonly menu = inject(AvailableOrgMenuService);
  /**
   * The map is provided in root and outlives this view model, so a return to the table can resume
   * from it.
   */
  private readonly visits = inject(VISITS);
  private readonly org = inject(OrganizationService).organizationModel(this.orgId, true);
  private readonly state = new ViewState<{
    readonly isDrawerOpen: boolean;
    readonly selected?: OrgEventId;
    /** Where the table is to go; at first to today, or to the next day of the programme. */
    readonly target?: Target;
    readonly scrolled?: Scrolled;
  }>({ isDrawerOpen: false, target: this.visits.get(this.orgId)?.target, selected: this.visits.get(this.orgId)?.selected });

  /** Where the user has scrolled to since the last `target`. */
  private seen = this.visits.get(this.orgId)?.place;
  /** What the table was last told to scroll to. */
  private anchor?: VirtualTableScrollPosition;

  /**
   * `scan` hands each result to the next call, as `place` needs the table before to tell whether
   * the days have changed. The filter just narrows the type.
   */
  private readonly table: Observable<PlacedTable> = combineLatest([this.programme.filteredProgramData, this.state.select('target')]).pipe(
    scan<[ProgramData, Target | undefined], PlacedTable | undefined>(
      (before, [data, target]) => this.place(data, target, before),
      undefined,
    ),
    filter((table) => !!table),
  );

  /**
   * Both programme streams start with undefined, so that the title, header and filters can show
   * before any session has loaded.
   */
  readonly view: Observable<MobileProgramTableView> = combineLatest([
    this.org,
    this.table.pipe(startWith(undefined)),
    this.programme.allProgramData.pipe(startWith(undefined)),
    this.controls.view,
    this.programme.filters.searchWords,
    this.state,
  ]).pipe(
    map(([org, placed, all, filters, searchWords, { isDrawerOpen, selected, scrolled }]) => {
      const program = placed?.data.program;
      const day = placed && dayInView(placed, scrolled);
      // For when the unfiltered programme has no session either. If it has some, the filters hid
      // them and `NO_MATCH` is shown instead.
      const nothing = org?.iAmAdmin ? 'NONE_PUBLISHED' : 'NO_SESSIONS';
      const title = org ? this.menu.lecturesLabel(org) : programScreens.table.title;
      const isOff = !!org?.isNormal() && !org.isLecturesEnabled;
      return {
        title,
        isOff,
        header: isOff
          ? { title, showGoBackButton: true }
          : {
              title,
              showGoBackButton: true,
              leftButtons: [
                {
                  ...filterMobileHeaderButton({ hasDot: filters.isAnyFilterApplied }),
                  event: { type: 'SHOW_DRAWER', isOpen: !isDrawerOpen },
                },
              ],
              rightButtons: [
                { ...searchMobileHeaderButton({ hasDot: searchWords.length > 0 }), event: { type: 'SEARCH' } },
                { ...favoriteMobileHeaderButton(), event: { type: 'SHOW_FAVORITES' } },
              ],
            },
        displayToggle: org && programDisplayToggleView(org, ProgramDisplay.TABLE_VIEW, true),
        filters: { ...filters, calendarDays: placed && tableDaysView(daysOf(placed.table), day) },
        day: day ?? Day.today(),
        isDrawerOpen,
        table: placed?.table.columns.length ? placed.table : undefined,
        selected: selected && all && detailsOf(selected, all),
        isLoading: !program || program.isLoading,
        hasFailed: program?.status === 'ERROR',
        empty: program?.status !== 'COMPLETE' || program.array.length ? undefined : all?.program.array.length ? 'NO_MATCH' : nothing,
      };
    }),
  );

  /**
   * The table covers all days and leaves the favourites to the list. A day or favourites filter
   * still set would take sessions away from it.
   */
  constructor() {
    this.programme.filters.setFilterDay(undefined);
    this.programme.filters.setOnlyFavorites(false);
  }

  handle(event: MobileProgramTableEvent): void {
    switch (event.type) {
      case 'FILTER':
        return this.controls.handle(event.action);
      case 'CARD':
        // Clears the selection before the click is handled, so that the remembered visit has none
        // and the details are closed on return.
        if (event.action.type === 'LECTURE_CLICK') this.select();
        return this.items.handle(event.action);
      case 'SHOW_DRAWER':
        return this.state.update({ isDrawerOpen: event.isOpen });
      case 'GOTO_DAY':
        // A `FilterDay` can be something other than a `Day`, and the table has no column to go to
        // for that.
        if (event.day instanceof Day) this.goto(event.day);
        return;
      case 'SCROLLED':
        return this.follow(event.visibility);
      case 'SELECT':
        return this.select(event.orgEventId);
      case 'SEARCH':
        // The filter is set first, so that the list already finds it when it opens.
        this.programme.filters.setIsMobileSearchShown(true);
        return this.showList();
      case 'SHOW_FAVORITES':
        this.programme.filters.setOnlyFavorites(true);
        return this.showList();
      case 'RETRY':
        return this.programme.retry();
    }
  }

  /** Scrolls when the user picks a day, and keeps the time in view when days or hours before it come or go. */
  private place(data: ProgramData, target?: Target, before?: PlacedTable): PlacedTable {
    const table = makeDayTable(data);
    // One entry for each day's first column, such as `0:<08:00 on 3 July>,5:<09:00 on 5 July>`
    // with the times in milliseconds. It changes when a column is added or removed before a later
    // day, but not when a session merely changes rooms.
    const days = table.columns.flatMap(({ isFirstOfDay, index, start }) => (isFirstOfDay ? `${index}:${start?.getTime()}` : [])).join();
    // Keeping the old position object means no new scroll, and the day in view stays valid. On the
    // first call `before` is undefined and `days` is a string, so they differ even for an empty
    // table.
    if (before?.target === target && before?.days === days)
      return { ...before, data, table: { ...table, scrollPosition: before.table.scrollPosition } };

    const { now } = data.referenceDate;
    // An empty table has no first time, so now stands in until there are columns.
    const time = target ? firstTimeOn(target.day, table) : (firstTime(table, now) ?? now);
    // The user's own scroll place goes before the target, so a change of filters does not throw
    // them back to the day they once picked.
    const place = this.seen ?? { time, offset: 0, top: 0 };
    // The same object goes into `anchor` and into the table. A copy would break the identity
    // checks in `follow` and `dayInView`.
    this.anchor = scrollPositionOf(table, place);
    return { data, target, days, day: columnAt(table.columns, place.time)?.day, table: { ...table, scrollPosition: this.anchor } };
  }

  private goto(day: Day): void {
    // Must come before the update, as the new target leads to `place`, which would otherwise
    // prefer the old scroll place to the picked day.
    this.seen = undefined;
    this.state.update({ target: { day } });
    this.remember();
  }

  private follow({
    columns,
    contentGeometry,
    scrollLeft: left,
    scrollTop: top,
    isAnchored,
  }: VirtualTableVisibility<VirtualTableLine, TimeColumn>): void {
    // The table may end before a day reaches its left edge. That day stays selected until the user scrolls.
    if (isAnchored && this.state.value.scrolled?.from !== this.anchor) return;
    const { cellWidth } = contentGeometry;
    // The first column with a time that shows more than one pixel; gaps are passed over. With
    // cells 76 wide and the table scrolled by 100, column 0 ends at 76 and is out, while column 1
    // ends at 152 and is taken.
    const column = columns.find(({ index, start }) => start && (index + 1) * cellWidth > left + 1);
    if (!column?.start) return;
    // In that example the offset is 76 - 100 = -24, so the column starts 24 pixels left of the
    // edge. `place` restores it to the same spot even if its index has changed.
    this.seen = { time: column.start, offset: column.index * cellWidth - left, top };
    this.remember();
    const { anchor } = this;
    const { scrolled } = this.state.value;
    // The state changes only with the day or the anchor, so that scrolling within a day does not
    // build a new view each time. The exact place is kept in `seen`, outside the state.
    if (scrolled?.from !== anchor || !scrolled?.day.equals(column.day)) this.state.update({ scrolled: { from: anchor, day: column.day } });
  }

  private select(selected?: OrgEventId): void {
    this.state.update({ selected });
    this.remember();
  }

  /**
   * To be called after each change of `seen`, `target` or `selected`, since it stores all three as
   * they are now.
   */
  private remember(): void {
    const { target, selected } = this.state.value;
    this.visits.set(this.orgId, { place: this.seen, target, selected });
  }

  private showList(): void {
    this.controls.handle({ type: 'SELECT_PROGRAM_DISPLAY', orgId: this.orgId, selection: ProgramDisplay.LIST_VIEW });
  }
}

/** Those with sessions of their own, or with one that runs now. */
function daysOf({ columns }: DayTable): readonly Day[] {
  // A day split into a night and its own sessions stays in through the latter. A day with nothing
  // but a night drops out unless that night is running.
  return distinctDays(columns.filter(({ isPassed }) => !isPassed).map(({ day }) => day));
}

function dayInView({ table, day }: PlacedTable, scrolled?: Scrolled): Day | undefined {
  // After a new anchor the last reported day is outdated, so the day that the table was brought to
  // is used until the user scrolls.
  return scrolled && scrolled.from === table.scrollPosition ? scrolled.day : day;
}

function detailsOf(orgEventId: OrgEventId, data: ProgramData): UpcomingProgramItemView | undefined {
  // The caller passes the unfiltered programme, so the details stay open when a filter takes the
  // session off the table. An id that is not found shows no details.
  const item = data.program.array.find(({ lecture }) => lecture.orgEventId === orgEventId);
  return item && makeUpcomingProgramItemView(item, data);
}
