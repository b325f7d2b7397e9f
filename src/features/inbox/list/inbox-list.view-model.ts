/*
 * Merges the chat list, unread states, the selected chat, organizations and the reference date
 * into one stream of views, and turns the events of the list into navigation, loading and retries.
 * Scroll positions go into `state` and meet the views again in `loadMoreAtEnd`, which asks for
 * further chats. Rows in sight go into `seen` and are thinned out before some of their chats are
 * read in full.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { ReferenceDate } from '@core/time/reference-date';
import { SECOND } from '@core/time/time-units';
import { isSameArray } from '@core/values/same-array';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { CreateChatLibRouteService } from '@navigation/screens/create-chat-lib-route.service';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { LoginCodeLibRouteService } from '@navigation/screens/login-code-lib-route.service';
import { type ChatProjectionModel, isWhole } from '@repositories/chat/chat-model';
import { ChatService } from '@repositories/chat/chat.service';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { UnreadService } from '@repositories/unread/unread.service';
import {
  combineLatest,
  distinctUntilChanged,
  first,
  map,
  type MonoTypeOperatorFunction,
  type Observable,
  of,
  startWith,
  Subject,
  switchMap,
  tap,
  throttleTime,
} from 'rxjs';
import { type InboxRow, InboxRows, isWrittenBy } from './inbox-row';

/**
 * Limit for one pass of `readWhole`: of 5 incomplete rows in sight, the first 3 are asked for and
 * the other 2 wait for a later SEE event.
 */
const READ_AT_ONCE = 3;

export interface InboxListView {
  readonly rows: readonly InboxRow[];
  readonly referenceDate: ReferenceDate;
  /** The open chat, or the one that has replaced it. */
  readonly selected?: ChatId;
  /** More rows may still be loaded. */
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** Without an event there is nobody to write to. */
  readonly isWithoutEvent: boolean;
}

export type InboxListEvent =
  | { readonly type: 'OPEN'; readonly chatId: ChatId }
  /** The rows before `end` are drawn. */
  | { readonly type: 'SCROLL'; readonly end: number }
  /** These rows are in sight. */
  | { readonly type: 'SEE'; readonly rows: readonly InboxRow[] }
  | { readonly type: 'RETRY' | 'CREATE_CHAT' | 'JOIN_EVENT' };

/** The user's chats, as both devices and the popup list them. */
@Injectable()
export class InboxListViewModel {
  private readonly chats = inject(ChatService);
  private readonly unreads = inject(UnreadService);
  private readonly successors = inject(SupersededChatResolverService);
  private readonly routes = inject(InboxLibRouteService);
  private readonly newChats = inject(CreateChatLibRouteService);
  private readonly codes = inject(LoginCodeLibRouteService);
  private readonly windows = inject(ChatWindowService);
  /**
   * Remembers the rows of the last `make` call, so it has to live as long as the view model; a new
   * instance per emission would lose every row object.
   */
  private readonly rows = new InboxRows();
  /**
   * With `end` at 0, an empty list that is still loading fulfils 0 >= 0 in `loadMoreAtEnd` and
   * asks for more without a scroll.
   */
  private readonly state = new ViewState({ end: 0 });
  private readonly seen = new Subject<readonly InboxRow[]>();
  /**
   * Read once on creation; a later change of the account is not followed.
   */
  private readonly accountId = inject(LoginService).accountId();

  readonly params = new WidgetParams<{ readonly selected?: ChatId; readonly isPopup: boolean }>();

  /**
   * `startWith` passes the given id on at once, so the view does not wait for the resolver. If
   * that answers with the same id, `distinctUntilChanged` swallows it, and the open chat is not
   * subscribed to again.
   */
  private readonly selected = this.params.select('selected').pipe(
    switchMap((chatId) => (chatId ? this.successors.resolve(chatId).pipe(startWith(chatId)) : of(undefined))),
    distinctUntilChanged(),
  );
  private readonly list = this.chats.chats(true);

