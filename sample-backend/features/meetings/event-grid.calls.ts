import { Period } from '../../../src/core/time/period.api';
import { eventGridApi } from '../../../src/repositories/event/event-grid.api';
import { boothEventTypes, EventType } from '../../../src/repositories/organization/event-type';
import { recordsIn } from '../../records/entities';
import { gridPageOf } from '../../records/grid';
import { checkValue } from '../../records/requests';
import { on } from '../../server/protocol';
import { checkOrganiser, profileIdOf } from '../../records/event-access';
import { showMeeting } from './meeting-access';
import { bookingStateOf } from './meeting-state';
import type { Meeting } from './meetings.data';

on(eventGridApi, ['LOGIN'], ({ orgId, state, eventTypes }, caller) => {
  checkOrganiser(caller, orgId);
  eventTypes.forEach((it) => checkValue(it, boothEventTypes));
  const meetings = recordsIn(caller.world.meeting, orgId).filter((it) =>
    eventTypes.some((type) => type === EventType.fromJson(it.eventType)),
  );
  const inOrder = meetings.sort((a, b) => startOf(a) - startOf(b));
  const { page, rest } = gridPageOf(inOrder, state, {
    vendorId: ({ orgVendorId }) => orgVendorId,
    profileId: ({ rsvp }) => Object.keys(rsvp).map(profileIdOf),
    memberCount: ({ rsvp }) => Object.keys(rsvp).length,
    periodStart: startOf,
  });
  return { events: page.map((it) => ({ ...showMeeting(caller, it), eventState: bookingStateOf(it) })), ...rest };
});

/** While several times are proposed, the first one counts. */
function startOf({ period, periodCollection }: Meeting): number {
  const time = period ?? periodCollection?.periods[0];
  return time ? Period.fromJson(time).start.getTime() : 0;
}
