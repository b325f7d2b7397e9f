/*
 * Plays speed dates against the running match server over real websockets. enter() opens a
 * connection, identifies a person and joins a league, then keeps the server's last message, which
 * sees() turns into a short text. The tests move the clock or change records and poll sees(),
 * because the server's answers arrive asynchronously, some with its next tick of one second.
 */
import { Socket } from 'engine.io-client';
import { ChatId } from '../../../src/core/ids/chat-id';
import { OrgEventId } from '../../../src/core/ids/org-ids';
import { MINUTE } from '../../../src/core/time/time-units';
import { blockApi } from '../../../src/repositories/block/block.api';
import type { ClientMessage, ServerMessage } from '../../../src/features/speed-date/match-server.api';
import { clock, expect, test } from '../../fixtures';

const leagueOf = (eventId: string) => `${ChatId.fromOrgEventId(OrgEventId.make('expo', eventId))}`;

/** Somebody in a speed date. `sees()` is with whom, or what else the match server has said last. */
function enter(url: string, clientId: string, session = 'session30') {
  const leagueId = leagueOf(session);
  const socket = new Socket(url, { path: '/sample/matches/engine.io', transports: ['websocket'] });
  const send = (message: ClientMessage) => socket.send(JSON.stringify(message));
  let last: ServerMessage | undefined;
  socket.on('message', (text) => (last = JSON.parse(`${text}`) as ServerMessage));
  // The order counts: the server refuses a join from somebody without an id as UNSPECIFIC.
  socket.on('open', () => {
    send({ cmd: 'identify', clientId });
    send({ cmd: 'join-league', leagueId });
  });
  return {
    sees: () => {
      if (last?.cmd !== 'state') return last?.reason;
      // A match lists oneself too, so the own id is taken out: of annaPrf and benPrf, Anna sees
      // benPrf.
      if (last.match) return last.match.clients.filter((it) => it !== clientId).join();
      // Characters 11 to 15 of an ISO time are hours and minutes: 2026-06-17T09:11:00.000Z gives
      // 09:11. Before a league is joined, the result is undefined and polling goes on.
      return last.league && (last.league.scheduled ? `waits until ${last.league.scheduled.slice(11, 16)}` : 'is in the last round');
    },
    // Tells the league before closing, so the server counts this as leaving. lose() just drops the
    // connection, after which the same person may come back into the talk.
    leave: () => {
      send({ cmd: 'leave-league', leagueId });
      socket.close();
    },
    lose: () => socket.close(),
  };
}

test('people talk to each new one in turn, and wait for others until the speed date ends', async ({ backend: _, serverUrl }) => {
  const anna = enter(serverUrl, 'annaPrf');
  await expect.poll(anna.sees).toBe('waits until 09:11');
  const ben = enter(serverUrl, 'benPrf');
  await expect.poll(ben.sees).toBe('annaPrf');
  await expect.poll(anna.sees).toBe('benPrf');
  const vera = enter(serverUrl, 'veraPrf');
  await expect.poll(vera.sees).toBe('waits until 09:11');

  // Anna's connection is lost for a moment; she comes back into the same talk.
  anna.lose();
  const annaAgain = enter(serverUrl, 'annaPrf');
  await expect.poll(annaAgain.sees).toBe('benPrf');

  // The next round starts. Vera and Anna have not met yet, so now Ben is the one left over.
  clock.set(clock.now() + MINUTE);
  await expect.poll(vera.sees).toBe('annaPrf');
  await expect.poll(ben.sees).toBe('waits until 09:12');
  vera.leave();
  await expect.poll(annaAgain.sees).toBe('waits until 09:12');

  // All have met, and the speed date takes until 9:45.
  clock.set(clock.now() + MINUTE);
  await expect.poll(annaAgain.sees).toBe('waits until 09:13');
  // Fifty seconds before the end no further round is scheduled, but a newcomer still gets a talk.
  // Vera has met Anna, so it is with Ben.
  clock.set(Date.parse('2026-06-17T09:44:10Z'));
  await expect.poll(annaAgain.sees).toBe('is in the last round');
  const late = enter(serverUrl, 'veraPrf');
  await expect.poll(late.sees).toBe('benPrf');
  for (const it of [annaAgain, ben, late]) it.leave();
});

test('nobody is paired any more once an organiser has moved the end', async ({ backend, serverUrl }) => {
  const anna = enter(serverUrl, 'annaPrf');
  await expect.poll(anna.sees).toBe('waits until 09:11');
  // Ten seconds are left, and two people who have not met stay unpaired. Anna has joined before
  // the change, so her league has to notice the new period while it runs.
  const period = { start: clock.now() - MINUTE, end: clock.now() + MINUTE / 6 };
  await backend.control('change', { kind: 'session', id: 'session30', fields: { period } });
  const ben = enter(serverUrl, 'benPrf');
  for (const { sees } of [ben, anna]) await expect.poll(sees).toBe('is in the last round');
  for (const it of [anna, ben]) it.leave();
});

test('nobody is paired any more once the session is cancelled', async ({ backend, serverUrl }) => {
  await backend.control('change', { kind: 'session', id: 'session30', fields: { eventState: 'CANCELED' } });
  const [anna, ben] = [enter(serverUrl, 'annaPrf'), enter(serverUrl, 'benPrf')];
  for (const { sees } of [anna, ben]) await expect.poll(sees).toBe('waits until 09:11');
  for (const it of [anna, ben]) it.leave();
});

test('who has blocked somebody does not talk to them, and neither learns why', async ({ backend, serverUrl }) => {
  // Blocks are between accounts, while the match server gets profile ids and has to map them.
  const block = { blockAccounts: ['ben'], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] };
  await backend.post(blockApi.update, block, await backend.as('anna'));
  const [anna, ben] = [enter(serverUrl, 'annaPrf'), enter(serverUrl, 'benPrf')];
  // The same text that somebody alone would see, so it gives no hint of the block.
  for (const { sees } of [anna, ben]) await expect.poll(sees).toBe('waits until 09:11');
  const vera = enter(serverUrl, 'veraPrf');
  await expect.poll(vera.sees).toBe('annaPrf');
  expect(ben.sees()).toBe('waits until 09:11');
  for (const it of [anna, ben, vera]) it.leave();
});

test('sends away who is there already, who does not belong to the event, and who asks for no speed date', async ({
  backend: _,
  serverUrl,
}) => {
  const anna = enter(serverUrl, 'annaPrf', 'session13');
  await expect.poll(anna.sees).toBe('waits until 15:15');
  // Her other connection is in the league of session13: an id is taken for the whole server, not
  // for one league.
  await expect.poll(enter(serverUrl, 'annaPrf').sees).toBe('DUPLICATE_CLIENT_ID');
  await expect.poll(enter(serverUrl, 'nobodyPrf').sees).toBe('UNSPECIFIC');
  await expect.poll(enter(serverUrl, 'benPrf', 'session0').sees).toBe('UNSPECIFIC');
  await expect.poll(enter(serverUrl, 'benPrf', 'nothing').sees).toBe('UNSPECIFIC');
  anna.leave();
});
