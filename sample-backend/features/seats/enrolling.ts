import { DAY } from '../../../src/core/time/time-units';
import type { EnrollmentAnswer } from '../../../src/repositories/enrollment/enrollment.api';
import { newsAddress } from '../accounts/accounts';
import { purchaseOf } from '../bookings/purchases.data';
import { membersOf } from '../chats/chat-members';
import { creditOf, priceOf } from './credits';
import { accountIdOf, memberId, personId, profileIdOf } from '../../records/event-access';
import { changed, timeIn, type Translate, translate } from '../../records/present';
import { type Caller, refuse } from '../../server/protocol';
import { type Seat, seatId, showSeat } from './seats';
import type { Session } from '../programme/sessions.data';
import { clock } from '../../server/clock';
import { mailIn, type SystemMail, systemMails } from '../emails/system-mails';

/** Saves a change to a seat, and notifies its holder, whoever made the change. */
export function changeSeat({ world, backend }: Caller, session: Session, profileId: string, changes: Partial<Seat>): Seat {
  const { orgId, eventId } = session;
  const id = seatId(eventId, profileId);
  const held = world.seat.get(id) ?? { id, orgId, eventId, profileId, state: 'NONE', isLocal: false, checkInCount: 0 };
  const seat = { ...held, ...changes, mtime: clock.now() };
  world.seat.set(id, seat);
  const enrollment = showSeat(seat);
  const accountId = accountIdOf(profileId);
  if (world.account.has(accountId)) {
    const { chatId = '' } = enrollment;
    const members = membersOf(world, chatId);
    const isMember = members.includes(accountId);
    const added = isMember && held.state !== 'ENROLLED' ? [accountId] : [];
    backend.channels.tell(accountId, { type: 'CHAT_MEMBERSHIP', data: { chatId, members, isMember, added, enrollment } });
    backend.channels.tell(accountId, { type: 'CREDIT_CHANGE', data: { orgId } });
  }
  return seat;
}

export function attendeesOf({ world }: Caller, { eventId }: Session): readonly Seat[] {
  return [...world.seat.values()].filter((it) => it.eventId === eventId && it.state === 'ENROLLED');
}

/** The one who has waited longest comes first. */
export function waitingFor({ world }: Caller, { eventId }: Session): readonly Seat[] {
  return [...world.seat.values()].filter((it) => it.eventId === eventId && it.state === 'WAITLIST').sort((a, b) => a.mtime - b.mtime);
}

/**
 * The number of seats; undefined if there is no limit. A room without any capacity is for invited people only, and its chairs do not count for
 * a session that is only online.
 */
export function capacityOf({ world }: Caller, { capacity, course, orgRoomId }: Session): number | undefined {
  return (capacity ?? (course === 'ONLINE' ? undefined : world.room.get(orgRoomId ?? '')?.capacity)) || undefined;
}

/** Whether other people have taken all seats. Remote attendees of a hybrid session do not take a seat. */
function isFull(caller: Caller, session: Session, profileId: string, isLocal: boolean): boolean {
  const isHybrid = (session.course ?? 'HYBRID') === 'HYBRID';
  const capacity = capacityOf(caller, session);
  if (!capacity || (isHybrid && !isLocal)) return false;
  return attendeesOf(caller, session).filter((it) => it.profileId !== profileId && (it.isLocal || !isHybrid)).length >= capacity;
}

