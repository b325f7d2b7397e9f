import type { EnrollmentJson } from '../../../src/repositories/enrollment/enrollment.api';
import type { LectureInviteJson } from '../../../src/repositories/lecture-invite/lecture-invite.api';
import type { EntityRecord } from '../../records/entities';
import type { Caller } from '../../server/protocol';
import type { Session } from '../programme/sessions.data';
import { list } from '../../world/words';
import type { World } from '../../world';
import { clock } from '../../server/clock';
import { profileIdOf } from '../../records/event-access';

/** A person's place in a session, or on its waiting list. After they leave, the record stays with the state NONE. */
export interface Seat {
  readonly id: string;
  readonly orgId: string;
  readonly eventId: string;
  readonly profileId: string;
  readonly state: 'NONE' | 'ENROLLED' | 'WAITLIST';
  readonly isLocal: boolean;
  readonly mtime: number;
  readonly checkInCount: number;
}

export type Invitation = EntityRecord<LectureInviteJson> & { readonly profileId: string };

/** The id of a person's seat in a session, and of their invitation to it. */
export function seatId(eventId: string, profileId: string): string {
  return `${eventId}-${profileId}`;
}

const guests: Readonly<Record<string, readonly string[]>> = { session1: ['anna'], session7: ['anna'], session10: ['ben'] };

/** A few seats in each open session of the Sample Expo; the sessions that are meant to be full are filled to capacity. */
export function makeSeats(programme: readonly Session[]): readonly Seat[] {
  return programme.flatMap((session, i) => {
    const { eventId, orgId, period, capacity = 3 + (i % 6) } = session;
    const isOpen =
      orgId === 'expo' && session.orgIsPublished && !session.isInviteRequired && !session.excludeTickets && !session.enrollment;
    const others = isOpen ? list(capacity ?? 0, (k) => `person${(7 * i + k) % 50}`) : [];
    return [...others, ...(guests[eventId] ?? [])].map(profileIdOf).map((profileId, k) => ({
      id: seatId(eventId, profileId),
      orgId,
      eventId,
      profileId,
      state: 'ENROLLED',
      isLocal: session.course !== 'ONLINE' && (session.course === 'ON_PREMISE' || !!session.capacity || k % 4 < 3),
      mtime: 0,
      checkInCount: period.start < clock.now() ? 1 : 0,
    }));
  });
}

/** Anna has not answered yet. */
export function makeInvitations(programme: readonly Session[]): readonly Invitation[] {
  const inviteOnly = programme.filter((session) => session.isInviteRequired);
  return inviteOnly.flatMap(({ eventId, orgId }) =>
    ['anna', 'person1', 'person2']
      .map(profileIdOf)
      .map((profileId) => ({ id: seatId(eventId, profileId), orgId, eventId, profileId, mtime: 0 })),
  );
}

export function hasSeat({ seat }: World, eventId: string, profileId: string): boolean {
  return (seat.get(seatId(eventId, profileId))?.state ?? 'NONE') !== 'NONE';
}

export function isInvited({ invitation }: World, eventId: string, profileId: string): boolean {
  return invitation.has(seatId(eventId, profileId));
}

export function showSeat({ orgId, eventId, profileId, state, isLocal, mtime, checkInCount }: Seat): EnrollmentJson {
  return { chatId: `LECTURE-${orgId}-${eventId}`, profileId, state, isLocal, mtime, checkInCount };
}

/** The caller's seats in some sessions. */
export function ownEnrollments({ claims, world }: Caller, sessions: readonly Session[]): readonly EnrollmentJson[] {
  const profileId = profileIdOf(claims?.accountId ?? '');
  return sessions.flatMap(({ eventId }) => {
    const held = world.seat.get(seatId(eventId, profileId));
    return held ? showSeat(held) : [];
  });
}
