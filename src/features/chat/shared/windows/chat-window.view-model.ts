/*
 * Turns the state of one chat window into what its header shows, and passes the user's actions on
 * to the services that carry them out. The window's id and whether it is minimised arrive through
 * `params`. From these, `view` follows the chat to the one that replaces it and combines name,
 * unread count, call and group into one object. `handle` goes the other way, with the id under
 * which the window was opened. The list of windows itself is kept by ChatWindowService, so
 * expanding or closing one comes back here only as new `params`.
 */
import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { WidgetParams } from '@core/view-model/widget-params';
import { ChatService } from '@repositories/chat/chat.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, startWith, switchMap } from 'rxjs';
import type { ChatCallStatus } from '../actions/chat-call-status';
import { ChatCallService } from '../actions/chat-call.service';
import { emptyChatText, exhibitorChats } from '../list/empty-chat-text';
import { type ChatHeader, ChatHeaderService } from '../names/chat-header.service';
import { ChatNameService } from '../names/chat-name.service';
import { type ChatTalk, ChatTalkService } from '../names/chat-talk.service';
import { unreadText } from '../names/unread-text';
import { ChatNewsService } from '../reading/chat-news.service';
import { ChatWindowService, type ChatWindowState } from './chat-window.service';

/** The header of a window. */
export interface ChatWindowView {
  /** The chat that was opened, or the one that has replaced it. */
  readonly chatId: ChatId;
  /** Empty until it is known. */
  readonly title: string;
  /** Who is in the group; or, while the window is minimised and nobody has written yet, how an exhibitor invites to do so. */
  readonly secondLine?: string;
  /** Of a group; those who are known. */
  readonly members?: readonly ContactModel[];
  /**
   * For a user who is logged in, while the window is expanded. The login is read whenever the view
   * is put together.
   */
  readonly hasFullscreen: boolean;
  /** While the window is open. */
  readonly call?: ChatCallStatus;
  /** Who is in the call, while the window is open. */
  readonly talk?: ChatTalk;
  /** How many messages are unread while the window is minimised. Empty if there are none. */
  readonly unread: string;
}

/**
 * COLLAPSE only minimises the window, while CLOSE also keeps later invitations to this chat from
 * bringing it back.
 */
export interface ChatWindowEvent {
  readonly type: 'EXPAND' | 'COLLAPSE' | 'FULLSCREEN' | 'CLOSE' | 'CALL';
}

/**
 * It is not provided in root: `params` describe a single window, so each window needs an instance
 * of its own.
 */
@Injectable()
export class ChatWindowViewModel {
  private readonly windows = inject(ChatWindowService);
  private readonly news = inject(ChatNewsService);
  private readonly chats = inject(ChatService);
  private readonly names = inject(ChatNameService);
  private readonly headers = inject(ChatHeaderService);
  private readonly talks = inject(ChatTalkService);
  private readonly successors = inject(SupersededChatResolverService);
  private readonly login = inject(LoginService);
  private readonly calls = inject(ChatCallService);

  readonly params = new WidgetParams<ChatWindowState>();
  /**
   * Starts with the opened id, so the header need not wait for the successor; the same id coming
   * again is dropped. When another chat takes over, `switchMap` leaves all sources of the old one.
   * `combineLatest` emits only once each source has a value, which is why the name starts empty.
   * The talk is not even subscribed to while the window is minimised, whereas the call status is
   * merely left out.
   */
  readonly view: Observable<ChatWindowView> = this.params.select('chatId').pipe(
    switchMap((opened) => this.successors.resolve(opened).pipe(startWith(opened), distinctUntilChanged())),
    switchMap((chatId) =>
      combineLatest([
        this.names.name(chatId).pipe(startWith('')),
        this.news.count(chatId),
        this.params.select('isMinimized'),
        this.calls.status(chatId),
        this.greeting(chatId),
        this.group(chatId),
        this.params.select('isMinimized').pipe(switchMap((isMinimized) => (isMinimized ? of(undefined) : this.talks.talk(chatId)))),
      ]).pipe(
        map(([title, count, isMinimized, call, greeting, group, talk]) => ({
          chatId,
          title,
          secondLine: group?.secondLine ?? (isMinimized ? greeting : undefined),
          members: group && (group.members ?? []),
          hasFullscreen: this.login.isLoggedIn() && !isMinimized,
          call: isMinimized ? undefined : call,
          talk,
          unread: isMinimized ? unreadText(count) : '',
        })),
      ),
    ),
  );

  handle(event: ChatWindowEvent): void {
    // The id from `params`, not the one in `view`. `expand` and `collapse` compare it as it is
    // with the ids in the service's list, so the id of a successor would match no window there.
    const { chatId } = this.params.value;
    switch (event.type) {
      case 'EXPAND':
        return this.windows.expand(chatId);
      case 'COLLAPSE':
        return this.windows.collapse(chatId);
      case 'FULLSCREEN':
        // The promise is dropped, as the header does not wait until the window has gone and the
        // inbox has opened.
        return void this.windows.fullscreen(chatId);
      case 'CLOSE':
        return void this.windows.close(chatId);
      case 'CALL':
        return void this.calls.start(chatId);
    }
  }

  /**
   * Undefined for other chats, which then have no `members` either. A group whose members are not
   * known yet gets an empty list instead.
   */
  private group(chatId: ChatId): Observable<ChatHeader | undefined> {
    return chatId.chatType === ChatType.GROUP ? this.headers.header(chatId) : of(undefined);
  }

  private greeting(chatId: ChatId): Observable<string | undefined> {
    if (!exhibitorChats.includes(chatId.chatType)) return of(undefined);
    const { heading } = emptyChatText(chatId, undefined);
    // The heading goes away as soon as the chat is no longer empty. Starting with undefined keeps
    // the view from waiting for the chat, and a second undefined does not compute it again.
    return this.chats.chatModel(chatId, true).pipe(
      map((chat) => (chat?.isNormal() && chat.isEmpty ? heading : undefined)),
      startWith(undefined),
      distinctUntilChanged(),
    );
  }
}
