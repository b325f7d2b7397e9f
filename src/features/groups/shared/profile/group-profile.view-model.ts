import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { known } from '@core/store/absence';
import { searchWords } from '@core/values/search-text';
import { SavedAtOnce } from '@core/view-model/saved-at-once';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { CreateGroupLibRouteService } from '@navigation/screens/create-group-lib-route.service';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { ChatService } from '@repositories/chat/chat.service';
import { contactEntry } from '@repositories/contact/address-book-entry';
import { type ContactModel, ContactService } from '@repositories/contact/contact.service';
import type { MembershipChange } from '@repositories/contact/membership';
import { GroupService } from '@repositories/group/group.service';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import type { UploadedFile } from '@ui-kit/file-upload/form-control.component';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, concatMap, map, type Observable, of, scan, switchMap } from 'rxjs';
import { groupRefusal } from '../group-refusal';

export interface GroupMemberView {
  readonly contact: ContactModel;
  readonly isAdmin: boolean;
  /** What the user can do about the member. */
  readonly actions: readonly ActionSheetAction<GroupProfileEvent>[];
}

export interface GroupProfileView {
  readonly name: string;
  readonly description: string;
  readonly photo?: string;
  /** The user may change the group. */
  readonly canChange: boolean;
  /** Undefined while the members are not known. */
  readonly memberCount?: number;
  /** Those that match the filter, the administrators first. */
  readonly members: readonly GroupMemberView[];
  /** What the user filters the members by. */
  readonly words: readonly string[];
  /** A change is on its way. */
  readonly inProgress: boolean;
}

export type GroupProfileEvent =
  | { readonly type: 'OPEN_CHAT' | 'EDIT' | 'ADD_MEMBERS' }
  | { readonly type: 'FILTER'; readonly text: string }
  | {
      readonly type: 'MEMBER_PROFILE' | 'MEMBER_CHAT' | 'ADD_ADMIN' | 'REMOVE_ADMIN' | 'REMOVE_MEMBER';
      readonly contact: ContactModel;
    };

