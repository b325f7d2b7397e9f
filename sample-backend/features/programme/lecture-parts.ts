/*
 * Rebuilds the changes from the inside out: arrays and objects are copied, other values pass as
 * they are, and the object passed in is not altered.
 */
import { randomUUID } from 'node:crypto';
import { uploadedFile } from '../../records/media';
import { type Caller, refuse } from '../../server/protocol';
import { fileJson } from '../../records/files';
import type { Session } from './sessions.data';

/** Completes a session's changes: replaces file ids by the files, also those of uploads, and gives each new part an id. */
export function withPartsAndFiles(caller: Caller, { partCollection }: Session, changes: object): object {
  const { parts, ...session } = partCollection ?? {};
  // An id can only refer to a file that this session or one of its parts holds already. Empty
  // places stay in the list as undefined, hence `it?.` below.
  const stored = [session, ...(parts ?? [])].flatMap(({ deck, adminDeck, files }) => [deck, adminDeck, files ?? []].flat());
  const complete = (value: unknown): unknown => {
    if (Array.isArray(value)) return value.map(complete);
    if (typeof value !== 'object' || !value) return value;
    // Comes before the check for `fileId`, so an object with both counts as an upload.
    if ('tempFileId' in value) {
      const name = 'name' in value ? `${value.name}` : undefined;
      return fileJson(uploadedFile(caller, `${value.tempFileId}`, name ? { name } : {}));
    }
    if ('fileId' in value) {
      const file = stored.find((it) => it?.fileId === value.fileId);
      if (!file) throw refuse('NOT_FOUND');
      return file;
    }
    // A `partId` that is set stays, so a part keeps its identity when it is edited.
    return Object.fromEntries(Object.entries(value).map(([key, it]) => [key, key === 'partId' ? (it ?? randomUUID()) : complete(it)]));
  };
  return complete(changes) as object;
}
