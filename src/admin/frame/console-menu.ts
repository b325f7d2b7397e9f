import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import type { ConsoleIcon } from './console-icons';
import type { ConsoleArea, ConsolePage } from './console-page';

interface MenuEntry<Item> {
  readonly label: string;
  readonly isActive: boolean;
  /** The page that it opens. */
  readonly event: Item;
}

export interface ConsoleMenu<Item = OrgAdminMenuItem> {
  readonly areas: readonly (MenuEntry<Item> & { readonly icon: ConsoleIcon })[];
  /** That of the open area. */
  readonly title: string;
  /** The pages of the open area. */
  readonly pages: readonly MenuEntry<Item>[];
  /** The open page. */
  readonly open: Item;
  /** Nothing leads to the open page, as the event does not use what it is for. */
  readonly isUnused?: boolean;
}

/** The console's menus for one user, while one page is open. */
export function consoleMenu<Item, Rights>(all: readonly ConsoleArea<Item, Rights>[], rights: Rights, open: Item): ConsoleMenu<Item> {
  const isShown = (it: ConsoleArea<Item, Rights> | ConsolePage<Item, Rights>) => it.isShown?.(rights) ?? true;
  const areas = all
    .filter(isShown)
    .map((area) => ({ ...area, pages: area.pages.filter(isShown) }))
    .filter(({ pages }) => pages.length);
  const isOpen = ({ item }: ConsolePage<Item, Rights>) => item === open;
  const openArea = [...areas, ...all].find(({ pages }) => pages.some(isOpen));
  return {
    areas: areas.map(({ item, label, icon, pages }) => ({ label, icon, isActive: item === openArea?.item, event: pages[0]!.item })),
    title: openArea?.label ?? '',
    pages: (areas.find(({ item }) => item === openArea?.item)?.pages ?? []).map((page) => ({
      label: page.label,
      isActive: isOpen(page),
      event: page.item,
    })),
    open,
  };
}
