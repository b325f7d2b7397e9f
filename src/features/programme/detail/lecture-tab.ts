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
  readonly isPhone: boolean;
  /** On a desktop, the user has opened the chat beside the session. A phone has a tab for it. */
  readonly isChatBeside: boolean;
}

interface OpenTab {
  readonly tab: LectureTab;
  /** It stays until the user opens another one. */
  readonly isSettled: boolean;
}

/** The tab that was open last, or the chat beside it. Kept after the page is destroyed. */
const LAST_TAB = new InjectionToken<{ session?: OrgEventId; tab: LectureTab; isPhone?: boolean }>('LAST_TAB', {
  factory: () => ({ tab: 'DETAILS' }),
});

/**
 * The tab that the user has left, if they come back to a session. A tablet that is turned shows the other device's page, on which only the
 * details give way to a running session's chat.
 */
export function leftTabs(): (session: OrgEventId, isPhone: boolean) => LectureTab | undefined {
  const history = inject(HistoryService);
  const last = inject(LAST_TAB);
  return (session, isPhone) => {
    const isTurned = last.isPhone !== isPhone && last.tab !== 'DETAILS';
    return (history.hasReturned || isTurned) && last.session === session ? last.tab : undefined;
  };
}

/**
 * The open tab of a session. A user who navigates back gets the tab that they left; who comes to a running session with a video gets the
 * chat, as soon as both are known.
 */
export function lectureTab(source: Signal<LectureTabs>): { readonly tab: Signal<LectureTab>; select(tab: LectureTab): void } {
  const leftTab = leftTabs();
  const last = inject(LAST_TAB);
  const start = ({ session, isLive, isPhone }: LectureTabs): OpenTab => {
    const left = leftTab(session, isPhone);
    return { tab: left ?? 'DETAILS', isSettled: !!left || !isLive };
  };
  const open = linkedSignal<LectureTabs, OpenTab>({
    source,
    computation: (now, previous) => {
      const open = previous?.source.session === now.session ? previous.value : start(now);
      const opensChat = !open.isSettled && now.isPlayerOnTop && now.tabs.includes('CHAT');
      return opensChat ? { tab: 'CHAT', isSettled: true } : open;
    },
  });
  const tab = computed(() => (source().tabs.includes(open().tab) ? open().tab : 'DETAILS'));
  effect(() => {
    const { session, isPhone, isChatBeside } = source();
    Object.assign(last, { session, isPhone, tab: isChatBeside ? 'CHAT' : tab() });
  });
  return {
    tab,
    select: (tab) => open.set({ tab, isSettled: true }),
  };
}
