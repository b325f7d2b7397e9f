import type { FastifyInstance } from 'fastify';
import { ChatType } from '../../../src/core/ids/chat-id';
import { SECOND } from '../../../src/core/time/time-units';
import type { BlurbTypeJson } from '../../../src/repositories/chat/blurb-type';
import { only } from '../../records/present';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';
import type { Caller } from '../../server/protocol';
import type { World } from '../../world';
import { membersOf, partsOf } from '../chats/chat-members';
import { hearsOf } from '../accounts/blocks';
import { chatMessage, readersOf, report } from '../chats/sending';
import { isOfMany, showsCall } from '../chats/show-chat';
import { callIn, callSettings, type PhoneCall } from './calls.data';

type Place = Pick<Caller, 'backend' | 'world'>;

export function isIn({ members }: PhoneCall, accountId: string): boolean {
  return accountId in members;
}

export function enter(place: Place, call: PhoneCall, accountId: string): PhoneCall {
  const members = { ...call.members, [accountId]: clock.now() };
  const isAnswer = call.isWaiting && accountId !== call.creatorId;
  if (isAnswer) tellInChat(place, call, 'SYS_PHONE_ACCEPTED');
  return change(place, call, { members, called: calledAfter(call, accountId), isWaiting: call.isWaiting && !isAnswer });
}

/** For whom a call rings on when somebody has come. Of an exhibitor's people, one is enough. */
function calledAfter({ chatId, called }: PhoneCall, accountId: string): readonly string[] {
  const { type, ids } = partsOf(chatId);
  return without(called, accountId).filter((it) => type !== ChatType.VENDOR_USER || it === ids[2]);
}

/** Whoever is on time for a meeting can wait there, whatever the others do. */
export function decline(place: Place, call: PhoneCall, accountId: string): PhoneCall {
  const called = without(call.called, accountId);
  if (!call.isWaiting || called.length) return change(place, call, { called });
  tellInChat(place, call, 'SYS_PHONE_DECLINED');
  return change(place, call, call.eventId ? { called, isWaiting: false } : { called, end: 'DECLINED' });
}

/** A call between two people ends when one of them leaves, any other with the last one. */
export function leave(place: Place, call: PhoneCall, accountId: string): PhoneCall {
  const members = only(call.members, (it) => it !== accountId);
  const isOver = !Object.keys(members).length || isForTwo(call);
  return isOver ? end(place, { ...call, members }) : change(place, call, { members });
}

/** Takes people out of the call of a chat to which they no longer belong. */
export function putOut(place: Place, chatId: string, accountIds: readonly string[]): void {
  for (const accountId of accountIds) {
    const call = callIn(place.world, chatId);
    if (call && isIn(call, accountId)) leave(place, call, accountId);
    else if (call?.called.includes(accountId)) decline(place, call, accountId);
  }
}

/** Shows a film to everybody in the call, or none any more. */
export function play(place: Place, call: PhoneCall, filmId: string | undefined): PhoneCall {
  const saved = change(place, call, { filmId });
  const message = { type: filmId ? 'CINEMA_START' : 'CINEMA_STOP', data: { phoneId: call.id } } as const;
  for (const accountId of Object.keys(call.members)) place.backend.channels.tell(accountId, message);
  return saved;
}

/** Saves a change of a call, and tells everybody who hears of it. */
export function change(place: Place, call: PhoneCall, fields: Partial<PhoneCall> = {}): PhoneCall {
  const { backend, world } = place;
  const before = world.phone.get(call.id);
  const saved = { ...call, ...fields, mtime: Math.max(clock.now(), (before?.mtime ?? 0) + 1) };
  world.phone.set(saved.id, saved);
  const message = { type: 'PHONE_CHANGE', data: { phoneId: saved.id } } as const;
  for (const accountId of hearersOf(world, saved, before)) backend.channels.tell(accountId, message);
  if (!before || !before.end !== !saved.end) tellOfChat(place, saved);
  return saved;
}

/** Ends what nobody answers, except at a meeting, and notices who has gone without a word. */
export function followCalls(app: FastifyInstance, backend: Backend): void {
  const timer = setInterval(() => {
    const place = { backend, world: backend.world };
    for (const call of place.world.phone.values()) if (!call.end) follow(place, call);
  }, SECOND);
  app.addHook('onClose', () => clearInterval(timer));
}

function follow(place: Place, call: PhoneCall): void {
  const { eventId, members, called, ringsUntil, isWaiting } = call;
  const now = clock.now();
  const { longestSilence } = place.world.callSettings.get(callSettings.id)!;
  const silent = Object.keys(members).find((it) => members[it]! + longestSilence < now);
  if (silent) leave(place, call, silent);
  else if (called.length && ringsUntil < now) {
    if (isWaiting && !eventId) return void end(place, call);
    if (isWaiting) tellInChat(place, call, 'SYS_PHONE_MISSED');
    change(place, call, { called: [], isWaiting: false });
  }
}

function end(place: Place, call: PhoneCall): PhoneCall {
  if (call.isWaiting) tellInChat(place, call, 'SYS_PHONE_MISSED');
  return change(place, call, { called: [], members: {}, filmId: undefined, end: 'HANGUP' });
}

function isForTwo({ chatId, ownerId }: PhoneCall): boolean {
  const { type } = partsOf(chatId);
  return !ownerId && (type === ChatType.PAIR || type === ChatType.PROFILE);
}

/** The message names who has called. */
function tellInChat({ backend }: Place, { chatId, creatorId }: PhoneCall, blurbType: BlurbTypeJson): void {
  report(backend, chatId, creatorId, { blurbType });
}

/** Those who are called or in it, and the members of the chat, unless these are many. Who has blocked the caller hears nothing. */
function hearersOf(world: World, call: PhoneCall, before: PhoneCall = call): readonly string[] {
  const inCall = [call, before].flatMap(({ members, called }) => [...Object.keys(members), ...called]);
  const all = new Set([...inCall, ...(isOfMany({ id: call.chatId }) ? [] : membersOf(world, call.chatId))]);
  return [...all].filter((it) => world.account.has(it) && hearsOf(world, it, call));
}

/** Chats tell whether a call runs in them. */
function tellOfChat(place: Place, call: PhoneCall): void {
  const { backend, world } = place;
  const { chatId } = call;
  const message = chatMessage('CHAT_CHANGE', { chatId });
  const { type, ids } = partsOf(chatId);
  // Everybody sees the discussions that participants have started, with those who are in them.
  if (type === ChatType.LECTURE && world.session.get(ids[1])?.phone === 'EVERYONE') return backend.channels.tellAll(message, ids[0]);
  for (const [listener, reader] of readersOf(place, chatId)) if (showsCall(world, reader, call)) backend.channels.tell(listener, message);
}

function without(accountIds: readonly string[], accountId: string): readonly string[] {
  return accountIds.filter((it) => it !== accountId);
}
