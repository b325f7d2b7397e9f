/*
 * Registers three HTTP routes. The PUT takes the bytes of an upload whose record is already in
 * world.upload, and adds them to that record with their size and content type. The two GETs read
 * world.file instead, so an upload can't be fetched until a file record exists for it. One of them
 * asks for a signature and an expiry time, the other only for a file marked public, and both
 * answer through send, which can cut out one byte range.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { readFile } from 'node:fs/promises';
import { mimeTypeInfo } from '../../../src/core/values/mime-type';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';
import { refuse } from '../../server/protocol';
import { answerRequest } from '../../server/send-file';
import { mediaFolder } from '../../world/media/serve-media';
import type { StoredFile } from '../../records/files';

type Request = FastifyRequest<{ Params: { id: string }; Querystring: { expires?: string; signature?: string } }>;

/** Takes uploads, and serves stored files. */
export async function serveStorage(app: FastifyInstance, backend: Backend): Promise<void> {
  // The built-in parsers would read JSON and text before the handler runs. With them gone, the
  // wildcard parser hands on the unread stream, whatever its content type, and receive can count
  // it chunk by chunk.
  app.removeAllContentTypeParsers();
  app.addContentTypeParser('*', (_, bytes, done) => done(null, bytes));

  app.put<{ Params: { id: string }; Body: AsyncIterable<Buffer> | undefined }>('/uploads/:id', ({ headers, params, body = [] }, reply) =>
    answerRequest(reply, backend, { path: '/storage/uploads', authorization: headers.authorization }, async ({ account, world }) => {
      const upload = world.upload.get(params.id);
      if (upload?.accountId !== account.id) throw refuse('NOT_FOUND');
      if (upload.received) throw refuse('FORBIDDEN');
      const received = await receive(body, backend.storage.limit);
      world.upload.set(upload.id, { ...upload, received: { ...received, contentType: headers['content-type'] ?? '' } });
      return {};
    }),
  );

  app.get('/files/:id', ({ params, query, headers }: Request, reply) =>
    answerRequest(reply, backend, { path: '/storage/files' }, ({ world }) => {
      const { expires, signature } = query;
      const isSigned = signature === backend.tokens.fileSignature(params.id, Number(expires));
      if (!isSigned || Number(expires) <= clock.now()) throw refuse('FORBIDDEN');
      const file = world.file.get(params.id);
      if (!file) throw refuse('NOT_FOUND');
      reply.header('content-disposition', `attachment; filename*=UTF-8''${encodeName(file.name)}`).header('cache-control', 'no-store');
      return send(reply, file, headers.range);
    }),
  );

  app.get('/public/:id.:extension', ({ params, headers }: Request, reply) =>
    answerRequest(reply, backend, { path: '/storage/public' }, ({ world }) => {
      const file = world.file.get(params.id);
      if (!file?.isPublic) throw refuse('NOT_FOUND');
      return send(reply, file, headers.range);
    }),
  );
}

/** Of a file that is too large, only the size is kept. */
async function receive(body: AsyncIterable<Buffer> | Iterable<Buffer>, limit: number) {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of body) {
    size += chunk.length;
    // With a limit of 10, chunks of 6, 6 and 3 bring size to 6, 12 and 15. The second chunk
    // empties the list, and nothing refills it, as size only grows. Reading goes on to the end, so
    // that size is the full length.
    if (size <= limit) chunks.push(chunk);
    else chunks.length = 0;
  }
  return { size, bytes: Buffer.concat(chunks) };
}

/** Players ask for parts of a file. */
async function send(reply: FastifyReply, { mimeType, content }: StoredFile, range = ''): Promise<Uint8Array> {
  const bytes = typeof content === 'string' ? await readFile(mediaFolder + content) : content;
  reply
    .type(mimeTypeInfo(mimeType).mimeString)
    .header('accept-ranges', 'bytes')
    .header('access-control-allow-origin', '*') // an app at another address plays recordings, and reads their sound
    .header('x-content-type-options', 'nosniff')
    .header('content-security-policy', 'sandbox'); // for an SVG with scripts that is opened as a page
  // Of 10 bytes, "bytes=4-" and "bytes=4-99" both give 4 to 9. Several ranges, a suffix such as
  // "bytes=-5" or a start beyond the end give the whole file with status 200.
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(range) ?? [];
  if (!first || Number(first) >= bytes.length) return bytes;
  const end = Math.min(Number(last || Infinity), bytes.length - 1);
  reply.code(206).header('content-range', `bytes ${first}-${end}/${bytes.length}`);
  return bytes.subarray(Number(first), end + 1);
}

function encodeName(name: string): string {
  // encodeURIComponent leaves these characters alone, but the filename* syntax doesn't allow them
  // bare: "(" becomes "%28".
  return encodeURIComponent(name).replace(/['()*]/g, (it) => `%${it.charCodeAt(0).toString(16)}`);
}
