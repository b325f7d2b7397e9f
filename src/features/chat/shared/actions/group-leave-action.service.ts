import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { GroupService } from '@repositories/group/group.service';
import { ChatExitDialogService } from './chat-exit-dialog.service';

@Injectable({ providedIn: 'root' })
export class GroupLeaveActionService {
  private readonly groups = inject(GroupService);
  private readonly exits = inject(ChatExitDialogService);

  /** Takes the user out of a group, after asking. */
  leaveGroup(groupId: string): Promise<void> {
    return this.exits.open({
      chatId: ChatId.fromGroupId(groupId),
      title: $localize`:@@inbox_lib.chat_settings.leave_group.title:Leave the group?`,
      text: $localize`:@@inbox_lib.chat_settings.leave_group.text:You will get no more messages, and only a member can bring you back.`,
      label: $localize`:@@inbox_lib.chat_settings.leave_group.submit:Leave group`,
      run: () => this.groups.leave(groupId),
      notice: $localize`:@@inbox_lib.chat_settings.leave_group.done:You have left the group`,
    });
  }
}
