/*
 * Assembles the sample backend as one Fastify server around a single `Backend` object, which
 * nearly all the features share. The JSON parser and the host check are set up first, then the
 * call modules are loaded and turned into routes, and the other features add theirs. Listening
 * comes last, because Fastify takes no new routes once it has started, and the resulting address
 * is stored in the backend and returned with a function that stops the server.
 */
import Fastify from 'fastify';
import { readdir } from 'node:fs/promises';
import type { Settings } from '../../scripts/pages';
import { serveApp } from './app-files';
import { Backend } from './backend';
import { compressAnswers } from './compress';
import { addControls } from '../controls/controls';
import { serveCalendars } from '../features/calendar/calendars';
import { followCalls } from '../features/calls/running-calls';
import { serveConnectPages } from '../features/connections/connect-pages';
import { serveEmailPreviews } from '../features/emails/email-preview';
import { serveExports } from '../features/exports/exports';
import { serveStorage } from '../features/files/storage';
import { serveHelpBoxes } from '../features/help/help-boxes';
import { serveLinkPages } from '../features/links/link-pages';
import { followMeetings } from '../features/meetings/follow-time';
import { serveProviderPages } from '../features/signin/provider-pages';
import { serveMatches } from '../features/speed-dates/match-server';
import { servePayments } from '../features/tickets/payments';
import { serveVideoRoom } from '../features/video-room/video-room';
import { serveMedia } from '../world/media/serve-media';
import { servePictures } from '../world/pictures/serve-pictures';
import { answerCalls } from './protocol';
import { requestCheck } from './request-check';
import type { WorldSize } from '../world/world';

export interface Options {
  /** Defaults to any free port. */
  readonly port?: number;
  /** The folder of the built application. Without one, only the calls are answered. */
  readonly app?: string;
  /** The settings that are written into the page. */
  readonly settings?: Settings;
  readonly password?: string;
  readonly size?: WorldSize;
  /** Turns compression off, which is faster on the same machine. */
  readonly isUncompressed?: boolean;
}

/** Starts the sample backend, which only this machine can reach. */
export async function startServer(options: Options): Promise<{ url: string; close(): Promise<void> }> {
  const { port = 0, app: folder, settings, password, size, isUncompressed = false } = options;
  const backend = new Backend(password, size);
  // Closing also ends connections that are still open. Otherwise a request left hanging by a
  // silent failure could keep `close` waiting.
  const app = Fastify({ forceCloseConnections: true });

  // Replaces Fastify's own JSON parser, so a malformed body arrives as undefined instead of
  // failing before the handler. A call then still passes through its token check and is refused
  // with `BAD_REQUEST`.
  app.addContentTypeParser('application/json', { parseAs: 'string' }, async (_: unknown, text: string) => {
    try {
      return JSON.parse(text) as unknown;
    } catch {
      return undefined; // refused where the body is read
    }
  });

  // Prevents DNS rebinding: another site must not reach this server through a host name that resolves to this machine.
  app.addHook('onRequest', async ({ hostname }, reply) => {
    if (!['localhost', '127.0.0.1'].includes(hostname)) return reply.code(403).send('Only for this machine');
  });
  if (!isUncompressed) compressAnswers(app);

  const features = new URL('../features/', import.meta.url);
  // The modules are imported for their side effect: `on` adds handlers to a list that
  // `answerCalls` walks once, so a handler registered after that would get no route.
  for (const file of await readdir(features, { recursive: true }))
    if (file.endsWith('.calls.ts')) await import(new URL(file, features).href);
  // The catch-all POST route added here does not hide the routes below, since Fastify's router
  // prefers the more specific path whatever the order.
  answerCalls(app, backend, await requestCheck());
  followMeetings(app, backend);
  followCalls(app, backend);
  serveCalendars(app, backend);
  serveConnectPages(app, backend);
  serveEmailPreviews(app, backend);
  serveExports(app, backend);
  serveHelpBoxes(app, backend);
  serveLinkPages(app, backend);
  serveProviderPages(app, backend);
  serveVideoRoom(app, backend);
  serveMatches(app, backend);
  servePayments(app, backend);
  servePictures(app);
  await app.register(serveMedia, { prefix: '/sample/media' });
  await app.register(async (storage) => serveStorage(storage, backend), { prefix: '/storage' });
  await app.register(async (controls) => addControls(controls, backend), { prefix: '/sample' });
  if (folder) await serveApp(app, folder, settings);

  // With port 0 the system picks a free port, so the real address is known only from the result of
  // `listen`.
  const address = await app.listen({ port, host: '127.0.0.1' });
  backend.url = address.replace('127.0.0.1', 'localhost');
  return { url: backend.url, close: () => app.close() };
}
