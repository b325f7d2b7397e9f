import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { flag, type JsonOf, list, object, oneOf, optionalText, text, texts, translated } from '../json-fields';
import { orgMenuItemRef } from './org-menu-item-ref';

const tabSettings = object({
  ref: orgMenuItemRef,
  isHidden: flag,
  color: optionalText,
  /** Closed to visitors who can neither log in nor register. */
  isOrgAnonBlocked: flag,
});

function menuItem(json: JsonOf<typeof tabSettings>, orgId: string) {
  const { ref, ...settings } = tabSettings(json, orgId);
  return ref && { ref, ...settings };
}

export const menuConfig = object({
  /** Onboarding asks for name and account. */
  editAccount: flag,
  /** Onboarding offers to connect a calendar. */
  connectCalendar: flag,
  /** The tab that opens first. */
  initial: orgMenuItemRef,
  order: list(orgMenuItemRef),
  isSpeakersEnabled: flag,
  isSpeakersMainMenu: flag,
  ...translated({ speakersTab: text }),
  items: list(menuItem, 'menu item'),
  /** The tabs at the bottom of the phone. */
  mobileFooter: list(orgMenuItemRef),
});

export const PageType = stringEnum('PageType', ['INFO', 'MAP', 'IMAGE', 'IFRAME']);
export type PageType = EnumValue<typeof PageType>;

const pageMenuItem = object(
  {
    id: text,
    icon: text,
    ...translated({ label: text }),
    /** Set for an item that shows one page directly. */
    singlePageType: oneOf(PageType),
    pages: texts,
  },
  (_, orgId) => ({ orgId }),
);

/** The tabs with info pages, and the page that is the event's map. */
export const pageMenu = object({ menu: list(pageMenuItem), mapPage: optionalText }, ({ menu }) => ({
  getById: (id: string) => menu.find((item) => item.id === id),
}));
