import type { PeriodJson } from '../../../src/core/time/period.api';
import { EventType } from '../../../src/repositories/organization/event-type';
import type { Caller } from '../../server/protocol';
import { checkSlot, isAtBooth, isFree } from '../slots/free-slots';
import { refuseWith } from '../../records/refuse-with';
import { systemTexts as texts } from '../../world/words';
import type { Meeting } from './meetings.data';
import { fullName } from '../people/people.data';
import { recordIn } from '../../records/entities';
import { memberId, profileIdOf } from '../../records/event-access';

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
  const orgSpotId = checkSlot(caller, { ...slot, profileIds, period, spotId });
  if (isAtBooth(slot)) checkStaff(caller, meeting, period);
  return { period, orgSpotId };
}

/** Refuses a time at which whoever receives the visitor for the exhibitor has something else. */
export function checkStaff(caller: Caller, { orgId, eventId, creator, rsvp }: Booked, period: PeriodJson): void {
  const { world } = caller;
  const busy = Object.keys(rsvp).find((id) => id !== creator && rsvp[id] !== 'NO' && !isFree(world, [profileIdOf(id)], period, eventId));
  if (!busy) return;
  const name = fullName(recordIn(world.person, orgId, memberId(orgId, busy)));
  throw refuseWith(
    caller,
    texts(
      `${name} has something else then.`,
      `${name} hat dann etwas anderes vor.`,
      `${name} a autre chose à ce moment-là.`,
      `${name} tiene otra cosa a esa hora.`,
      `${name} tem outro compromisso a essa hora.`,
    ),
    'CONFLICT',
  );
}
