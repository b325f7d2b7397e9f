import { ChatId } from '../../../src/core/ids/chat-id';
import type { BoothChangeMessage } from '../../../src/repositories/event/event-booth.api';
import type { EventJson } from '../../../src/repositories/event/event.api';
import { EventType } from '../../../src/repositories/organization/event-type';
import { asRead } from '../accounts/blocks';
import { putOut } from '../calls/running-calls';
import { chatMessage } from '../chats/sending';
import { mayChooseAdmins } from '../exhibitors/exhibitor-access';
import type { Backend } from '../../server/backend';
import { only, present } from '../../records/present';
import { refuseWith } from '../../records/refuse-with';
import { type Caller, callerWith, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';
import { tellInChat } from './meeting-chats';
import { isVoting, nextTimeOf, stateOf } from './meeting-state';
import type { Meeting } from './meetings.data';
import { profileIdOf } from '../../records/event-access';
import { systemTexts as texts } from '../../world/words';

export type Right = (caller: Caller, meeting: Meeting) => boolean;

export const isMember: Right = ({ account }, { rsvp }) => account.id in rsvp;
export const isAdmin: Right = ({ account }, { admins }) => admins.includes(account.id);

/** The caller is an admin of the exhibitor that the meeting is with, or an organiser. */
export const isHost: Right = (caller, { orgVendorId }) => {
  const exhibitor = caller.world.exhibitor.get(orgVendorId ?? '');
  return !!exhibitor && mayChooseAdmins(caller, exhibitor);
};

const cancelled = texts(
  'This meeting was cancelled.',
  'Dieses Treffen wurde abgesagt.',
  'Ce rendez-vous a été annulé.',
  'Esta reunión se ha cancelado.',
  'Esta reunião foi cancelada.',
);

/** Finds a meeting to which the caller has at least one of the given rights. */
export function findMeeting(caller: Caller, eventId: string, ...rights: readonly Right[]): Meeting {
  const meeting = caller.world.meeting.get(eventId);
  if (!meeting) throw refuse('NOT_FOUND');
  if (!rights.some((isAllowed) => isAllowed(caller, meeting))) throw refuse('FORBIDDEN');
  return meeting;
}

/** The same, for a change: a meeting that was cancelled stays as it is. */
export function findPlanned(caller: Caller, eventId: string, ...rights: readonly Right[]): Meeting {
  const meeting = findMeeting(caller, eventId, ...rights);
  if (meeting.eventState === 'CANCELED') throw refuseWith(caller, cancelled);
  return meeting;
}

/** The same, for a change that only its organisers make. */
export function findOwn(caller: Caller, eventId: string, find = findPlanned): Meeting {
  const meeting = find(caller, eventId, isMember);
  if (!isAdmin(caller, meeting)) throw refuse('NOT_PERMITTED');
  return meeting;
}

export function refuseOver(caller: Caller) {
  return refuseWith(
    caller,
    texts(
      'This meeting is over.',
      'Dieses Treffen ist vorbei.',
      'Ce rendez-vous est terminé.',
      'Esta reunión ha terminado.',
      'Esta reunião já terminou.',
    ),
  );
}

export function refusePast(caller: Caller) {
  return refuseWith(
    caller,
    texts(
      'This time has already passed.',
      'Diese Zeit ist schon vorbei.',
      'Cet horaire est déjà passé.',
      'Esta hora ya ha pasado.',
      'Este horário já passou.',
    ),
  );
}

export function refuseClosed(caller: Caller) {
  const words = texts(
    'The ballot is closed, you cannot vote on it any more.',
    'Diese Abstimmung ist beendet. Sie können nicht mehr abstimmen.',
    'Ce vote est clos, vous ne pouvez plus y participer.',
    'La votación está cerrada, ya no puedes votar.',
    'Esta votação está encerrada, já não pode votar.',
  );
  return refuseWith(caller, words, 'CLOSED');
}

const internal = ['progressId', 'timezone', 'votes', 'isConfirmed', 'cancelledBy', 'formerTexts', 'unreached'];

export function showMeeting(caller: Caller, saved: Meeting): EventJson {
  const { account } = caller;
  const unreached = saved.creator === account.id ? (saved.unreached ?? []) : [];
  const meeting = { ...saved, rsvp: { ...Object.fromEntries(unreached.map((id) => [id, 'NONE'])), ...saved.rsvp } };
  const read = asRead(account.id, meeting);
  const shown: Meeting = {
    ...only(read, (field) => !internal.includes(field)),
    eventType: EventType.fromJson(meeting.eventType),
    eventState: stateOf(meeting),
    nextTime: nextTimeOf(meeting),
    photo: read.backgroundImage,
    memberProfiles: meeting.orgId ? Object.keys(meeting.rsvp).map(profileIdOf) : [],
    iAmCreator: meeting.creator === account.id,
    iAmAdmin: meeting.admins.includes(account.id),
  };
  return present(shown, caller, false);
}

/** What the answer to a change carries. */
export function answerWith(caller: Caller, { eventId }: Pick<Meeting, 'eventId'>) {
  const meeting = caller.world.meeting.get(eventId)!;
  return { eventId, event: showMeeting(caller, meeting) };
}

/** Saves a change, and notifies the participants, including those who were removed. */
export function saveMeeting({ backend }: Pick<Caller, 'backend'>, meeting: Meeting, fields: Partial<Meeting>): Meeting {
  const changed = { ...meeting, ...fields, mtime: Math.max(clock.now(), meeting.mtime + 1) };
  const saved = { ...changed, eventState: stateOf(changed) };
  const before = backend.world.meeting.get(saved.id);
  backend.world.meeting.set(saved.id, saved);
  tellOfMeeting(backend, saved, before);
  const hasBegun = before && before.eventState !== 'RUNNING' && saved.eventState === 'RUNNING';
  if (hasBegun) tellInChat(backend, saved, saved.creator, 'PAIR_EVENT_REMINDER');
  return saved;
}

export function removeMeeting({ backend }: Caller, meeting: Meeting): void {
  backend.world.meeting.delete(meeting.id);
  tellOfMeeting(backend, undefined, meeting);
}

/**
 * Sends each participant the meeting, or a removal if they no longer may see it. Those who answer for the exhibitor hear that there is
 * something to read.
 */
function tellOfMeeting(backend: Backend, saved: Meeting | undefined, before: Meeting | undefined): void {
  const { world, channels } = backend;
  const { eventId, orgId, orgVendorId } = (saved ?? before)!;
  const [now = {}, former = {}] = [saved?.rsvp, before?.rsvp];
  const hosts = orgVendorId ? [...(world.exhibitor.get(orgVendorId)?.admins ?? []), ...(world.event.get(orgId)?.admins ?? [])] : [];
  const isSame = Object.keys(now).join() === Object.keys(former).join();
  const chatId = `${ChatId.fromEventId(eventId)}`;
  putOut(
    { backend, world },
    chatId,
    Object.keys(former).filter((it) => !(it in now)),
  );
  const wasVotedOn = !!before && isVoting(before);
  // The exhibitor's free times have changed. The apps that show them read them again.
  if (orgVendorId && takenTime(saved) !== takenTime(before))
    channels.tellAll({ type: 'VENDOR_BOOTH_ROSTER_CHANGE', data: { orgId, vendorId: orgVendorId } }, orgId);
  for (const accountId of new Set([...Object.keys(former), ...Object.keys(now), ...hosts])) {
    if (!world.account.has(accountId)) continue;
    const reader = callerWith({ accountId, scope: ['LOGIN'] }, backend);
    if (saved && isMember(reader, saved)) channels.tell(accountId, { type: 'EVENT_MAJOR', data: showMeeting(reader, saved) });
    else if (saved && isHost(reader, saved))
      channels.tell(accountId, {
        type: 'VENDOR_EVENT_BOOTH',
        data: { orgId, vendorId: orgVendorId!, eventIds: [eventId], iAmAdmin: true } satisfies BoothChangeMessage,
      });
    else channels.tell(accountId, { type: 'EVENT_DELETE', data: { eventIds: [eventId] } });
    if (wasVotedOn || (saved && isVoting(saved))) channels.tell(accountId, { type: 'BALLOT_MAJOR', data: { eventId } });
    if (accountId in now !== accountId in former) channels.tell(accountId, { type: 'FILOFAX_CHANGE', data: {} });
    const isInChat = accountId in now || accountId in former;
    if (saved && !isSame && isInChat) channels.tell(accountId, chatMessage('CHAT_CHANGE', { chatId }));
  }
}

function takenTime(meeting: Meeting | undefined): string | undefined {
  return meeting && meeting.eventState !== 'CANCELED' ? JSON.stringify(meeting.period) : undefined;
}
