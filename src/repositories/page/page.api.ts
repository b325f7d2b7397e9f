/*
 * Describes the JSON of info pages and the calls that read and change them. `PageJson` is derived
 * from the readers `readPage` and `pageSource`, so it follows changes there, whereas the fields
 * for writing are listed by hand in `PageFields`.
 */
import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { entityApi } from '@core/store/entity.api';
import type { MediaChangeJson } from '../media/media-list';
import type { EmbeddedVideoJson } from '../media/video';
import type { PageType } from '../organization/menu-config';
import type { JsonOf } from '../json-fields';
import type { pageSource, readPage } from './read-page';

/** An info page of an event. */
export type PageJson = JsonOf<typeof readPage> & JsonOf<typeof pageSource> & { readonly pageId: string; readonly mtime: number };

export interface PageFields {
  readonly pageType: ReturnType<typeof PageType.toJson>;
  readonly title: TranslatedTextJson;
  readonly subtitle: TranslatedTextJson;
  /** The page's text, as markdown; read as `html` and `bodySource`. */
  readonly source: TranslatedTextJson;
  readonly iframeUrl: TranslatedTextJson;
  /** Profiles. */
  readonly staff: readonly string[];
  readonly admins: readonly string[];
  readonly isAdminShown: boolean;
  readonly isFullWidth: boolean;
  readonly video: EmbeddedVideoJson | null;
  /** Read as `gallery`. */
  readonly images: readonly MediaChangeJson[];
  readonly portfolio: readonly MediaChangeJson[];
}

/**
 * The empty first call takes the type arguments, and the second infers the names from the object;
 * TypeScript cannot do both in one call.
 */
const pages = entityApi<PageJson, PageFields>()({
  path: '/api/v1/org/page',
  reason: 'OrgPage',
  id: 'pageId',
  byId: 'pageById',
  one: 'orgPage',
  many: 'orgPages',
});

/**
 * Only reading has a v2 address; the spreads keep the rest of what `entityApi` built.
 */
export const pageApi = { ...pages, read: { ...pages.read, url: '/api/v2/org/page/read' as const } };
