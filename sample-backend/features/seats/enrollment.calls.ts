/*
 * Answers requests about seats in sessions: participants enrol and leave, organisers give and take
 * seats, hosts see who comes, and people are checked in at the door. The handlers find the session
 * and check the caller's rights before they touch a seat. Participants go through enroll, which
 * respects credit, capacity and overlapping sessions; organisers write the seat directly with
 * changeSeat, so none of these limits stops them. Seats are given up through leave, because it
 * also passes the freed seat on to those who wait.
 */
import { type CheckInResolution, enrollmentApi } from '../../../src/repositories/enrollment/enrollment.api';
import { ownerOfEmail } from '../accounts/accounts';
import { attendeesOf, capacityOf, changeSeat, enroll, leave, waitingFor } from './enrolling';
import { pageOf, recordsIn } from '../../records/entities';
import { checkOrganiser, personId, profileIdOf, rightsOf } from '../../records/event-access';
import { findPerson, maySee, showPerson } from '../people/people-access';
import { type Caller, on, refuse } from '../../server/protocol';
import { hasSeat, type Seat, seatId, showSeat } from './seats';
import { visibleSession } from '../programme/session-access';
import type { Session } from '../programme/sessions.data';
import { clock } from '../../server/clock';

/**
 * Takes the session from a chat id: 'LECTURE-expo-session5' gives the event 'expo' and the session
 * 'session5'. Only the first three parts are read, so neither id may contain a hyphen. Where
 * organisers assign the seats, both joining and leaving are refused.
 */
function sessionOfChat(caller: Caller, chatId: string): Session {
  const [kind, orgId = '', eventId = ''] = chatId.split('-');
  if (kind !== 'LECTURE') throw refuse('BAD_REQUEST');
  const session = visibleSession(caller, orgId, eventId);
  const isAssigned = session.enrollment === 'ASSIGNED' || session.enrollment === 'VISIBLE_IF_ASSIGNED';
  if (isAssigned || !rightsOf(caller, orgId).isMember) throw refuse('FORBIDDEN');
  return session;
}

on(enrollmentApi.enroll, ['LOGIN'], ({ add, remove = [], confirmed }, caller) => {
  // All ids are resolved before the first seat changes, so one bad id, even among those to remove,
  // refuses the request as a whole.
  const [toAdd, toRemove] = [add?.chatIdArray ?? [], remove].map((chats) => chats.map((it) => sessionOfChat(caller, it)));
  // Additions come before removals, so a seat given up in the same request still costs its credit
  // and still counts as overlapping while the new ones are checked.
  const added = toAdd!.map((session) => enroll(caller, session, !!add?.isLocal, confirmed));
  const removed = toRemove!.map((session) => showSeat(leave(caller, session, profileIdOf(caller.account.id))));
  return {
    enrollment: [...added.flatMap((it) => it.enrollment), ...removed],
    insufficientCredit: added.flatMap((it) => it.insufficientCredit ?? []),
    confirmationRequests: added.flatMap((it) => it.confirmationRequests ?? []),
  };
});

function isHost(caller: Caller, { orgId, speakers }: Session): boolean {
  return rightsOf(caller, orgId).isOrganiser || !!speakers?.includes(profileIdOf(caller.account.id));
}

/** A session that the caller organises or speaks in. */
function hostedSession(caller: Caller, orgId: string, eventId: string): Session {
  const session = visibleSession(caller, orgId, eventId);
  if (!isHost(caller, session)) throw refuse('FORBIDDEN');
  return session;
}

on(enrollmentApi.list, ['LOGIN'], ({ orgId, eventId, cursor, limit }, caller) => {
  const session = visibleSession(caller, orgId, eventId);
  const attendees = attendeesOf(caller, session);
  const { page, rest } = pageOf(attendees, { limit, cursor });
  const isShown = isHost(caller, session) || !!session.showAttendeeList;
  // Filtering follows paging, so a page can show fewer people than its limit: with 100 on the page
  // and 3 whom the caller may not see, 97 are listed and hiddenCount is 3.
  const shown = page.filter(({ profileId }) => {
    const person = caller.world.person.get(personId(orgId, profileId));
    return isShown && person && maySee(caller, person);
  });
  // Counted over all attendees and not just this page, so the totals stay the same while a client
  // pages on.
  const localCount = attendees.filter((it) => it.isLocal).length;
  // The first page has all who wait.
  const waiting = !cursor && isHost(caller, session) ? waitingFor(caller, session) : [];
  return {
    enrollment: {
      waitlist: waiting.map(({ profileId, isLocal }) => ({ profileId, isLocal })),
      enrolled: shown.map(({ profileId, isLocal, checkInCount }) => ({ profileId, isLocal, checkInCount })),
      count: localCount,
      remoteCount: attendees.length - localCount,
      hiddenCount: page.length - shown.length,
      capacity: capacityOf(caller, session) ?? null,
    },
    ...rest,
  };
});

