import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import type { GenericDialogSubmitButton } from '@ui-kit/dialogs/generic-dialog.component';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { firstValueFrom } from 'rxjs';
import { ChatWindowService } from '../windows/chat-window.service';

export interface ChatExit extends Required<Pick<GenericDialogSubmitButton, 'label' | 'run'>>, Pick<GenericDialogSubmitButton, 'refused'> {
  readonly chatId: ChatId;
  readonly title: string;
  readonly text: string;
  /** Says what has been done. */
  readonly notice: string;
  /** Leads to another place than the list of chats. */
  readonly next?: () => unknown;
}

/**
 * Asks the user before an action after which a chat is of no more use, such as leaving a group. The question stays open until the
 * backend has agreed, and shows a refusal; then the chat's window closes, and the list of chats or another place opens.
 */
@Injectable({ providedIn: 'root' })
export class ChatExitDialogService {
  private readonly dialogs = inject(GenericDialogService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly windows = inject(ChatWindowService);
  private readonly toasts = inject(ToastService);

  async open({ chatId, title, text, label, run, refused, notice, next }: ChatExit): Promise<void> {
    const dialog = this.dialogs.open({
      title,
      text,
      clickOutsideToClose: true,
      cancelButton: { label: $localize`:@@common_lib.dialog_actions.cancel:Cancel`, action: false },
      submitButton: { label, kind: 'danger', run, refused, action: true },
    });
    if (!(await firstValueFrom(dialog))) return;
    await this.windows.close(chatId);
    await (next ? next() : this.inbox.gotoList());
    void this.toasts.simple(notice);
  }
}
