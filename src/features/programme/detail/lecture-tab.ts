import { effect, inject, InjectionToken, linkedSignal, type Signal, type WritableSignal } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { HistoryService } from '@navigation/history/history.service';

type LectureTab = 'DETAILS' | 'ATTENDEES';

/** The tab that was open last. Kept after the page is destroyed. */
const LAST_TAB = new InjectionToken<{ session?: OrgEventId | false; tab: LectureTab }>('LAST_TAB', { factory: () => ({ tab: 'DETAILS' }) });

/** The open tab of a session. Starts on the details tab; a user who navigates back gets the tab that they left. */
export function lectureTab(session: Signal<OrgEventId | false>): WritableSignal<LectureTab> {
  const history = inject(HistoryService);
  const last = inject(LAST_TAB);
  const tab = linkedSignal<OrgEventId | false, LectureTab>({
    source: session,
    computation: (session) => (history.hasReturned && last.session === session ? last.tab : 'DETAILS'),
  });
  effect(() => {
    if (session()) Object.assign(last, { session: session(), tab: tab() });
  });
  return tab;
}
