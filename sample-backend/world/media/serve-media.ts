import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { readFile } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';

/** The folder of the sample's videos, photos and documents. */
export const mediaFolder = fileURLToPath(new URL('.', import.meta.url));

const PLAYLIST = 'application/vnd.apple.mpegurl';
const types: Readonly<Record<string, string>> = { m3u8: PLAYLIST, m4s: 'video/mp4' };

/** Serves the sample's videos, photos and documents. Photos come in two sizes; `?width=256` asks for the small one. */
export async function serveMedia(app: FastifyInstance): Promise<void> {
  await app.register(fastifyStatic, {
    root: mediaFolder,
    prefix: '/',
    index: false,
    allowedPath: (path) => !path.endsWith('.ts'),
    setHeaders: (reply, path) => {
      const type = types[path.split('.').at(-1) ?? ''];
      if (type) reply.setHeader('content-type', type);
    },
  });

  app.get<{ Params: { name: string }; Querystring: { width?: string } }>('/photos/:name', ({ params, query }, reply) =>
    reply.sendFile(Number(query.width) <= 256 ? `photos/small/${params.name}` : `photos/${params.name}`),
  );

  app.get<{ Params: { stream: string; track: string } }>(
    '/:stream(^stream(?:-de)?$)/:track(^(?:720p|360p|sound)$).m3u8',
    async ({ params: { stream, track } }, reply) =>
      reply.type(PLAYLIST).send(repeated(await readFile(`${mediaFolder}${stream}/${track}.m3u8`, 'utf8'))),
  );
}

/** The streams are recordings of 24 seconds, which their playlists repeat for an hour. */
function repeated(playlist: string): string {
  const [head = '', ...segments] = playlist.replace('#EXT-X-ENDLIST', '').split(/(?=#EXTINF)/);
  return `${head}${Array(150).fill(segments.join('').trim()).join('\n#EXT-X-DISCONTINUITY\n')}\n#EXT-X-ENDLIST\n`;
}
