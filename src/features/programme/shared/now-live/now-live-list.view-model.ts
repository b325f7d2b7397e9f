/*
 * Prepares a list of sessions in tabs and pages of twelve. The view combines the programme of the
 * event, the chosen tab, which the facade keeps, and the page, which is kept here. `handle`
 * changes one of these or passes the event on, and `show` then works out the view anew from all
 * three. It corrects a tab or page that no longer fits the data, without changing what is stored.
 */
import { inject, Injectable } from '@angular/core';
import type { ReferenceDate } from '@core/time/reference-date';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';
import { isRunning, makeUpcomingProgramItemView, type ProgramItemEvent, type UpcomingProgramItemView } from '../card/lecture-card-view';
import { ProgramItemActionService } from '../card/program-item-action.service';
import { FilteredLectureProgramDataService } from '../data/filtered-lecture-program-data.service';
import { LectureListFacade, type NowLiveTab } from '../data/lecture-list.facade';

export interface NowLiveListView {
  /** The tabs that have sessions. */
  readonly options: readonly Option[];
  /**
   * Can differ from the tab that the user chose. Undefined when no tab has sessions, and then
   * there are no cards either.
   */
  readonly selected?: Option;
  /** The cards of the current page. */
  readonly cards: readonly UpcomingProgramItemView[];
  /**
   * Its index is already limited to the pages that exist, so the next page should be counted from
   * here.
   */
  readonly page: Page;
  readonly canLoadPrevious: boolean;
  readonly canLoadNext: boolean;
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
}

interface Option {
  readonly key: NowLiveTab;
  readonly label: string;
}

interface Page {
  /**
   * Counts from 0.
   */
  readonly index: number;
  /** The side from which the page slides in after the user has changed it. */
  readonly from?: 'left' | 'right';
}

/**
 * `TURN_PAGE` brings the whole new page, so its sender sets both the index and the side.
 */
export type NowLiveListEvent =
  | { readonly type: 'SELECT_NOW_LIVE_TAB'; readonly selected: NowLiveTab }
  | { readonly type: 'TURN_PAGE'; readonly page: Page }
  | { readonly type: 'CARD'; readonly action: ProgramItemEvent }
  | { readonly type: 'RETRY' };

/** Gives full rows with two, three or four columns. */
const PAGE_SIZE = 12;

interface Tab extends Option {
  readonly has: (item: ProgramItem, date: ReferenceDate, org: OrganizationModel) => boolean;
}

/**
 * The order matters beyond the display: `show` falls back to the first of these that has sessions.
 */
const tabs: readonly Tab[] = [
  {
    key: 'NOW',
    label: $localize`:@@lecture_list_lib.highlight_lectures_view.running:Running`,
    has: ({ lecture }, date) => isRunning(lecture, date),
  },
  {
    key: 'UPCOMING',
    label: $localize`:@@lecture_list_lib.highlight_lectures_view.upcoming:Upcoming`,
    // A session whose period contains the present is left out even if `isInFuture` is set.
    has: ({ lecture, isInFuture }, date) => isInFuture && !lecture.period.contains(date.now),
  },
  {
    key: 'HIGHLIGHTS',
    label: $localize`:@@lecture_list_lib.highlight_lectures_view.highlights:Highlights`,
    // Does not look at the time, so a highlight can also be in one of the other tabs, or be over.
    has: ({ lecture }, _, org) => org.isHighlightEnabled && lecture.orgIsHighlight,
  },
];

@Injectable()
export class NowLiveListViewModel {
  private readonly programs = inject(FilteredLectureProgramDataService);
  private readonly list = inject(LectureListFacade);
  private readonly cards = inject(ProgramItemActionService);
  /**
   * Lives as long as this view model and is not tied to an event: after a change of `orgId` the
   * index stays and `show` limits it.
   */
  private readonly state = new ViewState<{ readonly page: Page }>({ page: { index: 0 } });

  readonly params = new WidgetParams<{ readonly orgId: string }>();
  /**
   * Emits once the programme, the tab and the page have each given a value, and then on a change
   * of any of them.
   */
  readonly view: Observable<NowLiveListView> = this.params.changes.pipe(
    switchMap(({ orgId }) => combineLatest([this.programs.of(orgId).allProgramData, this.list.selectedTab, this.state])),
    map(([data, chosen, { page }]) => show(data, chosen, page)),
  );

  handle(event: NowLiveListEvent): void {
    switch (event.type) {
      case 'SELECT_NOW_LIVE_TAB':
        this.list.setProgramNowLiveTab(event.selected);
        // Otherwise the new tab would open at the page number of the old one. Without `from` the
        // page does not slide in.
        return this.state.update({ page: { index: 0 } });
      case 'TURN_PAGE':
        return this.state.update({ page: event.page });
      case 'CARD':
        return this.cards.handle(event.action);
      case 'RETRY':
        return this.programs.of(this.params.value.orgId).retry();
    }
  }
}

/** While the chosen tab is empty, shows the first tab that has sessions. */
function show(data: ProgramData, chosen: NowLiveTab, page: Page): NowLiveListView {
  const { program, referenceDate, org } = data;
  // Worked out for each view, so a tab appears with its first session and goes with its last.
  const options = tabs.filter(({ has }) => program.array.some((item) => has(item, referenceDate, org)));
  // The choice itself is kept, so the chosen tab comes back as soon as it has sessions again.
  const tab = options.find(({ key }) => key === chosen) ?? options[0];
  // Without a tab the test gives undefined, which leaves no items.
  const items = program.array.filter((item) => tab?.has(item, referenceDate, org));
  // 25 items fill three pages, so the last index is 2, and 12 items give 0. No items would give
  // -1, which `Math.max` raises to 0.
  const last = Math.max(0, Math.ceil(items.length / PAGE_SIZE) - 1);
  // If the list shrinks from 25 to 20 items while index 2 is open, index 1 is shown with the
  // remaining 8 cards instead of an empty page.
  const index = Math.min(page.index, last);
  return {
    options,
    selected: tab,
    cards: items.slice(index * PAGE_SIZE, (index + 1) * PAGE_SIZE).map((item) => makeUpcomingProgramItemView(item, data)),
    page: { ...page, index },
    canLoadPrevious: index > 0,
    canLoadNext: index < last,
    isLoading: program.isLoading,
    hasFailed: program.status === 'ERROR',
  };
}
