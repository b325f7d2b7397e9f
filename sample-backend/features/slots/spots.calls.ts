/*
 * Answers the spot calls of logged-in callers. Changes go through save or the remove handler,
 * which both demand an organiser, and spots are sent back through showSpot, which decides whether
 * their owners are visible. The remaining calls combine spots with other records: who holds a
 * spot, which meetings are scheduled, and where given people could meet. That last answer comes
 * from freeSpots, which does the matching.
 */
import { EventType, spotEventTypes } from '../../../src/repositories/organization/event-type';
import { spotApi, type SpotOwnerJson } from '../../../src/repositories/spot/spot.api';
import { newId, pageOf, readEach, recordIn, recordsIn } from '../../records/entities';
import { changed, only, present } from '../../records/present';
import { checkValue } from '../../records/requests';
import { type Caller, on, refuse } from '../../server/protocol';
import { checkOrganiser, mayEnter, profileIdOf, rightsOf } from '../../records/event-access';
import { administered } from '../exhibitors/exhibitor-access';
import { tellInChat } from '../meetings/meeting-chats';
import { tellByEmail } from '../meetings/meeting-mails';
import { bookingStateOf, stateOf, takesPlace } from '../meetings/meeting-state';
import { findPerson } from '../people/people-access';
import { rangeOf } from '../../records/period-range';
import { freeSpots, type Spot } from './spots';

/** Who holds a spot is for organisers. */
function showSpot(caller: Caller, spot: Spot, source: boolean): Spot {
  // With source false the owners are dropped before present runs. Whoever passes true must have
  // checked for an organiser first, as read and save do.
  return present(
    only(spot, (field) => source || field !== 'owners'),
    caller,
    source,
  );
}

/** Whoever leaves an event keeps their meetings there. */
function meetsAt({ account, world }: Caller, { orgId, spotId }: Spot): boolean {
  // Only the key in rsvp counts, so somebody who declined still passes.
  return recordsIn(world.meeting, orgId).some((it) => it.orgSpotId === spotId && account.id in it.rsvp);
}

on(spotApi.read, ['LOGIN'], ({ orgId, spotIdList, source }, caller) => ({
  spotById: readEach(spotIdList, (id) => {
    const spot = recordIn(caller.world.spot, orgId, id);
    // Must come before showSpot, which would otherwise include the owners.
    if (source) checkOrganiser(caller, orgId);
    if (!mayEnter(caller, orgId) && !meetsAt(caller, spot)) throw refuse('FORBIDDEN');
    return showSpot(caller, spot, source);
  }),
}));

on(spotApi.list, ['LOGIN'], ({ orgId, ...paging }, caller) => {
  if (!mayEnter(caller, orgId)) return refuse('FORBIDDEN');
  const { page, rest } = pageOf(recordsIn(caller.world.spot, orgId), paging);
  // Organisers get no owners here either; they have to read a spot with source for that.
  return { models: page.map((it) => showSpot(caller, it, false)), ...rest };
});

on(spotApi.create, ['LOGIN'], ({ orgId, ...fields }, caller) => {
  // The same id serves as id and spotId, and meetings point to it by orgSpotId. Priority 0 sorts
  // ahead of higher numbers in freeSpots, unless the fields bring another.
  const id = newId();
  return save(caller, { id, orgId, spotId: id, mtime: 0, priority: 0 }, fields);
});

on(spotApi.update, ['LOGIN'], ({ orgId, spotId, ...fields }, caller) => save(caller, recordIn(caller.world.spot, orgId, spotId), fields));

on(spotApi.remove, ['LOGIN'], ({ orgId, spotId }, caller) => {
  checkOrganiser(caller, orgId);
  const { account, backend, world } = caller;
  const spot = recordIn(world.spot, orgId, spotId);
  // Past meetings and those that do not take place need no message about the lost spot.
  const meetings = recordsIn(world.meeting, orgId).filter((it) => it.orgSpotId === spotId && takesPlace(it) && stateOf(it) !== 'PAST');
  for (const meeting of meetings) {
    tellInChat(backend, meeting, account.id, 'PAIR_EVENT_LOCATION_UNAVAIL');
    tellByEmail(backend, meeting, 'meetingWithoutSpot');
  }
  backend.remove('spot', spot);
  return {};
});

