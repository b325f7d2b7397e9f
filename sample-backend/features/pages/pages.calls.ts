/*
 * Answers the requests to read, list, create, update and remove pages. Reading goes through the
 * checks in page-access, writing through checkOrganiser first. Create and update meet in save,
 * which stores the changed record and replies with its source, as only organisers get that far.
 */
import { pageApi, type PageFields } from '../../../src/repositories/page/page.api';
import { newId, readEach, recordsIn } from '../../records/entities';
import { changedItems } from '../../records/media';
import { changed, present } from '../../records/present';
import { type Caller, on, refuse } from '../../server/protocol';
import { checkOrganiser, findEvent, mayEnter, rightsOf } from '../../records/event-access';
import { showPage, visiblePage } from './page-access';
import { emptyPage, type Page } from './pages.data';

on(pageApi.read, ['LOGIN', 'ORG_ANON'], ({ orgId, pageIdList, source }, caller) => ({
  pageById: readEach(pageIdList, (pageId) => {
    // Checked for each page, so a refusal becomes the answer for that page and the request itself
    // still succeeds.
    if (source) checkOrganiser(caller, orgId);
    return showPage(caller, visiblePage(caller, orgId, pageId), source);
  }),
}));

on(pageApi.list, ['LOGIN', 'ORG_ANON'], ({ orgId }, caller) => {
  if (!mayEnter(caller, orgId)) return refuse('FORBIDDEN');
  const { isOrganiser } = rightsOf(caller, orgId);
  // Leaves unpublished pages out silently, where reading one by its id is refused.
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

/** Replies with the event, whose menu no longer has the page. */
on(pageApi.remove, ['LOGIN'], ({ orgId, pageId }, caller) => {
  checkOrganiser(caller, orgId);
  // The lookup comes before the removal, so an unknown page is refused before the event is
  // touched.
  caller.backend.remove('page', visiblePage(caller, orgId, pageId));
  const event = findEvent(caller, orgId);
  const menu = event.pageMenu?.menu?.map((tab) => ({ ...tab, pages: tab.pages?.filter((it) => it !== pageId) }));
  const saved = changed(event, { pageMenu: { menu } });
  caller.backend.save('event', saved);
  return { org: { ...present(saved, caller, true), iAmAdmin: true } };
});

/** The text is sent as `source`, and the gallery as `images`. */
function save(caller: Caller, page: Page, { source, images, portfolio, ...fields }: Partial<PageFields>) {
  // What is not sent stays out of the change. An empty list of images is truthy, so it still
  // counts as a new gallery.
  const saved = changed(page, {
    ...fields,
    ...(source && { body: source }),
    ...(images && { gallery: { items: changedItems(caller, page.gallery ?? {}, images) } }),
    ...(portfolio && { portfolio: { items: changedItems(caller, page.portfolio ?? {}, portfolio) } }),
  });
  caller.backend.save('page', saved);
  return { orgPage: showPage(caller, saved, true) };
}
