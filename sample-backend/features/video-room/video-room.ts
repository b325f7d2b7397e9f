import { attach, type Socket } from 'engine.io';
import type { FastifyInstance } from 'fastify';
import { readFile } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { newId } from '../../records/entities';
import { memberId } from '../../records/event-access';
import { sendPage } from '../../server/app-files';
import type { Backend } from '../../server/backend';
import { serveBrowserScript } from '../../server/browser-script';
import { clock } from '../../server/clock';
import { partsOf } from '../chats/chat-members';
import { fullName } from '../people/people.data';
import { roomPage } from './room-page';
import type { Guest, GuestFields } from './room.types';

/** What the token of a meeting says. */
interface MeetingClaims {
  readonly aud: string;
  readonly room: string;
  /** In seconds. */
  readonly exp: number;
  readonly context: { readonly user: { readonly name: string; readonly avatar?: string } };
}

/** A stand-in for a video conference: the script that embeds it, the page of a room, and who is in which room. */
export function serveVideoRoom(app: FastifyInstance, backend: Backend): void {
  for (const name of ['external_api', 'room'])
    serveBrowserScript(app, `/sample/video/${name}.js`, new URL(`./${name}.browser.ts`, import.meta.url));
  app.get('/sample/video/figtree.woff2', async (_, reply) => {
    const font = fileURLToPath(import.meta.resolve('@fontsource-variable/figtree/files/figtree-latin-wght-normal.woff2'));
    return reply.type('font/woff2').send(await readFile(font));
  });
  app.get('/sample/video/rooms/:room', async (_, reply) => sendPage(reply, await roomPage()));

  const rooms = new Map<string, Map<Socket, Guest>>();
  const engine = attach(app.server, { path: '/sample/video/socket', transports: ['websocket'] });
  app.addHook('preClose', async () => void engine.close());

  engine.on('connection', (socket: Socket) => {
    const { searchParams } = new URL(socket.request.url!, backend.url);
    const room = searchParams.get('room') ?? '';
    const identity = admit(backend, room, searchParams.get('jwt') ?? '');
    if (!identity) return void socket.send('REFUSED').close();

    const id = newId();
    const guests = rooms.get(room) ?? new Map<Socket, Guest>();
    rooms.set(room, guests);
    const tellAll = () => {
      const all = [...guests.values(), ...inventedGuests(backend, room)];
      for (const [it, self] of guests) it.send(JSON.stringify({ selfId: self.id, guests: all }));
    };
    socket.on('message', (text: string) => {
      const fields = new URLSearchParams(text);
      const [name, avatar, isMuted] = [fields.get('name') || 'Guest', fields.get('avatar') ?? '', fields.get('isMuted') === 'true'];
      guests.set(socket, { id, name, avatar, isMuted, ...identity });
      tellAll();
    });
    socket.on('close', () => {
      guests.delete(socket);
      if (!guests.size) rooms.delete(room);
      tellAll();
    });
  });
}

/** People of the sample who are in a call from the start, and have no browser that could say so. */
function inventedGuests({ url, world }: Backend, room: string): readonly Guest[] {
  const call = [...world.phone.values()].find((it) => it.room === room && !it.end);
  if (!call) return [];
  const [orgId] = partsOf(call.chatId).ids;
  return Object.entries(call.members).flatMap(([id, lastHeard]) => {
    const person = lastHeard > clock.now() && world.person.get(memberId(orgId, id));
    if (!person) return [];
    return { id, name: fullName(person), avatar: person.photo ? new URL(person.photo, url).href : '', isMuted: id !== call.creatorId };
  });
}

/** Who a token says its bearer is. Without a token only those rooms are open that belong to no call. */
function admit({ tokens, world }: Backend, room: string, jwt: string): Partial<GuestFields> | undefined {
  if (!jwt) return [...world.phone.values()].some((it) => it.room === room) ? undefined : {};
  const claims = tokens.readForService<MeetingClaims>(jwt);
  const isValid = claims?.aud === 'jitsi' && claims.room === room && claims.exp * 1000 > clock.now();
  return isValid ? { name: claims.context.user.name, avatar: claims.context.user.avatar ?? '' } : undefined;
}
