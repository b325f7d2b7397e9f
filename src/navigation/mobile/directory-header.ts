import { favoriteMobileHeaderButton, filterMobileHeaderButton, searchMobileHeaderButton } from './mobile-header-button';
import type { MobileHeader } from './show-mobile-header';

export type DirectoryHeaderEvent =
  | { readonly type: 'SHOW_SEARCH'; readonly isShown: boolean }
  | { readonly type: 'SHOW_DRAWER'; readonly isOpen: boolean }
  | { readonly type: 'ONLY_FAVORITES'; readonly onlyFavorites: boolean };

interface Directory {
  readonly text: string;
  readonly onlyFavorites: boolean;
  readonly isSearchShown: boolean;
  /** Undefined if it has no filters. */
  readonly isFiltered?: boolean;
}

/** The header of a directory on a phone, with buttons for its filters, its search field and the favourites. */
export function directoryHeader(title: string, { text, onlyFavorites, isSearchShown, isFiltered }: Directory) {
  const filters = filterMobileHeaderButton({ hasDot: isFiltered });
  const search = searchMobileHeaderButton({ isActive: isSearchShown, hasDot: !!text.trim() });
  const favorites = favoriteMobileHeaderButton({ isActive: onlyFavorites, hasDot: onlyFavorites });
  return {
    title,
    showGoBackButton: true,
    leftButtons: isFiltered === undefined ? [] : [{ ...filters, event: { type: 'SHOW_DRAWER', isOpen: true } }],
    rightButtons: [
      { ...search, event: { type: 'SHOW_SEARCH', isShown: !isSearchShown } },
      { ...favorites, event: { type: 'ONLY_FAVORITES', onlyFavorites: !onlyFavorites } },
    ],
  } satisfies MobileHeader<DirectoryHeaderEvent>;
}
