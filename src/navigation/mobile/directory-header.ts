import type { DirectoryEvent } from '@ui-kit/directory/directory-controls';
import { favoriteMobileHeaderButton, filterMobileHeaderButton, searchMobileHeaderButton } from './mobile-header-button';
import type { MobileHeader } from './show-mobile-header';

interface Directory {
  readonly text: string;
  /** What is searched for besides words, if the search field shows it. */
  readonly hints?: readonly unknown[];
  readonly onlyFavorites: boolean;
  readonly isSearchShown: boolean;
  /** Undefined if it has no filters. */
  readonly isFiltered?: boolean;
}

/** The header of a directory on a phone, with buttons for its filters, its search field and the favourites. */
export function directoryHeader(title: string, { text, hints = [], onlyFavorites, isSearchShown, isFiltered }: Directory) {
  const filters = filterMobileHeaderButton({ hasDot: isFiltered });
  const search = searchMobileHeaderButton({ isActive: isSearchShown, hasDot: !!text.trim() || hints.length > 0 });
  const favorites = favoriteMobileHeaderButton({ isActive: onlyFavorites, hasDot: onlyFavorites });
  return {
    title,
    showGoBackButton: true,
    leftButtons:
      isFiltered === undefined ? [] : [{ ...filters, event: { type: 'DIRECTORY', action: { type: 'SHOW_DRAWER', isOpen: true } } }],
    rightButtons: [
      { ...search, event: { type: 'DIRECTORY', action: { type: 'SHOW_SEARCH', isShown: !isSearchShown } } },
      { ...favorites, event: { type: 'DIRECTORY', action: { type: 'ONLY_FAVORITES', onlyFavorites: !onlyFavorites } } },
    ],
  } satisfies MobileHeader<{ readonly type: 'DIRECTORY'; readonly action: DirectoryEvent }>;
}
