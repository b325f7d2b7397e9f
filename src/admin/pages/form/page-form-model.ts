import { TranslatedText } from '@core/locale/translated-text.api';
import { mediaGalleryConfig, portfolioConfig } from '@repositories/media/media-config';
import type { MediaGallery, Portfolio } from '@repositories/media/media-gallery';
import { mediaChanges } from '@repositories/media/media-list';
import { PageType } from '@repositories/organization/menu-config';
import type { PageFields } from '@repositories/page/page.api';
import { differing } from '../../card/stored-values';
import type { EventSource } from '../../frame/console-page';
import type { PageSource } from '../page-groups';

/** What organisers edit of an info page, by the segments of its form. */
export interface PageFormValue {
  readonly classification: {
    /** The ids of the tabs that list the page. */
    readonly tabs: ReadonlySet<string>;
    readonly pageType: PageType;
  };
  readonly content: {
    readonly title: TranslatedText;
    readonly subtitle: TranslatedText;
    /** Markdown. */
    readonly body: TranslatedText;
    readonly iframeUrl: TranslatedText;
    readonly isFullWidth: boolean;
  };
  readonly media: {
    readonly images: { readonly gallery: MediaGallery };
    /** The addresses of the page's video. */
    readonly video: TranslatedText;
    readonly documents: { readonly portfolio: Portfolio };
  };
  readonly administration: {
    /** The people to contact. */
    readonly admins: readonly string[];
  };
}

type PagesEvent = Pick<EventSource, 'pageConfig' | 'pageMenuSource'>;

/** The pictures that a page can begin with. The backend says how many it may have later. */
const newGallery = { maxCount: 10, imageLimit: 10 };

/** What the form starts with for a page that does not exist yet. The event is absent until it is loaded. */
export function newValue(orgId: string, event?: PagesEvent, tabId?: string): PageFormValue {
  const text = TranslatedText.makeEmpty();
  return {
    classification: { tabs: new Set(tabId === undefined ? [] : [tabId]), pageType: PageType.INFO },
    content: { title: text, subtitle: text, body: text, iframeUrl: text, isFullWidth: false },
    media: {
      images: { gallery: { config: mediaGalleryConfig(newGallery, orgId), items: [] } },
      video: text,
      documents: { portfolio: documentsOf(orgId, event, []) },
    },
    administration: { admins: [] },
  };
}

/** What the form shows of a stored page. */
export function initialValue(page: PageSource, event: PagesEvent): PageFormValue {
  const { titleSource, subtitleSource, bodySource, iframeUrlSource, isFullWidth, pageType } = page;
  const tabs = event.pageMenuSource.menu.filter(({ pages }) => pages.includes(page.orgPageId.pageId));
  return {
    classification: { tabs: new Set(tabs.map(({ id }) => id)), pageType },
    content: { title: titleSource, subtitle: subtitleSource, body: bodySource, iframeUrl: iframeUrlSource, isFullWidth },
    media: {
      images: { gallery: page.gallery },
      video: page.video?.urlSource ?? TranslatedText.makeEmpty(),
      documents: { portfolio: documentsOf(page.orgPageId.orgId, event, page.portfolioSource.items) },
    },
    administration: { admins: page.admins },
  };
}

function documentsOf(orgId: string, event: PagesEvent | undefined, items: Portfolio['items']): Portfolio {
  return { config: portfolioConfig(event?.pageConfig.portfolio, orgId), items };
}

/** A frame shows the page of another service, and has nothing else than a title. */
export const isFrame = ({ classification }: Pick<PageFormValue, 'classification'>) => classification.pageType === PageType.IFRAME;

/** Documents can be removed also after the event no longer has them. */
export function hasDocuments({ media }: PageFormValue, { pageConfig }: PagesEvent): boolean {
  return pageConfig.portfolio.isEnabled || media.documents.portfolio.items.length > 0;
}

/** What creates the page. Of fields that its type does not have, nothing is sent that was typed. */
export function creationOf(value: PageFormValue, orgId: string): PageFields {
  return { ...fieldsOf(newValue(orgId)), ...offered(fieldsOf(value), value), staff: [] };
}

/** What an update sends: only what differs from the stored page, and can be edited for its type. */
export function changesOf(stored: PageFormValue, value: PageFormValue): Partial<PageFields> {
  const changes = offered(differing(fieldsOf(stored), fieldsOf(value)), value);
  return { ...changes, ...('admins' in changes && { isAdminShown: true }) };
}

function offered(fields: Partial<PageFields>, value: PageFormValue): Partial<PageFields> {
  const ofFrames = ['pageType', 'title', 'subtitle', 'iframeUrl', 'isFullWidth'];
  const isOffered = (name: string) => (isFrame(value) ? ofFrames.includes(name) : name !== 'iframeUrl');
  return Object.fromEntries(Object.entries(fields).filter(([name]) => isOffered(name)));
}

function fieldsOf({ classification, content, media, administration }: PageFormValue): Omit<PageFields, 'staff'> {
  const urlSource = media.video.trim().toJson();
  const [url] = Object.values(urlSource);
  return {
    pageType: PageType.toJson(classification.pageType),
    title: content.title.trim().toJson(),
    subtitle: content.subtitle.trim().toJson(),
    source: content.body.toJson(),
    iframeUrl: content.iframeUrl.trim().toJson(),
    isFullWidth: content.isFullWidth,
    video: url ? { kind: 'EMBED', url, urlSource } : null,
    images: mediaChanges(media.images.gallery),
    portfolio: mediaChanges(media.documents.portfolio),
    admins: administration.admins,
    isAdminShown: true,
  };
}
