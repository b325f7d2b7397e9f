import { effect, inject, linkedSignal, type Signal, type WritableSignal } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { HistoryService } from '@navigation/history/history.service';

type LectureTab = 'DETAILS' | 'ATTENDEES';

let last: { readonly session: OrgEventId | false; readonly tab: LectureTab } | undefined;

/** The open tab of a session that has tabs. It opens with its details; whoever comes back to it finds the tab that they left. */
export function lectureTab(session: Signal<OrgEventId | false>): WritableSignal<LectureTab> {
  const history = inject(HistoryService);
  const tab = linkedSignal<OrgEventId | false, LectureTab>({
    source: session,
    computation: (session) => (history.hasReturned && last?.session === session ? last.tab : 'DETAILS'),
  });
  effect(() => {
    if (session()) last = { session: session(), tab: tab() };
  });
  return tab;
}
