import type { ModelOf } from '@core/store/entity-service';
import { StatusArray } from '@core/store/status-array';
import type { PageService } from '@repositories/page/page.service';
import type { PageMenu } from './page-menu';

/** An info page as organisers edit it. */
export type PageSource = ModelOf<PageService, 'source'>;

/** The pages that one tab lists, or those that none does. */
export interface PageGroup {
  readonly tabId?: string;
  readonly label: string;
  readonly pages: StatusArray<PageSource>;
}

/** The pages by their tabs, and in the order of those. A page can be in several. */
export function pageGroups(menu: PageMenu, { array, status }: StatusArray<PageSource>): readonly PageGroup[] {
  const byId = new Map(array.map((page) => [page.orgPageId.pageId, page]));
  const listed = new Set(menu.flatMap(({ pages }) => pages));
  const others = array.filter(({ orgPageId }) => !listed.has(orgPageId.pageId));
  const groupOf = (pages: readonly PageSource[]) => new StatusArray(pages, status);
  return [
    ...menu.map(({ id, label, pages }) => ({ tabId: id, label, pages: groupOf(pages.flatMap((it) => byId.get(it) ?? [])) })),
    ...(others.length ? [{ label: $localize`:@@org_admin.page_lib.no_tab_header:Under no tab header`, pages: groupOf(others) }] : []),
  ];
}
