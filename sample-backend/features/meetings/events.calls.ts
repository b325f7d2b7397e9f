import { eventApi, type EventJson } from '../../../src/repositories/event/event.api';
import { readEach } from '../../records/entities';
import { checkOrganiser } from '../../records/event-access';
import { checkKeys } from '../../records/requests';
import { withPictures } from '../../records/media';
import { changed } from '../../records/present';
import { refuseWith } from '../../records/refuse-with';
import { type Caller, on, refuse } from '../../server/protocol';
import { systemTexts as texts } from '../../world/words';
import { showSession, visibleSession } from '../programme/session-access';
import { tellOfCancellation } from '../seats/enrolling';
import { textsBy } from '../accounts/blocks';
import { zoneOf } from '../accounts/own-account';
import { inviteesOf } from './invitees';
import {
  answerWith,
  findMeeting,
  findOwn,
  findPlanned,
  isAdmin,
  isHost,
  isMember,
  refuseOver,
  removeMeeting,
  saveMeeting,
  showMeeting,
} from './meeting-access';
import { tellInChat, tellOfMembers, tellOfMove } from './meeting-chats';
import { askForStaff, inviteByEmail, tellByEmail } from './meeting-mails';
import { bookedAt } from './meeting-slot';
import { fixedAt, hasTimes, isAtBooth, isVoting, keyOf, optionsOf, stateOf, takesPlace } from './meeting-state';
import type { Meeting } from './meetings.data';
import { sameForAll, saveVoters, vote } from './polls';
import { checkDueDate, checkTimes } from './proposed-times';
import { htmlOfAll } from './texts';

/** Visitors read sessions only. */
on(eventApi.read, ['LOGIN', 'ORG_ANON'], (request, caller) => {
  checkKeys(request, ['eventIdList', 'source']);
  const { eventIdList, source } = request;
  const eventById = readEach(eventIdList, (id): EventJson => {
    const session = caller.world.session.get(id);
    if (!session) return showMeeting(caller, findMeeting(caller, id, isMember, isHost));
    if (source) checkOrganiser(caller, session.orgId);
    return showSession(caller, visibleSession(caller, session.orgId, id), source);
  });
  return { eventById };
});

on(eventApi.update, ['LOGIN'], ({ eventId, name, description, deleteBackgroundImage, ...picture }, caller) => {
  const meeting = findOwn(caller, eventId);
  if (name && !Object.values(name).some((it) => it?.trim())) return refuse('BAD_REQUEST');
  const changes = {
    ...(name && { nameSource: name }),
    ...(description && { descriptionSource: htmlOfAll(description), invitation: null }),
    ...withPictures(caller, picture, 'backgroundImage'),
    ...(deleteBackgroundImage && { backgroundImage: null }),
  };
  return save(caller, meeting, textsBy(caller, meeting, changes));
});

function save(caller: Caller, meeting: Meeting, fields: Partial<Meeting>) {
  return answerWith(caller, saveMeeting(caller, meeting, fields));
}

on(eventApi.location, ['LOGIN'], ({ eventId, place, address }, caller) => {
  const meeting = findOwn(caller, eventId);
  if (place === meeting.place && address === (meeting.address ?? '')) return answerWith(caller, meeting);
  tellInChat(caller.backend, meeting, caller.account.id, 'PAIR_EVENT_LOCATION');
  const saved = saveMeeting(caller, meeting, textsBy(caller, meeting, { place, address }));
  if (saved.period && stateOf(saved) !== 'PAST') tellByEmail(caller.backend, saved, 'meetingMoved', caller.account.id);
  return answerWith(caller, saved);
});

on(eventApi.dueDate, ['LOGIN'], ({ eventId, dueDate }, caller) => {
  const meeting = findOwn(caller, eventId);
  if (meeting.period) return refuse('BAD_REQUEST');
  if (dueDate === meeting.dueDate) return answerWith(caller, meeting);
  checkDueDate(caller, optionsOf(meeting), dueDate);
  tellInChat(caller.backend, meeting, caller.account.id, 'SYS_DUE_DATE');
  return save(caller, meeting, { dueDate });
});

