/*
 * Prepares the strip of highlights for one event, or for one of its rooms. A change of `params`
 * switches to the programme of that event, and `show` turns each state of it into categories of
 * cards. What the user does comes in through `handle`, which passes it on to the service for cards
 * or to the programme.
 */
import { inject, Injectable } from '@angular/core';
import type { OrgRoomId } from '@core/ids/org-ids';
import { WidgetParams } from '@core/view-model/widget-params';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { map, type Observable, startWith, switchMap } from 'rxjs';
import { makeUpcomingProgramItemView, type ProgramItemEvent, type UpcomingProgramItemView } from '../card/lecture-card-view';
import { ProgramItemActionService } from '../card/program-item-action.service';
import { FilteredLectureProgramDataService } from '../data/filtered-lecture-program-data.service';
import { highlightCategories, type HighlightCategory } from './highlight-categories';

/**
 * The fields do not exclude each other: `show` fills the categories with whatever sessions the
 * programme has, also while it loads or after it has failed.
 */
export interface HighlightLecturesView {
  readonly categories: readonly HighlightCategory<UpcomingProgramItemView>[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

export type HighlightLecturesEvent = { readonly type: 'CARD'; readonly action: ProgramItemEvent } | { readonly type: 'RETRY' };

@Injectable()
export class HighlightLecturesViewModel {
  private readonly programs = inject(FilteredLectureProgramDataService);
  private readonly cards = inject(ProgramItemActionService);

  readonly params = new WidgetParams<{ readonly orgId: string; readonly orgRoomId?: OrgRoomId }>();
  /**
   * `switchMap` drops the previous event, so that its late data cannot replace the new one. As
   * `startWith` is inside, each change of the parameters, even of the room alone, begins with an
   * empty loading view.
   */
  readonly view: Observable<HighlightLecturesView> = this.params.changes.pipe(
    switchMap(({ orgId, orgRoomId }) =>
      this.programs.of(orgId).allProgramData.pipe(
        map((data) => show(data, orgRoomId)),
        startWith({ categories: [], isLoading: true, hasFailed: false }),
      ),
    ),
  );

  handle(event: HighlightLecturesEvent): void {
    switch (event.type) {
      case 'CARD':
        return this.cards.handle(event.action);
      case 'RETRY':
        // Retries the event that `params` holds at this moment.
        return this.programs.of(this.params.value.orgId).retry();
    }
  }
}

function show(data: ProgramData, orgRoomId?: OrgRoomId): HighlightLecturesView {
  const { program, referenceDate, org } = data;
  // Without a room all sessions stay. With one, those that have no room drop out.
  const inRoom = program.array.filter(({ lecture }) => !orgRoomId || lecture.orgRoomId === orgRoomId);
  // The room is applied before the categories are chosen, so that their limits count its sessions
  // only. Cards are made last, for the chosen sessions alone: at most seven, either in one
  // category or as four and three.
  const categories = highlightCategories(inRoom, referenceDate, org).map(({ categoryTitle, items }) => ({
    categoryTitle,
    items: items.map((item) => makeUpcomingProgramItemView(item, data)),
  }));
  return { categories, isLoading: program.isLoading, hasFailed: program.status === 'ERROR' };
}
