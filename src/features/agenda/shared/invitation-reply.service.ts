import { inject, Injectable } from '@angular/core';
import { EventService } from '@repositories/event/event.service';
import type { MeetingReply } from '@repositories/event/read-meeting';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';

/** Sends the user's answer to an invitation. */
@Injectable({ providedIn: 'root' })
export class InvitationReplyService {
  private readonly events = inject(EventService);
  private readonly errors = inject(ErrorNotificationService);

  /** Shows a refusal, and returns whether it worked. */
  reply(eventId: string, reply: MeetingReply): Promise<boolean> {
    return this.errors.follow(this.events.rsvp(eventId, reply));
  }
}
