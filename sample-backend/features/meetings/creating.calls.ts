/*
 * Answers the requests that create a meeting between people or propose another time for one. Both
 * ways of creating first look for a meeting with the same progress id, then check the request, and
 * hand their fields to a shared function that saves, invites in the chat and by e-mail, and
 * answers. Both ways of proposing find the planned meeting, work out the new times and save them
 * together with replies that are set back. The meeting is saved before anybody is told, so that
 * whoever follows a message finds the new state.
 */
import { eventApi } from '../../../src/repositories/event/event.api';
import { EventType, spotEventTypes } from '../../../src/repositories/organization/event-type';
import { newId } from '../../records/entities';
import { withPictures } from '../../records/media';
import { checkValue } from '../../records/requests';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { blockersOf, textsBy } from '../accounts/blocks';
import { findPerson } from '../people/people-access';
import { inviteesOf } from './invitees';
import { refuseWith } from '../../records/refuse-with';
import { systemTexts as texts } from '../../world/words';
import { answerWith, findPlanned, isMember, refuseClosed, saveMeeting } from './meeting-access';
import { chatOfTwo, inviteInChat, originOf, tellInChat } from './meeting-chats';
import { inviteByEmail, tellByEmail } from './meeting-mails';
import { bookedAt } from './meeting-slot';
import { hasTimes, stateOf } from './meeting-state';
import type { Meeting } from './meetings.data';
import { proposed } from './proposed-times';
import { written } from './texts';
import { profileIdOf } from '../../records/event-access';

/**
 * These types are accepted for arranging, and proposeTimes takes no others. Meetings at an event's
 * spots go through createSpot and counterProposal instead.
 */
const arrangedTypes: readonly string[] = [EventType.GENERIC, EventType.VIDEOCALL];

/** The caller's meeting that a repeated request has created before. Its first answer may have been lost. */
function createdBefore({ account, world }: Caller, progressId: string): Meeting | undefined {
  // The creator is compared too, as two accounts may send the same progress id. A match is
  // returned as it stands now, even if the repeated request carries other fields.
  return [...world.meeting.values()].find((it) => it.progressId === progressId && it.creator === account.id);
}

/** Saves a new meeting, and sends the invitations. */
function create(caller: Caller, fields: Omit<Meeting, 'id' | 'eventId' | 'mtime' | 'creator' | 'admins'> & Partial<Meeting>) {
  const { account, backend } = caller;
  const eventId = newId();
  // The given fields are spread over these. Thus createGeneric replaces the admins by its own
  // list, while createSpot passes none and leaves its creator as the one admin.
  const own = { id: eventId, eventId, mtime: 0, ctime: clock.now(), creator: account.id, admins: [account.id] };
  const meeting = saveMeeting(caller, { ...own, ...fields }, {});
  inviteInChat(backend, meeting);
  inviteByEmail(caller, meeting, Object.keys(meeting.rsvp));
  return answerWith(caller, meeting);
}

on(eventApi.createGeneric, ['LOGIN'], (request, caller) => {
  const { progressId, eventType, originChatId, name, note, place, address, photo, permission, participant, admins } = request;
  // This comes before the checks, so that a repeat still gets its meeting when the time it asks
  // for has passed since the first attempt.
  const same = createdBefore(caller, progressId);
  if (same) return answerWith(caller, same);
  checkValue(eventType, arrangedTypes);
  if (!name.trim()) return refuse('BAD_REQUEST');
  const [times, origin] = [proposed(caller, eventType, request), originChatId ? originOf(caller, originChatId) : undefined];
  // An empty list of participants counts as alone too, as "every" is true for it.
  const isAlone = participant.every(({ accountId }) => accountId === caller.account.id);
  // Somebody alone may put a fixed time into the calendar. A vote, which has no period yet, and a
  // video call need a second person.
  if (isAlone && (!times.period || eventType === EventType.VIDEOCALL))
    return refuseWith(
      caller,
      texts(
        'You must select at least two participants',
        'Wählen Sie mindestens zwei Teilnehmende aus',
        'Choisissez au moins deux participants',
        'Selecciona al menos dos participantes',
        'Selecione pelo menos dois participantes',
      ),
    );
  // The caller is taken out here, and put back below with the reply YES.
  const guests = inviteesOf(caller, participant).filter((id) => id !== caller.account.id);
  const pictures = photo ? withPictures(caller, { backgroundImage: photo }, 'backgroundImage') : {};
  // Requested admins count if they are among the guests: with the guests ben and sam, and the
  // admins ben and olga, the caller and ben remain. Participants who have blocked the caller are
  // noted as unreached, so that the caller sees them as people who have not answered.
  return create(caller, {
    ...{ orgId: '', progressId, eventType, place, address, permission, origin, ...times, ...pictures },
    nameSource: { EN_US: name.trim() },
    ...written(note),
    admins: [caller.account.id, ...guests.filter((id) => admins.includes(id))],
    rsvp: Object.fromEntries([[caller.account.id, 'YES'], ...guests.map((id) => [id, 'NONE'])]),
    unreached: blockersOf(caller.world, caller.account.id).filter((id) => participant.some(({ accountId }) => accountId === id)),
  });
});

