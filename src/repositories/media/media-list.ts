import type { OrgAnalyticsId } from '@core/ids/org-ids';
import type { TranslatedText, TranslatedTextJson } from '@core/locale/translated-text.api';
import type { FileDescription, TempFile } from './files';

export type MediaKind = 'IMAGE' | 'VIDEO' | 'AUDIO' | 'EMBED' | 'DOCUMENT';

/** A picture, video, document, … of a gallery or portfolio. */
export interface MediaItem {
  /** OTHER: a kind that this version does not know; it is kept unchanged on saving. */
  readonly kind: MediaKind | 'OTHER';
  /** What happens to the item when its list is saved. */
  readonly state: 'UPLOADING' | 'ADD' | 'KEEP' | 'REMOVE';
  readonly url?: string;
  readonly fileId?: string;
  readonly embedId?: string;
  /** A document's file, or the uploaded one that is to be added. */
  readonly file?: FileDescription | TempFile;
  /** How much of it is uploaded. */
  readonly percent?: number;
  /** In the reader's language. */
  readonly title?: string;
  /** For those who edit it. */
  readonly titleSource?: TranslatedText;
  /** The video's player. Absent until the backend has converted the video. */
  readonly vimeo?: { readonly url: string; readonly thumbnail?: string };
  /** Its views are counted under this id. */
  readonly orgAnalyticsId?: OrgAnalyticsId;
  readonly json?: object;
}

/**
 * A gallery or a portfolio. An editor works on copies made by the functions here, and sends `mediaChanges` of the last copy with the
 * update of the record that owns the list.
 */
export interface MediaList {
  readonly config: { readonly maxCount: number } & { readonly [K in `${Lowercase<MediaKind>}Limit`]?: number };
  readonly items: readonly MediaItem[];
}

/** One item, as sent in a request. */
export interface MediaChangeJson {
  readonly action: `${'ADD' | 'KEEP' | 'REMOVE'}_${MediaKind}`;
  readonly tempFileId?: string;
  readonly name?: string;
  readonly url?: string | null;
  readonly fileId?: string | null;
  readonly embedId?: string;
  readonly title?: TranslatedTextJson;
}

/** Whether readers see it. */
export function isShown({ kind, state, vimeo }: MediaItem): boolean {
  return state === 'KEEP' && kind !== 'OTHER' && (kind !== 'VIDEO' || !!vimeo);
}

/** Whether editors see it. */
export function isEditable({ kind, state }: MediaItem): boolean {
  return state !== 'REMOVE' && kind !== 'OTHER';
}

/** How many of a kind the package has. */
export function limitOf({ config }: MediaList, kind: MediaKind): number {
  return config[`${kind.toLowerCase() as Lowercase<MediaKind>}Limit`] ?? 0;
}

/** How many more of a kind the list may hold. */
export function remaining(list: MediaList, kind: MediaKind): number {
  const staying = list.items.filter(({ state }) => state !== 'REMOVE');
  const left = limitOf(list, kind) - staying.filter((it) => it.kind === kind).length;
  return Math.max(0, Math.min(list.config.maxCount - staying.length, left));
}

/** An uploaded file as an item that is to be added. */
export function addedFile(kind: MediaKind, file: TempFile, titleSource?: TranslatedText): MediaItem {
  return { kind, state: 'ADD', url: file.url, file, titleSource };
}

/** A copy of the list in which the item replaces another one, or else is appended. */
export function withItem<L extends MediaList>(list: L, item: MediaItem, replaced?: MediaItem): L {
  const isHeld = !!replaced && list.items.includes(replaced);
  return { ...list, items: isHeld ? list.items.map((it) => (it === replaced ? item : it)) : [...list.items, item] };
}

export function withoutItem<L extends MediaList>(list: L, item: MediaItem): L {
  if (item.state === 'KEEP') return withItem(list, { ...item, state: 'REMOVE' }, item);
  return { ...list, items: list.items.filter((it) => it !== item) };
}

/** A copy of the list with the item moved one place towards the start (UP) or the end, among the items that editors see. */
export function withMoved<L extends MediaList>(list: L, item: MediaItem, direction: 'UP' | 'DOWN'): L {
  const seen = list.items.filter(isEditable);
  const neighbour = seen[seen.indexOf(item) + (direction === 'UP' ? -1 : 1)];
  if (!neighbour) return list;
  const pair = direction === 'UP' ? [item, neighbour] : [neighbour, item];
  return { ...list, items: list.items.flatMap((it) => (it === neighbour ? pair : it === item ? [] : [it])) };
}

/** A copy of the list with the item first, where a gallery's teaser is. */
export function withTeaser<L extends MediaList>(list: L, item: MediaItem): L {
  return { ...list, items: [item, ...list.items.filter((it) => it !== item)] };
}

/** What an update sends of the list. */
export function mediaChanges({ items }: MediaList): readonly MediaChangeJson[] {
  return items.filter(({ state }) => state !== 'UPLOADING').map(changeOf);
}

/** Whether there is nothing to save. */
export function isSameMedia(a: MediaList, b: MediaList): boolean {
  return JSON.stringify(mediaChanges(a)) === JSON.stringify(mediaChanges(b));
}

/** What an update sends of several lists: those that have changed. */
export function mediaDifferences<M extends Readonly<Record<string, MediaList>>>(before: M, after: M) {
  const changed = Object.entries(after).filter(([name, list]) => !isSameMedia(before[name]!, list));
  return Object.fromEntries(changed.map(([name, list]) => [name, mediaChanges(list)])) as {
    readonly [K in keyof M]?: readonly MediaChangeJson[];
  };
}

function changeOf({ kind, state, url, fileId, embedId, file, titleSource, json }: MediaItem): MediaChangeJson {
  const action = `${state}_${kind}` as MediaChangeJson['action'];
  const title = titleSource?.toJson();
  if (file && 'tempFileId' in file) return { action, tempFileId: file.tempFileId, name: file.name, title };
  switch (kind) {
    case 'IMAGE':
    case 'VIDEO':
      return { action, url: url ?? null, fileId: fileId ?? null };
    case 'AUDIO':
      return { action, fileId };
    case 'EMBED':
      return { action, url, embedId };
    case 'DOCUMENT':
      return state === 'KEEP' ? { action, fileId, title } : { action, fileId };
    case 'OTHER':
      return json as MediaChangeJson;
  }
}
