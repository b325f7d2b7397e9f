import { randomUUID } from 'node:crypto';
import { refuse } from '../../server/protocol';
import type { Session } from './sessions.data';

/** Completes a session's changes: replaces file ids by the files, and gives each new part an id. */
export function withPartsAndFiles({ partCollection }: Session, changes: object): object {
  const { parts, ...session } = partCollection ?? {};
  const stored = [session, ...(parts ?? [])].flatMap(({ deck, adminDeck, files }) => [deck, adminDeck, files ?? []].flat());
  const complete = (value: unknown): unknown => {
    if (Array.isArray(value)) return value.map(complete);
    if (typeof value !== 'object' || !value) return value;
    if ('fileId' in value || 'tempFileId' in value) {
      const file = stored.find((it) => it && 'fileId' in value && it.fileId === value.fileId);
      // There is no upload call yet, so any new file id is unknown.
      if (!file) throw refuse('NOT_FOUND');
      return file;
    }
    return Object.fromEntries(Object.entries(value).map(([key, it]) => [key, key === 'partId' ? (it ?? randomUUID()) : complete(it)]));
  };
  return complete(changes) as object;
}