/** The others have agreed to another time, so they are asked again. */
on(eventApi.movePeriod, ['LOGIN'], ({ eventId, period }, caller) => {
  const { account, backend } = caller;
  const meeting = findOwn(caller, eventId);
  if (hasTimes(meeting, [period])) return answerWith(caller, meeting);
  checkTimes(caller, meeting.eventType, [period]);
  const rsvp = Object.fromEntries(Object.keys(meeting.rsvp).map((id) => [id, id === account.id ? 'YES' : 'NONE']));
  const booked = bookedAt(caller, meeting, period, meeting.orgSpotId);
  const saved = saveMeeting(caller, meeting, {
    ...{ rsvp, isConfirmed: false, counterProposal: undefined, timezone: zoneOf(account) },
    ...booked,
  });
  tellOfMove(backend, saved, account.id);
  tellByEmail(backend, saved, 'meetingMoved', account.id);
  return answerWith(caller, saved);
});

on(eventApi.selectPeriod, ['LOGIN'], ({ eventId, period }, caller) => {
  const meeting = findOwn(caller, eventId);
  if (hasTimes(meeting, [period])) return answerWith(caller, meeting);
  const isProposed = optionsOf(meeting).some((it) => keyOf(it) === keyOf(period));
  if (!isProposed || meeting.period) return refuse('BAD_REQUEST');
  checkTimes(caller, meeting.eventType, [period]);
  const fixed = { ...fixedAt(meeting, period, caller.account.id), ...bookedAt(caller, meeting, period) };
  const saved = saveMeeting(caller, meeting, fixed);
  tellInChat(caller.backend, saved, caller.account.id, 'PAIR_EVENT_SCHEDULED');
  tellByEmail(caller.backend, saved, 'meetingSettled', caller.account.id);
  return answerWith(caller, saved);
});

/** An answer to a poll is the same vote for each time. */
on(eventApi.rsvp, ['LOGIN'], ({ eventId, reply }, caller) => {
  const { account, backend } = caller;
  const found = findMeeting(caller, eventId, isMember);
  if (stateOf(found) === 'PAST') return refuseOver(caller);
  if (reply === 'NO' && isVisitor(caller, found)) return cancel(caller, found);
  const meeting = findPlanned(caller, eventId, isMember);
  const { rsvp, counterProposal } = meeting;
  // The visitor still comes, so nothing about it stands in their chat with the exhibitor.
  if (reply === 'NO' && isStaff(caller, meeting)) {
    const admins = meeting.admins.filter((id) => id !== account.id);
    const saved = saveMeeting(caller, meeting, { rsvp: { ...rsvp, [account.id]: reply }, admins });
    askForStaff(backend, saved, account.id);
    return answerWith(caller, saved);
  }
  if (isVoting(meeting)) return answerWith(caller, vote(caller, meeting, sameForAll(meeting, reply)));
  if (rsvp[account.id] === reply) return answerWith(caller, meeting);
  const isAgreed = (reply === 'YES' || reply === 'MAYBE') && counterProposal?.initiator !== account.id;
  // Whoever declined has left the slot to others.
  const answered = { ...meeting, rsvp: { ...rsvp, [account.id]: reply } };
  if (rsvp[account.id] === 'NO' && meeting.period) bookedAt(caller, answered, meeting.period, meeting.orgSpotId);
  const changes = {
    rsvp: answered.rsvp,
    ...(isAgreed && { counterProposal: undefined }),
    ...(isAtBooth(meeting) && reply !== 'NO' && { admins: [...new Set([...meeting.admins, account.id])] }),
  };
  const saved = saveMeeting(caller, meeting, changes);
  if (reply !== 'NONE') tellInChat(backend, saved, account.id, 'PAIR_EVENT_RSVP');
  // Where others still meet, the chat is enough.
  if (takesPlace(meeting) && !takesPlace(saved)) tellByEmail(backend, saved, 'meetingCancelled', account.id);
  return answerWith(caller, saved);
});

/** The caller is the one whom an exhibitor expects. */
function isVisitor({ account }: Caller, meeting: Meeting): boolean {
  return isAtBooth(meeting) && meeting.creator === account.id;
}

/** The caller is to receive the visitor. */
function isStaff(caller: Caller, meeting: Meeting): boolean {
  return isAtBooth(meeting) && !isVisitor(caller, meeting) && isAdmin(caller, meeting);
}

function isAhead(meeting: Meeting): boolean {
  return !['CANCELED', 'PAST'].includes(stateOf(meeting));
}

