/*
 * Turns the sessions, the rooms and the organiser's choices into one view of a day, and carries
 * out what the page reports. Data flows from the lists and choices into `shown`, which builds the
 * grid, and from there into `view`, which lays the drawn or moved placeholder over it. Events come
 * back through `handle`, which updates the choices or the local state, or passes them to the
 * mover, the panel or the form. The choices are shared through a root map with one entry per
 * event, while the placeholder is lost with the page.
 */
import { inject, Injectable, InjectionToken } from '@angular/core';
import { StatusArray } from '@core/store/status-array';
import type { Day } from '@core/time/day.api';
import { ViewState } from '@core/view-model/view-state';
import { ProgramItemActionService } from '@features/programme/shared/card/program-item-action.service';
import type { FilterDay } from '@features/programme/shared/data/program-filter.facade';
import type { CalendarDaysView } from '@features/programme/shared/days/calendar-days-view';
import { daysToPlan, dayToShow, tableDaysView } from '@features/programme/shared/days/table-days-view';
import {
  type DayHours,
  type GridView,
  initialPosition,
  makeGrid,
  organiserHours,
  type Placeholder,
} from '@features/programme/shared/grid/grid-layout';
import type { SessionGridEvent } from '@features/programme/shared/grid/session-grid.component';
import type { SessionPanelParams } from '@features/programme/shared/grid/session-panel';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { LectureProgramDataService, type ProgramData } from '@repositories/program/lecture-program-data.service';
import { RoomService } from '@repositories/room/room.service';
import type { VirtualTableScrollPosition } from '@ui-kit/virtual-table/virtual-table';
import { combineLatest, filter, map, type Observable, scan } from 'rxjs';
import { adminOrgId } from '../../frame/admin-org-id';
import { LectureFormDialogService } from '../form/lecture-form-dialog.service';
import type { HoursView } from './hours-picker.component';
import type { DayMove, MoveEvent } from './move/move-session.directive';
import { SessionMover } from './move/session-mover';
import { SessionPanelService } from './panel/session-panel.service';

export interface PlanningView {
  readonly day: Day;
  readonly calendarDays?: CalendarDaysView;
  readonly hours: HoursView;
  readonly grid: GridView;
  /** What the grid is made from. */
  readonly data: ProgramData;
  /** The event's. */
  readonly timezone: string;
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

/**
 * What the table and the move directive report, together with what the page adds itself.
 */
export type PlanningEvent =
  | SessionGridEvent
  | MoveEvent
  | { readonly type: 'DAY'; readonly day: FilterDay }
  | { readonly type: 'HOURS'; readonly hours: DayHours }
  | { readonly type: 'ADD' }
  | { readonly type: 'RETRY' };

/**
 * A missing field means that nothing was chosen, so the defaults of `shown` apply.
 */
interface Choice {
  readonly day?: FilterDay;
  readonly hours?: DayHours;
  /** Where the table was left. */
  readonly position?: VirtualTableScrollPosition;
}

/** What the organiser has chosen for each event. It outlives the page. */
const CHOICES = new InjectionToken('PlanningChoices', { providedIn: 'root', factory: () => new Map<string, ViewState<Choice>>() });

/** All sessions of an event by room and time, published or not, in the event's time zone. */
@Injectable()
export class PlanningViewModel {
  /**
   * Has to stay above the fields that use it, as field initialisers run from top to bottom.
   */
  private readonly orgId = adminOrgId();
  private readonly lectures = inject(EventLectureService);
  private readonly rooms = inject(RoomService);
  private readonly items = inject(ProgramItemActionService);
  private readonly panel = inject(SessionPanelService);
  private readonly mover = inject(SessionMover);
  private readonly forms = inject(LectureFormDialogService);
  private readonly choice = choiceOf(inject(CHOICES), this.orgId);
  private readonly state = new ViewState<{ readonly placeholder?: Placeholder }>({});
  /**
   * The view last emitted, which the event handlers work on. Those that read it assert that it
   * exists, so `view` must have a subscriber and have emitted before such an event comes.
   */
  private current?: PlanningView;

  private readonly data = inject(LectureProgramDataService).programData(
    this.orgId,
    this.lectures.list(this.orgId, true).pipe(
      map(
        ({ array, status }) =>
          new StatusArray(
            array.map((lecture) => ({ lecture })),
            status,
          ),
      ),
    ),
    { forceOrgTimezone: true },
  );

  /**
   * Emits once all four sources have given a value. Each later emission passes through the scan,
   * which hands the scroll position on from the view before it.
   */
  private readonly shown: Observable<PlanningView> = combineLatest([
    this.data,
    this.rooms.list(this.orgId, true),
    this.choice.select('day'),
    this.choice.select('hours'),
  ]).pipe(
    map(([data, rooms, chosenDay, hours]): PlanningView => {
      const days = daysToPlan(data);
      // The chosen day goes through `dayToShow` together with the days there are, so the day shown
      // need not be the one chosen.
      const day = dayToShow(chosenDay, days, data.today);
      const grid = makeGrid(data, day, rooms, hours ?? organiserHours);
      // `first` and `last` come from the finished grid, whereas `chosen` stays undefined as long
      // as the default hours apply.
      return {
        day,
        calendarDays: tableDaysView(days, day),
        hours: { first: data.clock.minute(grid.timeAxis.minDate), last: data.clock.minute(grid.timeAxis.maxDate), chosen: hours },
        grid,
        data,
        timezone: data.clock.timezone,
        isLoading: data.program.isLoading || rooms.isLoading,
        hasFailed: [data.program.status, rooms.status].includes('ERROR'),
      };
    }),
    scan<PlanningView, PlanningView | undefined>(
      (before, now) => ({ ...now, grid: { ...now.grid, scrollPosition: this.positionFor(now, before) } }),
      undefined,
    ),
    filter((view) => !!view),
  );

