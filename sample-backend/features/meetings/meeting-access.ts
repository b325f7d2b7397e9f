import { ChatId } from '../../../src/core/ids/chat-id';
import { Period } from '../../../src/core/time/period.api';
import type { EventJson } from '../../../src/repositories/event/event.api';
import { EventType } from '../../../src/repositories/organization/event-type';
import { chatMessage } from '../chats/sending';
import { mayEdit } from '../exhibitors/exhibitor-access';
import type { Meeting } from './meetings.data';
import { localeOf, present } from '../../records/present';
import { Caller, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';

export type Right = (caller: Caller, meeting: Meeting) => boolean;

export const isMember: Right = ({ account }, { rsvp }) => account.id in rsvp;
export const isAdmin: Right = ({ account }, { admins }) => admins.includes(account.id);

/** The caller may edit the exhibitor that the meeting is with. */
export const isHost: Right = (caller, { orgVendorId }) => {
  const exhibitor = caller.world.exhibitor.get(orgVendorId ?? '');
  return !!exhibitor && mayEdit(caller, exhibitor);
};

/** Finds a meeting to which the caller has at least one of the given rights. */
export function findMeeting(caller: Caller, eventId: string, ...rights: readonly Right[]): Meeting {
  const meeting = caller.world.meeting.get(eventId);
  if (!meeting) throw refuse('NOT_FOUND');
  if (!rights.some((isAllowed) => isAllowed(caller, meeting))) throw refuse('FORBIDDEN');
  return meeting;
}

export function showMeeting(caller: Caller, meeting: Meeting): EventJson {
  const { account } = caller;
  const shown: Meeting = {
    ...meeting,
    eventType: EventType.fromJson(meeting.eventType),
    eventState: stateOf(meeting),
    nextTime: nextTimeOf(meeting),
    memberProfiles: meeting.orgId ? Object.keys(meeting.rsvp) : [],
    iAmCreator: meeting.creator === account.id,
    iAmAdmin: meeting.admins.includes(account.id),
  };
  return present(shown, localeOf(caller), false);
}

export function nextTimeOf({ period, dueDate }: Meeting): number {
  return period ? Period.fromJson(period).start.getTime() : (dueDate ?? 0);
}

export function stateOf({ eventState, period, dueDate, rsvp }: Meeting): EventJson['eventState'] {
  if (eventState === 'CANCELED') return eventState;
  const [now, replies] = [clock.now(), Object.values(rsvp)];
  if (!period) return dueDate && dueDate < now ? 'OVERDUE' : replies.length > 2 ? 'VOTING' : 'VOTING_TWO';
  const { start, end } = Period.fromJson(period);
  if (end.getTime() <= now) return 'PAST';
  if (start.getTime() <= now) return 'RUNNING';
  return replies.length < 2 || (replies.length === 2 && replies.includes('NONE')) ? 'SCHEDULED_ONE' : 'SCHEDULED';
}

/** Saves a change, and notifies the participants, including those who were removed. */
export function saveMeeting(caller: Caller, meeting: Meeting, fields: Partial<Meeting>): { readonly eventId: string } {
  const saved = { ...meeting, ...fields, mtime: clock.now() };
  caller.world.meeting.set(saved.id, saved);
  tellOfMeeting(caller, { ...saved, rsvp: { ...meeting.rsvp, ...saved.rsvp } });
  return { eventId: saved.id };
}

/** Sends each recipient the meeting as they may see it, or a removal if they no longer may. */
export function tellOfMeeting({ world, backend, claims }: Caller, { eventId, orgVendorId, rsvp }: Meeting): void {
  const meeting = world.meeting.get(eventId);
  const hosts = world.exhibitor.get(orgVendorId ?? '')?.admins ?? [];
  for (const accountId of new Set([...Object.keys(rsvp), ...hosts])) {
    const account = world.account.get(accountId);
    if (!account) continue;
    const reader: Caller = { world, backend, account, claims: { ...claims!, accountId } };
    const isShown = meeting && (isMember(reader, meeting) || isHost(reader, meeting));
    backend.channels.tell(
      accountId,
      isShown ? { type: 'EVENT_MAJOR', data: showMeeting(reader, meeting) } : { type: 'EVENT_DELETE', data: { eventIds: [eventId] } },
    );
    backend.channels.tell(accountId, { type: 'FILOFAX_CHANGE', data: {} });
    // Its members may have changed.
    if (meeting) backend.channels.tell(accountId, chatMessage('CHAT_CHANGE', { chatId: `${ChatId.fromEventId(eventId)}` }));
  }
}
