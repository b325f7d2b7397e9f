/*
 * Turns one organisation's programme into the rows of a sidebar and carries out what is clicked
 * there. The parameters choose the programme, the room and the marked session, while the filter
 * itself is kept in the programme's own `filters`. The room parameter and time events are written
 * there and come back through `leftMenuFilter`, which builds the rows anew. The organisation has
 * to be set before an event is handled, because the programme is looked up by it at that moment.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { WidgetParams } from '@core/view-model/widget-params';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import type { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import { combineLatest, filter, map, type Observable, skipWhile, startWith, switchMap, take } from 'rxjs';
import type { ProgramItemEvent } from '../card/lecture-card-view';
import { ProgramItemActionService } from '../card/program-item-action.service';
import { FilteredLectureProgramDataService, type FilteredProgramme } from '../data/filtered-lecture-program-data.service';
import type { LeftMenuFilter, MultiDaySelection } from '../data/program-filter.facade';
import { type ProgramListRow, programListRows } from '../data/program-list-rows';

export interface ProgramSidebarParams {
  readonly orgId: string;
  /** The session whose page is open. */
  readonly selected?: OrgEventId;
  /** Lists only the sessions of this room. */
  readonly orgRoomId?: OrgRoomId;
}

export interface ProgramSidebarView {
  readonly time: MultiDaySelection;
  /** Absent until the whole programme is there. */
  readonly rows?: readonly ProgramListRow[];
  /**
   * Stays false while the first load is still running, since there is no data yet whose status
   * could be read.
   */
  readonly hasFailed: boolean;
  /** The session whose page is open. */
  readonly selectedId?: string;
}

export type ProgramSidebarEvent =
  | { readonly type: 'CARD'; readonly action: ProgramItemEvent }
  | { readonly type: 'SHOW_TIME'; readonly time: MultiDaySelection }
  | { readonly type: 'BACK' | 'RETRY' };

@Injectable()
export class ProgramSidebarViewModel {
  private readonly programs = inject(FilteredLectureProgramDataService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly cardActions = inject(ProgramItemActionService);
  private readonly history = inject(HistoryRouteService);

  /**
   * Both the view and the two subscriptions of the constructor hang on these values, so a changed
   * parameter takes effect without a new view model.
   */
  readonly params = new WidgetParams<ProgramSidebarParams>();

  /** Independent of the selection, so that switching sessions does not recreate the rows. */
  private readonly list = this.params.select('orgId').pipe(
    map((orgId) => this.programs.of(orgId)),
    switchMap((programme) => combineLatest([whole(programme).pipe(startWith(undefined)), programme.filters.leftMenuFilter])),
    map(([data, shown]) => ({ time: shown.time, rows: data && rowsOf(data, shown), hasFailed: data?.program.status === 'ERROR' })),
  );

  /**
   * A change of selection runs only this step and passes on the same `rows` array, because the
   * list does not depend on it.
   */
  readonly view: Observable<ProgramSidebarView> = combineLatest([this.list, this.params.select('selected')]).pipe(
    map(([list, selected]) => ({ ...list, selectedId: selected?.toString() })),
  );

  constructor() {
    // The room goes into the same filter that the time events write to; each call names only the
    // property it means to change.
    this.params
      .select('orgRoomId')
      .pipe(takeUntilDestroyed())
      .subscribe((orgRoomId) => this.programme.filters.setLeftMenuFilter({ orgRoomId }));
    // Adjusts the filter, so that a past session opened by a link is in the list.
    this.params
      .select('selected')
      .pipe(
        switchMap((orgEventId) => this.itemOf(orgEventId)),
        filter((item) => item?.isInFuture === false),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.programme.filters.setLeftMenuFilter({ time: 'ALL' }));
  }

  /**
   * Filter events return no rows: the new ones arrive through `view`, once the filter emits.
   */
  handle(event: ProgramSidebarEvent): void {
    switch (event.type) {
      case 'CARD':
        // Unlike in other lists, a click changes neither the filter nor the scroll position of the programme's list.
        if (event.action.type === 'LECTURE_CLICK') return void this.program.gotoDetail(event.action.orgEventId);
        return this.cardActions.handle(event.action);
      case 'SHOW_TIME':
        return this.programme.filters.setLeftMenuFilter({ time: event.time });
      case 'BACK':
        return void this.history.up();
      case 'RETRY':
        return this.programme.retry();
    }
  }

  /**
   * Looked up anew at each use, so that filter changes and retries reach the organisation that is
   * set now and not an earlier one.
   */
  private get programme(): FilteredProgramme {
    return this.programs.of(this.params.value.orgId);
  }

  /**
   * Looks only at the first loaded state. Without `take(1)`, a later update of the programme would
   * set the time to ALL again, although the user had meanwhile chosen otherwise. An unknown or
   * absent id gives undefined, which leaves the filter alone.
   */
  private itemOf(orgEventId?: OrgEventId): Observable<ProgramItem | undefined> {
    return whole(this.programme).pipe(
      take(1),
      map(({ program }) => program.array.find(({ lecture }) => lecture.orgEventId === orgEventId)),
    );
  }
}

/**
 * Holds back only the loading states at the start. Once a loaded or failed state has passed, later
 * loading states pass too, so the rows do not vanish during a reload.
 */
function whole({ allProgramData }: FilteredProgramme): Observable<ProgramData> {
  return allProgramData.pipe(skipWhile(({ program }) => program.isLoading));
}

/**
 * Both conditions must hold. With a room set and a time other than ALL, a past session in that
 * room is left out, and so is a future one elsewhere; without a room, sessions of all rooms
 * qualify.
 */
function rowsOf(data: ProgramData, { time, orgRoomId }: LeftMenuFilter): readonly ProgramListRow[] {
  const isShown = (item: ProgramItem) => (time === 'ALL' || item.isInFuture) && (!orgRoomId || item.lecture.orgRoomId === orgRoomId);
  return programListRows(data.program.array.filter(isShown), data, time);
}
