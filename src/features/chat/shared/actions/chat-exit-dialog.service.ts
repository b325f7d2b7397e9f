import { inject, Injectable } from '@angular/core';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import type { GenericDialogSubmitButton } from '@ui-kit/dialogs/generic-dialog.component';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { firstValueFrom } from 'rxjs';

export interface ChatExit extends Required<Pick<GenericDialogSubmitButton, 'label' | 'run'>> {
  readonly title: string;
  readonly text: string;
  /** Says what has been done. */
  readonly notice: string;
}

/**
 * Asks the user before an action after which a chat is of no more use, such as leaving a group. The question stays open until the
 * backend has agreed, and shows a refusal; then the list of chats opens.
 */
@Injectable({ providedIn: 'root' })
export class ChatExitDialogService {
  private readonly dialogs = inject(GenericDialogService);
  private readonly inbox = inject(InboxLibRouteService);
  private readonly toasts = inject(ToastService);

  async open({ title, text, label, run, notice }: ChatExit): Promise<void> {
    const dialog = this.dialogs.open({
      title,
      text,
      clickOutsideToClose: true,
      cancelButton: { label: $localize`:@@common_lib.dialog_actions.cancel:Cancel`, action: false },
      submitButton: { label, kind: 'danger', run, action: true },
    });
    if (!(await firstValueFrom(dialog))) return;
    await this.inbox.gotoList();
    void this.toasts.simple(notice);
  }
}
