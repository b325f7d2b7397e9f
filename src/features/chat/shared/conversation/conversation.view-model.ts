import { Location } from '@angular/common';
import { DestroyRef, inject, Injectable, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { importWhenConnected } from '@core/lazy-load/missing-code';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { ChannelMessageSubscriptionService } from '@core/push/channel-message-subscription.service';
import { LoginService } from '@core/session/login.service';
import type { EntityModel } from '@core/store/model';
import { WidgetParams } from '@core/view-model/widget-params';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { type ChatModel, isClosed } from '@repositories/chat/chat-model';
import { ChatService } from '@repositories/chat/chat.service';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import { VisitorChatsService } from '@repositories/chat/visitor-chats.service';
import { EventService } from '@repositories/event/event.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import {
  combineLatest,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  map,
  type Observable,
  of,
  pairwise,
  shareReplay,
  startWith,
  switchMap,
} from 'rxjs';
import { BlurbCollectionActionService } from '../actions/blurb-collection-action.service';
import { ChatInputActionService } from '../actions/chat-input-action.service';
import type { Somebody } from '../blocked/blocked-note.view-model';
import type { BlurbAction } from '../chat-view';
import type { ChatInputEvent } from '../input/chat-input-event';
import { ClosedChatService } from '../list/closed-chat.service';
import { exhibitorChats } from '../list/empty-chat-text';

/** What stands in the place of the input. LOGIN: the way to an account. NONE: nothing. */
export type ChatAccess = 'WRITE' | 'LOGIN' | 'NONE';

export interface ConversationView {
  /** The chat that was opened. Another one has its own input. */
  readonly opened: ChatId;
  /** The same, or the one that has replaced it meanwhile. */
  readonly chatId: ChatId;
  readonly access: ChatAccess;
  /** The other one in a chat between two. */
  readonly partner?: Somebody;
  /** Only accounts can send files. */
  readonly isUploadEnabled: boolean;
}

export type ConversationEvent =
  | { readonly type: 'MESSAGE'; readonly action: BlurbAction }
  | { readonly type: 'INPUT'; readonly action: ChatInputEvent }
  | { readonly type: 'LOG_IN' }
  /** A visitor of an event wants to write. */
  | { readonly type: 'REGISTER' };

@Injectable()
export class ConversationViewModel {
  private readonly chats = inject(ChatService);
  private readonly successors = inject(SupersededChatResolverService);
  private readonly closedChats = inject(ClosedChatService);
  private readonly vendors = inject(VendorService);
  private readonly events = inject(EventService);
  private readonly login = inject(LoginService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly messageActions = inject(BlurbCollectionActionService);
  private readonly inputActions = inject(ChatInputActionService);
  private readonly visitorChats = inject(VisitorChatsService);
  private readonly location = inject(Location);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);

  readonly params = new WidgetParams<{ readonly chatId: ChatId }>();
  private readonly current = this.params.select('chatId').pipe(
    switchMap((opened) => this.successors.resolve(opened).pipe(map((chatId) => ({ opened, chatId })))),
    switchMap((it) =>
      (this.visitorChats.isDoubted(it.chatId) ? defer(() => this.mayShow()) : of(true)).pipe(
        filter(Boolean),
        map(() => it),
      ),
    ),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  readonly view: Observable<ConversationView> = this.current.pipe(
    switchMap(({ opened, chatId }) =>
      this.access(chatId).pipe(
        map((access) => ({
          ...{ opened, chatId, access, partner: this.partner(chatId) },
          isUploadEnabled: access === 'WRITE' && this.login.isLoggedIn(),
        })),
      ),
    ),
  );

  constructor() {
    const chatIds = this.current.pipe(map(({ chatId }) => chatId));
    inject(ChannelMessageSubscriptionService).subscribeChat(chatIds.pipe(takeUntilDestroyed()));
    this.visitorChats.watch(chatIds).pipe(takeUntilDestroyed()).subscribe();
    // Whoever is called while the app is closed comes by a notification, which opens the chat: only that knows the call.
    const messages = inject(IncomingMessageService);
    chatIds
      .pipe(
        switchMap((chatId) => this.chats.chatModel(chatId, false)),
        map((chat) => chat?.iAmMember && chat.phoneId),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe((phoneId) => phoneId && messages.handleReply([{ type: 'PHONE_CHANGE', data: { phoneId } }]));
    // A chat ends with the exhibitor or the session that it is about, of which no message tells the chat.
    chatIds
      .pipe(
        switchMap((chatId) => this.hasLostSubject(chatId).pipe(map(() => chatId))),
        takeUntilDestroyed(),
      )
      .subscribe((chatId) => this.chats.reload(chatId));
  }

  handle(event: ConversationEvent): void {
    switch (event.type) {
      case 'MESSAGE':
        return void this.messageActions.handle(event.action);
      case 'INPUT':
        return this.inputActions.handle(event.action);
      case 'LOG_IN':
        return void this.registration.askForLogin();
      case 'REGISTER':
        return void this.registration.askForAccount();
    }
  }

  /** Asks a visitor without an account whether they are the one who has written. */
  private async mayShow(): Promise<boolean> {
    const { EarlierVisitQuestionService } = await importWhenConnected(() => import('@navigation/signin/earlier-visit-question.service'));
    const questions = this.injector.get(EarlierVisitQuestionService);
    return questions.mayShow('chat', this.location.path(), () => this.destroyRef.destroyed);
  }

  /** Emits when the exhibitor or the session is deleted or closed to the user. */
  private hasLostSubject(chatId: ChatId): Observable<unknown> {
    const isAboutExhibitor = exhibitorChats.includes(chatId.chatType);
    if (!isAboutExhibitor && chatId.chatType !== ChatType.LECTURE) return EMPTY;
    const subject: Observable<EntityModel | undefined> = isAboutExhibitor
      ? this.vendors.vendorProjection(chatId.orgVendorId(), true)
      : this.events.eventModel(chatId.eventId(), true);
    return subject.pipe(
      pairwise(),
      filter(([before, now]) => !!before?.isNormal() && !!now && !now.isNormal() && !now.isSpecialNetwork()),
    );
  }

  private partner(chatId: ChatId): Somebody | undefined {
    if (!this.login.isLoggedIn()) return undefined;
    if (chatId.chatType === ChatType.PAIR) return { accountId: chatId.remoteId(this.login.accountId() ?? '') };
    if (chatId.chatType === ChatType.PROFILE) return { profileId: chatId.remoteProfileId(this.login.profileId() ?? '') };
    return undefined;
  }

  private access(chatId: ChatId): Observable<ChatAccess> {
    const chat = this.chats.chatModel(chatId, true).pipe(startWith(undefined));
    return combineLatest([chat, this.closedChats.text(chatId).pipe(startWith(undefined))]).pipe(
      map(([chat, closed]) => (closed ? 'NONE' : accessTo(chatId, chat, this.login.isLoggedIn()))),
      distinctUntilChanged(),
    );
  }
}

/** Whoever can read a chat can write in it, also while it is not known, or could not be read for want of a connection. */
export function accessTo({ chatType }: ChatId, chat: ChatModel | undefined, isLoggedIn: boolean): ChatAccess {
  if (chat && isClosed(chat)) return 'NONE';
  return isLoggedIn || chatType === ChatType.VENDOR_ANON ? 'WRITE' : 'LOGIN';
}
