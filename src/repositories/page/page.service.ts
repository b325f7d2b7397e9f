/*
 * Provides the info pages through a service that `entityService` builds from a declaration. JSON
 * from `pageApi` becomes a model by `readPage`, and what organisers edit becomes a separate source
 * by `pageSource`.
 */
import { Injectable } from '@angular/core';
import { OrgPageId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { pageSource, readPage } from './read-page';
import { pageApi } from './page.api';

/** The info pages of events. */
@Injectable({ providedIn: 'root' })
export class PageService extends entityService({
  name: 'page',
  id: OrgPageId,
  api: pageApi,
  empty: { pageId: '', mtime: 0, titleSource: {} },
  model: (json, orgPageId) => ({ orgPageId, ...readPage(json, orgPageId.orgId) }),
  // Without `titleSource` there is no source at all, rather than one with empty texts. The `{}` of
  // `empty` is truthy and does yield one.
  source: (json, { orgId }) => (json.titleSource ? pageSource(json, orgId) : undefined),
  sort: (a, b) => a.title.localeCompare(b.title),
  isCached: true,
  reloadOn: [MessageType.PAGE_CHANGE, ({ orgId, pageId }: { orgId: string; pageId: string }) => [OrgPageId.make(orgId, pageId)]],
}) {}

export type PageModel = ModelOf<PageService>;
