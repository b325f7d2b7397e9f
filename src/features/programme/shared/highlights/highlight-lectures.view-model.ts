import { inject, Injectable } from '@angular/core';
import type { OrgRoomId } from '@core/ids/org-ids';
import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { map, type Observable, startWith } from 'rxjs';
import { makeUpcomingProgramItemViewModel, type ProgramItemEvent, type UpcomingProgramItemViewModel } from '../card/lecture-card-view';
import { ProgramItemActionService } from '../card/program-item-action.service';
import { FilteredLectureProgramDataService } from '../data/filtered-lecture-program-data.service';
import { ProgramFilterFacade } from '../data/program-filter.facade';
import { type HighlightCategory, highlightCategories } from './highlight-categories';

export interface HighlightLecturesView {
  readonly categories: readonly HighlightCategory<UpcomingProgramItemViewModel>[];
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

export type HighlightLecturesEvent = ProgramItemEvent | { readonly type: 'RETRY' };

@Injectable()
export class HighlightLecturesViewModel {
  private readonly filters = inject(ProgramFilterFacade);
  private readonly programs = inject(FilteredLectureProgramDataService);
  private readonly cards = inject(ProgramItemActionService);

  view(orgId: string, orgRoomId?: OrgRoomId): Observable<HighlightLecturesView> {
    this.filters.setOrgId(orgId);
    return this.programs.allProgramData.pipe(
      map((data) => show(data, orgRoomId)),
      startWith({ categories: [], isLoading: true, hasFailed: false }),
    );
  }

  handle(event: HighlightLecturesEvent): void {
    if (event.type === 'RETRY') this.programs.retry();
    else this.cards.handle(event);
  }
}

function show(data: ProgramData, orgRoomId?: OrgRoomId): HighlightLecturesView {
  const { program, referenceDate } = data;
  const inRoom = program.array.filter(({ lecture }) => !orgRoomId || lecture.orgRoomId === orgRoomId);
  const categories = highlightCategories(inRoom, referenceDate).map(({ categoryTitle, items }) => ({
    categoryTitle,
    items: items.map((item) => makeUpcomingProgramItemViewModel(item, data)),
  }));
  return { categories, isLoading: program.isLoading, hasFailed: program.status === 'ERROR' };
}
