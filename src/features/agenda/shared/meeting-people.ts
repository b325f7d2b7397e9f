import { type Refusal, refusalWords } from '@core/requests/refusal';
import { EventState } from '@repositories/event/event-readers';
import type { EventModel } from '@repositories/event/event.service';
import { isBooth } from '@repositories/event/meeting-status';
import { EventPermission } from '@repositories/event/read-meeting';
import { EventType } from '@repositories/organization/event-type';

/** Whether people can join or be taken out. Who has booked a time with whom stays as it is. */
export function canPeopleChange({ eventType, eventState }: Pick<EventModel, 'eventType' | 'eventState'>): boolean {
  const isArranged = eventType === EventType.GENERIC || eventType === EventType.VIDEOCALL;
  return isArranged && eventState !== EventState.CANCELED && eventState !== EventState.PAST;
}

export function canInvite(
  event: Pick<EventModel, 'eventType' | 'eventState' | 'iAmAdmin' | 'permission' | 'rsvp'>,
  accountId = '',
): boolean {
  const isOpen = event.permission === EventPermission.OPEN && event.rsvp.has(accountId);
  return canPeopleChange(event) && (event.iAmAdmin || isOpen);
}

/** Who has created a meeting can leave it once somebody else organises it. That with an exhibitor would end without its visitor, who can cancel it. */
export function canLeave(event: Pick<EventModel, 'creator' | 'admins' | 'eventType'>, accountId?: string): boolean {
  return event.creator !== accountId || (!isBooth(event) && event.admins.some((id) => id !== accountId));
}

export const notOrganiser = $localize`:@@agenda_lib.refused.not_admin:Only administrators can change the event.`;

/** Why a meeting could not be changed, in words. */
export function meetingRefusal(refusal: Refusal): string {
  return refusal.reason?.endsWith('.NOT_PERMITTED') ? notOrganiser : refusalWords(refusal);
}
