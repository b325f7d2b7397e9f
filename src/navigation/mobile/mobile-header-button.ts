/*
 * Builds the plain objects that describe the buttons of a phone's header. A factory fills in the
 * id, the icon and a translated label; a screen puts the result into `leftButtons` or
 * `rightButtons`, and a press comes back with the id as the type of its event. No state is kept
 * here, so a button changes when the screen builds a new object and describes its header again.
 */
import type { icons } from '@ui-kit/icons/icons';

/** The kinds of buttons in the header of a phone. */
export type MobileHeaderButtonId =
  | 'goBack'
  | 'profile'
  | 'add'
  | 'filter'
  | 'search'
  | 'favorite'
  | 'sortList'
  | 'submit'
  | 'menu'
  | 'videoCall'
  | 'qrProfile'
  | 'qrLecture';

export interface MobileHeaderButton {
  /**
   * Has to be unique within one header. The event of a pressed button is looked up by the first
   * match, left buttons before right ones, so a second `filter` would get the event of the first.
   */
  readonly id: MobileHeaderButtonId;
  /** The accessible name; also the visible text of a button without an icon. */
  readonly label: string;
  readonly iconName?: keyof typeof icons;
  /** The state of a toggle button; undefined for other buttons. */
  readonly isActive?: boolean;
  /** Shows that a filter or a search text is set. */
  readonly hasDot?: boolean;
  readonly disabled?: boolean;
}

/**
 * Leaves out the id and the icon, so that a caller cannot cut the link between a press and its
 * button.
 */
type State = Partial<Pick<MobileHeaderButton, 'label' | 'isActive' | 'hasDot' | 'disabled'>>;

export function goBackMobileHeaderButton(): MobileHeaderButton {
  return { id: 'goBack', iconName: 'kiv-arrow-west', label: $localize`:@@signin_lib.back:Back` };
}

/** For forms. Navigates back, like the back button. */
export function closeMobileHeaderButton(): MobileHeaderButton {
  return { id: 'goBack', iconName: 'kiv-close', label: $localize`:@@common_lib.dialog_actions.close:Close` };
}

export function addMobileHeaderButton(state?: State): MobileHeaderButton {
  // The state is spread last, so `{ label: 'New' }` replaces the default label and keeps the id
  // and the icon. A key that is present but undefined replaces the default too.
  return { id: 'add', iconName: 'kiv-symbol-plus', label: $localize`:@@mobile_lib.button.add:Add`, ...state };
}

export function filterMobileHeaderButton(state?: State): MobileHeaderButton {
  return { id: 'filter', iconName: 'kiv-filter', label: $localize`:@@mobile_lib.button.filter:Filters`, ...state };
}

export function searchMobileHeaderButton(state?: State): MobileHeaderButton {
  return { id: 'search', iconName: 'kiv-search', label: $localize`:@@mobile_lib.button.search:Search`, ...state };
}

export function favoriteMobileHeaderButton(state?: State): MobileHeaderButton {
  // Derived here because `State` has no icon: `{ isActive: true }` gives the filled star, while
  // false or no state gives the other one.
  const iconName = state?.isActive ? 'kiv-star-favorite-filled' : 'kiv-star-favorite';
  return { id: 'favorite', iconName, label: $localize`:@@mobile_lib.button.favorite:Favourites`, ...state };
}

export function sortListMobileHeaderButton(state?: State): MobileHeaderButton {
  return { id: 'sortList', iconName: 'kiv-sort-mobile', label: $localize`:@@mobile_lib.button.sort:Sort`, ...state };
}

export function menuMobileHeaderButton(state?: State): MobileHeaderButton {
  return { id: 'menu', iconName: 'kiv-vertical-three-dots', label: $localize`:@@mobile_lib.button.menu:More`, ...state };
}

export function videoCallMobileHeaderButton(state?: State): MobileHeaderButton {
  return { id: 'videoCall', iconName: 'kiv-videocam', label: $localize`:@@mobile_lib.button.video_call:Video call`, ...state };
}

export function qrProfileMobileHeaderButton(state?: State): MobileHeaderButton {
  return { id: 'qrProfile', iconName: 'kiv-qr-code', label: $localize`:@@profile_connect_lib.qr_view_select.present:Your Code`, ...state };
}

export function qrLectureMobileHeaderButton(state?: State): MobileHeaderButton {
  return { id: 'qrLecture', iconName: 'kiv-qr-scan', label: $localize`:@@mobile_lib.button.check_in:Check in`, ...state };
}

export function submitMobileHeaderButton(label: string, disabled = false): MobileHeaderButton {
  return { id: 'submit', label, disabled };
}
