/*
 * Turns the state of a meeting into a badge by asking in turn whether it is over without staff,
 * whether it is confirmed and whether it has staff.
 */
import type { EventStatusBadgeView } from '@features/agenda/shared/status-badge';
import type { EventModel } from '@repositories/event/event.service';
import { EventType } from '@repositories/organization/event-type';
import { isBoothMeetingConfirmed, isOverWithoutStaff, staffOf } from '../booth-meeting';

/** How a booth meeting stands for the exhibitor's admins, and what they are asked to do. Nothing, once it is over without having had staff. */
export function meetingBadge(
  event: Pick<EventModel, 'eventType' | 'eventState' | 'admins' | 'creator' | 'iAmCreator' | 'rsvp'>,
): EventStatusBadgeView | undefined {
  // Has to come first, so that nobody is asked to confirm or staff a meeting that has passed.
  if (isOverWithoutStaff(event)) return undefined;
  if (!isBoothMeetingConfirmed(event)) {
    // Whoever booked the meeting waits for the other side, so they get a message and no request.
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
  // Message and request can stand together: a confirmed meeting without staff reads "Meeting
  // accepted" and "+ assign staff members", still in the success tone.
  const request = staffOf(event) ? undefined : $localize`:@@edit_event_booth_lib.table.slot_cell.message:+ assign staff members`;
  return { message, request, tone: 'success' };
}
