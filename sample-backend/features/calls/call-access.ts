import { ChatType } from '../../../src/core/ids/chat-id';
import { Period } from '../../../src/core/time/period.api';
import { HOUR } from '../../../src/core/time/time-units';
import { type Caller, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';
import { findChat } from '../chats/chat-access';
import { membersFor, membersOf, partsOf } from '../chats/chat-members';
import { profileIdOf, rightsOf } from '../../records/event-access';
import { findMeeting, isHost, isMember } from '../meetings/meeting-access';
import type { Meeting } from '../meetings/meetings.data';
import { hostsOf } from '../programme/discussions.data';
import type { Session } from '../programme/sessions.data';
import { visibleSession } from '../programme/session-access';
import { seatId } from '../seats/seats';
import type { PhoneCall } from './calls.data';

/** How long after the end of a session or a meeting people may still begin a call. */
const GRACE = HOUR;

/** A call that the caller may see and join. */
export function findCall(caller: Caller, phoneId: string): PhoneCall {
  const call = caller.world.phone.get(phoneId);
  if (!call) throw refuse('NOT_FOUND');
  if (!isAdmitted(caller, call)) throw refuse('FORBIDDEN');
  return call;
}

/** The members of the chat, and those of the meeting. A session has rules of its own. */
export function isAdmitted(caller: Caller, { chatId, eventId }: Pick<PhoneCall, 'chatId' | 'eventId'>): boolean {
  const session = sessionOf(caller, chatId);
  if (session) return isAdmittedTo(caller, session);
  const meeting = caller.world.meeting.get(eventId ?? '');
  const isOfMeeting = !!meeting && (isMember(caller, meeting) || isHost(caller, meeting));
  return isOfMeeting || membersOf(caller.world, chatId).includes(caller.account.id);
}

/** The session whose chat it is. Refuses those who may not see it. */
export function sessionOf(caller: Caller, chatId: string): Session | undefined {
  const { type, ids } = partsOf(chatId);
  return type === ChatType.LECTURE ? visibleSession(caller, ids[0], ids[1]) : undefined;
}

function isAdmittedTo(caller: Caller, { orgId, eventId, phone, speakers }: Session): boolean {
  const { account, world } = caller;
  if (!phone || phone === 'NONE') return false;
  const profileId = profileIdOf(account.id);
  if (speakers?.includes(profileId) || rightsOf(caller, orgId).isOrganiser) return true;
  return phone === 'EVERYONE' || (phone === 'ENROLLED' && world.seat.get(seatId(eventId, profileId))?.state === 'ENROLLED');
}

/** The chat in which a new call takes place. Refuses those who do not belong to it, or to the meeting that the call is for. */
export function placeOf(caller: Caller, chatId: string, eventId: string | null): string {
  const { type } = partsOf(chatId);
  if (type === ChatType.VENDOR_ANON) throw refuse('FORBIDDEN'); // visitors have no calls
  if (eventId && type !== ChatType.LECTURE) findMeeting(caller, eventId, isMember, isHost);
  const isOwnChat = type === ChatType.LECTURE || chatId === `EVENT-${eventId}`;
  const { supersededBy } = isOwnChat ? {} : findChat(caller, chatId);
  const place = { chatId: supersededBy ?? chatId, eventId: eventId ?? undefined };
  if (!isAdmitted(caller, place)) throw refuse('FORBIDDEN');
  return place.chatId;
}

/** Whether somebody is rung by calls that belong to no meeting. People choose that themselves. */
export function wantsCalls({ world }: Caller, accountId: string): boolean {
  return world.account.get(accountId)?.isReachableVideo !== false;
}

/** Whether people can be called without a meeting. Exhibitors have it in their package, and larger groups can meet without any ringing. */
export function isReachable(caller: Caller, chatId: string): boolean {
  const { account, world } = caller;
  const { type, ids } = partsOf(chatId);
  const isExhibitor = type === ChatType.VENDOR_USER;
  if (isExhibitor && (world.exhibitor.get(ids[1])?.quota?.directCallV2 ?? 'NONE') === 'NONE') return false;
  const others = membersFor(world, chatId, account.id).filter((it) => it !== account.id);
  return others.some((it) => wantsCalls(caller, it)) || (others.length !== 1 && !isExhibitor);
}

/** Whether a session or meeting was cancelled, or has ended long ago. Discussions stay open. */
export function isPast(event: Session | Meeting): boolean {
  const { eventState, period } = event;
  const end = period && !hostsOf(event).length && Period.fromJson(period).end.getTime();
  return eventState === 'CANCELED' || (!!end && end + GRACE < clock.now());
}
