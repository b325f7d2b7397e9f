import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { log } from '@core/log/logger';
import { FileType } from '@core/values/mime-type';
import { TempFileType } from '../file/temp-file.api';
import type { TempFile } from './files';
import {
  fromPhotos,
  fromVideos,
  type GalleryItemJson,
  galleryView,
  mediaGallery,
  packageLimitText,
  portfolio,
  withEdited,
} from './media-gallery';
import {
  addedFile,
  isSameMedia,
  mediaChanges,
  type MediaItem,
  type MediaList,
  remaining,
  withItem,
  withMoved,
  withoutItem,
  withTeaser,
} from './media-list';

const image = (url: string): GalleryItemJson => ({ galleryItemType: 'IMAGE', url });
const video = (fileId: string, isReady = true): GalleryItemJson => ({
  galleryItemType: 'VIDEO',
  fileId,
  vimeo: isReady ? { url: `/${fileId}` } : null,
});
const gallery = (items: readonly GalleryItemJson[], config = {}) =>
  mediaGallery({ config: { maxCount: 4, imageLimit: 3, videoLimit: 1, ...config }, items }, 'org');
const urls = ({ items }: MediaList) => items.map(({ url }) => url).join('');
const tempFile: TempFile = {
  tempFileId: 't',
  tempFileType: TempFileType.GENERIC,
  name: 'new.png',
  size: 1,
  fileType: FileType.IMAGE,
  mimeType: undefined,
  url: 'n',
};

describe('mediaGallery', () => {
  it.each([
    ['a video that comes first apart', [video('v'), image('a')], {}, 'v', 1],
    ['it among the others where nobody wants that', [video('v'), image('a')], { teaser: false }, undefined, 2],
    ['no video before it can be played', [video('v', false), image('a'), video('w')], {}, undefined, 2],
  ])('shows %s', (_, items, config, teaser, count) => {
    const view = galleryView(gallery(items, config));
    expect([view.teaser?.fileId, view.view.length]).toEqual([teaser, count]);
  });

  it('hides what it does not know, and saves it as it came', () => {
    const error = vi.spyOn(log, 'error').mockReturnValue();
    const hologram = { galleryItemType: 'HOLOGRAM', size: 3 } as unknown as GalleryItemJson;
    const read = gallery([image('a'), hologram, image('b')]);
    expect(galleryView(read).view).toHaveLength(2);
    expect(mediaChanges(read)[1]).toEqual(hologram);
    expect(error).toHaveBeenCalledOnce();
  });

  it('can hold nothing where there is none', () => {
    const none = mediaGallery(null, 'org');
    expect([none.items, remaining(none, 'IMAGE')]).toEqual([[], 0]);
  });
});

describe('an edited gallery', () => {
  const read = gallery([image('a'), image('b'), image('c')]);
  const [a, b, c] = read.items as [MediaItem, MediaItem, MediaItem];

  it('replaces an item, or appends it', () => {
    const uploading: MediaItem = { kind: 'IMAGE', state: 'UPLOADING', percent: 0, url: 'u' };
    const started = withItem(read, uploading);
    expect([urls(started), mediaChanges(started).length]).toEqual(['abcu', 3]);
    const done = withMoved(started, uploading, 'UP');
    expect(urls(withItem(done, addedFile('IMAGE', tempFile), uploading))).toBe('abnc');
  });

  it('tells the backend of a stored item that is removed, and forgets a new one', () => {
    const added = addedFile('IMAGE', tempFile);
    const edited = withoutItem(withoutItem(withItem(read, added), added), b);
    expect(mediaChanges(edited).map(({ action }) => action)).toEqual(['KEEP_IMAGE', 'REMOVE_IMAGE', 'KEEP_IMAGE']);
    expect([isSameMedia(edited, read), isSameMedia(gallery([image('a'), image('b'), image('c')]), read)]).toEqual([false, true]);
  });

  it('moves an item past those that are to be seen', () => {
    const edited = withoutItem(read, b);
    expect([urls(withMoved(edited, c, 'UP')), urls(withMoved(edited, a, 'DOWN')), urls(withMoved(edited, a, 'UP'))]).toEqual([
      'cab',
      'bca',
      'abc',
    ]);
    expect(urls(withTeaser(read, c))).toBe('cab');
  });

  it('keeps the other items and their places when pictures and videos are edited apart', () => {
    const mixed = gallery([video('v'), image('a'), { galleryItemType: 'AUDIO', url: 's' }, image('b')], { teaser: false });
    const photos = fromPhotos(mixed.config, mixed.items);
    const added = withItem(withMoved(photos, photos.items[1]!, 'UP'), addedFile('IMAGE', tempFile));
    const edited = withEdited(mixed, added, 'IMAGE');
    expect(edited.items.map(({ url, fileId }) => url ?? fileId)).toEqual(['v', 'b', 's', 'a', 'n']);
    const [added1] = edited.items.slice(-1) as [MediaItem];
    const without = withEdited(edited, withoutItem(fromPhotos(edited.config, edited.items), added1), 'IMAGE');
    expect([without.items.length, without.config]).toEqual([4, mixed.config]);
    expect(withEdited(mixed, withoutItem(fromVideos(mixed.config, mixed.items), mixed.items[0]!), 'VIDEO').items[0]!.state).toBe('REMOVE');
  });

  it('has room up to the limits of its kinds, and of all', () => {
    const room = (list: MediaList) => [remaining(list, 'IMAGE'), remaining(list, 'VIDEO'), remaining(list, 'AUDIO')];
    expect(room(read)).toEqual([0, 1, 0]);
    expect(room(withoutItem(read, a))).toEqual([1, 1, 0]);
    const full = gallery([image('a'), video('v')], { maxCount: 2 });
    expect([full, fromPhotos(full.config, full.items)].map(room)).toEqual([
      [0, 0, 0],
      [0, 0, 0],
    ]);
  });
});

describe('portfolio', () => {
  const read = (documentLimit: number) =>
    portfolio(
      {
        config: { maxCount: 9, documentLimit },
        items: [
          { portfolioItemType: 'DOCUMENT', preview: { fileId: 'f', name: 'list.pdf' }, title: 'Prices', titleSource: { EN_US: 'Prices' } },
        ],
      },
      'org',
    );

  it('saves new titles, documents and removals', () => {
    const documents = read(3);
    const [stored] = documents.items as [MediaItem];
    const title = TranslatedText.makeSingle(Locale.DE_DE, 'Neu');
    const renamed = withItem(documents, { ...stored, titleSource: title }, stored);
    expect(mediaChanges(withItem(renamed, addedFile('DOCUMENT', tempFile, title)))).toEqual([
      { action: 'KEEP_DOCUMENT', fileId: 'f', title: { DE_DE: 'Neu' } },
      { action: 'ADD_DOCUMENT', tempFileId: 't', name: 'new.png', title: { DE_DE: 'Neu' } },
    ]);
    expect(mediaChanges(withoutItem(documents, stored))).toEqual([{ action: 'REMOVE_DOCUMENT', fileId: 'f' }]);
  });

  it.each([
    [0, 'Not included'],
    [1, 'limit is reached'],
    [2, undefined],
  ])('with a limit of %i says "%s"', (limit, text) => {
    if (text) expect(packageLimitText(read(limit), 'DOCUMENT')).toContain(text);
    else expect(packageLimitText(read(limit), 'DOCUMENT')).toBeUndefined();
  });
});
