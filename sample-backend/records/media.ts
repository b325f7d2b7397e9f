import { randomUUID } from 'node:crypto';
import type { TranslatedTextJson } from '../../src/core/locale/translated-text.api';
import { FileType } from '../../src/core/values/mime-type';
import type { GalleryItemJson, MediaGalleryJson, PortfolioItemJson } from '../../src/repositories/media/media-gallery';
import type { MediaChangeJson, MediaKind } from '../../src/repositories/media/media-list';
import { fileJson, fileTypeOf, publicUrl, type StoredFile } from './files';
import type { Backend } from '../server/backend';
import { type Caller, refuse } from '../server/protocol';
import { coverUrl } from '../world/pictures/covers';
import type { World } from '../world';

/**
 * Whether a record names a file by its id. To decide who may read the file, pass only fields in which nobody can write an id themselves. A
 * public address counts for nothing here: it can stand in any text.
 */
export function holds(record: object, { id }: Pick<StoredFile, 'id'>): boolean {
  return JSON.stringify(record).includes(`"fileId":"${id}"`);
}

/** A file that the caller has uploaded, for a record that is about to be saved. Refuses one that a record holds already. */
export function uploadedFile({ account, world }: Caller, tempFileId: string, changes: Partial<StoredFile> = {}): StoredFile {
  const file = world.file.get(tempFileId);
  if (file?.uploader !== account.id || isHeld(world, file)) throw refuse('NOT_FOUND');
  const named = { ...file, ...changes };
  world.file.set(file.id, named);
  return named;
}

function isHeld({ file: _, upload: __, ...records }: World, file: StoredFile): boolean {
  const isPictureOf = (record: object) => JSON.stringify(record).includes(`/storage/public/${file.id}.`);
  return Object.values(records).some((all) => [...all.values()].some((record) => holds(record, file) || isPictureOf(record)));
}

/** An update in which the uploads of the named fields are replaced by their addresses. */
export function withPictures<F extends object>(caller: Caller, fields: F, ...names: readonly string[]): F {
  const pictures = names.flatMap((name) => {
    const tempFileId: unknown = Reflect.get(fields, name);
    if (!tempFileId) return [];
    const file = uploadedFile(caller, `${tempFileId}`, { isPublic: true });
    if (fileTypeOf(file.mimeType) !== FileType.IMAGE) throw refuse('BAD_REQUEST');
    return [[name, publicUrl(file)]];
  });
  return { ...fields, ...Object.fromEntries(pictures) };
}

interface MediaJson<I> {
  readonly config?: Readonly<Record<string, unknown>> | null;
  readonly items?: readonly I[] | null;
}

/** The items of a gallery or portfolio after an update, which lists a change for each item in the new order. */
export function changedItems<I extends GalleryItemJson | PortfolioItemJson>(
  caller: Caller,
  { config, items: held }: MediaJson<I>,
  changes: readonly MediaChangeJson[],
): readonly I[] {
  checkLimits(config ?? {}, changes);
  return changes.flatMap(({ action, tempFileId, name, url, fileId, embedId, title }) => {
    const [verb, kind] = action.split('_') as ['ADD' | 'KEEP' | 'REMOVE', MediaKind];
    if (verb === 'REMOVE') return [];
    if (verb === 'ADD' && kind === 'EMBED') return [{ galleryItemType: 'EMBED', url, embedId: randomUUID() } as I];
    // An addition that comes again, after its answer was lost, finds its item.
    const key = tempFileId ?? embedId ?? fileId ?? url;
    const item = held?.find((it) => [it.fileId, it.url, 'preview' in it ? it.preview.fileId : it.embedId].includes(key));
    if (!item && tempFileId) return [newItem(caller, kind, tempFileId, name, title) as I];
    if (!item) throw refuse('NOT_FOUND');
    return [title ? { ...item, titleSource: title } : item];
  });
}

function checkLimits(config: Readonly<Record<string, unknown>>, changes: readonly MediaChangeJson[]): void {
  const kinds = changes.map(({ action }) => action.split('_')).flatMap(([verb, kind = '']) => (verb === 'REMOVE' ? [] : kind));
  const isOver = (limit: string, count: number) => count > Number(config[limit] ?? 0);
  const isTooMany =
    isOver('maxCount', kinds.length) || kinds.some((it) => isOver(`${it.toLowerCase()}Limit`, kinds.filter((kind) => kind === it).length));
  if (isTooMany && changes.some(({ action }) => action.startsWith('ADD'))) throw refuse('BAD_REQUEST');
}

function newItem(caller: Caller, kind: MediaKind, tempFileId: string, name?: string, title?: TranslatedTextJson) {
  const texts = title && { titleSource: title };
  const file = uploadedFile(caller, tempFileId, { ...(name && { name }), isPublic: kind === 'IMAGE' || kind === 'VIDEO' });
  if (kind === 'DOCUMENT') return { portfolioItemType: kind, preview: fileJson(file), ...texts };
  if (FileType.toJson(fileTypeOf(file.mimeType)) !== kind) throw refuse('BAD_REQUEST');
  const url = kind === 'IMAGE' ? publicUrl(file) : undefined;
  return { galleryItemType: kind, fileId: file.id, analyticsId: file.id, url, ...texts };
}

/** New videos in a gallery can be played after some seconds, as if they had been converted. */
export function convertVideos(backend: Backend, kind: 'exhibitor' | 'product', id: string): void {
  const isNew = ({ galleryItemType, vimeo }: GalleryItemJson) => galleryItemType === 'VIDEO' && !vimeo;
  const converted = (item: GalleryItemJson) => {
    const file = isNew(item) && backend.world.file.get(item.fileId ?? '');
    return file ? { ...item, vimeo: { url: publicUrl(file), thumbnail: coverUrl('tram', 1) } } : item;
  };
  const newVideosOf = (gallery?: MediaGalleryJson | null) => gallery?.items.some(isNew);
  const convert = () => {
    const record = backend.world[kind].get(id);
    if (record?.gallery && newVideosOf(record.gallery))
      backend.save(kind, { ...record, gallery: { ...record.gallery, items: record.gallery.items.map(converted) } });
  };
  if (newVideosOf(backend.world[kind].get(id)?.gallery)) setTimeout(convert, backend.storage.conversion).unref();
}
