import { log } from '@core/log/logger';
import { EnumValue, stringEnum } from '@core/values/string-enum';
import { flag, JsonOf, list, object, oneOf, optionalText, text, texts, translated, ValueOf } from './json-fields';
import { orgMenuItemRef } from './org-menu-item-ref';

const tabSettings = object({ ref: orgMenuItemRef, isHidden: flag, color: optionalText, isOrgAnonBlocked: flag });

/** One that names no known tab is left out, the others still hold. */
function menuItem(json: JsonOf<typeof tabSettings> | undefined, orgId: string) {
  const { ref, ...settings } = tabSettings(json, orgId);
  if (ref) return { ref, ...settings };
  log.error('ignoring org menu item:', orgId, json?.ref?.orgMenu);
  return undefined;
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
  items: list(menuItem),
  /** The tabs at the bottom of the phone. */
  mobileFooter: list(orgMenuItemRef),
});
export type OrgMenuConfig = ValueOf<typeof menuConfig>;

export const PageType = stringEnum('PageType', ['INFO', 'MAP', 'IMAGE', 'IFRAME']);
export type PageType = EnumValue<typeof PageType>;

const pageMenuItem = object(
  {
    id: text,
    icon: text,
    ...translated({ label: text }),
    /** Of an item that shows one page directly. */
    singlePageType: oneOf(PageType),
    pages: texts,
  },
  (_, orgId) => ({ orgId }),
);

/** The tabs with info pages. Updates send the whole menu. */
export const pageMenu = object({ menu: list(pageMenuItem), mapPage: optionalText }, ({ menu }) => ({
  isEmpty: () => !menu.length,
  getById: (id: string) => menu.find((item) => item.id === id),
}));
export type PageMenu = ValueOf<typeof pageMenu>;

/** What the home screen consists of. */
export const OrgHomeItemType = stringEnum('OrgHomeItemType', [
  'AGENDA',
  'VIDEO',
  'IMAGE',
  'MENU',
  'FAVORITES',
  'SPEAKERS',
  'VENDORS',
  'MATCHES',
  'PAGE',
]);
export type OrgHomeItemType = EnumValue<typeof OrgHomeItemType>;

export const orgHomeItem = object({ orgHomeItemType: oneOf(OrgHomeItemType) });
