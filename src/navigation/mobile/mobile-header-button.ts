import type { icons } from '@ui-kit/icons/icons';

/** The kinds of buttons in the header of a phone. */
export type MobileHeaderButtonId =
  'goBack' | 'profile' | 'add' | 'filter' | 'search' | 'favorite' | 'sortList' | 'submit' | 'menu' | 'qrProfile';

export interface MobileHeaderButton {
  readonly id: MobileHeaderButtonId;
  /** What a screen reader says, and what a button without an icon shows. */
  readonly label: string;
  readonly iconName?: keyof typeof icons;
  /** Whether it is on; absent unless it switches something. */
  readonly isActive?: boolean;
  /** A filter or a search text is set. */
  readonly hasDot?: boolean;
  readonly disabled?: boolean;
}

type State = Partial<Pick<MobileHeaderButton, 'label' | 'isActive' | 'hasDot' | 'disabled'>>;

export function filterMobileHeaderButton(state?: State): MobileHeaderButton {
  return { id: 'filter', iconName: 'kiv-filter', label: $localize`:@@mobile_lib.button.filter:Filters`, ...state };
}

export function searchMobileHeaderButton(state?: State): MobileHeaderButton {
  return { id: 'search', iconName: 'kiv-search', label: $localize`:@@mobile_lib.button.search:Search`, ...state };
}

export function favoriteMobileHeaderButton(state?: State): MobileHeaderButton {
  const iconName = state?.isActive ? 'kiv-star-favorite-filled' : 'kiv-star-favorite';
  return { id: 'favorite', iconName, label: $localize`:@@mobile_lib.button.favorite:Favourites`, ...state };
}

export function submitMobileHeaderButton(label: string, disabled = false): MobileHeaderButton {
  return { id: 'submit', label, disabled };
}
