import Fastify from 'fastify';
import { readdir } from 'node:fs/promises';
import type { Settings } from '../scripts/settings';
import { serveApp } from './server/app-files';
import { Backend } from './server/backend';
import { compressAnswers } from './server/compress';
import { addControls } from './controls/controls';
import { serveDebugLinks } from './controls/debug-links';
import { serveCalendars } from './features/calendar/calendars';
import { followCalls } from './features/calls/running-calls';
import { serveConnectPages } from './features/connections/connect-pages';
import { serveEmailPreviews } from './features/emails/email-preview';
import { serveExports } from './features/exports/exports';
import { serveStorage } from './features/files/storage';
import { serveHelpBoxes } from './features/help/help-boxes';
import { serveLinkPages } from './features/links/link-pages';
import { serveReceivedEmails } from './features/chats/email-pages';
import { followMeetings } from './features/meetings/follow-time';
import { serveProviderPages } from './features/signin/provider-pages';
import { serveMatches } from './features/speed-dates/match-server';
import { servePayments } from './features/tickets/payments';
import { serveVideoRoom } from './features/video-room/video-room';
import { serveMedia } from './world/media/serve-media';
import { servePictures } from './controls/serve-pictures';
import { answerCalls } from './server/protocol';
import { requestCheck } from './server/request-check';
import { createWorld, type WorldSize } from './world';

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

/** In bytes, as the spreadsheet of a large event is sent. */
const LARGEST_SHEET = 20 * 1024 ** 2;

const isHere = (hostname: string) => ['localhost', '127.0.0.1'].includes(hostname);

/** Starts the sample backend, which only this machine can reach. */
export async function startServer(options: Options): Promise<{ url: string; close(): Promise<void> }> {
  const { port = 0, app: folder, settings, password, size = 'small', isUncompressed = false } = options;
  const backend = new Backend(() => createWorld(size), password);
  const app = Fastify({ forceCloseConnections: true, bodyLimit: LARGEST_SHEET });

  app.addContentTypeParser('application/json', { parseAs: 'string' }, async (_: unknown, text: string) => {
    try {
      return JSON.parse(text) as unknown;
    } catch {
      return undefined; // refused where the body is read
    }
  });

  // Prevents DNS rebinding: another site must not reach this server through a host name that resolves to this machine.
  app.addHook('onRequest', async ({ hostname, method, headers: { origin = '' } }, reply) => {
    if (!isHere(hostname)) return reply.code(403).send('Only for this machine');
    // An app on another port has this server as its backend.
    if (!URL.canParse(origin) || !isHere(new URL(origin).hostname)) return;
    reply.headers({
      'access-control-allow-origin': '*',
      'access-control-allow-headers': '*, authorization',
      'access-control-allow-methods': '*',
    });
    if (method === 'OPTIONS') return reply.code(204).send();
  });
  // It would look for pictures and files on its own port.
  app.addHook('onSend', async ({ host, headers: { origin } }, _, payload) => {
    const isElsewhere = typeof payload === 'string' && !!origin && !origin.endsWith(`//${host}`);
    return isElsewhere ? payload.replaceAll(/"(?=\/(?:sample|storage)\/)/g, `"http://${host}`) : payload;
  });
  if (!isUncompressed) compressAnswers(app);

  const features = new URL('./features/', import.meta.url);
  for (const file of await readdir(features, { recursive: true }))
    if (file.endsWith('.calls.ts')) await import(new URL(file, features).href);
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
  serveReceivedEmails(app, backend);
  serveMatches(app, backend);
  servePayments(app, backend);
  servePictures(app);
  await app.register(serveMedia, { prefix: '/sample/media' });
  await app.register(async (storage) => serveStorage(storage, backend), { prefix: '/storage' });
  await app.register(async (controls) => addControls(controls, backend), { prefix: '/sample' });
  if (settings?.['debug'] === 'true') serveDebugLinks(app, backend);
  if (folder) await serveApp(app, folder, settings);

  const address = await app.listen({ port, host: '127.0.0.1' }).catch(async (error: unknown) => {
    await app.close(); // else its timers keep the process running
    throw error;
  });
  backend.url = address.replace('127.0.0.1', 'localhost');
  return { url: backend.url, close: () => app.close() };
}
