import type { Period } from '@core/time/period.api';
import { EventState } from '@repositories/event/event-readers';
import type { EventModel } from '@repositories/event/event.service';
import { bookingStatus } from '@repositories/event/meeting-status';
import { MeetingReply } from '@repositories/event/read-meeting';
import { EventType } from '@repositories/organization/event-type';
import type { MeetingSlotConfig } from '@repositories/organization/meeting-slot-config';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorModel } from '@repositories/vendor/vendor.service';

/** Whether the exhibitor has agreed to a meeting that was booked with it. */
export function isBoothMeetingConfirmed({ eventState }: Pick<EventModel, 'eventState'>): boolean {
  return bookingStatus(eventState) !== 'UNCONFIRMED';
}

/** Whether the user answers a booking for the exhibitor. Organisers can do so too. */
export function isExhibitorSide(
  { creator }: Pick<EventModel, 'creator'>,
  accountId: string | undefined,
  vendor: VendorModel | undefined,
  organization?: OrganizationModel,
): boolean {
  return creator !== accountId && (!!vendor?.iAmAdmin || !!organization?.iAmAdmin);
}

/** The account id of whoever receives the visitor; undefined until somebody is assigned, and once they have declined. */
export function staffOf({ admins, creator, rsvp }: Pick<EventModel, 'admins' | 'creator' | 'rsvp'>): string | undefined {
  return admins.find((accountId) => accountId !== creator && rsvp.get(accountId) !== MeetingReply.NO);
}

/** Over, and nobody was there to receive the visitor. Whether the exhibitor had agreed to it is no longer known. */
export function isOverWithoutStaff(event: Pick<EventModel, 'eventState' | 'admins' | 'creator' | 'rsvp'>): boolean {
  return event.eventState === EventState.PAST && !staffOf(event);
}

type MeetingTimes = Pick<EventModel, 'period' | 'periodCollection'>;

/** The time of a meeting, or the first one that was proposed. */
export function meetingPeriod({ period, periodCollection }: MeetingTimes): Period | undefined {
  return period ?? periodCollection.periods[0];
}

export function isAtSameTime(...meetings: readonly [MeetingTimes, MeetingTimes]): boolean {
  const [a, b] = meetings.map(meetingPeriod);
  return !!a && !!b && a.start < b.end && b.start < a.end;
}

/** The event's rules for one kind of meeting. */
export function configOf({ eventBoothConfig, eventPhoneBoothConfig }: OrganizationModel, eventType: EventType): MeetingSlotConfig {
  return eventType === EventType.PHONE_BOOTH ? eventPhoneBoothConfig : eventBoothConfig;
}
