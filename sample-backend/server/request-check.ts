import { createHash, randomUUID } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { RequestTypes, Shape } from './request-types';

/** Returns the path of the first field that is missing or has the wrong type; undefined if the request matches its type. */
export type RequestCheck = (url: string, request: object) => string | undefined;

const root = fileURLToPath(new URL('../../', import.meta.url));
const cache = `${root}.angular/request-types.json`;

/**
 * Checks requests against the types in the client's `*.api.ts` files. So no call describes its request a second time, and an
 * exception in a call's function is a fault of that function. Unknown fields are ignored.
 */
export async function requestCheck(): Promise<RequestCheck> {
  const { shapes } = await requestTypes();
  return (url, request) => misfit(request, shapes[url] ?? { kind: 'any' }, 'request');
}

/** The compiler takes seconds, so its result is kept until one of the files changes. */
async function requestTypes(): Promise<RequestTypes> {
  const names = readdirSync(`${root}src`, { recursive: true, encoding: 'utf8' });
  const files = names.filter((name) => name.endsWith('.api.ts')).map((name) => `${root}src/${name}`);
  const digestOf = ({ sources }: RequestTypes) =>
    [...files, ...sources, `${root}sample-backend/server/request-types.ts`]
      .reduce((hash, file) => hash.update(existsSync(file) ? readFileSync(file) : file), createHash('sha256'))
      .digest('hex');

  const kept = existsSync(cache) && (JSON.parse(readFileSync(cache, 'utf8')) as RequestTypes & { readonly digest: string });
  if (kept && kept.digest === digestOf(kept)) return kept;

  const { readRequestTypes } = await import('./request-types');
  const types = await readRequestTypes(root, files);
  // Written to a temporary file first: several servers can start at once, and none may read a partial file.
  const draft = `${cache}.${randomUUID()}`;
  mkdirSync(dirname(cache), { recursive: true });
  writeFileSync(draft, JSON.stringify({ ...types, digest: digestOf(types) }));
  renameSync(draft, cache);
  return types;
}

function misfit(value: unknown, shape: Shape, path: string): string | undefined {
  switch (shape.kind) {
    case 'any':
      return undefined;
    case 'string':
    case 'number':
    case 'undefined':
      return typeof value === shape.kind ? undefined : path;
    case 'literal':
      return value === shape.value ? undefined : path;
    case 'intersection':
      return shape.of.map((it) => misfit(value, it, path)).find(Boolean);
    case 'union': {
      const misfits = shape.of.map((it) => misfit(value, it, path));
      return misfits.includes(undefined) ? undefined : (misfits.find((it) => it !== path) ?? path);
    }
    case 'object':
    case 'list': {
      if (typeof value !== 'object' || !value || Array.isArray(value) !== (shape.kind === 'list')) return path;
      const { fields, entry } = shape;
      const expected = [...Object.entries(fields), ...(entry ? Object.keys(value).map((key) => [key, entry] as const) : [])];
      return expected.map(([key, it]) => misfit(Reflect.get(value, key), it, `${path}.${key}`)).find(Boolean);
    }
  }
}
