import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { groupDeletion, groupRefusal } from '@features/groups/shared/group-refusal';
import { ChatService } from '@repositories/chat/chat.service';
import { GroupService } from '@repositories/group/group.service';
import { firstValueFrom } from 'rxjs';
import { ChatExitDialogService } from './chat-exit-dialog.service';

@Injectable({ providedIn: 'root' })
export class GroupLeaveActionService {
  private readonly chats = inject(ChatService);
  private readonly groups = inject(GroupService);
  private readonly login = inject(LoginService);
  private readonly exits = inject(ChatExitDialogService);

  /** Takes the user out of a group, after asking. */
  async leaveGroup(groupId: string): Promise<void> {
    const chatId = ChatId.fromGroupId(groupId);
    const [chat, group] = await Promise.all([
      firstValueFrom(this.chats.chatModel(chatId, false)),
      firstValueFrom(this.groups.groupModel(groupId, false)),
    ]);
    const isLast = !!chat?.isNormal() && chat.members.length === 1;
    const isOnlyAdmin = !!group && !group.isLocked && group.admins.length === 1 && group.admins[0] === this.login.accountId();
    return this.exits.open({
      chatId,
      title: $localize`:@@inbox_lib.chat_settings.leave_group.title:Leave the group?`,
      text: isLast
        ? $localize`:@@inbox_lib.chat_settings.leave_group.last:You are the last member. Nobody can bring you back, and the messages are lost.`
        : isOnlyAdmin
          ? $localize`:@@inbox_lib.chat_settings.leave_group.only_admin_invited:The group stays, but has no other administrator. To choose who follows you, make somebody else administrator first. You will get no more messages from the group, and you cannot come back by yourself. You stay in the meetings to which you are invited, and in their chats.`
          : $localize`:@@inbox_lib.chat_settings.leave_group.stays_invited:You will get no more messages from the group, and you cannot come back by yourself. You stay in the meetings to which you are invited, and in their chats.`,
      label: $localize`:@@inbox_lib.chat_settings.leave_group.submit:Leave group`,
      run: () => this.groups.leave(groupId),
      notice: $localize`:@@inbox_lib.chat_settings.leave_group.done:You have left the group`,
    });
  }

  /** Deletes a group for all its members, after asking. */
  deleteGroup(groupId: string): Promise<void> {
    return this.exits.open({
      chatId: ChatId.fromGroupId(groupId),
      ...groupDeletion,
      label: $localize`:@@inbox_lib.chat_settings.delete_group:Delete group`,
      run: () => this.groups.remove(groupId),
      refused: groupRefusal,
      notice: $localize`:@@group_lib.delete.done:Group deleted`,
    });
  }
}
