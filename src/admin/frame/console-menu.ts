import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import type { ConsoleIcon } from './console-icons';
import type { ConsoleArea, ConsolePage, ConsoleRights } from './console-page';

interface MenuEntry {
  readonly label: string;
  readonly isActive: boolean;
  /** The page that it opens. */
  readonly event: OrgAdminMenuItem;
}

export interface ConsoleMenu {
  readonly areas: readonly (MenuEntry & { readonly icon: ConsoleIcon })[];
  /** That of the open area. */
  readonly title: string;
  /** The pages of the open area. */
  readonly pages: readonly MenuEntry[];
  readonly hasHelp: boolean;
}

/** The console's menus for one user, while one page is open. */
export function consoleMenu(all: readonly ConsoleArea[], rights: ConsoleRights, open: OrgAdminMenuItem): ConsoleMenu {
  const isShown = (it: ConsoleArea | ConsolePage) => it.isShown?.(rights) ?? true;
  const areas = all
    .filter(isShown)
    .map((area) => ({ ...area, pages: area.pages.filter((page) => page.load && isShown(page)) }))
    .filter(({ pages }) => pages.length);
  const isOpen = ({ item }: ConsolePage) => item === open;
  const openArea = all.find(({ pages }) => pages.some(isOpen));
  return {
    areas: areas.map(({ item, label, icon, pages }) => ({ label, icon, isActive: item === openArea?.item, event: pages[0]!.item })),
    title: openArea?.title ?? openArea?.label ?? '',
    pages: (areas.find(({ item }) => item === openArea?.item)?.pages ?? []).map((page) => ({
      label: page.label,
      isActive: isOpen(page),
      event: page.item,
    })),
    hasHelp: !!openArea?.pages.find(isOpen)?.hasHelp,
  };
}
