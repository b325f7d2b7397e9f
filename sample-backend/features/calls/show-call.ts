import { ChatType } from '../../../src/core/ids/chat-id';
import { HOUR, SECOND } from '../../../src/core/time/time-units';
import type { PhoneJson } from '../../../src/repositories/phone/phone.api';
import { present } from '../../records/present';
import { clock } from '../../server/clock';
import type { Caller } from '../../server/protocol';
import { asRead, hearsOf } from '../accounts/blocks';
import { membersOf, partsOf } from '../chats/chat-members';
import type { PhoneCall } from './calls.data';
import { isIn } from './running-calls';

/** A call as the caller sees it. It can still ring for them while others talk already. */
export function show(caller: Caller, call: PhoneCall): PhoneJson {
  const { id: phoneId, ctime, mtime, phoneType, url, creatorId, chatId, eventId = null, isEmergency, room } = call;
  const common = { phoneId, ctime, mtime, phoneType, creatorId, chatId, eventId, isEmergency, phoneState: stateFor(caller, call) };
  if (phoneType !== 'JITSI') return { ...common, url };
  const server = new URL(caller.backend.url);
  return {
    ...common,
    server: server.host,
    url: new URL(`/sample/video/rooms/${room}`, server).href,
    room,
    subject: subjectOf(caller, call),
  };
}

/** For who has blocked the one who calls, nothing rings; they stay among the called, so that the other does not learn of it. */
function stateFor({ account, world }: Caller, call: PhoneCall): PhoneJson['phoneState'] {
  if (call.end) return call.end;
  if (call.called.includes(account.id) && hearsOf(world, account.id, call)) return 'RINGING';
  if (isIn(call, account.id) && (call.isWaiting || isCallingHost(call))) return 'RINGING';
  return call.isWaiting ? 'DECLINED' : 'IN_CALL';
}

/** Whoever comes first into a discussion stays there, also if the host does not come. */
function isCallingHost({ chatId, called, members }: PhoneCall): boolean {
  return partsOf(chatId).type === ChatType.LECTURE && !!called.length && Object.keys(members).length === 1;
}

/** What the meeting server shows above the call. */
function subjectOf(caller: Caller, { chatId, eventId }: PhoneCall): string {
  const { account, world } = caller;
  const { type, ids } = partsOf(chatId);
  const meeting = world.meeting.get(eventId ?? '');
  const exhibitor = type === ChatType.VENDOR_USER ? world.exhibitor.get(ids[1]) : undefined;
  const named = world.session.get(eventId ?? '') ?? (meeting && asRead(account.id, meeting)) ?? exhibitor;
  const { name } =
    (named && present(named, caller, false)) ?? (type === ChatType.GROUP ? asRead(account.id, world.group.get(ids[0])!) : {});
  return (
    name ||
    membersOf(world, chatId)
      .flatMap((it) => world.account.get(it)?.name ?? [])
      .join(', ')
  );
}

/** Admits the caller to the room on the meeting server, which shows their name. */
export function tokenFor({ account, backend }: Caller, { room }: PhoneCall): string {
  const { id, name, photo } = account;
  const avatar = photo ? new URL(photo, backend.url).href : undefined;
  const exp = Math.floor((clock.now() + 12 * HOUR) / SECOND);
  return backend.tokens.signForService({ aud: 'jitsi', room, exp, context: { user: { id, name, avatar } } });
}