/**
 * Shared by create and update. Both take orgId out of the fields, so the check concerns the
 * organisation of the record that is saved.
 */
function save(caller: Caller, spot: Spot, fields: object) {
  checkOrganiser(caller, spot.orgId);
  const saved = changed(spot, fields);
  caller.backend.save('spot', saved);
  return { spot: showSpot(caller, saved, true) };
}

/** Exhibitors and participants see what they hold themselves. */
on(spotApi.owned, ['LOGIN'], ({ orgId, vendorId, profileId }, caller) => {
  // A vendorId takes precedence over a profileId. A call with neither fails the comparison with
  // the caller's own profile and so needs an organiser, who then gets the entries of all holders.
  if (vendorId) administered(caller, orgId, vendorId);
  else if (profileId !== profileIdOf(caller.account.id)) checkOrganiser(caller, orgId);
  const isOwn = ({ vendors, profiles }: SpotOwnerJson) =>
    vendorId ? vendors.includes(vendorId) : profileId ? profiles.includes(profileId) : true;
  const models = recordsIn(caller.world.spot, orgId).flatMap((spot) => {
    // Only matching entries are put back after showSpot has removed them all. If three exhibitors
    // take turns at a spot, a day each, the second sees its own day and not the other two.
    const owners = spot.owners?.filter(isOwn) ?? [];
    return owners.length ? { ...showSpot(caller, spot, false), owners } : [];
  });
  return { models };
});

on(spotApi.events, ['LOGIN'], ({ orgId, eventTypeList }, caller) => {
  checkOrganiser(caller, orgId);
  eventTypeList.forEach((it) => checkValue(it, spotEventTypes));
  const scheduled = recordsIn(caller.world.meeting, orgId).flatMap((meeting) => {
    const { eventType, orgSpotId, orgVendorId, period, place, rsvp } = meeting;
    // A meeting without a period cannot be placed in a schedule. Others are kept whatever their
    // state, which eventState reports.
    if (!period || !eventTypeList.some((it) => it === EventType.fromJson(eventType))) return [];
    // Serves as accounts and as the source of profiles, so both lists have the same order.
    const people = Object.keys(rsvp);
    // Whose spot was deleted, and who meet at a place of their own, have none.
    const isElsewhere = !!place && !caller.world.spot.has(orgSpotId ?? '');
    return {
      spotId: isElsewhere ? null : orgSpotId,
      eventType: EventType.fromJson(eventType),
      eventState: bookingStateOf(meeting),
      vendors: orgVendorId ? [orgVendorId] : [],
      time: rangeOf(period, 'UTC').toJson(),
      accounts: people,
      profiles: people.map(profileIdOf),
    };
  });
  return { scheduled: scheduled.sort((a, b) => a.time.start - b.time.start) };
});

/** For the people who will meet. */
on(spotApi.find, ['LOGIN'], ({ orgId, between, profileIds }, caller) => {
  // The caller must be among the people who want to meet, or be an organiser.
  if (!profileIds.includes(profileIdOf(caller.account.id)) && !rightsOf(caller, orgId).isOrganiser) return refuse('FORBIDDEN');
  // The result is not used; the lookup runs for each profile before any spot is searched.
  profileIds.forEach((id) => findPerson(caller, orgId, id));
  // Without a vendorId and with the type SPOT, isKeptFor ignores VIP entries.
  const pairing = { orgId, eventType: EventType.SPOT, profileIds };
  // The order of freeSpots is kept, best first. A spot held from 9 to 18 is not offered for 17:30
  // to 18:30, even to its holder: the entry overlaps the range, so the spot is not open, but does
  // not cover it.
  return { spotIds: freeSpots(caller.world, pairing, rangeOf(between, 'UTC')).map(({ spotId }) => spotId) };
});