/** Gives the caller a seat, or returns the obstacle, or the confirmation that the caller has to give first. */
export function enroll(caller: Caller, session: Session, isLocal: boolean, isConfirmed: boolean): EnrollmentAnswer {
  const { account, world } = caller;
  const { orgId, eventId, period } = session;
  if (session.eventState === 'CANCELED') throw refuse('FORBIDDEN');
  const profileId = profileIdOf(account.id);
  const take = (changes: Partial<Seat>) => showSeat(changeSeat(caller, session, profileId, { isLocal, ...changes }));
  const held = world.seat.get(seatId(eventId, profileId));
  const isEnrolled = held?.state === 'ENROLLED';

  const chatId = `LECTURE-${orgId}-${eventId}`;
  if (!isEnrolled && !isAffordable(caller, session)) return { enrollment: [], insufficientCredit: [chatId] };
  if (isFull(caller, session, profileId, isLocal)) {
    // Enrolling again keeps the place on the waiting list.
    if (held?.state === 'WAITLIST') return { enrollment: [showSeat(held)] };
    if (session.hasWaitlist && !isEnrolled) return { enrollment: [take({ state: 'WAITLIST' })] };
    return { enrollment: [], confirmationRequests: [{ requestType: 'CAPACITY_REACHED', chatId, isLocal, isAdd: true }] };
  }
  if (isEnrolled) return { enrollment: [take({})] };
  const overlapping = [...world.session.values()].filter(
    (it) =>
      it.eventState !== 'CANCELED' &&
      !isForDays(it) &&
      !isForDays(session) &&
      it.period.start < period.end &&
      period.start < it.period.end &&
      Math.min(it.period.end, period.end) > clock.now() &&
      world.seat.get(seatId(it.eventId, profileId))?.state === 'ENROLLED',
  );
  if (overlapping.length && !isConfirmed) {
    const events = overlapping.map((it) => it.eventId);
    return { enrollment: [], confirmationRequests: [{ requestType: 'WILL_UNSUBSCRIBE', chatId, isLocal, isAdd: true, orgId, events }] };
  }
  const seat = take({ state: 'ENROLLED' });
  tellOfSeat(caller, session, profileId);
  confirmProposal(caller, session);
  return { enrollment: [seat, ...overlapping.map((it) => showSeat(leave(caller, it, profileId)))] };
}

/** People drop in on a session that lasts longer than a day, and keep their seats in others. */
function isForDays({ period }: Session): boolean {
  return period.end - period.start >= DAY;
}

function isAffordable({ account, world }: Caller, session: Session): boolean {
  const person = world.person.get(memberId(session.orgId, account.id));
  const { remaining } = (person && creditOf(world, person).enrollment) ?? {};
  return typeof remaining !== 'number' || priceOf(world, session, person!) <= remaining;
}

/** A session proposed by a participant is confirmed when enough people have enrolled. */
function confirmProposal(caller: Caller, session: Session): void {
  const { orgIsPublished, autoPublish } = session;
  if (orgIsPublished || !autoPublish?.mode?.startsWith('ATTENDEES')) return;
  if (attendeesOf(caller, session).length < (autoPublish.limit ?? 0)) return;
  caller.backend.save('session', changed(session, { orgIsPublished: true }));
}

/** The freed seat goes to the person who has waited longest. */
export function leave(caller: Caller, session: Session, profileId: string): Seat {
  const left = changeSeat(caller, session, profileId, { state: 'NONE' });
  giveFreeSeats(caller, session);
  return left;
}

/** To those who wait, in their order. */
function giveFreeSeats(caller: Caller, session: Session): void {
  for (const { profileId, isLocal } of waitingFor(caller, session)) {
    if (isFull(caller, session, profileId, isLocal)) continue;
    changeSeat(caller, session, profileId, { state: 'ENROLLED' });
    tellOfSeat(caller, session, profileId);
  }
}

/** After organisers have changed a session, or its room. */
export function followChange(caller: Caller, before: Session, session: Session): void {
  if (session.eventState === 'CANCELED' || session.period.end <= clock.now()) return;
  tellOfMove(caller, before, session);
  tellSpeakers(caller, before, session);
  giveFreeSeats(caller, session);
}

/** Who gets a seat wants to find the session again; afterwards, they do so by themselves, for its recording and files. */
function tellOfSeat(caller: Caller, session: Session, profileId: string): void {
  if (session.period.end > clock.now()) tellByMail(caller, session, [profileId], (say) => systemMails.seat(say(session.nameSource)));
}

