/*
 * Lets a logged-in person read, list and answer their own invitations to sessions. An invitation
 * is looked up under the id that seatId builds from the event and the caller's profile, so a
 * request cannot name somebody else's. An answer also changes the seat: it goes through leave or
 * enroll first, and the invitation is stored afterwards.
 */
import { lectureInviteApi } from '../../../src/repositories/lecture-invite/lecture-invite.api';
import { enroll, leave } from './enrolling';
import { pageOf, readEach, recordIn, recordsIn } from '../../records/entities';
import { checkKeys } from '../../records/requests';
import { type Caller, on } from '../../server/protocol';
import { hasSeat, type Invitation, seatId, showSeat } from './seats';
import { visibleSession } from '../programme/session-access';
import { clock } from '../../server/clock';
import { profileIdOf } from '../../records/event-access';

function show({ eventId, mtime, reply }: Invitation) {
  return { eventId, mtime, reply };
}

function ownInvitation({ account, world }: Caller, orgId: string, eventId: string): Invitation {
  return recordIn(world.invitation, orgId, seatId(eventId, profileIdOf(account.id)));
}

on(lectureInviteApi.read, ['LOGIN'], ({ orgId, eventIdList }, caller) => ({
  lectureInviteById: readEach(eventIdList, (id) => show(ownInvitation(caller, orgId, id))),
}));

on(lectureInviteApi.list, ['LOGIN'], (request, { account, world }) => {
  checkKeys(request, ['orgId', 'limit', 'cursor']);
  const own = recordsIn(world.invitation, request.orgId).filter((it) => it.profileId === profileIdOf(account.id));
  const { page, rest } = pageOf(own, request);
  return { lectureInvites: page.map(show), ...rest };
});

on(lectureInviteApi.answer, ['LOGIN'], ({ orgId, eventId, reply, isLocal, isConfirmed }, caller) => {
  const invitation = ownInvitation(caller, orgId, eventId);
  const session = visibleSession(caller, orgId, eventId);
  // Runs after leave or enroll has returned, so if one of them throws, the stored invitation keeps
  // its old reply and mtime.
  const keep = () => {
    const answered = { ...invitation, reply, mtime: clock.now() };
    caller.world.invitation.set(answered.id, answered);
    return show(answered);
  };
  if (reply === 'NO') {
    const { profileId } = invitation;
    // Without a seat, or with one in the state NONE, there is nothing to leave, but the refusal is
    // still stored.
    const left = hasSeat(caller.world, eventId, profileId) ? showSeat(leave(caller, session, profileId)) : undefined;
    return { lectureInvite: keep(), enrollment: left };
  }
  const { enrollment, insufficientCredit, confirmationRequests } = enroll(caller, session, isLocal, isConfirmed);
  // An empty enrollment means that no seat was given, so the invitation is shown unchanged.
  return {
    lectureInvite: enrollment.length ? keep() : show(invitation),
    enrollment: enrollment[0],
    confirmationRequest: confirmationRequests?.[0],
    isInsufficientCredit: !!insufficientCredit?.length,
  };
});
