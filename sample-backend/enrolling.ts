/*
 * Hands out and takes back seats in sessions, minding capacity, waitlists and overlapping
 * sessions. Changes here go through `changeSeat`, which stores the seat in `world.seat` and stamps
 * the time. That time doubles as the place in the queue, because `leave` offers a freed seat to
 * the waiting person with the lowest `mtime`. `enroll` gives up overlapping seats through `leave`,
 * so one call can also move other people up.
 */
import type { EnrollmentAnswer } from '../src/repositories/enrollment/enrollment.api';
import { Caller, refuse } from './protocol';
import { Seat, seatId, showSeat } from './seats';
import type { Session } from './sessions';

/** Keeps a seat as it is now, and tells its holder, whoever has changed it. */
export function changeSeat({ world, backend }: Caller, session: Session, profileId: string, changes: Partial<Seat>): Seat {
  const { orgId, eventId } = session;
  const id = seatId(eventId, profileId);
  const held = world.seat.get(id) ?? { id, orgId, eventId, profileId, state: 'NONE', isLocal: false, checkInCount: 0 };
  // Fields missing from `changes` stay as held; `mtime` stands last, so `changes` cannot set it.
  const seat = { ...held, ...changes, mtime: Date.now() };
  world.seat.set(id, seat);
  const enrollment = showSeat(seat);
  if (world.account.has(profileId))
    backend.channels.tell(profileId, { type: 'CHAT_MEMBERSHIP', data: { chatId: enrollment.chatId, enrollment } });
  return seat;
}

export function attendeesOf({ world }: Caller, { eventId }: Session): readonly Seat[] {
  return [...world.seat.values()].filter((it) => it.eventId === eventId && it.state === 'ENROLLED');
}

/** How many fit in; nothing if there is no limit. A room without any capacity is for invited people only. */
export function capacityOf({ world }: Caller, { capacity, orgRoomId }: Session): number | undefined {
  // With `??` a session's own 0 is not replaced by the room's capacity; `||` then turns that 0
  // into undefined.
  return (capacity ?? world.room.get(orgRoomId ?? '')?.capacity) || undefined;
}

/** Who watches a hybrid session from elsewhere takes no place. */
export function isFull(caller: Caller, session: Session, isLocal: boolean): boolean {
  const isHybrid = (session.course ?? 'HYBRID') === 'HYBRID';
  const capacity = capacityOf(caller, session);
  if (!capacity || (isHybrid && !isLocal)) return false;
  // With a capacity of 2, a hybrid session with 2 local and 5 remote attendees is full for local
  // ones. In other sessions remote attendees count too.
  return attendeesOf(caller, session).filter((it) => it.isLocal || !isHybrid).length >= capacity;
}

/** Gives the caller a seat, or answers what the caller has to be asked first. */
export function enroll(caller: Caller, session: Session, isLocal: boolean, isConfirmed: boolean): EnrollmentAnswer {
  const { account, world } = caller;
  const { orgId, eventId, period } = session;
  if (session.eventState === 'CANCELED' || period.end < Date.now()) throw refuse('FORBIDDEN');
  const change = { chatId: `LECTURE-${orgId}-${eventId}`, isLocal, isAdd: true };
  const others = [...world.seat.values()].filter((it) => it.profileId === account.id && it.eventId !== eventId && it.state === 'ENROLLED');
  const overlapping = others.flatMap((it) => {
    const other = world.session.get(it.eventId);
    // Strict on both sides: a session that ends at 10:00 does not overlap one that starts at
    // 10:00.
    return other && other.period.start < period.end && period.start < other.period.end ? other : [];
  });

  // Comes before the question about overlaps, since going on the waitlist gives up no other seat.
  if (isFull(caller, session, isLocal)) {
    if (!session.hasWaitlist) return { enrollment: [], confirmationRequests: [{ requestType: 'CAPACITY_REACHED', ...change }] };
    return { enrollment: [showSeat(changeSeat(caller, session, account.id, { state: 'WAITLIST', isLocal }))] };
  }
  if (overlapping.length && !isConfirmed) {
    const events = overlapping.map((it) => it.eventId);
    return { enrollment: [], confirmationRequests: [{ requestType: 'WILL_UNSUBSCRIBE', ...change, orgId, events }] };
  }
  const seat = changeSeat(caller, session, account.id, { state: 'ENROLLED', isLocal });
  return { enrollment: [showSeat(seat), ...overlapping.map((it) => showSeat(leave(caller, it, account.id)))] };
}

/** The seat goes to who has waited longest. */
export function leave(caller: Caller, session: Session, profileId: string): Seat {
  // Has to be stored first, as `isFull` below counts the stored seats.
  const left = changeSeat(caller, session, profileId, { state: 'NONE' });
  const waiting = [...caller.world.seat.values()].filter((it) => it.eventId === session.eventId && it.state === 'WAITLIST');
  const [next] = waiting.sort((a, b) => a.mtime - b.mtime);
  // Looks only at the head of the queue, whose `isLocal` stays as it was.
  if (next && !isFull(caller, session, next.isLocal)) changeSeat(caller, session, next.profileId, { state: 'ENROLLED' });
  return left;
}
