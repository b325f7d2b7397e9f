import { inject, Injectable } from '@angular/core';
import { BrowserTabVisibilityService } from '@core/config/browser-tab-visibility.service';
import { ChatId, ChatType } from '@core/ids/chat-id';
import type { OrgVendorId } from '@core/ids/org-ids';
import { ChannelMessageSubscriptionService } from '@core/push/channel-message-subscription.service';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';
import { VisitService } from '@core/session/visit.service';
import type { AccountKeys } from '@core/storage/storage-keys';
import {
  BehaviorSubject,
  combineLatest,
  distinctUntilChanged,
  EMPTY,
  finalize,
  map,
  type Observable,
  of,
  shareReplay,
  startWith,
  switchMap,
  tap,
} from 'rxjs';
import type { BlurbModel } from './blurb-model';
import { BlurbService } from './blurb.service';

const KEY: AccountKeys['DEVICE'] = 'Mivora-visitor-chats';
const DRAFTS: AccountKeys['TAB'] = 'Mivora-chat-drafts';
const UNSENT: AccountKeys['TAB'] = 'Mivora-unsent';

/** By the chat, when the latest answer was written that the visitor has seen; 0 before the first. The chat that was open last is at the end. */
type Seen = Readonly<Record<string, number>>;

/** What visitors without an account write to exhibitors. Only the device knows their chats, and no account takes them over. */
@Injectable({ providedIn: 'root' })
export class VisitorChatsService {
  private readonly storage = inject(AccountStorageService);
  private readonly visits = inject(VisitService);
  private readonly login = inject(LoginService);
  private readonly blurbs = inject(BlurbService);
  private readonly channel = inject(ChannelMessageSubscriptionService);
  private readonly tab = inject(BrowserTabVisibilityService);
  private readonly seen = new BehaviorSubject<Seen>(this.storage.get<Seen>(KEY) ?? {});

  /** The visitor's own chats with answers that they have not seen yet. */
  readonly unread: Observable<readonly ChatId[]> = this.seen.pipe(
    map(() => this.own),
    distinctUntilChanged((a, b) => a.length === b.length), // none of them goes
    switchMap((chatIds) => combineLatest(chatIds.map((chatId) => this.unreadCount(chatId).pipe(map((count) => (count ? [chatId] : [])))))),
    map((found) => found.flat()),
    startWith([]),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  /** The visitor's own chat that was open last. */
  get latest(): ChatId | undefined {
    return this.own.at(-1);
  }

  /**
   * Whether to ask before the chat shows: somebody else may have written to exhibitors here, before the address of this tab was opened. Whoever has
   * typed into a chat since has found none of that.
   */
  isDoubted({ chatType }: ChatId): boolean {
    if (chatType !== ChatType.VENDOR_ANON || !this.visits.isUnsure) return false;
    const typed = this.storage.get<readonly unknown[]>(DRAFTS, 'TAB');
    if (typed && !this.visits.isDoubted(DRAFTS)) return false;
    const written = chatsOf(this.storage.get<Seen>(KEY) ?? {}).some((chatId) => this.isOwn(chatId)); // maybe in another tab
    return written || !!typed?.length || !!this.storage.get<readonly unknown[]>(UNSENT, 'TAB')?.length;
  }

  /** How many answers the visitor has not seen yet. */
  unreadCount(chatId: ChatId): Observable<number> {
    return this.seen.pipe(
      map((seen) => seen[`${chatId}`]),
      distinctUntilChanged(),
      switchMap((seen) => (seen === undefined ? of(0) : this.answersSince(seen, chatId))),
    );
  }

  /** While somebody listens, what comes in the latest of the chats counts as seen, unless the tab is hidden. */
  watch(chatIds: Observable<ChatId>): Observable<unknown> {
    return combineLatest([chatIds, this.tab.isVisibleObs]).pipe(
      switchMap(([chatId, isVisible]) => (isVisible && this.isOwn(chatId) ? this.blurbs.blurbs(chatId) : EMPTY)),
      tap(({ array }) => this.markAsRead(array)),
    );
  }

  /** Whether the user wrote to the exhibitor on this device before they had an account. */
  isLeftBehind(orgVendorId: OrgVendorId): boolean {
    return chatsOf(this.storage.getOfVisitor<'DEVICE', Seen>(KEY) ?? {}).some((chatId) => chatId.orgVendorId() === orgVendorId);
  }

  /** Only the visitor's own messages make it a chat that is worth coming back to. */
  private markAsRead(messages: readonly BlurbModel[]): void {
    const own = messages.find(({ isMyself }) => isMyself);
    if (!own) return;
    const { [`${own.chatId}`]: before, ...others } = this.seen.value;
    const seen = +(messages.find(({ isMyself }) => !isMyself)?.time ?? 0);
    if (seen === before && this.latest === own.chatId) return;
    this.seen.next({ ...others, [`${own.chatId}`]: seen });
    this.storage.set(KEY, this.seen.value);
  }

  /** Visitors only hear of them by a subscription. */
  private answersSince(seen: number, chatId: ChatId): Observable<number> {
    const place = new BehaviorSubject(chatId);
    this.channel.subscribeChat(place);
    return this.blurbs.blurbs(chatId).pipe(
      map(({ array }) => array.filter(({ isMyself, time }) => !isMyself && +time > seen).length),
      finalize(() => place.complete()),
    );
  }

  private get own(): readonly ChatId[] {
    return chatsOf(this.seen.value).filter((chatId) => this.isOwn(chatId));
  }

  /** Those of an earlier visit can no longer be opened. */
  private isOwn(chatId: ChatId): boolean {
    return chatId.chatType === ChatType.VENDOR_ANON && chatId.visitorId() === this.login.jwt?.sessionId;
  }
}

function chatsOf(seen: Seen): readonly ChatId[] {
  return Object.keys(seen).map((it) => ChatId.parse(it));
}
