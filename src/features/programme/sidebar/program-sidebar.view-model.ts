/*
 * Builds the sidebar's rows from the programme and the shared filter, and marks the session that
 * the menu reports as open. Events either change that filter, navigate, or go on to the card
 * actions; a changed filter returns through `leftMenuFilter` and renews the rows. The constructor
 * passes the organisation on to the filter and widens the time when a past session is opened.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { OrgEventId, OrgRoomId } from '@core/ids/org-ids';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { MenuService } from '@navigation/menu/menu.service';
import { ProgramLibRouteService } from '@navigation/screens/program-lib-route.service';
import { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import { combineLatest, filter, map, Observable, skipWhile, startWith, switchMap, take } from 'rxjs';
import { ProgramItemEvent } from '../shared/card/lecture-card-view';
import { ProgramItemActionService } from '../shared/card/program-item-action.service';
import { FilteredLectureProgramDataService } from '../shared/data/filtered-lecture-program-data.service';
import { LeftMenuFilter, MultiDaySelection, ProgramFilterFacade } from '../shared/data/program-filter.facade';
import { ProgramListRow, programListRows } from '../list/program-list-rows';

export interface ProgramSidebarView {
  readonly time: MultiDaySelection;
  /** Absent until the whole programme is there. */
  readonly rows?: readonly ProgramListRow[];
  /**
   * False as long as nothing has loaded, even if an earlier filter value has already produced a
   * view.
   */
  readonly hasFailed: boolean;
  /** The row of the session whose page is open. */
  readonly selectedId?: string;
}

/**
 * Card events are part of the union directly, without a wrapper, so their type names must not
 * clash with the ones added here.
 */
export type ProgramSidebarEvent =
  | ProgramItemEvent
  | { readonly type: 'SHOW_TIME'; readonly time: MultiDaySelection }
  | { readonly type: 'SHOW_ROOM'; readonly orgRoomId?: OrgRoomId }
  | { readonly type: 'BACK' | 'RETRY' };

@Injectable()
export class ProgramSidebarViewModel {
  private readonly menu = inject(MenuService);
  private readonly filters = inject(ProgramFilterFacade);
  private readonly programs = inject(FilteredLectureProgramDataService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly cardActions = inject(ProgramItemActionService);
  private readonly history = inject(HistoryRouteService);

  /**
   * Skips the loading states up to the first loaded or failed one, separately for each subscriber.
   * A reload later on does not interrupt the stream, so the rows stay in place meanwhile.
   */
  private readonly data = this.programs.allProgramData.pipe(skipWhile(({ program }) => program.isLoading));

  /** Apart from the selection, so that hopping leaves the rows as they are. */
  private readonly list = combineLatest([this.data.pipe(startWith(undefined)), this.filters.leftMenuFilter]).pipe(
    map(([data, shown]) => ({ time: shown.time, rows: data && rowsOf(data, shown), hasFailed: data?.program.status === 'ERROR' })),
  );

  /**
   * Emits at first without rows, because the list starts with undefined data; time and selection
   * can thus be shown before the programme is there.
   */
  readonly view: Observable<ProgramSidebarView> = combineLatest([this.list, this.menu.orgEventId]).pipe(
    map(([list, orgEventId]) => ({ ...list, selectedId: orgEventId?.toString() })),
  );

  /**
   * Both subscriptions write to the filter and end with this view model.
   */
  constructor() {
    // An absent organisation is skipped, so the filter keeps the last one it was given.
    this.menu.orgId.pipe(takeUntilDestroyed()).subscribe((orgId) => orgId && this.filters.setOrgId(orgId));
    // Who comes to a past session by a link finds it in the list.
    this.menu.orgEventId
      .pipe(
        switchMap((orgEventId) => this.itemOf(orgEventId)),
        filter((item) => item?.isInFuture === false),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.filters.setLeftMenuFilter({ time: 'ALL' }));
  }

  handle(event: ProgramSidebarEvent): void {
    switch (event.type) {
      // Unlike the cards of other lists, these leave the filter, and the place in the programme's list, as they are.
      case 'LECTURE_CLICK':
        return void this.program.gotoDetail(event.orgEventId);
      case 'SHOW_TIME':
        return this.filters.setLeftMenuFilter({ time: event.time });
      case 'SHOW_ROOM':
        // An event without a room passes undefined, which `rowsOf` reads as no restriction to a
        // room.
        return this.filters.setLeftMenuFilter({ orgRoomId: event.orgRoomId });
      case 'BACK':
        return void this.history.up();
      case 'RETRY':
        return this.programs.retry();
      // What remains here are the card events other than the click. A new sidebar event needs its
      // own case above, or it would end up with the card actions, which the compiler rejects
      // unless the types fit.
      default:
        return this.cardActions.handle(event);
    }
  }

  /**
   * Answers once for each opened session, after the programme has loaded. If it kept listening,
   * each update would undo a time the user chose afterwards. Opening another session earlier
   * cancels the pending search through `switchMap`.
   */
  private itemOf(orgEventId?: OrgEventId): Observable<ProgramItem | undefined> {
    return this.data.pipe(
      take(1),
      map(({ program }) => program.array.find(({ lecture }) => lecture.orgEventId === orgEventId)),
    );
  }
}

/**
 * A session must pass the time test and the room test. If the time is ALL and a room is set, past
 * sessions of that room stay; if neither restricts, the whole array remains. The rows are then
 * built from the filtered sessions, so they never refer to a hidden one.
 */
function rowsOf(data: ProgramData, { time, orgRoomId }: LeftMenuFilter): readonly ProgramListRow[] {
  const isShown = (item: ProgramItem) => (time === 'ALL' || item.isInFuture) && (!orgRoomId || item.lecture.orgRoomId === orgRoomId);
  return programListRows(data.program.array.filter(isShown), data);
}
