import { ChatType } from '../../../src/core/ids/chat-id';
import { phoneApi, type PhoneJson, phoneTrackApi } from '../../../src/repositories/phone/phone.api';
import { newId, readEach } from '../../records/entities';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { membersFor, membersOf, partsOf } from '../chats/chat-members';
import { findPerson } from '../people/people-access';
import { hostsOf } from '../programme/discussions.data';
import type { Session } from '../programme/sessions.data';
import { findCall, isAdmitted, isPast, isReachable, placeOf, sessionOf, wantsCalls } from './call-access';
import { callIn, callSettings, type PhoneCall } from './calls.data';
import { change, decline, enter, isIn, leave } from './running-calls';
import { show, tokenFor } from './show-call';
import { accountIdOf, profileIdOf } from '../../records/event-access';

on(phoneApi.read, ['LOGIN'], ({ phoneIdList }, caller) => ({
  phoneById: readEach(phoneIdList, (phoneId) => show(caller, findCall(caller, phoneId))),
}));

/** Two people who call each other at the same time, or who both open a meeting's call, come into one. */
on(phoneApi.create, ['LOGIN'], ({ chatId: wanted, eventId, phoneType, room }, caller) => {
  const { account, world } = caller;
  const chatId = placeOf(caller, wanted, eventId);
  const running = callIn(world, chatId) ?? callFor(caller, eventId);
  if (running) return { phone: show(caller, running) };

  const session = sessionOf(caller, chatId);
  const event = session ?? world.meeting.get(eventId ?? '');
  if (event && isPast(event)) return refuse('EXPIRED');
  const isExpected = !!event || !!room.videoId;
  if (!isExpected && !isReachable(caller, chatId)) return refuse('FORBIDDEN');
  const kind = session ? kindOf(session) : { phoneType: phoneType ?? 'JITSI' };
  if (kind.phoneType !== 'JITSI' && !kind.url) return refuse('BAD_REQUEST');

  const { ringingTime, isEmergency } = world.callSettings.get(callSettings.id)!;
  const [id, now] = [newId(), clock.now()];
  const place = ownRoom(caller, chatId, room) ?? { room: `call-${id}` };
  const invited = isOwnerIn(caller, place) ? [] : calledIn(caller, chatId, session);
  const called = invited.filter((it) => isExpected || wantsCalls(caller, it));
  const call = change(caller, {
    ...{ id, chatId, eventId: event?.eventId, creatorId: account.id, ctime: now, mtime: now, isEmergency, ...kind },
    ...{ ...place, called, ringsUntil: now + ringingTime, isWaiting: !session && !!called.length },
    members: { [account.id]: now },
  });
  return { phone: show(caller, call) };
});

on(phoneApi.join, ['LOGIN'], ({ phoneId }, caller) => {
  const call = findCall(caller, phoneId);
  if (call.end) return refuse('EXPIRED');
  const phone = show(caller, enter(caller, call, caller.account.id));
  return { phone, token: phone.phoneType === 'JITSI' ? tokenFor(caller, call) : null };
});

on(phoneApi.decline, ['LOGIN'], ({ phoneId }, caller) => {
  const call = findCall(caller, phoneId);
  const isCalled = call.called.includes(caller.account.id);
  return { phone: show(caller, isCalled ? decline(caller, call, caller.account.id) : call) };
});

on(phoneApi.hangup, ['LOGIN'], ({ phoneId }, caller) => {
  const call = findCall(caller, phoneId);
  return { phone: show(caller, isIn(call, caller.account.id) ? leave(caller, call, caller.account.id) : call) };
});

/** Somebody who was out of reach for a while is back in the call with the first sign of life. */
on(phoneTrackApi.update, ['LOGIN'], ({ phoneId }, caller) => {
  const call = findCall(caller, phoneId);
  const { id } = caller.account;
  if (call.end) return refuse('NOT_FOUND');
  if (isIn(call, id)) caller.world.phone.set(call.id, { ...call, members: { ...call.members, [id]: clock.now() } });
  else enter(caller, call, id);
  return {};
});

on(phoneTrackApi.list, ['LOGIN'], ({ phoneId }, caller) => ({
  members: Object.keys(findCall(caller, phoneId).members).map((id) => ({ profileId: profileIdOf(id) })),
}));

/** The call that runs for a meeting, also if it was started in another chat. */
function callFor(caller: Caller, eventId: string | null): PhoneCall | undefined {
  return [...caller.world.phone.values()].find((it) => !!eventId && it.eventId === eventId && !it.end && isAdmitted(caller, it));
}

/** Sessions may take place on the server of another provider. */
function kindOf({ phoneType = 'JITSI', phoneProvider }: Session): Pick<PhoneCall, 'phoneType' | 'url'> {
  return { phoneType: phoneType as PhoneJson['phoneType'], url: phoneProvider?.url ?? undefined };
}

/** Whom a call rings: the other members of the chat, and of a session only its host. */
function calledIn({ account, world }: Caller, chatId: string, session: Session | undefined): readonly string[] {
  const { type, ids } = partsOf(chatId);
  const rsvp = type === ChatType.EVENT ? world.meeting.get(ids[0])?.rsvp : {};
  const invited = session ? hostsOf(session) : membersFor(world, chatId, account.id);
  return invited.filter((it) => it !== account.id && rsvp?.[it] !== 'NO');
}

type Place = Pick<PhoneCall, 'room' | 'ownerId'>;
type RoomRequest = { readonly orgId: string | null; readonly profileId: string | null; readonly videoId: string | null };

/** Somebody's own video room. Each guest comes into it from their chat with the owner. */
function ownRoom(caller: Caller, chatId: string, { orgId, profileId, videoId }: RoomRequest): Place | undefined {
  if (!orgId || !profileId || !videoId) return undefined;
  findPerson(caller, orgId, profileId);
  const ownerId = accountIdOf(profileId);
  if (!membersOf(caller.world, chatId).includes(ownerId) || !/^[\w-]+$/.test(videoId)) throw refuse('BAD_REQUEST');
  return { room: `room-${orgId}-${profileId}-${videoId}`, ownerId };
}

function isOwnerIn({ world }: Caller, { room, ownerId }: Place): boolean {
  return !!ownerId && [...world.phone.values()].some((it) => it.room === room && !it.end && isIn(it, ownerId));
}
