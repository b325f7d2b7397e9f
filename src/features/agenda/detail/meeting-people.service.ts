import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { completeOrLatest } from '@core/requests/complete-or-latest';
import { LoginService } from '@core/session/login.service';
import { MeetingLeaveActionService } from '@features/chat/shared/actions/meeting-leave-action.service';
import { CardIdService } from '@features/participants/shared/card-id.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { AgendaLibRouteService, agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { InboxLibRouteService, inboxScreens } from '@navigation/screens/inbox-lib-route.service';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import { EventService } from '@repositories/event/event.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { meetingRefusal } from '../shared/meeting-people';
import type { PeopleEvent } from './participants-view';

/** Opens who takes part in a meeting, and changes it. */
@Injectable({ providedIn: 'root' })
export class MeetingPeopleService {
  private readonly accountId = inject(LoginService).accountId() ?? '';
  private readonly events = inject(EventService);
  private readonly cardIds = inject(CardIdService);
  private readonly agendaRoutes = inject(AgendaLibRouteService);
  private readonly participantRoutes = inject(ParticipantLibRouteService);
  private readonly inboxRoutes = inject(InboxLibRouteService);
  private readonly leaving = inject(MeetingLeaveActionService);
  private readonly history = inject(HistoryRouteService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly errors = inject(ErrorNotificationService);

  handle(eventId: string, event: PeopleEvent): void {
    switch (event.type) {
      case 'PROFILE':
        return void this.openProfile(event.accountId);
      case 'INVITE':
        return void this.agendaRoutes.gotoInvite(eventId);
      case 'LEAVE':
        // Its chat, which may be the page before, is gone as well.
        return void this.leaving.leaveMeeting(eventId, () => this.history.finish(undefined, agendaScreens.detail, inboxScreens.chat));
      case 'CHANGE':
        return void this.errors.follow(this.events.changeMembership(eventId, event.change), meetingRefusal);
      case 'REMOVE':
        return this.askToRemove(eventId, event.contact);
    }
  }

  /** As a participant of the event that the user is in, or else outside of events. */
  private async openProfile(accountId: string): Promise<void> {
    const id = await completeOrLatest(this.cardIds.ofAccount(accountId), (it) => it !== undefined);
    if (typeof id === 'object') return this.participantRoutes.gotoDetail(id);
    return id ? this.inboxRoutes.gotoInboxInfoProfile(id) : this.inboxRoutes.gotoProfile(ChatId.fromPairId(this.accountId, accountId));
  }

  private askToRemove(eventId: string, { accountId, nameOrEmail }: ContactModel): void {
    this.dialogs.open({
      title: $localize`:@@agenda_lib.people.remove.title:Remove ${nameOrEmail}:name: from the meeting?`,
      text: $localize`:@@agenda_lib.people.remove.text:The meeting disappears from this person's calendar. You can add the person again at any time.`,
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: {
        label: $localize`:@@agenda_lib.people.remove:Remove from the meeting`,
        kind: 'danger',
        run: () => this.events.changeMembership(eventId, { removeMembers: [accountId] }),
        refused: meetingRefusal,
      },
    });
  }
}
