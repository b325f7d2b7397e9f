import { ChatType } from '../../../src/core/ids/chat-id';
import { cinemaApi, type CinemaItemJson, type CinemaJson } from '../../../src/repositories/phone/phone.api';
import { present } from '../../records/present';
import { type Caller, on, refuse } from '../../server/protocol';
import { partsOf } from '../chats/chat-members';
import { findCall } from './call-access';
import { films, type PhoneCall } from './calls.data';
import { isIn, play } from './running-calls';

on(cinemaApi.read, ['LOGIN'], ({ phoneId }, caller) => ({ cinema: showCinema(caller, findCall(caller, phoneId)) }));

on(cinemaApi.start, ['LOGIN'], ({ phoneId, video }, caller) => {
  const call = ownCall(caller, phoneId);
  const { uniqueId } = showCinema(caller, call).items.find((it) => it.video.url === video.url) ?? {};
  return uniqueId ? { cinema: showCinema(caller, play(caller, call, uniqueId)) } : refuse('NOT_FOUND');
});

on(cinemaApi.stop, ['LOGIN'], ({ phoneId }, caller) => ({
  cinema: showCinema(caller, play(caller, ownCall(caller, phoneId), undefined)),
}));

/** Only those who are in a call choose what it shows. */
function ownCall(caller: Caller, phoneId: string): PhoneCall {
  const call = findCall(caller, phoneId);
  if (call.end || !isIn(call, caller.account.id)) throw refuse('FORBIDDEN');
  return call;
}

/** The films of the event to which the call's session, meeting or exhibitor belongs. */
function showCinema(caller: Caller, { id, mtime, chatId, eventId, filmId }: PhoneCall): CinemaJson {
  const { type, ids } = partsOf(chatId);
  const isOfEvent = type === ChatType.LECTURE || type === ChatType.VENDOR_USER;
  const orgId = isOfEvent ? ids[0] : caller.world.meeting.get(eventId ?? '')?.orgId;
  const items = (films[orgId ?? ''] ?? []).map((it) => present(it, caller, false, orgId) as CinemaItemJson);
  return { phoneId: id, mtime, items, video: items.find((it) => it.uniqueId === filmId)?.video ?? null };
}