export function tellOfCancellation(caller: Caller, session: Session): void {
  tellByMail(caller, session, everybodyIn(caller, session), (say) => systemMails.sessionCancelled(say(session.nameSource)));
}

/** If the session has another time or room than before, or people can no longer come or take part online, or can come again. */
function tellOfMove(caller: Caller, before: Session, session: Session): void {
  const { period, orgRoomId, course } = session;
  const where = course !== before.course && (course !== 'HYBRID' || before.course === 'ONLINE') ? course : undefined;
  const isElsewhere = before.orgRoomId !== orgRoomId && !(course === 'ONLINE' && !orgRoomId);
  const hasMoved = before.period.start !== period.start || before.period.end !== period.end || isElsewhere;
  if (!hasMoved && !where) return;
  // Nobody has to come to the hall any more from which a session is streamed now.
  const isLeft = where === 'ONLINE' && orgRoomId === before.orgRoomId;
  const isRoomless = !caller.world.room.has(orgRoomId ?? '') && !!before.orgRoomId;
  const how = where ?? (course === 'ONLINE' ? course : isRoomless ? 'ROOMLESS' : undefined);
  const place = isLeft ? { ...session, orgRoomId: null } : session;
  const speakers = session.speakers?.filter((it) => before.speakers?.includes(it)); // the others read that they contribute
  tellByMail(caller, session, everybodyIn(caller, { ...session, speakers }), (say, locale) =>
    systemMails.sessionMoved(say(session.nameSource), timeAndRoom(caller, place, say, locale), how),
  );
}

/** Of a published session: those who no longer have to come, and those who stand in. */
function tellSpeakers(caller: Caller, before: Session, session: Session): void {
  if (!session.orgIsPublished) return;
  const missing = (from: Session, others: Session) => (others.speakers ?? []).filter((it) => !from.speakers?.includes(it));
  tellByMail(caller, session, missing(session, before), (say) => systemMails.contribution(say(session.nameSource)));
  tellByMail(caller, session, missing(before, session), (say, locale) =>
    systemMails.contribution(say(session.nameSource), timeAndRoom(caller, session, say, locale)),
  );
}

function timeAndRoom({ world }: Caller, { orgId, period, orgRoomId }: Session, say: Translate, locale: string): string {
  return [timeIn(world, orgId, locale, period), say(world.room.get(orgRoomId ?? '')?.nameSource)].filter(Boolean).join(', ');
}

/** Who speaks, has a seat or waits for one, and who answers for the exhibitor that has booked the session. */
function everybodyIn({ world }: Caller, { orgId, eventId, orgVendorId, speakers }: Session): ReadonlySet<string> {
  const guests = [...world.seat.values()].filter((seat) => seat.eventId === eventId && seat.state !== 'NONE').map((seat) => seat.profileId);
  const hosts = purchaseOf(world, orgId, eventId).purchase && world.exhibitor.get(orgVendorId ?? '')?.admins?.map(profileIdOf);
  return new Set([...(speakers ?? []), ...guests, ...(hosts ?? [])]);
}

function tellByMail(
  { backend, world }: Caller,
  { orgId, eventId }: Session,
  profileIds: Iterable<string>,
  news: (say: Translate, locale: string) => SystemMail,
): void {
  for (const id of profileIds) {
    const account = world.account.get(accountIdOf(id));
    // Speakers whom organisers have entered have no account.
    const to = account ? newsAddress(account) : world.person.get(personId(orgId, id))?.email;
    const { locale = 'EN_US' } = account ?? {};
    const mail = mailIn(locale, news(translate({ world, language: locale }, orgId), locale));
    if (to) backend.sendLink({ to, ...mail }, { actionType: 'LECTURE', orgId, eventId, actionTarget: 'INFO' });
  }
}
