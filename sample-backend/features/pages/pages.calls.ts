import { pageApi, PageFields } from '../../../src/repositories/page/page.api';
import { newId, readEach, recordsIn } from '../../records/entities';
import { changedItems } from '../../records/media';
import { changed } from '../../records/present';
import { Caller, on, refuse } from '../../server/protocol';
import { checkOrganiser, mayEnter, rightsOf } from '../events/event-access';
import { showPage, visiblePage } from './page-access';
import { emptyPage, Page } from './pages.data';

on(pageApi.read, ['LOGIN', 'ORG_ANON'], ({ orgId, pageIdList, source }, caller) => ({
  pageById: readEach(pageIdList, (pageId) => {
    if (source) checkOrganiser(caller, orgId);
    return showPage(caller, visiblePage(caller, orgId, pageId), source);
  }),
}));

on(pageApi.list, ['LOGIN', 'ORG_ANON'], ({ orgId }, caller) => {
  if (!mayEnter(caller, orgId)) return refuse('FORBIDDEN');
  const { isOrganiser } = rightsOf(caller, orgId);
  const pages = recordsIn(caller.world.page, orgId).filter(({ isPublished }) => isPublished || isOrganiser);
  return { orgPages: pages.map((page) => showPage(caller, page, false)) };
});

on(pageApi.create, ['LOGIN'], ({ orgId, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  return save(caller, emptyPage(orgId, newId()), fields);
});

on(pageApi.update, ['LOGIN'], ({ orgId, pageId, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  return save(caller, visiblePage(caller, orgId, pageId), fields);
});

on(pageApi.remove, ['LOGIN'], ({ orgId, pageId }, caller) => {
  checkOrganiser(caller, orgId);
  caller.backend.remove('page', visiblePage(caller, orgId, pageId));
  return {};
});

/** The text is sent as `source`, and the gallery as `images`. */
function save(caller: Caller, page: Page, { source, images, portfolio, ...fields }: Partial<PageFields>) {
  const saved = changed(page, {
    ...fields,
    ...(source && { body: source }),
    ...(images && { gallery: { items: changedItems(caller, page.gallery ?? {}, images) } }),
    ...(portfolio && { portfolio: { items: changedItems(caller, page.portfolio ?? {}, portfolio) } }),
  });
  caller.backend.save('page', saved);
  return { orgPage: showPage(caller, saved, true) };
}
