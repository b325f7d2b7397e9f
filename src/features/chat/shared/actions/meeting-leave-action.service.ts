import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { canPeopleChange } from '@features/agenda/shared/meeting-people';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { firstValueFrom } from 'rxjs';
import { type ChatExit, ChatExitDialogService } from './chat-exit-dialog.service';

@Injectable({ providedIn: 'root' })
export class MeetingLeaveActionService {
  private readonly events = inject(EventService);
  private readonly exits = inject(ChatExitDialogService);
  private readonly dialogs = inject(GenericDialogService);

  /** Takes the user out of a meeting, after asking. The last organiser appoints another one first, or nobody could cancel it any more. */
  async leaveMeeting(eventId: string, next?: ChatExit['next']): Promise<void> {
    const event = await firstValueFrom(this.events.eventModel(eventId, false));
    if (event?.isNormal() && isNeeded(event)) {
      this.dialogs.open({
        title: $localize`:@@agenda_lib.leave.last.title:You are the only organizer`,
        text: $localize`:@@agenda_lib.leave.last.text:Without you, nobody could change or cancel the meeting. On its page, choose a participant and “Make organizer”. Then you can leave.`,
        submitButton: { label: $localize`:@@confirmation_dialog.ok:OK` },
      });
      return;
    }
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

/** Nobody else organises the meeting, but others could. */
function isNeeded(event: EventModel): boolean {
  return event.iAmAdmin && event.admins.length < 2 && event.rsvp.size > 1 && canPeopleChange(event);
}
