import { ChatId } from '../../../src/core/ids/chat-id';
import { Period, PeriodType } from '../../../src/core/time/period.api';
import { DAY } from '../../../src/core/time/time-units';
import type { BlurbTypeJson } from '../../../src/repositories/chat/blurb-type';
import { EventType } from '../../../src/repositories/organization/event-type';
import { rangeOf } from '../../records/period-range';
import type { Backend } from '../../server/backend';
import type { Caller } from '../../server/protocol';
import { quoted } from '../accounts/blocks';
import { findChat, heldChat, receivedBy } from '../chats/chat-access';
import { membersOf } from '../chats/chat-members';
import type { Message } from '../chats/chats.data';
import { beginReading, changeOf, report } from '../chats/sending';
import { isOfMany } from '../chats/show-chat';
import { isAtBooth } from './meeting-state';
import type { Meeting } from './meetings.data';
import { profileIdOf } from '../../records/event-access';
import { translate } from '../../records/present';

/**
 * Tells what somebody has done with a meeting: in the chat in which it was arranged, and to those participants who are not in that chat in
 * the meeting's own. So everybody reads it once.
 */
export function tellInChat(
  backend: Backend,
  meeting: Meeting,
  accountId: string,
  type: BlurbTypeJson,
  details: Partial<Message> = {},
): void {
  const participants = Object.keys(meeting.rsvp);
  if (participants.length < 2 && !isAtBooth(meeting)) return;
  const content = { ...contentOf(meeting), blurbType: type, ...details };
  const place = placeOf(backend, meeting);
  const readers = place ? membersOf(backend.world, place) : [];
  if (place) report(backend, place, accountId, content);
  if (participants.every((it) => readers.includes(it))) return;
  const isInvitation = type === 'PAIR_EVENT_INVITATION';
  const own = isInvitation ? { ...content, blurbType: 'EVENT_INVITATION' } : content;
  report(backend, `${ChatId.fromEventId(meeting.eventId)}`, accountId, own, readers);
}

function contentOf({ eventId, eventType, period }: Meeting) {
  const linkId = { idType: 'EVENT', identifier: eventId } as const;
  return { eventType: EventType.toJson(EventType.fromJson(eventType)), isPoll: !period, linkId };
}

/** Sends the invitation. In a chat of two people it has words of its own. */
export function inviteInChat(backend: Backend, meeting: Meeting): void {
  const isPair = ['PAIR', 'PROFILE'].some((it) => placeOf(backend, meeting)?.startsWith(`${it}-`));
  tellInChat(backend, meeting, meeting.creator, isPair ? 'PAIR_EVENT_INVITATION' : 'EVENT_INVITATION');
}

export function tellOfMove(backend: Backend, meeting: Meeting, accountId: string): void {
  if (!meeting.period) return;
  const { periodType, isTimed } = Period.fromJson(meeting.period);
  const start = rangeOf(meeting.period, 'UTC').start.getTime();
  // At noon in UTC, it is the same day for nearly all readers.
  const details = { periodType: PeriodType.toJson(periodType), newStartTime: isTimed ? start : start + DAY / 2 };
  tellInChat(backend, meeting, accountId, 'SYS_PERIOD_MOVE', details);
}

/** In the meeting's own chat, who has come gets the invitation, unless it stands there already. The others read who has come and gone. */
export function tellOfMembers(backend: Backend, meeting: Meeting, accountId: string, before: readonly string[]): void {
  const chatId = `${ChatId.fromEventId(meeting.eventId)}`;
  const { added, removed, ...change } = changeOf(before, Object.keys(meeting.rsvp));
  const { messages = [] } = heldChat(backend.world, chatId) ?? {};
  beginReading({ backend, world: backend.world }, chatId, added);
  const uninvited = added.filter((id) => !receivedBy(id, { messages }).some(({ blurbType }) => blurbType === 'EVENT_INVITATION'));
  if (added.length) report(backend, chatId, accountId, { blurbType: 'SYS_CHANGE_MEMBERS', ...change, added, removed: [] }, uninvited);
  if (uninvited.length) {
    const others = Object.keys(meeting.rsvp).filter((id) => !uninvited.includes(id));
    report(backend, chatId, accountId, { ...contentOf(meeting), blurbType: 'EVENT_INVITATION' }, others);
  }
  const say = translate({ world: backend.world });
  const eventName = quoted(meeting, ({ nameSource }) => ({ eventName: say(nameSource) }));
  for (const userId of removed) report(backend, chatId, accountId, { blurbType: 'SYS_KICK_EVENT', userId, ...eventName });
}

/** The chat in which it was arranged. The user's own notes reach nobody else. */
function placeOf({ world }: Pick<Backend, 'world'>, { origin }: Meeting): string | undefined {
  if (!origin) return undefined;
  const chatId = world.chat.get(origin)?.supersededBy ?? origin;
  return membersOf(world, chatId).length > 1 ? chatId : undefined;
}

/** The chat that is kept as a meeting's origin. What everybody can read, such as the chat of a session, is none. */
export function originOf(caller: Caller, chatId: string): string | undefined {
  const { id, supersededBy } = findChat(caller, chatId);
  return isOfMany({ id }) ? undefined : (supersededBy ?? id);
}

/** The chat of two people of an event: that of their accounts, if they know each other, or else that of their profiles. */
export function chatOfTwo(caller: Caller, profileId: string): string | undefined {
  return originOf(caller, `${ChatId.fromProfileId(profileIdOf(caller.account.id), profileId)}`);
}
