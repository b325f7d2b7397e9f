/*
 * Works out when people can meet, either two participants or a guest and an exhibitor. Both
 * handlers check access first, choose a length and a rule for what counts as declined, and leave
 * the search to `find`. There the candidate times pass through one filter after another: not yet
 * begun, attended by everyone, offered, free in the agendas and, for meetings at a spot, with a
 * spot left. Nothing is reserved on the way, so a time in the answer can be taken before it is
 * booked.
 */
import type { TimedPeriod } from '../../../src/core/time/period.api';
import { finderApi, type FoundSlotsJson } from '../../../src/repositories/finder/finder.api';
import { EventType, spotEventTypes } from '../../../src/repositories/organization/event-type';
import { recordIn } from '../../records/entities';
import { checkValue } from '../../records/requests';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { zoneOf } from '../accounts/own-account';
import { accountIdOf, findEvent, profileIdOf } from '../../records/event-access';
import { mayChooseAdmins, visibleExhibitor } from '../exhibitors/exhibitor-access';
import type { Meeting } from '../meetings/meetings.data';
import { findPerson } from '../people/people-access';
import { agendaOf } from './agenda';
import { attendAll, checkPairing, freeTimes, isAtSpot, isOffered, timesFor } from './free-slots';
import { slotConfig } from './rosters';
import { freeSpots, heldSpots, type Pairing } from './spots';

on(finderApi.pair, ['LOGIN'], ({ profileId, orgId, eventType, duration, dedicated, vipVendorId }, caller) => {
  checkValue(eventType, spotEventTypes);
  const { account, world } = caller;
  const pairing = { orgId, eventType, profileIds: [profileIdOf(account.id), profileId], vendorId: vipVendorId };
  checkPairing(caller, pairing);
  // Stays empty unless the meeting is to be at a spot that one side holds.
  const held = isAtSpot(pairing) && (dedicated || vipVendorId) ? heldSpots(world, pairing) : [];
  const spotIds = held.map(({ spotId }) => spotId);
  const offered = held.flatMap(({ owners = [] }) => owners.flatMap((it) => it.durations));
  const durations = offered.length ? [...new Set(offered)].sort((a, b) => a - b) : (findEvent(caller, orgId).durations ?? []);
  // The first length as listed, not the shortest: owners with [30, 15] give durations [15, 30] but
  // 30 as the usual one.
  const usual = offered[0] ?? durations[0] ?? 30;
  const chosen = duration && durations.includes(duration) ? duration : usual;
  const isDeclined = ({ rsvp }: Meeting) => rsvp[accountIdOf(profileId)] === 'NO';
  // An empty list would rule out every spot in `find`, so undefined is passed to lift the limit.
  return { ...find(caller, pairing, chosen, isDeclined, held.length ? spotIds : undefined), dedicated: spotIds, durations };
});

on(finderApi.booth, ['LOGIN'], ({ orgId, vendorId, isLocal, onBehalfOf }, caller) => {
  const exhibitor = visibleExhibitor(caller, orgId, vendorId);
  if (onBehalfOf && !mayChooseAdmins(caller, exhibitor)) return refuse('FORBIDDEN');
  const guest = findPerson(caller, orgId, onBehalfOf ?? profileIdOf(caller.account.id));
  const eventType = isLocal ? EventType.BOOTH : EventType.PHONE_BOOTH;
  const { duration } = slotConfig(caller.world, orgId, eventType);
  // A meeting that its creator cancelled does not count as declined.
  const isDeclined = ({ eventState, orgVendorId, creator, cancelledBy }: Meeting) =>
    orgVendorId === vendorId && eventState === 'CANCELED' && cancelledBy !== creator;
  return find(caller, { orgId, eventType, profileIds: [guest.profileId], vendorId }, duration, isDeclined);
});

/** With `spotIds`, only at these spots. What the others have planned shows in nothing but the times that are free. */
function find(
  { account, world }: Caller,
  pairing: Pairing,
  duration: number,
  isDeclined: (meeting: Meeting) => boolean,
  spotIds?: readonly string[],
): FoundSlotsJson {
  const { orgId, profileIds } = pairing;
  const times = timesFor(world, pairing, duration).filter(({ start }) => start.getTime() >= clock.now());
  // Kept apart from `available`, because both `blocking` and `emptyReason` need the times before
  // agendas and spots are considered.
  const ahead = times.filter((it) => attendAll(world, pairing, it));
  const hasSpot = (range: TimedPeriod) =>
    !isAtSpot(pairing) || freeSpots(world, pairing, range).some(({ spotId }) => spotIds?.includes(spotId) ?? true);
  // Reads the agendas once, ahead of the filter that asks for each time.
  const isFreeAt = freeTimes(world, profileIds);
  const available = ahead.filter((it) => isOffered(world, pairing, it) && isFreeAt(it.toJson()) && hasSpot(it));
  // Whoever books for somebody else does not see what that person has planned.
  const ownId = profileIdOf(account.id);
  const own = profileIds.includes(ownId) ? agendaOf(world, account.id) : [];
  // Compared with `ahead`, since a time that the user's own plans take is no longer in
  // `available`.
  const blocking = own.filter(({ range }) => ahead.some((it) => it.overlaps(range)));
  // Undefined when users look for a booth meeting of their own; `remote` is then left out.
  const partner = profileIds.find((id) => id !== ownId);
  return {
    available: available.map((it) => it.toJson()),
    blocking: blocking.map(({ eventId }) => eventId),
    declined: [...world.meeting.values()].filter((it) => account.id in it.rsvp && isDeclined(it)).map(({ eventId }) => eventId),
    duration,
    emptyReason: times.length && !ahead.length ? 'VISIT' : 'NONE',
    timezone: {
      org: recordIn(world.event, orgId, orgId).timezone!,
      own: zoneOf(account),
      ...(partner && { remote: zoneOf(world.account.get(accountIdOf(partner))) }),
    },
  };
}
