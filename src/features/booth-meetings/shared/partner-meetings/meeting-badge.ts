import type { EventStatusBadgeView } from '@features/agenda/shared/status-badge';
import { EventState } from '@repositories/event/event-fields';
import type { EventModel } from '@repositories/event/event.service';
import { EventType } from '@repositories/organization/event-type';

const unconfirmed: readonly EventState[] = [EventState.VOTING, EventState.VOTING_TWO, EventState.SCHEDULED_ONE, EventState.OVERDUE];

/** Whether the exhibitor has agreed to a meeting that was booked with it. */
export function isBoothMeetingConfirmed({ eventState }: Pick<EventModel, 'eventState'>): boolean {
  return !unconfirmed.includes(eventState);
}

/** The account id of whoever receives the visitor; undefined until somebody is assigned. */
export function staffOf({ admins, creator }: Pick<EventModel, 'admins' | 'creator'>): string | undefined {
  return admins.find((accountId) => accountId !== creator);
}

/** How a booth meeting stands for the exhibitor's admins, and what they are asked to do. Nothing, once it is over without having had staff. */
export function meetingBadge(
  event: Pick<EventModel, 'eventType' | 'eventState' | 'admins' | 'creator' | 'iAmCreator'>,
): EventStatusBadgeView | undefined {
  if (event.eventState === EventState.PAST && !staffOf(event)) return undefined;
  if (!isBoothMeetingConfirmed(event)) {
    if (event.iAmCreator) {
      const message = $localize`:@@vendor_visitor_lib.event_booth.single_meeting_card.waiting_for_confirmation:Waiting for confirmation`;
      return { message, tone: 'warning' };
    }
    return { request: $localize`:@@vendor_visitor_lib.event_booth.single_meeting_card.please_confirm:+ Please confirm!`, tone: 'warning' };
  }
  const message =
    event.eventType === EventType.BOOTH
      ? $localize`:@@vendor_visitor_lib.event_booth.single_meeting_card.meeting_accepted:Meeting accepted`
      : $localize`:@@vendor_visitor_lib.event_booth.single_meeting_card.video_call_accepted:Video call accepted`;
  const request = staffOf(event) ? undefined : $localize`:@@edit_event_booth_lib.table.slot_cell.message:+ assign staff members`;
  return { message, request, tone: 'success' };
}
