import { Socket } from 'engine.io-client';
import { DAY } from '../../../src/core/time/time-units';
import { phoneApi } from '../../../src/repositories/phone/phone.api';
import { clock, expect, type SampleBackend, test } from '../../fixtures';
import type { RoomState } from './room.types';

/** Enters a room. `sees()` is who is there, or "REFUSED". */
function enter(url: string, room: string, name: string, jwt = '') {
  const socket = new Socket(url, { path: '/sample/video/socket', transports: ['websocket'], query: { room, jwt } });
  let answer = '';
  socket.on('message', (text) => (answer = `${text}`));
  socket.on('open', () => socket.send(`${new URLSearchParams({ name })}`));
  return {
    sees: () => (answer.startsWith('{') ? (JSON.parse(answer) as RoomState).guests.map((it) => it.name) : answer),
    leave: () => socket.close(),
  };
}

async function callOf(backend: SampleBackend, name: string, chatId: string) {
  const headers = await backend.as(name);
  const room = { orgId: null, profileId: null, videoId: null };
  const created = await backend.post(phoneApi.create, { chatId, eventId: null, phoneType: null, room }, headers);
  if (!created.success) throw new Error(created.reason);
  return join(backend, name, created.phone.phoneId);
}

async function join(backend: SampleBackend, name: string, phoneId: string) {
  const joined = await backend.post(phoneApi.join, { phoneId }, await backend.as(name));
  if (!joined.success) throw new Error(joined.reason);
  return { room: joined.phone.room!, token: joined.token! };
}

test('everybody in a room sees who else is there', async ({ backend: _, serverUrl }) => {
  const anna = enter(serverUrl, 'forum', 'Anna');
  await expect.poll(anna.sees).toEqual(['Anna']);
  const ben = enter(serverUrl, 'forum', 'Ben');
  const vera = enter(serverUrl, 'other room', 'Vera');
  await expect.poll(ben.sees).toEqual(['Anna', 'Ben']);
  await expect.poll(anna.sees).toEqual(['Anna', 'Ben']);
  await expect.poll(vera.sees).toEqual(['Vera']);
  anna.leave();
  await expect.poll(ben.sees).toEqual(['Ben']);
  ben.leave();
  vera.leave();
});

test("a call's room admits only those who have joined the call, under their own names", async ({ backend, serverUrl }) => {
  const { room, token } = await callOf(backend, 'anna', 'PAIR-anna-ben');
  const other = await callOf(backend, 'vera', 'PAIR-anna-vera');
  const anna = enter(serverUrl, room, 'Somebody else', token);
  await expect.poll(anna.sees).toEqual([expect.stringContaining('Anna')]);

  const forged = `${token.split('.').slice(0, 2).join('.')}.signature`;
  for (const jwt of ['', 'nonsense', forged, other.token]) await expect.poll(enter(serverUrl, room, 'Ben', jwt).sees).toBe('REFUSED');
  clock.set(clock.now() + DAY);
  await expect.poll(enter(serverUrl, room, 'Anna', token).sees).toBe('REFUSED');
  expect(anna.sees()).toHaveLength(1);
  anna.leave();
});

test("whoever joins one of the sample's discussions finds the people there who are said to be in it", async ({ backend, serverUrl }) => {
  const { room, token } = await join(backend, 'anna', 'call-discussion0');
  const anna = enter(serverUrl, room, '', token);
  await expect.poll(() => anna.sees().length).toBe(5);
  expect(anna.sees()).not.toContain('');
  anna.leave();
});
