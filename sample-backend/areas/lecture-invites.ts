/*
 * Shows callers their invitations to sessions and takes their answers. An answer also concerns the
 * seat: NO gives it up, any other reply tries to enroll.
 */
import { lectureInviteApi } from '../../src/repositories/lecture-invite/lecture-invite.api';
import { enroll, leave } from '../enrolling';
import { readEach } from '../entities';
import { Caller, on, refuse } from '../protocol';
import { hasSeat, Invitation, seatId, showSeat } from '../seats';
import { visibleSession } from '../session-access';

function show({ eventId, mtime, reply }: Invitation) {
  return { eventId, mtime, reply };
}

function ownInvitation({ account, world }: Caller, orgId: string, eventId: string): Invitation {
  // The key contains the caller's account, so others' invitations are out of reach. One from
  // another event counts as not found.
  const invitation = world.invitation.get(seatId(eventId, account.id));
  if (invitation?.orgId !== orgId) throw refuse('NOT_FOUND');
  return invitation;
}

on(lectureInviteApi.read, ['LOGIN'], ({ orgId, eventIdList }, caller) => ({
  lectureInviteById: readEach(eventIdList, (id) => show(ownInvitation(caller, orgId, id))),
}));

on(lectureInviteApi.list, ['LOGIN'], ({ orgId }, { account, world }) => ({
  lectureInvites: [...world.invitation.values()].filter((it) => it.orgId === orgId && it.profileId === account.id).map(show),
}));

on(lectureInviteApi.answer, ['LOGIN'], ({ orgId, eventId, reply, isLocal, isConfirmed }, caller) => {
  const invitation = ownInvitation(caller, orgId, eventId);
  const session = visibleSession(caller, orgId, eventId);
  // A function, because the reply may be stored only after the seat is dealt with: if `leave` or
  // `enroll` throws, the invitation stays as it was.
  const keep = () => {
    const answered = { ...invitation, reply, mtime: Date.now() };
    caller.world.invitation.set(answered.id, answered);
    return show(answered);
  };
  if (reply === 'NO') {
    const left = hasSeat(caller.world, eventId, caller.account.id) ? showSeat(leave(caller, session, caller.account.id)) : undefined;
    return { lectureInvite: keep(), enrollment: left };
  }
  const { enrollment, insufficientCredit, confirmationRequests } = enroll(caller, session, isLocal, isConfirmed);
  // An empty `enrollment` means that no seat was given. The stored invitation then goes back
  // unchanged, beside what `enroll` reports about credit or confirmation.
  return {
    lectureInvite: enrollment.length ? keep() : show(invitation),
    enrollment: enrollment[0],
    confirmationRequest: confirmationRequests?.[0],
    isInsufficientCredit: !!insufficientCredit?.length,
  };
});
