import type { BallotModel } from '@repositories/ballot/period-ballot.service';
import type { EventModel } from '@repositories/event/event.service';
import { meetingStatus } from '@repositories/event/meeting-status';

/** The label for the response that a meeting needs from the user; undefined if none is needed. */
export function meetingReminder(event: EventModel, accountId: string, now: Date, ballot?: BallotModel): string | undefined {
  switch (meetingStatus(event, accountId, now, ballot)) {
    case 'VOTE':
      return $localize`:@@header.profile_menu_reminder.answer_meeting_poll:Answer meeting poll`;
    case 'ASKED':
      return event.counterProposal || event.creator === accountId
        ? $localize`:@@header.profile_menu_reminder.confirm_rescheduling:Confirm rescheduling`
        : $localize`:@@header.profile_menu_reminder.answer_invitation:Answer invitation`;
    default:
      return undefined;
  }
}