  /**
   * Kept apart from `shown` so that a pointer that draws or drags does not build the whole grid
   * anew: a new placeholder just replaces the overlays.
   */
  readonly view: Observable<PlanningView> = combineLatest([this.shown, this.state, this.mover.state]).pipe(
    map(([view, { placeholder }, { move }]) => {
      const { grid } = view;
      // A missing placeholder becomes an empty array, which `flat` removes.
      const overlays = [...grid.overlays, placeholder ?? [], move?.placeholder ?? []].flat();
      return (this.current = { ...view, grid: { ...grid, overlays } });
    }),
  );

  handle(event: PlanningEvent): void {
    switch (event.type) {
      case 'CARD':
        return event.action.type === 'LECTURE_CLICK' ? undefined : this.items.handle(event.action); // its press also gives EDIT
      case 'EDIT':
        // The result is not awaited, since the panel's promise settles when the panel closes.
        return void this.edit(event.session.item.lecture.orgEventId, event.box);
      case 'DRAG':
        return this.mover.drag(this.current!, event.session, event.column, event.row);
      case 'STEP':
        return this.mover.step(this.current!, event.session, event.rooms, event.times);
      case 'DROP':
        return void this.mover.drop();
      case 'GIVE_UP':
        return this.mover.giveUp();
      case 'DAY_DROP':
        return this.moveToDay(event);
      case 'DAY':
        this.mover.giveUp(); // what is still being saved has its place on the other day
        // The stored position belongs to the day that is left. Without it, `positionFor` starts
        // the new day at its initial position.
        return this.choice.update({ day: event.day, position: undefined });
      case 'HOURS':
        return this.choice.update({ hours: event.hours });
      case 'DRAW':
        return this.state.update({ placeholder: event.placeholder });
      case 'DRAWN':
        // The placeholder stays visible while the panel is open; `create` removes it afterwards.
        this.state.update({ placeholder: event.placeholder });
        return this.create(event.placeholder, event.box);
      case 'ADD':
        return this.forms.open(this.orgId);
      case 'LEAVE':
        // Stored with the choices, so the table opens at the same place when the organiser comes
        // back.
        return this.choice.update({ position: event.position });
      case 'RETRY':
        // `hasFailed` does not tell which list failed, so both are loaded again.
        this.rooms.retryList(this.orgId);
        return this.lectures.retryList(this.orgId);
    }
  }

  /** The table scrolls once for each day, and again when that is fully loaded. */
  private positionFor({ day, grid }: PlanningView, before?: PlanningView): VirtualTableScrollPosition | undefined {
    // The old position is handed on if the day is the same and the view before was complete. For
    // example, a day that first shows while loading gets a position, gets a new one with the next
    // view, and keeps that once a loaded view has gone before.
    if (before?.day.equals(day) && !before.isLoading) return before.grid.scrollPosition;
    // The rooms stay as they are, from the first one on.
    return this.choice.value.position ?? { rowOffset: () => undefined, ...initialPosition(grid), columnOffset: () => undefined };
  }

  /**
   * Opens the panel for a session that does not exist yet, of which just the room and the time are
   * known. The room comes from the column in which it was drawn.
   */
  private create({ column, period }: Placeholder, box: DOMRect): void {
    const session = { orgRoomId: this.current!.grid.columns[column]!.orgRoomId, period };
    void this.edit(session, box).then(() => this.state.update({ placeholder: undefined }));
  }

  /**
   * The returned promise settles when the panel closes. From inside the panel, the callback opens
   * the full form for the event it is given.
   */
  private edit(session: SessionPanelParams['session'], box: DOMRect): Promise<unknown> {
    return this.panel.open({ orgId: this.orgId, session, open: ({ eventId }) => this.forms.open(this.orgId, eventId) }, box);
  }

  private moveToDay({ session, to }: DayMove): void {
    const { day, calendarDays } = this.current!;
    const days = calendarDays!.days;
    // Either a day is named by its index, or it is counted from the day shown: from index 2, a
    // step of -1 leads to index 1. Beyond either end there is no day, and nothing moves.
    const target = days['index' in to ? to.index : days.findIndex((it) => it.equals(day)) + to.step];
    if (target) void this.mover.toDay(this.current!, session, target);
  }
}

/**
 * Gives the same state object to every view model of an event, and creates it at the first visit.
 */
function choiceOf(choices: Map<string, ViewState<Choice>>, orgId: string): ViewState<Choice> {
  const choice = choices.get(orgId) ?? new ViewState<Choice>({});
  choices.set(orgId, choice);
  return choice;
}
