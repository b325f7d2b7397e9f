import { inject, Injectable } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { EventService } from '@repositories/event/event.service';
import { isAskedToMove } from '@repositories/event/meeting-status';
import { MeetingReply } from '@repositories/event/read-meeting';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { firstValueFrom } from 'rxjs';
import { meetingRefusal } from './meeting-people';

/** Sends the user's answer to an invitation. */
@Injectable({ providedIn: 'root' })
export class InvitationReplyService {
  private readonly events = inject(EventService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly login = inject(LoginService);
  private readonly dialogs = inject(GenericDialogService);

  /** Shows a refusal, and returns whether it worked. Asks whoever declines another time, and so the whole meeting. */
  async reply(eventId: string, reply: MeetingReply): Promise<boolean> {
    if (reply === MeetingReply.NO) {
      const event = await firstValueFrom(this.events.eventModel(eventId, true));
      if (event?.isNormal() && isAskedToMove(event, this.login.accountId())) return this.askToDecline(eventId);
    }
    return this.errors.follow(this.events.rsvp(eventId, reply));
  }

  private async askToDecline(eventId: string): Promise<boolean> {
    const answer = this.dialogs.open({
      title: $localize`:@@agenda_lib.detail.cancel.title:Cancel the meeting?`,
      text: $localize`:@@agenda_lib.detail.decline_proposal.text:If you decline the new time, you do not meet at the earlier one either.`,
      cancelButton: { label: $localize`:@@agenda_lib.detail.cancel.keep:Keep it`, action: false },
      submitButton: {
        label: $localize`:@@agenda_lib.detail.action.decline:Decline`,
        kind: 'danger',
        run: () => this.events.rsvp(eventId, MeetingReply.NO),
        refused: meetingRefusal,
        action: true,
      },
    });
    return (await firstValueFrom(answer, { defaultValue: undefined })) === true;
  }
}
