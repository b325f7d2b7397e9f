import fastifyStatic from '@fastify/static';
import type { FastifyInstance, FastifyReply } from 'fastify';
import { randomBytes } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { resolve } from 'node:path';
import { policyOf, withSettings } from '../../scripts/pages';
import type { Settings } from '../../scripts/settings';
import { sampleDeployment } from '../world/deployment';

const sampleSettings: Settings = {
  'push-stream': '/sample/push-stream',
  'online-match-server': '/sample/matches',
  libraries: JSON.stringify({ jitsi: { url: '/sample/video/external_api.js' }, stripe: { url: '/sample/payment/stripe.js' } }),
  stripe: 'pk_sample',
  'map-style': '/sample/map-style.json',
  deployment: JSON.stringify(sampleDeployment),
};

/** Serves the built application as a real server would: the page with a strict policy, hashed files with unlimited caching. */
export async function serveApp(app: FastifyInstance, folder: string, settings: Settings = {}): Promise<void> {
  const root = resolve(folder);
  await app.register(fastifyStatic, {
    root,
    index: false,
    allowedPath: (path) => !/index\.html/i.test(path), // the page is only sent with its policy
    cacheControl: false, // it would overwrite ours
    preCompressed: true,
    setHeaders: (reply, path) => {
      const isHashed = /-[A-Z0-9]{8}\.\w+(\.br)?$/.test(path);
      reply.setHeader('cache-control', isHashed ? 'public, max-age=31536000, immutable' : 'no-cache');
      reply.setHeader('vary', 'accept-encoding');
    },
  });
  for (const path of ['/', '/index.html'])
    app.get(path, async (_, reply) => {
      const page = await readFile(`${root}/index.html`, 'utf8');
      return sendPage(reply, withSettings(page, { ...sampleSettings, ...settings }), settings);
    });
}

/** Sends a page with its policy, and a new nonce in the place of `%NONCE%`. Apps on other ports of this machine may frame it. */
export function sendPage(reply: FastifyReply, page: string, settings: Settings = {}): FastifyReply {
  const nonce = randomBytes(16).toString('base64');
  return reply
    .header('content-security-policy', `${policyOf(settings, nonce)}; frame-ancestors 'self' http://localhost:* http://127.0.0.1:*`)
    .header('cache-control', 'no-store')
    .type('text/html; charset=utf-8')
    .send(page.replaceAll('%NONCE%', nonce));
}
