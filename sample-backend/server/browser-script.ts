/*
 * Bundles a source file with esbuild on the first request for its address and answers later
 * requests from memory.
 */
import { build } from 'esbuild';
import type { FastifyInstance } from 'fastify';
import { fileURLToPath } from 'node:url';

/** Serves a file that runs in browsers. */
export function serveBrowserScript(app: FastifyInstance, url: string, file: URL): void {
  let script: Promise<string> | undefined;
  const make = async () => {
    const { outputFiles } = await build({ entryPoints: [fileURLToPath(file)], bundle: true, format: 'iife', write: false });
    return outputFiles[0]!.text;
  };
  // Keeping the promise, not the text, lets simultaneous first requests share one build.
  app.get(url, async (_, reply) => reply.type('text/javascript').send(await (script ??= make())));
}
