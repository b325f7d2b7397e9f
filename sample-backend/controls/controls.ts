import type { FastifyInstance } from 'fastify';
import { randomUUID } from 'node:crypto';
import type { OutgoingHttpHeaders } from 'node:http';
import type { BackendVersionJson } from '../../src/core/push/channel.api';
import type { ChannelMessageJson } from '../../src/core/requests/call';
import { sendPage } from '../server/app-files';
import type { Backend, Failure, StorageSettings } from '../server/backend';
import { listenerOf } from '../server/channels';
import { clock } from '../server/clock';
import { outsidePages } from './outside-pages';
import { asEmail } from '../features/emails/email-preview';
import { overview } from './overview';
import { changed } from '../records/present';
import { readToken, Refusal, statusOf } from '../server/protocol';
import type { World } from '../world';

/** The bodies of the POSTs under /sample/. */
export interface Controls {
  /** The next calls of a path (one by default, else `times`) fail, get no response or an empty one, or wait for `delay` milliseconds. */
  readonly fail: Failure & { readonly path: string };
  /** By how many milliseconds the messages of push streams are late, so that answers come first. */
  readonly stream: { readonly delay: number };
  readonly push: { readonly accountId: string; readonly message: ChannelMessageJson };
  /** Changes a record as somebody else would; `null` deletes it. */
  readonly change: { readonly kind: keyof World; readonly id: string; readonly fields: object | null };
  /** Somebody sends the booking form of an event, which is not part of the app. */
  readonly register: { readonly orgId: string; readonly firstName: string; readonly lastName: string };
  /** The version that heartbeats return from now on. */
  readonly version: Partial<BackendVersionJson>;
  /** While it is away, the backend responds to every call with 503, and queues its messages. */
  readonly away: { readonly isAway: boolean };
  /** The same for the match server of speed dates alone. */
  readonly matches: { readonly areAway: boolean };
  /** How files are kept. */
  readonly storage: Partial<StorageSettings>;
  readonly reset: object;
}

/** Adds the routes under /sample/: an overview page for people, and controls for tests. */
export function addControls(app: FastifyInstance, backend: Backend): void {
  app.addHook('onRequest', async ({ method, headers, host }, reply) => {
    const isForeign = headers.origin !== undefined && !headers.origin.endsWith(`//${host}`);
    if (method === 'POST' && isForeign) return reply.code(403).send('Only for pages of this server');
  });

  app.get('/', (_, reply) => sendPage(reply, overview(backend)));

  app.get('/outbox', () => backend.outbox);

  /** One e-mail as it looks. */
  app.get<{ Params: { index: string } }>('/outbox/:index', async ({ params }, reply) => {
    const html = await backend.outbox[Number(params.index)]?.html?.();
    return html ? asEmail(reply).send(html) : reply.code(404).send('There is no such e-mail');
  });

  app.get<{ Querystring: { path?: string } }>('/calls', ({ query }) =>
    backend.calls.filter(({ path }) => query.path === undefined || path === query.path),
  );

  app.post<{ Body: Controls['fail'] }>('/fail', ({ body: { path, ...failure } }) => {
    backend.failures.set(path, failure);
    return {};
  });

  app.post<{ Body: Controls['stream'] }>('/stream', ({ body: { delay } }) => {
    backend.channels.delay = delay;
    return {};
  });

  app.post<{ Body: Controls['push'] }>('/push', ({ body }) => {
    backend.channels.tell(body.accountId, body.message);
    return {};
  });

  app.post<{ Body: Controls['change'] }>('/change', ({ body: { kind, id, fields } }, reply) => {
    const record = backend.world[kind]?.get(id);
    if (!record) return reply.code(404).send(`There is no ${kind} ${id}`);
    if (fields) backend.save(kind, changed(record, fields));
    else backend.remove(kind, record);
    return {};
  });

  app.post<{ Body: Controls['register'] }>('/register', ({ body }) => {
    const [id, mtime] = [randomUUID(), clock.now()];
    const email = `${body.firstName}@sample.test`.toLowerCase();
    backend.save('booking', { ...body, id, email, bookingId: id, mtime, completeTime: mtime, inviteState: 'NEW', isPaid: false });
    return {};
  });

  app.post<{ Body: Controls['version'] }>('/version', ({ body }) => (backend.version = { ...backend.version, ...body }));

  app.post<{ Body: Controls['away'] }>('/away', ({ body: { isAway } }) => {
    backend.isAway = isAway;
    if (isAway) backend.channels.cut();
    return {};
  });

  app.post<{ Body: Controls['matches'] }>('/matches', ({ body: { areAway } }) => {
    backend.areMatchesAway = areAway;
    return {};
  });

  app.post<{ Body: Controls['storage'] }>('/storage', ({ body }) => (backend.storage = { ...backend.storage, ...body }));

  app.get('/devices', () => [...backend.devices.values()]);

  app.post('/reset', () => {
    backend.reset();
    return {};
  });

  for (const [name, page] of Object.entries(outsidePages)) app.get(`/${name}`, (_, reply) => sendPage(reply, page));

  /** Simulates the push service: streams one message per line while the page is connected. */
  app.get('/push-stream', async ({ headers: { authorization } }, reply) => {
    if (backend.isAway) return reply.code(503).send();
    const token = readToken(authorization, backend);
    if (token instanceof Refusal) return reply.code(statusOf[token.reason] ?? 401).send();
    if (!listenerOf(token)) return reply.code(403).send();
    const headers = reply.getHeaders() as OutgoingHttpHeaders; // for an app on another port
    reply.hijack().raw.writeHead(200, { ...headers, 'content-type': 'application/x-ndjson', 'cache-control': 'no-store' });
    backend.channels.open(token, reply.raw);
    return reply;
  });
}