  /**
   * Nothing is emitted before all six sources have a value, hence `of(undefined)` when no chat is
   * open. The unread states are asked for again when the ids differ, not whenever the list emits.
   * `isWithoutEvent` waits for COMPLETE, so an array that is empty while loading does not count.
   */
  readonly view: Observable<InboxListView> = combineLatest({
    list: this.list,
    unreads: this.list.pipe(
      map(({ array }) => array.map(({ chatId }) => chatId)),
      distinctUntilChanged<readonly ChatId[]>(isSameArray),
      switchMap((chatIds) => this.unreads.unreadMap(chatIds, true)),
    ),
    selected: this.selected,
    open: this.selected.pipe(switchMap((chatId) => (chatId ? this.chats.chatProjection(chatId) : of(undefined)))),
    events: inject(FilofaxService).organizations,
    referenceDate: inject(CurrentTimeFacade).referenceDate,
  }).pipe(
    map(({ list, unreads, selected, open, events, referenceDate }) => ({
      rows: this.rows.make(withOpenChat(list.array, open), unreads, selected),
      referenceDate,
      selected,
      isLoading: list.isLoading,
      hasFailed: list.status === 'ERROR',
      isWithoutEvent: events.status === 'COMPLETE' && !events.array.length,
    })),
    this.loadMoreAtEnd(),
  );

  /**
   * The first SEE event opens a window of one SECOND, and the latest rows within it go on when it
   * ends, so rows that were merely scrolled past cause no requests. `takeUntilDestroyed` needs no
   * argument here, as a constructor runs in an injection context.
   */
  constructor() {
    this.seen
      .pipe(throttleTime(SECOND, undefined, { leading: false, trailing: true }), takeUntilDestroyed())
      .subscribe((rows) => this.readWhole(rows));
  }

  handle(event: InboxListEvent): void {
    switch (event.type) {
      case 'OPEN':
        // The popup lies over any screen, so the user can prefer to stay there.
        return void (this.params.value.isPopup ? this.windows.open(event.chatId, false) : this.routes.gotoChat(event.chatId));
      case 'SCROLL':
        return this.state.update({ end: event.end });
      case 'SEE':
        return this.seen.next(event.rows);
      case 'RETRY':
        return this.chats.retryList();
      case 'CREATE_CHAT':
        return void this.newChats.gotoCreateList();
      case 'JOIN_EVENT':
        return void this.codes.gotoAddCode();
    }
  }

  /** Lists do not tell whether the user's own latest message was read. Only a few are asked for at once; the next ones when these are there. */
  private readWhole(rows: readonly InboxRow[]): void {
    const incomplete = rows.filter(({ chat }) => isWrittenBy(chat.latest, this.accountId) && !isWhole(chat));
    // Chats that are whole have dropped out above, so a later pass reaches the next ones.
    // `first(Boolean)` passes over missing models and ends each subscription with the first real
    // one.
    for (const { chat } of incomplete.slice(0, READ_AT_ONCE)) this.chats.chatModel(chat.chatId, true).pipe(first(Boolean)).subscribe();
  }

  /** Also when a page has brought no row, as all its chats are hidden. */
  private loadMoreAtEnd(): MonoTypeOperatorFunction<InboxListView> {
    // The `tap` stands before `distinctUntilChanged`, so each scroll is checked although the
    // unchanged view is not emitted again. With 20 rows, an `end` of 12 does nothing, while 20
    // calls `listMore` as long as the list is loading.
    return (views) =>
      combineLatest([views, this.state.select('end')]).pipe(
        tap(([{ isLoading, rows }, end]) => isLoading && end >= rows.length && this.chats.listMore()),
        map(([view]) => view),
        distinctUntilChanged(),
      );
  }
}

function withOpenChat(chats: readonly ChatProjectionModel[], open?: ChatProjectionModel): readonly ChatProjectionModel[] {
  // Adds the open chat when the loaded pages do not contain it; the id check prevents a second
  // row. Its place at the end does not matter, as `InboxRows.make` sorts by time.
  return open?.isNormal() && !chats.some(({ chatId }) => chatId === open.chatId) ? [...chats, open] : chats;
}
