import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import type { ChatId } from '@core/ids/chat-id';
import type { ContactModel } from '@repositories/contact/contact.service';
import { SpamNoticeViewModel } from './spam-notice.view-model';

/** Says that a chat is with somebody whom the user does not know, and what can be done about it. Empty in all other chats. */
@Component({
  selector: 'kiv-chat-lib-spam-notice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  providers: [SpamNoticeViewModel],
  templateUrl: './spam-notice.component.html',
  styleUrl: './spam-notice.component.scss',
})
export class SpamNoticeComponent {
  readonly chatId = input.required<ChatId>();

  protected readonly viewModel = inject(SpamNoticeViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.bind(() => ({ chatId: this.chatId() }));
  }

  protected namesOf(contacts: readonly ContactModel[]): string {
    return contacts.map(({ nameOrEmail }) => nameOrEmail).join(', ');
  }
}
