import type { PeriodJson } from '../../../src/core/time/period.api';
import { EventType } from '../../../src/repositories/organization/event-type';
import type { Caller } from '../../server/protocol';
import { checkSlot, isAtBooth } from '../slots/free-slots';
import type { Meeting } from './meetings.data';
import { profileIdOf } from '../../records/event-access';

type Booked = Pick<Meeting, 'orgId' | 'eventType' | 'orgVendorId' | 'creator' | 'rsvp'> & Partial<Pick<Meeting, 'eventId'>>;

/**
 * The time and the place of a meeting that is booked in an event, where it takes a slot. Refuses what is no longer free. To be called in the
 * same turn in which the meeting is saved.
 */
export function bookedAt(caller: Caller, meeting: Booked, period: PeriodJson, spotId?: string | null): Partial<Meeting> {
  const { eventId: exceptEventId, orgId, orgVendorId: vendorId, creator, rsvp } = meeting;
  if (!orgId) return { period };
  const eventType = EventType.fromJson(meeting.eventType);
  const slot = { orgId, eventType, vendorId, exceptEventId, profileIds: [profileIdOf(creator)] };
  const profileIds = isAtBooth(slot) ? slot.profileIds : Object.keys(rsvp).map(profileIdOf);
  return { period, orgSpotId: checkSlot(caller, { ...slot, profileIds, period, spotId }) };
}
