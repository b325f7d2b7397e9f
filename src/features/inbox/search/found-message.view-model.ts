/*
 * Builds the view of one found message: it reads the message with its neighbours, adds contacts
 * and the time up to which the chat is read, and joins the list with the chat's identity and the
 * header. Everything starts from params, and each new value drops the running streams and begins
 * again. A retry or a new connection only repeats the read, and read() decides whether its result
 * replaces what is on screen. The remaining events go to the routes, the history and the message
 * actions.
 */
import { inject, Injectable } from '@angular/core';
import type { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { OnlineFacade } from '@core/requests/online.facade';
import { ClockService } from '@core/time/clock.service';
import { WidgetParams } from '@core/view-model/widget-params';
import { BlurbCollectionActionService } from '@features/chat/shared/actions/blurb-collection-action.service';
import type { BlurbAction, BlurbCollectionOptions } from '@features/chat/shared/chat-view';
import type { BlurbCollectionView } from '@features/chat/shared/list/blurb-collection.view-model';
import { ListItems } from '@features/chat/shared/list/list-items';
import { accountsOf } from '@features/chat/shared/messages/system-text';
import { type ChatIdentity, ChatNameService } from '@features/chat/shared/names/chat-name.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import { ChatService } from '@repositories/chat/chat.service';
import { ChatSearchService } from '@repositories/chat-search/chat-search.service';
import { ContactService } from '@repositories/contact/contact.service';
import { combineLatest, distinctUntilChanged, map, merge, type Observable, of, scan, startWith, Subject, switchMap } from 'rxjs';
import { chatIdentityHeader } from '../chat/mobile-chat-header';
import { InboxSearchService } from './inbox-search.service';

export interface FoundMessageView {
  /** The name and the picture of the chat. */
  readonly chat: ChatIdentity;
  /** The message among its neighbours. EMPTY: it is gone, or the user can no longer read it. */
  readonly messages: BlurbCollectionView;
  /**
   * Its events are of the same type that handle() takes, so the component can pass them on
   * unchanged.
   */
  readonly header: MobileHeader<FoundMessageEvent>;
}

export type FoundMessageEvent =
  | { readonly type: 'OPEN_CHAT'; readonly chatId: ChatId }
  | { readonly type: 'MESSAGE'; readonly action: BlurbAction }
  | { readonly type: 'RETRY' | 'GO_BACK' };

/**
 * The two strings serve as statuses of the view just as they are. An array means that the read
 * succeeded, even an empty one, which becomes EMPTY and not FAILED.
 */
type Read = readonly BlurbModel[] | 'LOADING' | 'FAILED';

/** A message that was found in a chat. */
@Injectable()
export class FoundMessageViewModel {
  private readonly search = inject(InboxSearchService);
  private readonly searches = inject(ChatSearchService);
  private readonly chats = inject(ChatService);
  private readonly names = inject(ChatNameService);
  private readonly contacts = inject(ContactService);
  private readonly online = inject(OnlineFacade);
  private readonly messageActions = inject(BlurbCollectionActionService);
  private readonly routes = inject(InboxLibRouteService);
  private readonly history = inject(HistoryRouteService);
  /**
   * Carries no value and keeps none: an emission makes read() ask again, and is lost while nobody
   * subscribes to the view.
   */
  private readonly retries = new Subject<void>();
  private readonly clock = inject(ClockService).here;

  readonly params = new WidgetParams<{ readonly chatBlurbId: ChatBlurbId; readonly options: BlurbCollectionOptions }>();
  /**
   * combineLatest waits for both sides, so nothing appears before the identity of the chat is
   * known, not even the LOADING status of the messages.
   */
  readonly view: Observable<FoundMessageView> = this.params.changes.pipe(
    switchMap(({ chatBlurbId, options }) =>
      combineLatest([this.names.identity(chatBlurbId.chatId), this.messages(chatBlurbId, options)]).pipe(
        map(([chat, messages]) => ({ chat, messages, header: chatIdentityHeader(chat) })),
      ),
    ),
  );

  handle(event: FoundMessageEvent): void {
    switch (event.type) {
      case 'OPEN_CHAT':
        return void this.routes.gotoChat(event.chatId);
      case 'MESSAGE':
        return void this.messageActions.handle(event.action);
      case 'RETRY':
        return this.retries.next();
      case 'GO_BACK':
        return void this.history.up();
    }
  }

  /**
   * Turns each result of read() into a view of the list. Statuses and an empty result give a view
   * without items at once, while messages first wait for their contacts.
   */
  private messages(chatBlurbId: ChatBlurbId, options: BlurbCollectionOptions): Observable<BlurbCollectionView> {
    const { chatId, blurbId: found } = chatBlurbId;
    // Made once for each call, so the same instance builds the items after every read and every
    // change of contacts or read time. Another message or other options get a new one.
    const listItems = new ListItems(this.clock);
    // Without the initial undefined, combineLatest would hold the messages back until the chat
    // model arrives. They are shown first, and built again when the time is known.
    const readUntil = this.chats.chatModel(chatId, true).pipe(
      map((chat) => chat?.readUntilTime),
      startWith(undefined),
    );
    return this.read(chatBlurbId).pipe(
      switchMap((read) => {
        const view: BlurbCollectionView = { chatId, found, status: 'LOADING', items: [], older: 'NONE' };
        if (typeof read === 'string') return of({ ...view, status: read });
        if (!read.length) return of({ ...view, status: 'EMPTY' as const });
        // The Set names each account once, however many of the messages mention it.
        return combineLatest([this.contacts.contactMap(new Set(read.flatMap(accountsOf)), true), readUntil]).pipe(
          map(([contacts, readUntil]) => {
            const items = listItems.of({ blurbs: read, isComplete: false, readUntil, contacts, options, found });
            return { ...view, status: 'READY' as const, items };
          }),
        );
      }),
    );
  }

  /** Also after an outage. What was read stays until there is something newer. */
  private read(chatBlurbId: ChatBlurbId): Observable<Read> {
    // Nothing is read before the first connection or retry, and a new trigger drops a read still
    // under way. Suppose a read gave messages A, and after an outage the next gives LOADING and
    // then FAILED: scan answers A both times, and distinctUntilChanged drops the repeats, so the
    // list stays still. With no messages held, LOADING and FAILED pass through, so a retry shows
    // its progress. An empty array counts as held, too.
    return merge(this.online.connectedAt, this.retries).pipe(
      switchMap(() =>
        this.searches.context(chatBlurbId, this.search.query).pipe(
          map((blurbs): Read => blurbs ?? 'FAILED'),
          startWith<Read>('LOADING'),
        ),
      ),
      scan((held, read) => (typeof held !== 'string' && typeof read === 'string' ? held : read)),
      distinctUntilChanged(),
    );
  }
}
