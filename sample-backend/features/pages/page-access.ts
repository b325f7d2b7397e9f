/*
 * Decides who may read a page and turns the stored record into a reply. visiblePage checks the
 * rights and hands back the record; showPage checks none, so callers must have done that before.
 */
import type { PageJson } from '../../../src/repositories/page/page.api';
import { recordIn } from '../../records/entities';
import { renderMarkdown } from '../../records/markdown';
import { present } from '../../records/present';
import { type Caller, refuse } from '../../server/protocol';
import { mayEnter, profileIdOf, rightsOf } from '../../records/event-access';
import type { Page } from './pages.data';

/** Participants and visitors read the published pages, organisers all. */
export function visiblePage(caller: Caller, orgId: string, pageId: string): Page {
  const page = recordIn(caller.world.page, orgId, pageId);
  if (!mayEnter(caller, orgId)) throw refuse('FORBIDDEN');
  // An unpublished page looks missing to those who are not organisers.
  if (!page.isPublished && !rightsOf(caller, orgId).isOrganiser) throw refuse('NOT_FOUND');
  return page;
}

export function showPage(caller: Caller, { isAdminShown, ...page }: Page, source: boolean): PageJson {
  const shown: PageJson & { readonly body?: string } = present(page, caller, source);
  // Takes out what must not go along with the other fields: admins return only with `source`, and
  // staff may gain the admins' profiles in front, without duplicates.
  const { body, admins, staff, ...fields } = shown;
  return {
    ...fields,
    images: page.gallery?.items.flatMap(({ galleryItemType, url }) => (galleryItemType === 'IMAGE' && url ? url : [])),
    ...(source && { admins, portfolioSource: fields.portfolio }),
    staff: [...new Set([...((isAdminShown && admins) || []).map(profileIdOf), ...(staff ?? [])])],
    html: renderMarkdown(body),
  };
}
