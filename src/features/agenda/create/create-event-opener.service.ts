import { inject, Injectable } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { ChatId } from '@core/ids/chat-id';
import type { ScreenDialog } from '@navigation/screens/screen';
import { EventType } from '@repositories/organization/event-type';
import { CreateEventDialogComponent } from './create-event-dialog.component';
import type { CreateEventParams } from './create-event.view-model';

@Injectable({ providedIn: 'root' })
export class CreateEventOpenerService implements ScreenDialog {
  private readonly dialogs = inject(MatDialog);

  open({ chatId = '', eventType }: { readonly chatId?: string; readonly eventType?: string }): void {
    this.dialogs.open(CreateEventDialogComponent, {
      width: '800px',
      maxWidth: '90vw',
      maxHeight: '90vh',
      disableClose: true, // a click outside would lose what was typed
      data: {
        chatId: ChatId.parse(chatId),
        eventType: EventType.fromJsonOr(eventType, undefined),
        isResumed: true,
      } satisfies CreateEventParams,
    });
  }
}
