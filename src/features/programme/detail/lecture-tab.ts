import { effect, inject, InjectionToken, linkedSignal, type Signal, type WritableSignal } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { HistoryService } from '@navigation/history/history.service';

export type LectureTab = 'DETAILS' | 'CHAT' | 'ATTENDEES';

/** The tabs that a session has. */
export interface LectureTabs {
  readonly session: OrgEventId;
  readonly tabs: readonly LectureTab[];
  /** The one that is open at first, if the session has it. */
  readonly first: LectureTab;
}

/** The tab that was open last. Kept after the page is destroyed. */
const LAST_TAB = new InjectionToken<{ session?: OrgEventId; tab: LectureTab }>('LAST_TAB', { factory: () => ({ tab: 'DETAILS' }) });

/** The open tab of a session. A user who navigates back gets the tab that they left. */
export function lectureTab(source: Signal<LectureTabs>): WritableSignal<LectureTab> {
  const history = inject(HistoryService);
  const last = inject(LAST_TAB);
  const tab = linkedSignal<LectureTabs, LectureTab>({
    source,
    computation: ({ session, tabs, first }, previous) => {
      const wasShown = previous?.source.session === session && previous.source.tabs.length > 1;
      const kept = wasShown ? previous.value : history.hasReturned && last.session === session ? last.tab : first;
      return tabs.includes(kept) ? kept : 'DETAILS';
    },
  });
  effect(() => {
    const { session, tabs } = source();
    if (tabs.length > 1) Object.assign(last, { session, tab: tab() });
  });
  return tab;
}