on(eventApi.createSpot, ['LOGIN'], (request, caller) => {
  const { progressId, orgId, profileId, eventType, period, spotId, vipVendorId, name, message } = request;
  const { world } = caller;
  const same = createdBefore(caller, progressId);
  if (same) return answerWith(caller, same);
  checkValue(eventType, spotEventTypes);
  const people = [profileIdOf(caller.account.id), profileId].map((id) => findPerson(caller, orgId, id));
  const [own, other] = people.map(({ accountId }) => accountId);
  // Both need an account, since replies are kept by account id, and nobody can book a meeting with
  // themselves.
  if (!own || !other || own === other) return refuse('BAD_REQUEST');
  const origin = chatOfTwo(caller, profileId);
  // Both people are listed here even if one has blocked the other, because bookedAt gets this
  // draft. The guests, spread last in the call below, then take the blocking person out of the
  // replies.
  const meeting = { orgId, eventType, creator: own, rsvp: { [own]: 'YES', [other]: 'NONE' }, orgVendorId: vipVendorId } as const;
  const hasBlocked = blockersOf(world, own).includes(other);
  const guests = hasBlocked ? { rsvp: { [own]: 'YES' }, unreached: [other] } : {};
  // Stands in for a missing or blank name, such as "Anna Wintermoor – Ben Adeyami". A missing
  // first or last name leaves no extra space.
  const names = people.map(({ firstName, lastName }) => [firstName, lastName].filter(Boolean).join(' ')).join(' – ');
  return create(caller, {
    ...{ ...meeting, progressId, origin, ...bookedAt(caller, meeting, period, spotId), ...guests },
    nameSource: { EN_US: name?.trim() || names },
    ...written(message),
  });
});

on(eventApi.counterProposal, ['LOGIN'], ({ eventId, period, spotId, message }, caller) => {
  const { account, backend } = caller;
  const meeting = findPlanned(caller, eventId, isMember);
  // A spot meeting without a settled period does not count as booked, and is refused.
  const isBooked = spotEventTypes.includes(EventType.fromJson(meeting.eventType)) && !!meeting.period;
  if (!isBooked || stateOf(meeting) === 'PAST') return refuse('BAD_REQUEST');
  // The old place and address are cleared, as they belong to the time before. A blank message
  // spreads nothing, so the previous description stays.
  const saved = saveMeeting(caller, meeting, {
    ...{ ...bookedAt(caller, meeting, period, spotId), place: undefined, address: undefined },
    ...(message.trim() && textsBy(caller, meeting, written(message))),
    ...proposalBy(account.id, meeting),
  });
  tellInChat(backend, saved, account.id, 'PAIR_EVENT_COUNTER_PROPOSAL');
  tellByEmail(backend, saved, 'meetingProposed', account.id);
  return answerWith(caller, saved);
});

/** The other one agrees to the new time, or votes if there are several, also if that is the creator. */
on(eventApi.proposeTimes, ['LOGIN'], ({ eventId, ...request }, caller) => {
  const { account, backend } = caller;
  const meeting = findPlanned(caller, eventId, isMember);
  const state = stateOf(meeting);
  const isArranged = arrangedTypes.includes(EventType.fromJson(meeting.eventType));
  // With more than two people a new time cannot be agreed between two, so it is refused.
  if (!isArranged || Object.keys(meeting.rsvp).length > 2 || state === 'PAST') return refuse('BAD_REQUEST');
  // The same times again change nothing and tell nobody, which makes a repeated request harmless.
  // It is asked before OVERDUE, so that such a repeat is still answered with the meeting.
  if (hasTimes(meeting, request.periodCollection.periods)) return answerWith(caller, meeting);
  if (state === 'OVERDUE') return refuseClosed(caller);
  const times = proposed(caller, meeting.eventType, request);
  const saved = saveMeeting(caller, meeting, { ...times, ...proposalBy(account.id, meeting) });
  tellInChat(backend, saved, account.id, 'PAIR_EVENT_COUNTER_PROPOSAL');
  tellByEmail(backend, saved, 'meetingProposed', account.id);
  return answerWith(caller, saved);
});

/** Everybody else is asked again. */
function proposalBy(initiator: string, { period, rsvp, counterProposal }: Meeting): Pick<Meeting, 'counterProposal' | 'rsvp'> {
  // The first period survives a chain of proposals: after 10:30 has become 11:00 and then 11:30,
  // initialPeriod is still 10:30. The initiator agrees by proposing, and all other replies go back
  // to NONE.
  return {
    counterProposal: { initiator, initialPeriod: counterProposal?.initialPeriod ?? period ?? undefined },
    rsvp: Object.fromEntries(Object.keys(rsvp).map((id) => [id, id === initiator ? 'YES' : 'NONE'])),
  };
}
