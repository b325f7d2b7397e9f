/*
 * Adds a hook that streams text answers through Brotli or gzip just before they are sent.
 */
import type { FastifyInstance } from 'fastify';
import { pipeline, Readable } from 'node:stream';
import { constants, createBrotliCompress, createGzip } from 'node:zlib';

/** Compresses text responses, as the real servers do. Most files of the app are compressed already. */
export function compressAnswers(app: FastifyInstance): void {
  app.addHook('onSend', async ({ method, headers }, reply, payload) => {
    // Brotli is tried first, so "gzip, br" gives br; a missing header becomes "undefined" and
    // matches neither.
    const accepted = ['br', 'gzip'].find((it) => String(headers['accept-encoding']).includes(it));
    const isText = /text|json|javascript|svg/.test(String(reply.getHeader('content-type')));
    const isDone = reply.hasHeader('content-encoding');
    if (!payload || !accepted || !isText || isDone || method === 'HEAD' || reply.statusCode === 206) return payload;

    const compressor = accepted === 'br' ? createBrotliCompress({ params: { [constants.BROTLI_PARAM_QUALITY]: 6 } }) : createGzip();
    // The old length counts uncompressed bytes, and the compressed size is unknown until the
    // stream ends.
    reply.header('content-encoding', accepted).header('vary', 'accept-encoding').removeHeader('content-length');
    return pipeline(payload instanceof Readable ? payload : Readable.from([payload]), compressor, () => undefined);
  });
}