on(enrollmentApi.add, ['LOGIN'], ({ orgId, eventId, profileId, isLocal }, caller) => {
  checkOrganiser(caller, orgId);
  const session = visibleSession(caller, orgId, eventId);
  // findPerson comes first, so that an unknown profile is refused before a seat is written for it.
  changeSeat(caller, session, findPerson(caller, orgId, profileId).profileId, { state: 'ENROLLED', isLocal });
  return {};
});

on(enrollmentApi.remove, ['LOGIN'], ({ orgId, eventId, profileId }, caller) => {
  const session = hostedSession(caller, orgId, eventId);
  // Speakers have passed hostedSession too, but may remove people only in a session of this kind.
  if (session.enrollment !== 'SPEAKER_KICK') checkOrganiser(caller, orgId);
  // Without this check, leave would write a seat with the state NONE, and notify its holder, even
  // for somebody who never had one.
  if (hasSeat(caller.world, eventId, profileId)) leave(caller, session, profileId);
  return {};
});

/** The participant whose ticket has the number. */
function holderOf({ backend, world }: Caller, orgId: string, code: string): string {
  // The ticket leads to a person by its email: either the account that owns the address, or a
  // participant entered with the same address. A ticket without an email finds nobody, since it
  // could otherwise match participants who have none either.
  const ticket = recordsIn(world.ticket, orgId).find((it) => it.ticketId === code);
  const profileId = profileIdOf((ticket?.email && ownerOfEmail(backend, ticket.email)?.id) || '');
  const holder = ticket?.email && recordsIn(world.person, orgId).find((it) => it.profileId === profileId || it.email === ticket.email);
  if (!holder) throw refuse('NOT_FOUND');
  return holder.profileId;
}

/**
 * Says what happens at the door to somebody who is not forced in. Capacity is compared with the
 * people who have come, not with the seats given: if 25 of 25 are inside, the next holder of a
 * seat is OVER_CAPACITY, while one of the 25 can be checked in again.
 */
function resolutionFor(caller: Caller, session: Session, seat?: Seat): ReturnType<typeof CheckInResolution.toJson> {
  if (seat?.state === 'WAITLIST') return 'WAITLISTED';
  if (seat?.state !== 'ENROLLED') return 'NOT_ENROLLED';
  const isOver = !seat.checkInCount && countCheckIns(caller, session) >= (capacityOf(caller, session) ?? Infinity);
  return isOver ? 'OVER_CAPACITY' : 'CHECKED_IN';
}

/**
 * Counts people, not visits: who was checked in twice counts once, and who has given up the seat
 * no longer counts.
 */
function countCheckIns(caller: Caller, session: Session): number {
  return attendeesOf(caller, session).filter((it) => it.checkInCount).length;
}

on(enrollmentApi.checkIn, ['LOGIN'], ({ orgId, eventId, force, ...who }, caller) => {
  const { world, backend } = caller;
  checkOrganiser(caller, orgId);
  const session = visibleSession(caller, orgId, eventId);
  const person = findPerson(caller, orgId, 'profileId' in who ? who.profileId : holderOf(caller, orgId, who.code));
  const { profileId } = person;
  const profile = showPerson(caller, person, 'page');
  const held = world.seat.get(seatId(eventId, profileId));
  // Speakers need no seat.
  const isSpeaker = session.speakers?.includes(profileId);
  // Force skips the check of seat and capacity, so it also lets in people who wait or have not
  // enrolled.
  const resolution = isSpeaker || force ? 'CHECKED_IN' : resolutionFor(caller, session, held);
  // Not being let in is an answer and no refusal: the profile and the cause are returned, and
  // nothing is saved. The same holds for speakers, whose check-in leaves no record.
  if (isSpeaker || resolution !== 'CHECKED_IN') return { profile, resolution };

  const checkInCount = (held?.checkInCount ?? 0) + 1;
  // Whoever stands at the door is there in person, so a remote attendee becomes a local one here.
  const enrollment = showSeat(changeSeat(caller, session, profileId, { state: 'ENROLLED', isLocal: true, checkInCount }));
  const notice = { type: 'CHECK_IN', data: { enrollment, time: clock.now() } } as const;
  // Admins hear of the first check-in only, not when somebody comes back.
  if (checkInCount === 1) world.event.get(orgId)?.admins?.forEach((admin) => backend.channels.tell(admin, notice));
  return { profile, resolution, enrollment };
});

on(enrollmentApi.checkInCount, ['LOGIN'], ({ orgId, eventId }, caller) => {
  const session = hostedSession(caller, orgId, eventId);
  return { checkIns: countCheckIns(caller, session), capacity: capacityOf(caller, session) ?? null };
});
