import { inject, Injectable, InjectionToken } from '@angular/core';
import { StatusArray } from '@core/store/status-array';
import { Day } from '@core/time/day.api';
import { ViewState } from '@core/view-model/view-state';
import { ProgramItemActionService } from '@features/programme/shared/card/program-item-action.service';
import { programDays } from '@features/programme/shared/data/filtered-lecture-program-data.service';
import type { FilterDay } from '@features/programme/shared/data/program-filter.facade';
import type { CalendarDaysView } from '@features/programme/shared/days/calendar-days-view';
import { dayToShow, tableDaysView } from '@features/programme/shared/days/table-days-view';
import {
  type DayHours,
  type GridView,
  initialPosition,
  makeGrid,
  organiserHours,
  type Placeholder,
} from '@features/programme/shared/grid/grid-layout';
import { NewSessionService } from '@features/programme/shared/grid/new-session/new-session.service';
import type { SessionGridEvent } from '@features/programme/shared/grid/session-grid.component';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { LectureProgramDataService } from '@repositories/program/lecture-program-data.service';
import { RoomService } from '@repositories/room/room.service';
import type { VirtualTableScrollPosition } from '@ui-kit/virtual-table/virtual-table';
import { combineLatest, filter, map, type Observable, scan } from 'rxjs';
import { adminOrgId } from '../../frame/admin-org-id';
import { LectureFormDialogService } from '../form/lecture-form-dialog.service';
import type { HoursView } from './hours-picker.component';

export interface PlanningView {
  readonly day: Day;
  readonly calendarDays?: CalendarDaysView;
  readonly hours: HoursView;
  readonly grid: GridView;
  /** The event's. */
  readonly timezone: string;
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

export type PlanningEvent =
  | SessionGridEvent
  | { readonly type: 'DAY'; readonly day: FilterDay }
  | { readonly type: 'HOURS'; readonly hours: DayHours }
  | { readonly type: 'ADD' }
  | { readonly type: 'RETRY' };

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
  private readonly orgId = adminOrgId();
  private readonly lectures = inject(EventLectureService);
  private readonly rooms = inject(RoomService);
  private readonly items = inject(ProgramItemActionService);
  private readonly newSessions = inject(NewSessionService);
  private readonly forms = inject(LectureFormDialogService);
  private readonly choice = choiceOf(inject(CHOICES), this.orgId);
  private readonly state = new ViewState<{ readonly placeholder?: Placeholder }>({});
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

  private readonly shown: Observable<PlanningView> = combineLatest([
    this.data,
    this.rooms.list(this.orgId, true),
    this.choice.select('day'),
    this.choice.select('hours'),
  ]).pipe(
    map(([data, rooms, chosenDay, hours]): PlanningView => {
      const { days } = programDays(data);
      const day = dayToShow(chosenDay, days, Day.fromLocalDate(data.localizedDate));
      const grid = makeGrid(data, day, rooms.array, hours ?? organiserHours);
      return {
        day,
        calendarDays: tableDaysView(days, day),
        hours: { first: grid.timeAxis.minDate, last: grid.timeAxis.maxDate, chosen: hours },
        grid,
        timezone: data.timezone,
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

  readonly view: Observable<PlanningView> = combineLatest([this.shown, this.state]).pipe(
    map(([view, { placeholder }]) => {
      const { grid } = view;
      return (this.current = placeholder ? { ...view, grid: { ...grid, overlays: [...grid.overlays, placeholder] } } : view);
    }),
  );

  handle(event: PlanningEvent): void {
    switch (event.type) {
      case 'CARD':
        if (event.action.type !== 'LECTURE_CLICK') return this.items.handle(event.action);
        return this.forms.open(this.orgId, event.action.orgEventId.eventId);
      case 'DAY':
        return this.choice.update({ day: event.day, position: undefined });
      case 'HOURS':
        return this.choice.update({ hours: event.hours });
      case 'DRAW':
        return this.state.update({ placeholder: event.placeholder });
      case 'DRAWN':
        this.state.update({ placeholder: event.placeholder });
        return this.create(event.placeholder, event.box);
      case 'ADD':
        return this.forms.open(this.orgId);
      case 'LEAVE':
        return this.choice.update({ position: event.position });
      case 'RETRY':
        this.rooms.retryList(this.orgId);
        return this.lectures.retryList(this.orgId);
    }
  }

  /** The table scrolls once for each day, and again when that is fully loaded. */
  private positionFor({ day, grid }: PlanningView, before?: PlanningView): VirtualTableScrollPosition | undefined {
    if (before?.day.equals(day) && !before.isLoading) return before.grid.scrollPosition;
    return this.choice.value.position ?? initialPosition(grid);
  }

  private create({ column, period }: Placeholder, box: DOMRect): void {
    const { grid, timezone } = this.current!;
    const { orgRoomId } = grid.columns[column]!;
    this.newSessions
      .open({ orgId: this.orgId, orgRoomId, localized: period, timezone }, box)
      .subscribe(() => this.state.update({ placeholder: undefined }));
  }
}

function choiceOf(choices: Map<string, ViewState<Choice>>, orgId: string): ViewState<Choice> {
  const choice = choices.get(orgId) ?? new ViewState<Choice>({});
  choices.set(orgId, choice);
  return choice;
}
