import { computed, effect, inject, InjectionToken, linkedSignal, type Signal } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { HistoryService } from '@navigation/history/history.service';

export type LectureTab = 'DETAILS' | 'CHAT' | 'ATTENDEES';

export interface LectureTabs {
  readonly session: OrgEventId;
  readonly tabs: readonly LectureTab[];
  readonly isLive: boolean;
  /** Its video is on the screen with every tab. */
  readonly isPlayerOnTop: boolean;
}

interface OpenTab {
  readonly tab: LectureTab;
  /** It stays until the user opens another one. */
  readonly isSettled: boolean;
}

/** The tab that was open last. Kept after the page is destroyed. */
const LAST_TAB = new InjectionToken<{ session?: OrgEventId; tab: LectureTab }>('LAST_TAB', { factory: () => ({ tab: 'DETAILS' }) });

/**
 * The open tab of a session. A user who navigates back gets the tab that they left; who comes to a running session with a video gets the
 * chat, as soon as both are known.
 */
export function lectureTab(source: Signal<LectureTabs>): { readonly tab: Signal<LectureTab>; select(tab: LectureTab): void } {
  const history = inject(HistoryService);
  const last = inject(LAST_TAB);
  const start = ({ session, isLive }: LectureTabs): OpenTab => {
    const hasReturned = history.hasReturned && last.session === session;
    return { tab: hasReturned ? last.tab : 'DETAILS', isSettled: hasReturned || !isLive };
  };
  const open = linkedSignal<LectureTabs, OpenTab>({
    source,
    computation: (now, previous) => {
      const open = previous?.source.session === now.session ? previous.value : start(now);
      const opensChat = !open.isSettled && now.isPlayerOnTop && now.tabs.includes('CHAT');
      return opensChat ? { tab: 'CHAT', isSettled: true } : open;
    },
  });
  effect(() => void Object.assign(last, { session: source().session, tab: open().tab }));
  return {
    tab: computed(() => (source().tabs.includes(open().tab) ? open().tab : 'DETAILS')),
    select: (tab) => open.set({ tab, isSettled: true }),
  };
}
