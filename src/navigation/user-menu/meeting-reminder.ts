import { EventState } from '@repositories/event/event-fields';
import type { EventModel } from '@repositories/event/event.service';
import { Reply } from '@repositories/event/meeting-fields';

const isOver: readonly EventState[] = [EventState.OVERDUE, EventState.PAST, EventState.CANCELED];

/** The label for the response that a meeting needs from the user; undefined if none is needed. */
export function meetingReminder({ rsvp, eventState, isTimePoll, counterProposal }: EventModel, accountId: string): string | undefined {
  if (rsvp.get(accountId) !== Reply.NONE || isOver.includes(eventState)) return undefined;
  if (isTimePoll) return $localize`:@@header.profile_menu_reminder.answer_meeting_poll:Answer meeting poll`;
  return counterProposal
    ? $localize`:@@header.profile_menu_reminder.confirm_rescheduling:Confirm rescheduling`
    : $localize`:@@header.profile_menu_reminder.answer_invitation:Answer invitation`;
}
