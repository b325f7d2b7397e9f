import { randomUUID } from 'node:crypto';
import type { GalleryItemJson, PortfolioItemJson } from '../../src/repositories/media/media-gallery';
import type { MediaChangeJson } from '../../src/repositories/media/media-list';
import { refuse } from '../server/protocol';

/** There is no upload call yet, so every file id is unknown. */
export function checkUploads(...fileIds: readonly (string | null | undefined)[]): void {
  if (fileIds.some(Boolean)) throw refuse('NOT_FOUND');
}

/** The items of a gallery or portfolio after an update, which lists a change for each item in the new order. */
export function changedItems<I extends GalleryItemJson | PortfolioItemJson>(
  held: readonly I[] = [],
  changes: readonly MediaChangeJson[],
): readonly I[] {
  return changes.flatMap(({ action, tempFileId, url, fileId, embedId, title }) => {
    if (action.startsWith('REMOVE')) return [];
    if (action === 'ADD_EMBED') return [{ galleryItemType: 'EMBED', url, embedId: randomUUID() } as I];
    const key = tempFileId ?? embedId ?? fileId ?? url;
    const item = held.find((it) => [it.fileId, it.url, 'preview' in it ? it.preview.fileId : it.embedId].includes(key));
    if (!item) throw refuse('NOT_FOUND');
    return [title ? { ...item, titleSource: title } : item];
  });
}