/** In an open meeting, every participant may invite others. */
on(eventApi.membership, ['LOGIN'], (request, caller) => {
  checkKeys(request, ['eventId', 'addMembers', 'removeMembers', 'addAdmins', 'removeAdmins']);
  const { eventId, addMembers, removeMembers, addAdmins, removeAdmins } = request;
  const meeting = findPlanned(caller, eventId, isMember);
  const isInvitation = !removeMembers.length && !addAdmins.length && !removeAdmins.length;
  if (!isAdmin(caller, meeting) && !(isInvitation && meeting.permission === 'OPEN')) return refuse('NOT_PERMITTED');
  if (stateOf(meeting) === 'PAST') return refuseOver(caller);
  const isIn = (id: string | null) => !!id && id in meeting.rsvp;
  const added = inviteesOf(
    caller,
    addMembers.filter(({ accountId }) => !isIn(accountId)),
  ).filter((id) => !isIn(id));
  const members = [...Object.entries(meeting.rsvp), ...added.map((id) => [id, 'NONE'] as const)];
  const rsvp = Object.fromEntries(members.filter(([id]) => !removeMembers.includes(id)));
  const named = [...meeting.admins, ...addAdmins.flatMap(({ accountId }) => accountId ?? [])];
  const admins = [...new Set(named)].filter((id) => id in rsvp && !removeAdmins.includes(id));
  if (!admins.length) return refuse('BAD_REQUEST');
  const saved = saveVoters(caller, meeting, { rsvp, admins });
  tellOfMembers(caller.backend, saved, caller.account.id, Object.keys(meeting.rsvp));
  inviteByEmail(caller, saved, added);
  return answerWith(caller, saved);
});

const orphaned = texts(
  'Make somebody else an organizer first.',
  'Lassen Sie zuerst jemand anderen organisieren.',
  'Confiez d’abord l’organisation à quelqu’un d’autre.',
  'Primero deja que otra persona organice la reunión.',
  'Primeiro, passe a organização a outra pessoa.',
);

/** What is still to come keeps an organiser, who can change or cancel it. */
on(eventApi.leave, ['LOGIN'], ({ eventId }, caller) => {
  const { account, backend } = caller;
  const found = findMeeting(caller, eventId, isMember);
  if (isVisitor(caller, found) && isAhead(found)) cancel(caller, found);
  const meeting = findMeeting(caller, eventId, isMember);
  const rsvp = Object.fromEntries(Object.entries(meeting.rsvp).filter(([id]) => id !== account.id));
  const admins = meeting.admins.filter((id) => id in rsvp);
  const isOrphaned = !admins.length && Object.keys(rsvp).length > 0 && isAhead(meeting);
  if (isOrphaned) return refuseWith(caller, orphaned);
  const saved = saveVoters(caller, meeting, { rsvp, admins });
  if (isStaff(caller, meeting) && isAhead(saved)) askForStaff(backend, saved, account.id);
  return {};
});

/** Organisers cancel their sessions with the same call. */
on(eventApi.cancel, ['LOGIN'], ({ eventId }, caller) => {
  const session = caller.world.session.get(eventId);
  if (!session) return cancel(caller, findOwn(caller, eventId, findMeeting));
  checkOrganiser(caller, session.orgId);
  if (session.eventState !== 'CANCELED') tellOfCancellation(caller, session);
  caller.backend.save('session', changed(session, { eventState: 'CANCELED' }));
  return { eventId };
});

function cancel(caller: Caller, meeting: Meeting) {
  if (meeting.eventState === 'CANCELED') return answerWith(caller, meeting);
  tellInChat(caller.backend, meeting, caller.account.id, 'PAIR_EVENT_CANCEL');
  if (stateOf(meeting) !== 'PAST') tellByEmail(caller.backend, meeting, 'meetingCancelled', caller.account.id);
  return save(caller, meeting, { eventState: 'CANCELED', cancelledBy: caller.account.id });
}

/** Organisers delete their sessions with the same call. */
on(eventApi.remove, ['LOGIN'], ({ eventId }, caller) => {
  const session = caller.world.session.get(eventId);
  if (session) {
    const { orgId } = session;
    checkOrganiser(caller, orgId);
    caller.world.session.delete(eventId);
    caller.backend.channels.tellAll({ type: 'EVENT_DELETE', data: { eventIds: [eventId] } }, orgId);
    caller.backend.channels.tellAll({ type: 'ORG_CACHE_CHANGE', data: { orgId } }, orgId);
    return {};
  }
  removeMeeting(caller, findOwn(caller, eventId, findMeeting));
  return {};
});
