import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { BlockService } from '@repositories/block/block.service';
import { type ChatExit, ChatExitDialogService } from './chat-exit-dialog.service';

/** Blocks somebody after asking the user. */
@Injectable({ providedIn: 'root' })
export class ChatSpamActionService {
  private readonly login = inject(LoginService);
  private readonly blocks = inject(BlockService);
  private readonly exits = inject(ChatExitDialogService);

  /** With `isSpam`, the person is reported as a sender of spam as well. */
  blockByAccountId(accountId: string, isSpam: boolean): Promise<void> {
    return this.exits.open({
      ...question(isSpam),
      chatId: ChatId.fromPairId(this.login.accountId() ?? '', accountId),
      run: () => this.blocks.blockByAccountId(accountId, isSpam),
    });
  }

  /** `next` leads to another place than the list of chats. */
  blockByProfileId(profileId: string, isSpam: boolean, next?: () => unknown): Promise<void> {
    return this.exits.open({
      ...question(isSpam),
      next,
      chatId: ChatId.fromProfileId(this.login.profileId() ?? '', profileId),
      run: () => this.blocks.blockByProfileId(profileId, isSpam),
    });
  }
}

function question(isSpam: boolean): Pick<ChatExit, 'title' | 'text' | 'label' | 'notice'> {
  const notice = $localize`:@@chat_lib.spam.contact_blocked:Contact blocked`;
  return isSpam
    ? {
        notice,
        title: $localize`:@@chat_lib.spam.report.title:Report as spam?`,
        text: $localize`:@@chat_lib.spam.report.text:We will look into it. This person is also blocked and will no longer be able to write to you.`,
        label: $localize`:@@chat_lib.spam.report.submit:Report and block`,
      }
    : {
        notice,
        title: $localize`:@@chat_lib.spam.block.title:Block this person?`,
        text: $localize`:@@chat_lib.spam.block.text:This person will no longer be able to write to you.`,
        label: $localize`:@@chat_lib.spam.block.submit:Block`,
      };
}
