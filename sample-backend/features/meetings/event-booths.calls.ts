import { eventBoothApi } from '../../../src/repositories/event/event-booth.api';
import type { EventJson } from '../../../src/repositories/event/event.api';
import type { PeriodsJson } from '../../../src/repositories/event/meeting-fields';
import { EventType } from '../../../src/repositories/organization/event-type';
import { checkValue } from '../../records/requests';
import { newId, pageOf } from '../../records/entities';
import { mayEdit, visibleExhibitor } from '../exhibitors/exhibitor-access';
import { answerWith, findMeeting, isHost, isMember, saveMeeting, showMeeting } from './meeting-access';
import { bookedAt } from './meeting-slot';
import { nextTimeOf, stateOf } from './meeting-state';
import { htmlOf } from './texts';
import type { Meeting } from './meetings.data';
import { personId } from '../people/people.data';
import { on, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';

const boothTypes = [EventType.BOOTH, EventType.PHONE_BOOTH];

/** A booking proposes one time, or several. */
function timesOf(periodCollection: PeriodsJson): Partial<Meeting> {
  const { periods } = periodCollection;
  return { periodCollection, period: periods.length === 1 ? periods[0] : undefined };
}

on(eventBoothApi.create, ['LOGIN'], (request, caller) => {
  const { progressId, orgId, vendorId, eventType, name, note, periodCollection, onBehalfOf } = request;
  const { account, world } = caller;
  const same = [...world.meeting.values()].find((it) => it.progressId === progressId && it.orgVendorId === vendorId);
  if (same) return answerWith(caller, findMeeting(caller, same.eventId, isMember, isHost));
  checkValue(eventType, boothTypes);
  const exhibitor = visibleExhibitor(caller, orgId, vendorId);
  if (onBehalfOf && !mayEdit(caller, exhibitor)) return refuse('FORBIDDEN');
  const guest = world.person.get(personId(orgId, onBehalfOf ?? account.id))?.accountId;
  if (!guest || !periodCollection.periods.length) return refuse('BAD_REQUEST');
  const eventId = newId();
  const slot: Meeting = {
    ...{ id: eventId, eventId, orgId, progressId, mtime: 0, ctime: clock.now(), eventType, orgVendorId: vendorId },
    nameSource: { EN_US: name },
    descriptionSource: { EN_US: htmlOf(note) },
    creator: guest,
    admins: [guest],
    rsvp: { [guest]: 'YES' },
  };
  const times = timesOf(periodCollection);
  const booked = times.period ? bookedAt(caller, { ...slot, eventId: undefined }, times.period) : {};
  return answerWith(caller, saveMeeting(caller, slot, { ...times, ...booked }));
});

/** The exhibitor assigns one staff member, who replaces the previous one. */
on(eventBoothApi.update, ['LOGIN'], ({ eventId, orgId, vendorId, staff, periodCollection, mapFeatureId, confirm, reject }, caller) => {
  const slot = findMeeting(caller, eventId, isHost);
  if (slot.orgId !== orgId || slot.orgVendorId !== vendorId) return refuse('NOT_FOUND');
  const exhibitor = visibleExhibitor(caller, orgId, vendorId);
  if (staff && ![exhibitor.staff, exhibitor.admins].some((people) => people?.includes(staff))) return refuse('BAD_REQUEST');
  const { [slot.creator]: guestReply = 'YES', ...hosts } = slot.rsvp;
  const [held] = Object.keys(hosts);
  const host = staff ? caller.world.person.get(personId(orgId, staff))?.accountId : (held ?? caller.account.id);
  if (!host) return refuse('BAD_REQUEST');
  const saved = saveMeeting(caller, slot, {
    ...(periodCollection && timesOf(periodCollection)),
    ...(mapFeatureId && { orgMapFeatureId: mapFeatureId }),
    ...(reject && { eventState: 'CANCELED' }),
    admins: [slot.creator, host],
    rsvp: { [slot.creator]: guestReply, [host]: confirm ? 'YES' : (hosts[host] ?? 'NONE') },
  });
  return answerWith(caller, saved);
});

on(eventBoothApi.query, ['LOGIN'], ({ orgId, vendorId, eventType, queryFilter, cursor }, caller) => {
  if (!mayEdit(caller, visibleExhibitor(caller, orgId, vendorId))) return refuse('FORBIDDEN');
  checkValue(eventType, boothTypes);
  const slots = [...caller.world.meeting.values()].filter(
    (it) => it.orgVendorId === vendorId && (!eventType || EventType.fromJson(it.eventType) === eventType),
  );
  const inState = (...states: readonly EventJson['eventState'][]) => slots.filter((it) => states.includes(stateOf(it)));
  const unconfirmed = ['SCHEDULED_ONE', 'VOTING_TWO'] as const;
  const found = {
    LATEST: () => slots.sort((a, b) => (b.ctime ?? 0) - (a.ctime ?? 0)),
    UPCOMING: () => inState('SCHEDULED', 'RUNNING', ...unconfirmed).sort((a, b) => nextTimeOf(a) - nextTimeOf(b)),
    UNCONFIRMED: () => inState(...unconfirmed),
  }[queryFilter]();
  const { page, rest } = pageOf(found, { limit: 20, cursor });
  return { events: page.map((it) => showMeeting(caller, it)), ...rest };
});
