import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { WidgetParams } from '@core/view-model/widget-params';
import { type Observable, switchMap } from 'rxjs';
import { ChatActionService } from '../actions/chat-action.service';
import { ChatSpamActionService } from '../actions/chat-spam-action.service';
import { GroupLeaveActionService } from '../actions/group-leave-action.service';
import { ChatSpamBlockerService, type Strangers } from './chat-spam-blocker.service';

type Person = Exclude<Strangers, { readonly type: 'MEMBERS' }>;

export type SpamNoticeEvent =
  | { readonly type: 'ADD'; readonly strangers: Strangers }
  | { readonly type: 'BLOCK' | 'REPORT_SPAM'; readonly person: Person }
  | { readonly type: 'LEAVE_GROUP'; readonly groupId: string };

@Injectable()
export class SpamNoticeViewModel {
  private readonly blocker = inject(ChatSpamBlockerService);
  private readonly actions = inject(ChatActionService);
  private readonly spam = inject(ChatSpamActionService);
  private readonly groups = inject(GroupLeaveActionService);

  readonly params = new WidgetParams<{ readonly chatId: ChatId }>();
  readonly view: Observable<Strangers | undefined> = this.params
    .select('chatId')
    .pipe(switchMap((chatId) => this.blocker.spamBlocker(chatId)));

  handle(event: SpamNoticeEvent): Promise<void> {
    switch (event.type) {
      case 'ADD':
        return this.add(event.strangers);
      case 'BLOCK':
        return this.block(event.person, false);
      case 'REPORT_SPAM':
        return this.block(event.person, true);
      case 'LEAVE_GROUP':
        return this.groups.leaveGroup(event.groupId);
    }
  }

  private add(strangers: Strangers): Promise<void> {
    if (strangers.type === 'PROFILE') return this.actions.addProfile(strangers.profileId);
    return this.actions.addContact(...(strangers.type === 'ACCOUNT' ? [strangers.contact] : strangers.contacts));
  }

  private block(person: Person, isSpam: boolean): Promise<void> {
    return person.type === 'PROFILE'
      ? this.spam.blockByProfileId(person.profileId, isSpam)
      : this.spam.blockByAccountId(person.contact.accountId, isSpam);
  }
}