/** A group, its members, and what the user may do about them. */
@Injectable()
export class GroupProfileViewModel {
  private readonly accountId = inject(LoginService).accountId() ?? '';
  private readonly groups = inject(GroupService);
  private readonly chats = inject(ChatService);
  private readonly contacts = inject(ContactService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly editor = inject(CreateGroupLibRouteService);
  private readonly windows = inject(ChatWindowService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly errors = inject(ErrorNotificationService);

  private readonly state = new ViewState({ filter: '' });
  private readonly toasts = inject(ToastService);

  readonly photo = new SavedAtOnce<UploadedFile>(
    ({ id }) => this.groups.update(this.params.value.chatId.groupId(), id ? { photo: id } : { deletePhoto: true }),
    { done: () => void this.toasts.simple($localize`:@@settings_lib.saved:Saved`), refused: formRefusal(groupRefusal) },
  );
  readonly params = new WidgetParams<{ readonly chatId: ChatId }>();
  readonly view: Observable<GroupProfileView> = this.params.select('chatId').pipe(
    switchMap((chatId) =>
      combineLatest([
        this.groups.groupModel(chatId.groupId(), true).pipe(concatMap((group) => (group && !group.isSpecialNetwork() ? [group] : []))),
        this.members(chatId),
        this.groups.inProgress(''),
        this.state,
      ]),
    ),
    map(([group, contacts, changing, { filter }]) => {
      const { groupId, name, description, photo, admins, isLocked } = group;
      const canChange = admins.includes(this.accountId) && !isLocked;
      const words = searchWords(filter);
      const members = contacts?.map((contact) => {
        const isAdmin = admins.includes(contact.accountId);
        return { contact, isAdmin, actions: this.actionsFor(contact, isAdmin, canChange, admins.length > 1) };
      });
      return {
        ...{ name, description, photo, canChange, words },
        memberCount: members?.length,
        members: [true, false].flatMap(
          (isAdmin) => members?.filter((it) => it.isAdmin === isAdmin && words.every((word) => it.contact.searchStr.includes(word))) ?? [],
        ),
        inProgress: changing.includes(groupId),
      };
    }),
  );

  handle(event: GroupProfileEvent): void {
    const { chatId } = this.params.value;
    const groupId = chatId.groupId();
    switch (event.type) {
      case 'OPEN_CHAT':
        return void this.inbox.gotoChat(chatId);
      case 'EDIT':
        return void this.inbox.gotoMobileEditGroup(groupId);
      case 'ADD_MEMBERS':
        return void this.editor.gotoEditList(groupId);
      case 'FILTER':
        return this.state.update({ filter: event.text });
      case 'MEMBER_PROFILE':
        return void this.inbox.gotoProfile(this.chatWith(event.contact));
      case 'MEMBER_CHAT':
        return void this.windows.open(this.chatWith(event.contact), false);
      case 'ADD_ADMIN':
        return this.change({ addAdmins: [contactEntry(event.contact).json] });
      case 'REMOVE_ADMIN':
        return this.change({ removeAdmins: [event.contact.accountId] });
      case 'REMOVE_MEMBER':
        return this.removeMember(event.contact);
    }
  }

  /** Undefined until they are known; those who were there before stay while others are read. */
  private members(chatId: ChatId): Observable<readonly ContactModel[] | undefined> {
    return this.chats.chatModel(chatId, true).pipe(
      map(known),
      switchMap((chat) => (chat ? this.contacts.contactModelArray(chat.members, true) : of(undefined))),
      map((contacts) => (contacts?.every(known) ? contacts.flatMap((it) => (it?.isNormal() ? it : [])) : undefined)),
      scan<readonly ContactModel[] | undefined>((before, now) => now ?? before),
    );
  }

  private actionsFor(
    contact: ContactModel,
    isAdmin: boolean,
    canChange: boolean,
    hasOtherAdmins: boolean,
  ): readonly ActionSheetAction<GroupProfileEvent>[] {
    const actions: ActionSheetAction<GroupProfileEvent>[] = [];
    if (contact.accountId !== this.accountId)
      actions.push(
        { label: $localize`:@@profile:Profile`, icon: 'kiv-contact', event: { type: 'MEMBER_PROFILE', contact } },
        { label: $localize`:@@group_lib.member.chat:Chat`, icon: 'kiv-chat-cloud', event: { type: 'MEMBER_CHAT', contact } },
      );
    if (canChange && isAdmin && hasOtherAdmins)
      actions.push({
        label: $localize`:@@group_lib.member.remove_admin:Remove as administrator`,
        icon: 'kiv-remove-circle',
        event: { type: 'REMOVE_ADMIN', contact },
      });
    if (canChange && !isAdmin)
      actions.push(
        {
          label: $localize`:@@group_lib.member.add_admin:Make administrator`,
          icon: 'kiv-preferences-security',
          event: { type: 'ADD_ADMIN', contact },
        },
        {
          label: $localize`:@@group_lib.member.remove:Remove from group`,
          icon: 'kiv-contact-remove',
          event: { type: 'REMOVE_MEMBER', contact },
          isDestructive: true,
        },
      );
    return actions;
  }

  private chatWith({ accountId }: ContactModel): ChatId {
    return ChatId.fromPairId(accountId, this.accountId);
  }

  private change(change: MembershipChange): void {
    void this.errors.follow(this.groups.changeMembership(this.params.value.chatId.groupId(), change), groupRefusal);
  }

  private removeMember({ accountId, nameOrEmail }: ContactModel): void {
    const groupId = this.params.value.chatId.groupId();
    this.dialogs
      .open({
        title: $localize`:@@group_lib.member.remove.title:Remove ${nameOrEmail}:name: from the group?`,
        text: $localize`:@@group_lib.member.remove.stays_invited:The other members will see this. You can add the person again at any time. They stay in the meetings to which they are invited, and in the chats of these meetings.`,
        clickOutsideToClose: true,
        cancelButton: { label: $localize`:@@common_lib.dialog_actions.cancel:Cancel` },
        submitButton: {
          label: $localize`:@@group_lib.member.remove:Remove from group`,
          kind: 'danger',
          run: () => this.groups.changeMembership(groupId, { removeMembers: [accountId] }),
          refused: groupRefusal,
        },
      })
      .subscribe();
  }
}
