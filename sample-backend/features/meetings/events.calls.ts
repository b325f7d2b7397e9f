import { Period } from '../../../src/core/time/period.api';
import { eventApi, EventJson } from '../../../src/repositories/event/event.api';
import { contactId } from '../contacts/contacts.data';
import { readEach } from '../../records/entities';
import { checkOrganiser } from '../events/event-access';
import { checkKeys } from '../../records/requests';
import { withPictures } from '../../records/media';
import { findMeeting, isAdmin, isHost, isMember, Right, saveMeeting, showMeeting, tellOfMeeting } from './meeting-access';
import { findFellow } from '../people/people-access';
import { changed } from '../../records/present';
import { Caller, on, refuse } from '../../server/protocol';
import { showSession, visibleSession } from '../programme/session-access';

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
  const meeting = findMeeting(caller, eventId, isAdmin);
  const { backgroundImage = meeting.backgroundImage } = withPictures(caller, picture, 'backgroundImage');
  return saveMeeting(caller, meeting, {
    nameSource: name ?? meeting.nameSource,
    descriptionSource: description ?? meeting.descriptionSource,
    backgroundImage: deleteBackgroundImage ? null : backgroundImage,
  });
});

on(eventApi.location, ['LOGIN'], ({ eventId, place, address }, caller) =>
  saveMeeting(caller, findMeeting(caller, eventId, isAdmin), { place, address }),
);

on(eventApi.dueDate, ['LOGIN'], ({ eventId, dueDate }, caller) => saveMeeting(caller, findMeeting(caller, eventId, isAdmin), { dueDate }));

on(eventApi.movePeriod, ['LOGIN'], ({ eventId, period }, caller) => saveMeeting(caller, findMeeting(caller, eventId, isAdmin), { period }));

on(eventApi.selectPeriod, ['LOGIN'], ({ eventId, period }, caller) => {
  const meeting = findMeeting(caller, eventId, isAdmin);
  const isProposed = meeting.periodCollection?.periods.some((it) => Period.fromJson(it).equals(Period.fromJson(period)));
  return isProposed ? saveMeeting(caller, meeting, { period }) : refuse('BAD_REQUEST');
});

on(eventApi.rsvp, ['LOGIN'], ({ eventId, reply }, caller) => {
  const meeting = findMeeting(caller, eventId, isMember);
  return saveMeeting(caller, meeting, { rsvp: { ...meeting.rsvp, [caller.account.id]: reply } });
});

/** The e-mail address of a person who shares an event with the caller, or is in their address book. Others cannot be invited. */
function inviteeEmail(caller: Caller, accountId: string): string {
  const { account, world } = caller;
  const known = findFellow(caller, accountId) ?? world.contact.get(contactId(account.id, accountId));
  const email = known?.accountId && (known.email ?? world.account.get(accountId)?.email);
  if (!email) throw refuse('NOT_FOUND');
  return email;
}

/** In an open meeting, every participant may invite others. */
on(eventApi.membership, ['LOGIN'], ({ eventId, addMembers = [], removeMembers = [], addAdmins = [], removeAdmins = [] }, caller) => {
  const isInvitation = !removeMembers.length && !addAdmins.length && !removeAdmins.length;
  const mayInvite: Right = (_, meeting) => isInvitation && meeting.permission === 'OPEN' && isMember(caller, meeting);
  const meeting = findMeeting(caller, eventId, isAdmin, mayInvite);
  const emails = addMembers.filter((it) => !(it in meeting.rsvp)).map((id) => inviteeEmail(caller, id));
  for (const to of emails) {
    const mail = { to, subject: 'You are invited', text: `${caller.account.name} wants to meet you.` };
    caller.backend.sendLink(mail, { actionType: 'EVENT', eventId, actionTarget: 'INVITATION' });
  }
  const members = Object.entries({ ...Object.fromEntries(addMembers.map((id) => [id, 'NONE'])), ...meeting.rsvp });
  const rsvp = Object.fromEntries(members.filter(([id]) => !removeMembers.includes(id)));
  const admins = [...new Set([...meeting.admins, ...addAdmins])].filter((id) => id in rsvp && !removeAdmins.includes(id));
  return saveMeeting(caller, meeting, { rsvp, admins });
});

on(eventApi.leave, ['LOGIN'], ({ eventId }, caller) => {
  const meeting = findMeeting(caller, eventId, isMember);
  const rsvp = Object.fromEntries(Object.entries(meeting.rsvp).filter(([id]) => id !== caller.account.id));
  saveMeeting(caller, meeting, { rsvp, admins: meeting.admins.filter((id) => id in rsvp) });
  return {};
});

/** Organisers cancel their sessions with the same call. */
on(eventApi.cancel, ['LOGIN'], ({ eventId }, caller) => {
  const session = caller.world.session.get(eventId);
  if (!session) return saveMeeting(caller, findMeeting(caller, eventId, isAdmin), { eventState: 'CANCELED' });
  checkOrganiser(caller, session.orgId);
  caller.backend.save('session', changed(session, { eventState: 'CANCELED' }));
  return { eventId };
});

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
  const meeting = findMeeting(caller, eventId, isAdmin);
  caller.world.meeting.delete(eventId);
  tellOfMeeting(caller, meeting);
  return {};
});
