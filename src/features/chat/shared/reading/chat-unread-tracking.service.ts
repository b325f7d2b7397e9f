import { inject, Injectable } from '@angular/core';
import { BrowserTabVisibilityService } from '@core/config/browser-tab-visibility.service';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { SECOND } from '@core/time/time-units';
import { BlurbService } from '@repositories/chat/blurb.service';
import type { ChatProjectionModel } from '@repositories/chat/chat-model';
import { ChatService } from '@repositories/chat/chat.service';
import { type UnreadModel, UnreadService } from '@repositories/unread/unread.service';
import {
  auditTime,
  combineLatest,
  defer,
  EMPTY,
  finalize,
  first,
  ignoreElements,
  map,
  merge,
  type Observable,
  of,
  shareReplay,
  startWith,
  switchMap,
  tap,
} from 'rxjs';

/** What was unread when a chat was opened. It stays as it is while the chat is open. */
export interface ChatUnreadMessagesData {
  /** False for chats without an unread marker. */
  readonly isTracked: boolean;
  /** How many messages were unread. */
  readonly count: number;
}

type State = readonly [chat: ChatProjectionModel | undefined, unread: UnreadModel | undefined, areNewestHeld: boolean];

/** The discussions of sessions and posts: nobody keeps account of what the user has read there. */
export const uncounted: readonly ChatType[] = [ChatType.COMMENT, ChatType.LECTURE];

/** Counts a chat as read while the user watches it. */
@Injectable({ providedIn: 'root' })
export class ChatUnreadTrackingService {
  private readonly chats = inject(ChatService);
  private readonly blurbs = inject(BlurbService);
  private readonly unread = inject(UnreadService);
  private readonly login = inject(LoginService);
  private readonly tab = inject(BrowserTabVisibilityService);

  /**
   * Tracks the latest of the chats for as long as there is a subscriber. Undefined until it is known what was unread. `isShown`: the chat's
   * messages are on the screen.
   */
  chatUnreadMessages(chatIds: Observable<ChatId>, isShown: Observable<boolean>): Observable<ChatUnreadMessagesData | undefined> {
    return chatIds.pipe(
      switchMap((chatId) => {
        const isTracked = this.login.isLoggedIn() && !uncounted.includes(chatId.chatType);
        return isTracked ? this.track(chatId, isShown) : of({ isTracked, count: 0 });
      }),
    );
  }

  private track(chatId: ChatId, isShown: Observable<boolean>): Observable<ChatUnreadMessagesData | undefined> {
    const states = combineLatest([
      this.chats.chatProjection(chatId),
      this.unread.unread(chatId, true),
      this.blurbs.areNewestHeld(chatId),
    ]).pipe(shareReplay({ bufferSize: 1, refCount: true }));
    const atOpening = states.pipe(
      map(([chat, unread]) => chat && unread?.unreadCount(chat)),
      first((count) => count !== undefined),
      map((count = 0) => ({ isTracked: count > 0, count })),
      startWith(undefined),
    );
    // What arrives while the tab is hidden stays unread, and so does all that the user has left before it showed.
    const watching = combineLatest([this.tab.isVisibleObs, isShown]).pipe(
      switchMap((conditions) => (conditions.every(Boolean) ? this.watch(states) : EMPTY)),
    );
    return merge(atOpening, watching);
  }

  /** Everything counts as read after a second, and at once when the user leaves; nothing does while new messages could not be loaded. */
  private watch(states: Observable<State>): Observable<never> {
    return defer(() => {
      let latest: State | undefined;
      const markAsRead = () => {
        const [chat, unread, areNewestHeld] = latest ?? [];
        if (areNewestHeld && chat && unread?.isNormal()) this.unread.updateNewsCount(unread, chat.newsCount);
      };
      return states.pipe(
        tap((state) => (latest = state)),
        auditTime(SECOND),
        tap(markAsRead),
        finalize(markAsRead),
        ignoreElements(),
      );
    });
  }
}
