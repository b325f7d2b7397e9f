import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { PageType } from '@repositories/organization/menu-config';
import type { LabelEntry } from '../card/label-entry';
import type { EventSource } from '../frame/console-page';

/** The tabs of the event that list info pages, in their order. */
export type PageMenu = EventSource['pageMenuSource']['menu'];
export type PageTab = PageMenu[number];

/** As an update sends it. */
export interface PageTabJson {
  readonly id: string;
  readonly icon: string;
  readonly label: TranslatedTextJson;
  readonly singlePageType?: ReturnType<typeof PageType.toJson>;
  readonly pages: readonly string[];
}

export function tabJson({ id, icon, labelSource, singlePageType, pages }: PageTab): PageTabJson {
  return { id, icon, label: labelSource.toJson(), singlePageType: singlePageType && PageType.toJson(singlePageType), pages };
}

/** The tabs as they were edited. Each keeps its pages; those of a removed tab are then listed nowhere. */
export function withTabs(menu: PageMenu, entries: readonly LabelEntry[], orgId: string): PageMenu {
  return entries.map(({ tag, label, icon = '' }) => {
    const { singlePageType, pages = [] } = menu.find(({ id }) => id === tag) ?? {};
    return { id: tag, orgId, icon, label: '', labelSource: label.trim(), singlePageType, pages };
  });
}

/** The tabs with the pages of one of them in another order. Pages that `order` does not have keep their places. */
export function withOrder(menu: PageMenu, tabId: string, order: readonly string[]): PageMenu {
  return menu.map((tab) => {
    if (tab.id !== tabId) return tab;
    const moved = order.filter((it) => tab.pages.includes(it));
    const next = moved.values();
    return { ...tab, pages: tab.pages.map((it) => (moved.includes(it) ? next.next().value! : it)) };
  });
}

/** The tabs with a page listed in exactly these of them. It comes last where it was not listed before. */
export function withPage(menu: PageMenu, pageId: string, tabIds: ReadonlySet<string>): PageMenu {
  if (menu.every(({ id, pages }) => pages.includes(pageId) === tabIds.has(id))) return menu;
  return menu.map((tab) => {
    if (tab.pages.includes(pageId) === tabIds.has(tab.id)) return tab;
    return { ...tab, pages: tabIds.has(tab.id) ? [...tab.pages, pageId] : tab.pages.filter((it) => it !== pageId) };
  });
}
