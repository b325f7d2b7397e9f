import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { fileURLToPath } from 'node:url';

const types: Readonly<Record<string, string>> = { m3u8: 'application/vnd.apple.mpegurl', m4s: 'video/mp4' };

/** Serves the sample's videos, photos and documents. A photo comes in small with `?width=256`. */
export async function serveMedia(app: FastifyInstance): Promise<void> {
  await app.register(fastifyStatic, {
    root: fileURLToPath(new URL('.', import.meta.url)),
    prefix: '/',
    index: false,
    allowedPath: (path) => !path.endsWith('.ts'),
    setHeaders: (reply, path) => {
      const type = types[path.split('.').at(-1) ?? ''];
      if (type) reply.setHeader('content-type', type);
    },
  });
  app.get<{ Params: { name: string }; Querystring: { width?: string } }>('/photos/:name', ({ params, query }, reply) =>
    reply.sendFile(query.width ? `photos/small/${params.name}` : `photos/${params.name}`),
  );
}
