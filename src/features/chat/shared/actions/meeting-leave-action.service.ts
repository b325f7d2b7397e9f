import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { EventService } from '@repositories/event/event.service';
import { type ChatExit, ChatExitDialogService } from './chat-exit-dialog.service';

@Injectable({ providedIn: 'root' })
export class MeetingLeaveActionService {
  private readonly events = inject(EventService);
  private readonly exits = inject(ChatExitDialogService);

  /** Takes the user out of a meeting, after asking. */
  leaveMeeting(eventId: string, next?: ChatExit['next']): Promise<void> {
    return this.exits.open({
      chatId: ChatId.fromEventId(eventId),
      title: $localize`:@@agenda_lib.leave.title:Leave the meeting?`,
      text: $localize`:@@agenda_lib.leave.text:It disappears from your calendar, and only other participants can add you again.`,
      label: $localize`:@@agenda_lib.leave:Leave meeting`,
      run: () => this.events.leave(eventId),
      notice: $localize`:@@agenda_lib.leave.done:You left the event`,
      next,
    });
  }
}
