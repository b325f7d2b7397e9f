import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { loadPressed } from '@core/lazy-load/load-pressed';
import { log } from '@core/log/logger';
import { LoginService } from '@core/session/login.service';
import { WidgetParams } from '@core/view-model/widget-params';
import { canLeave } from '@features/agenda/shared/meeting-people';
import { ChatActionService } from '@features/chat/shared/actions/chat-action.service';
import { ChatSpamActionService } from '@features/chat/shared/actions/chat-spam-action.service';
import { GroupLeaveActionService } from '@features/chat/shared/actions/group-leave-action.service';
import { MeetingLeaveActionService } from '@features/chat/shared/actions/meeting-leave-action.service';
import { BlockService } from '@repositories/block/block.service';
import { ChatService } from '@repositories/chat/chat.service';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { GroupService } from '@repositories/group/group.service';
import { UnreadService } from '@repositories/unread/unread.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { combineLatest, map, type Observable, of, startWith, switchMap } from 'rxjs';

/** Chats between profiles, of whole events and of posts have none. */
export function hasChatSettings({ chatType }: ChatId): boolean {
  return chatType !== ChatType.PROFILE && chatType !== ChatType.ORGA && chatType !== ChatType.POST;
}

export interface ChatSettingsView {
  /** The address whose e-mails arrive in the chat; empty until it is known. */
  readonly chatEmail: string;
  /** E-mails count as the user's if they come from this address. */
  readonly loginEmail: string;
  /** Undefined until it is known. */
  readonly isSilent?: boolean;
  /** The other person of a chat between two. */
  readonly contact?: ContactModel;
  readonly isBlocked: boolean;
  /** Set if the chat is that of a group. */
  readonly groupId?: string;
  /** The user is an administrator of the group. */
  readonly canDeleteGroup: boolean;
  /** Set if the chat is that of a meeting which the user can leave. */
  readonly leavableEventId?: string;
}

export type ChatSettingsEvent =
  | { readonly type: 'COPY_EMAIL'; readonly email: string }
  | { readonly type: 'MARK_SILENT'; readonly isSilent: boolean }
  | { readonly type: 'ADD_CONTACT' | 'RENAME_CONTACT'; readonly contact: ContactModel }
  | { readonly type: 'MARK_FAVORITE'; readonly accountId: string; readonly isFavorite: boolean }
  | { readonly type: 'DELETE_CONTACT' | 'BLOCK_CONTACT' | 'MARK_SPAM'; readonly accountId: string }
  | { readonly type: 'LEAVE_GROUP' | 'DELETE_GROUP'; readonly groupId: string }
  | { readonly type: 'LEAVE_MEETING'; readonly eventId: string };

/** What the user can do about one chat. */
@Injectable()
export class ChatSettingsViewModel {
  private readonly accountId = inject(LoginService).accountId() ?? '';
  private readonly loginEmail = inject(LoginService).email() ?? '';
  private readonly chats = inject(ChatService);
  private readonly unread = inject(UnreadService);
  private readonly contacts = inject(ContactService);
  private readonly blocks = inject(BlockService);
  private readonly actions = inject(ChatActionService);
  private readonly spam = inject(ChatSpamActionService);
  private readonly leaving = inject(GroupLeaveActionService);
  private readonly meetingLeaving = inject(MeetingLeaveActionService);
  private readonly groups = inject(GroupService);
  private readonly events = inject(EventService);
  private readonly clipboard = inject(ClipboardService);
  private readonly dialogs = inject(DialogService);

  readonly params = new WidgetParams<{ readonly chatId: ChatId }>();
  readonly view: Observable<ChatSettingsView> = this.params.select('chatId').pipe(
    switchMap((chatId) =>
      combineLatest({
        chatEmail: this.chats.inboxEmail(chatId).pipe(
          map((email = '') => email),
          startWith(''),
        ),
        loginEmail: of(this.loginEmail),
        isSilent: this.unread.unread(chatId, true).pipe(
          map((unread) => unread?.isSilent),
          startWith(undefined),
        ),
        contact: this.contact(chatId).pipe(startWith(undefined)),
        isBlocked: this.isBlocked(chatId).pipe(startWith(false)),
        groupId: of(chatId.chatType === ChatType.GROUP ? chatId.groupId() : undefined),
        canDeleteGroup: this.canDeleteGroup(chatId).pipe(startWith(false)),
        leavableEventId: this.leavableEventId(chatId).pipe(startWith(undefined)),
      }),
    ),
  );

  handle(event: ChatSettingsEvent): void | Promise<void> {
    log.debug('chat settings:', event.type, `${this.params.value.chatId}`);
    switch (event.type) {
      case 'COPY_EMAIL':
        return this.clipboard.copyEmail(event.email);
      case 'MARK_SILENT':
        return this.actions.markSilent(this.params.value.chatId, event.isSilent);
      case 'ADD_CONTACT':
        return this.actions.addContact(event.contact);
      case 'RENAME_CONTACT':
        return this.rename(event.contact);
      case 'MARK_FAVORITE':
        return this.actions.markFavorite(event.accountId, event.isFavorite);
      case 'DELETE_CONTACT':
        return this.actions.deleteContact(event.accountId);
      case 'BLOCK_CONTACT':
        return this.spam.blockByAccountId(event.accountId, false);
      case 'MARK_SPAM':
        return this.spam.blockByAccountId(event.accountId, true);
      case 'LEAVE_GROUP':
        return this.leaving.leaveGroup(event.groupId);
      case 'DELETE_GROUP':
        return this.leaving.deleteGroup(event.groupId);
      case 'LEAVE_MEETING':
        return this.meetingLeaving.leaveMeeting(event.eventId);
    }
  }

  private async rename(contact: ContactModel): Promise<void> {
    const code = await loadPressed(() => import('./rename-contact-dialog.component'));
    if (code) this.dialogs.open(code.RenameContactDialogComponent, { size: 'small', data: contact });
  }

  /** The other account; undefined also in the user's own notes. */
  private remoteId(chatId: ChatId): string | undefined {
    const accountId = chatId.chatType === ChatType.PAIR ? chatId.remoteId(this.accountId) : undefined;
    return accountId === this.accountId ? undefined : accountId;
  }

  private contact(chatId: ChatId): Observable<ContactModel | undefined> {
    const accountId = this.remoteId(chatId);
    if (!accountId) return of(undefined);
    return this.contacts.contactModel(accountId, true).pipe(map((contact) => (contact?.isNormal() ? contact : undefined)));
  }

  private canDeleteGroup(chatId: ChatId): Observable<boolean> {
    if (chatId.chatType !== ChatType.GROUP) return of(false);
    return this.groups
      .groupModel(chatId.groupId(), true)
      .pipe(map((group) => !!group && !group.isLocked && group.admins.includes(this.accountId)));
  }

  private leavableEventId(chatId: ChatId): Observable<string | undefined> {
    if (chatId.chatType !== ChatType.EVENT) return of(undefined);
    const isLeavable = (event: EventModel | undefined) =>
      event?.isNormal() && canLeave(event, this.accountId) && event.rsvp.has(this.accountId);
    return this.events.eventModel(chatId.eventId(), true).pipe(map((event) => (isLeavable(event) ? event?.eventId : undefined)));
  }

  private isBlocked(chatId: ChatId): Observable<boolean> {
    const accountId = this.remoteId(chatId);
    return accountId ? this.blocks.isAnyBlocked([{ accountId }]).pipe(map((isBlocked) => isBlocked === true)) : of(false);
  }
}
