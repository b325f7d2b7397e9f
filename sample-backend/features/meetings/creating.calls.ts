import { Period } from '../../../src/core/time/period.api';
import { eventApi, EventCreation } from '../../../src/repositories/event/event.api';
import { EventType } from '../../../src/repositories/organization/event-type';
import { newId } from '../../records/entities';
import { withPictures } from '../../records/media';
import { checkValue } from '../../records/requests';
import { clock } from '../../server/clock';
import { Caller, on, refuse } from '../../server/protocol';
import { blockersOf } from '../accounts/blocks';
import { findPerson } from '../people/people-access';
import { inviteByEmail, inviteesOf } from './invitees';
import { answerWith, findPlanned, isMember, refusePast, saveMeeting } from './meeting-access';
import { chatOfTwo, inviteInChat, originOf, tellInChat } from './meeting-chats';
import { bookedAt } from './meeting-slot';
import { stateOf } from './meeting-state';
import type { Meeting } from './meetings.data';
import { htmlOf } from './texts';

const spotTypes: readonly string[] = [EventType.SPOT, EventType.PHONE_SPOT, EventType.VIP_SPOT, EventType.PHONE_VIP_SPOT];

/** The caller's meeting that a repeated request has created before. Its first answer may have been lost. */
function createdBefore({ account, world }: Caller, progressId: string): Meeting | undefined {
  return [...world.meeting.values()].find((it) => it.progressId === progressId && it.creator === account.id);
}

/** Saves a new meeting, and sends the invitations. */
function create(caller: Caller, fields: Omit<Meeting, 'id' | 'eventId' | 'mtime' | 'creator' | 'admins'> & Partial<Meeting>) {
  const { account, backend } = caller;
  const eventId = newId();
  const own = { id: eventId, eventId, mtime: 0, ctime: clock.now(), creator: account.id, admins: [account.id] };
  const meeting = saveMeeting(caller, { ...own, ...fields }, {});
  inviteInChat(backend, meeting);
  inviteByEmail(caller, eventId, Object.keys(meeting.rsvp));
  return answerWith(caller, meeting);
}

on(eventApi.createGeneric, ['LOGIN'], (request, caller) => {
  const { progressId, eventType, originChatId, name, note, place, address, photo, permission, participant, admins } = request;
  const same = createdBefore(caller, progressId);
  if (same) return answerWith(caller, same);
  checkValue(eventType, [EventType.GENERIC, EventType.VIDEOCALL]);
  if (!name.trim()) return refuse('BAD_REQUEST');
  const [times, origin] = [timesOf(caller, request), originChatId ? originOf(caller, originChatId) : undefined];
  const guests = inviteesOf(caller, participant).filter((id) => id !== caller.account.id);
  const pictures = photo ? withPictures(caller, { backgroundImage: photo }, 'backgroundImage') : {};
  return create(caller, {
    ...{ orgId: '', progressId, eventType, place, address, permission, origin, ...times, ...pictures },
    nameSource: { EN_US: name.trim() },
    descriptionSource: { EN_US: htmlOf(note) },
    admins: [caller.account.id, ...guests.filter((id) => admins.includes(id))],
    rsvp: Object.fromEntries([[caller.account.id, 'YES'], ...guests.map((id) => [id, 'NONE'])]),
  });
});

/** Several times are voted on. Whoever proposes them has time at each. */
function timesOf(caller: Caller, { periodCollection, dueDate }: EventCreation): Partial<Meeting> {
  const { periods } = periodCollection;
  const read = periods.map((it) => Period.fromJson(it));
  if (!periods.length || new Set(read.map(({ key }) => key)).size < periods.length) throw refuse('BAD_REQUEST');
  if (read.some(({ end }) => end.getTime() <= clock.now())) {
    throw refusePast(caller);
  }
  if (periods.length === 1) return { period: periods[0] };
  const first = Math.min(...read.map(({ start }) => start.getTime()));
  const votes = { [caller.account.id]: periods.map(() => 'YES' as const) };
  return { periodCollection, dueDate: dueDate > clock.now() ? dueDate : first, votes };
}

on(eventApi.createSpot, ['LOGIN'], (request, caller) => {
  const { progressId, orgId, profileId, eventType, period, spotId, vipVendorId, message } = request;
  const { world } = caller;
  const same = createdBefore(caller, progressId);
  if (same) return answerWith(caller, same);
  checkValue(eventType, spotTypes);
  const people = [caller.account.id, profileId].map((id) => findPerson(caller, orgId, id));
  const [own, other] = people.map(({ accountId }) => accountId);
  if (!own || !other || own === other) return refuse('BAD_REQUEST');
  const origin = chatOfTwo(caller, profileId);
  const meeting = { orgId, eventType, creator: own, rsvp: { [own]: 'YES', [other]: 'NONE' }, orgVendorId: vipVendorId } as const;
  const rsvp = blockersOf(world, own).includes(other) ? { [own]: 'YES' as const } : meeting.rsvp;
  return create(caller, {
    ...{ ...meeting, progressId, origin, ...bookedAt(caller, meeting, period, spotId), rsvp },
    nameSource: { EN_US: people.map(({ firstName, lastName }) => [firstName, lastName].filter(Boolean).join(' ')).join(' – ') },
    descriptionSource: { EN_US: htmlOf(message) },
  });
});

/** The other one has to agree to the new time. */
on(eventApi.counterProposal, ['LOGIN'], ({ eventId, period, spotId, message }, caller) => {
  const { account, backend } = caller;
  const meeting = findPlanned(caller, eventId, isMember);
  const { eventType, period: initialPeriod, rsvp, counterProposal } = meeting;
  const isOver = stateOf(meeting) === 'PAST';
  if (!spotTypes.includes(EventType.fromJson(eventType)) || !initialPeriod || isOver) return refuse('BAD_REQUEST');
  const saved = saveMeeting(caller, meeting, {
    ...bookedAt(caller, meeting, period, spotId),
    ...(message.trim() && { descriptionSource: { EN_US: htmlOf(message) } }),
    counterProposal: { initiator: account.id, initialPeriod: counterProposal?.initialPeriod ?? initialPeriod },
    rsvp: Object.fromEntries(Object.keys(rsvp).map((id) => [id, id === account.id ? 'YES' : 'NONE'])),
  });
  tellInChat(backend, saved, account.id, 'PAIR_EVENT_COUNTER_PROPOSAL');
  return answerWith(caller, saved);
});
