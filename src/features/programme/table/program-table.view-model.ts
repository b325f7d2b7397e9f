/*
 * Computes the programme grid of one day and handles what users do on it. Programme, chosen day
 * and rooms are combined into `shown`, which the view and the creation of sessions share; the
 * placeholder of a session being drawn is laid over it only in the view. Scroll places are kept
 * outside the view model, for each organisation, so that leaving the page and coming back finds
 * the same spot.
 */
import { inject, Injectable, InjectionToken } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { Day } from '@core/time/day.api';
import { TimedPeriod } from '@core/time/period.api';
import { TimezoneService } from '@core/time/timezone.service';
import { ViewState } from '@core/view-model/view-state';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ProgramLibRouteService, programScreens } from '@navigation/screens/program-lib-route.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { ProgramDisplay } from '@repositories/organization/program-display';
import { OrganizationService } from '@repositories/organization/organization.service';
import { LectureProgramDataService, type ProgramData } from '@repositories/program/lecture-program-data.service';
import { VisibleLectureListService } from '@repositories/program/visible-lecture-list.service';
import { RoomService } from '@repositories/room/room.service';
import type { VirtualTableScrollPosition } from '@ui-kit/virtual-table/virtual-table';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, scan, shareReplay, switchMap, take } from 'rxjs';
import type { CalendarDaysView } from '../shared/days/calendar-days-view';
import { programDisplayToggleView, type ProgramDisplayToggleView } from '../filters/program-display-toggle-view';
import type { ProgramFilterEvent } from '../filters/program-filter-event';
import { ProgramFiltersViewModel } from '../filters/program-filters.view-model';
import { daysToPlan, dayToShow, tableDaysView } from '../shared/days/table-days-view';
import { timezoneSwitcherView, type TimezoneSwitcherView } from '../filters/timezone-switcher-view';
import { ProgramItemActionService } from '../shared/card/program-item-action.service';
import { FilteredLectureProgramDataService, programDays } from '../shared/data/filtered-lecture-program-data.service';
import { meantDay } from '../shared/data/program-filter.facade';
import { type GridView, initialPosition, makeGrid, organiserHours, type Placeholder } from '../shared/grid/grid-layout';
import type { SessionGridEvent } from '../shared/grid/session-grid.component';
import { SESSION_PANEL } from '../shared/grid/session-panel';

export interface ProgramTableView {
  readonly title: string;
  /** The event does not offer it, or no longer. */
  readonly isOff: boolean;
  /** The organisers' picture behind the page. */
  readonly background?: string;
  readonly displayToggle: ProgramDisplayToggleView;
  readonly timezone?: TimezoneSwitcherView;
  readonly calendarDays?: CalendarDaysView;
  readonly day: Day;
  readonly grid: GridView;
  /**
   * Follows the organiser right, as do the hours of the grid and the choice of days.
   */
  readonly canCreate: boolean;
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

/**
 * The grid's own LEAVE is replaced by one that also names the day, because a scroll position means
 * nothing without it.
 */
export type ProgramTableEvent =
  | Exclude<SessionGridEvent, { readonly type: 'LEAVE' }>
  | ({ readonly type: 'LEAVE' } & GridPlace)
  | { readonly type: 'FILTER'; readonly action: ProgramFilterEvent }
  /** Without a place on the grid. */
  | { readonly type: 'CREATE'; readonly button: DOMRect }
  | { readonly type: 'RETRY' };

/**
 * Used only if the same day is shown again; for another day the position is ignored.
 */
interface GridPlace {
  readonly day: Day;
  readonly position: VirtualTableScrollPosition;
}

/** What was last seen of each event's grid. */
const GRID_PLACES = new InjectionToken('GridPlaces', { providedIn: 'root', factory: () => new Map<string, GridPlace>() });

/**
 * The state before the placeholder is added, so that drawing does not cause the grid to be laid
 * out anew.
 */
interface Shown {
  readonly data: ProgramData;
  readonly days: readonly Day[];
  readonly day: Day;
  readonly grid: GridView;
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

/** The programme as a grid, on a desktop. */
@Injectable()
export class ProgramTableViewModel {
  private readonly orgId = injectScreen(programScreens.table).params.orgId;
  private readonly programme = inject(FilteredLectureProgramDataService).of(this.orgId);
  /**
   * Works on the same programme object that `shown` reads its data and day choice from.
   */
  private readonly controls = new ProgramFiltersViewModel(this.programme);
  private readonly lectures = inject(EventLectureService);
  private readonly rooms = inject(RoomService);
  private readonly visible = inject(VisibleLectureListService);
  private readonly programs = inject(LectureProgramDataService);
  private readonly items = inject(ProgramItemActionService);
  private readonly openPanel = inject(SESSION_PANEL);
  private readonly routes = inject(ProgramLibRouteService);
  private readonly menu = inject(AvailableOrgMenuService);
  private readonly device = inject(DeviceDetectService);
  /**
   * The map belongs to the root injector and therefore outlives this view model, which is created
   * anew with each page.
   */
  private readonly places = inject(GRID_PLACES);
  private readonly localTimezone = inject(TimezoneService).local().olsonName;
  /**
   * Waits for the organisation to exist; until then neither the grid nor the view emits.
   */
  private readonly org = inject(OrganizationService)
    .organizationModel(this.orgId, true)
    .pipe(filter((org) => !!org));
  /**
   * Holds only the drawn placeholder, which is absent at first and after the panel has answered.
   */
  private readonly state = new ViewState<{ readonly placeholder?: Placeholder }>({});

