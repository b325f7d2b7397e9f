import { TestBed } from '@angular/core/testing';
import { BrowserTabVisibilityService } from '@core/config/browser-tab-visibility.service';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { BlurbService } from '@repositories/chat/blurb.service';
import type { ChatProjectionModel } from '@repositories/chat/chat-model';
import { ChatService } from '@repositories/chat/chat.service';
import { UnreadModel } from '@repositories/unread/unread-model';
import { UnreadService } from '@repositories/unread/unread.service';
import { BehaviorSubject, type Subject, type Subscription } from 'rxjs';
import { type ChatUnreadMessagesData, ChatUnreadTrackingService } from './chat-unread-tracking.service';

describe('ChatUnreadTrackingService', () => {
  const crew = ChatId.fromGroupId('crew');
  const talk = ChatId.fromOrgEventId(OrgEventId.make('expo', 'talk'));
  const json = { time: 0, isVisible: null, isSilent: false, sortTimeIf: null, sortTimeThen: null, isRepliedTo: false };
  let chat: BehaviorSubject<ChatProjectionModel | undefined>;
  let unread: BehaviorSubject<UnreadModel>;
  let areNewestHeld: BehaviorSubject<boolean>;
  let isVisibleObs: BehaviorSubject<boolean>;
  let isShown: BehaviorSubject<boolean>;
  let snapshots: (ChatUnreadMessagesData | undefined)[];
  let watching: Subscription;

  const withNews = (newsCount: number) => chat.next({ newsCount, iAmMemberOrEnrolled: true } as ChatProjectionModel);
  const readAfter = (time: number) => (vi.advanceTimersByTime(time), unread.value.count);

  beforeEach(() => {
    vi.useFakeTimers();
    chat = new BehaviorSubject<ChatProjectionModel | undefined>(undefined);
    unread = new BehaviorSubject(new UnreadModel({ ...json, chatId: `${crew}`, count: 2 }));
    areNewestHeld = new BehaviorSubject(true);
    isVisibleObs = new BehaviorSubject(true);
    isShown = new BehaviorSubject(true);
    const updateNewsCount = (held: UnreadModel, count: number) => unread.next(held.withCount(count));
    TestBed.configureTestingModule({
      providers: [
        { provide: ChatService, useValue: { chatProjection: () => chat } },
        { provide: BlurbService, useValue: { areNewestHeld: () => areNewestHeld } },
        { provide: UnreadService, useValue: { unread: () => unread, updateNewsCount } },
        { provide: BrowserTabVisibilityService, useValue: { isVisibleObs } },
        { provide: LoginService, useValue: { isLoggedIn: () => true } },
      ],
    });
    watch(crew);
  });

  afterEach(() => vi.useRealTimers());

  function watch(chatId: ChatId): Subject<ChatId> {
    snapshots = [];
    const chatIds = new BehaviorSubject(chatId);
    watching = TestBed.inject(ChatUnreadTrackingService)
      .chatUnreadMessages(chatIds, isShown)
      .subscribe((it) => snapshots.push(it));
    return chatIds;
  }

  it('remembers what was unread at first, while it counts the chat as read after a second, again and again', () => {
    withNews(5);
    expect([readAfter(900), readAfter(100)]).toEqual([2, 5]);
    withNews(6);
    expect(readAfter(1000)).toBe(6);
    expect(snapshots).toEqual([undefined, { isTracked: true, count: 3 }]);
  });

  it('counts what was seen as read at once when the user leaves, for this chat or another', () => {
    withNews(5);
    watching.unsubscribe();
    expect(unread.value.count).toBe(5);
    const chatIds = watch(crew);
    withNews(7);
    chatIds.next(talk);
    expect([unread.value.count, snapshots]).toEqual([7, [undefined, { isTracked: false, count: 0 }, { isTracked: false, count: 0 }]]);
  });

  it('leaves unread what arrives in a hidden tab', () => {
    withNews(5);
    isVisibleObs.next(false);
    withNews(6);
    expect(readAfter(5000)).toBe(5);
    isVisibleObs.next(true);
    expect(readAfter(1000)).toBe(6);
    isVisibleObs.next(false);
    withNews(7);
    watching.unsubscribe();
    expect(unread.value.count).toBe(6);
  });

  it('leaves unread what could not be loaded', () => {
    areNewestHeld.next(false);
    withNews(5);
    expect(readAfter(5000)).toBe(2);
    watching.unsubscribe();
    expect(unread.value.count).toBe(2);
    watch(crew);
    areNewestHeld.next(true);
    expect(readAfter(1000)).toBe(5);
  });

  it('leaves unread what the user has left before it showed', () => {
    isShown.next(false);
    withNews(5);
    expect(readAfter(5000)).toBe(2);
    isVisibleObs.next(false);
    expect(unread.value.count).toBe(2);
    isVisibleObs.next(true);
    isShown.next(true);
    expect(readAfter(1000)).toBe(5);
  });

  it('leaves the discussion of a session alone', () => {
    watching.unsubscribe();
    watch(talk);
    withNews(5);
    expect(readAfter(5000)).toBe(2);
    watching.unsubscribe();
    expect([unread.value.count, snapshots]).toEqual([2, [{ isTracked: false, count: 0 }]]);
  });
});
