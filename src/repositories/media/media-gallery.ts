import { OrgAnalyticsId } from '@core/ids/org-ids';
import { TranslatedText, type TranslatedTextJson } from '@core/locale/translated-text.api';
import { log } from '@core/log/logger';
import { mimeTypeInfo } from '@core/values/mime-type';
import { fileAddress, type JsonOf } from '../json-fields';
import { fileDescription, type FileDescriptionJson } from './files';
import { type MediaGalleryConfig, mediaGalleryConfig, type PortfolioConfig, portfolioConfig } from './media-config';
import { isShown, limitOf, type MediaItem, type MediaKind, type MediaList, remaining } from './media-list';

/** The pictures, videos and other media of a record, in their order. */
export interface MediaGallery extends MediaList {
  readonly config: MediaGalleryConfig;
}

/** The documents of a record, in their order. */
export interface Portfolio extends MediaList {
  readonly config: PortfolioConfig;
}

interface ItemJson {
  readonly analyticsId?: string;
  readonly url?: string | null;
  readonly fileId?: string | null;
  readonly title?: string;
  readonly titleSource?: TranslatedTextJson;
}

export interface GalleryItemJson extends ItemJson {
  readonly galleryItemType: 'IMAGE' | 'VIDEO' | 'AUDIO' | 'EMBED';
  readonly embedId?: string;
  readonly vimeo?: MediaItem['vimeo'] | null;
}

export interface PortfolioItemJson extends ItemJson {
  readonly portfolioItemType: 'DOCUMENT';
  readonly preview: FileDescriptionJson;
}

export interface MediaGalleryJson {
  readonly config: JsonOf<typeof mediaGalleryConfig>;
  readonly items: readonly GalleryItemJson[];
}

export interface PortfolioJson {
  readonly config: JsonOf<typeof portfolioConfig>;
  readonly items: readonly PortfolioItemJson[];
}

/** Without JSON, returns an empty gallery that allows no items. */
export function mediaGallery(json: MediaGalleryJson | null | undefined, orgId: string): MediaGallery {
  const items = (json?.items ?? []).map((item): MediaItem => {
    const { galleryItemType: kind, embedId, vimeo } = item;
    if (!['IMAGE', 'VIDEO', 'AUDIO', 'EMBED'].includes(kind)) return unknown(item, kind);
    return { ...storedItem(item, orgId), kind, embedId, vimeo: vimeo ?? undefined };
  });
  return { config: mediaGalleryConfig(json?.config, orgId), items };
}

/** The pictures alone, for a screen that shows them apart from the videos. */
export function fromPhotos(config: MediaGalleryConfig, items: readonly MediaItem[]): MediaGallery {
  return only('IMAGE', config, items);
}

export function fromVideos(config: MediaGalleryConfig, items: readonly MediaItem[]): MediaGallery {
  return only('VIDEO', config, items);
}

/** The other items take up room, too. */
function only(wanted: 'IMAGE' | 'VIDEO', config: MediaGalleryConfig, items: readonly MediaItem[]): MediaGallery {
  const others = items.filter(({ kind, state }) => kind !== wanted && state !== 'REMOVE');
  const mimeTypes = config.mimeTypes.filter((it) => mimeTypeInfo(it).mimeString.startsWith(`${wanted.toLowerCase()}/`));
  return {
    config: { ...config, maxCount: config.maxCount - others.length, mimeTypes },
    items: items.filter(({ kind, state }) => kind === wanted && state !== 'UPLOADING'),
  };
}

/** The whole gallery, after the pictures or the videos alone were edited. All items keep their places as far as possible. */
export function withEdited(gallery: MediaGallery, edited: MediaGallery, kind: 'IMAGE' | 'VIDEO'): MediaGallery {
  const rest = [...edited.items];
  const items = gallery.items.flatMap((it) => (it.kind === kind ? rest.splice(0, 1) : it));
  return { ...gallery, items: [...items, ...rest] };
}

/** The pictures in the text of an info page. */
export function fromPageImages(config: MediaGalleryConfig, urls: readonly string[]): MediaGallery {
  const orgAnalyticsId = OrgAnalyticsId.make(config.orgId, 'page');
  return { config, items: urls.map((url) => ({ kind: 'IMAGE', state: 'KEEP', url, orgAnalyticsId })) };
}

/** Like `mediaGallery`, for documents. Editors get the titles in all languages. */
export function portfolio(json: PortfolioJson | null | undefined, orgId: string): Portfolio {
  const items = (json?.items ?? []).map((item): MediaItem => {
    const { portfolioItemType: kind, preview } = item;
    if (kind !== 'DOCUMENT') return unknown(item, kind);
    return { ...storedItem(item, orgId), kind, fileId: preview.fileId ?? undefined, file: fileDescription(preview, orgId) };
  });
  return { config: portfolioConfig(json?.config, orgId), items };
}

/** What a person shows in every event. */
export function profileMedia(shown: { readonly gallery: MediaGallery; readonly portfolio: Portfolio }, profileId: string): typeof shown {
  const { gallery, portfolio } = shown;
  const storage = { profileId };
  return {
    gallery: { ...gallery, config: { ...gallery.config, storage } },
    portfolio: { ...portfolio, config: { ...portfolio.config, storage } },
  };
}

function storedItem({ analyticsId, url, fileId, title, titleSource }: ItemJson, orgId: string) {
  return {
    state: 'KEEP' as const,
    url: fileAddress(url),
    fileId: fileId || undefined,
    title,
    titleSource: titleSource && TranslatedText.fromJson(titleSource),
    // Views of what a person shows in every event are not counted.
    orgAnalyticsId: analyticsId && orgId ? OrgAnalyticsId.make(orgId, analyticsId) : undefined,
  };
}

function unknown(json: object, kind: string): MediaItem {
  log.error('media item not handled:', kind);
  return { kind: 'OTHER', state: 'KEEP', json };
}

/** What readers see of a gallery: a video in first place can be shown separately, as the teaser. */
export function galleryView({ config, items }: MediaGallery): { readonly teaser?: MediaItem; readonly view: readonly MediaItem[] } {
  const view = items.filter(isShown);
  return config.teaser && view[0]?.kind === 'VIDEO' ? { teaser: view[0], view: view.slice(1) } : { view };
}

/** Why nothing of a kind can be added. */
export function packageLimitText(list: MediaList, kind: MediaKind): string | undefined {
  if (!limitOf(list, kind))
    return $localize`:@@file_collection_lib.portfolio_card.not_included_in_package:Not included in your package. For an upgrade, please contact the event organizer.`;
  if (!remaining(list, kind))
    return $localize`:@@file_collection_lib.portfolio_card.limit_reached:Your package limit is reached. For more uploads, please contact the event organizer to upgrade.`;
  return undefined;
}