  /**
   * `scan` hands the previous result to `placeFor`, which decides whether the scroll position may
   * stay. It does not emit its seed, so the filter after it only removes undefined from the type.
   * Replaying the last value lets `create` use the grid on screen without computing another.
   */
  private readonly shown: Observable<Shown> = combineLatest([
    this.programData(),
    this.programme.filters.dayChoice,
    this.rooms.list(this.orgId, true),
  ]).pipe(
    map(([data, choice, rooms]) => {
      // Organisers get days from a different source than visitors, and the day shown is then
      // picked with regard to these.
      const days = data.org.iAmAdmin ? daysToPlan(data) : programDays(data).days;
      const day = dayToShow(meantDay(choice, data), days, data.today);
      // Programme and rooms count together: the grid is loading while either is, and has failed as
      // soon as one has.
      return {
        data,
        days,
        day,
        grid: makeGrid(data, day, rooms, data.org.iAmAdmin ? organiserHours : undefined),
        isLoading: data.program.isLoading || rooms.isLoading,
        hasFailed: [data.program.status, rooms.status].includes('ERROR'),
      };
    }),
    scan<Shown, Shown | undefined>(
      (before, now) => ({ ...now, grid: { ...now.grid, scrollPosition: this.placeFor(now, before) } }),
      undefined,
    ),
    filter((shown) => !!shown),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /**
   * Each move while drawing runs this step alone. The placeholder is added to a copy of the
   * overlays, because the grid is replayed to others and must not be changed.
   */
  readonly view: Observable<ProgramTableView> = combineLatest([this.shown, this.state]).pipe(
    map(([{ data, days, day, grid, isLoading, hasFailed }, { placeholder }]) => {
      const { org } = data;
      // An organisation that is not in its normal state is not reported as switched off, even if
      // its sessions are disabled.
      return {
        title: this.menu.lecturesLabel(org),
        isOff: org.isNormal() && !org.isLecturesEnabled,
        background: org.background,
        displayToggle: programDisplayToggleView(org, ProgramDisplay.TABLE_VIEW, this.device.isPhone),
        timezone: timezoneSwitcherView(data, this.localTimezone),
        calendarDays: tableDaysView(days, day),
        day,
        grid: placeholder ? { ...grid, overlays: [...grid.overlays, placeholder] } : grid,
        canCreate: org.iAmAdmin,
        isLoading,
        hasFailed,
      };
    }),
  );

  /**
   * Most cases only change state that flows back through `view`; CREATE and DRAWN open a panel.
   */
  handle(event: ProgramTableEvent): void {
    switch (event.type) {
      case 'FILTER':
        return this.controls.handle(event.action);
      case 'CARD':
        return this.items.handle(event.action);
      case 'DRAW':
        return this.state.update({ placeholder: event.placeholder });
      // The placeholder is set before the panel opens, so it stays visible behind it. In the
      // reverse order, a panel that answered at once would clear it first and this update would
      // bring it back for good.
      case 'DRAWN':
        this.state.update({ placeholder: event.placeholder });
        return this.create(event.box, event.placeholder);
      case 'CREATE':
        return this.create(event.button);
      // Both sources are asked again, because the failure shown may come from either.
      case 'RETRY':
        this.rooms.retryList(this.orgId);
        return this.programme.retry();
      // The day is taken from the event and not from the current state, which may already show
      // another one.
      case 'LEAVE':
        return void this.places.set(this.orgId, { day: event.day, position: event.position });
    }
  }

  /** Organisers also see what is not published yet. */
  private programData(): Observable<ProgramData> {
    // Only a change of the organiser right switches the source. Other updates of the organisation
    // would otherwise restart the whole programme.
    return this.org.pipe(
      map(({ iAmAdmin }) => iAmAdmin),
      distinctUntilChanged(),
      switchMap((isOrganiser) => {
        if (!isOrganiser) return this.programme.allProgramData;
        // The organisation is read again here, so a change of the hidden tags filters the sessions
        // anew although the outer stream ignores it. One hidden tag is enough to leave a session
        // out.
        const all = combineLatest([this.lectures.list(this.orgId, true), this.org]).pipe(
          map(([lectures, org]) => lectures.filter(({ orgTags }) => !org.lectures.hiddenTagSet.containsSome(orgTags))),
        );
        return this.programs.programData(this.orgId, this.visible.listArray(this.orgId, all));
      }),
    );
  }

  /** The table scrolls once for each place: when its day is opened, and again when that is fully loaded. */
  private placeFor({ day, data, grid }: Shown, before?: Shown): VirtualTableScrollPosition | undefined {
    // Same day, same time zone and a finished load before: the position object is passed on as it
    // is, so an ordinary update does not move the table. While the previous state was still
    // loading, the position is determined again, since the grid may have grown.
    if (before?.day.equals(day) && before.data.clock.timezone === data.clock.timezone && !before.isLoading)
      return before.grid.scrollPosition;
    // A place left earlier wins over the initial position, but only for its own day. If Tuesday
    // was left and Wednesday is opened, the table starts at the position computed for Wednesday.
    const former = this.places.get(this.orgId);
    return former?.day.equals(day) ? former.position : initialPosition(grid);
  }

  /**
   * Serves both ways of creating a session. A drawn one brings its period and column; the button
   * brings neither, so the usual period is used and the room stays open.
   */
  private create(anchor: DOMRect, placeholder?: Placeholder): void {
    this.shown
      .pipe(
        take(1),
        switchMap(({ day, data, grid }) => {
          const period = placeholder?.period ?? usualPeriod(day, data);
          // The placeholder knows its column only by index, so the room is looked up in the grid
          // it was drawn on. A column that does not exist gives undefined.
          const orgRoomId = placeholder && grid.columns[placeholder.column]?.orgRoomId;
          const session = { orgRoomId, period };
          return this.openPanel({ orgId: this.orgId, session, open: (id) => this.routes.gotoDetail(id) }, anchor);
        }),
      )
      .subscribe(() => this.state.update({ placeholder: undefined }));
  }
}

/** The next full hour of the day, or on another day the morning. In the last hour, that one. */
function usualPeriod(day: Day, { clock, today, referenceDate }: ProgramData): TimedPeriod {
  // At 14:20 today, minute 860 gives 14 + 1 = 15; at exactly 14:00 it is 15 as well. At 23:10 the
  // sum would be 24, past the end of the day, so it is held at 23. On other days the hour is 9.
  const hour = day.equals(today) ? Math.min(Math.floor(clock.minute(referenceDate.now) / 60) + 1, 23) : 9;
  // The clock of the programme turns the minute of the day into an instant, so 15 o'clock, minute
  // 900, is meant in the time zone of the grid.
  return TimedPeriod.fromStartDate(clock.instantAt(day, hour * 60), 60);
}
